/*
 * Drives fighters through simulated frames and checks how they jump, walk, fall, swim, get blocked
 * and pass blockers, along with the ground checks, overlap shapes, slope sliding and gravity
 * changes that support this. The fixture lays a wide floor with its top at height 0; a typical
 * test places fighters, writes their input through InputOf, lets the world run and reads positions
 * or velocities. Input stays in force until it is written again, so a tap is a press, one frame
 * and a cleared input. Measured motion is compared with a tolerance.
 */
#include "game/characters/deprecated/SurfaceSlider.h"
#include "game/characters/movement/CharacterCollisions.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/GroundChecker.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/characters/movement/Water.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

constexpr float floorTop = 0;
constexpr float standing = 20;  // half a fighter's height

// Carries no data, since an instance serves as the identity under which a block, an override or a
// change of gravity is registered and later taken back. CanBeBlockedAndOverridden also expects a
// block to end when its Caller is destroyed.
struct Caller : engine::Tracked {};

}  // namespace

class Movement : public ArenaTest {
 protected:
  // MakeGround takes a centre and a size: a block 100 high, centred 50 below floorTop, has its
  // upper face exactly at floorTop. HeightOf subtracts just standing, so it is the height above
  // the ground only as long as floorTop is 0.
  Movement() { MakeGround({0, floorTop - 50}, {2000, 100}); }

  float HeightOf(const Character& character) { return character.Object().Position().y - standing; }
  // Runs this many frames, and returns the greatest height above the ground that the character
  // reaches in them.
  float Highest(const Character& character, int frames) {
    // Starting from 0 means that a character which stays lower than the floor yields 0 and not a
    // negative height.
    float highest = 0;
    for (int i = 0; i < frames; ++i) {
      world.Frames(1);
      highest = std::max(highest, HeightOf(character));
    }
    return highest;
  }
};

TEST_F(Movement, JumpsAtOnceAndAsHighForATapAsForAPress) {
  auto& tapping = MakeFighter({-100, standing});
  auto& holding = MakeFighter({100, standing});
  // Both fighters must have settled on the ground, or the first press would not start a jump.
  world.Run(0.5);
  InputOf(tapping) = InputOf(holding) = {0, 1};
  world.Frames(1);
  EXPECT_GT(HeightOf(tapping), 3);
  InputOf(tapping) = {};
  float tapped = 0;
  float held = 0;
  int jumps = 0;
  // The holding fighter is already rising from its first jump. Starting with true keeps that jump
  // out of the count, so jumps counts just the later changes from not rising to rising.
  bool wasRising = true;
  for (int i = 0; i < 100; ++i) {
    world.Frames(1);
    tapped = std::max(tapped, HeightOf(tapping));
    held = std::max(held, HeightOf(holding));
    bool rises = holding.Walk()->GetVelocityY() > 0;
    if (rises && !wasRising) ++jumps;
    wasRising = rises;
  }
  EXPECT_NEAR(tapped, 63, 5);
  EXPECT_NEAR(held, tapped, 0.5);
  EXPECT_GE(jumps, 1) << "holding the button jumps again on landing";
}

// In the first frames of a jump, the ground is still near, so the character could seem to stand on
// it. Pressing jump once more in these frames must not start a second jump.
TEST_F(Movement, DoesNotJumpInTheAir) {
  auto& fighter = MakeFighter({0, standing});
  world.Run(0.5);
  float single = 0;
  // The pause of 100 has to come first, because its round measures the reference height in single.
  // The other rounds press again 1, 2 or 5 frames after the first press and compare their height
  // with it.
  for (int pause : {100, 1, 2, 5}) {
    InputOf(fighter) = {0, 1};
    world.Frames(1);
    InputOf(fighter) = {};
    world.Frames(pause);
    if (pause < 100) InputOf(fighter) = {0, 1};
    float highest = Highest(fighter, 2);
    InputOf(fighter) = {};
    // The 100 further frames take in the peak of the jump and also give the fighter time to land
    // before the next round.
    highest = std::max(highest, Highest(fighter, 100));
    if (pause == 100) {
      InputOf(fighter) = {0, 1};
      world.Frames(1);
      InputOf(fighter) = {};
      single = Highest(fighter, 100);
    } else {
      EXPECT_NEAR(highest, single, 1) << pause;
    }
  }
}

// An event in the JSON, a skill and the player may all make a character jump at the same moment.
// That must be a single jump of normal height.
TEST_F(Movement, JumpsOnlyOnceForSeveralRequests) {
  auto& fighter = MakeFighter({0, standing});
  world.Run(0.5);
  fighter.Walk()->Jump();
  float single = Highest(fighter, 100);
  EXPECT_GT(single, 50);
  // The requests are spread over two frames on purpose: Jump acts first, and a frame later
  // RequestJump and the button ask again while the fighter has barely left the ground.
  fighter.Walk()->Jump();
  world.Frames(1);
  fighter.Walk()->RequestJump();
  InputOf(fighter) = {0, 1};
  float highest = Highest(fighter, 3);
  InputOf(fighter) = {};
  EXPECT_NEAR(std::max(highest, Highest(fighter, 100)), single, 1);
}

TEST_F(Movement, JumpsAMomentAfterLeavingAnEdge) {
  // The top of this platform lies at 100 + 10 = 110 and its right edge at x = 50, so a fighter
  // that starts at x = 30 soon walks off it.
  MakeGround({0, 100}, {100, 20});
  struct {
    int framesInTheAir;
    bool jumps;
  } cases[] = {{4, true}, {14, false}};
  for (auto [frames, jumps] : cases) {
    auto& fighter = MakeFighter({30, 110 + standing});
    world.Run(0.2);
    InputOf(fighter) = {1, 0};
    // The loop below stops at the first frame without ground, so the frames of a case count from
    // the moment the edge is left.
    auto* ground = fighter.Object().Get<AutomaticGroundChecker>();
    while (ground->Value()) world.Frames(1);
    world.Frames(frames);
    InputOf(fighter) = {1, 1};
    world.Frames(2);
    // Without a jump the fighter is falling here, so an upward velocity proves that the late press
    // still worked.
    EXPECT_EQ(fighter.Walk()->GetVelocityY() > 0, jumps) << frames;
    fighter.Object().Destroy();
    world.Frames(1);
  }
}

TEST_F(Movement, NeitherSticksToWallsNorTremblesOnSlopes) {
  // The left face of the wall is at x = 190. The faller pushes against it all the way down and
  // must keep pace with a fighter that falls freely.
  MakeGround({200, 200}, {20, 400});
  auto& faller = MakeFighter({180, 300});
  auto& free = MakeFighter({0, 300});
  InputOf(faller) = {1, 0};
  world.Run(0.5);
  EXPECT_NEAR(faller.Object().Position().y, free.Object().Position().y, 1);

  auto& slope = world.scene.Create("slope");
  slope.SetPosition({-300, 0});
  slope.SetRotation(30);
  slope.Add<engine::BoxCollider>([](auto& box) { box.SetSize({300, 40}); });
  auto& walker = MakeFighter({-300, 60});
  world.Run(1);
  // The second before this lets the walker come to rest on the slope. From then on it may not
  // drift from this place, although it gets no input.
  engine::Vector2 place = walker.Object().Position();
  for (int i = 0; i < 100; ++i) {
    world.Frames(1);
    ASSERT_LT(Distance(walker.Object().Position(), place), 0.1f) << i;
  }
}

TEST_F(Movement, CanBeBlockedAndOverridden) {
  auto& fighter = MakeFighter({0, standing});
  Walk& walk = *fighter.Walk();
  Caller stun, dash;
  world.Run(0.2);
  auto velocityAfter = [&](engine::Vector2 input) {
    InputOf(fighter) = input;
    world.Frames(1);
    return walk.Velocity().x;
  };
  EXPECT_NEAR(velocityAfter({1, 0}), 100, 3);
  EXPECT_TRUE(fighter.Walk()->Body().Material() == &zero);
  // Blocking twice with the same caller is deliberate: the single UnblockMovement below must lift
  // it, so blocks are held per caller and not counted.
  walk.BlockMovement(stun);
  walk.BlockMovement(stun);
  EXPECT_NEAR(velocityAfter({-1, 0}), 0, 0.1);
  EXPECT_TRUE(fighter.Walk()->Body().Material() == &sticky);
  EXPECT_FALSE(walk.FacingRight()) << "a blocked character may still turn";
  walk.SetOverrideMovement(dash);
  walk.SetVelocityManually({300, 0});
  EXPECT_EQ(walk.Velocity().x, 0) << "a stun stops a dash";
  walk.UnblockMovement(stun);
  walk.SetVelocityManually({300, 0});
  // The input still points left, yet the override keeps the velocity of 300 to the right from
  // being replaced by walking.
  EXPECT_GT(velocityAfter({-1, 0}), 250);
  walk.ResetOverrideMovement(dash);
  // The fighter was last turned to the left. With the flip blocked it walks to the right but goes
  // on facing left.
  walk.SetBlockFlip(dash);
  EXPECT_NEAR(velocityAfter({1, 0}), 100, 3);
  EXPECT_FALSE(walk.FacingRight());
  {
    Caller gone;
    walk.BlockMovement(gone);
    EXPECT_FALSE(walk.CanMove());
  }
  EXPECT_TRUE(walk.CanMove()) << "a destroyed blocker blocks nothing";
}

TEST_F(Movement, SwimsInStrokes) {
  auto& fighter = MakeFighter({0, 300});
  world.Frames(1);
  fighter.Object().Get<Waterable>()->AddWaterCount();
  EXPECT_FLOAT_EQ(fighter.Walk()->Speed(), 60);
  InputOf(fighter) = {0, 1};
  std::vector<int> strokes;
  for (int step = 1; step <= 30; ++step) {
    float before = fighter.Walk()->GetVelocityY();
    world.Frames(1);
    // A gain of more than 50 within one frame marks a stroke. The expected steps 9, 17 and 25 lie
    // 8 frames apart, with the first one coming after 8 frames of held input.
    if (fighter.Walk()->GetVelocityY() > before + 50) strokes.push_back(step);
  }
  EXPECT_EQ(strokes, (std::vector{9, 17, 25}));
}

TEST_F(Movement, FeelsTheGroundBelow) {
  // A GroundChecker looks for ground below the collider of its object. The collider may lie beside
  // the object's position, and the object may be mirrored.
  auto& object = world.scene.Create("probe");
  object.SetPosition({100, 50});
  object.SetLocalScale({-1, 1});
  object.Add<engine::BoxCollider>([](auto& box) {
    box.SetOffset({3, 2});
    box.SetSize({16, 30});
  });
  auto& probe = object.Add<GroundChecker>();
  // Mirroring turns the offset of 3 into -3, so x = 100 - 3 = 97. The lower edge of the collider
  // is at 50 + 2 - 15 = 37, and the probe is centred 1 below it, at 36. It is 1 narrower than the
  // collider.
  EXPECT_EQ(probe.GetWorldPosition(), (engine::Vector2{97, 36}));
  EXPECT_EQ(probe.Size(), (engine::Vector2{15, 1}));

  // A platform is ground only for characters that stand on top of it.
  MakeGround({300, 30}, {100, 16}).SetOneWay(true);
  // The platform spans the heights 22 to 38. Feet inside it or below it don't count as standing,
  // feet at 38.1 do, and feet at 41 are already too far above it.
  struct {
    float feet;
    bool grounded;
  } cases[] = {{20, false}, {30, false}, {36, false}, {38.1f, true}, {41, false}};
  for (auto [feet, grounded] : cases) {
    auto& fighter = MakeFighter({300, feet + standing});
    world.Frames(1);
    EXPECT_EQ(fighter.Object().Get<GroundChecker>()->CheckGrounded(), grounded) << feet;
  }
}

TEST_F(Movement, TheNewestChangeOfGravityCounts) {
  auto& fighter = MakeFighter({0, standing});
  Gravitable& gravity = fighter.Walk()->Gravitable();
  Caller effect, skill;
  auto scale = [&] { return fighter.Walk()->Body().GravityScale(); };
  gravity.SetGravity(50, effect);
  gravity.SetGravity(0, skill);
  // Taking back the older change must not disturb the newer one, so the scale stays at the 0 that
  // skill set.
  gravity.RemoveGravity(effect);
  EXPECT_EQ(scale(), 0);
  gravity.SetGravity(50, skill);
  // A removal that names a value takes back just a change to that value. Naming 0 therefore leaves
  // the 50 in place, while the removal without a value below returns the body to its usual 30.
  gravity.RemoveGravity(0, skill);
  EXPECT_EQ(scale(), 50);
  gravity.RemoveGravity(skill);
  EXPECT_EQ(scale(), 30);
  gravity.SetGravity(50, effect);
  gravity.ResetAll();
  EXPECT_EQ(scale(), 30);
}

TEST_F(Movement, BlockersLetTheirOwnSidePass) {
  // One ally exists before the wall and one is made after it, since the blocker has to let both
  // pass. Walking at about 100, they cover some 150 in the 1.5 seconds, enough to get from -50 to
  // beyond 50.
  auto& early = MakeFighter({-50, standing}, Side::Ruvira);
  engine::Template& wall = MakeTemplate(R"({'layer': 13, 'components': {
      'Character': {'side': 'Ruvira'}, 'CollisionBlocker': {'owner': '.'},
      'BoxCollider': {'size': [10, 100]}}})");
  wall.CreateAt({0, 50});
  auto& late = MakeFighter({-50, standing}, Side::Ruvira);
  auto& enemy = MakeFighter({-50, standing}, Side::Wild);
  for (Character* each : {&early, &late, &enemy}) InputOf(*each) = {1, 0};
  world.Run(1.5);
  EXPECT_GT(early.Object().Position().x, 50);
  EXPECT_GT(late.Object().Position().x, 50);
  EXPECT_LT(enemy.Object().Position().x, 0);
}

TEST_F(Movement, ThingsSlideAlongSlopes) {
  auto& slope = world.scene.Create("slope");
  slope.SetPosition({0, 100});
  slope.SetRotation(45);
  slope.Add<engine::BoxCollider>([](auto& box) { box.SetSize({200, 20}); });
  auto& crate =
      MakeTemplate(R"({'components': {'CircleCollider': {'radius': 8}, 'SurfaceSlider': {},
      'Body': {'gravityScale': 30}, 'NewMovement': {'body': '.', 'speed': 100}}})")
          .CreateAt({0, 140});
  auto& slider = *crate.Get<SurfaceSlider>();
  EXPECT_EQ(slider.Project({1, 0}), (engine::Vector2{1, 0}));
  world.Run(0.5);
  // The result is a projection onto the slope, not a turned vector: at 45 degrees {1, 0} becomes
  // {0.5, 0.5}, which is shorter than 1. Before the crate touched the slope, the direction came
  // back unchanged.
  EXPECT_LT(Distance(slider.Project({1, 0}), {0.5f, 0.5f}), 0.01f);
  engine::Vector2 before = crate.Position();
  crate.Get<NewMovement>()->Move({2, 0});
  world.Frames(1);
  EXPECT_LT(Distance(crate.Position() - before, {1, 1}), 0.2f);
}

TEST_F(Movement, OverlapShapesFollowTheirObject) {
  auto& object = world.scene.Create("shape");
  object.SetPosition({100, 50});
  object.SetLocalScale({-2, 1});
  auto& box = object.Add<OverlapBoxTrigger>();
  box.SetOffset({10, 5});
  box.SetSize({8, 4});
  // The scale of -2 mirrors and doubles the offset: 100 - 2 * 10 = 80. The width doubles to 16 but
  // stays positive, and the lower edge is at 55 - 4 / 2 = 53.
  EXPECT_EQ(box.Center(), (engine::Vector2{80, 55}));
  EXPECT_EQ(box.GetAbsoluteSize(), (engine::Vector2{16, 4}));
  EXPECT_EQ(box.Buttom(), (engine::Vector2{80, 53}));

  auto& fighter = MakeFighter({75, 55});
  EXPECT_THAT(box.GetColliders(), ::testing::ElementsAre(fighter.Collider()));
  auto& second = object.Add<OverlapBoxTrigger>();
  second.SetSize({100, 100});
  auto& both = object.Add<CombinedOverlapTrigger>();
  both.AddTrigger(box);
  both.AddTrigger(second);
  EXPECT_EQ(both.GetColliders().size(), 1u) << "each collider is found once";
  box.SetEnabled(false);
  second.SetEnabled(false);
  EXPECT_TRUE(both.GetColliders().empty());
}

}  // namespace game
