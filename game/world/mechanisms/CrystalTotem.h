#pragma once

#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/core/Instances.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/Interaction.h"

namespace engine {
class Collider;
class SpriteRenderer;
}  // namespace engine

namespace game {

class Location;
class SpawnPointsHolder;

// A fountain that pours out crystals for whoever watches a film, once. Where the place is above the
// player, it gives what one at the player's level would. Goes by itself when it was brought to no
// place.
class CrystalTotem : public engine::Component,
                     public IInitializable<Location&>,
                     public IInteractable {
 public:
  void Initialize(Location& location) override;
  // How many, in a place of ordinary difficulty.
  static float CrystalsAt(int lvl);

  int Order() const override { return 10; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;
  void DisableInteraction();

  static void Describe(engine::Description<CrystalTotem>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  void WatchAd();
  void Reward();
  engine::Routine Pour(int amount);

  std::string name;  // the key of a text
  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::AuthoredEvent<> BeforeFade;
  engine::AuthoredEvent<> SpawnStart;
  engine::AuthoredEvent<> SpawnEnd;
  engine::Ref<engine::SpriteRenderer> effectSpriteRenderer;  // darkens it
  engine::Ref<Location> currentLocation;
  int crystalsToGive = 0;
};

// Places one now and then, but none soon after another was used, by whichever character.
class CrystalTotemSpawner : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  void TrySpawn();

  static void Describe(engine::Description<CrystalTotemSpawner>& d);

 private:
  static engine::Task<> Spawn(engine::Ref<CrystalTotemSpawner> self, engine::Vector2 position);

  float spawnChance = 35;  // in per cent
  bool spawnOnInitialize = true;
  ComponentReference<CrystalTotem> crystalTotemReference;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<Location> currentLocation;
  int allowUseEvery = 600;  // in units of the coarse clock: some eight minutes
};

}  // namespace game
