// A hero whose game is killed in the middle of what he does. Whatever takes something and gives
// something gets one line in a test of its subject:
//
//   TEST_F(KilledHero, BuysSomething) { KeepsTogether([&] { shop.Buy(sword); }); }
#pragma once

#include <fstream>

#include "engine/device/Files.h"
#include "game/items/equipment/Equipment.h"
#include "tests/KilledBetweenWrites.h"
#include "tests/Rounds.h"
#include "tests/game/RealGame.h"
#include "tests/game/Saves.h"

namespace game {

class KilledHero : public RealGameTest {
 protected:
  // Kills the game between the writes of this action: the next one must find all of it or nothing.
  // What changes nothing is right, too; but what the game holds in the end must be saved.
  void KeepsTogether(const std::function<void()>& action) {
    Run(0.1);
    auto play = [&] {
      action();
      Run(0.1);
    };
    const Texts image = Image();
    const Texts before = Saved();
    const int writes = Play(play);
    const Texts after = Saved();
    Restore(image);
    ASSERT_GE(writes, 0) << "it failed without being killed";
    if (!replacesSaves) {
      Play([&] {
        play();
        SaveAllItems();
      });
      const std::string untold = Difference(ItemsIn(after), ItemsIn(Saved()));
      Restore(image);
      ASSERT_EQ(untold, "") << "an item has changed, and nobody has told its list";
    }
    for (int kill = 0; kill < writes; ++kill) {
      Play(play, kill);
      const Texts found = Saved();
      Restore(image);
      const std::string fromBefore = Difference(before, found);
      const std::string fromAfter = Difference(found, after);
      ASSERT_TRUE(fromBefore.empty() || fromAfter.empty())
          << "killed before write " << kill << " of " << writes << ", the game keeps\n"
          << fromBefore << "but not\n"
          << fromAfter;
    }
  }

  // Runs it in a copy of this game. Gives the number of writes.
  int Play(const std::function<void()>& action, int killBefore = INT32_MAX) {
    ++kills;
    return engine::KilledBetweenWrites(memory.path).Run(action, killBefore);
  }
  // What the next game finds, also when the first ones are killed while they begin.
  Texts Saved() {
    engine::MemoryFolder next;
    std::filesystem::copy(memory.path, next.path, std::filesystem::copy_options::recursive);
    for (int begun = engine::Rounds(1); begun > 0; --begun) {
      engine::KilledBetweenWrites(next.path).Run([&] { ReadSaves(next.path); }, random.Next(12));
      ++kills;
    }
    return ReadSaves(next.path);
  }

  // The files as they are, to go back to them.
  Texts Image() const {
    Texts files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(memory.path)) {
      if (!file.is_regular_file()) continue;
      files[file.path().lexically_relative(memory.path)] = engine::ReadFile(file.path()).value();
    }
    return files;
  }
  // In place: the running game has some of them open.
  void Restore(const Texts& image) const {
    for (const auto& [name, text] : Image()) {
      if (!image.contains(name)) std::filesystem::remove(memory.path / name);
    }
    for (const auto& [name, text] : image) {
      std::filesystem::create_directories((memory.path / name).parent_path());
      std::ofstream(memory.path / name, std::ios::binary | std::ios::trunc) << text;
    }
  }

  // For who wants to know how much was tried: --gtest_output=xml.
  void TearDown() override { RecordProperty("kills", kills); }

  int kills = 0;               // so far
  bool replacesSaves = false;  // below the running game, which ends then
  engine::SeededRandom random{3};

 private:
  // As the game holds them, whoever was told of a change.
  void SaveAllItems() {
    auto saveAll = [](const auto& items) {
      for (const auto& item : items) {
        if (item) item->CallChanged();
      }
    };
    auto& items = PlayerItems::Of(*player);
    for (ItemContainer* each :
         {&items.Inventory(), &items.PersonalStorage(), &items.SharedStorage()}) {
      saveAll(each->GetItems());
    }
    saveAll(player->Object().Get<Equipment>()->GetItems());
    Run(0.1);
  }
  static Texts ItemsIn(Texts saved) {
    std::erase_if(saved, [](const auto& each) {
      return each.second.find("baseItemId") == std::string::npos;
    });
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
