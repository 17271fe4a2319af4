#pragma once

#include <optional>
#include <string>

#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

// A line of icons and numbers, such as a price. When something changes, call Clear and add
// everything again. An empty line takes no room.
class PriceLine : public engine::Component {
 public:
  void Clear();
  void AddImage(engine::Ref<engine::Sprite> sprite, engine::Vector2 size = {26, 26});
  // If no colour is given, uses the colour of the template.
  void AddText(const std::string& text, std::optional<engine::Color> color = {});

  static void Describe(engine::Description<PriceLine>& d);

 private:
  // Returns an unused element, placed at the end of the line.
  template <class T>
  T& Next(AutoIncreasedList<T*>& made);
  engine::Image& CreateImage();
  engine::Label& CreateLabel();

  engine::TemplateOf<engine::Image> imageTemplate;
  engine::TemplateOf<engine::Label> labelTemplate;
  AutoIncreasedList<engine::Image*> images{[this] { return &CreateImage(); }};
  AutoIncreasedList<engine::Label*> labels{[this] { return &CreateLabel(); }};
  engine::Color defaultTextColor;
};

}  // namespace game
