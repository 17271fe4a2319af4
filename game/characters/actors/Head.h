#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/movement/Water.h"

namespace game {

class Character;
class Health;

// Gives a character a supply of air. Under water the air runs out, and then the character takes
// damage. Outside of the water the air refills. Put this component on a trigger at the character's
// head: the character is under water while the trigger touches water.
class Head : public engine::Component, public IWaterable {
 public:
  void AddWaterCount() override { ++waterCount; }
  void RemoveWaterCount() override { --waterCount; }
  bool InWater() const { return waterCount > 0; }

  float MaxAir() const { return maxAir; }
  float CurrentAir() const { return currentAir; }
  game::Health& Health() const;
  // Passes the current and the maximum air. Raised in each frame under water, and afterwards until
  // the air is full.
  engine::Event<float, float> AirChangedEvent;

  static void Describe(engine::Description<Head>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  void FollowOxygen(float oxygen);
  // Refills the air on resurrection, so that a character that died under water has time to swim
  // out.
  void TakeBreath();
  void ChangeAir(float change);
  void Choke();

  engine::Ref<Character> owner;
  float maxAir = 100;
  float currentAir = 100;
  int waterCount = 0;
  float chokingTimer = 0;
};

}  // namespace game
