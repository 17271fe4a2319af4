#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class Character;

// How much damage the players' side does in a second of the present fight, while the player wants
// to see it.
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
  // Seconds until the fight counts as over, and until the text is written anew.
  float resetTimer = 0;
  float updateTextTimer = 0;
  float damageDealt = 0;
  float fightTime = 0;
};

}  // namespace game
