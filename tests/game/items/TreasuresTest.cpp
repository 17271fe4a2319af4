// Tests the loot that bosses, other monsters and chests give in addition to the loot of their
// location.
#include <set>

#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemInstance.h"
#include "game/items/ItemTraits.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/RuneItem.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropTable.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/world/maps/LocationWindow.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

class TreasuresTest : public RealContentTest {
 protected:
  TreasuresTest() { PrepareFight(); }

  // Returns the keys of those items that change a skill of the hero.
  static std::set<std::string> Finds(const CachedLocationItems::Items& items) {
    // A set ignores order and duplicates, so the result can be compared directly with the keys
    // that a hero can use.
    std::set<std::string> keys;
    for (const auto& item : items) {
      const std::string& key = item->ItemAsset().key;
      if (key.starts_with("items/finds/")) keys.insert(key);
    }
    return keys;
  }
};

TEST_F(TreasuresTest, OnlyStrongMonstersDropRunes) {
  // Both rounds use the same kind of monster and differ only in level: at 20 it must leave no
  // runes, at 42 at least one.
  for (const auto& [lvl, leavesRunes] : {std::pair{20, false}, {42, true}}) {
    Player& hero = MakeHero(app, "archer", lvl);
    auto& wyvern = *assets.Get<engine::Template>("characters/monsters/wyvern")
                        ->CreateAt({40, 60})
                        .Get<MobCharacter>();
    wyvern.SetLvl(lvl);
    // The drop quality is so high that the monster drops all of its loot.
    wyvern.SetFeatures({{LocationFeatureType::DropQuality, 10'000}});
    app.Frame(0.02, false);
    // This blow has to kill the wyvern at once, because the drops are counted without another
    // frame in between.
    wyvern.Damageable()->TakeDamage({&hero, 1e6f, AttackType::Spell, DamageType::Magic});
    int runes = 0, others = 0;
    for (auto* drop : app.world.scene.FindAll<ItemDropHolder>()) {
      // The cast gives null for an item of another kind. The conditional yields one of the two
      // counters itself, not a copy, so the increment reaches it.
      ++(dynamic_cast<RuneItem*>(drop->Item().get()) ? runes : others);
      // Drops left lying would be counted again in the next round, and runes from one level would
      // blur the result of the other.
      drop->Object().Destroy();
    }
    EXPECT_EQ(runes > 0, leavesRunes) << lvl;
    // Without this check, the round at level 20 would also pass if the wyvern dropped nothing at
    // all.
    EXPECT_GT(others, 0) << lvl;
    hero.Object().Destroy();
    app.Frame(0.02, false);
  }
}

TEST_F(TreasuresTest, OnlyGearForTheHerosLevelDrops) {
  constexpr int kills = 10;
  Player& hero = MakeHero(app, "warrior", 12);
  // Of these two items, only the runners suit a warrior of level 12. If the helmet were picked
  // just as often, ten kills would give ten pairs of runners in only 1 of 1024 runs.
  const engine::Template treasure =
      engine::MakeTemplate(R"({"components": {"AdditionalDropsGroup": {
      "chance": 100, "scale": "DontScaleWithDifficulty", "drops": [
        {"element": "items/unique/warlords_helmet"}, {"element": "items/unique/runners"}]}}})");
  for (int i = 0; i < kills; ++i) {
    auto& goblin = *assets.Get<engine::Template>("characters/monsters/goblin")
                        ->CreateAt({40, 60})
                        .Get<MobCharacter>();
    goblin.SetLvl(12);
    // The extra drops are attached while the goblin lives, since its death is what releases them.
    treasure.CreateAt({40, 60}, &goblin.Object());
    app.Frame(0.02, false);
    goblin.Damageable()->TakeDamage({&hero, 1e6f, AttackType::Spell, DamageType::Magic});
  }
  // The drops of all kills stay in the scene, so one count at the end suffices. Going by name
  // leaves out the goblin's other loot.
  const auto isOne = [](auto* drop) { return drop->Item()->Name() == "Runners"; };
  EXPECT_EQ(std::ranges::count_if(app.world.scene.FindAll<ItemDropHolder>(), isOne), kills);
}

TEST_F(TreasuresTest, LocationWindowShowsTheDropsOfItsBoss) {
  const auto finds = assets.GetAll<ItemAsset>("items/finds");
  for (const std::string& name : classNames) {
    Player& hero = MakeHero(app, name, 42);
    std::set<std::string> usable;
    for (const auto& find : ClassMethods::Filter(hero.Class(), finds)) usable.insert(find->key);
    // If no find were usable, an empty window would match the empty set and the comparison below
    // would prove nothing.
    ASSERT_FALSE(usable.empty()) << name;
    // A new window for each hero starts without lists that were cached for the previous class.
    CachedLocationItems window;
    for (const char* place : {"leaves", "workings"}) {
      const auto asset = assets.Get<LocationAsset>(std::string("locations/") + place);
      EXPECT_EQ(Finds(window.GetPossibleDrops(*asset)), usable) << name << ", " << place;
    }
    // GetPossibleDrops isn't told which hero to use, so the old one has to go before the next is
    // made.
    hero.Object().Destroy();
    app.Frame(0.02, false);
  }
}

// The window of a location must list every item that drops from the location's loot table. If an
// item of the table never drops, the window must not list it. The window may also list items that
// come from elsewhere.
TEST_F(TreasuresTest, LocationWindowShowsWhatDropsThere) {
  Player& hero = MakeHero(app, "mage", 25);
  for (const int lvl : {25, 42}) {
    // The level must be set before the list and the table are fetched, as both are made for the
    // hero in his current state.
    hero.Levels().SetLvl(lvl);
    for (const auto& place : assets.GetAll<LocationAsset>("locations")) {
      const std::string where = place->key + " at level " + std::to_string(lvl);
      std::set<std::string> shown, falls;
      for (const auto& info : place->GetDropsForUIFor(hero)) shown.insert(info.itemBase->key);
      DropTable table = place->GetTableFor(hero);
      // The results of all four qualities go into one set, so an item counts as falling even if it
      // shows up at just one of them.
      for (const float quality : {1.0f, 10.0f, 100.0f, 1000.0f}) {
        // The quantity is large so that rare items turn up as well. With a small one, the last
        // check would report items that merely had bad luck.
        constexpr float quantity = 60'000;
        for (const auto& asset : table.RollItemAssets(quantity, quality, place->Lvls().max)) {
          falls.insert(asset->key);
        }
      }
      for (const std::string& key : falls) {
        EXPECT_TRUE(shown.contains(key)) << key << " falls in " << where;
      }
      for (const auto& asset : place->GetAllPossibleDrops()) {
        // The window also lists gems that only chests contain.
        const bool isGem = dynamic_cast<const GemItemBase*>(asset.Get());
        // Items that the window doesn't show to this hero are skipped here. If one of them falls
        // nevertheless, the loop above has already reported it.
        if (isGem || !shown.contains(asset->key)) continue;
        EXPECT_TRUE(falls.contains(asset->key)) << asset->key << " never falls in " << where;
      }
    }
  }
}

// A hero who finds a card wears gear from the same location, so the card must fit gear of its
// level. DropManager never drops a card that doesn't.
TEST_F(TreasuresTest, CardsFitGearFromTheirLocation) {
  // Counts the cards checked, so that the test fails if the search through the treasures finds
  // none.
  int cards = 0;
  for (const auto& place : assets.GetAll<LocationAsset>("locations")) {
    for (const auto& treasure : place->treasures) {
      // The sample exists only so that its DeathDrops can be read, and it is destroyed before the
      // next one is made.
      engine::SceneObject& sample = treasure.Get()->CreateAsleep();
      for (const auto* drops : sample.GetAll<DeathDrops>()) {
        for (const auto& asset : drops->ItemAssets()) {
          const auto* card = dynamic_cast<const CardItemAsset*>(asset.Get());
          if (!card) continue;
          ++cards;
          EXPECT_TRUE(DropManager::Fits(*card, place->Lvls().max))
              << card->key << " never drops in " << place->key;
          // Checks the lower edge as well: a card that requires level 30 must not fit gear of
          // level 29. Otherwise the check above would also pass if Fits accepted everything.
          EXPECT_FALSE(DropManager::Fits(*card, card->RequiredLvl() - 1)) << card->key;
        }
      }
      sample.Destroy();
    }
  }
  EXPECT_GT(cards, 0);
}

TEST_F(TreasuresTest, LocationWindowShowsGearOfTheHerosLevel) {
  Player& hero = MakeHero(app, "warrior", 42);
  const auto& leaves = *assets.Get<LocationAsset>("locations/leaves");
  const auto& fernhollow = *assets.Get<LocationAsset>("locations/fernhollow");
  CachedLocationItems window;
  // Fetched at level 42, before the level changes, for the comparison at the end.
  const auto ofFernhollow = window.GetPossibleDrops(fernhollow);
  for (int lvl : {42, 60, 100}) {
    hero.Levels().SetLvl(lvl);
    const auto items = window.GetPossibleDrops(leaves);
    int pieces = 0;
    for (const auto& item : items) {
      auto* gear = dynamic_cast<ILevelable*>(item.get());
      if (!gear) continue;
      ++pieces;
      // Pieces cached at level 42 would fail here at 60, so the window has to renew its list when
      // the hero's level changes.
      EXPECT_EQ(gear->Lvl(), lvl) << item->Name();
    }
    // Makes sure that the loop had gear to check, since items without a level are skipped.
    EXPECT_GT(pieces, 5);
    // The elements are pointers, so the lists are equal only if they hold the very same pieces,
    // not new ones of the same kind.
    EXPECT_EQ(window.GetPossibleDrops(leaves), items) << "the window shows the same pieces again";
  }
  // The hero is at level 100 by now and the other location has been shown in between, yet this
  // list must still hold its first pieces.
  EXPECT_EQ(window.GetPossibleDrops(fernhollow), ofFernhollow);
}

}  // namespace
}  // namespace game
