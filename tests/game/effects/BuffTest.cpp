/*
 * Defines buffs as JSON assets, finds them by id through EffectFiles and applies their effects to
 * a fighter. The tests then follow a buff through its life: its changes to stats and passive
 * skills, its description, its growth with the player's level, and the way through JSON into
 * another character.
 */
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/effects/EffectFiles.h"
#include "game/effects/assets/Buff.h"
#include "game/effects/assets/EffectData.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

using enum ModifierType;

}  // namespace

class Buffs : public ArenaTest {
 protected:
  // The buffs must be added before EffectFiles is initialized, since it collects the assets under
  // 'test' and later serves them through its global instance.
  Buffs() {
    AddContent("test/thorns", R"({'$class': 'PassiveSkillAsset', 'passiveSkill': {
        '$class': 'StatsPassive', 'descriptionKey': 'Thorns',
        'modifiers': [{'name': 'DamageReflection', 'Value': 7}]}})");
    AddContent("test/strong", R"({'$class': 'BuffAsset', 'id': 'strong', 'savable': true,
        'baseDuration': 20, 'levelDependent': true, 'tags': ['elixir'],
        'baseStatModifiers': [{'name': 'Damage', 'Value': 10}, {'name': 'Defense', 'Value': 5}],
        'passiveSkillAssets': ['test/thorns']})");
    AddContent("test/brief", "{'$class': 'BuffAsset', 'id': 'brief', 'baseDuration': 20}");
    AddContent("test/effects", "{'$class': 'EffectFiles', 'assets': 'test'}");
    assets.Get<EffectFiles>("test/effects")->Initialize();
    UseTexts({{"ValueDependsOnYourLevel", "grows"}});
  }

  // The id must exist. For an unknown id the lookup returns null, which is dereferenced here.
  const BuffAsset& Get(const char* id) {
    return *EffectFiles::Instance()->TryGetAsset<BuffAsset>(id);
  }

  Character& target = MakeFighter({0, 20});
};

TEST_F(Buffs, LastWithTheirModifiersAndPassives) {
  target.Effectable().TryApplyEffect(Get("strong").GetEffect());
  // The same buff can be applied twice. Then both add up.
  target.Effectable().TryApplyEffect(Get("strong").GetEffect());
  // 100 + 2 * 10 damage, and 2 * 7 reflection from the passive skill that comes with each copy.
  EXPECT_EQ(target.Stats().minDamage, 120);
  EXPECT_EQ(target.Stats().damageReflection, 14);
  world.Frames(1);
  target.Effectable().RemoveEffectsWithTag("elixir");
  world.Frames(1);
  EXPECT_EQ(target.Stats().minDamage, 100);
  EXPECT_EQ(target.Stats().damageReflection, 0);
  EXPECT_TRUE(target.PassiveSkillsHolder().PassiveSkills().empty());
}

// Some buffs get stronger with the level of the player's hero. That level counts even if another
// character has the buff.
TEST_F(Buffs, GrowWithThePlayersLevel) {
  // There is no player yet, so the description shows the plain values 10 and 5.
  EXPECT_EQ(Get("strong").GetDescription(),
            "\n" + ToString(StatModifier(StatName::Damage, 10, Flat)) + "\n" +
                ToString(StatModifier(StatName::Defense, 5, Flat)) + "\nThorns\n(grows)");
  MakeBody({200, 20}, "Player", "");
  Player::Current()->Levels().SetLvl(30);
  target.Effectable().TryApplyEffect(Get("strong").GetEffect());
  // The target isn't the player, yet its bonus of 10 is multiplied by the factor for the player's
  // level 30.
  EXPECT_FLOAT_EQ(target.Stats().minDamage, 100 + 10 * LevelStat(30));
  EXPECT_EQ(Get("brief").GetDescription(), "");
}

TEST_F(Buffs, AreSavedWithTheirWholeSeconds) {
  EXPECT_FALSE(EffectFiles::Instance()->TryGetAsset("") ||
               EffectFiles::Instance()->TryGetAsset("lost"));
  target.Effectable().TryApplyEffect(Get("strong").GetEffect());
  target.Effectable().TryApplyEffect(Get("brief").GetEffect());
  world.Run(4.5);
  std::string saved = engine::ToJson(GetSavableEffects(target));
  // Of 20 seconds, 15.5 are left, and the fraction is dropped. The brief buff isn't marked as
  // savable, so it is missing.
  EXPECT_EQ(saved, R"([{"assetId":"strong","duration":15}])");

  std::vector<EffectData> loaded;
  ASSERT_TRUE(engine::FromJson(saved, loaded));
  // These entries must be skipped without harm: an unknown id, a buff that isn't savable, an empty
  // id, and a buff with no time left. Only the saved entry remains, with its 15 seconds instead of
  // the full 20.
  loaded.insert(loaded.begin(), {{"lost", 9}, {"brief", 9}, {"", 9}, {"strong", 0}});
  Character& next = MakeFighter({50, 20});
  RestoreEffects(next, loaded);
  ASSERT_EQ(next.Effectable().ActiveEffects().size(), 1u);
  EXPECT_EQ(next.Effectable().ActiveEffects()[0]->CurrentDuration(), 15);
}

}  // namespace game
