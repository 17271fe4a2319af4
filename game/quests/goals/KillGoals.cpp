// Goals for which the player kills monsters, or collects items that killed monsters drop.
#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/Tag.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"
#include "game/quests/Quest.h"
#include "game/quests/QuestNote.h"
#include "game/quests/goals/CollectModule.h"
#include "game/quests/goals/GoalAsset.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"

namespace game {
namespace {

// Calls Count for each matching monster that the player kills in one of the goal's locations.
class KillListener : public GoalModule {
 public:
  explicit KillListener(const Tag& wanted) : enemyTag(wanted) {}

  void BeginTrack() override {
    QuestNote::Of(Owner()).OwnerKilledSomeone.Add(this, &KillListener::OnKill);
  }
  void EndTrack() override {
    QuestNote::Of(Owner()).OwnerKilledSomeone.Remove(this, &KillListener::OnKill);
  }

 protected:
  virtual void Count(Character& prey, const Location& location) = 0;

 private:
  void OnKill(Character& prey) {
    const Location* location = CurrentLocation();
    if (location && prey.HasTag(enemyTag)) Count(prey, *location);
  }

  const Tag& enemyTag;
};

class KillModule : public KillListener {
 public:
  KillModule(const Tag& wanted, const LocationDifficulties* onlyIn)
      : KillListener(wanted), difficulties(onlyIn) {}

 protected:
  void Count(Character&, const Location& location) override {
    if (!difficulties || difficulties->Contains(location.Difficulty())) Goal().AddAmount(1);
  }

 private:
  const LocationDifficulties* difficulties;
};

class DropKillModule : public KillListener {
 public:
  DropKillModule(const Tag& wanted, float chance, const ItemAsset& dropped)
      : KillListener(wanted), dropChance(chance), itemBase(dropped) {}

 protected:
  void Count(Character& prey, const Location&) override {
    if (Goal().IsCompleted() || !Chance(dropChance)) return;
    DropManager::DropItem(itemBase, 1, prey.Object().Position());
  }

 private:
  float dropChance;
  const ItemAsset& itemBase;
};

// Counts a monster that the player killed before taking the quest. The proof is an item that the
// monster dropped: if the player has this item, the kill counts. Never lowers the progress, because
// the KillModule of the same goal may have counted more kills.
class ProofModule : public CollectModule {
 public:
  using CollectModule::CollectModule;

 protected:
  void Count(int owned) override { Goal().SetAmount(std::max(owned, Goal().CurrentAmount())); }
};

class KillGoalBase : public GoalAsset {
 public:
  Locations LocationAssets() const override {
    return locationBase ? Locations{locationBase} : Locations{};
  }
  const ItemAsset* WantedItem() const override { return proof.Get(); }
  const ItemAsset* DropBeforeQuest(const Character& prey, const Location& where) const override {
    return prey.HasTag(*enemyTag) && locationBase == &where.Asset() ? proof.Get() : nullptr;
  }
  Modules GetGoalModules() const override {
    Modules modules;
    modules.push_back(std::make_unique<KillModule>(*enemyTag, difficulties.Get()));
    if (proof) modules.push_back(std::make_unique<ProofModule>(*proof));
    return modules;
  }

  static void Describe(engine::Description<KillGoalBase>& d) {
    d.Base<GoalAsset>()
        .Needed("enemyTag", &KillGoalBase::enemyTag)
        .Field("locationBase", &KillGoalBase::locationBase)
        .Field("difficulties", &KillGoalBase::difficulties)
        .Field("proof", &KillGoalBase::proof);
  }

 protected:
  std::string ToStringLegacy(bool inProgress, int currentAmount) const override {
    return DescribeAmount(enemyTag->Name(), "Killed", "Kill", inProgress, currentAmount) + "  " +
           GetLocationsText();
  }

 private:
  engine::Ref<Tag> enemyTag;
  engine::Ref<LocationAsset> locationBase;
  engine::Ref<LocationDifficulties> difficulties;  // null if all difficulties count
  // If the player kills the monster before taking the quest, the monster drops this item. The item
  // then counts as the kill. May be null.
  engine::Ref<ItemAsset> proof;
};
ENGINE_CLASS(KillGoalBase);

class CollectFromMobsGoalBase : public GoalAsset {
 public:
  bool Savable() const override { return false; }
  Locations LocationAssets() const override { return locationBases; }
  const ItemAsset* WantedItem() const override { return itemBase.Get(); }
  const ItemAsset* DropBeforeQuest(const Character& prey, const Location& where) const override {
    const bool isHere = Contains(locationBases, &where.Asset());
    return alsoUnasked && isHere && prey.HasTag(*enemyTag) ? itemBase.Get() : nullptr;
  }
  Modules GetGoalModules() const override {
    Modules modules;
    modules.push_back(std::make_unique<CollectModule>(*itemBase));
    modules.push_back(std::make_unique<DropKillModule>(*enemyTag, dropChance, *itemBase));
    return modules;
  }

  static void Describe(engine::Description<CollectFromMobsGoalBase>& d) {
    d.Base<GoalAsset>()
        .Needed("itemBase", &CollectFromMobsGoalBase::itemBase)
        .Field("dropChance", &CollectFromMobsGoalBase::dropChance)
        .Needed("enemyTag", &CollectFromMobsGoalBase::enemyTag)
        .Field("locationBases", &CollectFromMobsGoalBase::locationBases)
        .Field("alsoUnasked", &CollectFromMobsGoalBase::alsoUnasked);
  }

 protected:
  std::string ToStringLegacy(bool inProgress, int currentAmount) const override {
    return DescribeAmount(itemBase->Name(), "Collected", "Collect", inProgress,
                          std::clamp(currentAmount, 0, RequiredAmount())) +
           " " + Localize("From(Mob)", LetterCase::Lower) + " " + Localize(enemyTag->Name()) + " " +
           GetLocationsText();
  }

 private:
  engine::Ref<ItemAsset> itemBase;
  float dropChance = 100;  // in percent
  engine::Ref<Tag> enemyTag;
  std::vector<engine::Ref<LocationAsset>> locationBases;
  // Whether a monster also drops one item if it is killed before the player takes the quest.
  bool alsoUnasked = false;
};
ENGINE_CLASS(CollectFromMobsGoalBase);

}  // namespace
}  // namespace game
