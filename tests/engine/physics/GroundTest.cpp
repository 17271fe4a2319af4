#include <random>

#include "engine/object/SceneObject.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

using SolidCell = GroundCollider::SolidCell;

// Makes solid ground with this surface, from left to right. Each letter is one column: - is flat, /
// and \ rise and fall at 45°. uU rises and Dd falls at 26°, over two columns. ^ and v are cliffs of
// two cells, up and down.
std::vector<SolidCell> Landscape(std::string_view profile) {
  std::vector<SolidCell> cells;
  int height = 0;
  auto column = [&cells](int x, int top) {
    for (int y = top - 1; y > top - 6; --y) cells.push_back({{x, y}, CellShape::Full});
  };
  for (int x = 0; x < static_cast<int>(profile.size()); ++x) {
    switch (profile[static_cast<std::size_t>(x)]) {
      case '/':
        cells.push_back({{x, height}, CellShape::Up45});
        column(x, height++);
        break;
      case '\\':
        cells.push_back({{x, --height}, CellShape::Down45});
        column(x, height);
        break;
      case 'u':
        cells.push_back({{x, height}, CellShape::Up26Low});
        column(x, height);
        break;
      case 'U':
        cells.push_back({{x, height}, CellShape::Up26High});
        column(x, height++);
        break;
      case 'D':
        cells.push_back({{x, --height}, CellShape::Down26High});
        column(x, height);
        break;
      case 'd':
        cells.push_back({{x, height}, CellShape::Down26Low});
        column(x, height);
        break;
      case '^':
        column(x, height += 2);
        break;
      case 'v':
        column(x, height -= 2);
        break;
      default:
        column(x, height);
    }
  }
  return cells;
}

}  // namespace

class Running : public PhysicsTest {
 protected:
  GroundCollider& MakeGround(std::vector<SolidCell> cells) {
    auto& ground = world.scene.Create("ground").Add<GroundCollider>();
    ground.SetCells(std::move(cells));
    return ground;
  }
  Body& MakeRunner(Vector2 feet) {
    SceneObject& object = world.scene.Create("runner");
    object.SetPosition(feet + Vector2{0, 18});
    runner = &object.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
      capsule.SetSize({14, 36});
    });
    return object.Add<Body>([](Body& body) {
      body.SetGravityScale(30);
      body.SetDrag(1);
      body.walks = true;
      body.canSleep = false;
    });
  }
  // The distance between the runner and the ground. `shift` is added to the runner's position
  // first. With it, a test can measure the distance at the drawn position, which differs a little
  // from the physical one.
  float Gap(const Collider& ground, Vector2 shift = {}) {
    const Convex body = runner->Pieces()[0].Moved(shift);
    Rect near = body.Bounds();
    near.min.y -= 20;
    float gap = 1e9f;
    for (const Convex& piece : ground.Pieces()) {
      if (piece.Bounds().Overlaps(near)) gap = std::min(gap, Distance(body, piece));
    }
    return gap;
  }

  CapsuleCollider* runner = nullptr;
};

TEST_F(Running, StaysOnTheGroundAtAnySpeed) {
  const std::string profiles[] = {std::string(200, '-'), "--------" + [] {
                                    std::string hills;
                                    for (int i = 0; i < 10; ++i) hills += "//--\\\\-uUuU--DdDd\\/";
                                    return hills;
                                  }() + "--------"};
  for (const std::string& profile : profiles) {
    bool flat = profile.find('/') == profile.npos;
    for (float speed : {100.0f, 500.0f}) {
      for (int direction : {1, -1}) {
        SCOPED_TRACE(profile.substr(0, 30) + " at " + std::to_string(speed * direction));
        auto& ground = MakeGround(Landscape(profile));
        float end = static_cast<float>(profile.size()) * 16;
        Body& body = MakeRunner({direction > 0 ? 40 : end - 40, 0.1f});
        world.Frames(10);
        EXPECT_TRUE(body.IsOnGround());
        float height = body.Object().Position().y;
        float x = body.Object().Position().x;
        int frames = 0;
        while (x > 30 && x < end - 30 && ++frames < 5000) {
          body.SetVelocity({speed * direction, body.Velocity().y});
          world.Frames(1);
          float way = (body.Object().Position().x - x) * direction;
          x = body.Object().Position().x;
          ASSERT_TRUE(body.IsOnGround()) << "at " << x;
          ASSERT_LT(Gap(ground), 0.5f) << "at " << x;
          ASSERT_LT(Gap(ground, body.Object().InterpolationOffset()), 0.5f) << "drawn at " << x;
          ASSERT_EQ(body.Velocity().y, 0);
          ASSERT_GT(way, speed * 0.02f * 0.95f) << "at " << x;
          if (flat) {
            ASSERT_NEAR(body.Object().Position().y, height, 0.5f);
          }
        }
        EXPECT_LT(frames, 5000);
        world.scene.Clear();
      }
    }
  }
}

TEST_F(Running, StandsStillOnSlopesAndStopsByFriction) {
  MakeGround(Landscape("----------////////----------"));
  Body& body = MakeRunner({14 * 16, 80});
  world.Frames(60);
  Vector2 place = body.Object().Position();
  world.Run(5);
  EXPECT_EQ(body.Object().Position(), place);
  body.Object().SetPosition({40, 18.2f});
  world.Frames(2);
  PhysicsMaterial surface;
  body.SetMaterial(&surface);
  for (float friction : {0.0f, 1.0f}) {
    surface.friction = friction;
    body.SetVelocity({30, 0});
    world.Frames(15);
    // Without friction, only drag slows the runner down. With friction, the runner stops.
    EXPECT_NEAR(body.Velocity().x, friction == 0 ? 22 : 0, 1);
  }
}

// A lift is moved either by its velocity, or by a call of MoveTo in each physics step. The runner
// must stay on both kinds of lifts.
TEST_F(Running, RidesLifts) {
  for (Vector2 speed : {Vector2{0, 50}, {0, -50}, {0, -150}, {0, 150}, {80, 0}}) {
    for (bool byVelocity : {true, false}) {
      SCOPED_TRACE(std::to_string(speed.x) + ", " + std::to_string(speed.y));
      auto& lift = MakeBox("lift", {0, -10}, {100, 20});
      Body& platform = GiveBody(lift, BodyKind::Kinematic);
      Body& body = MakeRunner({0, 0.1f});
      world.Frames(5);
      if (byVelocity) platform.SetVelocity(speed);
      for (int i = 0; i < 50; ++i) {
        if (!byVelocity) platform.MoveTo(lift.Object().Position() + speed * 0.02f);
        world.Frames(1);
        ASSERT_TRUE(body.IsOnGround());
        ASSERT_EQ(body.Velocity(), (Vector2{}));
        ASSERT_LT(Gap(lift), 0.5f);
      }
      EXPECT_NEAR(body.Object().Position().x, lift.Object().Position().x, 0.5);
      // A runner who jumps off a lift keeps the speed of the lift.
      if (byVelocity) {
        body.SetVelocity({0, 240});
        EXPECT_EQ(body.Velocity(), (Vector2{speed.x, 240 + speed.y}));
      }
      world.scene.Clear();
    }
  }
}

TEST_F(Running, JumpsFallsAndLands) {
  auto& ground = MakeGround(Landscape(std::string(20, '-')));
  Body& body = MakeRunner({160, 0.1f});
  world.Frames(10);
  body.SetVelocity({0, 240});
  world.Frames(1);
  EXPECT_FALSE(body.IsOnGround());
  float highest = 0;
  for (int i = 0; i < 100; ++i) {
    world.Frames(1);
    highest = std::max(highest, body.Object().Position().y - 18);
  }
  EXPECT_NEAR(highest, 63, 4);
  EXPECT_TRUE(body.IsOnGround());
  body.SetVelocity({-300, 0});
  for (int i = 0; i < 60; ++i) {
    body.SetVelocity({-300, body.Velocity().y});
    world.Frames(1);
  }
  EXPECT_FALSE(body.IsOnGround());
  EXPECT_LT(body.Object().Position().y, -20);
  (void)ground;
}

TEST_F(Running, IsPushedOutOfTheGround) {
  MakeGround(Landscape(std::string(40, '-')));
  Body& body = MakeRunner({320, -45});
  world.Frames(30);
  EXPECT_GT(body.Object().Position().y, 17);
  EXPECT_TRUE(body.IsOnGround());
}

// Runs to and fro over random landscapes, and jumps now and then. The runner must neither sink into
// the ground nor stay in the air for long.
TEST_F(Running, RunsAndJumpsOverAnyGround) {
  PhysicsMaterial smooth;
  smooth.friction = 0;
  for (unsigned seed = 0; seed < 12; ++seed) {
    std::mt19937 random(seed);
    auto below = [&random](unsigned end) { return static_cast<int>(random() % end); };
    std::string profile = "----";
    const char* parts[] = {"-", "/", "\\", "uU", "Dd", "^", "v"};
    while (profile.size() < 60) profile += parts[below(7)];
    auto& ground = MakeGround(Landscape(profile + "----"));
    Body& body = MakeRunner({30, 0.1f});
    body.SetMaterial(&smooth);
    float end = static_cast<float>(profile.size()) * 16;
    float speed = 100;
    int inTheAir = 0;
    for (int i = 0; i < 1000; ++i) {
      float x = body.Object().Position().x;
      if (below(40) == 0) speed = below(2) == 0 ? 100 : 500;
      if (below(40) == 0 || x < 30 || x > end) {
        float direction = x < 30 ? 1 : x > end ? -1 : static_cast<float>(below(2) * 2 - 1);
        body.Object().SetLocalScale({direction, 1});
      }
      float upward = body.IsOnGround() && below(20) == 0 ? 240 : body.Velocity().y;
      body.SetVelocity({speed * body.Object().LocalScale().x, upward});
      world.Frames(1);
      Convex core = Convex::Capsule(body.Object().Position(), {13, 35});
      for (const Convex& piece : ground.Pieces()) {
        ASSERT_GT(Distance(core, piece), 0) << "seed " << seed << ", step " << i;
      }
      inTheAir = body.IsOnGround() ? 0 : inTheAir + 1;
      ASSERT_LT(inTheAir, 200) << "seed " << seed << ", step " << i;
    }
    world.scene.Clear();
  }
}

TEST_F(Running, SlidesDownAWallWithoutCatchingOnSeams) {
  std::vector<SolidCell> cells;
  for (int y = -40; y < 10; ++y) cells.push_back({{0, y}, CellShape::Full});
  MakeGround(std::move(cells));
  Body& body = MakeRunner({16 + 7.3f, 100});
  static PhysicsMaterial smooth;
  smooth.friction = 0;
  body.SetMaterial(&smooth);
  float y = body.Object().Position().y;
  for (int i = 0; i < 60; ++i) {
    body.SetVelocity({-100, body.Velocity().y});
    world.Frames(1);
    ASSERT_LT(body.Object().Position().y, y) << "caught at step " << i;
    y = body.Object().Position().y;
  }
  EXPECT_LT(y, -20);
}

TEST_F(Running, OneWayPlatformsCarryFromAboveOnly) {
  MakeGround(Landscape(std::string(20, '-')));
  auto& platform = MakeBox("platform", {160, 44}, {60, 8});
  platform.SetOneWay(true);
  Body& body = MakeRunner({160, 0.1f});
  auto& witness = body.Object().Add<Witness>();
  world.Frames(5);
  Take(witness);
  body.SetVelocity({0, 240});  // jumps up through the platform, and lands on top of it
  world.Frames(80);
  EXPECT_EQ(Take(witness), "<platform )ground )platform (platform ");
  EXPECT_TRUE(body.IsOnGround());
  EXPECT_NEAR(body.Object().Position().y - 18, 48, 0.5);
  physics.SetIgnored(platform, *runner, true);  // now the runner falls down through the platform
  world.Frames(60);
  EXPECT_NEAR(body.Object().Position().y - 18, 0, 0.5);
  physics.SetIgnored(platform, *runner, false);

  // One-way platforms don't stop bodies without gravity, which fly.
  auto& bat = MakeBox("bat", {160, 80}, {10, 10}).Object().Add<Body>([](Body& flying) {
    flying.SetGravityScale(0);
  });
  bat.SetVelocity({0, -60});
  world.Run(0.8);
  EXPECT_LT(bat.Object().Position().y, 44);
}

TEST_F(Running, IsPickedUpByALiftThatHasComeDown) {
  MakeGround(Landscape(std::string(20, '-')));
  auto& lift = MakeBox("lift", {160, 77}, {60, 6});
  lift.SetOneWay(true);
  Body& platform = GiveBody(lift, BodyKind::Kinematic);
  Body& body = MakeRunner({160, 0.1f});
  world.Frames(5);
  auto move = [&](float top) {
    const float from = lift.Object().Position().y;
    for (int i = 1; i <= 50; ++i) {
      platform.MoveTo({160, from + (top - 3 - from) * static_cast<float>(i) / 50});
      world.Frames(1);
    }
    world.Frames(20);
    return body.Object().Position().y - 18;
  };
  EXPECT_NEAR(move(0), 0, 0.5);
  EXPECT_NEAR(move(80), 80, 0.5);
}

// All boards (one-way platforms) of a location belong to one GroundCollider. Each board must carry
// the runner at its own height.
TEST_F(Running, EachBoardOfAOneWayGroundCarries) {
  MakeGround(Landscape(std::string(40, '-')));
  std::vector<SolidCell> boards;
  for (int x = 4; x < 8; ++x) boards.push_back({{x, 2}, CellShape::Board});
  for (int x = 10; x < 14; ++x) boards.push_back({{x, 5}, CellShape::Board});
  MakeGround(boards).SetOneWay(true);
  Body& body = MakeRunner({96, 70});
  world.Frames(60);
  EXPECT_NEAR(body.Object().Position().y - 18, 48, 0.5) << "the lower one";
  body.Object().SetPosition({192, 120});
  world.Frames(60);
  EXPECT_NEAR(body.Object().Position().y - 18, 96, 0.5) << "the upper one";
  // A runner on the ground must not bump into boards that lie above.
  body.Object().SetPosition({58, 18.1f});
  world.Frames(5);
  body.SetVelocity({100, 0});
  world.Frames(10);
  EXPECT_GT(body.Object().Position().x, 66);
}

// A board may lie across a hollow, so that its end touches the top of a slope. Runners must not get
// stuck at this end.
TEST_F(Running, TheEndOfABoardStopsNoRunner) {
  std::vector<SolidCell> boards;
  for (int x = 3; x < 12; ++x) boards.push_back({{x, 4}, CellShape::Board});
  MakeGround(boards).SetOneWay(true);
  const float end = 12 * 16;
  PhysicsMaterial smooth;
  smooth.friction = 0;
  Body& body = MakeRunner({250, 80.1f});
  body.SetMaterial(&smooth);
  runner->SetSize({14, 38});
  body.SetGravityScale(40);
  // Runs to the left for a while. Returns the longest time without progress, in frames.
  auto standstill = [&] {
    int now = 0, longest = 0;
    for (int i = 0; i < 90; ++i) {
      const float before = body.Object().Position().x;
      body.SetVelocity({-105, body.Velocity().y});
      world.Frames(1);
      now = body.Object().Position().x < before - 0.5f ? 0 : now + 1;
      longest = std::max(longest, now);
    }
    return longest;
  };
  auto& slope = MakeGround(Landscape("--------/////--------"));
  for (float x = end + 1; x < end + 12; x += 0.1f) {
    body.SetVelocity({});
    body.Object().SetPosition({x, 126});
    world.Frames(40);
    EXPECT_LT(standstill(), 5) << "on the slope, from " << x;
  }
  slope.Object().Destroy();
  MakeGround(Landscape(std::string(30, '-')));
  for (float feet = 90; feet < 100; feet += 0.5f) {
    body.Object().SetPosition({end + 19, feet + 19});
    body.SetVelocity({0, -200});
    EXPECT_LT(standstill(), 5) << "falling, from " << feet;
  }
  world.scene.Clear();
}

}  // namespace engine
