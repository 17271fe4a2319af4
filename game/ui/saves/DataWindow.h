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

// One hero of a copy: class and level.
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

// Shows whom a copy of saved heroes holds, and asks whether they shall replace those on this
// device. Two machines often have heroes alike: names and time played tell them apart. Only its two
// buttons end it: nobody decides that by accident.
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
