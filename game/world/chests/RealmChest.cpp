/*
 * Two components that work together: RealmChest decides when the chest can be opened, and Dropper
 * throws out the loot. TryOpen starts the cooldown and the drop, and the CooldownHandler calls
 * OnCooldownEnded, which makes the chest ready again. Initialize must run before the other calls,
 * because it creates the handler that TryOpen, GetState and RestoreState use.
 */
#include "game/world/chests/RealmChest.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"
#include "game/world/chests/ScatterLoot.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/SavedState.h"

namespace game {

ENGINE_CLASS(Dropper);
ENGINE_CLASS(RealmChest);

void Dropper::Describe(engine::Description<Dropper>& d) {
  d.Needed("dropPoint", &Dropper::dropPoint)
      .Field("delay", &Dropper::delay)
      .Field("dropEvery", &Dropper::dropEvery)
      .Field("flyPower", &Dropper::flyPower)
      .Field("currencyDropPower", &Dropper::currencyDropPower)
      .Field("quantity", &Dropper::quantity)
      .Field("quality", &Dropper::quality)
      .Method("Drop", &Dropper::Drop);
}

void Dropper::Drop(Player& player) { StartRoutine(DropItems(&player)); }

// Takes a Ref and not a plain reference, because the routine can go on after Drop has returned.
engine::Routine Dropper::DropItems(engine::Ref<Player> player) {
  if (!currentLocation) currentLocation = LocationManager::Instance()->CurrentLocation();
  const int lvl = currentLocation->Asset().Lvls().GetAverage();
  const float factor =
      FindFeature(currentLocation->Features(), LocationFeatureType::DropQuality).Coef();
  // The quality of the location multiplies that of the chest: a factor of 1.5 and a quality of 2
  // give 3.
  auto items = DropManager::GetDefaultItems(quantity, factor * quality, lvl);
  for (const auto& each : additionalDrops) {
    // Skips sources that no longer exist. Without a player there is nobody to roll for, so only
    // the default items remain.
    if (!each || !player) continue;
    const auto more = each->Roll(*player);
    items.insert(items.end(), more.begin(), more.end());
  }
  const Scatter how{lvl, dropPoint->Position(), currencyDropPower, flyPower, delay, dropEvery};
  co_yield ScatterLoot(items, how);
}

void RealmChestData::Describe(engine::Description<RealmChestData>& d) {
  d.Field("lot", &RealmChestData::lot);
}

void RealmChest::Events::Describe(engine::Description<Events>& d) {
  d.Field("InitializedOpened", &Events::InitializedOpened)
      .Field("InitializedClosed", &Events::InitializedClosed)
      .Field("Opened", &Events::Opened)
      .Field("CooldownEnded", &Events::CooldownEnded);
}

void RealmChest::Describe(engine::Description<RealmChest>& d) {
  d.Needed("Id", &RealmChest::id)
      .Field("cooldownDuration", &RealmChest::cooldownDuration)
      .Needed("dropper", &RealmChest::dropper)
      .Field("events", &RealmChest::events)
      .Method("TryOpen", &RealmChest::TryOpen);
}

void RealmChest::Initialize(Location& location) {
  // The callback holds this chest by its plain pointer; the handler is a member, so the two belong
  // together.
  cooldownHandler.emplace(*this, location, cooldownDuration, [this] { OnCooldownEnded(); });
  events.InitializedClosed();
}

template class ISavableEntity<RealmChestData>;

// Runs after Initialize, which has already raised InitializedClosed. If the saved cooldown is
// still going on, InitializedOpened follows and corrects the look of the chest.
void RealmChest::RestoreState(const Data& state) {
  cooldownHandler->TryStartCooldown(state.lot);
  opened = cooldownHandler->InCooldown();
  (opened ? events.InitializedOpened : events.InitializedClosed)();
}

void RealmChest::TryOpen(Player& player) {
  // Sets the flag and reads its old value in one step, so a second call before the cooldown ends
  // does nothing.
  if (std::exchange(opened, true)) return;
  cooldownHandler->StartCooldown();
  dropper->Drop(player);
  events.Opened(player);
}

void RealmChest::OnCooldownEnded() {
  opened = false;
  events.CooldownEnded();
}

}  // namespace game
