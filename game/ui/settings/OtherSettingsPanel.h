/*
 * Declares a panel with nine switches and two dropdowns, one row for each setting. Awake fills the
 * rows through the three Show methods, and the callbacks given to the rows write changes back.
 */
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class SettingsDropdown;
class SettingsTick;

// Settings that are switched on or off, and the frame rate. Changes take effect at once.
class OtherSettingsPanel : public engine::Component {
 public:
  static void Describe(engine::Description<OtherSettingsPanel>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowTicks();
  void ShowTargetFps();
  void ShowIdleDps();

  // The only row that OnEnable refreshes; the others get their values in Awake.
  engine::Ref<SettingsTick> divideTick;
  engine::Ref<SettingsTick> aheadCameraTick;
  engine::Ref<SettingsTick> dontFlipOnCastTick;
  engine::Ref<SettingsTick> whiteFlashHitEffectTick;
  engine::Ref<SettingsTick> whiteFlashStunEffectTick;
  engine::Ref<SettingsTick> floatingDamageTick;
  engine::Ref<SettingsTick> shakeTick;
  engine::Ref<SettingsTick> showDpsTick;
  engine::Ref<SettingsTick> showFpsTick;
  engine::Ref<SettingsDropdown> targetFpsDropdown;
  // Visible only while showDpsTick is on.
  engine::Ref<SettingsDropdown> idleDpsDropdown;
};

}  // namespace game
