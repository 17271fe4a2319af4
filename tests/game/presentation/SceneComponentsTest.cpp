/*
 * Builds small scenes and checks what their helper components do to the objects around them. Each
 * test sets up a TestWorld first, then the services that its components rely on, and then the
 * objects. The first test drives the components of one template step by step, so later checks work
 * on objects that earlier steps have already changed.
 */
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Log.h"
#include "engine/physics/Physics.h"
#include "game/presentation/deprecated/SceneComponents.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {

TEST(SceneComponents, DoWhatContentWires) {
  engine::TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  world.Add<engine::RenderSystem>();
  // The children begin inactive, so an event shows that it was raised by activating the child it
  // names. The second PlatformEvent lists no targets and has the result false, which must count as
  // a match and raise its onTrue.
  engine::Template scene = engine::MakeTemplate(R"({
    "components": {"FpsSetter": {"targetFps": 40}, "ParticleSystem": {},
      "ParticleTrigger": {"particleSystem": "."},
      "ParticlesCollideEvent": {"engineEvent": [{"on": "Hit", "call": "SetActive", "value": true}]},
      "PlatformEvent": {"targets": ["Linux"],
        "onTrue": [{"on": "Here", "call": "SetActive", "value": true}],
        "onFalse": [{"on": "Elsewhere", "call": "SetActive", "value": true}]},
      "PlatformEvent#2": {"result": false,
        "onTrue": [{"on": "NotNowhere", "call": "SetActive", "value": true}]}},
    "children": [{"name": "Here", "active": false}, {"name": "Elsewhere", "active": false},
                 {"name": "NotNowhere", "active": false}, {"name": "Hit", "active": false}]})");
  engine::SceneObject& root = scene.Create();
  root.Get<FpsSetter>()->Set();
  EXPECT_EQ(world.frameRate, 40);
  auto isActive = [&root](const char* name) { return root.Find(name)->IsActive(); };
  // These expectations hold on Linux, the target that the first PlatformEvent names.
  EXPECT_TRUE(isActive("Here"));
  EXPECT_FALSE(isActive("Elsewhere"));
  EXPECT_TRUE(isActive("NotNowhere"));
  EXPECT_FALSE(isActive("Hit"));
  struct : engine::Tracked {
    std::string text;
    void Hear(engine::LogKind, std::string_view line) { text = line; }
  } log;
  // The listener must be added before the collision, because ParticlesCollideEvent writes the name
  // of the object that was hit as a log line at that moment.
  engine::LogWritten.Add({&log, &decltype(log)::Hear});
  root.name = "Wall";
  root.Get<engine::ParticleSystem>()->Collided(root);
  EXPECT_EQ(log.text, "Wall");
  EXPECT_TRUE(isActive("Hit"));

  int ended = 0, frames = 0;
  root.Add<Updateble>().Initialize([&frames] { ++frames; });
  world.Frames(3);
  EXPECT_EQ(frames, 3);
  auto& ending = root.Add<ActionOnDestroy>();
  ending.Initialize([&ended] { ++ended; });
  root.Destroy();
  // One frame passes after Destroy before the count is read. By then the action must have run
  // exactly once.
  world.Frames(1);
  EXPECT_EQ(ended, 1);
}

// MimicColliderSize is for sprites that show the border of a collider. It resizes only sliced
// sprites: a simple sprite keeps its own size.
TEST(SceneComponents, SlicedSpritesTakeTheSizeOfTheirCollider) {
  engine::TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  world.Add<engine::RenderSystem>();
  world.Add<engine::Physics>();
  for (auto [fit, size] : {std::pair{"Sliced", engine::Vector2{30, 20}}, {"Simple", {}}}) {
    engine::Template box = engine::MakeTemplate(
        R"({"components": {"BoxCollider": {"size": [30, 20]}, "MimicColliderSize": {"boxCollider": "."},
            "SpriteRenderer": {"fit": ")" +
        std::string(fit) + R"("}}})");
    // The renderer has no sprite, so the simple one is expected to keep its default size.
    EXPECT_EQ(box.Create().Get<engine::SpriteRenderer>()->size, size) << fit;
  }
}

TEST(SceneComponents, ReplaceOneMaterialEverywhere) {
  engine::TestWorld world;
  world.Add<engine::RenderSystem>();
  engine::Material old, other, fresh;
  auto& first = world.Make<engine::SpriteRenderer>();
  auto& second = world.Make<engine::SpriteRenderer>();
  first.SetMaterial(&old);
  second.SetMaterial(&other);
  // Only renderers that use the old material may change, so the second one keeps its own.
  world.Make<ReplaceAllMaterials>().Replace(&old, &fresh);
  EXPECT_EQ(first.Material(), &fresh);
  EXPECT_EQ(second.Material(), &other);
}

}  // namespace game
