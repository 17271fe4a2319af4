/*
 * Connects a settings window to the cloud work of GameServices. Save and Load go through Begin,
 * which opens the waiting overlay and starts the work; the work answers later through one of four
 * events, and each handler closes the overlay again. The handlers are registered in OnOpened and
 * removed in OnClosed. ShowState reads the stored time, the trouble and the folder afresh, so it
 * must run after anything that may change them.
 */
#include "game/ui/saves/CloudSaveSettings.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/device/DateTime.h"
#include "engine/device/services/Services.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/Settings.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/WaitWindow.h"
#include "game/ui/saves/GameServices.h"
#include "game/ui/settings/SettingsRows.h"

namespace game {

ENGINE_CLASS(CloudSaveSettings);

void CloudSaveSettings::Describe(engine::Description<CloudSaveSettings>& d) {
  d.Base<Window>()
      .Needed("autoSaveTick", &CloudSaveSettings::autoSaveTick)
      .Needed("loadButton", &CloudSaveSettings::loadButton)
      .Needed("saveButton", &CloudSaveSettings::saveButton)
      .Needed("lastSavedText", &CloudSaveSettings::lastSavedText)
      .Needed("folderText", &CloudSaveSettings::folderText)
      .Needed("folderRow", &CloudSaveSettings::folderRow)
      .Needed("waitWindow", &CloudSaveSettings::waitWindow)
      .Needed("popupWindow", &CloudSaveSettings::popupWindow)
      .Method("Save", &CloudSaveSettings::Save)
      .Method("Load", &CloudSaveSettings::Load)
      .Method("ChooseFolder", &CloudSaveSettings::ChooseFolder);
}

void CloudSaveSettings::Awake() {
  autoSaveTick->Initialize(Services::CloudAutoSave,
                           [](bool on) { Services::CloudAutoSave.SetValue(on); });
}

void CloudSaveSettings::OnOpened() {
  ShowState();
  GameServices& services = *GameServices::Instance();
  services.ErrorEvent.Add(this, &CloudSaveSettings::OnError);
  services.LoadedEvent.Add(this, &CloudSaveSettings::OnLoaded);
  services.SavedEvent.Add(this, &CloudSaveSettings::OnSaved);
  services.OtherCopyFoundEvent.Add(this, &CloudSaveSettings::OnOtherCopyFound);
}

// Must remove each handler that OnOpened adds, or it would stay registered after the window has
// closed. Unlike OnOpened, this tolerates that GameServices is gone.
void CloudSaveSettings::OnClosed() {
  GameServices* services = GameServices::Instance();
  if (!services) return;
  services->ErrorEvent.Remove(this, &CloudSaveSettings::OnError);
  services->LoadedEvent.Remove(this, &CloudSaveSettings::OnLoaded);
  services->SavedEvent.Remove(this, &CloudSaveSettings::OnSaved);
  services->OtherCopyFoundEvent.Remove(this, &CloudSaveSettings::OnOtherCopyFound);
}

void CloudSaveSettings::ShowState() {
  const std::int64_t saved = SaveSystem::LoadTime("LastSavedOnCloud");
  const std::string time =
      saved == 0 ? "-" : engine::Culture::Device().Format(engine::DateTime(saved));
  const std::string& trouble = GameServices::Instance()->Trouble();
  // Any trouble takes the place of the time, so an earlier successful save doesn't hide a present
  // problem.
  lastSavedText->SetText(trouble.empty() ? Format(Localize("LastSaved"), time) : Localize(trouble));
  const auto folder = World().Get<engine::Services>().games->CloudFolder();
  folderRow->SetActive(!folder.empty());
  folderText->SetText(folder.string());
}

void CloudSaveSettings::Begin(void (GameServices::*work)()) {
  if (!IsOpen()) return;
  waitWindow->Open();
  (GameServices::Instance()->*work)();
}

void CloudSaveSettings::Save() { Begin(&GameServices::Save); }
void CloudSaveSettings::Load() { Begin(&GameServices::Load); }

void CloudSaveSettings::OnError(const std::string& text) {
  waitWindow->Close();
  ShowState();
  popupWindow->Open(Localize("Error"), text, Localize("Okay"));
}

void CloudSaveSettings::OnLoaded() {
  waitWindow->Close();
  loadButton->SetInteractable(false);
}

void CloudSaveSettings::OnSaved() {
  waitWindow->Close();
  saveButton->SetInteractable(false);
  // GameServices stores the time and clears the trouble before it sends SavedEvent, so the label
  // gets the new time here.
  ShowState();
}

void CloudSaveSettings::OnOtherCopyFound() {
  waitWindow->Close();
  ShowState();
  const bool isDamaged = GameServices::Instance()->IsOtherCopyDamaged();
  // Agreeing goes through Begin again, so the overlay returns, and nothing starts if this window
  // has closed meanwhile.
  popupWindow->Open(Localize(isDamaged ? "DataWasNotSavedToCloud" : "OtherCopyFound"),
                    Localize(isDamaged ? "CloudCopyDamaged" : "OtherCopyFoundDescription"),
                    Localize("Replace"), [this] { Begin(&GameServices::SaveOverOtherCopy); });
}

// Static, with a Ref instead of this, because the window can be destroyed while the player is
// still choosing. So self is tested after the wait and before its first use. The chosen folder is
// set even if the window is gone.
engine::Task<> CloudSaveSettings::Choose(engine::Ref<CloudSaveSettings> self) {
  auto& services = engine::World::Current().Get<engine::Services>();
  std::string failure;
  try {
    const auto chosen = co_await services.files->PickFolder();
    if (chosen) services.games->SetCloudFolder(*chosen);
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (!self) co_return;
  if (!failure.empty()) self->OnError(failure);
  // Another folder may hold another copy, so both buttons work again after an earlier save or load
  // has disabled them. This also happens when the player has cancelled the choice.
  self->saveButton->SetInteractable(true);
  self->loadButton->SetInteractable(true);
  self->ShowState();
}

}  // namespace game
