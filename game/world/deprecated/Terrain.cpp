/*
 * Builds the surface line of the ground column by column: a terrain appends its cells to the
 * TilesData it is given and continues from the last cell there.
 */
#include "game/world/deprecated/Terrain.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"

namespace game {

ENGINE_CLASS(Terrain);
ENGINE_CLASS(Slope);

void TilesData::AddTile(engine::Cell offset) {
  // An empty line counts as ending at (0, 0), so a slope with rise 1 and length 3 starts with (1,
  // 1) and ends with (3, 3).
  const engine::Cell last = positions.empty() ? engine::Cell{} : positions.back();
  positions.push_back(last + engine::Cell{1, 0} + offset);
}

int Terrain::RollLength() const { return engine::SharedRandom().Range(MinLength, MaxLength + 1); }

void Terrain::Describe(engine::Description<Terrain>& d) {
  d.Field("MinLength", &Terrain::MinLength)
      .Field("MaxLength", &Terrain::MaxLength)
      .Field("Weight", &Terrain::weight);
}

void Slope::FillTilesData(TilesData& tiles) const {
  for (int left = RollLength(); left > 0; --left) tiles.AddTile({0, rise});
}

void Slope::Describe(engine::Description<Slope>& d) {
  d.Base<Terrain>().Field("rise", &Slope::rise);
}

}  // namespace game
