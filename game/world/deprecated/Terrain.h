// The kinds of ground that a GeneratorV2 puts together, from left to right.
#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/graphics/tiles/Tile.h"

namespace game {

// The surface of the ground that has been generated so far. Each column has one cell.
class TilesData {
 public:
  // Adds a column to the right of the last one. Its surface is offset.y cells higher than that of
  // the last column.
  void AddTile(engine::Cell offset = {});

  const std::vector<engine::Cell>& Positions() const { return positions; }
  int Length() const { return static_cast<int>(positions.size()); }

 private:
  std::vector<engine::Cell> positions;
};

// A kind of ground. The generator chooses kinds with a higher weight more often.
class Terrain : public engine::Asset {
 public:
  float Weight() const { return static_cast<float>(weight); }
  virtual void FillTilesData(TilesData& tiles) const = 0;

  static void Describe(engine::Description<Terrain>& d);

 protected:
  int RollLength() const;

 private:
  int MinLength = 1;
  int MaxLength = 1;
  int weight = 1;
};

// Level ground, or a slope that rises by a number of cells with each column.
class Slope : public Terrain {
 public:
  void FillTilesData(TilesData& tiles) const override;

  static void Describe(engine::Description<Slope>& d);

 private:
  int rise = 0;
};

}  // namespace game
