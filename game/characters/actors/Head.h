#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/movement/Water.h"

namespace game {

class Character;
class Health;

// Holds its character's breath under water. The air runs out there and comes back outside; without
// any the character chokes. The trigger on its object says where the head is.
class Head : public engine::Component, public IWaterable {
 public:
  void AddWaterCount() override { ++waterCount; }
  void RemoveWaterCount() override { --waterCount; }
  bool InWater() const { return waterCount > 0; }

  float MaxAir() const { return maxAir; }
  float CurrentAir() const { return currentAir; }
  game::Health& Health() const;
  // Current and most. In every frame under water, and outside until the air is back.
  engine::Event<float, float> AirChangedEvent;

  static void Describe(engine::Description<Head>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  void FollowOxygen(float oxygen);
  // Whoever gets up under water can still swim out.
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
