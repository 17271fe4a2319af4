// Phones kill games at any moment. After that, each save must have its old text or its new text,
// never a part of one.
#include <gtest/gtest-spi.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <future>

#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "tests/KilledBetweenWrites.h"
#include "tests/Rounds.h"
#include "tests/TempFolder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// How far the saving process has come. The test can still read this after it has killed that
// process.
struct Progress {
  volatile int started;
  volatile int finished;
};

// The text of a save with this number. IsSound can tell from the text whether it is complete.
std::string Save(int number) {
  std::string text = std::to_string(number);
  text.append(1000 + static_cast<std::size_t>(number % 7) * 9000, '.');
  return text + " end of " + std::to_string(number);
}

bool IsSound(const std::string& text) {
  auto end = text.rfind(" end of ");
  return end != text.npos && text == Save(std::atoi(text.c_str() + end + 8));
}

int NumberOf(const fs::path& path) {
  auto text = ReadFile(path);
  return text && IsSound(*text) ? std::atoi(text->c_str()) : 0;
}

// Saves numbers in another process, kills that process at random moments, and checks which number
// is saved then.
class KilledProgram : public testing::Test {
 protected:
  using SaveNumber = std::function<void(const fs::path&, int number)>;
  using LoadNumber = std::function<int(const fs::path&)>;

  ~KilledProgram() override { munmap(progress, sizeof(Progress)); }

  void KeepsTheLastSaveOrTheOneBeingWritten(const SaveNumber& save, const LoadNumber& load) {
    const int kills = Rounds(15);
    int killedInASave = 0;
    for (int kill = 0; kill < kills; ++kill) {
      pid_t child = fork();
      if (child == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // ends the child even if the test ends early
        for (int number = progress->finished + 1;; ++number) {
          progress->started = number;
          save(path, number);
          progress->finished = number;
        }
      }
      // Kill the process after a few saves, or at the very start, while it opens the files.
      int enough = progress->finished + random.Range(0, 8);
      while (progress->started < enough) {
        usleep(100);
        ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "it ended by itself";
      }
      usleep(static_cast<useconds_t>(random.Range(0, 1500)));
      ::kill(child, SIGKILL);
      waitpid(child, nullptr, 0);
      killedInASave += progress->started != progress->finished;
      int loaded = load(path);
      ASSERT_TRUE(loaded == progress->finished || loaded == progress->started)
          << "kill " << kill << ": loaded " << loaded << ", finished " << progress->finished
          << ", started " << progress->started;
      progress->finished = loaded;
    }
    // Make sure that enough was tested: many saves, and many kills in the middle of a save.
    EXPECT_GT(progress->finished, kills);
    EXPECT_GT(killedInASave, kills / 3);
  }

 private:
  TempFolder folder;
  fs::path path = folder.path / "folder" / "save";
  Progress* progress = static_cast<Progress*>(
      mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  Random random{7};
};

}  // namespace

TEST_F(KilledProgram, KeepsAPlainFile) {
  KeepsTheLastSaveOrTheOneBeingWritten(
      [](const fs::path& path, int number) { WriteFile(path, Save(number)); }, NumberOf);
}

TEST_F(KilledProgram, KeepsSettingsTogether) {
  std::unique_ptr<KeyValueStore> store;
  KeepsTheLastSaveOrTheOneBeingWritten(
      [&store](const fs::path& path, int number) {
        if (!store) store = std::make_unique<KeyValueStore>(path);
        store->SetInt("number", number);
        store->SetString("copy", std::to_string(number));
        store->SetFloat("gold " + std::to_string(number % 5), 0.5f);
        store->Flush();
        if (number % 50 == 0) store->SyncToDisk();
      },
      [](const fs::path& path) {
        KeyValueStore read(path);
        int number = read.GetInt("number");
        // Both values were stored in the same commit, so they must always match.
        return read.GetString("copy", "0") == std::to_string(number) ? number : -1;
      });
}

// Run must return even when the copied process hangs: otherwise one such test would keep all others
// waiting.
TEST(KilledBetweenWrites, NeverHangs) {
  TempFolder folder;
  KilledBetweenWrites copies(folder.path);
  auto packing = std::async(std::launch::async, [] {
    for (int i = 0; i < 100'000; ++i) std::vector<std::string>(9, std::string(100, 'a'));
  });
  const auto work = [&] {
    packing.get();
    fs::create_directory(folder.path / "new");
  };
  EXPECT_EQ(copies.Run(work), 1);
  EXPECT_NONFATAL_FAILURE(copies.Run([] { pause(); }, [] {}, 1), "stands still");
}

// A killed program can leave half-written temporary files. They are no saves, so FilesBelow must
// not list them.
TEST(FilesBelow, LeavesOutWhatIsUnfinished) {
  TempFolder folder;
  WriteFile(folder.path / "deep" / "save", "whole");
  WriteTemp(folder.path / "deep" / "save", "half a sa");
  EXPECT_EQ(FilesBelow(folder.path), std::vector<fs::path>{"deep/save"});
  EXPECT_THROW(WriteFile("/proc/no/such/folder", ""), fs::filesystem_error);
}

}  // namespace engine
