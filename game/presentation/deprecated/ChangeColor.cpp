/*
 * Copies a configured color to the label or image that the caller passes in. The two classes share
 * no code, so a change in behavior has to be made in both.
 */
#include "game/presentation/deprecated/ChangeColor.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ChangeColor);
ENGINE_CLASS(ColorChangerUI);

void ChangeColor::Describe(engine::Description<ChangeColor>& d) {
  d.Field("color", &ChangeColor::color)
      .Method("ChangeColorText", &ChangeColor::ChangeColorText)
      .Method("ChangeColorImage", &ChangeColor::ChangeColorImage);
}

// Replaces the whole color, including its alpha. The reference is used directly, so it must not be
// null.
void ChangeColor::ChangeColorText(engine::Ref<engine::Label> text) { text->SetColor(color); }
void ChangeColor::ChangeColorImage(engine::Ref<engine::Image> image) { image->SetColor(color); }

void ColorChangerUI::Describe(engine::Description<ColorChangerUI>& d) {
  d.Field("color", &ColorChangerUI::color)
      .Method("ChangeColorText", &ColorChangerUI::ChangeColorText)
      .Method("ChangeColorImage", &ColorChangerUI::ChangeColorImage);
}

// The color is read at the time of the call, so changing it later does not affect texts that were
// already colored.
void ColorChangerUI::ChangeColorText(engine::Ref<engine::Label> text) { text->SetColor(color); }
void ColorChangerUI::ChangeColorImage(engine::Ref<engine::Image> image) { image->SetColor(color); }

}  // namespace game
