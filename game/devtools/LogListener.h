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

// The game's log over the game itself, with buttons that look into the device and what is saved.
// Only there while the setting "Logger" is 1, or when the program was started with --console.
class LogListener : public Singleton<LogListener> {
 public:
  static inline bool isWanted = false;

  void ClearText();

  void PrintUsedMemory();
  // Both ask first: what is saved is gone at once, what lies in the bag with the next start.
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
  // A line when it is done, and another for whatever goes wrong.
  engine::Task<> DebugAction(engine::Task<> action, std::string text);
  // About the hero in the game; in the menu there is none.
  void Ask(const std::string& question, std::function<void(Player&)> whenSure);

  engine::Ref<engine::SceneObject> console;
  engine::Ref<engine::Label> textLabel;
  engine::Ref<PopupWindow> question;
};

}  // namespace game
