#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class LvlStatModifiers;
class PopupWindow;

// Shows the hero's attributes. Heroes from an older version of the game may have points to spend,
// with which the player can raise the attributes here.
class GeneralStatsInspector : public engine::Component {
 public:
  void Initialize(LvlStatModifiers& pointsToSpend);

  void AddStr();
  void AddSta();
  void AddDex();
  void AddInt();
  void Resset();
  // Explains what attributes are for.
  void OpenInfo();

  static void Describe(engine::Description<GeneralStatsInspector>& d);

 protected:
  void OnEnable() override { UpdateGeneralStats(); }
  void OnDisable() override;

 private:
  void UpdateGeneralStats();
  void UpdateGeneralStatsDelayed();
  void UpdateButtons();

  engine::Ref<engine::Label> availablePointsAmountText;
  engine::Ref<PopupWindow> infoWindow;
  engine::Ref<engine::Label> strengthText;
  engine::Ref<engine::Label> staminaText;
  engine::Ref<engine::Label> dexterityText;
  engine::Ref<engine::Label> intelligenceText;
  // Shown while there are points to spend.
  std::vector<engine::Ref<engine::SceneObject>> statButtons;
  engine::Ref<LvlStatModifiers> points;
};

}  // namespace game
