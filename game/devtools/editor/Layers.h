// The layers of the editor, each with its own tiles and decorations.
#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/world/scenery/Decorations.h"

namespace game::LocationEditor {

// Holds the decorations of a layer. They stand on a grid of 16 world units, at most one at each
// point.
class Decorationmap : public engine::Component {
 public:
  // Puts a new decoration at this position, and removes the one that stands there. If decoration is
  // null, only removes the old one, and returns null.
  engine::Ref<Decoration> SetDecoration(engine::TemplateOf<Decoration> decoration,
                                        engine::Vector2 position);
  void DestroyIfExists(engine::Vector2 position);

  static void Describe(engine::Description<Decorationmap>&) {}

 private:
  std::vector<engine::Ref<Decoration>> decorations;
};

class Layer : public engine::Component {
 public:
  void Initialize(const std::string& name) { Object().name = name; }
  const std::string& Name() const { return Object().name; }
  // The tilemap and the decoration map are created when they are first needed.
  engine::Tilemap& GetTilemap();
  Decorationmap& GetDecorationmap();

  static void Describe(engine::Description<Layer>& d);

 private:
  engine::TemplateOf<engine::Tilemap> tilemapTemplate;
  engine::Ref<engine::Tilemap> tilemap;
  engine::Ref<Decorationmap> decorationmap;
};

class LayerManager : public engine::Component {
 public:
  // Does nothing if a layer of that name exists.
  void AddLayer(const std::string& name);
  const std::vector<engine::Ref<Layer>>& Layers() const { return layers; }

  static void Describe(engine::Description<LayerManager>& d);

 private:
  engine::TemplateOf<Layer> layerTemplate;
  std::vector<engine::Ref<Layer>> layers;
};

}  // namespace game::LocationEditor
