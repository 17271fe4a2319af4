#pragma once

#include <vector>

#include "game/foundation/GroundSpaceFinder.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

// Lets blasts break out of the ground, one after the other, each on the ground that is really
// there. All of one cast hit nobody twice. A concrete skill says where they shall rise.
class GroundRowSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<GroundRowSkill>& d);

 protected:
  GroundRowSkill();

  // Adds places on the ground.
  virtual void FindPoints(std::vector<engine::Vector2>& points) const = 0;

  // Finds them anew, for one that follows its caster until it begins.
  void Locate();

  float ActionDuration() const override { return frequency * static_cast<float>(amount); }
  void OnBeforeCast() override;
  engine::Routine OnLongAction() override;

  int amount = 6;
  int startOffset = 16;  // of the first one
  int spaceBetween = 32;
  float frequency = 0.1f;  // seconds from one to the next
  bool flipBlock = true;
  bool hitsOnce = true;
  GroundSpaceFinder spaceFinder;

 private:
  // One is taken at random for each blast.
  std::vector<engine::TemplateOf<IExplosion>> explosionTemplates;
  engine::Vector2 markerSize{32, 32};
  std::vector<engine::Vector2> spawnPoints;
};

}  // namespace game
