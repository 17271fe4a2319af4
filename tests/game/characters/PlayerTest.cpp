/*
 * Wakes heroes from the character chosen in the database and checks what they read from saved data
 * and what they write back, such as level, experience, name and lasting effects, besides their
 * resurrection and companions. The fixture selects a new character and registers test effects
 * first, because a hero takes its data from the current character as it wakes. Tests of saving
 * work in rounds: wake a hero, change it, remove it through Leave, then wake another one for the
 * same character and compare.
 */
#include "engine/content/Describe.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/deprecated/PeacefulPet.h"
#include "game/core/CharacterDatabase.h"
#include "game/effects/EffectFiles.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/assets/EffectData.h"
#include "game/effects/kinds/StatusEffect.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Throws an exception near the end of its owner's Awake.
class BrokenWalk : public FlyWalk {
 public:
  void SetDontFlipOnCast(bool) override { throw std::runtime_error("broken"); }
  static void Describe(engine::Description<BrokenWalk>& d) { d.Base<FlyWalk>(); }
};
// Registers the class so that the template in KeepTheirLastingEffects can name it as a component.
ENGINE_CLASS(BrokenWalk);

struct Players : ArenaTest {
  Players() {
    CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Archer, "Ivo"));
    // The tonic is marked as savable and the brew is not, while both last 600 seconds. What is
    // left after a reload thus depends on that mark alone.
    AddContent("test/tonic", R"({'$class': 'BuffAsset', 'id': 'tonic', 'savable': true,
        'baseDuration': 600})");
    AddContent("test/brew", "{'$class': 'BuffAsset', 'id': 'brew', 'baseDuration': 600}");
    AddContent("test/effects", "{'$class': 'EffectFiles', 'assets': 'test'}");
    assets.Get<EffectFiles>("test/effects")->Initialize();
  }

  // The effects of the hero must be saved by the time this returns, since callers wake the next
  // hero right afterwards.
  void Leave(Player& player) {
    player.Object().Destroy();
    world.Frames(1);
  }

  static float Healthy(int lvl) { return 1000 * LevelStat(lvl); }
};

TEST_F(Players, WakeAsTheChosenCharacter) {
  std::string id = CharacterDatabase::CurrentCharId();
  CharacterDatabase::SetLvl(id, 40);
  settings.SetFloat("CurrentExp" + id, 30);
  Player& player = world.Make<Player>();
  EXPECT_EQ(Player::Current(), &player);
  EXPECT_EQ(player.Name(), "Ivo");
  EXPECT_EQ(player.Lvl(), 40);
  EXPECT_EQ(player.Levels().CurrentExp(), 30);
  EXPECT_FLOAT_EQ(player.Stats().health.MaxValue(), Healthy(40));

  // Each level needs 100 experience, so 200 experience raise the hero by two levels at once.
  player.Levels().GiveExp(200);
  EXPECT_EQ(CharacterDatabase::CurrentCharLvl(), 42);
  // 30 + 200 = 230 experience: two levels use up 200, and the remaining 30 happen to equal the
  // amount at the start.
  EXPECT_EQ(settings.GetFloat("CurrentExp" + id), 30);
  EXPECT_FLOAT_EQ(player.Stats().health.MaxValue(), Healthy(42));

  player.ChangeName("Ada");
  EXPECT_EQ(CharacterDatabase::CurrentCharName(), "Ada");
  player.Object().Destroy();
  world.Frames(1);
  EXPECT_FALSE(Player::Current());
}

TEST_F(Players, CanBeResurrectedOnlyAfterACooldown) {
  Player& player = world.Make<Player>();
  Health& health = player.Stats().health;
  for (bool late : {false, true}) {
    EXPECT_TRUE(player.CanResurrect());
    health.DealAbsoluteDamage(health.MaxValue());
    EXPECT_TRUE(player.CanResurrect());
    health.Resurrect();
    EXPECT_FALSE(player.CanResurrect());
    world.Run(60);
    EXPECT_FALSE(player.CanResurrect());
    // In the first pass this brings the time since the resurrection to 121 seconds, and the check
    // at the top of the second pass finds the cooldown over. The second pass leaves its wait to
    // the line after the loop.
    if (!late) world.Run(61);
  }
  world.Run(61);
  // The cooldown has run out again here, so the refusal comes from the kind of death: AbsoluteKill
  // rules out a resurrection, whereas deadly damage from DealAbsoluteDamage did not.
  health.AbsoluteKill();
  EXPECT_FALSE(player.CanResurrect());
}

TEST_F(Players, AreInvulnerableAfterAResurrection) {
  Player& player = world.Make<Player>();
  Health& health = player.Stats().health;
  health.DealAbsoluteDamage(health.MaxValue());
  health.Resurrect();
  // The first round follows the resurrection at once, and neither the hit nor the stun may take
  // effect. The second one comes 5.1 seconds later, when both must.
  for (bool safe : {true, false}) {
    float before = health.CurrentValue();
    health.TakeDamage(HitData(10, DamageType::Physic, nullptr));
    EXPECT_EQ(health.CurrentValue() < before, !safe);
    bool stunned = player.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 0.1f));
    EXPECT_EQ(stunned, !safe);
    if (safe) world.Run(5.1);
  }
}

TEST_F(Players, KeepTheirLastingEffects) {
  const std::string id = CharacterDatabase::CurrentCharId();
  Player* player = &world.Make<Player>();
  for (const char* asset : {"test/tonic", "test/brew"}) {
    player->Effectable().TryApplyEffect(assets.Get<EffectAsset>(asset)->GetEffect());
  }
  world.Run(10);
  Leave(*player);

  // The Awake of this hero fails, so its effects were never loaded. It must not save its empty list
  // over the effects in the save file.
  auto& broken = MakeTemplate("{'components': {'Player': {}, 'Body': {}, 'BrokenWalk': {}}}");
  Leave(*broken.Create().Get<Player>());

  player = &world.Make<Player>();
  auto effects = GetSavableEffects(*player);
  ASSERT_EQ(effects.size(), 1u);
  EXPECT_EQ(effects[0].assetId, "tonic");
  // 10 of the 600 seconds passed before the first hero left. The remaining time is what gets
  // saved, not the full duration.
  EXPECT_NEAR(effects[0].duration, 590, 1);
  EXPECT_EQ(player->Effectable().ActiveEffects().size(), 1u);
}

TEST_F(Players, KeepEveryLastingEffectOfTheGame) {
  assets.Get<EffectFiles>("effects/files")->Initialize();
  Player* player = &world.Make<Player>();
  std::set<std::string> lasting;
  for (const auto& asset : assets.GetAll<EffectAssetWithId>("effects")) {
    if (!asset->Savable()) continue;
    lasting.insert(asset->Id());
    player->Effectable().TryApplyEffect(asset->GetEffect());
  }
  // Without this check, two empty sets would compare as equal below and the test would prove
  // nothing.
  EXPECT_FALSE(lasting.empty());
  Leave(*player);

  std::set<std::string> restored;
  for (const EffectData& data : GetSavableEffects(world.Make<Player>())) {
    restored.insert(data.assetId);
  }
  EXPECT_EQ(restored, lasting);
}

TEST_F(Players, BringTheirEffectsFromOlderGames) {
  const std::string oldKey = "ActiveEffects" + CharacterDatabase::CurrentCharId();
  // The first text breaks off in the middle, so nothing can be read and the old file must stay.
  // The second one is readable, but no asset has the id gone: the tonic alone is taken over, and
  // the old file is removed.
  struct {
    const char* saved;
    std::size_t effects;
    bool staysBehind;
  } cases[] = {
      {"{'Objects': [{'assetId': 'tonic', 'dur", 0, true},
      {"{'Objects': [{'assetId': 'tonic', 'duration': 100}, {'assetId': 'gone'}]}", 1, false}};
  for (const auto& [saved, effects, staysBehind] : cases) {
    std::string text = saved;
    std::ranges::replace(text, '\'', '"');
    SaveSystem::SaveText(oldKey, text);
    // Clears what the heroes of the previous case saved, so that the effects can come from the old
    // key alone.
    SaveSystem::DeleteFolder(CharacterKey(CharacterDatabase::CurrentCharId(), ""));
    // The second hero shows that the result lasts. In the readable case the old file is gone by
    // then, so the effect has to come from the new save.
    for (int wake = 0; wake < 2; ++wake) {
      Player& player = world.Make<Player>();
      EXPECT_EQ(player.Effectable().ActiveEffects().size(), effects) << wake << saved;
      EXPECT_EQ(SaveSystem::FileExists(oldKey), staysBehind);
      Leave(player);
    }
  }
}

TEST_F(Players, HaveCompanions) {
  auto& player = MakeBody({0, 20}, "Player", "'side': 'Ruvira'");
  // The level is set before the wolf is made, because the wolf takes it from its master.
  player.Stats().levels.SetLvl(5);
  auto& wolf = static_cast<PetCharacter&>(MakeBody(
      {0, 20}, "PetCharacter", "'side': 'Ruvira', 'attackManager': 'Mind', 'targetSeeker': 'Mind'",
      R"({'name': 'Mind', 'components': {
          'EnemyTargetSeeker': {'owner': '..'}, 'EnemyAttackManager': {},
          'PetInitializer': {'petCharacter': '..', 'modifiers': [{'name': 'Health', 'Value': 70}]}}})"));
  EXPECT_EQ(wolf.Master(), &player);
  EXPECT_EQ(wolf.Lvl(), 5);
  EXPECT_EQ(wolf.Stats().health.MaxValue(), 70);

  auto& bird = *MakeTemplate(R"({'components': {
      'Body': {'gravityScale': 0},
      'PeacefulPet': {'body': '.', 'targetOffset': [0, 50], 'stopRadius': 10}}})")
                    .CreateAt({200, 70})
                    .Get<PeacefulPet>();
  // Keeps the player hovering at height 20, so the place the bird heads for stays at {0, 20 + 50}.
  player.Walk()->Body().SetGravityScale(0);
  world.Run(1);
  EXPECT_EQ(bird.Object().Position().x, 200) << "the pet has no owner yet";
  bird.Initialize(static_cast<Player&>(player));
  world.Run(1);
  EXPECT_NEAR(bird.Object().Position().x, 50, 5);
  EXPECT_EQ(bird.Object().LocalScale().x, -1);
  world.Run(2);
  // The bird stops at its stopRadius of 10 from {0, 70} and does not fly all the way there.
  EXPECT_NEAR(Distance(bird.Object().Position(), {0, 70}), 10, 4);
}

}  // namespace
}  // namespace game
