/*
 * Places a fountain in a location and trades its crystals for a watched ad. The spawner rolls its
 * chance, loads the totem and calls Initialize on it, which fixes the number of crystals. When the
 * hero interacts, the game pauses and a window leads to WatchAd; the ad service then calls Reward,
 * which starts Pour. The two classes share one saved time: Reward writes it, and TrySpawn reads it
 * to hold back the next totem.
 */
#include "game/world/mechanisms/CrystalTotem.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/services/RewardedAds.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Delays.h"
#include "game/foundation/GameTime.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/money/Currencies.h"
#include "game/loot/DropManager.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/Magnets.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/locations/Location.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace game {

ENGINE_CLASS(CrystalTotem);
ENGINE_CLASS(CrystalTotemSpawner);

namespace {

// Reward saves under this key and TrySpawn loads from it. If the key changes, uses that players
// have already saved no longer hold back a new totem.
constexpr const char* lastUsedKey = "LastCrystalTotemUsedTime";

}  // namespace

void CrystalTotem::Describe(engine::Description<CrystalTotem>& d) {
  d.Needed("name", &CrystalTotem::name)
      .NamesText()
      .Field("icon", &CrystalTotem::icon)
      .Needed("collider", &CrystalTotem::collider)
      .Needed("spawnPoint", &CrystalTotem::spawnPoint)
      .Field("BeforeFade", &CrystalTotem::BeforeFade)
      .Field("SpawnStart", &CrystalTotem::SpawnStart)
      .Field("SpawnEnd", &CrystalTotem::SpawnEnd)
      .Needed("effectSpriteRenderer", &CrystalTotem::effectSpriteRenderer)
      .Method("DisableInteraction", &CrystalTotem::DisableInteraction);
}

void CrystalTotem::Awake() {
  WaitFor(*this, 1, [this] {
    if (!currentLocation) Object().Destroy();
  });
}

// The totem can be destroyed while its window is open. Without this call, the pause that Interact
// started for this totem would remain.
void CrystalTotem::OnDestroy() { GameTime::Unpause(this); }

void CrystalTotem::Initialize(Location& location) {
  currentLocation = &location;
  const float richness = FindFeature(location.Features(), LocationFeatureType::CurrencyDrop).Coef();
  int lvl = location.Asset().Lvls().GetAverage();
  // The lower level counts: in a location with an average level of 20, a hero of level 12 gets the
  // crystals for level 12. Without a hero, the location's level is used as it is.
  if (const Player* player = Player::Current()) lvl = std::min(lvl, player->Lvl());
  crystalsToGive = ToInt(richness * CrystalsAt(lvl));
}

float CrystalTotem::CrystalsAt(int lvl) {
  constexpr float power = 1800;
  return DropManager::GetCrystalsAmount(power, lvl);
}

IInteractable::Data CrystalTotem::InteractableData() const {
  return {Localize(name), {1, 1, 1}, icon};
}

void CrystalTotem::DisableInteraction() { collider->SetEnabled(false); }

void CrystalTotem::Interact(Player&) {
  GameTime::Pause(this);
  const std::string offer =
      Localize("WatchAdAndGetReward") +
      Format(":\n<sprite=1> {0}{1}{2}", "<color=white>", crystalsToGive, "</color>");
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("BlessingOfTheCrystalFountain"), offer, Localize("WatchAd"),
      engine::Action(this, &CrystalTotem::WatchAd), [self = engine::Ref(this)] {
        // The window can outlive the totem, so the callback holds a Ref and tests it first. If the
        // totem is gone, OnDestroy has already ended its pause.
        if (self) GameTime::Unpause(self.Get());
      });
}

void CrystalTotem::WatchAd() {
  RewardedAds* ads = RewardedAds::Instance();
  if (!ads || !ads->AdIsReachable()) {
    // Nothing is used up here: no time is saved and the collider stays enabled, so the hero can
    // try again.
    return GlobalEvents::CallWarning(Localize("AdIsNotAvailable"));
  }
  ads->WatchAd(engine::Action(this, &CrystalTotem::Reward), {}, "CrystalTotem");
}

void CrystalTotem::Reward() {
  StartRoutine(Pour(crystalsToGive));
  // Saved at once and not at the end of Pour, so that the use counts even if the totem is
  // destroyed while the crystals are still coming out.
  SaveSystem::SaveTime(CurrentTime(), lastUsedKey);
  DisableInteraction();
}

engine::Routine CrystalTotem::Pour(int amount) {
  constexpr float darkest = 0.8f;
  constexpr float fadeFor = 0.5f;
  constexpr double pause = 0.0167;
  // This refers to the sprite's own color. Setting the color below therefore also sets alpha to 0,
  // and the loops change the visible sprite through it.
  float& alpha = effectSpriteRenderer->color.a;
  BeforeFade();
  effectSpriteRenderer->color = {0, 0, 0, 0};
  effectSpriteRenderer->Object().SetActive(true);
  while (alpha < darkest) {
    co_yield engine::NextFrame{};
    // Alpha rises by 0.8 in half a second: a frame of 0.1 seconds adds 0.16. The limit makes alpha
    // end exactly at "darkest", which ends the loop.
    alpha = std::min(alpha + Time().Delta() / fadeFor * darkest, darkest);
  }
  SpawnStart();
  const std::vector<int> piles = DropManager::GetCrystalPiles(static_cast<float>(amount));
  for (int pile : piles) {
    const CurrencyWorld& crystals =
        DropManager::DropPile(CurrencyType::Crystals, pile, spawnPoint->Position());
    // Let the crystals fly to the hero: the player has watched an ad for them, and may be too busy
    // fighting to collect them.
    Player* player = Player::Current();
    auto* magnetizable = crystals.Object().GetInChildren<Magnetizable>(true);
    // The hero is looked up again for each pile, because the routine sleeps in between and the
    // hero may be gone by then. In that case the pile isn't pulled to anyone.
    if (player && magnetizable) magnetizable->MagnetizeTo(player->Object());
    co_yield engine::Seconds{pause};
  }
  SpawnEnd();
  while (alpha > 0) {
    co_yield engine::NextFrame{};
    alpha = std::max(alpha - Time().Delta() / fadeFor * darkest, 0.0f);
  }
  effectSpriteRenderer->Object().SetActive(false);
}

void CrystalTotemSpawner::Describe(engine::Description<CrystalTotemSpawner>& d) {
  d.Field("spawnChance", &CrystalTotemSpawner::spawnChance)
      .Field("spawnOnInitialize", &CrystalTotemSpawner::spawnOnInitialize)
      .Needed("crystalTotemReference", &CrystalTotemSpawner::crystalTotemReference)
      .Needed("pointsHolder", &CrystalTotemSpawner::pointsHolder)
      .Field("allowUseEvery", &CrystalTotemSpawner::allowUseEvery)
      .Method("TrySpawn", &CrystalTotemSpawner::TrySpawn);
}

void CrystalTotemSpawner::Initialize(Location& location) {
  currentLocation = &location;
  if (spawnOnInitialize) TrySpawn();
}

void CrystalTotemSpawner::TrySpawn() {
  if (!Chance(spawnChance)) return;
  // With a saved time of 1000 and allowUseEvery at 600, no totem is placed until about 1600.
  if (!HavePassed(allowUseEvery, SaveSystem::LoadTime(lastUsedKey))) return;
  for (const auto& point : pointsHolder->GetPoints(1)) Spawn(this, point->Position());
}

engine::Task<> CrystalTotemSpawner::Spawn(engine::Ref<CrystalTotemSpawner> self,
                                          engine::Vector2 position) {
  CrystalTotem* totem = co_await self->crystalTotemReference.GetComponent();
  // The spawner may have been destroyed during loading, which is why this takes a Ref and tests it
  // after the wait. The loaded totem would have no location, so it is removed.
  if (!self || !self->currentLocation) {
    totem->Object().Destroy();
    co_return;
  }
  totem->Initialize(*self->currentLocation);
  totem->Object().SetPosition(position);
  totem->Object().SetParent(&self->Object());
}

}  // namespace game
