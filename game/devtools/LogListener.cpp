/*
 * Gathers messages in a text label and offers commands that print to it or change saved data. Text
 * comes in through two events, to which Awake subscribes: the game's own log is appended as it is,
 * while of the engine's log only errors get through. Commands that wipe a hero's items go through
 * Ask, which wants a confirmation first. A separate component at the end reports focus changes
 * through the game's log event, so its messages take the same path as the others.
 */
#include "game/devtools/LogListener.h"

#include <malloc.h>

#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/core/GameTimer.h"
#include "game/core/GlobalEvents.h"
#include "game/core/SaveSystem.h"
#include "game/core/services/RewardedAds.h"
#include "game/devtools/SimpleStopwatch.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/presentation/widgets/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(LogListener);

namespace {

const char* ToText(bool value) { return value ? "True" : "False"; }

}  // namespace

void LogListener::Describe(engine::Description<LogListener>& d) {
  d.Needed("console", &LogListener::console)
      .Needed("textLabel", &LogListener::textLabel)
      .Needed("question", &LogListener::question)
      .Method("ClearText", &LogListener::ClearText)
      .Method("PrintUsedMemory", &LogListener::PrintUsedMemory)
      .Method("ClearInventory", &LogListener::ClearInventory)
      .Method("DeleteInventory", &LogListener::DeleteInventory)
      .Method("ClearEquipment", &LogListener::ClearEquipment)
      .Method("ToggleConsentDebug", &LogListener::ToggleConsentDebug)
      .Method("StartConsent", &LogListener::StartConsent)
      .Method("ResetConsent", &LogListener::ResetConsent)
      .Method("PrintCurrentRewardedAdInfo", &LogListener::PrintCurrentRewardedAdInfo)
      .Method("PrintInGameTime", &LogListener::PrintInGameTime)
      .Method("DebugPrefsSaveSpeed", &LogListener::DebugPrefsSaveSpeed)
      .Method("LoadPrefs", &LogListener::LoadPrefs)
      .Method("DebugAPIs", &LogListener::DebugAPIs);
}

void LogListener::Awake() {
  // Leaves before Singleton::Awake, so that an unwanted listener doesn't become the instance. The
  // whole object goes, not just this component.
  if (!isWanted && SaveSystem::Settings().GetInt("Logger") != 1) return Object().Destroy();
  Singleton::Awake();
  // A second listener must not subscribe, or messages would be handled twice.
  if (Instance() != this) return;
  ClearText();
  GlobalEvents::LogEvent.Add(this, &LogListener::AddText);
  engine::LogWritten.Add(this, &LogListener::LogMessageReceived);
  console->SetActive(false);
}

// Removes the oldest lines when the text gets too long.
void LogListener::AddText(const std::string& text) {
  constexpr std::size_t maxLength = 6000;
  std::string all = textLabel->Text() + text;
  // Cuts just after a line break, so no line or multi-byte letter is split. With 6500 bytes the
  // search starts at 500; if the next break is at 520, 521 bytes go and 5979 stay. If there is no
  // break from there on, npos + 1 wraps to 0 and nothing is erased, so the text stays longer until
  // a later call finds one.
  if (all.size() > maxLength) all.erase(0, all.find('\n', all.size() - maxLength) + 1);
  textLabel->SetText(all);
}

void LogListener::ClearText() { textLabel->SetText(""); }

void LogListener::LogMessageReceived(engine::LogKind kind, std::string_view message) {
  if (kind == engine::LogKind::Error) AddTextNewLine(std::string(message));
}

// The hero is looked up again when the question is confirmed, because the one from the time of
// asking may be gone by then. In that case nothing happens. whenSure can therefore rely on getting
// an existing hero.
void LogListener::Ask(const std::string& text, std::function<void(Player&)> whenSure) {
  if (!Player::Current()) return AddTextNewLine("Only with a hero in the game");
  question->Open("", text, "OK", [whenSure = std::move(whenSure)] {
    if (Player* hero = Player::Current()) whenSure(*hero);
  });
}

void LogListener::PrintUsedMemory() {
  // Adds the heap and the blocks that malloc maps separately. This is what the allocator has taken
  // from the system, including memory that was freed but not given back.
  const double bytes = static_cast<double>(mallinfo2().arena + mallinfo2().hblkhd);
  // Rounds to two decimals: 123456789 bytes become 123.456789, then 12346 after scaling and
  // rounding, and finally 123.46.
  AddText(Format("{0} mb\n", std::nearbyint(bytes * 0.000001 * 100) / 100));
}

void LogListener::ClearInventory() {
  Ask("Clear the inventory?", [this](Player& hero) {
    // Overwrites the saved text with an empty one but keeps the entry, whereas DeleteInventory
    // removes the file. Neither touches the items that the hero has loaded.
    SaveSystem::SaveText(PlayerItems::Of(hero).Inventory().SaveKey(), "");
    AddText("Inventory cleared");
  });
}

void LogListener::DeleteInventory() {
  Ask("Delete the inventory?", [this](Player& hero) {
    SaveSystem::DeleteFile(PlayerItems::Of(hero).Inventory().SaveKey());
    AddText("Inventory deleted");
  });
}

void LogListener::ClearEquipment() {
  Ask("Delete the equipment?", [this](Player& hero) {
    SaveSystem::DeleteFile(Equipment::Of(hero).SaveKey());
    AddText("Equipment cleared");
  });
}

void LogListener::ToggleConsentDebug() {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  // Any value except 0 counts as on and is switched to 0, and 0 is switched to 1.
  const bool isOn = settings.GetInt("ConsentDebug") == 0;
  settings.SetInt("ConsentDebug", isOn);
  AddText(std::string("ConsentTest was set to ") + ToText(isOn) + "\n");
}

// Asks the service directly, not through RewardedAds, so no ad is loaded afterwards and
// ConsentInfoUpdatedEvent doesn't fire.
void LogListener::StartConsent() { World().Get<engine::Services>().advertising->AskConsent(); }

void LogListener::ResetConsent() { RewardedAds::ResetConsent(); }

void LogListener::PrintCurrentRewardedAdInfo() {
  // Without a RewardedAds instance this also reports that no ad is loaded.
  const auto* ads = RewardedAds::Instance();
  AddText(std::string(ads && ads->AdIsReachable() ? "An ad is loaded" : "No ad is loaded") + "\n");
}

void LogListener::PrintInGameTime() { AddText(std::to_string(GameTimer::CurrentTime()) + "\n"); }

void LogListener::DebugPrefsSaveSpeed() {
  const auto start = Testing::SimpleStopwatch::Clock::now();
  SaveSystem::Settings().Flush();
  AddTextNewLine(
      Testing::SimpleStopwatch::ToString(Testing::SimpleStopwatch::Clock::now() - start));
}

void LogListener::LoadPrefs() {
  for (const auto& [key, value] : SaveSystem::Settings().All()) {
    // Don't show the account id: exported saves are encrypted with it.
    if (key == engine::LocalGameServices::accountKey) continue;
    // The settings hold values of several types, and visit hands Format the one that is stored.
    AddTextNewLine(key + ": " +
                   std::visit([](const auto& each) { return Format("{0}", each); }, value));
  }
}

// Takes its parameters by value because the callers don't wait for it, so their temporaries may be
// gone when it resumes. The text follows after an error too, below the error's message: it marks
// the end of the action, not its success.
engine::Task<> LogListener::DebugAction(engine::Task<> action, std::string text) {
  try {
    co_await action;
  } catch (const std::exception& error) {
    AddTextNewLine(error.what());
  }
  AddTextNewLine(text);
}

void LogListener::DebugAPIs() {
  const auto& services = World().Get<engine::Services>();
  AddTextNewLine(std::string("Instance is null: ") + ToText(!services.advertising));
  services.advertising->Load();
  AddTextNewLine("Advertising was initialized");
  const engine::Task<bool> consent = services.advertising->AskConsent();
  AddTextNewLine(std::string("Consent form available: ") + ToText(consent.IsDone()));
  services.analytics->LogEvent("Tested");
  AddTextNewLine("The event was sent");
  AddTextNewLine("///Trying to open the Cloud");
  // Neither of these two tasks is awaited, so the method returns without waiting for the cloud or
  // the review window, and their lines can appear in either order.
  DebugAction(services.games->OpenSavedGame("QuillmorSavedData"), "///Cloud was opened!");
  DebugAction(services.reviews->Ask(""), "Review window was called!");
}

namespace {

// Logs when the program's window gets or loses the focus, and when the program ends.
class EngineAutoFunctionsDebugger : public engine::Component {
 public:
  static void Describe(engine::Description<EngineAutoFunctionsDebugger>&) {}

 protected:
  // Logs the loss of the focus as a pause, too, because a phone would pause the program in this
  // case.
  void OnFocus(bool focused) override {
    GlobalEvents::CallLog(std::string("Focus Changed:") + ToText(focused));
    GlobalEvents::CallLog(std::string("Pause Changed:") + ToText(!focused));
  }
  void OnDestroy() override { GlobalEvents::CallLog("Application Quit"); }
};
ENGINE_CLASS(EngineAutoFunctionsDebugger);

}  // namespace
}  // namespace game
