#pragma once

#include <optional>
#include <vector>

#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"

namespace game {

class Character;
class SpriteAfterImage;
enum class PhysicalLayer : int;

// Temporary changes that a skill makes to its owner's body. RestoreBody undoes all of them, even if
// the owner has died meanwhile.
//
//   OverrideBody().Movement().Facing().Gravity(30);
class BodyOverride : public engine::Tracked {
 public:
  void SetOwner(Character& newOwner);

  // Only the skill moves the owner; the controls don't.
  BodyOverride& Movement();
  // The owner can't turn around.
  BodyOverride& Facing();
  BodyOverride& Slippery();
  // A running owner stops as soon as it touches the ground.
  BodyOverride& Sticky();
  // The owner walks slower by this many percent.
  BodyOverride& Slowdown(float percent);
  BodyOverride& Gravity(float scale);
  BodyOverride& Drag(float drag);
  BodyOverride& Layer(PhysicalLayer layer);
  BodyOverride& Modifiers(std::vector<StatModifier> added);
  // Stuns and other effects that take away control have no effect on the owner.
  BodyOverride& ControlImmunity();
  // Leaves fading copies of the owner's sprite behind, if the owner has a SpriteAfterImage.
  BodyOverride& AfterImage();

  void RestoreBody();

 private:
  engine::Ref<Character> owner;
  std::vector<StatModifier> modifiers;
  engine::Ref<SpriteAfterImage> afterImage;
  bool hasMaterial = false;
  bool hasDrag = false;
  bool hasSlowdown = false;
  bool hasLayer = false;
};

}  // namespace game
