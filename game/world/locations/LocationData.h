// Saves for each hero what has happened to the objects in a location: a chest is empty, a plant is
// cut. A realm (a location of type Realm) remembers this until the cooldown of the object is over.
// All other locations remember it until the hero leaves. Death and a restart of the game don't
// count as leaving.
#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/world/locations/ISavableEntity.h"

namespace game {

class Location;

// Saves and restores the state of all ISavableEntity objects in a location, and the loot on the
// ground. The location creates this component after all objects are initialized. Some locations
// can't be continued after the hero's death or a restart of the game. There, only the loot is
// saved, and the hero finds it in town.
//
// The state of a chest and the loot that came out of it are always saved in the same frame. So
// after a death or a restart, the hero has the loot or finds it nearby. Loot is lost only when the
// hero leaves the location without it.
class LocationDataManager : public engine::Component, public IOnBeforeSceneUnloaded {
 public:
  enum class Begin { Anew, AsItWasLeft };
  void Initialize(Location& location, Begin begin);
  // Saves everything as it is now, so that the hero can continue in this location later.
  void Interrupt();
  void OnBeforeSceneUnloaded() override { Interrupt(); }
  // Saves the current location at the end of the frame.
  static void SaveSoon() { isDirty = true; }

 protected:
  void OnDisable() override;
  void OnFocus(bool focused) override {
    if (!focused) SaveSoon();
  }

 private:
  void FindThings(const Location& location);
  void Load(const Location& location, Begin begin);
  void OnLootChanged() { SaveSoon(); }
  void SaveIfDirty();
  void Save(const std::string& loot);

  static inline bool isDirty = false;

  bool isInterrupted = false;
  std::string savePath;
  // An entity and its last state. The state stays saved even if the entity is destroyed.
  struct Element {
    engine::Ref<ISavableEntity<>> entity;
    std::string id;
    std::string data;
  };
  std::vector<Element> elements;
};

}  // namespace game
