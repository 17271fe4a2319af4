/*
 * Shows a hero in two parts: an Image with the painting, and a figure whose clip is run by a
 * ClipPlayer. FigureImage holds one sprite at a time and asks to be painted again only when it
 * gets a different one.
 */
#include "game/ui/menu/HeroPicture.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/animation/ClipPlayer.h"
#include "game/items/CharacterConfig.h"

namespace game {

ENGINE_CLASS(FigureImage);
ENGINE_CLASS(HeroPicture);

void FigureImage::Describe(engine::Description<FigureImage>& d) {
  d.Base<Graphic>().Field("sprite", &FigureImage::sprite).Field("scale", &FigureImage::scale);
}

void FigureImage::SetSprite(engine::Ref<engine::Sprite> newSprite) {
  if (sprite == newSprite) return;
  sprite = newSprite;
  MarkPainting();
}

void FigureImage::Paint(const Painting& painting) {
  if (!sprite) return;
  engine::Rect place = Rect().LocalRect();
  engine::Vector2 foot{(place.min.x + place.max.x) / 2, place.min.y};
  engine::Rect bounds = sprite->Bounds();
  // The origin of the sprite's bounds lands on foot. With a scale of 2, foot at (50, 0) and bounds
  // from (-1, 0) to (1, 3), the sprite covers (48, 0) to (52, 6), whatever the size of the
  // element.
  engine::Rect covered{foot + bounds.min * scale, foot + bounds.max * scale};
  PaintSprite(painting.list, sprite, engine::SpriteFit::Simple, covered, painting.toScreen,
              Color().WithAlpha(Alpha() * painting.alpha));
}

void HeroPicture::Describe(engine::Description<HeroPicture>& d) {
  d.Needed("painting", &HeroPicture::painting).Needed("figure", &HeroPicture::figure);
}

void HeroPicture::Show(const CharacterConfig& config) {
  painting->SetSprite(config.Painting());
  figure->Play(config.Figure());
}

}  // namespace game
