#pragma once

#include <optional>
#include <vector>

#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"

namespace game {

class Character;
class SpriteAfterImage;
enum class PhysicalLayer : int;

// What a skill does to its owner's body for a while, and gives back in one call, whatever has
// become of the owner meanwhile:
//
//   TakeOver().Movement().Facing().Gravity(30);
class Takeover : public engine::Tracked {
 public:
  void SetOwner(Character& newOwner);

  // Only the skill moves the body.
  Takeover& Movement();
  // It keeps its facing.
  Takeover& Facing();
  Takeover& Slippery();
  // Whoever came running stands, as soon as there is ground.
  Takeover& Sticky();
  Takeover& Gravity(float scale);
  Takeover& Drag(float drag);
  Takeover& Layer(PhysicalLayer layer);
  Takeover& Modifiers(std::vector<StatModifier> added);
  // Stuns and the like last no time.
  Takeover& ControlImmunity();
  // Leaves fading copies of its sprite behind, if it has any.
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
