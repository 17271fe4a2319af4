#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/core/StartUp.h"

namespace game {

// Base of a data asset that exists once, through which everybody reaches what content gives a
// subject. Each subject has its own ("ItemFiles"); the start-up loads them all, in the order of the
// subjects, and they stay for the whole run.
template <class T>
class Registry : public engine::Asset, public IInitializableAtStart {
 public:
  // None before the start-up got there, and in tests that do without.
  static const engine::Ref<T>& Instance() { return instance; }

  // Makes this the registry. Whoever looks things up by their names builds that here, and throws
  // when a name is there twice.
  void Initialize() override { instance = static_cast<T*>(this); }

 private:
  static inline engine::Ref<T> instance;
};

}  // namespace game
