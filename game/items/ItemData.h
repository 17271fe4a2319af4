// The records in which items are saved. A record holds the id of the item's asset and the state
// that can change. All other values come from the asset. Fields keep their names and their order,
// because existing save files have them.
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
  // The id of the item's asset.
  virtual const std::string& Id() const = 0;
  // Describes the class of this record: each subclass returns engine::InfoOf<ThisClass>().
  virtual const engine::ClassInfo& Info() const = 0;
};

std::string ToJson(const IItemData& data);
// Returns false and changes nothing when the text isn't valid JSON.
bool FromJson(std::string_view text, IItemData& data);

// Base of all records. Holds the id of the item's asset.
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
  int b = 0;  // whether the item is bound: 0 or 1

  DefaultData() = default;
  explicit DefaultData(const ItemInstance& item);
  bool Bound() const { return b != 0; }
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<DefaultData>& d);
};

// For stacks that don't save whether they are bound.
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
  int b = 0;  // whether the stack is bound: 0 or 1

  DefaultStackableData() = default;
  explicit DefaultStackableData(const ItemInstance& item);
  bool Bound() const { return b != 0; }
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<DefaultStackableData>& d);
};

}  // namespace game
