#pragma once

#include <string>

#include "engine/object/Authored.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// What content says about the button of a thing.
struct InteractableLook {
  std::string Name;  // the key of a text
  engine::Color NameColor{1, 1, 1};
  engine::Ref<engine::Sprite> Icon;

  IInteractable::Data Show() const;

  static void Describe(engine::Description<InteractableLook>& d);
};

}  // namespace game
