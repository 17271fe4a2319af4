#pragma once

#include <optional>
#include <vector>

#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"

namespace game {

class Character;
class SpriteAfterImage;
enum class PhysicalLayer : int;

// Temporary changes that a skill makes to its owner's body. GiveBack undoes all of them, even if
// the owner has died meanwhile.
//
//   TakeOver().Movement().Facing().Gravity(30);
class Takeover : public engine::Tracked {
 public:
  void SetOwner(Character& newOwner);

  // Only the skill moves the owner; the controls don't.
  Takeover& Movement();
  // The owner can't turn around.
  Takeover& Facing();
  Takeover& Slippery();
  // A running owner stops as soon as it touches the ground.
  Takeover& Sticky();
  Takeover& Gravity(float scale);
  Takeover& Drag(float drag);
  Takeover& Layer(PhysicalLayer layer);
  Takeover& Modifiers(std::vector<StatModifier> added);
  // Stuns and other effects that take away control have no effect on the owner.
  Takeover& ControlImmunity();
  // Leaves fading copies of the owner's picture behind, if the owner has a SpriteAfterImage.
  Takeover& AfterImage();

  void GiveBack();

 private:
  engine::Ref<Character> owner;
  std::vector<StatModifier> modifiers;
  engine::Ref<SpriteAfterImage> afterImage;
  bool hasMaterial = false;
  bool hasDrag = false;
  bool hasLayer = false;
};

}  // namespace game
