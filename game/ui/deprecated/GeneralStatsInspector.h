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

// Shows the hero's attributes, and lets the player raise them with the points of an older version
// of the game. Without such points it only shows them.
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
  std::vector<engine::Ref<engine::SceneObject>> statButtons;  // shown while there are points
  engine::Ref<LvlStatModifiers> points;
};

}  // namespace game
