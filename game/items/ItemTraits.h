// Interfaces for abilities that only some items have. Some assets implement them, too. Use
// dynamic_cast to find out whether an item has one of these abilities.
#pragma once

#include <vector>

#include "game/foundation/ActionData.h"

namespace game {

class Character;
class Item;
class Player;
struct ItemAssetInfo;
enum class Class : int;

class IHasAmount {
 public:
  virtual ~IHasAmount() = default;
  virtual int Amount() const = 0;
};

// An item of which many pieces can lie in one slot. The amount is limited only by the range of int.
class IStackable : public IHasAmount {
 public:
  // Destroys the item when the value is 0 or less.
  virtual void SetAmount(int value) = 0;
  virtual bool CanStackWith(const Item& other) const = 0;

  void AddAmount(int more);
  // Adds the amount of the other stack. The caller must then remove the other stack. If one of the
  // two is locked, the result is locked.
  void Join(const IStackable& other);
};

class IHasLevel {
 public:
  virtual ~IHasLevel() = default;
  virtual int Lvl() const = 0;
};

class ILevelSettable {
 public:
  virtual ~ILevelSettable() = default;
  virtual void SetLvl(int lvl) = 0;
};

class ILevelable : public IHasLevel, public ILevelSettable {};

enum class DurableState { Normal, Damaged, AlmostBroken, Broken };

class IHasDurability {
 public:
  virtual ~IHasDurability() = default;
  virtual int AlmostBrokenDurability() const = 0;
  virtual int MaxDurability() const = 0;
  virtual int CurrentDurability() const = 0;

  bool IsBroken() const { return CurrentDurability() <= 0; }
  bool IsAlmostBroken() const;
  bool IsDamaged() const { return CurrentDurability() < MaxDurability(); }
  DurableState GetState() const;
};

// An item that only some character classes can use.
class IHasClassLimitations {
 public:
  virtual ~IHasClassLimitations() = default;
  virtual bool CanUse(Class characterClass) const = 0;
};

// An item that a character can only use under some conditions, for example from a certain level on.
class IHasLimitation {
 public:
  virtual ~IHasLimitation() = default;
  virtual bool CanUse(const Character& character) const = 0;
};

class IMeltable {
 public:
  virtual ~IMeltable() = default;
  // What the player gets for melting the item. Empty when that is nothing.
  virtual ItemAssetInfo GetMeltResource() const = 0;
};

// An item with actions that the user interface offers as buttons.
class IHasActions {
 public:
  virtual ~IHasActions() = default;
  virtual std::vector<ActionData<Player>> GetActionsData() = 0;
};

class IConsumable {
 public:
  virtual ~IConsumable() = default;
  virtual void Consume(Player& consumer) = 0;
};

// An item that is consumed when the player receives it, for example a heap of gold. It never lies
// in a container.
class IAutoConsumable : public IConsumable {};

// The following interfaces only mark groups of items, for example for automatic collecting.
class IResource {
 public:
  virtual ~IResource() = default;
};
class ILootBox {
 public:
  virtual ~ILootBox() = default;
};
class ISkillBook {
 public:
  virtual ~ISkillBook() = default;
};
class IEatable {
 public:
  virtual ~IEatable() = default;
};

}  // namespace game
