#include "game/items/pets/PetItem.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/ILocation.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Player.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Rarity.h"

namespace game {

ENGINE_CLASS(PetItemAsset);
ENGINE_CLASS(PetUser);

namespace {

// Returns the modifiers that make a companion stronger with its level. The JSON sets its stats for
// level 1. The companion grows as fast as monsters do, which is faster than a hero without
// equipment. So it survives their attacks, and its own attacks still matter.
std::vector<StatModifier> GrowthAt(int level) {
  // Below this level, monsters deal less than their full damage.
  constexpr int fullDamageLevel = 20;
  const CharacterFiles& files = *CharacterFiles::Instance();
  const auto enemyDamage = [&](int at) { return files.EnemyDamageFormula->Evaluate(at); };
  const float growth = LevelStat(level) / LevelStat(1);
  const float endurance =
      growth * enemyDamage(std::max(level, fullDamageLevel)) / enemyDamage(fullDamageLevel);
  const float strength = growth * files.EnemyHealthFormula->Evaluate(level);
  return {{StatName::Health, endurance * 100 - 100, ModifierType::Multiplier},
          {StatName::HealthRegen, endurance * 100 - 100, ModifierType::Multiplier},
          {StatName::Damage, strength * 100 - 100, ModifierType::Multiplier}};
}

}  // namespace

void PetItemAsset::Describe(engine::Description<PetItemAsset>& d) {
  d.Base<ExtendedItemAsset>()
      .Needed("petTemplate", &PetItemAsset::petTemplate)
      .Field("statModifiers", &PetItemAsset::statModifiers);
}

std::vector<StatModifier> PetItemAsset::StatModifiers() const {
  return {statModifiers.begin(), statModifiers.end()};
}

std::shared_ptr<PetItem> PetItemAsset::GetItemInstanceT() const {
  return std::make_shared<PetItem>(*this);
}

std::vector<ActionData<Player>> PetItem::GetActionsData() {
  Player* player = Player::Current();
  auto* user = player ? player->Object().Get<PetUser>() : nullptr;
  if (user && user->CurrentPetItem() == this) return {{"Unsummon", {this, &PetItem::Unsummon}}};
  return {{"Summon", {this, &PetItem::Summon}}};
}

void PetItem::Summon(Player& player) {
  if (auto* user = player.Object().Get<PetUser>()) user->Summon(*this);
}

void PetItem::Unsummon(Player& player) {
  auto* user = player.Object().Get<PetUser>();
  if (user && user->CurrentPetItem() == this) user->UnsummonCurrent();
}

void PetItem::SetDataT(const DefaultData& data) {
  SetLocked(data.locked);
  SetBound(data.Bound());
}

void PetUser::Summon(PetItem& petItem) {
  if (currentPetItem.get() == &petItem) return;
  UnsummonCurrent();
  pet = &petItem.ItemAssetT().PetTemplate()->CreateAt(PositionBesideOwner());
  if (auto* fighter = pet->Get<Character>()) {
    fighter->Stats().AddModifiers(GrowthAt(fighter->Lvl()));
    fighter->Stats().health.DeathEvent.Add(this, &PetUser::OnPetDied);
  }
  currentPetItem = std::static_pointer_cast<PetItem>(petItem.shared_from_this());
  currentPetItem->DestroyedEvent.Add(this, &PetUser::OnItemGone);
  modifiers = petItem.ItemAssetT().StatModifiers();
  owner->Stats().AddModifiers(modifiers);
}

void PetUser::UnsummonCurrent() {
  auto item = std::exchange(currentPetItem, nullptr);
  if (!item) return;
  item->DestroyedEvent.Remove(this, &PetUser::OnItemGone);
  if (pet) pet->Destroy();
  owner->Stats().RemoveModifiers(std::exchange(modifiers, {}));
}

// The dead companion stays visible for a while. Forget it first, so that UnsummonCurrent doesn't
// remove it.
void PetUser::OnPetDied(Character*) {
  pet = nullptr;
  UnsummonCurrent();
  GlobalEvents::CallWarning(Localize("CompanionFell"), {1, 1, 1});
}

// Returns a position beside the owner. If there is no room on either side, returns the owner's own
// position.
engine::Vector2 PetUser::PositionBesideOwner() const {
  constexpr engine::Vector2 aStep{30, 0};
  constexpr float roomNeeded = 1.5f;  // in multiples of aStep
  constexpr float deepest = 40;
  const engine::Vector2 here = owner->Object().Position();
  for (engine::Vector2 side : {aStep, -aStep}) {
    if (CanGo(here, here + side * roomNeeded) && GamePhysics::GroundBelow(here + side, deepest)) {
      return here + side;
    }
  }
  return here;
}

// False when something separates the companion from its owner: a gate, for example, or a ledge that
// the companion can't reach.
bool PetUser::CanReachPet() const {
  const auto* fighter = pet->Get<Character>();
  return !fighter || !fighter->Collider() || CanReach(*owner, *fighter->Collider());
}

// Moves the companion to its owner when it is too far away or has been separated for a while. Also
// moves it after each change of location, because its old position may lie inside the ground there.
void PetUser::Update() {
  constexpr float screenWidth = 320;      // world units
  constexpr float longestSeparation = 2;  // seconds
  const engine::Ref<ILocation> current = ILocation::Current();
  const bool hasTravelled = std::exchange(lastLocation, current) != current;
  if (!pet) return;
  separatedFor = CanReachPet() ? 0 : separatedFor + Time().Delta();
  const bool isNear = Distance(pet->Position(), owner->Object().Position()) < screenWidth;
  if (isNear && separatedFor < longestSeparation && !hasTravelled) return;
  pet->SetPosition(PositionBesideOwner());
  // Make the companion forget its enemies. Otherwise it would run straight back to the fight that
  // the owner has left.
  if (auto* seeker = pet->GetInChildren<ThreatSeeker>()) seeker->ForgetEnemies();
}

}  // namespace game
