// How things of a realm read their own records. For source files only.
#pragma once

#include "engine/content/Describe.h"
#include "engine/object/Log.h"

namespace game {

// A text that is no such record changes nothing.
template <class Entity>
void FromSavedState(Entity& entity, const std::string& text) {
  decltype(entity.GetState()) state;
  if (engine::FromJson(text, state)) {
    entity.RestoreState(state);
  } else {
    engine::LogError("the record of " + entity.Id() + " can't be read");
  }
}

}  // namespace game
