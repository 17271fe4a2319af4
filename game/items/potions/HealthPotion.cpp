/*
 * Defines what a potion does and how it is offered to the player. The asset combines one main
 * effect with optional further ones and sums up their health and descriptions. The instance builds
 * the buttons and passes drinking on to the hero's PotionUser, which checks whether it is allowed,
 * applies the asset's effects and starts the cooldown.
 */
#include "game/items/potions/HealthPotion.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ObjectType.h"
#include "game/items/PlayerLevel.h"
#include "game/items/potions/PotionUser.h"

namespace game {

ENGINE_CLASS(IPotionEffect);
ENGINE_CLASS(HealthPotionAsset);
using HealthPotionAssetType = ObjectTypeOf<HealthPotionAsset>;
ENGINE_CLASS(HealthPotionAssetType);
using HealthPotionItemType = ObjectTypeOf<HealthPotion>;
ENGINE_CLASS(HealthPotionItemType);

void HealthPotionAsset::Describe(engine::Description<HealthPotionAsset>& d) {
  // The methods below use the main effect without a null check, so a potion can't work without it.
  // The list of additional effects may be empty.
  d.Base<ExtendedItemAsset>()
      .Needed("effect", &HealthPotionAsset::effect)
      .Field("additionalEffects", &HealthPotionAsset::additionalEffects)
      .Field("cooldown", &HealthPotionAsset::Cooldown)
      .Field("requiredLvl", &HealthPotionAsset::RequiredLvl)
      .Field("price", &HealthPotionAsset::price);
}

bool HealthPotionAsset::CanUse(const Character& character) const {
  // The limit is inclusive: a potion for level 5 can be used at level 5.
  return character.Lvl() >= RequiredLvl;
}

void HealthPotionAsset::Apply(Character& character) const {
  // The main effect comes first, then the others in the order of their list, so a later effect
  // meets the character as the earlier ones left it.
  effect->Apply(character);
  for (const auto& each : additionalEffects) each->Apply(character);
}

float HealthPotionAsset::HealthFor(const Character& character) const {
  float health = effect->HealthFor(character);
  // Effects that don't heal inherit a result of 0 and need no special case here.
  for (const auto& each : additionalEffects) health += each->HealthFor(character);
  return health;
}

std::string HealthPotionAsset::GetDescription() const {
  std::string effects = effect->GetDescription();
  for (const auto& each : additionalEffects) {
    // Only the first description keeps its capital letter, so the joined effects read as one list.
    effects += ", " + FirstCharToLowerCase(each->GetDescription());
  }
  return Replace(Localize("EffectBlock"), "{effect}", "<color=#989cbf>" + effects + "</color>") +
         halfLine +
         Replace(Localize("CooldownBlock"), "{cooldown}",
                 Format("<color=white>{0}</color>", Cooldown)) +
         "\n" + DescribeRequiredLevel(RequiredLvl);
}

std::shared_ptr<HealthPotion> HealthPotionAsset::GetItemInstanceT() const {
  return std::make_shared<HealthPotion>(*this);
}

ItemTranslationData HealthPotion::GetTranslationData() const {
  ItemTranslationData data = PlainItem::GetTranslationData();
  // Without a current player there is no level to compare, and the potion isn't marked as limited.
  data.Limited = Player::Current() && !ItemAssetT().CanUse(*Player::Current());
  return data;
}

std::vector<ActionData<Player>> HealthPotion::GetActionsData() {
  std::vector<ActionData<Player>> actions{{"MoveToSlot", {this, &HealthPotion::PlaceInSlot}}};
  Player* player = Player::Current();
  auto* user = player ? player->Object().Get<PotionUser>() : nullptr;
  // The label holds the time left at the moment of this call, so it must be requested again to
  // stay current. Without a player or a PotionUser, the normal button appears.
  if (user && user->InCooldown()) {
    // A small text, because it must fit on a button.
    std::string left = "<size=75%>" + Replace(Localize("CooldownBlock"), "{cooldown}",
                                              std::to_string(ToInt(user->CurrentCooldown())));
    actions.push_back({left, {this, &HealthPotion::Consume}, true, false});
  } else {
    actions.push_back({"Consume", {this, &HealthPotion::Consume}});
  }
  return actions;
}

void HealthPotion::PlaceInSlot(Player& player) {
  // Refuse a potion that the hero can't drink yet. Otherwise the player would notice it only in the
  // next fight, when the key for potions does nothing.
  if (!ItemAssetT().CanUse(player)) return GlobalEvents::CallWarning(Localize("YourLvlIsTooLow"));
  // Passes on the kind, not this instance. The potion stays in the bag, and the slot can outlast
  // it.
  if (auto* user = player.Object().Get<PotionUser>()) user->SetPotionAsset(ItemAssetT());
}

void HealthPotion::Consume(Player& consumer) {
  auto* user = consumer.Object().Get<PotionUser>();
  // Use gives the warnings itself. One potion is taken only after it has succeeded, so a refused
  // attempt costs nothing.
  if (!user || !user->Use(*this)) return;
  AddAmount(-1);
}

}  // namespace game
