#pragma once

#include <string>

#include "engine/time/Task.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class GameServices;
class PopupWindow;
class SettingsTick;
class WaitWindow;

// Lets the player save all heroes to the cloud, and load them from there.
class CloudSaveSettings : public Window {
 public:
  void Save();
  void Load();
  // On devices whose cloud is a folder, lets the player choose another folder.
  void ChooseFolder() { Choose(this); }

  static void Describe(engine::Description<CloudSaveSettings>& d);

 protected:
  void Awake() override;
  void OnOpened() override;
  void OnClosed() override;

 private:
  // Shows the loading overlay, and starts to save or load. Does nothing while this window is
  // closing. A closing window no longer receives the event that hides the overlay, so the overlay
  // would never disappear.
  void Begin(void (GameServices::*work)());
  static engine::Task<> Choose(engine::Ref<CloudSaveSettings> self);
  void ShowState();
  void OnError(const std::string& text);
  void OnLoaded();
  void OnSaved();
  void OnOtherCopyFound();

  engine::Ref<SettingsTick> autoSaveTick;
  engine::Ref<engine::Button> loadButton;
  engine::Ref<engine::Button> saveButton;
  engine::Ref<engine::Label> lastSavedText;
  engine::Ref<engine::Label> folderText;
  engine::Ref<engine::SceneObject> folderRow;
  engine::Ref<WaitWindow> waitWindow;
  engine::Ref<PopupWindow> popupWindow;
};

}  // namespace game
