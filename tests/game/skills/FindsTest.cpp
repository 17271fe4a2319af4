// Tests the items in items/finds: gear that changes a skill of the one class that can wear it.
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItemBase.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

// Localization is initialized in the constructor, before a test body runs, because Describe
// compares the texts that the skills produce.
class FindsTest : public RealContentTest {
 protected:
  FindsTest() {
    PrepareFight();
    assets.Get<Localization>("core/localization")->Initialize();
  }

  // Advances the game in frames of 0.02 seconds. A remainder smaller than a frame still gets a
  // whole one, so 0.03 seconds take two frames.
  void Run(double seconds) {
    for (double left = seconds; left > 0; left -= 0.02) app.Frame(0.02, false);
  }

  // Throws instead of returning null, so a skill that the hero lacks ends the test with its name
  // in the message.
  static Skill& Find(const Player& hero, const std::string& name) {
    for (Skill* skill : hero.Skills()) {
      if (skill->Object().name == name) return *skill;
    }
    throw std::runtime_error("nobody has taught " + name);
  }

  // Fills up what a cast may need: rank, charges, energy and mana. The rank is set before
  // MaxCharges() is read, so a maximum that depends on the rank is the one for rank 6. A refused
  // cast fails the test but does not stop it.
  static void Cast(Player& hero, Skill& skill) {
    skill.SetRank(6);
    skill.SetCurrentCharges(skill.MaxCharges());
    if (auto* rage = dynamic_cast<EnergySkill*>(&skill)) rage->ChangeEnergy(rage->MaxEnergy);
    hero.Stats().mana.Regenerate(hero.Stats().mana.MaxValue());
    EXPECT_TRUE(hero.SkillCaster().TryCast(skill)) << skill.Object().name;
  }

  // Returns the descriptions of all the hero's skills, and the hero's damage in berserker mode.
  std::string Describe(Player& hero) {
    std::string text;
    for (Skill* skill : hero.Skills()) {
      text += skill->GetDescription();
      if (!dynamic_cast<EnergySkill*>(skill)) continue;
      Cast(hero, *skill);
      Run(0.1);
      text += std::to_string(hero.Stats().DamageValue());
      // Gives what the cast started 15 seconds to wear off before the loop moves on.
      Run(15);
    }
    return text;
  }
};

TEST_F(FindsTest, EachChangesASkillOfTheOnlyClassThatCanWearIt) {
  const auto finds = assets.GetAll<EquipmentItemBase>("items/finds");
  // Without this check, a wrong folder would give an empty list, and the loop would pass without
  // testing anything.
  EXPECT_GE(finds.size(), 5u);
  for (const auto& find : finds) {
    SCOPED_TRACE(find->key);
    int wearers = 0;
    for (const std::string& name : classNames) {
      Player& hero = MakeHero(app, name, 50);
      if (find->CanUse(hero.Class())) {
        ++wearers;
        const std::string before = Describe(hero);
        for (const StatModifier each : find->GetAdditionalModifiers(nullptr)) {
          // The item is not equipped; its modifiers go straight into the hero's stats. Those with
          // an order above 0 are left out.
          const bool isForAll = GetOrder(each.name) > 0;
          if (!isForAll) hero.Stats().AddModifier(each.name, each.Value, each.ModifierType);
        }
        EXPECT_NE(Describe(hero), before);
      }
      hero.Object().Destroy();
      Run(0.1);
    }
    EXPECT_EQ(wearers, 1);
  }
}

TEST_F(FindsTest, BossesDropThoseThatTheHeroCanWear) {
  Player& hero = MakeHero(app, "archer", 42);
  for (const std::string guardian : {"ink_djinn", "forgotten_drake"}) {
    auto& enemy = *assets.Get<engine::Template>("characters/monsters/" + guardian)
                       ->CreateAt({40, 60})
                       .Get<MobCharacter>();
    enemy.SetLvl(42);
    // This drop quality is high enough for all of these items to drop.
    enemy.SetFeatures({{LocationFeatureType::DropQuality, 10'000}});
    Run(0.02);
    enemy.Damageable()->TakeDamage({&hero, 1e6f, AttackType::Spell, DamageType::Magic});
    std::vector<std::string> found;
    // Every drop is destroyed, not just the finds, so that leftovers of the first guardian are not
    // counted for the second. The cast to a reference throws if a drop holds something other than
    // an ItemInstance.
    for (auto* drop : app.world.scene.FindAll<ItemDropHolder>()) {
      const std::string& key = dynamic_cast<ItemInstance&>(*drop->Item()).ItemAsset().key;
      if (key.starts_with("items/finds/")) found.push_back(key);
      drop->Object().Destroy();
    }
    EXPECT_THAT(found, testing::UnorderedElementsAre("items/finds/unsent_letters",
                                                     "items/finds/whistle_nobody_hears"))
        << guardian;
    Run(0.1);
  }
}

TEST_F(FindsTest, MittensMakeASkillFreezeEnemies) {
  for (const auto& [className, skillName] : {std::pair{"archer", "Barrage"},
                                             {"mage", "IceRain"},
                                             {"rogue", "SpinningBlade"},
                                             {"warrior", "WhirlOfBlades"}}) {
    SCOPED_TRACE(className);
    Player& hero = MakeHero(app, className, 50);
    hero.Object().SetPosition({0, 20});
    std::vector<Character*> around;
    for (float x : {-40.0f, 40.0f, 70.0f}) {
      around.push_back(assets.Get<engine::Template>("devtools/training/dummy")
                           ->CreateAt({x, 20})
                           .Get<Character>());
      // Together with the refill before each cast, this keeps the dummies alive through up to 40
      // casts.
      around.back()->Stats().AddModifier(StatName::Health, 1e9f, ModifierType::Flat);
    }
    Run(0.5);
    // Casts the skill up to 20 times and returns true as soon as a dummy is freezing, so an effect
    // that comes by chance gets many tries. False means that all 20 casts passed without it.
    auto freezes = [&] {
      Skill& skill = Find(hero, skillName);
      for (int cast = 0; cast < 20; ++cast) {
        for (Character* each : around) each->Stats().health.Regenerate(1e9f);
        Cast(hero, skill);
        // Watches for at least 1 second, then for as long as the skill is in use, but for 10
        // seconds at most. A skill that ends after 0.4 seconds is still watched for 1, so its late
        // hits count.
        for (int step = 0; step < 100 && (step < 10 || skill.InUse()); ++step) {
          Run(0.1);
          for (Character* each : around) {
            if (each->Effectable().HasEffect(OfKind(EffectKind::Freezing))) return true;
          }
        }
      }
      return false;
    };
    // This must run before the mittens are put on: it shows that the skill does not freeze without
    // them.
    EXPECT_FALSE(freezes());
    const auto mittens =
        assets.Get<ItemAsset>("items/keepsakes/mittens_for_" + std::string(className) + "s")
            ->GetItemInstance();
    PlayerItems::Of(hero).Inventory().TryAddItem(mittens);
    hero.Object().Get<Equipment>()->Equip(mittens);
    EXPECT_TRUE(freezes());
    // Wait until no ice is in the air any more: it would freeze the targets of the next hero.
    Run(5);
    for (Character* each : around) each->Object().Destroy();
    hero.Object().Destroy();
    Run(0.1);
  }
}

}  // namespace
}  // namespace game
