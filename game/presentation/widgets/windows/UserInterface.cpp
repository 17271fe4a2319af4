/*
 * Registers the first root as the instance and searches its children for windows on behalf of
 * GetWindowInternal.
 */
#include "game/presentation/widgets/windows/UserInterface.h"

#include "engine/content/Describe.h"
#include "game/presentation/widgets/windows/GenericWindows.h"

namespace game {

ENGINE_CLASS(UserInterface);

void UserInterface::Describe(engine::Description<UserInterface>& d) {
  d.Field("genericWindows", &UserInterface::genericWindows);
}

void UserInterface::Awake() {
  if (Instance()) return Object().Destroy();
  BecomeInstance();
}

engine::Component* UserInterface::Find(bool (*fits)(engine::Component&)) const {
  // Looks only at direct children, not deeper. If several components fit, the first in the order
  // of the children wins.
  for (engine::SceneObject* child : Object().Children()) {
    for (const auto& component : child->Components()) {
      if (fits(*component)) return component.get();
    }
  }
  return nullptr;
}

}  // namespace game
