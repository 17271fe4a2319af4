/*
 * Stores gravity changes in order of arrival, and after each call writes the scale of the last one
 * to the body. If A sets 0 and then B sets 2, the body has 2. Removing A changes nothing, and
 * removing B then restores the own scale.
 */
#include "game/characters/movement/Gravitable.h"

#include <algorithm>

#include "engine/physics/Body.h"
#include "game/foundation/collections/Lists.h"

namespace game {

// The own scale is read only here, so construct this before anything else changes the body's
// gravity.
Gravitable::Gravitable(engine::Body& ownBody) : body(&ownBody), ownScale(ownBody.GravityScale()) {}

void Gravitable::SetGravity(float scale, const engine::Tracked& applier) {
  changes.push_back({scale, engine::Identity(&applier)});
  Apply();
}

void Gravitable::RemoveGravity(const engine::Tracked& applier) {
  std::erase_if(changes, [id = engine::Identity(&applier)](const GravityData& change) {
    return change.applier == id;
  });
  Apply();
}

void Gravitable::RemoveGravity(float scale, const engine::Tracked& applier) {
  RemoveFirst(changes, GravityData{scale, engine::Identity(&applier)});
  Apply();
}

void Gravitable::ResetAll() {
  changes.clear();
  Apply();
}

void Gravitable::Apply() {
  // Drop the changes of appliers that were destroyed without removing them.
  std::erase_if(changes, [](const GravityData& change) { return !change.applier.IsLive(); });
  if (body) body->SetGravityScale(changes.empty() ? ownScale : changes.back().scale);
}

}  // namespace game
