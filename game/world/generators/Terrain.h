// How a GeneratorV2 shapes the ground, from the left to the right.
#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/picture/tiles/Tile.h"

namespace game {

// The surface so far: a cell for each column.
class TilesData {
 public:
  // One column further to the right, and as much higher as the offset says.
  void AddTile(engine::Cell offset = {});

  const std::vector<engine::Cell>& Positions() const { return positions; }
  int Length() const { return static_cast<int>(positions.size()); }

 private:
  std::vector<engine::Cell> positions;
};

// A kind of ground, the likelier the higher its weight is beside the others'.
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

// Level ground, or a slope that climbs or falls by so many cells in each column.
class Slope : public Terrain {
 public:
  void FillTilesData(TilesData& tiles) const override;

  static void Describe(engine::Description<Slope>& d);

 private:
  int rise = 0;
};

}  // namespace game
