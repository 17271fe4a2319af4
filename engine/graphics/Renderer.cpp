/*
 * Connects renderers with the RenderSystem: enabling adds one to its vector and disabling removes
 * it. The nearest sorting group is looked up when a renderer is enabled or its parents change, and
 * again for the renderers below a group when that group is enabled. A material stays shared until
 * OwnMaterial puts a private copy in its place.
 */
#include "engine/graphics/Renderer.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(SortingGroup);

namespace {

int groups = 0;

}  // namespace

// Counts from 1, since 0 in the sort key stands for a renderer without a group.
SortingGroup::SortingGroup() : number(++groups) {}

void SortingGroup::Describe(Description<SortingGroup>& description) {
  description.Field("sortingLayer", &SortingGroup::sortingLayer)
      .Field("sortingOrder", &SortingGroup::sortingOrder);
}

void SortingGroup::OnEnable() {
  for (Renderer* renderer : Object().GetAllInChildren<Renderer>(true)) renderer->OnParentChanged();
}

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

void Renderer::Describe(Description<Renderer>& description) {
  description.Property("sortingLayer", &Renderer::SortingLayer, &Renderer::SetSortingLayer)
      .Field("sortingOrder", &Renderer::sortingOrder)
      .Field("material", &Renderer::material)
      .Method("SetMaterial", &Renderer::SetMaterial);
}

void Renderer::SetSortingLayer(const std::string& name) {
  sortingLayer = name;
  layerIndex = -1;
}

engine::Material& Renderer::OwnMaterial() {
  if (!ownMaterial) ownMaterial = std::make_unique<engine::Material>();
  // If another material was set since the last call, its values overwrite the earlier copy. The
  // copy is the same object each time, so references returned before stay valid but show the new
  // values.
  if (material != ownMaterial.get()) {
    *ownMaterial = material ? *material : engine::Material();
    material = ownMaterial.get();
  }
  return *ownMaterial;
}

void Renderer::OnEnable() {
  OnParentChanged();
  World().Get<RenderSystem>().renderers.push_back(this);
}

void Renderer::OnDisable() {
  std::erase(World().Get<RenderSystem>().renderers, this);
  // OnInvisible isn't called for a renderer that is disabled while it is in view. But OnVisible is
  // called when it is enabled again.
  visible = false;
}

void Renderer::OnParentChanged() { group = Object().GetInParents<SortingGroup>(); }

Transform2D Renderer::DrawnTransform() const {
  Transform2D place = Object().WorldTransform();
  // Only the position is shifted between steps; rotation and scale stay as they are.
  place.origin += Object().InterpolationOffset();
  return place;
}

}  // namespace engine
