#pragma once

#include <string>

#include "engine/content/Describe.h"
#include "engine/picture/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Interaction.h"

namespace game {

// What content says about the button of a thing. For source files only.
struct InteractableLook {
  std::string Name;  // the key of a text
  engine::Color NameColor{1, 1, 1};
  engine::Ref<engine::Sprite> Icon;

  IInteractable::Data Show() const { return {Localize(Name), NameColor, Icon}; }

  static void Describe(engine::Description<InteractableLook>& d) {
    d.Needed("Name", &InteractableLook::Name)
        .Field("NameColor", &InteractableLook::NameColor)
        .Field("Icon", &InteractableLook::Icon);
  }
};

}  // namespace game
