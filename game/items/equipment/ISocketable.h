#pragma once

namespace game {

class EquipmentType;

// An item that can be put into a socket: a gem or a rune.
class ISocketable {
 public:
  virtual ~ISocketable() = default;
  virtual bool SupportsEquipmentType(const EquipmentType& type) const = 0;
};

}  // namespace game
