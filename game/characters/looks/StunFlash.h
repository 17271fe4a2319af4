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

// Turns the screen grey while the hero is stunned. Players can switch this off in the settings.
class StunFlash : public engine::Component {
 public:
  // Listens to the effects of the hero from now on.
  void Initialize(Character& player);

  // Fades in from the beginning, even if the screen is already grey.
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
