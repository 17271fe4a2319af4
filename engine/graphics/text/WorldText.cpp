/*
 * Draws a text at its object's place and reports the area it takes up, both from one layout that
 * is updated on use.
 */
#include "engine/graphics/text/WorldText.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"

namespace engine {

ENGINE_CLASS(WorldText);

WorldText::WorldText() {
  format.align = TextAlign::Center;
  format.anchor = TextAnchor::Middle;
}

void WorldText::Describe(Description<WorldText>& description) {
  description.Base<Renderer>()
      .Property("text", &WorldText::Text, &WorldText::SetText)
      .Field("format", &WorldText::format)
      .Field("color", &WorldText::color)
      .Field("outline", &WorldText::outline)
      .Field("outlineColor", &WorldText::outlineColor)
      .Method("SetText", &WorldText::SetText);
}

const TextLayout& WorldText::LaidOut() const {
  // The format is a public field that can change unnoticed, so it is handed over again on each
  // use.
  layout.Set(text, format);
  return layout;
}

Transform2D WorldText::ReadableTransform() const {
  Transform2D place = DrawnTransform();
  // A negative cross product means that the object is mirrored. Turning the x axis around undoes
  // this.
  if (Cross(place.x, place.y) < 0) place.x = -place.x;
  return place;
}

Rect WorldText::WorldBounds() const {
  Rect local = LaidOut().Bounds({});
  Vector2 rim{outline, outline};
  return ReadableTransform().Bounds({local.min - rim, local.max + rim});
}

void WorldText::Paint(DrawList& list) const {
  Transform2D place = ReadableTransform();
  const Camera* camera = Camera::Main();
  float usual = camera ? camera->WorldToScreen().y.Length() : 1;
  // If a world unit is 3 pixels high and the object is scaled by 2, this passes 6 and 3.
  float letters = TextLayout::LetterScale(usual * place.y.Length(), usual);
  LaidOut().Draw(list, place, {}, letters, {color, outline, outlineColor, Material()});
}

}  // namespace engine
