/*
 * Keeps the editor's layers and what stands on them. LayerManager creates layers from a template,
 * and a layer creates its tilemap and decoration map as its own children on first request.
 * Decorationmap snaps each position to the grid before it clears the place and puts the new
 * decoration there.
 */
#include "game/devtools/editor/Layers.h"

#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Numbers.h"

namespace game::LocationEditor {

ENGINE_CLASS(Decorationmap);
ENGINE_CLASS(Layer);
ENGINE_CLASS(LayerManager);

namespace {

constexpr float grid = 16;

engine::Vector2 Snapped(engine::Vector2 position) {
  return {static_cast<float>(RoundTo(grid, position.x)),
          static_cast<float>(RoundTo(grid, position.y))};
}

}  // namespace

engine::Ref<Decoration> Decorationmap::SetDecoration(engine::TemplateOf<Decoration> decoration,
                                                     engine::Vector2 position) {
  const engine::Vector2 place = Snapped(position);
  // Clear the place before the null check: this is what lets a null template work as an eraser.
  DestroyIfExists(place);
  if (!decoration) return {};
  Decoration& placed = decoration.CreateAt(place, &Object());
  // Switch off the info triggers of the placed decoration, including those in its children.
  for (auto* note : placed.Object().GetAllInChildren<InfoTrigger>()) note->SetEnabled(false);
  return decorations.emplace_back(&placed);
}

void Decorationmap::DestroyIfExists(engine::Vector2 position) {
  std::erase_if(decorations, [position](const engine::Ref<Decoration>& each) {
    if (!each) return true;  // destroyed when the command that placed it was undone
    constexpr float samePlace = 1e-10f;
    // The squared distance is compared, so places count as the same when they are less than
    // 0.00001 apart. Pass a position on the grid: (30, 16) doesn't find a decoration at (32, 16).
    if ((each->Object().Position() - position).LengthSquared() >= samePlace) return false;
    each->Object().Destroy();
    return true;
  });
}

engine::Tilemap& Layer::GetTilemap() {
  if (!tilemap) tilemap = &tilemapTemplate.CreateAt(Object().Position(), &Object());
  return *tilemap;
}

Decorationmap& Layer::GetDecorationmap() {
  if (!decorationmap) {
    engine::SceneObject& object = Object().Scene().Create("Decorationmap", &Object());
    decorationmap = &object.Add<Decorationmap>();
  }
  return *decorationmap;
}

void Layer::Describe(engine::Description<Layer>& d) {
  d.Needed("tilemapTemplate", &Layer::tilemapTemplate);
}

void LayerManager::AddLayer(const std::string& name) {
  for (const auto& layer : layers) {
    if (layer->Name() == name) return;
  }
  Layer& layer = layerTemplate.CreateAt(Object().Position(), &Object());
  layer.Initialize(name);
  layers.emplace_back(&layer);
}

void LayerManager::Describe(engine::Description<LayerManager>& d) {
  d.Needed("layerTemplate", &LayerManager::layerTemplate);
}

}  // namespace game::LocationEditor
