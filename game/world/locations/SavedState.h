// Implements ISavableEntity<State>: writes the State as JSON text, and reads it again. Include this
// file only in source files. Each State needs one line there: "template class
// ISavableEntity<State>;".
#pragma once

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/world/locations/ISavableEntity.h"

namespace game {

template <class State>
std::string ISavableEntity<State>::GetData() const {
  return engine::ToJson(GetState());
}

template <class State>
void ISavableEntity<State>::SetData(const std::string& data) {
  State state;
  if (engine::FromJson(data, state)) {
    RestoreState(state);
  } else {
    engine::LogError("the saved state of \"" + Id() + "\" can't be read");
  }
}

}  // namespace game
