// Tools that keep pixel art sharp: a camera that draws in large pixels, and sprites that rotate
// without blur.
#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/devtools/pixels/PixelRotation.h"

namespace game {
namespace {

// How a PixelatedCamera sets its size in pixels: Resize uses targetScreenSize, Scale divides the
// screen's size by screenScaleFactor.
ENGINE_ENUM(PixelScreenMode, int, Resize, Scale);

// Draws what a camera sees into a small texture, and shows it over the whole screen.
class PixelatedCamera : public engine::Component {
 public:
  static void Describe(engine::Description<PixelatedCamera>& d) {
    d.Needed("renderCamera", &PixelatedCamera::renderCamera)
        .Field("mode", &PixelatedCamera::mode)
        .Field("targetScreenSize", &PixelatedCamera::targetScreenSize)
        .Field("screenScaleFactor", &PixelatedCamera::screenScaleFactor)
        .Needed("display", &PixelatedCamera::display);
  }

 protected:
  void Awake() override { Init(); }
  // In Scale mode the texture's size depends on the screen, so a new screen size needs a new
  // texture.
  void Update() override {
    if (World().Get<engine::RenderSystem>().ScreenSize() != screenSize) Init();
  }
  // The camera and the display were given plain pointers to renderTexture and sprite, which end
  // with this component, so both have to let go of them here.
  void OnDestroy() override {
    if (renderCamera) renderCamera->target = nullptr;
    if (display) display->SetSprite(nullptr);
  }

 private:
  // Runs at the start and again after each change of the screen size. In Scale mode, a screen of
  // 1920×1080 with a factor of 5 gives 384×216 pixels. A factor of 0 counts as 1, and neither side
  // falls below 1 pixel.
  void Init() {
    screenSize = World().Get<engine::RenderSystem>().ScreenSize();
    engine::Vector2 size = targetScreenSize;
    if (mode == PixelScreenMode::Scale) {
      size = screenSize / static_cast<float>(std::max(screenScaleFactor, 1u));
    }
    const int width = std::max(static_cast<int>(size.x), 1);
    const int height = std::max(static_cast<int>(size.y), 1);
    // The assignment destroys the previous texture, so the sprite and the camera must get the new
    // pointer before anything is drawn again.
    renderTexture =
        std::make_unique<engine::Texture>(width, height, engine::Texture::Filter::Sharp);
    const auto bytes = static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
    // Four bytes for each pixel, all 0, so the texture starts out transparent.
    renderTexture->Write(std::vector<std::uint8_t>(bytes));
    sprite.texture = renderTexture.get();
    sprite.pixels = {{0, 0}, {static_cast<float>(width), static_cast<float>(height)}};
    renderCamera->target = renderTexture.get();
    display->SetSprite(&sprite);
    display->Object().SetActive(true);
  }

  engine::Ref<engine::Camera> renderCamera;
  PixelScreenMode mode = PixelScreenMode::Resize;
  engine::Vector2 targetScreenSize{256, 144};
  std::uint32_t screenScaleFactor = 1;
  engine::Ref<engine::Image> display;
  engine::Vector2 screenSize;
  std::unique_ptr<engine::Texture> renderTexture;
  engine::Sprite sprite;
};
ENGINE_CLASS(PixelatedCamera);

// Copies the sprite's part of its texture into a grid. The first row of bytes becomes the top row,
// which has the highest y in a grid: in a 4×3 sprite, index 0 goes to (0, 2) and index 5 to (1,
// 1). If nothing could be read, the grid stays transparent.
PixelGrid ReadPixels(const engine::Sprite& sprite) {
  const int width = static_cast<int>(sprite.pixels.Size().x);
  const int height = static_cast<int>(sprite.pixels.Size().y);
  sprite.texture->Show();  // loads the texture's pixels if needed
  const auto bytes = sprite.texture->Read(static_cast<int>(sprite.pixels.min.x),
                                          static_cast<int>(sprite.pixels.min.y), width, height);
  PixelGrid grid(width, height);
  if (bytes.empty()) return grid;
  for (std::size_t i = 0; i < grid.pixels.size(); ++i) {
    const std::uint8_t* from = &bytes[i * 4];
    const int x = static_cast<int>(i) % width;
    grid.Set(x, height - 1 - static_cast<int>(i) / width, {from[0], from[1], from[2], from[3]});
  }
  return grid;
}

// Shows the object's sprite rotated. The object itself isn't rotated.
class PixelRotate : public engine::Component {
 public:
  // Draws the sprite at this angle into the existing texture. Works only after Awake has created
  // rotation and spriteTexture. The rows are written from the top down, the reverse of the grid's
  // order.
  void SetRotate(float degrees) {
    angle = degrees;
    const PixelGrid turned = rotation->Rotate(degrees);
    std::vector<std::uint8_t> bytes;
    for (int y = turned.height; y-- > 0;) {
      for (int x = 0; x < turned.width; ++x) {
        const Pixel pixel = turned.At(x, y);
        bytes.insert(bytes.end(), {pixel.r, pixel.g, pixel.b, pixel.a});
      }
    }
    spriteTexture->Write(bytes);
  }
  // Rotates the sprite, and returns by how much the caller has to move the object so that the pixel
  // at `pivot` stays where it is.
  engine::Vector2 SetRotate(float degrees, engine::Vector2 pivot) {
    SetRotate(degrees);
    return rotation->GetOffset(degrees, pivot) / sprite.pixelsPerUnit;
  }
  float Angle() const { return angle; }

  static void Describe(engine::Description<PixelRotate>& d) {
    d.Property("Angle", &PixelRotate::Angle, &PixelRotate::SetAngle)
        .Method("SetRotate", &PixelRotate::SetAngle);
  }

 protected:
  // Reads the original sprite before SetSprite puts the new one in its place. The texture is a
  // square of rotation's Size, so it can serve for every angle. The last call draws the angle that
  // may have been set earlier.
  void Awake() override {
    auto& spriteRenderer = RequireComponent<engine::SpriteRenderer>(*this);
    const engine::Sprite& original = *spriteRenderer.Sprite();
    rotation.emplace(ReadPixels(original));
    const auto size = static_cast<float>(rotation->Size());
    spriteTexture = std::make_unique<engine::Texture>(rotation->Size(), rotation->Size(),
                                                      engine::Texture::Filter::Sharp);
    sprite.texture = spriteTexture.get();
    sprite.pixels = {{0, 0}, {size, size}};
    sprite.pivot = {size / 2, size / 2};
    sprite.pixelsPerUnit = original.pixelsPerUnit;
    spriteRenderer.SetSprite(&sprite);
    SetRotate(angle);
  }

 private:
  // Before Awake there is nothing to draw on, so the angle is only stored, and Awake applies it.
  void SetAngle(float degrees) {
    angle = degrees;
    if (rotation) SetRotate(degrees);
  }

  float angle = 0;
  std::optional<PixelRotation> rotation;
  std::unique_ptr<engine::Texture> spriteTexture;
  engine::Sprite sprite;
};
ENGINE_CLASS(PixelRotate);

}  // namespace
}  // namespace game
