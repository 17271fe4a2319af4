#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"

namespace engine {
class Body;
class Collider;
class Template;
}  // namespace engine

namespace game {

// A box that the hero breaks open. It takes a fixed number of hits, no matter how hard they are.
// Then the box drops its contents.
class ChestScript : public engine::Component,
                    public IDamageable,
                    public INeedAverageLocationLevel,
                    public INeedLocationFeatures,
                    public IHasDrop {
 public:
  const std::string& Id() const { return id; }
  void SetLvl(int newLvl) { lvl = newLvl; }
  void SetAverageLvl(int placeLvl) override { lvl = placeLvl; }
  // Multiplies their chances by itemDropQuantity.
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

  std::string id;       // by which a BoxSpawner saves and finds this kind of box
  float MaxHealth = 3;  // in hits
  float CurrentHealth = 3;
  int lvl = 1;
  std::vector<Drop> drops;
  float currencyDropPower = 1;
  float itemDropQuantity = 1;
  float itemDropQuality = 1;
  engine::Ref<engine::Body> rb;
  engine::Ref<engine::Collider> col;
  // Whether the box breaks into boards and disappears when it is opened. If not, it stays, open and
  // empty.
  bool Destroyable = true;
  int SpawnOnDestroyAmount = 5;
  engine::Ref<engine::Template> spawnOnDestroy;
  bool Opened = false;
  engine::Event<Character*> deathEvent;
};

}  // namespace game
