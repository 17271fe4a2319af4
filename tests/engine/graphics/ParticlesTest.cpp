/*
 * Runs particle systems and a trail for a set time and compares their number, bounds and
 * collisions with values worked out from rate, speed and lifetime. The settings are made in the
 * callback given to Add, so they already apply to the first burst.
 */
#include "engine/graphics/DrawList.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/graphics/particles/TrailRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {

class Particles : public PictureTest {};

TEST_F(Particles, ComeFlyAndEnd) {
  SceneObject& object = world.scene.Create("sparks");
  auto& sparks = object.Add<ParticleSystem>([](ParticleSystem& each) {
    each.burst = 5;
    each.rate = 50;
    each.loop = false;
    each.duration = 0.5f;
    each.lifetime = {0.3f, 0.3f};
    each.direction = {0, 0};
    each.speed = {100, 100};
    each.firstColor = Color(1, 0, 0);
    each.secondColor = Color(1, 1, 0);
  });
  EXPECT_EQ(sparks.Count(), 5);
  world.Run(0.2);
  // The burst of 5 and 0.2 s at 50 a second make 15. None has reached its lifetime of 0.3 s yet.
  EXPECT_EQ(sparks.Count(), 15);
  EXPECT_NEAR(sparks.WorldBounds().max.x, 20, 3);
  for (const Vertex& corner : pictures.Paint().Vertices()) {
    // Colors are multiplied by alpha. Any mix of the two colors has full red and no blue, so red
    // must equal alpha even while a particle fades.
    EXPECT_EQ(corner.color[0], corner.color[3]);
    EXPECT_EQ(corner.color[2], 0);
  }
  // Particles stay where they are when their object moves. Each particle ends after its own
  // lifetime.
  object.SetPosition({0, 50});
  EXPECT_LT(sparks.WorldBounds().min.y, 1);
  world.Run(0.32);
  EXPECT_FALSE(sparks.IsPlaying());
  world.Run(0.32);
  // The last particles start at 0.5 s and live 0.3 s, so all are gone by about 0.84 s.
  EXPECT_EQ(sparks.Count(), 0);

  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(sparks.Count(), 5) << "activating plays it again";
}

TEST_F(Particles, CanBeSimulatedBeforeTheyAreShown) {
  SceneObject& cloud = world.scene.Create("cloud");
  cloud.SetPosition({0, 200});
  cloud.SetRotation(180);
  auto& rain = cloud.Add<ParticleSystem>([](ParticleSystem& each) {
    each.radius = {100, 0};
    each.direction = {90, 90};  // up, but the object is upside down, so the particles fall
    each.speed = {60, 60};
    each.lifetime = {4, 4};
    each.rate = 50;
  });
  rain.Simulate(5);
  // After more than one lifetime the number is steady: 50 a second times 4 s.
  EXPECT_NEAR(rain.Count(), 200, 3);
  EXPECT_LT(rain.WorldBounds().min.y, 100);
  world.Frames(1);
  EXPECT_TRUE(rain.IsVisible());
  // Stopping ends the supply, but living particles finish their 4 s.
  rain.Stop();
  world.Run(4.1);
  EXPECT_EQ(rain.Count(), 0);
}

TEST_F(Particles, EndAtWhatTheyHit) {
  world.Add<Physics>().SetLayersCollide(0, 9, false);
  // "origin" surrounds the starting point and must not count as hit, the "ghost" is on a layer
  // that does not collide, and "behind" is shielded by the wall.
  for (auto [name, x, layer] :
       {std::tuple("origin", 0.0f, 0), {"ghost", 20, 9}, {"wall", 50, 0}, {"behind", 60, 0}}) {
    SceneObject& object = world.scene.Create(name);
    object.SetPosition({x, 0});
    object.SetLayer(layer);
    object.Add<BoxCollider>();
  }
  struct Listener : Component {
    std::string heard;
    void OnHit(SceneObject& other) {
      heard += other.name + " ";
      // Clears the system from within its own event. The second particle's hit must still be
      // reported, hence "wall wall ".
      Object().Get<ParticleSystem>()->Clear();
    }
  };
  auto& sparks = world.scene.Create("sparks").Add<ParticleSystem>([](ParticleSystem& each) {
    each.burst = 2;
    each.rate = 0;
    each.loop = false;
    each.lifetime = {5, 5};
    each.direction = {0, 0};
    each.speed = {900, 900};
    each.collides = true;
  });
  auto& listener = sparks.Object().Add<Listener>();
  sparks.Collided.Add(&listener, &Listener::OnHit);
  world.Frames(10);
  EXPECT_EQ(listener.heard, "wall wall ");
  EXPECT_EQ(sparks.Count(), 0);
}

TEST_F(Particles, TrailsFollowAndFade) {
  SceneObject& arrow = world.scene.Create("arrow");
  auto& trail = arrow.Add<TrailRenderer>();
  for (int i = 0; i < 50; ++i) {
    arrow.SetPosition({static_cast<float>(i) * 2, 0});
    world.Frames(1);
  }
  // The arrow moves 2 units a frame, and the tolerance leaves room for one such step.
  EXPECT_NEAR(trail.WorldBounds().Width(), 30 + trail.width, 2.1f) << "0.3 s at 100 units a second";
  EXPECT_FALSE(pictures.Paint().Vertices().empty());
  trail.Clear();
  EXPECT_TRUE(pictures.Paint().Vertices().empty());
}

}  // namespace engine
