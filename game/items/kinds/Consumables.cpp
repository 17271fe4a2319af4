// Items that the player uses up in the bag. Their effect comes at once.
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemFiles.h"
#include "game/items/ObjectType.h"
#include "game/items/equipment/RarityTable.h"
#include "game/items/kinds/PlainItem.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/money/Currencies.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/NameCreation.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/skills/manager/ActiveSkillsManager.h"

namespace game {
namespace {

// Returns "ofCommon" for a common item. Each higher rarity costs four times as much as the one
// below.
int PriceByRarity(const ItemAsset& asset, double ofCommon) {
  // The lowest value is 1, which gives a factor of 1. With a value of 3 and 50 for a common item,
  // the price is 16 * 50 = 800.
  return ToInt(std::pow(4.0, asset.Rarity()->Value() - 1) * ofCommon);
}

// The action that runs when the player uses a special item. After the action, OnConsume calls
// "whenDone", which uses up the item. If the player cancels the action in a dialog, "whenDone" is
// never called.
class IConsumableAction : public engine::Authored {
 public:
  // May return before "whenDone" runs: ResetSkillTree calls it at once, but ChangeName calls it
  // only when a name comes back from the window. So "whenDone" must not capture anything that
  // could be gone by then, such as local variables of the caller.
  virtual void OnConsume(Player& consumer, std::function<void()> whenDone) const = 0;

  // Has no fields, but derived actions name this class as their base in their own Describe.
  static void Describe(engine::Description<IConsumableAction>&) {}
};
ENGINE_CLASS(IConsumableAction);

class ResetSkillTree : public IConsumableAction {
 public:
  void OnConsume(Player& consumer, std::function<void()> whenDone) const override {
    if (auto* tree = consumer.Object().GetInChildren<SkillTree>(true)) {
      tree->Reset();
      // Save now, in the same frame in which the item is used up. If the game were killed between
      // two separate saves, the player could lose the item without getting the points back.
      tree->TrySave();
    }
    whenDone();
  }

  static void Describe(engine::Description<ResetSkillTree>& d) { d.Base<IConsumableAction>(); }
};
ENGINE_CLASS(ResetSkillTree);

class ChangeName : public IConsumableAction {
 public:
  // Returns while the window is still open. The rest happens in the callback that the window gets.
  void OnConsume(Player& consumer, std::function<void()> whenDone) const override {
    auto* window = UserInterface::GetWindow<NameCreation>();
    // Without a window there is no new name, so "whenDone" isn't called and the player keeps the
    // item.
    if (!window) return;
    window->Open(
        [player = engine::Ref(&consumer), done = std::move(whenDone)](const std::string& name) {
          // The player may have disappeared while the window was open. The Ref shows that, where a
          // plain reference would dangle. In that case no name is changed and no item is used up.
          if (!player) return;
          player->ChangeName(name);
          // Comes after the change of name, so the item is paid only for a change that was made.
          done();
        },
        consumer.Name());
  }

  static void Describe(engine::Description<ChangeName>& d) { d.Base<IConsumableAction>(); }
};
ENGINE_CLASS(ChangeName);

class ConsumableItem;
class ConsumableItemBase : public ExtendedItemAsset<ConsumableItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return stackable; }
  int GetPrice(CurrencyType currency) const override { return GoldPriceIn(currency, price); }
  std::string GetLocalizedItemType() const override { return LocalizeType("SpecialItem"); }
  std::shared_ptr<ConsumableItem> GetItemInstanceT() const override;

  // Needs an asset with an action, since the pointer is dereferenced without a check. That is why
  // Describe lists the field as Needed, unlike the other two.
  const IConsumableAction& Action() const { return *action; }

  static void Describe(engine::Description<ConsumableItemBase>& d) {
    d.Base<ExtendedItemAsset>()
        .Field("stackable", &ConsumableItemBase::stackable)
        .Field("price", &ConsumableItemBase::price)
        .Needed("action", &ConsumableItemBase::action);
  }

 private:
  bool stackable = false;
  int price = 0;  // in gold
  std::unique_ptr<IConsumableAction> action;
};
ENGINE_CLASS(ConsumableItemBase);

class ConsumableItem : public PlainItem<ConsumableItemBase, SavesBound::No>,
                       public IConsumable,
                       public IHasActions {
 public:
  using PlainItem::PlainItem;

  std::vector<ActionData<Player>> GetActionsData() override {
    return {{"Use", {this, &ConsumableItem::Consume}}};
  }
  // Only starts the action. The item is taken away in the callback, so a player who cancels the
  // dialog keeps it.
  void Consume(Player& consumer) override {
    ItemAssetT().Action().OnConsume(consumer,
                                    [item = engine::Ref(this), player = engine::Ref(&consumer)] {
                                      // The item may have left the bag while a dialog was open.
                                      if (item && player && item->Slot()) item->AddAmount(-1);
                                    });
  }
};

// Stands below ConsumableItem because make_shared needs the complete class, which is only declared
// where the asset is defined. The other kinds of items in here follow the same pattern.
std::shared_ptr<ConsumableItem> ConsumableItemBase::GetItemInstanceT() const {
  return std::make_shared<ConsumableItem>(*this);
}

class FoodItem;
class FoodItemAsset : public ExtendedItemAsset<FoodItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return true; }
  std::string GetDescription() const override {
    // Gets an effect only to read its duration for the text. Nothing is applied to the player.
    auto effect = effectAsset->GetEffect();
    return Format(Localize("PotionDescription"), effectAsset->GetDescription(),
                  effect->BaseDuration());
  }
  int GetPrice(CurrencyType currency) const override {
    // Food with a rarity value of 2 costs 4 * 50 = 200 in gold, or 4 * 10 = 40 in another
    // currency.
    return PriceByRarity(*this, currency == CurrencyType::Gold ? 50 : 10);
  }
  std::string GetLocalizedItemType() const override { return LocalizeType("Food"); }
  std::shared_ptr<FoodItem> GetItemInstanceT() const override;

  void OnConsume(Player& consumer) const {
    // Old effects go first. If the new effect carries the same tag, the other order would remove
    // it straight away.
    consumer.Effectable().RemoveEffectsWithTag(removeTag);
    consumer.Effectable().TryApplyEffect(effectAsset->GetEffect());
    // Skips the sound when there is no AudioManager. The effect doesn't depend on it.
    if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->DrinkSound);
  }

  static void Describe(engine::Description<FoodItemAsset>& d) {
    d.Base<ExtendedItemAsset>()
        .Field("removeTag", &FoodItemAsset::removeTag)
        .Needed("effectAsset", &FoodItemAsset::effectAsset);
  }

 private:
  std::string removeTag;  // effects with this tag end when the food is eaten
  engine::Ref<EffectAssetWithId> effectAsset;
};
ENGINE_CLASS(FoodItemAsset);
using FoodAssetType = ObjectTypeOf<FoodItemAsset>;
ENGINE_CLASS(FoodAssetType);
using IEatableType = ObjectTypeOf<IEatable>;  // also includes potions
ENGINE_CLASS(IEatableType);

class FoodItem : public PlainItem<FoodItemAsset>,
                 public IConsumable,
                 public IHasActions,
                 public IEatable {
 public:
  using PlainItem::PlainItem;

  std::vector<ActionData<Player>> GetActionsData() override {
    return {{"Consume", {this, &FoodItem::Consume}}};
  }
  void Consume(Player& consumer) override {
    ItemAssetT().OnConsume(consumer);
    // Comes last because it may use up the last piece of the stack, and the line above still needs
    // the item to reach its asset.
    AddAmount(-1);
  }
};

using FoodItemType = ObjectTypeOf<FoodItem>;
ENGINE_CLASS(FoodItemType);

std::shared_ptr<FoodItem> FoodItemAsset::GetItemInstanceT() const {
  return std::make_shared<FoodItem>(*this);
}

// Experience points as an item, for example for rewards. The item is consumed as soon as the player
// receives it.
class ExperienceItem;
class ExperienceItemAsset : public ExtendedItemAsset<ExperienceItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return true; }
  int GetPrice(CurrencyType currency) const override {
    const float value = GetValue(currency);
    // The price is the reciprocal of the value: a value of 0.25 gives 4. A value of zero or less
    // gives 0, which also avoids a division by zero.
    return value > 0 ? ToInt(1 / value) : 0;
  }
  std::string GetLocalizedItemType() const override { return LocalizeType("Progress"); }
  std::shared_ptr<ExperienceItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<ExperienceItemAsset>& d) { d.Base<ExtendedItemAsset>(); }
};
ENGINE_CLASS(ExperienceItemAsset);

class ExperienceItem : public PlainItem<ExperienceItemAsset, SavesBound::No>,
                       public IAutoConsumable,
                       public IHasActions {
 public:
  using PlainItem::PlainItem;

  // Counts one for each point in the stack, in whichever currency is asked for: 500 points give
  // 500. The price in the asset isn't used here.
  int GetPrice(CurrencyType) const override { return Amount(); }
  std::vector<ActionData<Player>> GetActionsData() override {
    return {{"Consume", {this, &ExperienceItem::Consume}}};
  }
  void Consume(Player& consumer) override {
    // Gives the whole stack at once, so a stack of 250 gives 250 points. The amount must be read
    // before Destroy.
    consumer.Levels().GiveExp(static_cast<float>(Amount()));
    Destroy();
  }
};

std::shared_ptr<ExperienceItem> ExperienceItemAsset::GetItemInstanceT() const {
  return std::make_shared<ExperienceItem>(*this);
}

// A book that gives skill points to the hero who reads it.
class SkillBookItem;
class SkillBookItemBase : public ExtendedItemAsset<SkillBookItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return true; }
  // The entries go by rarity. The first two and the fifth give 1 point, and the others rise by a
  // factor of five: 5, 25, 125, 625.
  int GetPoints() const { return OfRarity({1, 1, 5, 25, 1, 125, 625}, *Rarity()); }
  std::string GetDescription() const override {
    return Format(Localize("SkillBookDescription"), GetPoints());
  }
  int GetPrice(CurrencyType currency) const override {
    // A book with a rarity value of 3 costs 16 * 100 = 1600 in gold, or 16 * 5 = 80 in another
    // currency.
    return PriceByRarity(*this, currency == CurrencyType::Gold ? 100 : 5);
  }
  std::string GetLocalizedItemType() const override { return LocalizeType("SkillBook"); }
  std::shared_ptr<SkillBookItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<SkillBookItemBase>& d) { d.Base<ExtendedItemAsset>(); }
};
ENGINE_CLASS(SkillBookItemBase);
using SkillBookBaseType = ObjectTypeOf<SkillBookItemBase>;
ENGINE_CLASS(SkillBookBaseType);

class SkillBookItem : public PlainItem<SkillBookItemBase, SavesBound::No>,
                      public ISkillBook,
                      public IHasActions,
                      public IMeltable {
 public:
  using PlainItem::PlainItem;

  std::vector<ActionData<Player>> GetActionsData() override {
    std::vector<ActionData<Player>> actions{{"Learn", {this, &SkillBookItem::LearnOne}}};
    // With a single book, this action would do the same as "Learn", so it is offered from two
    // books on.
    if (Amount() >= 2) actions.push_back({"LearnAll", {this, &SkillBookItem::LearnAll}});
    return actions;
  }
  ItemAssetInfo GetMeltResource() const override {
    // Essence for one book. It is multiplied by the stack as double, so that a large stack can't
    // overflow an int: three books at 8 each give 24.
    const int essence = OfRarity({1, 2, 4, 8, 1, 16, 32}, *Rarity());
    return {ItemFiles::Instance()->EssenceOfEnlightenmentAsset.Get(),
            ToInt(static_cast<double>(essence) * Amount())};
  }

 private:
  void LearnOne(Player& consumer) { Consume(1, consumer); }
  void LearnAll(Player& consumer) { Consume(Amount(), consumer); }
  // Both actions end up here, so the checks and the order of steps are the same for one book and
  // for the whole stack.
  void Consume(int amount, Player& consumer) {
    auto* skills = consumer.ActiveSkillsManager();
    // Checks everything before anything changes, so a refusal costs no books and gives no points.
    // An action that is called on an empty stack stops here too: LearnOne asks for more than there
    // is, and LearnAll asks for 0.
    if (!skills || amount < 1 || amount > Amount()) return;
    // Five books at 25 points each give 125 points. The product is a double because it could
    // exceed the range of an int.
    skills->AddPoints(ToInt(static_cast<double>(amount) * ItemAssetT().GetPoints()));
    if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->Learn);
    // Takes exactly the books that were paid out as points. It is the last step because LearnAll
    // brings the amount down to 0, and the points are worked out through the item.
    AddAmount(-amount);
  }
};

using SkillBookItemType = ObjectTypeOf<SkillBookItem>;
ENGINE_CLASS(SkillBookItemType);

std::shared_ptr<SkillBookItem> SkillBookItemBase::GetItemInstanceT() const {
  return std::make_shared<SkillBookItem>(*this);
}

}  // namespace
}  // namespace game
