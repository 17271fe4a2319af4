/*
 * Swaps a button's background, icon and text color between two sets of values, according to the
 * flag passed to Selected.
 */
#include "game/ui/deprecated/ButtonStates.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(ButtonStates);

void ButtonStates::Describe(engine::Description<ButtonStates>& d) {
  d.Needed("buttonImage", &ButtonStates::buttonImage)
      .Field("iconImage", &ButtonStates::iconImage)
      .Field("text", &ButtonStates::text)
      .Field("selectedButtonSprite", &ButtonStates::selectedButtonSprite)
      .Field("unselectedButtonSprite", &ButtonStates::unselectedButtonSprite)
      .Field("selectedIconSprite", &ButtonStates::selectedIconSprite)
      .Field("unselectedIconSprite", &ButtonStates::unselectedIconSprite)
      .Field("selectedTextColor", &ButtonStates::selectedTextColor)
      .Field("unselectedTextColor", &ButtonStates::unselectedTextColor)
      .Method("Selected", &ButtonStates::Selected);
}

void ButtonStates::Selected(bool selected) {
  // The button image is declared as needed and so is used unchecked, while the icon and the text
  // may be empty and are tested first. The flag isn't stored: the look stays until the next call,
  // and before the first call the widgets keep the look they already had.
  buttonImage->SetSprite(selected ? selectedButtonSprite : unselectedButtonSprite);
  if (iconImage) iconImage->SetSprite(selected ? selectedIconSprite : unselectedIconSprite);
  if (text) text->SetColor(selected ? selectedTextColor : unselectedTextColor);
}

}  // namespace game
