#pragma once

#include <optional>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/scenery/Decorations.h"

namespace engine {
class Tile;
class Tilemap;
}  // namespace engine

namespace game {

ENGINE_ENUM(TerrainTypes, int, Plato, Cliff, Pit);

// Generates a random landscape from left to right: level ground, cliffs and pits, bridges over the
// wide pits, and decorations.
class MapGenerator : public engine::Component {
 public:
  void Generate();
  // Digs caves into the existing ground.
  void GenerateCaves();

  static void Describe(engine::Description<MapGenerator>& d);

 private:
  struct TerrainStruct {
    TerrainTypes TerrainType = TerrainTypes::Plato;
    // The higher the chance, compared with the other kinds of terrain, the more often this kind is
    // chosen.
    int Chance = 0;
    int Width = 0;

    static void Describe(engine::Description<TerrainStruct>& d);
  };
  // The tile for all ground between two heights. Both heights are included.
  struct TileBlock {
    engine::Ref<engine::Tile> TileBase;
    int SpawnMinHeight = 0;
    int SpawnMaxHeight = 0;

    static void Describe(engine::Description<TileBlock>& d);
  };

  void SpawnTerrain();
  void GeneratePlato(int length);
  void GenerateCliff(int width);
  void GeneratePit(int gap);
  void SpawnTile();
  void SpawnBridge(engine::Cell start, int length);
  engine::Ref<engine::Tile> GetTileBase(int height) const;
  void PlaceStartPoint();

  void GenerateDecorations();
  bool IsSurface(engine::Cell cell) const;
  std::optional<int> FindStartingY(int x) const;
  void SpawnDecorations(const std::vector<DecorationKind>& kinds, engine::Cell start, int run);
  static const DecorationKind* GetDecorationForRow(const std::vector<DecorationKind>& kinds,
                                                   int run);

  void TryMakeCave(engine::Cell start);

  engine::Ref<engine::Tilemap> Ground;
  engine::Ref<engine::Tilemap> Platforms;
  engine::Ref<engine::SceneObject> DecorationsParent;
  engine::Ref<engine::SceneObject> StartPoint;
  int Width = 10;
  int Height = 10;
  std::vector<TerrainStruct> TerrainStructs;
  std::vector<engine::Ref<engine::Tile>> BridgeTiles;  // left end, middle, right end
  std::vector<TileBlock> TileBlocks;
  float DecorationFrequency = 50;  // percent
  float CaveFrequency = 50;
  std::vector<engine::TemplateOf<Decoration>> Decorations;
  // The column and the height at which the next piece of ground is created.
  engine::Cell SpawnPosition;
};

}  // namespace game
