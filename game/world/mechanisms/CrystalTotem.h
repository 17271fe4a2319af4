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

// A fountain that gives crystals once, as a reward for watching an ad. The number of crystals
// depends on the level of the location or of the hero, whichever is lower. If Initialize isn't
// called within a second, the fountain destroys itself.
class CrystalTotem : public engine::Component,
                     public IInitializable<Location&>,
                     public IInteractable {
 public:
  void Initialize(Location& location) override;
  // The number of crystals at this level, before the location's CurrencyDrop feature is applied.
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

  std::string name;  // localization key
  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::AuthoredEvent<> BeforeFade;
  engine::AuthoredEvent<> SpawnStart;
  engine::AuthoredEvent<> SpawnEnd;
  // A dark sprite in front of the fountain, visible while the fountain gives the crystals.
  engine::Ref<engine::SpriteRenderer> effectSpriteRenderer;
  engine::Ref<Location> currentLocation;
  int crystalsToGive = 0;
};

// Sometimes places a CrystalTotem in its location. After the player has used one, no other appears
// for a while, whichever hero the player chooses.
class CrystalTotemSpawner : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  void TrySpawn();

  static void Describe(engine::Description<CrystalTotemSpawner>& d);

 private:
  static engine::Task<> Spawn(engine::Ref<CrystalTotemSpawner> self, engine::Vector2 position);

  float spawnChance = 35;  // in percent
  bool spawnOnInitialize = true;
  ComponentReference<CrystalTotem> crystalTotemReference;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<Location> currentLocation;
  // The pause after a fountain was used, in units of CurrentTime(), which are a little shorter than
  // a second.
  int allowUseEvery = 600;
};

}  // namespace game
