// Saves for each hero what has happened to the objects in a location: a chest is empty, a plant is
// cut. A realm (a location of type Realm) remembers this until the cooldown of the object is over.
// All other locations remember it until the hero leaves. Death and a restart of the game don't
// count as leaving.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/NumberReferences.h"
#include "game/presentation/scenes/SceneLoader.h"

namespace game {

class Location;

// The time at which a cooldown began, in seconds of play time (see GameTimer). 0 if there is none.
struct DefaultTimeData {
  std::int64_t t = 0;

  static void Describe(engine::Description<DefaultTimeData>& d);
};

template <class State = void>
class ISavableEntity;

// An object whose state is saved with its location, under its id. If several objects have the same
// id, they are numbered in their order in the location.
template <>
class ISavableEntity<> {
 public:
  virtual ~ISavableEntity() = default;
  virtual std::string Id() const = 0;
  virtual std::string GetData() const = 0;
  // Changes nothing if the text can't be read.
  virtual void SetData(const std::string& data) = 0;
};

// An ISavableEntity whose state is a struct. The source file of each derived class has to include
// SavedState.h.
template <class State>
class ISavableEntity : public ISavableEntity<> {
 public:
  virtual State GetState() const = 0;
  virtual void RestoreState(const State& state) = 0;

  std::string GetData() const final;
  void SetData(const std::string& data) final;
};

// Returns for how many seconds of play time a used object can't be used again. In realms this is
// the value of inRealm. In all other locations it is infinity: the object can be used again only
// after the hero has left the location and come back.
float CooldownIn(const Location& location, float inRealm);

// Runs a cooldown in play time (see GameTimer). Checks once a second whether it is over.
class CooldownHandler {
 public:
  CooldownHandler(engine::Component& ownCaller, const Location& location, float inRealm,
                  std::function<void()> onEnd);

  void StartCooldown();
  // Continues a cooldown that began at this time, unless it is over by now.
  void TryStartCooldown(std::int64_t startTime);
  // The time at which the present cooldown began; 0 if there is none.
  std::int64_t LastTimeStarted() const { return lastTimeStarted; }
  bool InCooldown() const { return inCooldown; }

 private:
  void StartCooldownInternal(std::int64_t startTime);
  bool IsOver() const;
  void CheckCooldown();

  engine::Ref<engine::Component> caller;
  float duration;  // in seconds; infinite outside of realms
  std::function<void()> endCallback;
  std::int64_t lastTimeStarted = 0;
  bool inCooldown = false;
};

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

// Makes an object usable again some time after the hero has used it. The component can also be on
// the parent of several objects: using one of them then starts the cooldown for all. The content
// files (JSON) connect its events with what the player sees, for example a chest that closes.
class RealmEntity : public engine::Component,
                    public IInitializable<Location&>,
                    public ISavableEntity<DefaultTimeData> {
 public:
  // The id from the content files (JSON), or the name of the object if no id is set there.
  std::string Id() const override;
  void Initialize(Location& location) override;
  void StartCooldown() { cooldownHandler->StartCooldown(); }
  // Starts the cooldown of the RealmEntity on the used object or on one of its parents, if there is
  // one. Every object that gives loot only once has to call this.
  static void RestAfterUse(const engine::SceneObject& used);
  DefaultTimeData GetState() const override { return {cooldownHandler->LastTimeStarted()}; }
  void RestoreState(const DefaultTimeData& state) override;

  static void Describe(engine::Description<RealmEntity>& d);

 private:
  std::string id;
  engine::Ref<FloatReference> cooldownDuration;
  engine::AuthoredEvent<> initializedUnused;
  engine::AuthoredEvent<> initializedUsed;
  engine::AuthoredEvent<> cooldownEnded;
  std::optional<CooldownHandler> cooldownHandler;
};

}  // namespace game
