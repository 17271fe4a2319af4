/*
 * Turns the name, colour and icon from the content files into button data. The name is localized
 * on each call of Show, not stored in translated form.
 */
#include "game/world/interaction/InteractableLook.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"

namespace game {

IInteractable::Data InteractableLook::Show() const { return {Localize(Name), NameColor, Icon}; }

void InteractableLook::Describe(engine::Description<InteractableLook>& d) {
  d.Needed("Name", &InteractableLook::Name)
      .NamesText()
      .Field("NameColor", &InteractableLook::NameColor)
      .Field("Icon", &InteractableLook::Icon);
}

}  // namespace game
