/*
 * Runs a chest from its first appearance to its loot, and decides which chests appear and what
 * extra items they may hold. A chest can be opened while it's interactable and not yet opened; its
 * collider and two events follow that state. TryOpen marks the chest as opened and starts a
 * routine that rolls the items and scatters them. Initialize has to come first, because the rolls
 * read levels and features from the location. The helper classes at the end place chests at random
 * points and add drops before opening.
 */
#include "game/world/chests/Chest.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/core/Localization.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"
#include "game/loot/ItemPools.h"
#include "game/world/chests/ScatterLoot.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/RealmEntity.h"
#include "game/world/spawners/ISpawner.h"
#include "game/world/spawners/ObjectSpawners.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace game {

ENGINE_CLASS(Chest);

void Chest::Describe(engine::Description<Chest>& d) {
  d.Needed("spriteRenderer", &Chest::spriteRenderer)
      .Needed("collider", &Chest::collider)
      .Needed("dropPoint", &Chest::dropPoint)
      .Field("actionNameKey", &Chest::actionNameKey)
      .NamesText()
      .Field("animationDelay", &Chest::animationDelay)
      .Field("dropEvery", &Chest::dropEvery)
      .Field("flyPower", &Chest::flyPower)
      .Field("interactable", &Chest::interactable)
      .Field("currencyDropPower", &Chest::currencyDropPower)
      .Field("quantity", &Chest::quantity)
      .Field("quality", &Chest::quality)
      .Field("additionalDrops", &Chest::additionalDrops)
      .Field("InteractableTrue", &Chest::InteractableTrue)
      .Field("InteractableFalse", &Chest::InteractableFalse)
      .Field("Opened", &Chest::Opened)
      .Field("Emptied", &Chest::Emptied)
      .Method("SetOpened", &Chest::SetOpened)
      .Method("SetInteractable", &Chest::SetInteractable)
      .Method("ResetOpen", &Chest::ResetOpen)
      .Method("SetInteractableAndResetOpen", &Chest::SetInteractableAndResetOpen);
}

void Chest::Initialize(Location& location) {
  currentLocation = &location;
  // Always notify here: the collider may already be in the right state, and then the listeners
  // would never learn the initial one.
  UpdateInteractable(Notify::Always);
}

IInteractable::Data Chest::InteractableData() const {
  return {Localize(actionNameKey), {1, 1, 1}, spriteRenderer->Sprite()};
}

void Chest::UpdateInteractable(Notify notify) {
  const bool open = interactable && !opened;
  // The collider also serves as the memory of the last state. If it already matches, no event is
  // sent, so repeated calls with the same value don't reach the listeners.
  if (open == collider->Enabled() && notify == Notify::WhenChanged) return;
  collider->SetEnabled(open);
  (open ? InteractableTrue : InteractableFalse)();
}

void Chest::SetInteractable(bool value) {
  interactable = value;
  UpdateInteractable(Notify::WhenChanged);
}

void Chest::SetInteractableAndResetOpen() {
  // This alone can't enable the collider of an opened chest, because UpdateInteractable also
  // requires that opened is false. That's why ResetOpen is needed too.
  SetInteractable(true);
  ResetOpen();
}

void Chest::SetOpened() {
  // Set this before the update, which reads it to switch the collider off. This method drops no
  // loot, so it can also empty a chest without a reward. Emptied is sent at each call, even if the
  // chest was opened before.
  opened = true;
  UpdateInteractable(Notify::WhenChanged);
  Emptied();
}

bool Chest::TryOpen() {
  if (opened || !interactable) return false;
  // Mark the chest before the loot starts, so that another call to TryOpen returns false and can't
  // drop it twice. Listeners get Emptied before Opened, and Opened doesn't wait until the last
  // item has dropped.
  SetOpened();
  RealmEntity::RestAfterUse(Object());
  StartRoutine(DropAll());
  Opened();
  return true;
}

std::vector<engine::Ref<ItemAsset>> Chest::RollItems(int lvl) const {
  const float factor =
      FindFeature(currentLocation->Features(), LocationFeatureType::DropQuality).Coef();
  // The location's feature multiplies the quality of the chest: a coefficient of 1.5 and a quality
  // of 2 ask for 3.
  auto items = DropManager::GetDefaultItems(quantity, factor * quality, lvl);
  // Additional drops come on top of the quantity. The class is checked only after the roll, so an
  // item that doesn't suit the hero is lost without a substitute.
  for (const auto& asset : Roll(additionalDrops)) {
    if (ClassMethods::ClassPrediction(*asset)) items.push_back(asset);
  }
  return items;
}

engine::Routine Chest::DropAll() {
  const int lvl = currentLocation->Asset().Lvls().GetAverage();
  const Scatter how{lvl,      dropPoint->Position(), currencyDropPower,
                    flyPower, animationDelay,        dropEvery};
  co_yield ScatterLoot(RollItems(lvl), how);
}

namespace {

// Adds items to the chest on the same object, but only when the location has the given difficulty.
// Chooses one item at random from each group, among those that suit the hero's class and the level
// of the location.
class AddDropOnDifficulty : public engine::Component {
 public:
  static void Describe(engine::Description<AddDropOnDifficulty>& d) {
    d.Needed("locationDifficulty", &AddDropOnDifficulty::locationDifficulty)
        .Needed("itemAssetGroups", &AddDropOnDifficulty::itemAssetGroups);
  }

 protected:
  void Start() override {
    auto* location = Object().GetInParents<Location>();
    auto* chest = Object().Get<IHasAdditionalDrop>();
    // The difficulty is compared by identity: it must be the very same object, not one with equal
    // settings.
    if (!location || &location->Difficulty() != locationDifficulty.Get() || !chest) return;
    // Items are matched to the highest level of the location, whereas DropAll rolls the default
    // ones for the average level.
    const int lvl = location->Asset().Lvls().max;
    for (const auto& [group, chance] : itemAssetGroups) {
      std::vector<engine::Ref<ItemAsset>> usable;
      for (const auto& asset : group->ItemBases()) {
        const bool isUsable = ClassMethods::ClassPrediction(*asset);
        if (isUsable && DropManager::Fits(*asset, lvl)) usable.push_back(asset);
      }
      // The item is chosen now, but its chance is passed on with it. A group without usable items
      // adds nothing, and the check keeps GetRandomElement from getting an empty list.
      if (!usable.empty()) chest->AddDrop({GetRandomElement(usable), chance});
    }
  }

 private:
  engine::Ref<LocationDifficulty> locationDifficulty;
  std::vector<Chanceable<engine::Ref<ItemBaseGroup>>> itemAssetGroups;
};
ENGINE_CLASS(AddDropOnDifficulty);

// A list of kinds of chests, from the most common to the rarest. Each kind has its own chance. The
// rarest is tried first. If none succeeds, the first kind in the list is taken.
class RollableChestTemplates : public engine::Asset {
 public:
  const engine::Template& GetChestTemplate() const {
    // Each kind gets its turn only if all rarer ones have failed. In a list of three with 30
    // percent for the second and 10 for the third, the third comes in 10 percent of cases, the
    // second in 27 (30 percent of the other 90) and the first in 63.
    for (auto each = chanceableChestTemplates.rbegin(); each != chanceableChestTemplates.rend();
         ++each) {
      if (each->Roll()) return *each->element;
    }
    // The first kind is returned even if its own roll failed, so its chance has no effect on the
    // result. The list must hold at least one kind, because front() is undefined for an empty
    // vector.
    return *chanceableChestTemplates.front().element;
  }

  static void Describe(engine::Description<RollableChestTemplates>& d) {
    d.Needed("chanceableChestTemplates", &RollableChestTemplates::chanceableChestTemplates);
  }

 private:
  std::vector<Chanceable<engine::Ref<engine::Template>>> chanceableChestTemplates;
};
ENGINE_CLASS(RollableChestTemplates);

// Places up to tryTimes chests. Each time the hero enters the location, the points for them are
// chosen anew at random.
class ChestSpawnerV2 : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override {
    int needed = 0;
    // Each success adds 1, so 4 tries with 2 successes ask for 2 points. All tries are counted
    // first, so that the points are requested in a single call.
    for (int i = 0; i < tryTimes; ++i) needed += Chance(spawnChance);
    for (const auto& point : pointsHolder->GetPoints(needed)) {
      // The kind is rolled anew for each point, so one spawner can place common and rare chests
      // side by side.
      CreateFor(location, rollableChestTemplates->GetChestTemplate(), point->Position(), Object());
    }
  }

  static void Describe(engine::Description<ChestSpawnerV2>& d) {
    d.Field("spawnChance", &ChestSpawnerV2::spawnChance)
        .Field("tryTimes", &ChestSpawnerV2::tryTimes)
        .Needed("pointsHolder", &ChestSpawnerV2::pointsHolder)
        .Needed("rollableChestTemplates", &ChestSpawnerV2::rollableChestTemplates);
  }

 private:
  float spawnChance = 50;
  int tryTimes = 1;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<RollableChestTemplates> rollableChestTemplates;
};
ENGINE_CLASS(ChestSpawnerV2);

}  // namespace
}  // namespace game
