// Lets a developer try out cloud saves, the file dialog and the encryption of saves by hand.
#include "engine/device/services/Services.h"
#include "engine/time/Task.h"
#include "game/core/StringCipher.h"
#include "game/core/services/CloudServicesData.h"
#include "game/core/services/RawJson.h"
#include "game/devtools/experiments/Experiment.h"

namespace game::Testing {
namespace {

engine::Services& Platform() { return engine::World::Current().Get<engine::Services>(); }

// Stores a text in a cloud save that is separate from the game's own, and reads it again.
class TestCode : public Experiment {
 public:
  void SaveToCloud() {
    if (!Platform().games->IsSignedIn()) return Print("Not authenticated!");
    Print(std::string("Saving progress to the cloud... filename: ") + m_saveName);
    Save(saveString);
  }
  void LoadFromCloud() {
    Print("Loading game progress from the cloud.");
    Load(this);
  }
  // Opens a file dialog and prints the path of the chosen file.
  void showUI() { Choose(); }

  static void Describe(engine::Description<TestCode>& d) {
    d.Field("saveString", &TestCode::saveString)
        .Method("SaveToCloud", &TestCode::SaveToCloud)
        .Method("LoadFromCloud", &TestCode::LoadFromCloud)
        .Method("showUI", &TestCode::showUI);
  }

 private:
  static constexpr const char* m_saveName = "game_save_name";

  static engine::Task<bool> Open() {
    try {
      co_await Platform().games->OpenSavedGame(m_saveName);
      co_return true;
    } catch (const std::exception& error) {
      engine::LogWarning(std::string("Error opening game: ") + error.what());
      co_return false;
    }
  }

  static engine::Task<> Save(std::string text) {
    if (!co_await Open()) co_return;
    try {
      co_await Platform().games->CommitSavedGame(text);
      // The two spaces are intended: between them stands the description of the save, which is
      // empty.
      Print("Game  written");
    } catch (const std::exception& error) {
      engine::LogWarning(std::string("Error saving game: ") + error.what());
    }
  }

  static engine::Task<> Load(engine::Ref<TestCode> self) {
    if (!co_await Open()) co_return;
    try {
      const std::string text = co_await Platform().games->ReadSavedGame();
      Print("SaveGameLoaded, success=Success");
      if (text.empty()) {
        Print("No data saved to the cloud yet...");
        co_return;
      }
      Print("Decoding cloud data from bytes.");
      Print("Merging with existing game progress.");
      if (self) self->saveString = text;
    } catch (const std::exception& error) {
      engine::LogWarning(std::string("Error reading game: ") + error.what());
    }
  }

  static engine::Task<> Choose() {
    try {
      const auto file = co_await Platform().files->Pick();
      Print(file ? file->string() : "Nothing was chosen");
    } catch (const std::exception& error) {
      engine::LogWarning(error.what());
    }
  }

  std::string saveString;
};
ENGINE_CLASS(TestCode);

// Prints the size of a copy of all saves, plain and encrypted, and how long the encryption takes.
class SnapshotTest : public Experiment {
 public:
  void Test() { Measure(); }

  static void Describe(engine::Description<SnapshotTest>& d) {
    d.Method("Test", &SnapshotTest::Test);
  }

 private:
  static engine::Task<> Measure() {
    const CloudServicesData data = co_await CloudServicesData::Populate();
    const std::string json = engine::ToJson(data);
    Print(std::to_string(json.size()));
    std::string locked;
    {
      SimpleStopwatch stopwatch;
      locked = StringCipher::Encrypt(json, "a trial key");
    }
    Print(std::to_string(locked.size()));
  }
};
ENGINE_CLASS(SnapshotTest);

}  // namespace
}  // namespace game::Testing
