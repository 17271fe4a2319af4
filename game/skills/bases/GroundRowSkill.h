#pragma once

#include <vector>

#include "game/foundation/GroundSpaceFinder.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

// Lets several explosions break out of the ground, one after the other. The subclass decides where
// they appear. If hitsOnce is true, one cast hits each enemy only once. If it is false, each of the
// explosions can hit the same enemy.
class GroundRowSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<GroundRowSkill>& d);

 protected:
  GroundRowSkill();

  // Adds the points on the ground where the explosions appear.
  virtual void FindPoints(std::vector<engine::Vector2>& points) const = 0;

  // Calls FindPoints again, which replaces the old points. A skill whose explosions appear around
  // the caster calls this in OnBeforeAction, because the caster may have moved since the cast
  // began.
  void Locate();

  float ActionDuration() const override { return frequency * static_cast<float>(amount); }
  void OnBeforeCast() override;
  engine::Routine OnLongAction() override;

  int amount = 6;
  int startOffset = 16;  // world units from the caster to the first explosion
  int spaceBetween = 32;
  float frequency = 0.1f;  // seconds from one explosion to the next
  bool flipBlock = true;
  bool hitsOnce = true;
  GroundSpaceFinder spaceFinder;

 private:
  // One of these is chosen at random for each explosion.
  std::vector<engine::TemplateOf<IExplosion>> explosionTemplates;
  engine::Vector2 markerSize{32, 32};
  std::vector<engine::Vector2> spawnPoints;
};

}  // namespace game
