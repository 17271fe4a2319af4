// Kills the game in the middle of an action of the hero, and checks what the next start of the game
// finds in the save files. Every action that takes something and gives something in return (buying,
// for example) needs a test like this:
//
//   TEST_F(KilledHero, BuysSomething) { ExpectAtomic([&] { shop.Buy(sword); }); }
#pragma once

#include <deque>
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
  // Expects that the action is saved either completely or not at all. Kills the game before each
  // write to the disk that the action causes. Each time, starts the game again, and compares the
  // saves that it finds with those from before and from after the action.
  //
  // Also fails if an item has changed at the end without being saved. An action that changes
  // nothing passes.
  void ExpectAtomic(const std::function<void()>& action) {
    Run(0.1);
    FinishThreads();
    const Texts image = Image();
    Folders left;
    Leave(left);
    engine::Shared<bool> isPlayed;
    bool isLeft = false;  // whether "left" has the saves from after the action
    auto play = [&] {
      action();
      Run(0.1);
      *isPlayed = true;
      if (!replacesSaves) SaveAllItems();
    };
    const int changes = engine::KilledBetweenWrites(memory.path).Run(play, [&] {
      if (isLeft) return;
      isLeft = *isPlayed;
      Leave(left);
      ++kills;
    });
    if (!isLeft) Leave(left);
    const Texts told = Saved();
    Restore(image);
    ASSERT_GE(changes, 0) << "the action failed even without a kill";
    const std::vector<Texts> saved = Begin(left);
    const Texts &before = saved.front(), &after = saved.back();
    if (!replacesSaves) {
      ASSERT_EQ(Difference(ItemsIn(after), ItemsIn(told)), "")
          << "an item has changed without CallChanged, so it wasn't saved";
    }
    int write = 0;
    for (const Texts& found : saved) {
      const std::string fromBefore = Difference(before, found);
      const std::string fromAfter = Difference(found, after);
      ASSERT_TRUE(fromBefore.empty() || fromAfter.empty())
          << "killed before write " << write << ", the game keeps\n"
          << fromBefore << "but not\n"
          << fromAfter;
      ++write;
    }
  }

  // Copies of the save folder, made at different moments. Each contains what a game leaves behind
  // if it is killed at the moment of the copy.
  using Folders = std::deque<engine::TempFolder>;

  // Runs the action in a forked copy of this game. Returns how often the action has written to the
  // disk. Before each write, adds a copy of the save folder to "left".
  int Play(const std::function<void()>& action, Folders* left = nullptr) {
    FinishThreads();
    return engine::KilledBetweenWrites(memory.path).Run(action, [&] {
      if (!left) return;
      Leave(*left);
      ++kills;
    });
  }
  // Adds a copy of the present save folder to "left".
  void Leave(Folders& left) const { Copy(memory.path, left.emplace_back().path); }

  // Starts the game in each folder, and kills it in the middle of its start. Then starts the game
  // there once more, and returns the saves that it finds.
  std::vector<Texts> Begin(Folders& left) {
    for (int begun = engine::Rounds(1); begun > 0; --begun) KillWhileBeginning(left);
    std::vector<Texts> found;
    for (const auto& folder : left) {
      std::map<std::string, RecoveryResult> damaged;
      found.push_back(ReadSaves(folder.path, &damaged));
      EXPECT_TRUE(damaged.empty()) << "the game reports damaged saves after a kill";
    }
    return found;
  }
  Texts Saved() const {
    // A file can't be copied while another thread is just replacing it.
    engine::WaitForThreads();
    Folders left;
    Leave(left);
    return ReadSaves(left.front().path);
  }

  // The contents of all files in the save folder. Restore can write them back.
  Texts Image() const {
    Texts files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(memory.path)) {
      if (!file.is_regular_file()) continue;
      files[file.path().lexically_relative(memory.path)] = engine::ReadFile(file.path()).value();
    }
    return files;
  }
  // Writes the files back. Changes the existing files instead of replacing them, because the
  // running game has some of them open.
  void Restore(const Texts& image) const {
    for (const auto& [name, text] : Image()) {
      if (!image.contains(name)) std::filesystem::remove(memory.path / name);
    }
    for (const auto& [name, text] : image) {
      std::filesystem::create_directories((memory.path / name).parent_path());
      std::ofstream(memory.path / name, std::ios::binary | std::ios::trunc) << text;
    }
  }

  // Writes the number of killed games into the report of --gtest_output=xml.
  void TearDown() override { RecordProperty("kills", kills); }

  int kills = 0;  // number of killed games so far
  // Set this to true if the action replaces the save files. Such an action ends the running game.
  bool replacesSaves = false;
  engine::SeededRandom random{3};

 private:
  // Waits for all background threads. A forked copy of this process doesn't have these threads, and
  // would crash when it uses the result of one. Waits twice, because a finished task can start
  // another one.
  void FinishThreads() {
    for (int i = 0; i < 2; ++i) {
      engine::WaitForThreads();
      Run(0.02);
    }
    SaveSystem::Settings().SyncToDisk();
  }
  static void Copy(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
  }
  // Starts a game in each folder, and kills it at a random write to the disk. All these games are
  // started one after another in a single forked copy, because forking takes longer than starting a
  // game.
  void KillWhileBeginning(Folders& left) {
    struct Progress {
      std::size_t folder = 0;
      int changes = 0;  // number of writes to the disk in this folder so far
    };
    engine::Shared<Progress> now;
    Folders killed(left.size());
    std::vector<int> ends;
    for (std::size_t i = 0; i < left.size(); ++i) ends.push_back(random.Next(12));
    auto begin = [&] {
      for (const auto& folder : left) {
        ReadSaves(folder.path);
        *now = {now->folder + 1, 0};
      }
    };
    engine::KilledBetweenWrites(memory.path.parent_path()).Run(begin, [&] {
      if (now->changes++ != ends[now->folder]) return;
      Copy(left[now->folder].path, killed[now->folder].path);
      ++kills;
    });
    for (std::size_t i = 0; i < left.size(); ++i) {
      if (!is_empty(killed[i].path)) std::swap(left[i].path, killed[i].path);
    }
  }
  // Saves all items in their present state, even those that have changed without raising an event.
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
