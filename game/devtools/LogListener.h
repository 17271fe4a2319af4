#pragma once

#include <functional>
#include <string>

#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/foundation/Singleton.h"

namespace engine {
class Label;
enum class LogKind;
}  // namespace engine

namespace game {

class Player;
class PopupWindow;

// Shows the log on top of the game, with buttons that print or change the state of the device and
// of the saves. Removes itself at once unless the setting "Logger" is 1 or the program was started
// with --console.
class LogListener : public Singleton<LogListener> {
 public:
  // Set by the option --console.
  static inline bool isWanted = false;

  void ClearText();

  void PrintUsedMemory();
  // ClearInventory, DeleteInventory and ClearEquipment ask for confirmation, and then remove the
  // items from the save files. The hero in the running game keeps the items: they are gone only
  // after the next start. If the game saves the hero's items before that, they aren't lost at all.
  void ClearInventory();
  void DeleteInventory();
  void ClearEquipment();
  void ToggleConsentDebug();
  void StartConsent();
  void ResetConsent();
  void PrintCurrentRewardedAdInfo();
  void PrintInGameTime();
  void DebugPrefsSaveSpeed();
  void LoadPrefs();
  void DebugAPIs();

  static void Describe(engine::Description<LogListener>& d);

 protected:
  void Awake() override;

 private:
  void AddText(const std::string& text);
  void AddTextNewLine(const std::string& text) { AddText("\n" + text); }
  void LogMessageReceived(engine::LogKind kind, std::string_view message);
  // Waits for the action, then logs the text. If the action throws, its error is logged first.
  engine::Task<> DebugAction(engine::Task<> action, std::string text);
  // Asks a question, and calls whenSure with the hero if the player agrees. In the main menu there
  // is no hero, so Ask only prints a message there.
  void Ask(const std::string& question, std::function<void(Player&)> whenSure);

  engine::Ref<engine::SceneObject> console;
  engine::Ref<engine::Label> textLabel;
  engine::Ref<PopupWindow> question;
};

}  // namespace game
