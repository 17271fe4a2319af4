// Tiles that choose their sprites by their neighbours. A level designer can paint ground cell by
// cell, and edges and corners appear by themselves.
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/graphics/tiles/Tile.h"
#include "game/characters/looks/CharacterSounds.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/scenery/SoundTiles.h"

namespace game {

// The position of a cell in a filled area. The last four are inner corners: all eight neighbours
// are filled except the one in that corner.
ENGINE_ENUM(TilePosition, int, UpperLeft, UpperCenter, UpperRight, Left, Center, Right, LowerLeft,
            LowerCenter, LowerRight, UpperLeftCorner, UpperRightCorner, LowerLeftCorner,
            LowerRightCorner);

// Base class of tiles whose sprite depends on the neighbouring cells.
class JoiningTile : public engine::Tile {
 public:
  void Fill(const engine::Tilemap& map, engine::Cell cell, engine::TileData& data) const override;

 protected:
  // Whether this neighbouring cell counts as filled.
  virtual bool HasTile(const engine::Tilemap& map, engine::Cell cell) const = 0;
  virtual engine::Ref<engine::Sprite> ChooseSprite(const engine::Tilemap& map,
                                                   engine::Cell cell) const = 0;
};

// A list of sprites for each TilePosition. At a position with an empty list, the tile is invisible.
template <class Picture>
class PicturesByPosition {
 public:
  engine::Ref<engine::Sprite> GetSprite(TilePosition position) const;

  static void Describe(engine::Description<PicturesByPosition>& d);

 private:
  using Pictures = std::vector<Picture>;

  Pictures UpperLeft, UpperCenter, UpperRight, Left, Center, Right, LowerLeft, LowerCenter,
      LowerRight, UpperLeftCorner, UpperRightCorner, LowerLeftCorner, LowerRightCorner;

  static constexpr std::array members{
      &PicturesByPosition::UpperLeft,        &PicturesByPosition::UpperCenter,
      &PicturesByPosition::UpperRight,       &PicturesByPosition::Left,
      &PicturesByPosition::Center,           &PicturesByPosition::Right,
      &PicturesByPosition::LowerLeft,        &PicturesByPosition::LowerCenter,
      &PicturesByPosition::LowerRight,       &PicturesByPosition::UpperLeftCorner,
      &PicturesByPosition::UpperRightCorner, &PicturesByPosition::LowerLeftCorner,
      &PicturesByPosition::LowerRightCorner};
};
// In TileSprites, all sprites of a list have the same chance. In TileSpritesWeight, sprites with a
// higher weight are chosen more often.
using TileSprites = PicturesByPosition<engine::Ref<engine::Sprite>>;
using TileSpritesWeight = PicturesByPosition<Weightable<engine::Ref<engine::Sprite>>>;

class TileGroup : public engine::Asset {
 public:
  const std::vector<engine::Ref<engine::Tile>>& Elements() const { return tiles; }

  static void Describe(engine::Description<TileGroup>& d);

 private:
  std::vector<engine::Ref<engine::Tile>> tiles;
};

// A tile with thirteen lists of sprites, one for each TilePosition.
template <class Sprites>
class AutoTileBase : public JoiningTile, public ISoundTile {
 public:
  engine::Ref<engine::AudioClip> TryGetAudioClip() const override;

  static void Describe(engine::Description<AutoTileBase>& d);

 protected:
  bool HasTile(const engine::Tilemap& map, engine::Cell cell) const override;
  engine::Ref<engine::Sprite> ChooseSprite(const engine::Tilemap& map,
                                           engine::Cell cell) const override;

 private:
  std::vector<engine::Ref<engine::Tile>> tilesStackWith;
  engine::Ref<TileGroup> tilesStackGroup;
  Sprites tileSprites;
  std::vector<engine::Ref<engine::AudioClip>> walkSounds;
};
using AutoTile = AutoTileBase<TileSprites>;
using AutoTileRandomWeight = AutoTileBase<TileSpritesWeight>;

// A wall in the background, which characters walk past.
class WallTile : public JoiningTile {
 public:
  WallTile() { shape = {}; }

  static void Describe(engine::Description<WallTile>& d);

 protected:
  bool HasTile(const engine::Tilemap& map, engine::Cell cell) const override;
  engine::Ref<engine::Sprite> ChooseSprite(const engine::Tilemap& map,
                                           engine::Cell cell) const override;

 private:
  std::vector<Weightable<engine::Ref<engine::Sprite>>> TileWallSprites;
};

// A tile that is invisible except in the location editor.
class InvisibleTile : public GroundTile {
 public:
  void Hide() { color.a = 0; }
  void Show() { color.a = 1; }

  static void Describe(engine::Description<InvisibleTile>& d);
};

}  // namespace game
