/*
 * Passes an icon to an image and a whole number, written as plain digits, to a label. Both
 * references are used without a check, so Describe marks them as needed. Translate leaves the text
 * colour alone.
 */
#include "game/presentation/widgets/buttons/PriceOverlay.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(PriceOverlay);

void PriceOverlay::Describe(engine::Description<PriceOverlay>& d) {
  d.Needed("image", &PriceOverlay::image).Needed("priceLabel", &PriceOverlay::priceLabel);
}

void PriceOverlay::Translate(engine::Ref<engine::Sprite> icon, int price) {
  image->SetSprite(icon);
  priceLabel->SetText(std::to_string(price));
}

void PriceOverlay::SetTextColor(const engine::Color& color) { priceLabel->SetColor(color); }

}  // namespace game
