// What is saved of an item: the id of its asset, and only what can change on it. The rest comes
// back from the asset. Members keep their names and their order.
#pragma once

#include <string>
#include <string_view>

namespace engine {
class ClassInfo;
template <class T>
class Description;
}  // namespace engine

namespace game {

class ItemInstance;

class IItemData {
 public:
  virtual ~IItemData() = default;
  // Of the item's asset.
  virtual const std::string& Id() const = 0;
  // Of the record's own class: engine::InfoOf<ThisClass>().
  virtual const engine::ClassInfo& Info() const = 0;
};

std::string ToJson(const IItemData& data);
// False, and nothing changed, when the text is no JSON.
bool FromJson(std::string_view text, IItemData& data);

// What all records begin with.
struct ItemDataId : IItemData {
  std::string baseItemId;

  ItemDataId() = default;
  explicit ItemDataId(const ItemInstance& item);
  const std::string& Id() const override { return baseItemId; }
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<ItemDataId>& d);
};

struct DefaultData : ItemDataId {
  bool locked = false;
  int b = 0;  // bound, unless it is 0

  DefaultData() = default;
  explicit DefaultData(const ItemInstance& item);
  bool Bound() const { return b != 0; }
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<DefaultData>& d);
};

// A stack for which it isn't remembered whether it was bound.
struct LockableStackData : ItemDataId {
  bool locked = false;
  int amount = 0;

  LockableStackData() = default;
  explicit LockableStackData(const ItemInstance& item);
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<LockableStackData>& d);
};

struct DefaultStackableData : ItemDataId {
  int amount = 0;
  bool locked = false;
  int b = 0;  // bound, unless it is 0

  DefaultStackableData() = default;
  explicit DefaultStackableData(const ItemInstance& item);
  bool Bound() const { return b != 0; }
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<DefaultStackableData>& d);
};

}  // namespace game
