#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class Character;

// Shows how much damage per second the hero and all allies deal together in the current fight.
// Hidden unless the player has turned it on in the settings.
class DPSMeter : public engine::Component {
 public:
  static void Describe(engine::Description<DPSMeter>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  void OnShowDpsChanged(bool isShown);
  void Reset();
  void OnDamageDealt(float damage, Character* attacker);

  engine::Ref<engine::Label> text;
  // Seconds until the fight counts as over, and seconds until the text is updated.
  float resetTimer = 0;
  float updateTextTimer = 0;
  float damageDealt = 0;
  float fightTime = 0;
};

}  // namespace game
