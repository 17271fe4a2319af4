#pragma once

#include <string>

#include "engine/object/Authored.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// The name and the icon on the button with which the player uses an object. Set in the content
// files (JSON).
struct InteractableLook {
  std::string Name;  // localization key
  engine::Color NameColor{1, 1, 1};
  engine::Ref<engine::Sprite> Icon;

  IInteractable::Data Show() const;

  static void Describe(engine::Description<InteractableLook>& d);
};

}  // namespace game
