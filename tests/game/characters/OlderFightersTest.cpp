// Tests components for characters that the game doesn't use at present.
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/deprecated/DeathReactions.h"
#include "game/characters/movement/MobInput.h"
#include "game/presentation/hooks/Callers.h"
#include "tests/game/ArenaTest.h"

namespace game {

// The top of the ground is at height 0, so fighters made at height 20 stand on it.
class OlderFighters : public ArenaTest {
 protected:
  OlderFighters() { MakeGround({0, -50}, {4000, 100}); }
};

TEST_F(OlderFighters, KeepTheirBodyUntilTheyHaveBeenDeadLongEnough) {
  // The Ref turns false once the character is destroyed, which is how the test notices the removal
  // without touching a dead object.
  engine::Ref<Character> character = &MakeFighter({0, 20});
  character->Object().Add<Despawnable>();
  world.Frames(1);
  character->Damageable()->AbsoluteKill();
  world.Run(9);
  // The resurrection comes after 9 seconds, and the run goes on to 14. A wait that was not
  // cancelled would have removed the body by then.
  character->Stats().health.Resurrect();
  world.Run(5);
  ASSERT_TRUE(character);
  // The second death must start the wait afresh: the body is still there after 9 seconds and gone
  // after 10.2.
  character->Damageable()->AbsoluteKill();
  world.Run(9);
  EXPECT_TRUE(character);
  world.Run(1.2);
  EXPECT_FALSE(character);
}

TEST_F(OlderFighters, RaiseAnEventOfContentWhenTheyDie) {
  auto& fighter = MakeFighter({0, 20}, Side::Wild, R"({'name': 'Halo', 'components': {
      'DeathCallbackReceiver': {'_damageable': '..',
                                '_event': [{'on': '.', 'call': 'SetActive', 'value': false}]}}})");
  world.Frames(1);
  EXPECT_TRUE(fighter.Object().Find("Halo")->IsActive());
  fighter.Damageable()->AbsoluteKill();
  // No frame passes between the kill and this check, so the event has to be raised within
  // AbsoluteKill itself.
  EXPECT_FALSE(fighter.Object().Find("Halo")->IsActive());
}

TEST_F(OlderFighters, TakeALevelThatContentWritesOrRefersTo) {
  AddContent("test/level", "{'$class': 'IntValue', 'value': 12}");
  auto& mob = static_cast<MobCharacter&>(MakeBody({0, 20}, "MobCharacter",
                                                  "'attackManager': 'Mind', 'targetSeeker': 'Mind'",
                                                  R"({'name': 'Mind', 'components': {
                   'EnemyTargetSeeker': {'owner': '..'}, 'EnemyAttackManager': {}}})"));
  // The first case writes the level directly, and the second names the IntValue added above, which
  // holds 12.
  for (auto [call, level] : {std::pair{"'SetLevel', 'value': 7", 7},
                             {"'SetLevelReference', 'value': 'test/level'", 12}}) {
    engine::SceneObject& den =
        MakeTemplate(
            "{'components': {'EnemyLevelSetter': {}, 'CallOnDisable': {'action': [{"
            "'on': '.:EnemyLevelSetter', 'call': " +
            std::string(call) + "}]}}}")
            .Create();
    // The template names no mob for the setter. The mob has to be a child of the den before the
    // event is raised.
    mob.Object().SetParent(&den);
    // Raises the event directly, so the den itself stays enabled for the check.
    den.Get<CallOnDisable>()->CallEvent();
    EXPECT_EQ(mob.Lvl(), level);
  }
}

TEST_F(OlderFighters, FlyStraightAtTheirTarget) {
  auto& flier = MakeFighter({0, 60}, Side::Wild, R"({'name': 'Mind', 'components': {
      'EnemyTargetSeeker': {'owner': '..'},
      'FlyMobInputSimple': {'owner': '..', 'targetSeeker': '.'}}})");
  auto& enemy = MakeFighter({0, 160});
  // Without gravity both keep their places, and the way from height 60 to height 160 points
  // straight up, which gives the expected input {0, 1}.
  for (Character* each : {&flier, &enemy}) each->Walk()->Body().SetGravityScale(0);
  MakeGround({0, 110}, {100, 4});  // in the way, but this monster ignores obstacles
  flier.Object().GetInChildren<EnemyTargetSeeker>()->SetTargetIfNone(enemy);
  world.Frames(3);
  engine::Vector2 input = flier.Object().GetInChildren<MobInput>()->GetInput();
  EXPECT_LT(Distance(input, {0, 1}), 0.05f) << input.x << " " << input.y;
}

}  // namespace game
