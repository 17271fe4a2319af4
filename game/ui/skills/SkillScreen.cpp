/*
 * Runs the screen on which the player looks at, upgrades and equips skills, and the sign that an
 * upgrade is affordable. AllSkillsUI builds an entry for each class skill, choosing an entry opens
 * SkillWindow, and EquipSkill leads on to SkillEquipWindow. Points come from the
 * ActiveSkillsManager and ranks from the skills, and the views redraw on PointsChanged and
 * RankChangedEvent. AllSkillsUI needs Initialize before it is enabled, because OnEnable does
 * nothing without a manager.
 */
#include "game/ui/skills/SkillScreen.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/layout/Bars.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/skills/SkillBaseId.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/ui/skills/SkillViews.h"

namespace game {

ENGINE_CLASS(SkillUI);
ENGINE_CLASS(SkillEquipSlotUI);
ENGINE_CLASS(SkillEquipWindow);
ENGINE_CLASS(SkillWindow);
ENGINE_CLASS(AllSkillsUI);
ENGINE_CLASS(SkillPointsHint);

void SkillUI::Describe(engine::Description<SkillUI>& d) {
  d.Needed("skillTranslation", &SkillUI::skillTranslation)
      .Needed("lockedImage", &SkillUI::lockedImage)
      .Needed("unlockLevelLabel", &SkillUI::unlockLevelLabel)
      .Needed("rankPanel", &SkillUI::rankPanel)
      .Needed("rankLabel", &SkillUI::rankLabel)
      .Method("OnClick", &SkillUI::OnClick);
}

void SkillUI::Initialize(const ClassSkill& shown, std::function<void(SkillUI&)> onChosen) {
  // An entry can be initialized again for another skill. Without this, the old skill would keep
  // calling UpdateVisuals.
  if (skill) skill->RankChangedEvent.Remove(this, &SkillUI::UpdateVisuals);
  skill = shown.skill;
  requiredLvl = shown.requiredLvl;
  onClick = std::move(onChosen);
  skill->RankChangedEvent.Add(this, &SkillUI::UpdateVisuals);
  UpdateVisuals();
}

void SkillUI::UpdateVisuals() {
  skillTranslation->SetTranslation(skill.Get());
  lockedImage->SetActive(!skill->Learned());
  unlockLevelLabel->SetText(Localize("Lvl") + " " + std::to_string(requiredLvl));
  rankPanel->SetActive(skill->Learned());
  rankLabel->SetText(ToRoman(skill->Rank()));
}

void SkillEquipSlotUI::Describe(engine::Description<SkillEquipSlotUI>& d) {
  d.Needed("translation", &SkillEquipSlotUI::translation).Method("Click", &SkillEquipSlotUI::Click);
}

void SkillEquipSlotUI::SetTranslation(Skill* skill, std::function<void()> onClicked) {
  clickAction = std::move(onClicked);
  translation->SetTranslation(skill);
}

void SkillEquipSlotUI::Click() {
  // Calling an empty std::function throws, and the action is empty until SetTranslation has set
  // one.
  if (clickAction) clickAction();
}

void SkillEquipWindow::Describe(engine::Description<SkillEquipWindow>& d) {
  d.Base<Window>()
      .Needed("skillToEquipTranslation", &SkillEquipWindow::skillToEquipTranslation)
      .Needed("skillEquipSlots", &SkillEquipWindow::skillEquipSlots)
      .Field("moveSpeed", &SkillEquipWindow::moveSpeed);
}

void SkillEquipWindow::Open(Skill& skill) {
  skillToEquip = &skill;
  // SetSkill leaves this true, so without the reset the window would ignore every click after its
  // first use.
  flies = false;
  skillToEquipTranslation->SetTranslation(&skill);
  // The last flight left the tile on a slot, so it is put back to its start.
  skillToEquipTranslation->Object().GetOrAdd<engine::RectTransform>().SetAnchoredPosition({0, 0});
  for (std::size_t i = 0; i < skillEquipSlots.size(); ++i) {
    // Tile i stands for slot i, so the manager needs at least as many slots as this window has
    // tiles. The action captures the index by value and keeps it after the loop.
    skillEquipSlots[i]->SetTranslation(manager->SkillSlots()[i].Skill(),
                                       [this, i] { SetSkill(i); });
  }
  Window::Open();
}

void SkillEquipWindow::SetSkill(std::size_t slot) {
  // Only the first click counts. A second one during the flight would put the same skill into
  // another slot too.
  if (std::exchange(flies, true)) return;
  // The slot is filled before the flight starts, so the movement only delays the closing of the
  // window.
  manager->SkillSlots()[slot].SetSkill(skillToEquip.Get());
  StartRoutine(Fly(skillEquipSlots[slot]->Object().Position()));
}

// The target is passed by value because the coroutine goes on after SetSkill has returned, when a
// reference to its temporary would dangle.
engine::Routine SkillEquipWindow::Fly(engine::Vector2 to) {
  engine::SceneObject& tile = skillToEquipTranslation->Object();
  const float pixels = tile.Scale().x;  // pixels per unit of the user interface
  // Keep the position in a variable of its own. The position that the tile returns has a rounding
  // error and might never equal `to`, so the loop wouldn't end.
  engine::Vector2 place = tile.Position();
  while (place != to) {
    co_yield engine::NextFrame{};
    // The longest step in this frame. A moveSpeed of 1000, a scale of 2 and a delta of 0.016 give
    // 32 pixels.
    const float most = moveSpeed * pixels * static_cast<float>(Time().RealDelta());
    // The loop ends only if this returns exactly the target once it lies within one step.
    place = engine::MoveTowards(place, to, most);
    tile.SetPosition(place);
  }
  Close();
}

void SkillWindow::Describe(engine::Description<SkillWindow>& d) {
  d.Needed("scroll", &SkillWindow::scroll)
      .Needed("skillEquipWindow", &SkillWindow::skillEquipWindow)
      .Needed("skillTranslation", &SkillWindow::skillTranslation)
      .Needed("nameText", &SkillWindow::nameText)
      .Needed("rankSlider", &SkillWindow::rankSlider)
      .Needed("sentenceLabel", &SkillWindow::sentenceLabel)
      .Needed("descriptionLabel", &SkillWindow::descriptionLabel)
      .Needed("nextRankLabel", &SkillWindow::nextRankLabel)
      .Needed("equipButton", &SkillWindow::equipButton)
      .Needed("upgradeButton", &SkillWindow::upgradeButton)
      .Needed("upgradePriceLabel", &SkillWindow::upgradePriceLabel)
      .Field("TooDearEvent", &SkillWindow::TooDearEvent)
      .Method("UpgradeSkill", &SkillWindow::UpgradeSkill)
      .Method("EquipSkill", &SkillWindow::EquipSkill);
}

void SkillWindow::Open(Skill& shown) {
  // Opening the same skill again also passes through here, so its handler is removed and added
  // back and isn't registered twice.
  if (skill) skill->RankChangedEvent.Remove(this, &SkillWindow::UpdateVisuals);
  skill = &shown;
  skill->RankChangedEvent.Add(this, &SkillWindow::UpdateVisuals);
  scroll->ShowStart();
  Object().SetActive(true);
  UpdateVisuals();
}

void SkillWindow::UpdateVisuals() {
  // UpdatePoints can call this before a skill has been opened.
  if (!skill) return;
  skillTranslation->SetTranslation(skill.Get());
  nameText->SetText(Localize(skill->SkillName()));
  sentenceLabel->SetText(skill->SkillBaseId()->GetDescription());
  descriptionLabel->SetText(skill->GetDescription());
  rankSlider->SetValues(skill->Rank(), skill->MaxRank());
  equipButton->SetActive(skill->Learned());
  upgradeButton->SetActive(skill->Learned() && skill->CanBeUpgraded());
  // Clears the text of the skill shown before, which would otherwise stay when this one can't be
  // upgraded.
  nextRankLabel->SetText("");
  // Doesn't ask whether the skill is learned. The next rank of an unlearned skill can be described
  // too, while its upgrade button stays hidden.
  if (skill->CanBeUpgraded()) {
    const int next = skill->Rank() + 1;
    // At rank 2 this shows the numeral III and the description of rank 3, with its line breaks
    // turned into commas so that it forms one paragraph.
    nextRankLabel->SetText(Localize("Rank") + " " + ToRoman(next) + ": <color=#D8EDFF>" +
                           Replace(skill->DescribeRank(next), "\n", ", ") + "</color>");
    const int price = skill->GetNextRankPrice();
    constexpr engine::Color affordable{1, 1, 1}, tooDear{1, 0.45f, 0.38f};
    upgradePriceLabel->SetText(std::to_string(price));
    // A price of 3 is red with 2 points and white with 3, which matches the test in UpgradeSkill.
    upgradePriceLabel->SetColor(
        Player::Current()->ActiveSkillsManager()->Points() < price ? tooDear : affordable);
  }
}

void SkillWindow::UpgradeSkill() {
  if (!skill || !skill->Learned() || !skill->CanBeUpgraded()) return;
  auto* manager = Player::Current()->ActiveSkillsManager();
  const int price = skill->GetNextRankPrice();
  if (manager->Points() < price) {
    GlobalEvents::CallWarning(Localize("NoMoney"));
    return TooDearEvent();
  }
  const std::string name = "<color=white>" + Localize(skill->SkillName()) + "</color>";
  // The upgrade happens only when the action passed to this window runs. By then SkillWindow may
  // show another skill, so the action keeps the one chosen now. It holds references and tests
  // them, because the skill or the manager may be gone.
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("SkillUpgrading"), Format(Localize("SkillUpgradingDescription"), name),
      std::to_string(price), [chosen = skill, manager = engine::Ref(manager)] {
        if (chosen && manager) manager->TryUpgradeSkill(chosen.Get());
      });
}

void SkillWindow::EquipSkill() {
  if (skill && skill->Learned()) skillEquipWindow->Open(*skill);
}

void AllSkillsUI::Describe(engine::Description<AllSkillsUI>& d) {
  d.Needed("pointsLabel", &AllSkillsUI::pointsLabel)
      .Needed("skillWindow", &AllSkillsUI::skillWindow)
      .Needed("skillEquipWindow", &AllSkillsUI::skillEquipWindow)
      .Needed("activeSkillContent", &AllSkillsUI::activeSkillContent)
      .Needed("skillUITemplate", &AllSkillsUI::skillUITemplate)
      .Needed("skillPointer", &AllSkillsUI::skillPointer)
      .Method("Initialize", &AllSkillsUI::Initialize);
}

void AllSkillsUI::Initialize(Player& player) {
  manager = player.ActiveSkillsManager();
  skillEquipWindow->Initialize(*manager);
  manager->PointsChanged.Add(this, &AllSkillsUI::UpdatePoints);
}

void AllSkillsUI::OnEnable() {
  // The entries are built only once. When the screen is enabled again, they and the chosen skill
  // are still there, and the events have kept them up to date.
  if (!manager || skillUIs.Count() > 0) return;
  for (const ClassSkill& each : manager->ClassSkills()) {
    skillUIs.GetNext()->Initialize(each, [this](SkillUI& entry) { Choose(entry); });
  }
  // Gives SkillWindow a skill from the start, so that it doesn't open without content.
  if (skillUIs.Count() > 0) Choose(*skillUIs[0]);
  UpdatePoints();
}

void AllSkillsUI::Choose(SkillUI& entry) {
  skillWindow->Open(entry.ShownSkill());
  // There is a single pointer, which moves from entry to entry, so no mark has to be cleared on
  // the entry chosen before.
  skillPointer->SetParent(&entry.Object(), engine::Keep::LocalPlace);
  skillPointer->SetSiblingIndex(0);  // behind the label of the rank
  skillPointer->GetOrAdd<engine::RectTransform>().SetAnchoredPosition({0, 0});
}

void AllSkillsUI::UpdatePoints() {
  pointsLabel->SetText(std::to_string(manager->Points()));
  // Update the price of the next rank, which is red while there are too few points.
  skillWindow->UpdateVisuals();
}

void SkillPointsHint::Describe(engine::Description<SkillPointsHint>& d) {
  d.Needed("sign", &SkillPointsHint::sign);
}

void SkillPointsHint::Initialize(Player& player) {
  manager = player.ActiveSkillsManager();
  if (!manager) return;
  manager->PointsChanged.Add(this, &SkillPointsHint::UpdateSign);
  player.Levels().LvlChanged.Add(this, &SkillPointsHint::OnLvlChanged);
  // The events report only later changes, so the sign needs its first state now.
  UpdateSign();
}

void SkillPointsHint::UpdateSign() {
  // One match is enough. With 3 points, a learned skill whose next rank costs 3 lights the sign,
  // but one that costs 4 or isn't learned doesn't.
  sign->SetActive(std::ranges::any_of(manager->ClassSkills(), [this](const ClassSkill& each) {
    const Skill& skill = *each.skill;
    return skill.Learned() && skill.CanBeUpgraded() &&
           skill.GetNextRankPrice() <= manager->Points();
  }));
}

}  // namespace game
