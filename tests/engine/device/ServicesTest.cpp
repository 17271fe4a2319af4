#include <thread>

#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Links.h"
#include "engine/device/services/Services.h"
#include "tests/FullDisk.h"
#include "tests/PowerCut.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Puts scripts in the place of desktop programs such as xdg-open. The scripts answer as the real
// programs would, without opening any window.
class PlayedDesktop : public testing::Test {
 protected:
  PlayedDesktop() { setenv("PATH", (programs.string() + ":" + path).c_str(), 1); }
  ~PlayedDesktop() override { setenv("PATH", path.c_str(), 1); }

  void Install(const std::string& name, const std::string& script) {
    WriteFile(programs / name, "#!/bin/sh\n" + script);
    fs::permissions(programs / name, fs::perms::owner_all);
  }
  template <class T>
  auto Await(Task<T> task) {
    for (int i = 0; i < 5000 && !task.IsDone(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      world.Frames(1);
    }
    EXPECT_TRUE(task.IsDone());
    return task.Result();
  }

  TempFolder folder;
  fs::path programs = folder.path / "programs";
  std::string path = std::getenv("PATH");
  TestWorld world;
  Folders folders{folder.path / "data", folder.path / "cache"};
  Services services{world, folders};
};

// Waits until another program has written this file, and returns its text.
std::string NotedIn(const fs::path& file) {
  for (int i = 0; i < 5000 && !fs::exists(file); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return ReadFile(file).value_or("");
}

}  // namespace

TEST_F(PlayedDesktop, OpensLinksWithoutAShell) {
  fs::path note = folder.path / "note";
  Install("xdg-open", "printf '%s' \"$1\" > " + note.string() + ".new\nmv " + note.string() +
                          ".new " + note.string());
  EXPECT_TRUE(OpenLink("https://example.org/$(touch broken)?a=1&b=\"2\""));
  EXPECT_EQ(NotedIn(note), "https://example.org/$(touch broken)?a=1&b=\"2\"");
  fs::remove(note);
  EXPECT_TRUE(OpenLink(MailLink("help@example.org", "Що & як?", "a\nb")));
  EXPECT_EQ(NotedIn(note),
            "mailto:help@example.org?subject=%D0%A9%D0%BE%20%26%20%D1%8F%D0%BA%3F&body=a%0Ab");
  for (const char* link : {"file:///etc/passwd", "--help", "", "javascript:x", "/bin/sh"}) {
    EXPECT_FALSE(OpenLink(link)) << link;
  }
}

TEST_F(PlayedDesktop, ReportsThatNoProgramCanOpenALink) {
  setenv("PATH", programs.c_str(), 1);
  EXPECT_FALSE(OpenLink("https://example.org"));
  WriteFile(folder.path / "picture.png", "");
  EXPECT_FALSE(services.sharing->Share(folder.path / "picture.png", "", ""));
}

TEST_F(PlayedDesktop, ExportsAndPicksFilesWhileTheGameGoesOn) {
  fs::path save = folder.path / "game.gd";
  fs::path place = folder.path / "my saves; rm -r";
  WriteFile(save, "everything");
  Install("zenity", "sleep 0.05; echo '" + place.string() + "'");
  EXPECT_EQ(Await(services.files->Export(save)), place);
  EXPECT_EQ(ReadFile(place), "everything");
  EXPECT_EQ(Await(services.files->Pick()), place);
  Install("zenity", "exit 1");  // the player has pressed "Cancel"
  EXPECT_EQ(Await(services.files->Export(save)), std::nullopt);
  EXPECT_EQ(Await(services.files->Pick()), std::nullopt);
  // The game may end while the dialog is still open. That must not hang or crash.
  Install("zenity", "exec sleep 1000");
  services.files->Pick();
}

TEST_F(PlayedDesktop, LeavesTheOlderExportWhenTheDiskIsFull) {
  const fs::path place = folder.path / "heroes";
  WriteFile(place, "older");
  WriteFile(folder.path / "game.gd", "everything");
  Install("zenity", "echo '" + place.string() + "'");
  {
    FullDisk full;
    EXPECT_THROW(Await(services.files->Export(folder.path / "game.gd")), std::exception);
  }
  EXPECT_EQ(ReadFile(place), "older");
}

TEST_F(PlayedDesktop, LeavesTheOlderCopyInTheCloudWhenTheDiskRefuses) {
  GameServices& games = *services.games;
  Await(games.SignIn());
  Await(games.OpenSavedGame("save"));
  Await(games.CommitSavedGame("older"));
  Disk::Refuse(true);
  EXPECT_THROW(Await(games.CommitSavedGame("newer")), std::exception);
  Disk::Refuse(false);
  EXPECT_EQ(Await(games.ReadSavedGame()), "older");
  EXPECT_EQ(FilesBelow(games.CloudFolder()).size(), 1u);
}

TEST_F(PlayedDesktop, ExportsToAFolderWithoutAnyDialog) {
  setenv("PATH", programs.c_str(), 1);
  EXPECT_THROW(Await(services.files->Pick()), std::runtime_error);
  EXPECT_THROW(Await(services.files->PickFolder()), std::runtime_error);
  WriteFile(folder.path / "game.gd", "everything");
  const auto place = Await(services.files->Export(folder.path / "game.gd"));
  ASSERT_TRUE(place);
  EXPECT_EQ(ReadFile(*place), "everything");
  EXPECT_EQ(Await(services.files->Pick()), place);
}

TEST_F(PlayedDesktop, KeepsTheCloudInAFolder) {
  GameServices& games = *services.games;
  EXPECT_THROW(Await(games.OpenSavedGame("save")), std::runtime_error);
  Await(games.SignIn());
  EXPECT_EQ(games.AccountId(), "player");
  Await(games.OpenSavedGame("save"));
  EXPECT_EQ(Await(games.ReadSavedGame()), "");
  std::string data("\x1f\x8b\0x", 4);
  Await(games.CommitSavedGame(data));

  // The game is started a second time.
  Services later(world, folders);
  EXPECT_FALSE(later.games->IsSignedIn());
  Await(later.games->SignIn());
  EXPECT_EQ(later.games->AccountId(), games.AccountId());
  Await(later.games->OpenSavedGame("save"));
  EXPECT_EQ(Await(later.games->ReadSavedGame()), data);

  // The player chooses another folder, which another program synchronizes between machines.
  auto& settings = world.Add<KeyValueStore>(folder.path / "settings");
  settings.SetString(LocalGameServices::accountKey, "somebody");
  later.games->SetCloudFolder(folder.path / "shared");
  Await(later.games->SignIn());
  EXPECT_EQ(later.games->AccountId(), "somebody");
  Await(later.games->OpenSavedGame("save"));
  Await(later.games->CommitSavedGame("other"));
  EXPECT_EQ(ReadFile(folder.path / "shared" / "save"), "other");

  // Two machines may write to the shared folder at the same time. Neither may touch the unfinished
  // file of the other.
  WriteTemp(folder.path / "shared" / "save", "half of ano");
  Await(later.games->CommitSavedGame("third"));
  EXPECT_EQ(ReadFile(folder.path / "shared" / "save"), "third");
  EXPECT_EQ(ReadFile(TempPathOf(folder.path / "shared" / "save")), "half of ano");
  // No save is as large as this file. Reading it would take up all memory, so it must be refused.
  fs::resize_file(folder.path / "shared" / "save", 1 << 30);
  EXPECT_THROW(Await(later.games->ReadSavedGame()), std::runtime_error);
  // If the disk with the chosen folder is missing, the game must not create a folder in its place.
  fs::remove_all(folder.path / "shared");
  EXPECT_THROW(Await(later.games->OpenSavedGame("save")), std::runtime_error);
  later.games->ReportScore("level", 7);
  EXPECT_FALSE(fs::exists(folder.path / "shared"));
  settings.SetString(LocalGameServices::folderKey, "");

  games.ReportScore("level", 7);
  games.ReportScore("level", 5);
  games.ReportScore("gear", 980);
  EXPECT_EQ(ReadFile(folders.data / "cloud" / "scores.txt"),
            "{\n  \"gear\": 980,\n  \"level\": 7\n}");
}

}  // namespace engine
