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

// A row of icons and numbers, put together anew whenever a price changes. An
// empty one takes no room.
class PriceLine : public engine::Component {
 public:
  void Clear();
  void AddImage(engine::Ref<engine::Sprite> sprite, engine::Vector2 size = {26, 26});
  // In the colour of its template, unless told otherwise.
  void AddText(const std::string& text, std::optional<engine::Color> color = {});

  static void Describe(engine::Description<PriceLine>& d);

 private:
  // Behind what is there already.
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
