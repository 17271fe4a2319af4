#include "game/ui/menu/SavesWindows.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Window.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/TransactionalFiles.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(UnreadableSaves);
ENGINE_CLASS(SavesWarning);

namespace {

// Translates a text into the language of the device. The language that the player has chosen isn't
// known here: it is stored in the saves, which can't be read.
std::string InDeviceLanguage(const std::string& key) {
  auto language = engine::ByName<Language>(engine::SystemLanguage());
  auto text = language ? Localization::Find(key, *language) : std::nullopt;
  return text ? *text : Localize(key);
}

using Damage = SavesWarning::Damage;

// Returns all damage that was found in the saves, by the key of the damaged data. The empty key
// stands for the key-value store, which holds names, levels and money of the heroes.
Damage FindDamage() {
  Damage damage = SaveSystem::Damaged();
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  if (settings.HasUsedBackup()) damage.emplace("", RecoveryResult::FromBackup);
  if (settings.HasLosses()) damage.emplace("", RecoveryResult::Lost);
  return damage;
}

// Returns what players call the data under this key, such as "Inventory (Ivo)" for the inventory of
// the hero Ivo.
std::string NameOfDamaged(const std::string& key) {
  constexpr std::pair<const char*, const char*> names[] = {{"Equipment", "Equipment"},
                                                           {"Inventory", "Inventory"},
                                                           {"PersonalStorage", "PersonalStorage"},
                                                           {"Storage", "SharedStorage"},
                                                           {"SkillTree", "SkillTree"},
                                                           {"Quest", "Quests"},
                                                           {"Location", "Map"}};
  if (key.empty()) return Localize("Heroes");
  auto isMeant = [&key](const auto& each) { return key.find(each.first) != key.npos; };
  auto known = std::ranges::find_if(names, isMeant);
  std::string name = Localize(known == std::end(names) ? "OtherThings" : known->second);
  for (const std::string& id : CharacterDatabase::CharacterIds()) {
    if (key.find(id) != key.npos) name += " (" + CharacterDatabase::GetName(id) + ")";
  }
  return name;
}

std::string TextAbout(const Damage& damage) {
  std::string text;
  for (const auto& [rescue, pattern] : {std::pair(RecoveryResult::FromBackup, "TakenFromBackup"),
                                        std::pair(RecoveryResult::Refused, "RefusedByDisk"),
                                        std::pair(RecoveryResult::Lost, "NotInBackup")}) {
    std::set<std::string> names;
    for (const auto& [key, found] : damage) {
      if (found == rescue) names.insert(NameOfDamaged(key));
    }
    if (names.empty()) continue;
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ", ") + name;
    text += (text.empty() ? "" : halfLine) + Format(Localize(pattern), list);
  }
  return text;
}

}  // namespace

void UnreadableSaves::Describe(engine::Description<UnreadableSaves>& d) {
  d.Needed("popup", &UnreadableSaves::popup).Needed("exitText", &UnreadableSaves::exitText);
}

void UnreadableSaves::Update() {
  engine::StorageProblem problem = SaveSystem::ProblemOfReading();
  if (problem == shown || problem == engine::StorageProblem::None) return;
  // Report a disk error only when it lasts: a disk that is waking up recovers by itself, and the
  // backup may be readable.
  constexpr float reportAfter = 2.5;
  lasts += Time().RealDelta();
  if (problem == engine::StorageProblem::DiskError && lasts < reportAfter) return;
  shown = problem;
  Open();
}

void UnreadableSaves::Open() {
  bool isSecond = shown == engine::StorageProblem::SecondCopy;
  // If the saves are gone (see KeyValueStore::IsGone), only a restart can read them again.
  const bool canTry = !SaveSystem::Settings().IsGone();
  PopupWindow::Callback tryAgain;
  if (canTry) tryAgain = [this] { triesAgain = true; };
  exitText->SetText(InDeviceLanguage("Exit"));
  popup->Open(InDeviceLanguage(isSecond ? "GameRunsAlready" : "SavesUnreadable"),
              InDeviceLanguage(std::string(engine::NameOf(shown))),
              InDeviceLanguage(canTry ? "TryAgain" : "Exit"), tryAgain, [this] { Close(); });
}

void UnreadableSaves::Close() {
  if (!std::exchange(triesAgain, false)) return World().Get<engine::Window>().Close();
  SaveSystem::Settings().Flush();
  shown = engine::StorageProblem::None;  // opens the window again if the problem remains
}

void SavesWarning::Update() {
  if (SaveSystem::Settings().IsGone()) return LeadOut();
  constexpr float reportAfter = 1;  // seconds; another program may use the file for a moment
  engine::StorageProblem problem = SaveSystem::Problem();
  bool isProblem = problem != engine::StorageProblem::None;
  lasts = isProblem ? lasts + Time().RealDelta() : 0;
  if (!isProblem) toldProblem = false;
  if (popup) return;
  if (lasts > reportAfter && !toldProblem) {
    return Tell("SavesNotStored", Localize(std::string(engine::NameOf(problem))),
                [this] { toldProblem = true; });
  }
  const Damage found = FindDamage();
  Damage damage;
  std::ranges::set_difference(found, toldDamage, std::inserter(damage, damage.end()));
  if (damage.empty()) return;
  const bool isAllLost =
      SaveSystem::Settings().HasLosses() && CharacterDatabase::CharacterIds().empty();
  const bool isDamaged = std::ranges::any_of(
      damage, [](const auto& each) { return each.second != RecoveryResult::Refused; });
  Tell(isDamaged ? "SavesDamaged" : "SavesUnreadable",
       isAllLost ? Localize("Damaged") : TextAbout(damage), [this, found] { toldDamage = found; });
}

void SavesWarning::Tell(const char* heading, const std::string& text,
                        const std::function<void()>& wasRead) {
  auto* windows = Object().Scene().FindFirst<GenericWindows>();
  if (!windows) return;  // no window can open between two scenes
  popup = &windows->GetDefaultWindow();
  popup->Open(Localize(heading), text, Localize("Okay"), {}, [this, wasRead] {
    wasRead();
    popup = nullptr;
  });
}

// Opens a window that can only be left by quitting the game. The saves are gone: nothing is stored
// any more, and everything that has to be loaded looks as in a new game.
void SavesWarning::LeadOut() {
  auto* windows = wayOut ? nullptr : Object().Scene().FindFirst<GenericWindows>();
  if (!windows) return;
  wayOut = &windows->GetDefaultWindow();
  const std::string reason(engine::NameOf(SaveSystem::Settings().WhyGone()));
  wayOut->Open(Localize("SavesNotStored"), Localize(reason), Localize("Exit"), {},
               [this, openedAt = World().clock.RealTime()] {
                 // If the window is closed this soon, the player wanted to press something else. So
                 // don't quit. The window opens again.
                 constexpr double reading = 1;
                 wayOut = nullptr;
                 if (World().clock.RealTime() < openedAt + reading) return;
                 World().Get<engine::Window>().Close();
               });
}

}  // namespace game
