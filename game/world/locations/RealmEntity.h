#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/NumberReferences.h"
#include "game/world/locations/ISavableEntity.h"

namespace game {

class Location;

// The time at which a cooldown began, in seconds of play time (see GameTimer). 0 if there is none.
struct DefaultTimeData {
  std::int64_t t = 0;

  static void Describe(engine::Description<DefaultTimeData>& d);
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
