#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/device/StorageProblem.h"
#include "engine/object/Ref.h"

namespace engine {
class SettingsStore;
}

namespace game {

// What became of a damaged text.
enum class Rescue { FromBackup, Lost };

// Texts in files that change together with the settings store, as one: after a kill, all that one
// commit of the store holds is there, or nothing of it.
//
// Until then, what is saved lies in memory. Before a commit each text is written beside its place,
// and the commit holds a note of them all. With it they count as saved; moving them into their
// places can be finished by the next start.
//
// The text before stays as the backup, until nobody has touched the file for a moment and the disk
// has it: then its own text lies there, too, and no damage to either costs anything.
class SavedFiles : public engine::Tracked {
 public:
  using Check = std::function<bool(const std::string&)>;

  SavedFiles(std::filesystem::path ownFolder, engine::SettingsStore& ownStore);

  bool BelongTo(const engine::SettingsStore& other) const { return store == &other; }

  // The text before becomes the backup if it is whole. "isSound" judges one that can't tell.
  void Save(const std::string& key, std::string text, const Check& isSound);
  // With its backup, or the next load would bring it back.
  void Delete(const std::string& key);
  void DeleteFolder(const std::string& key);
  // Of every text below a folder.
  std::vector<std::string> KeysBelow(const std::string& key) const;
  // Offers the text, then its backup, until one is taken; what is damaged last.
  bool Load(const std::string& key, const Check& take);
  bool Exists(const std::string& key) const;

  // Why something isn't in its place yet.
  engine::StorageProblem Problem() const { return problem; }
  // What this run has found damaged, by key.
  const std::map<std::string, Rescue>& Damaged() const { return damaged; }

 private:
  struct Note;
  struct Change {
    std::string text;  // none: the file goes
    Check isSound;
    bool isAnew = false;    // nothing stays of what lay there before, not even its backup
    bool isBeside = false;  // written, but not in its place
    bool isNoted = false;   // the store brings it back after a kill
    bool isStuck = false;   // its place refused it
  };
  // Tells whether a file is still as this run has written it. To read a long list only to see that
  // it is whole takes longer than to save it.
  struct Stamp {
    std::filesystem::file_time_type time;
    std::uintmax_t size;

    explicit Stamp(const std::filesystem::path& file)
        : time(last_write_time(file)), size(file_size(file)) {}
    bool operator==(const Stamp&) const = default;
  };

  enum class Condition { Missing, Whole, Damaged, Unknown };

  std::filesystem::path FileOf(const std::string& key) const;
  // What lies where this change belongs.
  Condition ConditionBefore(const std::string& key, const Change& change) const;

  void FinishLastRun();
  void BeforeCommit();
  void AfterCommit();
  void WriteNotes();
  void PlaceAll();
  void Place(const std::string& key, const Change& change);
  void Remove(const std::string& key);
  // False when there is no room.
  bool KeepTwice(const std::string& key);
  void KeepNextTwice();
  void KeepAllTwice();
  template <class Step>
  bool Try(const Step& step);

  std::filesystem::path folder;
  engine::Ref<engine::SettingsStore> store;
  std::map<std::string, Change> changes;  // that aren't in their places yet
  std::unordered_map<std::string, Stamp> written;
  // Texts that may have no backup of the same, and until when they are left alone, in real time.
  std::map<std::string, double> single;
  // One of them as it stands there, and whether the disk has it.
  std::pair<std::string, double> next;
  std::future<bool> isOnDisk;
  std::unordered_set<std::string> kept;  // twice
  std::map<std::string, Rescue> damaged;
  bool isFinished = false;  // what the last run had left
  bool isNoting = false;    // the next commit holds all changes
  engine::StorageProblem problem = engine::StorageProblem::None;
  double nextTry = 0;  // in real time
};

}  // namespace game
