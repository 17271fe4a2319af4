// Filters for items. Players combine them to choose which items are moved, sold or picked up. The
// choice is saved by the ids of the filters.
#pragma once

#include "engine/object/Ref.h"
#include "game/foundation/DataAssetWithId.h"

namespace game {

class FixedRarity;
class FixedSubrarity;
class Item;
class ItemInstance;
class ObjectType;

class FilterAsset : public DataAssetWithShortId {
 public:
  // Whether the item passes the filter. Always false for null, and for an item that a window or a
  // workbench uses.
  bool Filtrate(const Item* item) const;

 protected:
  virtual bool Passes(const ItemInstance& item) const = 0;
};

class TypeFilterAsset : public FilterAsset {
 public:
  static void Describe(engine::Description<TypeFilterAsset>& d);

 protected:
  bool Passes(const ItemInstance& item) const override;

 private:
  engine::Ref<ObjectType> type;
};

class RarityFilterAsset : public FilterAsset {
 public:
  static void Describe(engine::Description<RarityFilterAsset>& d);

 protected:
  bool Passes(const ItemInstance& item) const override;

 private:
  engine::Ref<FixedRarity> rarity;
};

class SubrarityFilterAsset : public FilterAsset {
 public:
  static void Describe(engine::Description<SubrarityFilterAsset>& d);

 protected:
  bool Passes(const ItemInstance& item) const override;

 private:
  engine::Ref<FixedSubrarity> subrarity;
  bool allOthers = false;
};

class LockedStatusFilter : public FilterAsset {
 public:
  static void Describe(engine::Description<LockedStatusFilter>& d);

 protected:
  bool Passes(const ItemInstance& item) const override;

 private:
  bool status = false;
};

}  // namespace game
