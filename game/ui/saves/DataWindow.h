#pragma once

#include <functional>
#include <vector>

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class CharacterConfig;
struct CharacterData;
struct CloudServicesData;

// Shows the class and the level of one hero from a copy of saved data.
class CharacterDataTranslation : public engine::Component {
 public:
  void SetTranslation(const CharacterData& data);
  void Clear();

  static void Describe(engine::Description<CharacterDataTranslation>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> lvlText;
  std::vector<engine::Ref<CharacterConfig>> classes;
};

// Shows which heroes a copy of saved data contains, and asks whether they should replace the heroes
// on this device. Also shows the names and play times of the heroes in the copy, because heroes on
// two devices are often alike. The window closes only with one of its two buttons, so that nobody
// decides by accident.
class DataWindow : public Window {
 public:
  using Callback = std::function<void(bool)>;

  void Open(const CloudServicesData& data, Callback newCallback);
  void DataAccepted() { Answer(true); }
  void DataDeclined() { Answer(false); }
  void Close() override {}

  static void Describe(engine::Description<DataWindow>& d);

 private:
  void Answer(bool accepted);
  CharacterDataTranslation* CreateTranslation() {
    return &dataTranslationTemplate.Create(translationsContent.Get());
  }

  engine::Ref<engine::Label> question;
  engine::Ref<engine::SceneObject> translationsContent;
  engine::TemplateOf<CharacterDataTranslation> dataTranslationTemplate;
  AutoIncreasedList<CharacterDataTranslation*> dataTranslations{
      [this] { return CreateTranslation(); }};
  Callback callback;
};

}  // namespace game
