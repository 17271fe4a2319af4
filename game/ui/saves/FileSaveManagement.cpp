/*
 * Moves all heroes to a file and back. Both directions sign in first, since Password is built from
 * the account id. Exporting packs and encrypts the data, writes it to the cache and hands that
 * file to the platform. Importing lets the player pick a file, reverses these steps in
 * ManageSelectedFile and asks in a DataWindow before RestoreSaves replaces anything. The work runs
 * in coroutines that can outlive the component, so they hold a Ref to it and test it after
 * waiting.
 */
#include "game/ui/saves/FileSaveManagement.h"

#include <optional>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/content/GZip.h"
#include "engine/device/Files.h"
#include "engine/device/services/Services.h"
#include "engine/time/World.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/services/CloudServicesData.h"
#include "game/core/services/Encryptor.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/WaitWindow.h"
#include "game/ui/saves/DataWindow.h"
#include "game/ui/saves/GameServices.h"

namespace game {

ENGINE_CLASS(FileSaveManagement);

namespace {

engine::Services& Platform() { return engine::World::Current().Get<engine::Services>(); }

// Shows the loading overlay as long as this object exists, even if an exception ends the work.
class Waiting {
 public:
  explicit Waiting(engine::Ref<WaitWindow> ownWindow) : window(ownWindow) { window->Open(); }
  // A copy would close the overlay when it ends, while the original still needs it.
  Waiting(const Waiting&) = delete;
  Waiting& operator=(const Waiting&) = delete;
  ~Waiting() {
    // The window can be destroyed during the work; the Ref is then empty.
    if (window) window->Close();
  }

 private:
  engine::Ref<WaitWindow> window;
};

engine::Task<> SignIn() {
  co_await Platform().games->SignIn();
  GlobalEvents::CallLog("Signed in");
}

}  // namespace

void FileSaveManagement::Describe(engine::Description<FileSaveManagement>& d) {
  d.Needed("waitWindow", &FileSaveManagement::waitWindow)
      .Needed("popupWindow", &FileSaveManagement::popupWindow)
      .Needed("salt", &FileSaveManagement::salt)
      .Method("TrySaveDataToFile", &FileSaveManagement::TrySaveDataToFile)
      .Method("TryLoadDataFromFile", &FileSaveManagement::TryLoadDataFromFile);
}

// Needs a finished sign-in for the account id. Import must arrive at the same password as Export,
// so changing the salt makes earlier files unreadable.
std::string FileSaveManagement::Password() const { return Platform().games->AccountId() + salt; }

void FileSaveManagement::Tell(const std::string& heading, const std::string& text) {
  popupWindow->Open(Localize(heading), text, Localize("Okay"));
}

engine::Task<> FileSaveManagement::Export(engine::Ref<FileSaveManagement> self) {
  const std::filesystem::path file = Platform().cache / "QuillmorGameData.gd";
  std::string failure;
  try {
    // Lives only inside this try block, so the overlay is gone before an error is told or the
    // platform asks for a place.
    const Waiting waiting(self->waitWindow);
    co_await SignIn();
    CloudServicesData data = co_await CloudServicesData::Populate();
    const std::string bytes = co_await CloudServicesData::Pack(std::move(data));
    if (!self) co_return;
    engine::WriteFile(file, Encryptor::EncryptBytes(bytes, self->Password()));
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (!self) co_return;
  if (!failure.empty()) {
    self->Tell("Error", failure);
    co_return;
  }
  try {
    const std::optional<std::filesystem::path> place = co_await Platform().files->Export(file);
    // Cancelling ends quietly here, whereas Import tells the player that no file was selected.
    if (!self || !place) co_return;  // the player has cancelled
    self->Tell("Success", Localize("File was exported successfully") + "\n" + place->string());
  } catch (const std::exception& error) {
    // The log gets the real cause; the player reads a general text.
    GlobalEvents::CallLog(error.what());
    if (self) self->Tell("Error", Localize("Couldn't export the file"));
  }
}

engine::Task<> FileSaveManagement::Import(engine::Ref<FileSaveManagement> self) {
  std::string failure;
  std::optional<std::filesystem::path> file;
  try {
    const Waiting waiting(self->waitWindow);
    co_await SignIn();
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (failure.empty()) {
    try {
      file = co_await Platform().files->Pick();
      if (!file) failure = Localize("No file was selected");
    } catch (const std::exception& error) {
      failure = Localize("Error while loading data from file ") + error.what();
    }
  }
  if (!self) co_return;
  failure.empty() ? self->ManageSelectedFile(*file) : self->Tell("Error", failure);
}

void FileSaveManagement::ManageSelectedFile(const std::filesystem::path& file) {
  try {
    const std::string locked =
        engine::ReadFile(file, engine::GameServices::largestSavedGame).value_or("");
    const auto text =
        engine::GUnzip(Encryptor::DecryptBytes(locked, Password()), CloudServicesData::largestText);
    // Empty text gets its own message. If the unzipping gives no text at all, value() throws
    // below, and the catch tells the player about a different account or a wrong file.
    if (text && text->empty()) return Tell("Error", Localize("Data is empty"));
    const CloudServicesData data = CloudServicesData::Unpack(text.value());
    // Thrown to reach the same catch, so the player reads the same text as for an unreadable file.
    if (data.IsEmpty()) throw std::runtime_error("the file contains no saved data");
    // The lambda copies data, because the answer comes after this function has returned.
    UserInterface::GetWindow<DataWindow>()->Open(data, [data](bool accepted) {
      if (accepted) RestoreSaves(data);
    });
  } catch (const std::exception& error) {
    GlobalEvents::CallLog(error.what());
    Tell("Error", Localize("You logged in with a different account than the one used to request "
                           "this data, or the wrong file was selected"));
  }
}

}  // namespace game
