/*
 * Gets the menu ready: applies the saved volumes, opens the main panel, offers to create a hero if
 * there is none, and settles the language. The language follows from the device or is left to the
 * player. Either way SelectLanguage records it through Choose, and then lets the ILocalizable
 * objects of the scene renew their texts. Separately, DriftingView moves its object around the
 * place where it started.
 */
#include "game/ui/menu/MenuHandler.h"

#include <cmath>
#include <numbers>

#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/device/Window.h"
#include "engine/object/Scene.h"
#include "engine/sound/AudioMixer.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/presentation/scenery/Background.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/windows/WaitWindow.h"
#include "game/ui/menu/CharCreationPanel.h"
#include "game/ui/menu/MainPanel.h"

namespace game {

ENGINE_CLASS(LanguageSettings);
ENGINE_CLASS(MenuHandler);
ENGINE_CLASS(DriftingView);

namespace {

constexpr const char* selectedKey = "LanguageSelected";
// The value that is saved under selectedKey when a language has been chosen. Older versions of the
// game saved 1 or 2. Those choices no longer count, so the language is chosen again.
constexpr int selected = 3;

}  // namespace

void LanguageSettings::Describe(engine::Description<LanguageSettings>& d) {
  d.Base<Window>()
      .Needed("waitWindow", &LanguageSettings::waitWindow)
      .Method("SelectEnglish", &LanguageSettings::SelectEnglish)
      .Method("SelectUkrainian", &LanguageSettings::SelectUkrainian)
      .Method("SelectPortuguese", &LanguageSettings::SelectPortuguese)
      .Method("SelectSpanish", &LanguageSettings::SelectSpanish)
      .Method("SelectKorean", &LanguageSettings::SelectKorean);
}

bool LanguageSettings::IsSelected() {
  return SaveSystem::Settings().GetInt(selectedKey) == selected;
}

void LanguageSettings::Choose(Language language) {
  SaveSystem::Settings().SetInt(selectedKey, selected);
  Settings::CurrentLanguage.SetValue(language);
}

void LanguageSettings::SelectLanguage(Language language) {
  // Has to be read before Choose changes the current language. If the language stays the same, the
  // choice is still recorded, but the texts needn't be renewed.
  const bool isShown = Settings::CurrentLanguage == language;
  Choose(language);
  if (isShown) return;
  waitWindow->Open();
  try {
    for (auto* each : Object().Scene().FindAll<ILocalizable>(true)) each->Localize();
  } catch (...) {
    // Without this, an exception from a Localize would leave the wait window open. The choice is
    // already recorded at this point.
    waitWindow->Close();
    throw;
  }
  waitWindow->Close();
}

void MenuHandler::Describe(engine::Description<MenuHandler>& d) {
  d.Needed("audioMixer", &MenuHandler::audioMixer)
      .Needed("mainPanel", &MenuHandler::mainPanel)
      .Needed("languageSettings", &MenuHandler::languageSettings)
      .Needed("charCreationPanel", &MenuHandler::charCreationPanel);
}

void MenuHandler::Awake() {
  // Without the SceneLoader, the player couldn't get from the menu into the game. So report that it
  // is missing.
  auto* window = World().Find<engine::Window>();
  if (window && !SceneLoader::Instance()) window->Fail("core/scene_loader is missing or damaged");
  mainPanel->Object().SetActive(false);
  SetVolume("MusicVolume");
  SetVolume("SoundVolume");
  mainPanel->Open();
  if (CharacterDatabase::CharacterIds().empty()) charCreationPanel->Open();
  // Comes last, so that a language selected here also reaches the texts of the panels opened
  // above.
  HandleLanguageSelection();
}

// Sets the volume `name` to the saved value, or to full volume if the player has never changed it.
void MenuHandler::SetVolume(const char* name) const {
  // Converts the saved share to decibels: 1 gives 0 dB, 0.5 gives about -6 dB, and 0 gives minus
  // infinity.
  audioMixer->SetVolume(name, 20 * std::log10(SaveSystem::Settings().GetFloat(name, 1)));
}

void MenuHandler::HandleLanguageSelection() const {
  std::string device = engine::SystemLanguage();
  GlobalEvents::CallLog("Device Language: " + device);
  if (LanguageSettings::IsSelected()) return;
  // For these languages of the device, the player is asked. Opening the window records nothing, so
  // the question comes back at the next start until a language is selected. Devices in other
  // languages get Ukrainian or English without a question.
  for (const char* asked : {"Belarusian", "Portuguese", "Russian", "Spanish"}) {
    if (device == asked) return languageSettings->Open();
  }
  languageSettings->SelectLanguage(device == "Ukrainian" ? Language::Ukrainian : Language::English);
}

void DriftingView::Describe(engine::Description<DriftingView>& d) {
  d.Needed("background", &DriftingView::background)
      .Field("reach", &DriftingView::reach)
      .Field("duration", &DriftingView::duration);
}

void DriftingView::Start() {
  // Update computes each position from this fixed point instead of the previous position, so
  // errors don't add up.
  home = Object().Position();
  background->Initialize(Object());
}

void DriftingView::Update() {
  // Only the fraction of the current round counts, which keeps the angle below a full turn however
  // long the game runs. With a duration of 40, 50 seconds are 1.25 rounds, so the angle is a
  // quarter turn.
  auto angle =
      static_cast<float>(std::fmod(Time().RealTime() / duration, 1) * 2 * std::numbers::pi);
  // The height swings twice as fast as the width, which makes the path a figure eight. With a
  // reach of (10, 2), the offset is about (7.1, 2) after an eighth of a round and (10, 0) after a
  // quarter.
  Object().SetPosition(home + reach * engine::Vector2{std::sin(angle), std::sin(2 * angle)});
}

}  // namespace game
