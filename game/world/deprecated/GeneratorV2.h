#pragma once

#include <optional>
#include <vector>

#include "engine/content/Template.h"
#include "engine/graphics/tiles/Tile.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/deprecated/Terrain.h"

namespace engine {
class Tilemap;
}

namespace game {

class Decoration;
struct DecorationKind;

// A horizontal row of ground cells on which decorations can stand.
struct Row {
  engine::Cell StartPosition;
  int Length = 0;
};

// Generates a strip of ground from random kinds of terrain, and puts decorations on its level
// parts. This is a tool for level designers: they start it by hand, and then change the result.
class GeneratorV2 : public engine::Component {
 public:
  void Generate();
  void Clear();

  std::vector<Row> GetRows() const;
  // Returns the row of level ground cells that begins at this cell. Empty if the row would be
  // shorter than two cells.
  std::optional<Row> CheckRow(int x, int y) const;
  void SpawnDecorations(const std::vector<Row>& rowsToFill);
  void SpawnDecoration(const engine::TemplateOf<Decoration>& decoration, engine::Cell cell);

  static void Describe(engine::Description<GeneratorV2>& d);

 private:
  TilesData MakeLine() const;
  void SpawnTiles(const TilesData& line);
  void FillRow(const Row& row, const std::vector<DecorationKind>& kinds);

  int desiredLength = 1000;
  std::vector<engine::Ref<engine::Tile>> tileBases;
  engine::Ref<engine::Tilemap> ground;
  engine::Ref<engine::SceneObject> decorParent;
  std::vector<engine::Ref<Terrain>> terrains;
  std::vector<engine::TemplateOf<Decoration>> decorations;
  std::vector<Row> rows;  // rows found by the last call of Generate
};

}  // namespace game
