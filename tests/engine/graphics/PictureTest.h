#pragma once

#include <filesystem>
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/object/SceneObject.h"
#include "tests/TestWorld.h"

namespace engine {

// A scene with a camera that shows 320 × 180 world units around the origin, and a folder for
// content files (JSON).
class PictureTest : public ::testing::Test {
 protected:
  PictureTest() {
    folder = std::filesystem::path(BUILD_FOLDER) / "test_pictures" /
             ::testing::UnitTest::GetInstance()->current_test_info()->name();
    std::filesystem::remove_all(folder);
    camera = &world.Make<Camera>("camera");
  }

  void Write(const std::string& key, const std::string& text) {
    auto path = folder / (key + ".json");
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
  }
  // All errors in the content files that the test has written so far.
  std::string Errors() {
    std::string all;
    for (const std::string& error : Assets(world, {folder}).CheckAll()) all += error + "\n";
    return all;
  }

  std::filesystem::path folder;
  TestWorld world;
  RenderSystem& pictures = world.Add<RenderSystem>();
  Camera* camera;
};

// A sprite that shows one pixel per world unit. Its pivot is its lower left corner.
struct TestSprite : Sprite {
  TestSprite(Texture& ownTexture, Rect part) {
    texture = &ownTexture;
    pixels = part;
    pixelsPerUnit = 1;
  }
};

inline std::string ColorAt(const Pixels& pixels, int x, int y) {
  auto at = static_cast<std::size_t>((y * pixels.width + x) * 4);
  char text[8];
  std::snprintf(text, sizeof(text), "%02x%02x%02x", pixels.rgba[at], pixels.rgba[at + 1],
                pixels.rgba[at + 2]);
  return text;
}

}  // namespace engine
