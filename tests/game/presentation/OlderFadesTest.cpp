/*
 * Checks older components that fade a sprite or remove an object after some time, by running a
 * small world for exact times.
 */
#include "engine/content/Assets.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/foundation/FrameHelpers.h"
#include "game/presentation/deprecated/Fades.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

struct OlderFadesTest : testing::Test {
  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
};

TEST_F(OlderFadesTest, ASpriteReachesItsOpacity) {
  auto& sprite = world.Make<engine::SpriteRenderer>();
  auto& fade = sprite.Object().Add<FadeIn>([&](FadeIn& made) { made.sprite = &sprite; });
  // The opacity changes by 5 per second: 0.1 seconds take it from 1 to 0.5. The next 0.2 seconds
  // would lead to -0.5, but it stops at 0.
  world.Frame(0.1);
  EXPECT_FLOAT_EQ(sprite.color.a, 0.5f);
  world.Frame(0.2);
  EXPECT_EQ(sprite.color.a, 0);
  // Reverses the fade, and 0.2 * 5 = 1 brings back the full opacity.
  fade.faded = true;
  world.Frame(0.2);
  EXPECT_EQ(sprite.color.a, 1);
}

TEST_F(OlderFadesTest, ObjectsDisappearAfterTheirTime) {
  world.Make<Updater>();
  struct {
    const char* components;
    double seconds;
    bool alsoPaused;
  } cases[] = {
      {R"({"components": {"DisableInX": {"disableTime": 0.5}}})", 0.5, false},
      {R"({"components": {"FlashScript": {}}})", 0.42, false},
      {R"({"components": {"DisableInXUnscaled": {"disableTime": 0.5}}})", 0.5, true},
  };
  for (const auto& [components, seconds, alsoPaused] : cases) {
    engine::Template made = engine::MakeTemplate(components);
    engine::Ref<engine::SceneObject> object = &made.Create();
    // An object may be destroyed or just deactivated. Both count as gone, and the Ref is tested
    // first because it is empty after a destruction.
    auto isThere = [&] { return object && object->IsActive(); };
    world.clock.SetScale(alsoPaused ? 0 : 1);
    // Checks shortly before and after the time: for 0.5 seconds, at 0.44 and at 0.56.
    world.Run(seconds - 0.06);
    EXPECT_TRUE(isThere()) << components;
    world.Run(0.12);
    EXPECT_FALSE(isThere()) << components;
  }
}

}  // namespace
}  // namespace game
