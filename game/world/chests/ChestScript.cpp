/*
 * A box that counts hits, not damage. TakeDamage takes one from CurrentHealth for each hit, and
 * the hit that brings it to zero leads to Open, which raises the events, hands the object to
 * RealmEntity and drops the loot. AddDrop and SetFeatures only change the numbers that
 * DropContents reads later, so they must be called before the last hit. If Destroyable is set,
 * Break then replaces the box with pooled objects from spawnOnDestroy.
 */
#include "game/world/chests/ChestScript.h"

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Pools.h"
#include "game/loot/DropManager.h"
#include "game/world/locations/RealmEntity.h"

namespace game {

ENGINE_CLASS(ChestScript);

void ChestScript::Describe(engine::Description<ChestScript>& d) {
  d.Field("id", &ChestScript::id)
      .Field("MaxHealth", &ChestScript::MaxHealth)
      .Field("CurrentHealth", &ChestScript::CurrentHealth)
      .Field("lvl", &ChestScript::lvl)
      .Field("drops", &ChestScript::drops)
      .Field("currencyDropPower", &ChestScript::currencyDropPower)
      .Field("itemDropQuantity", &ChestScript::itemDropQuantity)
      .Field("itemDropQuality", &ChestScript::itemDropQuality)
      .Needed("rb", &ChestScript::rb)
      .Needed("col", &ChestScript::col)
      .Field("Destroyable", &ChestScript::Destroyable)
      .Field("SpawnOnDestroyAmount", &ChestScript::SpawnOnDestroyAmount)
      .Field("spawnOnDestroy", &ChestScript::spawnOnDestroy)
      .Field("engineHitEvent", &ChestScript::engineHitEvent)
      .Field("engineDeathEvent", &ChestScript::engineDeathEvent);
}

engine::Vector2 ChestScript::Position() const { return col->Bounds().Center(); }

// Works on copies, so the caller's list keeps its own chances. The factor is the itemDropQuantity
// at the time of the call.
void ChestScript::AddDrop(const std::vector<Drop>& more) {
  for (Drop each : more) {
    each.IncreaseChance(itemDropQuantity);
    drops.push_back(each);
  }
}

// Features of the same type multiply each other: two CurrencyDrop features with 1.5 and 2 make
// currencyDropPower three times as large.
void ChestScript::SetFeatures(const std::vector<LocationFeature>& features) {
  for (const LocationFeature& each : features) {
    if (each.type == LocationFeatureType::CurrencyDrop) currencyDropPower *= each.Coef();
    if (each.type == LocationFeatureType::DropQuality) itemDropQuality *= each.Coef();
  }
}

// An opened box refuses further hits, so it can't drop its loot twice. With a CurrentHealth of 3,
// the third hit opens it; with 2.5 it also takes three hits (1.5, 0.5, -0.5).
bool ChestScript::TakeDamage(const HitData& hit) {
  if (Opened) return false;
  --CurrentHealth;
  if (hit.attacker) KnockBack(*hit.attacker);
  engineHitEvent();
  if (CurrentHealth <= 0) Open(hit.attacker.Get());
  return true;
}

void ChestScript::KnockBack(const Character& attacker) {
  constexpr float push = 25;
  auto draw = [] { return push * static_cast<float>(engine::SharedRandom().Range(1, 3)); };
  const float aside = draw();
  // The box flies away from the attacker: to the left if it stands left of them, otherwise to the
  // right.
  const bool isLeft = Position().x < attacker.Object().Position().x;
  rb->SetVelocity({isLeft ? -aside : aside, draw()});
}

void ChestScript::Open(Character* attacker) {
  deathEvent(attacker);
  engineDeathEvent();
  Object().SetLayer(static_cast<int>(PhysicalLayer::Corpse));
  Opened = true;
  RealmEntity::RestAfterUse(Object());
  DropContents();
  if (Destroyable) Break();
}

void ChestScript::DropContents() const {
  const engine::Vector2 from = Object().Position();
  DropManager::DropGold(currencyDropPower, lvl, from);
  DropManager::DropCrystals(currencyDropPower, lvl, from);
  DropManager::DropDefaultItems(itemDropQuantity, itemDropQuality, lvl, from);
  // No itemDropQuantity here, because AddDrop has already worked it into the chances of the drops
  // it added.
  DropManager::DropItems(drops, lvl, from);
}

void ChestScript::Break() {
  constexpr float goneAfter = 1;
  col->SetEnabled(false);
  rb->SetEnabled(false);
  // Without a template the loop ends at once, and the box disappears without boards.
  for (int i = 0; spawnOnDestroy && i < SpawnOnDestroyAmount; ++i) {
    Pooler::Instance()->GetObject(spawnOnDestroy).SetPosition(Object().Position());
  }
  WaitFor(*this, goneAfter, [this] { Object().Destroy(); });
}

namespace {

// A board of a broken box. Flies off in a random direction, and disappears after a while.
class Board : public engine::Component {
 public:
  static void Describe(engine::Description<Board>& d) {
    d.Needed("Rigidbody2D", &Board::Rigidbody2D);
  }

 protected:
  void OnEnable() override {
    constexpr float push = 25, turn = 100;
    auto& random = engine::SharedRandom();
    const auto aside = static_cast<float>(random.Range(-5, 5));
    const auto up = static_cast<float>(random.Range(5, 10));
    // For example, aside = -2 and up = 6 give a velocity of (-50, 150). Because up is at least 5,
    // a board starts upwards.
    Rigidbody2D->SetVelocity(engine::Vector2{aside, up} * push);
    Rigidbody2D->AddSpin(turn * static_cast<float>(PlusMinus()));
    DisableAfter(*this, static_cast<float>(random.Range(20, 80)));
  }

 private:
  engine::Ref<engine::Body> Rigidbody2D;
};
ENGINE_CLASS(Board);

}  // namespace
}  // namespace game
