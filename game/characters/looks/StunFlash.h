#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace game {

class Character;
class Effect;

// Turns the screen grey while the player is stunned. The settings can make it invisible.
class StunFlash : public engine::Component {
 public:
  // Follows the player's effects.
  void Initialize(Character& player);

  // Fades in anew, also when it is there already.
  void StartStun();
  void EndStun();

  static void Describe(engine::Description<StunFlash>& d);

 protected:
  void Update() override;

 private:
  void OnEffectAdded(Effect& effect);
  void OnEffectRemoved(Effect& effect);
  void OnSettingsChanged(bool isShown);
  void Show(float newAlpha);

  engine::Ref<engine::Image> flashImage;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  bool isStunned = false;
  float alpha = 0;
};

}  // namespace game
