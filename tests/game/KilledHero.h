// A hero whose game is killed in the middle of what he does. Whatever takes something and gives
// something gets one line in a test of its subject:
//
//   TEST_F(KilledHero, BuysSomething) { KeepsTogether([&] { shop.Buy(sword); }); }
#pragma once

#include <fstream>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/SettingsStore.h"
#include "game/core/SavedFiles.h"
#include "game/core/Seal.h"
#include "tests/KilledBetweenWrites.h"
#include "tests/Rounds.h"
#include "tests/game/RealGame.h"

namespace game {

class KilledHero : public RealGameTest {
 protected:
  using Texts = std::map<std::string, std::string>;

  // Kills the game between the writes of this action: the next one must find all of it or nothing.
  // What saves nothing is right, too.
  void KeepsTogether(const std::function<void()>& action) {
    Run(0.1);
    const Texts image = Read(memory.path);
    auto play = [&] {
      action();
      Run(0.1);
    };
    const Texts before = Saved();
    engine::KilledBetweenWrites game(memory.path);
    const int writes = game.Run(play);
    const Texts after = Saved();
    Restore(image);
    ASSERT_GE(writes, 0) << "it failed without being killed";
    for (int kill = 0; kill < writes; ++kill) {
      game.Run(play, kill);
      ++kills;
      const Texts found = Saved();
      Restore(image);
      const std::string fromBefore = Difference(before, found),
                        fromAfter = Difference(found, after);
      ASSERT_TRUE(fromBefore.empty() || fromAfter.empty())
          << "killed before write " << kill << " of " << writes << ", the game keeps\n"
          << fromBefore << "but not\n"
          << fromAfter;
    }
  }
  int kills = 0;  // so far
  engine::SeededRandom random{3};

 private:
  static Texts Read(const std::filesystem::path& folder) {
    Texts files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      if (!file.is_regular_file()) continue;
      files[file.path().lexically_relative(folder)] = engine::ReadFile(file.path()).value();
    }
    return files;
  }
  // In place: the running game has some of them open.
  void Restore(const Texts& image) {
    for (const auto& [name, text] : Read(memory.path)) {
      if (!image.contains(name)) std::filesystem::remove(memory.path / name);
    }
    for (const auto& [name, text] : image) {
      std::filesystem::create_directories((memory.path / name).parent_path());
      std::ofstream(memory.path / name, std::ios::binary | std::ios::trunc) << text;
    }
  }
  // What the next game finds, also when the first ones are killed while they begin.
  Texts Saved() {
    engine::MemoryFolder next;
    std::filesystem::copy(memory.path, next.path, std::filesystem::copy_options::recursive);
    for (int begun = engine::Rounds(1); begun > 0; --begun) {
      engine::KilledBetweenWrites(next.path).Run([&] { Begin(next.path); }, random.Next(12));
      ++kills;
    }
    return Begin(next.path);
  }
  static Texts Begin(const std::filesystem::path& folder) {
    engine::SettingsStore settings(folder / "settings");
    SavedFiles files(folder, settings);
    Texts saved;
    for (const auto& [key, value] : settings.All()) {
      if (key != "UnfinishedFiles") {
        std::visit([&](const auto& each) { saved[key] = engine::ToJson(each); }, value);
      }
    }
    for (const auto& file : engine::FilesBelow(folder)) {
      if (file.extension() != ".qvx") continue;
      std::string text = engine::ReadFile(folder / file).value();
      EXPECT_NE(BreakSeal(text), Seal::Broken) << file;
      saved[file] = text;
    }
    return saved;
  }
  static std::string Difference(const Texts& one, const Texts& other) {
    std::string difference;
    auto compare = [&](const Texts& here, const Texts& there, bool isNew) {
      for (const auto& [key, text] : here) {
        auto found = there.find(key);
        if (found == there.end() || (!isNew && found->second != text)) {
          difference += "  " + key + ": " + (isNew ? "" : text) + " -> " +
                        (found == there.end() ? (isNew ? text : "") : found->second) + "\n";
        }
      }
    };
    compare(one, other, false);
    compare(other, one, true);
    return difference;
  }
};

}  // namespace game
