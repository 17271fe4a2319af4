/*
 * Tells the player of trouble with the saves by polling their state each frame. UnreadableSaves
 * reacts to a problem with the settings and offers another try or the way out, while SavesWarning
 * reports lasting storage problems and losses, one window at a time.
 */
#include "game/interface/menu/SavesWindows.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/device/SettingsStore.h"
#include "engine/device/Window.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/interface/windows/GenericWindows.h"
#include "game/presentation/interface/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(UnreadableSaves);
ENGINE_CLASS(SavesWarning);

namespace {

// The player's own choice of a language can't be read either.
std::string InDeviceLanguage(const std::string& key) {
  // An unknown device language, or a text that it lacks, falls back to the usual Localize.
  auto language = engine::ByName<Language>(engine::SystemLanguage());
  auto text = language ? Localization::Find(key, *language) : std::nullopt;
  return text ? *text : Localize(key);
}

}  // namespace

void UnreadableSaves::Describe(engine::Description<UnreadableSaves>& d) {
  d.Needed("popup", &UnreadableSaves::popup).Needed("exitText", &UnreadableSaves::exitText);
}

void UnreadableSaves::Update() {
  engine::StorageProblem problem = SaveSystem::Settings().Problem();
  // `shown` keeps the same problem from opening the popup again in every frame.
  if (problem == shown || problem == engine::StorageProblem::None) return;
  shown = problem;
  Open();
}

void UnreadableSaves::Open() {
  bool isSecond = shown == engine::StorageProblem::SecondCopy;
  exitText->SetText(InDeviceLanguage("Exit"));
  popup->Open(
      InDeviceLanguage(isSecond ? "GameRunsAlready" : "SavesUnreadable"),
      InDeviceLanguage(std::string(engine::NameOf(shown))), InDeviceLanguage("TryAgain"),
      [this] { triesAgain = true; }, [this] { Close(); });
}

void UnreadableSaves::Close() {
  // Closing without having chosen to try again ends the game. The exchange also resets the flag,
  // so a later closing doesn't count as another try.
  if (!std::exchange(triesAgain, false)) return World().Get<engine::Window>().Close();
  SaveSystem::Settings().Flush();
  shown = engine::StorageProblem::None;  // asks anew when that was in vain
}

void SavesWarning::Update() {
  constexpr float patience = 1;  // another program may be busy with a file for a moment
  engine::StorageProblem problem = SaveSystem::Problem();
  bool isProblem = problem != engine::StorageProblem::None;
  // Counts only unbroken trouble: 0.6 seconds, one good frame and another 0.6 never pass the limit
  // of 1.
  lasts = isProblem ? lasts + Time().RealDelta() : 0;
  if (!isProblem) toldProblem = false;
  if (popup) return;
  if (lasts > patience && !toldProblem) {
    return Tell("SavesNotStored", std::string(engine::NameOf(problem)), toldProblem);
  }
  if (toldLosses || !SaveSystem::Settings().HasLosses()) return;
  // While there are characters, the losses count as told without a window.
  if (!CharacterDatabase::CharacterIds().empty()) {
    toldLosses = true;
  } else {
    Tell("SavesDamaged", "Damaged", toldLosses);
  }
}

// `told` is set only when the window closes, and must be a member, as the callback keeps a
// reference to it after this call.
void SavesWarning::Tell(const char* heading, const std::string& text, bool& told) {
  auto* windows = Object().Scene().FindFirst<GenericWindows>();
  if (!windows) return;  // between two scenes
  popup = &windows->GetDefaultWindow();
  popup->Open(Localize(heading), Localize(text), Localize("Okay"), {}, [this, &told] {
    told = true;
    popup = nullptr;
  });
}

}  // namespace game
