/*
 * Chooses the picture that a tile shows in its cell. Fill leaves the choice to the virtual
 * ChooseSprite. In an AutoTileBase, this asks HasTile about the neighbours, PositionAmong turns
 * the answers into a TilePosition, and AnyOf picks from the list for that position. A WallTile
 * takes a shorter path and picks from its single list.
 */
#include "game/world/tiles/AutoTiles.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/sound/AudioClip.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(TileGroup);
ENGINE_CLASS(AutoTile);
ENGINE_CLASS(AutoTileRandomWeight);
ENGINE_CLASS(WallTile);
ENGINE_CLASS(InvisibleTile);

namespace {

using Sprite = engine::Ref<engine::Sprite>;

template <class T>
engine::Ref<T> AnyOf(const std::vector<engine::Ref<T>>& list) {
  // The empty list is caught before GetRandomElement needs an element. Callers get null for it: no
  // sprite at this position, or no sound.
  return list.empty() ? nullptr : GetRandomElement(list);
}
Sprite AnyOf(const std::vector<Weightable<Sprite>>& list) {
  const auto* chosen = Choose(list);
  return chosen ? chosen->Element() : nullptr;
}

// Returns the position of a cell in a filled area. has(x, y) says whether there is a tile in the
// neighbouring cell with this offset.
template <class Has>
TilePosition PositionAmong(const Has& has) {
  using enum TilePosition;
  const bool up = has(0, 1), down = has(0, -1), left = has(-1, 0), right = has(1, 0);
  // Exactly three filled sides make an edge, and exactly two adjacent ones an outer corner: with
  // only right and down filled, the cell is UpperLeft.
  if (left && right && down && !up) return UpperCenter;
  if (up && right && down && !left) return Left;
  if (up && left && down && !right) return Right;
  if (up && left && right && !down) return LowerCenter;
  if (right && down && !up && !left) return UpperLeft;
  if (left && down && !up && !right) return UpperRight;
  if (up && right && !left && !down) return LowerLeft;
  if (up && left && !right && !down) return LowerRight;
  // By now, two adjacent filled sides mean that all four are filled, since the cases above have
  // returned for the rest. These checks rely on that and must stay last. If several diagonals are
  // empty, the first check wins. A lone cell, or one in a straight strip one cell wide, falls
  // through to Center.
  if (up && left && !has(-1, 1)) return UpperLeftCorner;
  if (up && right && !has(1, 1)) return UpperRightCorner;
  if (left && down && !has(-1, -1)) return LowerLeftCorner;
  if (right && down && !has(1, -1)) return LowerRightCorner;
  return Center;
}

}  // namespace

void JoiningTile::Fill(const engine::Tilemap& map, engine::Cell cell,
                       engine::TileData& data) const {
  data.shape = shape;
  data.sprite = ChooseSprite(map, cell);
}

template <class Picture>
Sprite PicturesByPosition<Picture>::GetSprite(TilePosition position) const {
  // The value of the position is the index, so "members" must keep the order of the enum. A new
  // position has to be added at the same place in both.
  return AnyOf(this->*members[static_cast<std::size_t>(position)]);
}

template <class Picture>
void PicturesByPosition<Picture>::Describe(engine::Description<PicturesByPosition>& d) {
  for (const auto& [position, name] : engine::NamesOf<TilePosition>()) {
    d.Field(name, members[static_cast<std::size_t>(position)]);
  }
}

void TileGroup::Describe(engine::Description<TileGroup>& d) { d.Field("tiles", &TileGroup::tiles); }

template <class Sprites>
bool AutoTileBase<Sprites>::HasTile(const engine::Tilemap& map, engine::Cell cell) const {
  const engine::Ref<engine::Tile> tile = map.TileAt(cell);
  if (!tile) return false;
  // Joining can be one-sided: only the lists of this tile count here. For two kinds of tiles to
  // join each other, both must name the other one.
  return tile == this || Contains(tilesStackWith, tile) ||
         (tilesStackGroup && Contains(tilesStackGroup->Elements(), tile));
}

template <class Sprites>
Sprite AutoTileBase<Sprites>::ChooseSprite(const engine::Tilemap& map, engine::Cell cell) const {
  return tileSprites.GetSprite(PositionAmong([&](int x, int y) {
    return HasTile(map, cell + engine::Cell{x, y});
  }));
}

template <class Sprites>
engine::Ref<engine::AudioClip> AutoTileBase<Sprites>::TryGetAudioClip() const {
  return AnyOf(walkSounds);
}

template <class Sprites>
void AutoTileBase<Sprites>::Describe(engine::Description<AutoTileBase>& d) {
  d.template Base<engine::Tile>()
      .Field("tilesStackWith", &AutoTileBase::tilesStackWith)
      .Field("tilesStackGroup", &AutoTileBase::tilesStackGroup)
      .Field("tileSprites", &AutoTileBase::tileSprites)
      .Field("walkSounds", &AutoTileBase::walkSounds);
}

bool WallTile::HasTile(const engine::Tilemap& map, engine::Cell cell) const {
  return bool(map.TileAt(cell));
}

// The neighbours play no part in this choice, only the weights do.
Sprite WallTile::ChooseSprite(const engine::Tilemap&, engine::Cell) const {
  return AnyOf(TileWallSprites);
}

void WallTile::Describe(engine::Description<WallTile>& d) {
  d.Base<engine::Tile>().Field("TileWallSprites", &WallTile::TileWallSprites);
}

void InvisibleTile::Describe(engine::Description<InvisibleTile>& d) {
  // Hide is registered to run after reading, so its opacity of 0 replaces one that was set while
  // reading.
  d.Base<GroundTile>().AfterReading(&InvisibleTile::Hide);
}

}  // namespace game
