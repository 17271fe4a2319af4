/*
 * Shows four attributes of the current player and the number of unspent points, and passes button
 * presses on to a LvlStatModifiers. The press handlers don't touch the texts themselves: a refresh
 * follows from the Changed event of the points object, by way of WaitTillNextFrame. Until
 * Initialize supplies that object, presses do nothing, and a refresh shows 0 points and hides the
 * buttons.
 */
#include "game/ui/deprecated/GeneralStatsInspector.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/deprecated/LvlStatModifiers.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/FrameHelpers.h"
#include "game/presentation/widgets/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(GeneralStatsInspector);

void GeneralStatsInspector::Describe(engine::Description<GeneralStatsInspector>& d) {
  d.Needed("availablePointsAmountText", &GeneralStatsInspector::availablePointsAmountText)
      .Needed("infoWindow", &GeneralStatsInspector::infoWindow)
      .Needed("strengthText", &GeneralStatsInspector::strengthText)
      .Needed("staminaText", &GeneralStatsInspector::staminaText)
      .Needed("dexterityText", &GeneralStatsInspector::dexterityText)
      .Needed("intelligenceText", &GeneralStatsInspector::intelligenceText)
      .Field("statButtons", &GeneralStatsInspector::statButtons)
      .Method("AddStr", &GeneralStatsInspector::AddStr)
      .Method("AddSta", &GeneralStatsInspector::AddSta)
      .Method("AddDex", &GeneralStatsInspector::AddDex)
      .Method("AddInt", &GeneralStatsInspector::AddInt)
      .Method("Resset", &GeneralStatsInspector::Resset)
      .Method("OpenInfo", &GeneralStatsInspector::OpenInfo);
}

// Subscribes to later changes, then refreshes directly, so that the texts are right without
// waiting for a first Changed event.
void GeneralStatsInspector::Initialize(LvlStatModifiers& pointsToSpend) {
  points = &pointsToSpend;
  points->Changed.Add(this, &GeneralStatsInspector::UpdateGeneralStatsDelayed);
  UpdateGeneralStats();
}

void GeneralStatsInspector::AddStr() {
  if (points) points->AddStr();
}
void GeneralStatsInspector::AddSta() {
  if (points) points->AddSta();
}
void GeneralStatsInspector::AddDex() {
  if (points) points->AddDex();
}
void GeneralStatsInspector::AddInt() {
  if (points) points->AddInt();
}
void GeneralStatsInspector::Resset() {
  if (points) points->Reset();
}

void GeneralStatsInspector::OpenInfo() {
  infoWindow->Open(Localize("MainStats"), Localize("MainStatsInfo"));
}

// Points are saved only when the screen closes, not when they are spent.
void GeneralStatsInspector::OnDisable() {
  // The screen can be closed without Initialize ever having run, hence the check.
  if (points) points->Save();
}

// Updates the texts at the end of the frame, because several attributes often change together.
void GeneralStatsInspector::UpdateGeneralStatsDelayed() {
  WaitTillNextFrame::Add({this, &GeneralStatsInspector::UpdateGeneralStats});
}

void GeneralStatsInspector::UpdateGeneralStats() {
  // The current player is used without a check, and OnEnable comes through here, so a player must
  // exist before this object is enabled.
  const Stats& stats = Player::Current()->Stats();
  auto show = [&stats](const engine::Ref<engine::Label>& label, StatName name) {
    // The cast cuts off any fraction, so a value of 12.9 is shown as 12.
    label->SetText(std::to_string(static_cast<int>(stats.GetStatValue(name))));
  };
  show(strengthText, StatName::Strength);
  show(staminaText, StatName::Stamina);
  show(dexterityText, StatName::Dexterity);
  show(intelligenceText, StatName::Intelligence);
  availablePointsAmountText->SetText(std::to_string(points ? points->AvailablePoints() : 0));
  UpdateButtons();
}

void GeneralStatsInspector::UpdateButtons() {
  // All buttons switch together: with 1 point left they are all active, and once it is spent none
  // is.
  for (const auto& button : statButtons) button->SetActive(points && points->AvailablePoints() > 0);
}

}  // namespace game
