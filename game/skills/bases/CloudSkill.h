#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class AffectedArea;

// Leaves an area behind that hurts all enemies in it for a while, such as a cloud or cold air.
class CloudSkill : public AttackSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<CloudSkill>& d);

 protected:
  void OnBeforeCast() override;
  void OnAction() override { Leave(duration); }
  void Leave(float seconds);

  CachedFloat duration = 5;
  float hitFrequency = 0.5f;  // seconds between two hits

 private:
  engine::TemplateOf<AffectedArea> cloudTemplate;
  engine::Vector2 markerSize{100, 60};  // the size of the cloud
};

}  // namespace game
