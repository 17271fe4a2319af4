#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"

namespace engine {
class Body;
class Collider;
class Template;
}  // namespace engine

namespace game {

// A box that the hero breaks open. It breaks after a certain number of hits, no matter how much
// damage they do. Then the box drops its contents.
class ChestScript : public engine::Component,
                    public IDamageable,
                    public INeedAverageLocationLevel,
                    public INeedLocationFeatures,
                    public IHasDrop {
 public:
  const std::string& Id() const { return id; }
  void SetLvl(int newLvl) { lvl = newLvl; }
  void SetAverageLvl(int placeLvl) override { lvl = placeLvl; }
  // Multiplies the chances of the added drops by itemDropQuantity.
  void AddDrop(const std::vector<Drop>& more) override;
  // Call this only once: each call multiplies the amounts of loot again.
  void SetFeatures(const std::vector<LocationFeature>& features) override;

  game::Side Side() const override { return game::Side::Wild; }
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return CurrentHealth > 0; }
  // Raised when the box is opened, with the attacker, or null if there is none.
  engine::Event<Character*>& DeathEvent() override { return deathEvent; }
  engine::Vector2 Position() const override;

  engine::AuthoredEvent<> engineHitEvent;
  engine::AuthoredEvent<> engineDeathEvent;

  static void Describe(engine::Description<ChestScript>& d);

 private:
  void KnockBack(const Character& attacker);
  void Open(Character* attacker);
  void DropContents() const;
  void Break();

  // A BoxSpawner stores this id in the save file, to create the same kind of box again.
  std::string id;
  float MaxHealth = 3;  // number of hits until the box breaks
  float CurrentHealth = 3;
  int lvl = 1;
  std::vector<Drop> drops;
  float currencyDropPower = 1;
  float itemDropQuantity = 1;
  float itemDropQuality = 1;
  engine::Ref<engine::Body> rb;
  engine::Ref<engine::Collider> col;
  // If true, the box breaks into boards and disappears when it is opened. Otherwise it stays, open
  // and empty.
  bool Destroyable = true;
  int SpawnOnDestroyAmount = 5;
  engine::Ref<engine::Template> spawnOnDestroy;
  bool Opened = false;
  engine::Event<Character*> deathEvent;
};

}  // namespace game
