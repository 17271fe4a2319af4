/*
 * Manages the potion slot and the cooldown of the hero. A press of the key goes to the selected
 * potion's Consume, which calls Use here and takes one potion from the stack if that succeeds.
 * Changes of the bag only mark the count as stale, and LateUpdate counts again. Join has to run
 * before the rest, because it sets the owner whose bag, level and health are used.
 */
#include "game/items/potions/PotionUser.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/potions/HealthPotion.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(PotionUser);

namespace {

const SaveKey slotKey("PotionSlot", SaveKey::Kind::Text);
constexpr engine::Color yellow{1, 0.92156863f, 0.015686275f};

}  // namespace

void PotionUser::Join(Player& player) {
  owner = &player;
  ItemContainer& bag = PlayerItems::Of(player).Inventory();
  bag.ChangedEvent.Add(this, &PotionUser::OnInventoryChanged);
  selected = ItemFiles::Instance()->TryGetItemBase<HealthPotionAsset>(
      SaveSystem::Settings().GetString(slotKey.Of(player.Id())));
  // Counts even though SelectFirst may follow, because SelectFirst changes nothing when the bag
  // holds no suitable potion.
  Recount();
  // Older versions also saved potions for which the hero's level is too low.
  if (!selected || !selected->CanUse(player)) SelectFirst();
}

void PotionUser::SelectFirst() {
  for (const auto& item : PlayerItems::Of(*owner).Inventory().GetItems()) {
    auto* potion = dynamic_cast<HealthPotion*>(item.get());
    if (potion && potion->ItemAssetT().CanUse(*owner)) return SetPotionAsset(potion->ItemAssetT());
  }
}

void PotionUser::SetPotionAsset(const HealthPotionAsset& asset) {
  selected = &asset;
  // Saves the id under a key for this player, from which Join finds the asset again.
  SaveSystem::Settings().SetString(slotKey.Of(owner->Id()), asset.Id());
  Recount();
}

void PotionUser::Recount() {
  // Cleared before the event, so that a change of the bag made by a listener marks the count as
  // stale again.
  isStale = false;
  amount = selected ? PlayerItems::Of(*owner).Inventory().GetAmount(*selected) : 0;
  PotionChanged();
}

// Counts the potions at most once in a frame, however often the bag changes.
void PotionUser::LateUpdate() {
  if (!isStale) return;
  Recount();
  // Fills an empty slot once a suitable potion is in the bag. A selected kind that has run out
  // stays selected, with an amount of 0.
  if (!selected) SelectFirst();
}

void PotionUser::TryUseSelectedPotion() {
  if (!selected) return;
  // In a fight, players can't watch for the moment when the cooldown ends. So remember a press that
  // comes a little too early.
  constexpr float longestWait = 1;
  // With 0.6 seconds of cooldown left, the press is remembered for 1 second. With 5 seconds left
  // the result is 0, and the press goes on to Use, which warns the player.
  rememberPressFor = MustWait() && currentCooldown <= longestWait ? longestWait : 0;
  if (rememberPressFor > 0) return;
  auto found = PlayerItems::Of(*owner).Inventory().FindItems(*selected);
  if (!found.empty()) std::static_pointer_cast<HealthPotion>(found.front())->Consume(*owner);
}

bool PotionUser::Use(const HealthPotion& potion) {
  auto refuse = [](const char* why, const auto&... color) {
    GlobalEvents::CallWarning(Localize(why), color...);
    return false;
  };
  // The order decides which warning appears when several reasons apply. A hero who merely can't
  // act gets none.
  if (InCooldown()) return refuse("PleaseWait");
  if (!potion.ItemAssetT().CanUse(*owner)) return refuse("YourLvlIsTooLow");
  if (IsFull(owner->Stats().health)) return refuse("YourHealthIsFull", yellow);
  if (!CanDrink()) return false;
  potion.ItemAssetT().Apply(*owner);
  if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->DrinkSound);
  maxCooldown = currentCooldown = static_cast<float>(potion.ItemAssetT().Cooldown);
  CooldownChanged();
  return true;
}

bool PotionUser::CanDrink() const { return owner->CanAttack(); }

bool PotionUser::MustWait() const { return InCooldown() || !CanDrink(); }

void PotionUser::Update() {
  if (InCooldown()) {
    // Stops at exactly 0, which ends InCooldown. The event follows in that frame too, so listeners
    // see the final 0.
    currentCooldown = std::max(currentCooldown - Time().Delta(), 0.0f);
    CooldownChanged();
  }
  if (rememberPressFor <= 0) return;
  rememberPressFor -= Time().Delta();
  // The cooldown was reduced above, so a remembered press can succeed in the very frame in which
  // it ends. The call also resets rememberPressFor, so one press counts once.
  if (!MustWait()) TryUseSelectedPotion();
}

}  // namespace game
