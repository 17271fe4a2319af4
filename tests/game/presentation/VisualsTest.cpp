/*
 * Checks how layered colors and materials, hit flashes and dissolving decide the look of a sprite.
 * Temporary effects lie above the base look, and when they end, whatever is below them must show
 * again. The fixture prepares the shared files and settings before the Visuals component, and the
 * tests then add effects, let time pass and read the color and material of the renderer.
 */
#include <filesystem>

#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/PresentationFiles.h"
#include "game/presentation/visuals/Dissolver.h"
#include "game/presentation/visuals/Visuals.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::Color;

struct VisualsTest : testing::Test {
  VisualsTest() {
    // HitMaterial is filled in before the files are initialized, and Visuals is initialized last,
    // after the files and settings.
    files.HitMaterial = &hitMaterial;
    files.Initialize();
    settings.Initialize();
    visuals.Initialize();
  }

  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(
      std::filesystem::path(BUILD_FOLDER) / "test_settings" / "visuals");
  GameSettings settings;
  PresentationFiles files;
  engine::Material hitMaterial;
  engine::Material ghost;
  engine::SpriteRenderer& sprite = world.Make<engine::SpriteRenderer>();
  Visuals& visuals = sprite.Object().Add<Visuals>();
};

TEST_F(VisualsTest, LayersOverrideEachOtherByOrderAndChannel) {
  visuals.AddColor(ColorData::Alpha(0.5f), 1000);
  visuals.AddColor(Color{1, 0, 0}, 10);
  // The higher order wins for each channel on its own: red comes from order 10, while alpha comes
  // from order 1000, which sets nothing else.
  EXPECT_EQ(sprite.color, (Color{1, 0, 0, 0.5f}));
  // With false, the base color takes the new blue but keeps its old alpha of 1 instead of 0.3.
  visuals.OverrideBaseColor({0, 0, 1, 0.3f}, false);
  EXPECT_EQ(visuals.BaseColor(), (Color{0, 0, 1, 1}));
  visuals.RemoveColor(ColorData::Alpha(0.5f), 999);  // no color has this order
  visuals.RemoveColor(ColorData::Alpha(0.5f), 1000);
  EXPECT_EQ(sprite.color, (Color{1, 0, 0}));
  visuals.RemoveColor(Color{1, 0, 0}, 10);
  EXPECT_EQ(sprite.color, (Color{0, 0, 1}));
}

TEST_F(VisualsTest, AHitFlashesAboveEverythingAndOnce) {
  visuals.AddMaterial(&ghost, 5);
  // INT_MAX - 1 leaves just one higher order, and the white of the flash must still win.
  visuals.AddColor(Color{1, 0, 0}, INT_MAX - 1);
  visuals.SetHitVisuals();
  EXPECT_EQ(sprite.color, (Color{1, 1, 1}));
  EXPECT_TRUE(sprite.Material() == &hitMaterial);
  world.Run(0.08);
  // The second hit comes during the flash. The hit material is still there at 0.16 s and gone by
  // 0.24 s, and one ending must bring back both the ghost material and the red color.
  visuals.SetHitVisuals();
  world.Run(0.08);
  EXPECT_TRUE(sprite.Material() == &hitMaterial);
  world.Run(0.08);
  EXPECT_TRUE(sprite.Material() == &ghost);
  EXPECT_EQ(sprite.color, (Color{1, 0, 0}));
}

TEST_F(VisualsTest, ShakesAtMostTenTimesASecondAlsoWithoutFlash) {
  struct Counter : engine::Tracked {
    void Count() { ++shakes; }
    int shakes = 0;
  } counter;
  GlobalEvents::ShakeDistanceEvent.Add(&counter, &Counter::Count);
  GameSettings::Other().WhiteFlashHitEffect.SetValue(false);
  // Ten hits, one per 0.02 s frame, span 0.18 s from the first to the last. With at least 0.1 s
  // between shakes, only two fit in.
  for (int i = 0; i < 10; ++i) {
    visuals.SetHitVisuals();
    world.Frames(1);
  }
  EXPECT_EQ(counter.shakes, 2);
  EXPECT_TRUE(sprite.Material() == nullptr);
}

// An enemy that evades an attack becomes transparent for a moment. If its object is deactivated in
// that moment, the enemy must not stay transparent.
TEST_F(VisualsTest, TemporaryColorsEndWithTheirTimeOrTheObject) {
  // A duration of 0 must leave no color behind.
  visuals.SetColorTemporary(ColorData::Alpha(0.5f), 1, 0);
  EXPECT_EQ(sprite.color.a, 1);
  visuals.SetColorTemporary(ColorData::Alpha(0.5f), 1, 0.3f);
  visuals.SetColorTemporary(ColorData::Alpha(0.2f), 2, 0.1f);
  EXPECT_EQ(sprite.color.a, 0.2f);
  world.Run(0.2);
  // After 0.2 s the upper layer of 0.1 s has ended, and the lower one of 0.3 s shows until the
  // object is deactivated.
  EXPECT_EQ(sprite.color.a, 0.5f);
  sprite.Object().SetActive(false);
  EXPECT_EQ(sprite.color.a, 1);
  sprite.Object().SetActive(true);
  world.Run(0.5);
  EXPECT_EQ(sprite.color.a, 1);
}

TEST_F(VisualsTest, DissolvedThingsGetTheirOwnMaterialsBack) {
  auto& child = world.scene.Create("child", &sprite.Object()).Add<engine::SpriteRenderer>();
  child.SetMaterial(&ghost);
  auto& dissolver = sprite.Object().Add<Dissolver>();
  dissolver.Dissolve(0.5f);
  world.Run(0.24);
  // The dissolver swaps in a material of its own to animate. After 0.24 s of 0.5 s, its alpha is 1
  // - 0.48 = 0.52.
  ASSERT_TRUE(child.Material());
  EXPECT_NEAR(child.Material()->floats["_Alpha"], 0.52f, 0.001f);
  // If another effect starts before the first has ended, the original materials must still be
  // restored at the end.
  dissolver.Appear(0.5f);
  EXPECT_EQ(child.Material()->floats["_Alpha"], 0);
  world.Run(0.52);
  EXPECT_TRUE(child.Material() == &ghost);
  EXPECT_TRUE(sprite.Material() == nullptr);

  dissolver.Dissolve(1);
  // Deactivating the object in the middle of an effect must restore the materials at once.
  sprite.Object().SetActive(false);
  EXPECT_TRUE(child.Material() == &ghost);
}

}  // namespace
}  // namespace game
