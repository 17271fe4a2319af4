/*
 * Translates an NPC's name, whose localization key is set by the content, for display.
 */
#include "game/people/NPCName.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(NPCName);

// Without game::, the call would find this method instead of the free function.
std::string NPCName::Localize() const { return game::Localize(ToString()); }

void NPCName::Describe(engine::Description<NPCName>& d) {
  d.Needed("name", &NPCName::name).NamesText();
}

}  // namespace game
