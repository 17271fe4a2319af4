// What happened to the things in a place, for each character: a chest is empty, a plant cut. A
// realm remembers it until their cooldowns are over, any other place as long as the visit lasts.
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

// A time of the character's play clock; 0 for none.
struct DefaultTimeData {
  std::int64_t t = 0;

  static void Describe(engine::Description<DefaultTimeData>& d);
};

template <class State = void>
class ISavableEntity;

// Something whose state its place keeps. The id tells it from others there; of several with one id,
// each is known by its number.
template <>
class ISavableEntity<> {
 public:
  virtual ~ISavableEntity() = default;
  virtual std::string Id() const = 0;
  virtual std::string GetData() const = 0;
  // A text that is no such state changes nothing.
  virtual void SetData(const std::string& data) = 0;
};

// One whose state is a record. Its source file includes SavedState.h.
template <class State>
class ISavableEntity : public ISavableEntity<> {
 public:
  virtual State GetState() const = 0;
  virtual void RestoreState(const State& state) = 0;

  std::string GetData() const final;
  void SetData(const std::string& data) final;
};

// In seconds of play. Outside of realms nothing is there again before the visit ends.
float CooldownIn(const Location& location, float inRealm);

// Runs by the character's play clock, and looks at it once a second.
class CooldownHandler {
 public:
  CooldownHandler(engine::Component& ownCaller, const Location& location, float inRealm,
                  std::function<void()> onEnd);

  void StartCooldown();
  // One that began earlier, unless it is over by now.
  void TryStartCooldown(std::int64_t startTime);
  // 0 while none runs.
  std::int64_t LastTimeStarted() const { return lastTimeStarted; }
  bool InCooldown() const { return inCooldown; }

 private:
  void StartCooldownInternal(std::int64_t startTime);
  bool IsOver() const;
  void Look();

  engine::Ref<engine::Component> caller;
  float duration;  // may be endless
  std::function<void()> endCallback;
  std::int64_t lastTimeStarted = 0;
  bool inCooldown = false;
};

// Saves and restores them, and what lies on the ground. Each place makes one when all else is set
// up. Where no visit goes on, only what lies there is kept, and will lie at home.
//
// Whoever has emptied a chest has what was in it, or finds it beside him after a break or a fall:
// both are saved in the frame in which either changes. Only who walks away leaves things behind for
// good.
class LocationDataManager : public engine::Component, public IOnBeforeSceneUnloaded {
 public:
  enum class Begin { Anew, AsItWasLeft };
  void Initialize(Location& location, Begin begin);
  // The visit goes on later, with all that is there now.
  void Interrupt();
  void OnBeforeSceneUnloaded() override { Interrupt(); }
  // At the end of the frame.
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
  // With the last state of what was destroyed during the visit.
  struct Element {
    engine::Ref<ISavableEntity<>> entity;
    std::string id;
    std::string data;
  };
  std::vector<Element> elements;
};

// A thing that can be used once in a while, or a group that rests with the first of its things;
// what that means is wired in content.
class RealmEntity : public engine::Component,
                    public IInitializable<Location&>,
                    public ISavableEntity<DefaultTimeData> {
 public:
  // The object's name, unless content says something else.
  std::string Id() const override;
  void Initialize(Location& location) override;
  void StartCooldown() { cooldownHandler->StartCooldown(); }
  // Whatever gives something once calls it then. Not everything rests.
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
