/*
 * Places a WorldText in a scene with a camera and compares its bounds with the painted vertices,
 * in view and far outside it.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/text/WorldText.h"
#include "tests/TestWorld.h"

namespace engine {

TEST(WorldText, StandsAroundItsObjectAndReadsFromTheLeft) {
  TestWorld world;
  auto& pictures = world.Add<RenderSystem>();
  world.Make<Camera>();
  auto& text = world.Make<WorldText>();
  text.SetText("12");
  text.format.size = 10;
  SceneObject& object = text.Object();
  object.SetPosition({50, 20});
  // A negative width would mirror the text. Its bounds double, but the letters must still run from
  // left to right, as the checks of positions and texture coordinates show.
  object.SetLocalScale({-2, 2});
  world.Frames(1);

  Rect bounds = text.WorldBounds();
  EXPECT_EQ(bounds.Center(), (Vector2{50, 20}));
  EXPECT_NEAR(bounds.Width(), 2 * text.Size().x, 0.01f);
  ASSERT_TRUE(text.IsVisible());
  auto letters = pictures.Paint().Vertices();
  // Two letters with four vertices each.
  ASSERT_EQ(letters.size(), 8u);
  for (const Vertex& corner : letters) EXPECT_TRUE(bounds.Contains(corner.position));
  EXPECT_LT(letters[0].position.x, letters[1].position.x);
  EXPECT_LT(letters[0].uv.x, letters[1].uv.x);
  EXPECT_LT(letters[0].position.x, letters[4].position.x);

  object.SetPosition({5000, 0});
  world.Frames(1);
  EXPECT_FALSE(text.IsVisible());
}

}  // namespace engine
