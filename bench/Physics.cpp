// Compares a physics step of the engine with one of the bare physics library. The engine adds
// triggers, queries, and the positions of the scene objects.
#include "engine/physics/Physics.h"

#include <box2d/b2_body.h>
#include <box2d/b2_chain_shape.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_polygon_shape.h>
#include <box2d/b2_world.h>

#include "bench/Ratio.h"
#include "engine/device/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/GroundCollider.h"
#include "engine/time/World.h"

namespace {

constexpr int bodyCount = 300;
constexpr int triggerCount = 150;
constexpr float width = 3200;

// Neighbours are only 10.4 units apart, less than the 12.8 of a box. The five heights, 20 units
// apart, keep them from overlapping at the start. At the same height, the next body is 52 units
// away.
engine::Vector2 Place(int i) {
  return {40 + static_cast<float>(i) * (width - 80) / bodyCount,
          60 + static_cast<float>(i % 5) * 20};
}

// Lets bodies move to and fro, so that none comes to rest.
float Speed(int i, int step) { return ((i + step / 50) % 2 == 0 ? 60.0f : -60.0f); }

}  // namespace

int main() {
  using namespace engine;

  // The bare world uses lengths of one sixteenth, so positions, sizes and speeds are divided by 16
  // throughout this part.
  b2World bare({0, -9.81f / 16});
  b2BodyDef groundDefinition;
  // The corners run counter-clockwise, which turns the solid side of the chain outwards. The top
  // is at y = 0, as with the tiles below.
  b2Vec2 outline[] = {{0, -10}, {width / 16, -10}, {width / 16, 0}, {0, 0}};
  b2ChainShape chain;
  chain.CreateLoop(outline, 4);
  bare.CreateBody(&groundDefinition)->CreateFixture(&chain, 1);
  std::vector<b2Body*> bareBodies;
  for (int i = 0; i < bodyCount; ++i) {
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.fixedRotation = true;
    definition.allowSleep = false;
    definition.gravityScale = 30;
    definition.position = {Place(i).x / 16, Place(i).y / 16};
    b2PolygonShape box;
    // SetAsBox takes half the width and height, so the box measures 0.8, which is 12.8 / 16.
    box.SetAsBox(0.4f, 0.4f);
    bareBodies.push_back(bare.CreateBody(&definition));
    bareBodies.back()->CreateFixture(&box, 1);
  }
  int bareStep = 0;
  double baseline = bench::Seconds([&] {
    ++bareStep;
    for (int i = 0; i < bodyCount; ++i) {
      b2Body* body = bareBodies[static_cast<std::size_t>(i)];
      // Only the horizontal speed is set. The vertical one is kept, so that bodies still fall and
      // rest on the ground.
      body->SetLinearVelocity({Speed(i, bareStep) / 16, body->GetLinearVelocity().y});
    }
    bare.Step(0.02f, 8, 3);
  });

  World world;
  world.Add<Physics>();
  auto& ground = world.scene.Create("ground").Add<GroundCollider>();
  std::vector<GroundCollider::SolidCell> cells;
  for (int x = 0; x < 200; ++x) {
    // 200 columns of 10 rows make the 2,000 tiles. The highest row is -1, so nothing solid lies
    // above y = 0.
    for (int y = -10; y < 0; ++y) cells.push_back({{x, y}});
  }
  ground.SetCells(std::move(cells));
  std::vector<Body*> bodies;
  for (int i = 0; i < bodyCount; ++i) {
    SceneObject& object = world.scene.Create("body");
    object.SetPosition(Place(i));
    object.Add<BoxCollider>([](BoxCollider& box) { box.SetSize({12.8f, 12.8f}); });
    bodies.push_back(&object.Add<Body>([](Body& body) {
      body.SetGravityScale(30);
      body.canSleep = false;
    }));
    // Half of the bodies carry a trigger around.
    if (i % 2 == 0 && i / 2 < triggerCount) {
      // As a child of the body, the zone moves with it. Its radius of 24 reaches several
      // neighbours. The bare world has no such zones, so their cost is part of the ratio.
      world.scene.Create("zone", &object).Add<CircleCollider>([](CircleCollider& circle) {
        circle.SetRadius(24);
        circle.SetTrigger(true);
      });
    }
  }
  // Starts at zero like bareStep, so both worlds go through the same sequence of speeds.
  int step = 0;
  double layer = bench::Seconds([&] {
    ++step;
    for (int i = 0; i < bodyCount; ++i) {
      Body* body = bodies[static_cast<std::size_t>(i)];
      body->SetVelocity({Speed(i, step), body->Velocity().y});
    }
    world.Frame(0.02);
  });
  bench::PrintRatio("a step with 300 bodies and 150 triggers on 2,000 tiles : the bare library",
                    layer, baseline, 2.5);
  return bench::result;
}
