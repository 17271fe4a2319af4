/*
 * Chooses the sprite of a tile from the cells around it, so that neighbouring tiles look joined.
 * ChooseSprite goes through the variants in order, and Fits compares the eight requirements of a
 * variant with the map. HasTile decides for each of those cells whether it counts as filled.
 * Nothing is remembered between calls: the result depends on the map, the authored lists and a
 * random pick among the sprites of the chosen variant.
 */
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/sound/AudioClip.h"
#include "game/foundation/collections/Lists.h"
#include "game/world/tiles/AutoTiles.h"

namespace game {

// What a tile requires of a neighbouring cell. Nothing can fulfill OtherTile, so a tile with this
// requirement never fits.
ENGINE_ENUM(TileRequirement, int, None, Empty, Filled, OtherTile);

// What a tile sprite requires of the eight cells around it.
class TileRequirments : public engine::Asset {
 public:
  TileRequirement UpperLeft{}, UpperCenter{}, UpperRight{}, Right{}, Left{}, LowerLeft{},
      LowerCenter{}, LowerRight{};

  static void Describe(engine::Description<TileRequirments>& d);
};

// A tile with any number of variants, each with its own requirements. Shows the first variant that
// fits.
class AutoTileV2 : public JoiningTile, public ISoundTile {
 public:
  engine::Ref<engine::AudioClip> TryGetAudioClip() const override;

  static void Describe(engine::Description<AutoTileV2>& d);

 protected:
  // Tells whether a neighbouring cell counts as filled for this tile. An empty cell never does,
  // not even with stackWithEverything.
  bool HasTile(const engine::Tilemap& map, engine::Cell cell) const override;
  engine::Ref<engine::Sprite> ChooseSprite(const engine::Tilemap& map,
                                           engine::Cell cell) const override;

 private:
  // The requirement must be set, because ChooseSprite dereferences it without a check. The sprites
  // may be empty.
  struct TileVariant {
    engine::Ref<TileRequirments> requirement;
    std::vector<engine::Ref<engine::Sprite>> sprites;

    static void Describe(engine::Description<TileVariant>& d);
  };
  bool Fits(const TileRequirments& wanted, const engine::Tilemap& map, engine::Cell cell) const;

  // Works in one direction: a tile listed here counts as filled for this tile, but that tile
  // judges its own neighbours by its own rules.
  std::vector<engine::Ref<engine::Tile>> StackWith;
  std::vector<TileVariant> Variants;
  bool stackWithEverything = false;
  std::vector<engine::Ref<engine::AudioClip>> walkSounds;
};

ENGINE_CLASS(TileRequirments);
ENGINE_CLASS(AutoTileV2);

void TileRequirments::Describe(engine::Description<TileRequirments>& d) {
  d.Field("UpperLeft", &TileRequirments::UpperLeft)
      .Field("UpperCenter", &TileRequirments::UpperCenter)
      .Field("UpperRight", &TileRequirments::UpperRight)
      .Field("Right", &TileRequirments::Right)
      .Field("Left", &TileRequirments::Left)
      .Field("LowerLeft", &TileRequirments::LowerLeft)
      .Field("LowerCenter", &TileRequirments::LowerCenter)
      .Field("LowerRight", &TileRequirments::LowerRight);
}

bool AutoTileV2::HasTile(const engine::Tilemap& map, engine::Cell cell) const {
  const engine::Ref<engine::Tile> tile = map.TileAt(cell);
  return tile && (tile == this || stackWithEverything || Contains(StackWith, tile));
}

bool AutoTileV2::Fits(const TileRequirments& wanted, const engine::Tilemap& map,
                      engine::Cell cell) const {
  // x and y are offsets from the tile's own cell, and y grows upwards, so UpperLeft is (-1, 1).
  // Example: if the cell above holds a tile that HasTile accepts, Filled and None pass there,
  // while Empty and OtherTile fail. A foreign tile that isn't accepted counts as Empty.
  auto fits = [&](TileRequirement requirement, int x, int y) {
    const bool filled = HasTile(map, cell + engine::Cell{x, y});
    return requirement == TileRequirement::None ||
           requirement == (filled ? TileRequirement::Filled : TileRequirement::Empty);
  };
  return fits(wanted.UpperLeft, -1, 1) && fits(wanted.UpperCenter, 0, 1) &&
         fits(wanted.UpperRight, 1, 1) && fits(wanted.Left, -1, 0) && fits(wanted.Right, 1, 0) &&
         fits(wanted.LowerLeft, -1, -1) && fits(wanted.LowerCenter, 0, -1) &&
         fits(wanted.LowerRight, 1, -1);
}

engine::Ref<engine::Sprite> AutoTileV2::ChooseSprite(const engine::Tilemap& map,
                                                     engine::Cell cell) const {
  // The order of the variants matters. One whose requirements are all None fits everywhere and
  // hides those after it, so it belongs at the end as a fallback.
  for (const TileVariant& variant : Variants) {
    if (Fits(*variant.requirement, map, cell)) {
      // A fitting variant without sprites ends the search with null; later variants aren't tried.
      return variant.sprites.empty() ? nullptr : GetRandomElement(variant.sprites);
    }
  }
  return nullptr;
}

engine::Ref<engine::AudioClip> AutoTileV2::TryGetAudioClip() const {
  // Picks anew on each call, so repeated steps on one tile can sound different.
  return walkSounds.empty() ? nullptr : GetRandomElement(walkSounds);
}

void AutoTileV2::TileVariant::Describe(engine::Description<TileVariant>& d) {
  d.Needed("requirement", &TileVariant::requirement).Field("sprites", &TileVariant::sprites);
}

void AutoTileV2::Describe(engine::Description<AutoTileV2>& d) {
  d.Base<engine::Tile>()
      .Field("StackWith", &AutoTileV2::StackWith)
      .Field("Variants", &AutoTileV2::Variants)
      .Field("stackWithEverything", &AutoTileV2::stackWithEverything)
      .Field("walkSounds", &AutoTileV2::walkSounds);
}

}  // namespace game
