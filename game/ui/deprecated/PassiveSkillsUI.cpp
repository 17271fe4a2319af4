/*
 * Shows which passive skills the hero's attributes unlock. On waking, the screen pairs each skill
 * from the manager with an icon and a decoration. While enabled, it repaints whenever the manager
 * reports a change: it sets the availability of each icon, and the icon's own event then repaints
 * its decoration. A click travels from the icon through the screen to the window, which shows the
 * details.
 */
#include "game/ui/deprecated/PassiveSkillsUI.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/presentation/widgets/windows/UIAnimator.h"

namespace game {

ENGINE_CLASS(PassiveSkillTranslation);
ENGINE_CLASS(PassiveSkillDecor);
ENGINE_CLASS(PassiveSkillWindow);
ENGINE_CLASS(PassiveSkillsUI);

void PassiveSkillTranslation::Describe(engine::Description<PassiveSkillTranslation>& d) {
  d.Needed("image", &PassiveSkillTranslation::image)
      .Needed("frame", &PassiveSkillTranslation::frame)
      .Field("defaultFrameSprite", &PassiveSkillTranslation::defaultFrameSprite)
      .Field("highlightedFrameSprite", &PassiveSkillTranslation::highlightedFrameSprite)
      .Method("OnClick", &PassiveSkillTranslation::OnClick);
}

void PassiveSkillTranslation::Initialize(engine::Ref<PassiveSkillAsset> shown) {
  passiveSkill = shown;
  // A null skill clears the picture.
  image->SetSprite(shown ? shown->Icon() : nullptr);
}

void PassiveSkillTranslation::SetAvailable(bool isAvailable) {
  // The new state must be stored before Changed is raised, because the decoration reads Available
  // in its handler.
  available = isAvailable;
  Changed();
  Repaint();
}

void PassiveSkillTranslation::Repaint() {
  // An unavailable skill is drawn at a quarter of its brightness but stays opaque, since only the
  // colour channels change.
  const float light = available ? 1 : 0.25f;
  image->SetColor({light, light, light, 1});
  frame->SetSprite(available ? highlightedFrameSprite : defaultFrameSprite);
}

void PassiveSkillDecor::Describe(engine::Description<PassiveSkillDecor>& d) {
  d.Needed("image", &PassiveSkillDecor::image)
      .Field("defaultSprite", &PassiveSkillDecor::defaultSprite)
      .Field("highlightedSprite", &PassiveSkillDecor::highlightedSprite);
}

void PassiveSkillDecor::Initialize(PassiveSkillTranslation& followed) {
  translation = &followed;
  followed.Changed.Add(this, &PassiveSkillDecor::Repaint);
  // Changed reports only later updates, so the present state is painted at once.
  Repaint();
}

void PassiveSkillDecor::Repaint() {
  image->SetSprite(translation->Available() ? highlightedSprite : defaultSprite);
}

void PassiveSkillWindow::Describe(engine::Description<PassiveSkillWindow>& d) {
  d.Needed("animator", &PassiveSkillWindow::animator)
      .Needed("translation", &PassiveSkillWindow::translation)
      .Needed("nameText", &PassiveSkillWindow::nameText)
      .Needed("stateText", &PassiveSkillWindow::stateText)
      .Needed("descriptionText", &PassiveSkillWindow::descriptionText)
      .Method("Close", &PassiveSkillWindow::Close);
}

// The window has an icon of its own and copies the skill and its state into it. The clicked icon
// must already have a skill, because its name and description are read without a check. The texts
// are those of the moment of opening and don't follow later changes.
void PassiveSkillWindow::Open(const PassiveSkillTranslation& shown) {
  const auto passive = shown.PassiveSkill();
  translation->Initialize(passive);
  translation->SetAvailable(shown.Available());
  nameText->SetText(Localize(passive->Name()));
  descriptionText->SetText(passive->GetDescription());
  stateText->SetText(shown.Available() ? Localize("Learned") : Localize("NotLearned"));
  animator->OpenWindow();
}

void PassiveSkillWindow::Close() { animator->CloseWindow(); }

void PassiveSkillsUI::Describe(engine::Description<PassiveSkillsUI>& d) {
  d.Field("strengthTranslations", &PassiveSkillsUI::strengthTranslations)
      .Field("staminaTranslations", &PassiveSkillsUI::staminaTranslations)
      .Field("dexterityTranslations", &PassiveSkillsUI::dexterityTranslations)
      .Field("intelligenceTranslations", &PassiveSkillsUI::intelligenceTranslations)
      .Field("strengthDecors", &PassiveSkillsUI::strengthDecors)
      .Field("staminaDecors", &PassiveSkillsUI::staminaDecors)
      .Field("dexterityDecors", &PassiveSkillsUI::dexterityDecors)
      .Field("intelligenceDecors", &PassiveSkillsUI::intelligenceDecors)
      .Needed("window", &PassiveSkillsUI::window);
}

// Each Row refers to the lists instead of copying them, so use the result at once and don't store
// it. The values must stand in the order of Row's fields.
std::vector<PassiveSkillsUI::Row> PassiveSkillsUI::Rows() const {
  const PassiveSkillsManager& manager = *skillsManager;
  return {
      {StatName::Strength, manager.StrengthPassives(), strengthTranslations, strengthDecors},
      {StatName::Stamina, manager.StaminaPassives(), staminaTranslations, staminaDecors},
      {StatName::Dexterity, manager.DexterityPassives(), dexterityTranslations, dexterityDecors},
      {StatName::Intelligence, manager.IntelligencePassives(), intelligenceTranslations,
       intelligenceDecors}};
}

void PassiveSkillsUI::Awake() {
  skillsManager = Player::Current()->Object().GetInChildren<PassiveSkillsManager>(true);
  for (const Row& row : Rows()) {
    for (std::size_t i = 0; i < row.passives.size(); ++i) {
      // The function at throws if a row has fewer icons or decorations than skills, instead of
      // reading past the end.
      PassiveSkillTranslation& shown = *row.translations.at(i);
      shown.Initialize(row.passives[i]);
      shown.Clicked.Add(this, &PassiveSkillsUI::ShowWindow);
      // The decoration comes after its icon because it reads the icon's state immediately.
      row.decors.at(i)->Initialize(shown);
    }
  }
}

void PassiveSkillsUI::OnEnable() {
  // Changes aren't heard while the screen is disabled, so everything is repainted before listening
  // again.
  Repaint();
  skillsManager->Changed.Add(this, &PassiveSkillsUI::Repaint);
}

void PassiveSkillsUI::OnDisable() {
  // The check skips the removal when there is no manager to unsubscribe from.
  if (skillsManager) skillsManager->Changed.Remove(this, &PassiveSkillsUI::Repaint);
}

void PassiveSkillsUI::Repaint() {
  for (const Row& row : Rows()) {
    // Only the number of available skills is used, and the icons are lit from the start of the
    // row. With a count of 2 in a row of 5, icons 0 and 1 are lit and 2 to 4 are dimmed. The lists
    // must therefore be in the order in which skills unlock.
    const std::size_t count =
        skillsManager->GetAvailablePassives(row.attribute, row.passives).size();
    for (std::size_t i = 0; i < row.translations.size(); ++i) {
      row.translations[i]->SetAvailable(i < count);
    }
  }
}

}  // namespace game
