// Tests the items from the game's content files in the hands of a hero.
#include <regex>

#include "engine/content/Describe.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Seeds.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/ObjectType.h"
#include "game/items/equipment/Enchanter.h"
#include "game/items/equipment/ModifierAssets.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/RuneItem.h"
#include "game/items/kinds/ToolItem.h"
#include "game/items/pets/PetItem.h"
#include "game/items/potions/HealthPotion.h"
#include "game/items/potions/PotionUser.h"
#include "game/legacy_items/ItemDatabase.h"
#include "game/loot/DropManager.h"
#include "game/loot/LootTree.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/world/locations/LocationAsset.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class RealItems : public RealHeroTest {
 protected:
  float Damage() { return player->Stats().GetStatValue(StatName::MinDamage); }
  // Reduces the hero's health to a quarter.
  void Wound() {
    Health& health = player->Stats().health;
    health.DealAbsoluteDamage(health.CurrentValue() - health.MaxValue() / 4);
  }
  Equipment& Worn() { return *player->Object().Get<Equipment>(); }
};

// When heroes find their first unique weapon, it must be about as good as the best weapon that they
// can have found before, or better.
TEST_F(RealItems, TheFirstUniqueWeaponIsGoodEnough) {
  constexpr int lvl = 8;
  const std::map<std::string, std::string> found{{"breaker", "sword"},
                                                 {"light_staff", "staff"},
                                                 {"light_bow", "bow"},
                                                 {"devils_toothpick", "dagger"},
                                                 {"devils_chopper", "sabre"}};
  const auto scoreOf = [this](const std::string& key) {
    const auto weapon = DropManager::Make(*assets.Get<ItemAsset>(key), lvl);
    return dynamic_cast<IEquipable&>(*weapon).GetTotalGearScore();
  };
  for (const auto& [great, line] : found) {
    const float score = scoreOf("items/unique/" + great) * 1.1f;
    for (int i = 0; i < 200; ++i) {
      ASSERT_GE(score, scoreOf("items/gear/5/" + line + "_rare")) << great;
    }
  }
}

TEST_F(RealItems, GemsMakeWornGearBetter) {
  auto sword = GiveGear("items/gear/1/sword_epic");
  Worn().Equip(sword);
  const float before = Damage();
  ASSERT_TRUE(sword->GemContainer().TryAddSocket());
  ItemSocket& socket = sword->GemContainer().Sockets()[0];
  EXPECT_FALSE(socket.TryInsertItem(Make("items/runes/life")));
  ASSERT_TRUE(socket.TryInsertItem(Make("items/gems/ruby_rare")));
  const float withGem = Damage();
  EXPECT_GT(withGem, before);
  // A socket holds only one gem. When the gem is taken out, its whole bonus is gone.
  EXPECT_FALSE(socket.TryInsertItem(Make("items/gems/ruby_epic")));
  EXPECT_EQ(socket.TryExtractItem()->Name(), "Ruby");
  EXPECT_EQ(Damage(), before);
}

// A gem may be locked when it is put into gear. When it is taken out, it must not stay locked: it
// would lock the whole stack of gems that it joins in the bag.
TEST_F(RealItems, AGemTakenOutOfGearLocksNoStack) {
  auto sword = GiveGear("items/gear/1/sword_epic");
  ASSERT_TRUE(sword->GemContainer().TryAddSocket());
  ItemSocket& socket = sword->GemContainer().Sockets()[0];
  auto kept = Make("items/gems/ruby_rare");
  kept->SetLocked(true);
  ASSERT_TRUE(socket.TryInsertItem(kept));
  auto others = Give("items/gems/ruby_rare", 3);
  Bag().ForceAddItem(socket.TryExtractItem());
  EXPECT_EQ(others->Amount(), 4);
  EXPECT_FALSE(others->Locked());
}

// "18% increased Defence" is a modifier of the type ItemPercent. It raises the defence of the same
// piece of gear, and GetStatModifiers returns only the raised defence. If it returns the percentage
// itself, the piece has no defence to raise, and the modifier does nothing.
TEST_F(RealItems, NoGearHasAPercentageOfAStatThatItLacks) {
  for (const auto& asset : assets.GetAll<EquipmentItemBase>("items")) {
    for (int i = 0; i < 20; ++i) {
      for (const StatModifier& each : EquipmentItem(*asset, 1).GetStatModifiers()) {
        ASSERT_NE(each.ModifierType, ModifierType::ItemPercent)
            << asset->Id() << " " << ToStringCached(each.name);
      }
    }
  }
}

// "18% increased Defence" can't be translated word by word. So languages other than English need a
// text for the whole sentence.
TEST_F(RealItems, ModifiersOfTheirOwnPieceHaveAText) {
  int found = 0;
  for (const auto& each : assets.GetAll<EquipmentStatModifierAsset>("items/modifiers")) {
    if (each->ModifierType() != ModifierType::ItemPercent) continue;
    const std::string key =
        GenerateLocalizationKey({*each->StatName(), each->MaxValue(), each->ModifierType()});
    EXPECT_TRUE(Localization::Find(key, Language::Ukrainian)) << key;
    ++found;
  }
  EXPECT_GT(found, 0);
}

// A save file may come from a newer version of the game, with gems that this version doesn't know.
// They must stay in their socket.
TEST_F(RealItems, UnknownGemsStayInTheirSocket) {
  auto sword = GiveGear("items/gear/1/sword_epic");
  ASSERT_TRUE(sword->GemContainer().TryAddSocket());
  EquipmentItemData record = sword->GetDataT();
  const std::string known = engine::ToJson(record);
  const std::string newer = Replace(known, "\"baseItemId\":\"\"", "\"baseItemId\":\"moonstone\"");
  ASSERT_NE(newer, known);
  ASSERT_TRUE(engine::FromJson(newer, record));
  sword->SetDataT(record);
  EXPECT_EQ(engine::ToJson(sword->GetDataT()), newer);
  ItemSocket& socket = sword->GemContainer().Sockets()[0];
  EXPECT_FALSE(socket.InsertedItem());
  EXPECT_FALSE(socket.TryInsertItem(Make("items/runes/life"))) << "not a gem";
}

TEST_F(RealItems, TwoRunesOfAStackBothWork) {
  auto stack = std::dynamic_pointer_cast<RuneItem>(Make("items/runes/life", 2));
  auto other = std::dynamic_pointer_cast<RuneItem>(stack->Clone());
  EXPECT_NE(stack->PassiveSkill(), other->PassiveSkill());
  EXPECT_EQ(stack->PassiveSkill(), stack->PassiveSkill());
}

TEST_F(RealItems, RunesFitIntoTheGearThatTheyName) {
  for (const auto& asset : ItemFiles::Instance()->GetAssets()) {
    auto* rune = dynamic_cast<RuneItemBase*>(asset.Get());
    if (!rune) continue;
    for (const auto& type : rune->RequiredEquipmentTypes()) {
      EXPECT_TRUE(type->Runable()) << rune->Id() << " in " << type->ToString();
    }
  }
}

// When the player can't use an item, the message must say whose level is too low: the hero's or the
// gear's.
TEST_F(RealItems, SayWhoseLevelIsTooLow) {
  Press(Give("items/chests/parcel_from_home"), "Open");
  EXPECT_EQ(warnings.Last(), Localize("YourLvlIsTooLow"));
  auto dragon = Give("items/cards/dragon");
  std::string message;
  Enchanter::Enchant(GiveGear("items/gear/1/torso_epic").get(),
                     dynamic_cast<CardItem*>(dragon.get()), message);
  EXPECT_THAT(message, testing::HasSubstr("gear"));
}

TEST_F(RealItems, ACardIsNeverReplacedByAnother) {
  auto torso = GiveGear("items/gear/20/torso_epic");
  auto bear = Give("items/cards/bear", 2);
  auto spider = Give("items/cards/spider");
  std::string message;
  EXPECT_TRUE(Enchanter::Enchant(torso.get(), dynamic_cast<CardItem*>(bear.get()), message))
      << message;
  EXPECT_FALSE(Enchanter::Enchant(torso.get(), dynamic_cast<CardItem*>(spider.get()), message));
  EXPECT_EQ(torso->CardContainer().Card()->Name(), "BearCard");
  EXPECT_EQ(Has("items/cards/bear"), 1);
  EXPECT_EQ(Has("items/cards/spider"), 1);
  // For gold, the card can be taken out of the gear undamaged.
  EXPECT_FALSE(Enchanter::Disenchant(*player, torso.get()));
  PlayerItems::Of(*player).Wallet().AddCurrency(CurrencyType::Gold, 1'000'000);
  EXPECT_TRUE(Enchanter::Disenchant(*player, torso.get()));
  EXPECT_EQ(Has("items/cards/bear"), 2);
}

TEST_F(RealItems, APotionIsDrunkOnlyWhenItHelps) {
  auto potions = Give("items/potions/small_health_potion", 3);
  const int before = Has("items/potions/small_health_potion");
  Press(potions, "Consume");
  EXPECT_EQ(warnings.Last(), "Your health is full");
  Health& health = player->Stats().health;
  Wound();
  Press(potions, "Consume");
  EXPECT_NEAR(health.CurrentValue() / health.MaxValue(), 0.6f, 0.02f);
  EXPECT_EQ(Has("items/potions/small_health_potion"), before - 1);
  // All potions share one cooldown.
  auto& user = *player->Object().Get<PotionUser>();
  EXPECT_TRUE(user.InCooldown());
  Wound();
  user.TryUseSelectedPotion();
  EXPECT_EQ(Has("items/potions/small_health_potion"), before - 1);
  Run(14.2);
  Wound();
  // If the player presses the button shortly before the end of the cooldown, the potion is drunk as
  // soon as the cooldown is over.
  user.TryUseSelectedPotion();
  EXPECT_EQ(Has("items/potions/small_health_potion"), before - 1);
  Run(0.9);
  EXPECT_EQ(Has("items/potions/small_health_potion"), before - 2);
  Run(0.1);
  EXPECT_EQ(user.SelectedPotionAmount(), before - 2);
  // If the player presses the button during a stun that ends soon, the potion is drunk after the
  // stun. If the stun lasts longer, nothing happens.
  Run(15);
  for (const float seconds : {1.5f, 0.5f}) {
    Wound();
    player->Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, seconds));
    user.TryUseSelectedPotion();
    EXPECT_EQ(Has("items/potions/small_health_potion"), before - 2);
    Run(1.6);
    EXPECT_EQ(Has("items/potions/small_health_potion"), before - (seconds < 1 ? 3 : 2));
  }
}

TEST_F(RealItems, APotionHealsAsMuchAsItSays) {
  player->Levels().SetLvl(5);
  player->Stats().AddModifier(StatName::HealthRegen, -100, ModifierType::Multiplier);
  const Health& health = player->Stats().health;
  for (const char* key : {"items/potions/health_potion", "items/potions/regeneration_potion"}) {
    Wound();
    const float before = health.CurrentValue();
    Press(Give(key), "Consume");
    Run(20);
    EXPECT_NEAR(health.CurrentValue() - before, health.GetHealthPer(60), 1) << key;
  }
}

TEST_F(RealItems, APotionForHigherLevelsDoesNotTakeTheQuickSlot) {
  player->Levels().SetLvl(4);
  Give("items/potions/small_health_potion");
  auto strong = Give("items/potions/health_potion");
  const auto& user = *player->Object().Get<PotionUser>();
  const auto before = user.SelectedPotionAsset();
  Press(strong, "MoveToSlot");
  EXPECT_EQ(user.SelectedPotionAsset(), before);
  EXPECT_EQ(warnings.Last(), "Your level is too low");
  player->Levels().SetLvl(5);
  Press(strong, "MoveToSlot");
  EXPECT_NE(user.SelectedPotionAsset(), before);
}

// Older versions let heroes select such potions, and saved them.
TEST_F(RealItems, ASavedPotionForHigherLevelsGivesWayToAnother) {
  for (const auto& item : Bag().GetItems()) Bag().RemoveItem(*item);
  player->Levels().SetLvl(4);
  const auto strong = std::dynamic_pointer_cast<HealthPotion>(Give("items/potions/health_potion"));
  Give("items/potions/small_health_potion");
  player->Object().Get<PotionUser>()->SetPotionAsset(strong->ItemAssetT());
  auto& afterRestart = player->Object().Add<PotionUser>();
  afterRestart.Join(*player);
  EXPECT_EQ(afterRestart.SelectedPotionAsset()->Name(), "SmallHealthPotion");
}

TEST_F(RealItems, TheSelectedPotionStaysSelectedWhenItRunsOut) {
  player->Levels().SetLvl(5);
  Give("items/potions/small_health_potion");
  Press(Give("items/potions/cleansing_potion"), "MoveToSlot");
  auto& user = *player->Object().Get<PotionUser>();
  EXPECT_EQ(user.SelectedPotionAmount(), 1);
  Wound();
  user.TryUseSelectedPotion();
  Run(0.1);
  EXPECT_EQ(user.SelectedPotionAsset()->Name(), "CleansingPotion");
  EXPECT_EQ(user.SelectedPotionAmount(), 0);
}

TEST_F(RealItems, AMapShowsTheLevelsOfItsEnemies) {
  const auto map = Give("items/maps/old_map");
  for (const IItemInspectable* shown : {static_cast<const IItemInspectable*>(map.get()),
                                        static_cast<const IItemInspectable*>(&map->ItemAsset())}) {
    EXPECT_NE(shown->GetInspectableData(player).DescriptionText().find("8-12"), std::string::npos);
  }
}

// Opening a rolled map gives a map of a location. The hero's level must be high enough to use that
// map, and to beat the strongest enemies of the location.
TEST_F(RealItems, ARolledMapFitsTheHerosLevel) {
  constexpr int first = 8, full = 45;
  for (int lvl = 1; lvl <= Levels::MAX_LVL; ++lvl) {
    SCOPED_TRACE(lvl);
    player->Levels().SetLvl(lvl);
    const auto before = Bag().GetItems();
    Press(Give("items/chests/rolled_map"), "Open");
    const auto after = Bag().GetItems();
    ASSERT_EQ(after.size(), before.size() + 1);
    const auto map = *std::ranges::find_if(
        after, [&](const auto& item) { return !std::ranges::count(before, item); });
    const std::string text = map->GetInspectableData(player).DescriptionText();
    std::smatch lvls;
    ASSERT_TRUE(std::regex_search(text, lvls, std::regex(R"((\d+)-(\d+))"))) << text;
    const int from = std::stoi(lvls[1]), to = std::stoi(lvls[2]);
    EXPECT_LE(from, std::max(lvl, first));
    EXPECT_GE(to, lvl);
    if (lvl >= full) {
      EXPECT_LE(to - from, from / 6) << "the boss of the location would be too strong";
    }
    map->Destroy();
  }
}

// Ordinary monsters are too frequent to drop cards: a single card is worth more than the loot of
// many monsters.
TEST_F(RealItems, OrdinaryMonstersDropNoCards) {
  const auto places = assets.GetAll<LocationAsset>("locations");
  EXPECT_GT(places.size(), 5u);
  for (const auto& place : places) {
    for (const auto& asset : place->GetAllPossibleDrops()) {
      EXPECT_FALSE(dynamic_cast<const CardItemAsset*>(asset.Get())) << place->Id();
    }
  }
}

// Loot tables and filters choose items by their types, so each item must belong to the right ones.
TEST_F(RealItems, BelongToTheRightItemTypes) {
  const std::pair<const char*, std::shared_ptr<Item>> items[] = {
      {"apple", Make("items/food/apple")},
      {"potion", Make("items/potions/small_health_potion")},
      {"sword", Make("items/gear/1/sword_epic")},
      {"gem", Make("items/gems/ruby_rare")},
      {"rune", Make("items/runes/life")},
      {"card", Make("items/cards/bear")},
      {"book", Make("items/books/skill_book_1")},
      {"old armour", ItemDatabase::Instance().GetItemCopy("Silence")}};
  for (const auto& [name, expected] : {std::pair{"IEatableType", "apple potion "},
                                       {"FoodItemType", "apple "},
                                       {"HealthPotionItemType", "potion "},
                                       {"IEquipableType", "sword old armour "},
                                       {"EquipmentItemType", "sword "},
                                       {"GemItemType", "gem "},
                                       {"RuneItemType", "rune "},
                                       {"CardItemType", "card "},
                                       {"SkillBookItemType", "book "}}) {
    const auto made = engine::ClassByName(name)->create();
    std::string included;
    for (const auto& [item, instance] : items) {
      if (dynamic_cast<ObjectType&>(*made).Includes(*instance)) included += item + std::string(" ");
    }
    EXPECT_EQ(included, expected) << name;
  }
}

TEST_F(RealItems, BooksAreLearntOneByOneOrAllAtOnce) {
  auto books = Give("items/books/skill_book_1", 5);
  auto& skills = *player->ActiveSkillsManager();
  const int before = skills.Points();
  Press(books, "Learn");
  EXPECT_EQ(skills.Points(), before + 1);
  Press(books, "LearnAll");
  EXPECT_EQ(skills.Points(), before + 5);
  EXPECT_EQ(Has("items/books/skill_book_1"), 0);
}

TEST_F(RealItems, ACompanionsDescriptionShowsItsBonuses) {
  for (const char* name : {"wolf", "stoat", "piglet", "nettle"}) {
    const auto companion = assets.Get<PetItemAsset>("items/pets/" + std::string(name));
    for (const StatModifier& each : companion->StatModifiers()) {
      const bool inPercent = each.ModifierType == ModifierType::Percent;
      const std::string told = Format("+{0}{1}", each.Value, inPercent ? "%" : "");
      EXPECT_THAT(companion->GetDescription(), testing::HasSubstr(told)) << name;
    }
  }
}

TEST_F(RealItems, ThereIsOneCompanionAtATime) {
  auto wolf = Give("items/pets/wolf"), stoat = Give("items/pets/stoat");
  auto& pets = *player->Object().Get<PetUser>();
  const float damage = Damage();
  Press(wolf, "Summon");
  EXPECT_TRUE(app.world.scene.Find("Wolf"));
  EXPECT_GT(Damage(), damage);
  Press(stoat, "Summon");
  Run(0.1);
  EXPECT_FALSE(app.world.scene.Find("Wolf"));
  EXPECT_EQ(Damage(), damage);
  // Destroying the item also removes the companion.
  EXPECT_TRUE(pets.HasSummonedPet());
  stoat->Destroy();
  Run(0.1);
  EXPECT_FALSE(pets.HasSummonedPet());
}

// A companion keeps the level that the hero had when summoning it. To get a stronger one, the
// player summons it again. That costs nothing, and works even while the body of a dead companion is
// still there.
TEST_F(RealItems, ACompanionHasTheLevelThatTheHeroHadWhenSummoning) {
  auto wolf = Give("items/pets/wolf");
  auto called = [this]() -> Character& {
    for (auto* each : app.world.scene.FindAll<PetCharacter>()) {
      if (!each->Dead()) return *each;
    }
    throw std::runtime_error("there is no companion");
  };
  Press(wolf, "Summon");
  const int before = player->Lvl();
  player->Levels().SetLvl(60);
  EXPECT_EQ(called().Lvl(), before);
  Press(wolf, "Unsummon");
  Run(0.1);
  Press(wolf, "Summon");
  EXPECT_EQ(called().Lvl(), 60);
  player->Levels().SetLvl(61);
  called().Damageable()->AbsoluteKill();
  Press(wolf, "Summon");
  EXPECT_EQ(called().Lvl(), 61);
}

TEST_F(RealItems, ACompanionIsEquallyStrongAtEachLevel) {
  // Returns how many bites of the wolf kill a monster of this level, and how many attacks of the
  // monster kill the wolf.
  auto bitesAndBlows = [this](int level) {
    player->Stats().levels.SetLvl(level);
    auto wolf = Give("items/pets/wolf");
    Press(wolf, "Summon");
    const Stats& stats = app.world.scene.Find("Wolf")->Get<Character>()->Stats();
    const CharacterFiles& monsters = *CharacterFiles::Instance();
    const float health = LevelStat(level) * monsters.EnemyHealthFormula->Evaluate(level);
    const float damage = LevelStat(level) * monsters.EnemyDamageFormula->Evaluate(level);
    const std::pair counts{health / stats.GetStatValue(StatName::MinDamage),
                           stats.health.CurrentValue() / damage};
    wolf->Destroy();
    Run(0.1);
    return counts;
  };
  const auto [bites, blows] = bitesAndBlows(20);
  for (int level : {44, 80, 120, 200}) {
    const auto [laterBites, laterBlows] = bitesAndBlows(level);
    EXPECT_NEAR(laterBites / bites, 1, 0.01f) << level;
    EXPECT_NEAR(laterBlows / blows, 1, 0.01f) << level;
  }
}

TEST_F(RealItems, ACompanionThatDiedCanBeCalledAgain) {
  auto wolf = Give("items/pets/wolf");
  const float damage = Damage();
  for (int i = 0; i < 2; ++i) {
    Press(wolf, "Summon");
    Run(0.1);
    EXPECT_GT(Damage(), damage);
    app.world.scene.Find("Wolf")->Get<Character>()->Damageable()->AbsoluteKill();
    EXPECT_EQ(Damage(), damage);
    EXPECT_EQ(warnings.Last(), Localize("CompanionFell"));
    EXPECT_TRUE(app.world.scene.Find("Wolf")) << "the body fades like those of others";
    Run(5);
    EXPECT_FALSE(app.world.scene.Find("Wolf"));
  }
}

TEST_F(RealItems, ACompanionStaysWithTheHero) {
  Press(Give("items/pets/wolf"), "Summon");
  const engine::SceneObject& wolf = *app.world.scene.Find("Wolf");
  auto apart = [&] { return std::abs(wolf.Position().x - player->Object().Position().x); };
  EXPECT_GT(apart(), 20) << "the hero must not hide the companion";
  // Neither barriers for monsters nor breakable objects may stop the companion on its way to the
  // hero.
  assets.Get<engine::Template>("locations/parts/bank")->CreateAt({80, 0});
  assets.Get<engine::Template>("locations/things/crate")->CreateAt({120, 0});
  player->Object().SetPosition({200, 20});
  Run(2.5);
  EXPECT_LT(apart(), 50);
  // When the hero goes through a door or into another location, the companion is suddenly far away.
  // It must appear beside the hero at once.
  player->Object().SetPosition({1500, 20});
  Run(0.1);
  EXPECT_LT(apart(), 50);
}

TEST_F(RealItems, ACompanionFollowsTheHeroOutOfAFight) {
  assets.Get<engine::Template>("characters/monsters/troll")
      ->CreateAt({60, 20})
      .Find("Mind")
      ->SetActive(false);
  Press(Give("items/pets/wolf"), "Summon");
  Run(2);
  player->Object().SetPosition({-400, 20});
  Run(2);
  const auto& wolf = app.world.scene.FindFirst<PetCharacter>()->Object();
  EXPECT_LT(std::abs(wolf.Position().x - player->Object().Position().x), 60);
}

TEST_F(RealItems, ACompanionBehindAClosedGateIsBroughtToTheHero) {
  constexpr float gate = 90;
  auto& wall = app.world.scene.Create("wall");
  wall.SetPosition({gate, 150});
  wall.Add<engine::BoxCollider>([](auto& box) { box.SetSize({16, 300}); });
  auto& foe = assets.Get<engine::Template>("characters/monsters/troll")->CreateAt({gate + 22, 20});
  foe.Find("Mind")->SetActive(false);
  Press(Give("items/pets/wolf"), "Summon");
  const engine::SceneObject& wolf = *app.world.scene.Find("Wolf");
  Run(1);
  for (int i = 0; i < 50; ++i) {
    Run(0.1);
    ASSERT_GT(wolf.Position().x, 60) << "the companion runs to the enemy behind the gate";
  }
  player->Object().SetPosition({gate + 100, 20});
  Run(5);
  EXPECT_GT(wolf.Position().x, gate);
}

TEST_F(RealItems, ACompanionIgnoresEnemiesFarAway) {
  auto& foe = assets.Get<engine::Template>("characters/monsters/troll")->CreateAt({200, 20});
  foe.Find("Mind")->SetActive(false);
  for (const char* kind : {"wolf", "stoat", "piglet", "nettle"}) {
    Press(Give(std::string("items/pets/") + kind), "Summon");
    Run(2);
    const auto& pet = *app.world.scene.FindFirst<PetCharacter>();
    EXPECT_LT(std::abs(pet.Object().Position().x - player->Object().Position().x), 60) << kind;
  }
}

TEST_F(RealItems, ACompanionFollowsTheHeroUpAStep) {
  constexpr float edge = 100;
  auto& step = app.world.scene.Create("step");
  step.SetPosition({edge + 100, 16});
  step.Add<engine::BoxCollider>([](auto& box) { box.SetSize({200, 32}); });
  for (const char* kind : {"wolf", "stoat", "piglet", "nettle"}) {
    player->Object().SetPosition({0, 20});
    Press(Give(std::string("items/pets/") + kind), "Summon");
    player->Object().SetPosition({edge + 50, 52});
    Run(5);
    EXPECT_GT(app.world.scene.FindFirst<PetCharacter>()->Object().Position().x, edge) << kind;
  }
}

TEST_F(RealItems, ACompanionWaitsBelowTheHero) {
  auto& boards = app.world.scene.Create("boards");
  boards.SetPosition({0, 100});
  boards.Add<engine::BoxCollider>([](auto& box) {
    box.SetSize({100, 10});
    box.SetOneWay(true);
  });
  Press(Give("items/pets/wolf"), "Summon");
  const engine::SceneObject& wolf = *app.world.scene.Find("Wolf");
  player->Object().SetPosition({0, 130});
  for (int i = 0; i < 60; ++i) {
    Run(0.1);
    ASSERT_LT(std::abs(wolf.Position().x), 60);
  }
}

// The contents of a chest follow from a saved seed. Each opened chest changes the seed, and the
// same seed gives the same items again.
TEST_F(RealItems, ChestsFollowTheirSeeds) {
  Seeds::SetSeed("GemChestSeed", 100);
  auto open = [this] {
    std::set<std::string> before, gems;
    for (const auto& item : Bag().GetItems()) before.insert(item->GetSavedText());
    Press(Give("items/chests/gem_pack"), "Open");
    for (const auto& item : Bag().GetItems()) {
      if (!before.contains(item->GetSavedText())) gems.insert(item->GetSavedText());
    }
    return gems;
  };
  const auto first = open();
  ASSERT_EQ(first.size(), 1u);
  EXPECT_EQ(Seeds::GetSeed("GemChestSeed"), 101);
  Bag().TryRemoveItem(dynamic_cast<ItemInstance&>(*Bag().GetItems().back()).ItemAsset(), 1);
  Seeds::SetSeed("GemChestSeed", 100);
  EXPECT_EQ(open(), first);

  Seeds::SetSeed("chest_seed_1", 100);
  Press(Give("items/chests/old_chest", 3), "OpenAll");
  EXPECT_EQ(Seeds::GetSeed("chest_seed_1"), 199);
  EXPECT_EQ(Has("items/chests/old_chest"), 0);
}

TEST_F(RealItems, AChestsDescriptionListsItsPossibleItems) {
  const auto table = assets.Get<LootTable>("loot/old_chest");
  const std::string description = assets.Get<ItemAsset>("items/chests/old_chest")->GetDescription();
  engine::SeededRandom random(1);
  std::set<const ItemAsset*> found;
  for (int i = 0; i < 1000; ++i) {
    for (const auto& info : table->GetItemAssets({player->Class(), random, player->Lvl()})) {
      found.insert(info.Asset());
    }
  }
  for (const auto& info : table->GetAllPossibleDrop(player->Lvl())) {
    const std::string name = Localize(info.Asset()->Name());
    EXPECT_EQ(description.find(name) != std::string::npos, found.contains(info.Asset())) << name;
  }
}

TEST_F(RealItems, DamagedNumbersStayWithinTheirLimits) {
  auto sword = GiveGear("items/gear/1/sword_epic");
  auto hatchet = std::dynamic_pointer_cast<ToolItem>(Give("items/tools/hatchet"));
  constexpr int huge = 2'000'000'000;
  for (auto [number, lvl, ofSword, ofHatchet] :
       {std::tuple{huge, 200, sword->MaxDurability(), hatchet->MaxDurability()},
        std::tuple{-huge, 1, 0, 0}}) {
    EquipmentItemData record = sword->GetDataT();
    record.lvl = record.currentDurability = record.lvlsInc = number;
    sword->SetDataT(record);
    EXPECT_EQ(sword->Lvl(), lvl);
    EXPECT_EQ(sword->LvlsIncreased(), lvl - 1);
    EXPECT_EQ(sword->CurrentDurability(), ofSword);
    ToolItemData tool = hatchet->GetDataT();
    tool.currentDurability = number;
    hatchet->SetDataT(tool);
    EXPECT_EQ(hatchet->CurrentDurability(), ofHatchet);
  }
}

TEST_F(RealItems, AFullBagStopsTheNextChest) {
  while (Bag().CanBeAdded(Make("items/gear/1/sword_common").get())) {
    Give("items/gear/1/sword_common");
  }
  auto chests = Make("items/chests/old_chest", 10);
  Bag().Slots()[0].SetItem(chests);
  const int seed = Seeds::GetSeed("chest_seed_1");
  Press(chests, "OpenAll");
  EXPECT_TRUE(Bag().IsOverflowed());
  EXPECT_EQ(warnings.Last(), "Your bag is full");
  const int opened = 10 - Has("items/chests/old_chest");
  EXPECT_EQ(Seeds::GetSeed("chest_seed_1"), seed + 33 * opened);
  EXPECT_LT(opened, 10);
}

}  // namespace
}  // namespace game
