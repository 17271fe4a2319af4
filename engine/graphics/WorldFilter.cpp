/*
 * Provides a texture as large as the screen, and a draw list that shows it as one quad with the
 * filter's own material. Call Target before Paint, which takes its size from that texture. Enabled
 * filters stand in the RenderSystem's vector, where the one enabled last counts.
 */
#include "engine/graphics/WorldFilter.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(WorldFilter);

void WorldFilter::Describe(Description<WorldFilter>& description) {
  description.Property("material", &WorldFilter::Material, &WorldFilter::SetMaterial)
      .Field("focus", &WorldFilter::focus);
}

void WorldFilter::OnEnable() { World().Get<RenderSystem>().filters.push_back(this); }

// Ends the filter and frees its texture, which is as large as the screen.
void WorldFilter::OnDisable() {
  std::erase(World().Get<RenderSystem>().filters, this);
  picture.reset();
}

Texture& WorldFilter::Target(Vector2 screenSize) {
  const auto width = static_cast<int>(screenSize.x), height = static_cast<int>(screenSize.y);
  // A new size replaces the texture, which ends references from earlier calls.
  if (!picture || picture->Width() != width || picture->Height() != height) {
    picture = std::make_unique<Texture>(width, height);
    const auto bytes = static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
    // Writing zeros gives the texture its handle and storage; it begins transparent.
    picture->Write(std::vector<std::uint8_t>(bytes));
  }
  return *picture;
}

Color WorldFilter::FocusOnPicture() const {
  const Camera* camera = Camera::Main();
  if (!camera) return {0.5f, 0.5f, 0, 0};
  const Rect view = camera->View();
  const Vector2 middle = focus ? focus->DrawnPosition() : view.Center();
  // World y goes up but image y goes down, so y is measured from the view's upper edge. For a view
  // from (0, 0) to (16, 8) and a focus at (4, 6), the result is (0.25, 0.25, 0, -1).
  return {(middle.x - view.min.x) / view.Width(), (view.max.y - middle.y) / view.Height(),
          view.min.x / view.Height(), -view.max.y / view.Height()};
}

const DrawList& WorldFilter::Paint() {
  own.colors["_Focus"] = FocusOnPicture();
  const Vector2 size(static_cast<float>(picture->Width()), static_cast<float>(picture->Height()));
  // The lower corners get texture coordinate 1, since the texture's last row is at the bottom.
  const Vertex corners[] = {
      {{0, 0}, {0, 1}}, {{size.x, 0}, {1, 1}}, {size, {1, 0}}, {{0, size.y}, {0, 0}}};
  list.Clear();
  list.AddQuad(picture.get(), &own, corners);
  return list;
}

}  // namespace engine
