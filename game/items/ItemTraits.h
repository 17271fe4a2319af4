// What some items can do beyond being items; some of their assets can, too. Whoever wants to know
// asks with dynamic_cast.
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

// Several of these lie in one slot. There is no upper limit but that of the number.
class IStackable : public IHasAmount {
 public:
  // 0 or less destroys the item.
  virtual void SetAmount(int value) = 0;
  virtual bool CanStackWith(const Item& other) const = 0;

  void AddAmount(int more);
  // As many as there are of the other, which its owner then lets go. If either was locked, all are.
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

// Only some classes may use it.
class IHasClassLimitations {
 public:
  virtual ~IHasClassLimitations() = default;
  virtual bool CanUse(Class characterClass) const = 0;
};

// Not everybody may use it now: the class, the level.
class IHasLimitation {
 public:
  virtual ~IHasLimitation() = default;
  virtual bool CanUse(const Character& character) const = 0;
};

class IMeltable {
 public:
  virtual ~IMeltable() = default;
  // Empty when melting gives nothing.
  virtual ItemAssetInfo GetMeltResource() const = 0;
};

// Offered to the player as buttons.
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

// Consumed by the player the moment it would go into a container, such as a heap of gold.
class IAutoConsumable : public IConsumable {};

// By which items are grouped.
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
