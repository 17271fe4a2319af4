#pragma once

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
  void AddText(const std::string& text, const engine::Color& color = {1, 1, 1});

  static void Describe(engine::Description<PriceLine>& d);

 private:
  // Behind what is there already.
  template <class T>
  T& Next(AutoIncreasedList<T*>& made);

  engine::TemplateOf<engine::Image> imageTemplate;
  engine::TemplateOf<engine::Label> labelTemplate;
  AutoIncreasedList<engine::Image*> images{[this] { return &imageTemplate.Create(&Object()); }};
  AutoIncreasedList<engine::Label*> labels{[this] { return &labelTemplate.Create(&Object()); }};
};

}  // namespace game
