/*
 * Makes a heap of gold or crystals fly out, lie on the ground and go into the hero's wallet.
 * Initialize prepares the object for a new amount and then switches it on. From there Update runs
 * two timers, one that makes the money touchable and one that gives up on it. PickUp and the
 * second timer both end by switching the object off, and OnDisable then undoes what Initialize set
 * up.
 */
#include "game/loot/pickups/CurrencyWorld.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/animation/ClipPlayer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Pools.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(CurrencyAnimations);
ENGINE_CLASS(CurrencyWorld);

void CurrencyAnimations::Heap::Describe(engine::Description<Heap>& d) {
  d.Field("currency", &Heap::currency)
      .Field("amount", &Heap::amount)
      .Needed("clip", &Heap::clip)
      .Field("scale", &Heap::scale);
}

void CurrencyAnimations::Describe(engine::Description<CurrencyAnimations>& d) {
  d.Needed("heaps", &CurrencyAnimations::heaps);
}

const CurrencyAnimations::Heap* CurrencyAnimations::GetAnimation(CurrencyType currency,
                                                                 int amount) const {
  const Heap* found = nullptr;
  // The heaps are sorted, so the last match is the largest one that the amount reaches: with heaps
  // from 1, 10 and 100, an amount of 50 gets the heap from 10. The first heap of the currency is
  // taken without looking at its amount, so that even an amount below it gets a picture.
  for (const Heap& each : heaps) {
    if (each.currency == currency && (!found || amount >= each.amount)) found = &each;
  }
  return found;
}

void CurrencyWorld::Describe(engine::Description<CurrencyWorld>& d) {
  d.Needed("touchable", &CurrencyWorld::touchable)
      .Needed("rigidbody", &CurrencyWorld::rigidbody)
      .Needed("animator", &CurrencyWorld::animator)
      .Needed("animations", &CurrencyWorld::animations)
      .Field("pickUpEffectTemplate", &CurrencyWorld::pickUpEffectTemplate)
      .Method("PickUp", &CurrencyWorld::PickUp);
}

void CurrencyWorld::Initialize(CurrencyType currency, int newAmount, engine::Vector2 position) {
  constexpr float gravity = 30;
  currencyType = currency;
  amount = newAmount;
  // Without a heap for this currency, the animator keeps the clip and scale that it had.
  if (const auto* heap = animations->GetAnimation(currency, amount)) {
    animator->Play(heap->clip);
    animator->Object().SetLocalScale({heap->scale, heap->scale});
  }
  auto& random = engine::SharedRandom();
  const auto aside = static_cast<float>(random.Range(-150, 150));
  const auto up = static_cast<float>(random.Range(25, 150));
  rigidbody->SetKind(engine::BodyKind::Dynamic);
  rigidbody->SetVelocity({aside, up});
  rigidbody->SetGravityScale(gravity);
  Object().SetPosition(position);
  // Start both timers afresh, or a reused object would count on from its last time on the ground.
  touchableEnableTimer = disableTimer = {};
  touchable->SetActive(false);
  // The callback reads the members when it is called, so it reports their current values. It holds
  // this object's address, which is why OnDisable ends it.
  groundLoot.emplace(
      [this] { return GroundLoot::Piles{{.currency = currencyType, .amount = amount}}; });
  Object().SetActive(true);
}

void CurrencyWorld::Update() {
  auto isDue = [delta = Time().Delta()](Timer& timer, float seconds) {
    timer.Update(delta);
    if (timer < seconds) return false;
    timer.Finish();
    return true;
  };
  if (isDue(touchableEnableTimer, 1)) touchable->SetActive(true);
  if (isDue(disableTimer, 60)) Object().SetActive(false);
}

void CurrencyWorld::PickUp(Player& player) {
  PlayerItems::Of(player).Wallet().AddCurrency(currencyType, amount);
  if (currencyType == CurrencyType::Crystals) {
    AudioManager::PlayRandomCrystal();
  } else if (currencyType == CurrencyType::Gold) {
    AudioManager::PlayRandomCoin();
  }
  // The effect is optional. It takes its place from this object.
  if (pickUpEffectTemplate) {
    Pooler::Instance()->GetObject(pickUpEffectTemplate).SetPosition(Object().Position());
  }
  Object().SetActive(false);
}

void CurrencyWorld::OnDisable() {
  groundLoot.reset();
  touchable->SetActive(false);
}

}  // namespace game
