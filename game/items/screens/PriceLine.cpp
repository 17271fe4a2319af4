/*
 * Builds a line from images and labels that are kept and reused. Clear hides them and restarts
 * both lists, and then each AddImage or AddText takes the next element of its list through Next,
 * which also shows the line again.
 */
#include "game/items/screens/PriceLine.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(PriceLine);

void PriceLine::Describe(engine::Description<PriceLine>& d) {
  d.Needed("imageTemplate", &PriceLine::imageTemplate)
      .Needed("labelTemplate", &PriceLine::labelTemplate);
}

void PriceLine::Clear() {
  for (engine::SceneObject* child : Object().Children()) child->SetActive(false);
  Object().SetActive(false);
  images.ResetIndex();
  labels.ResetIndex();
}

template <class T>
T& PriceLine::Next(AutoIncreasedList<T*>& made) {
  Object().SetActive(true);
  T& next = *made.GetNext();
  // Images and labels come from separate lists, so a reused element may still stand at its old
  // place. Moving it to the end makes the order of the calls the order on screen.
  next.Object().SetAsLastSibling();
  next.Object().SetActive(true);
  return next;
}

void PriceLine::AddImage(engine::Ref<engine::Sprite> sprite, engine::Vector2 size) {
  engine::Image& image = Next(images);
  image.SetSprite(sprite);
  auto& element = image.Object().GetOrAdd<engine::LayoutElement>();
  element.SetPreferredWidth(size.x);
  element.SetPreferredHeight(size.y);
}

engine::Image& PriceLine::CreateImage() { return imageTemplate.Create(&Object()); }

engine::Label& PriceLine::CreateLabel() {
  engine::Label& label = labelTemplate.Create(&Object());
  defaultTextColor = label.Color();
  return label;
}

void PriceLine::AddText(const std::string& text, std::optional<engine::Color> color) {
  engine::Label& label = Next(labels);
  label.SetText(text);
  // Sets the colour even if none is given, because a reused label still has its last one.
  label.SetColor(color.value_or(defaultTextColor));
}

}  // namespace game
