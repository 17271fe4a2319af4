#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <optional>
#include <string>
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
//
// A power cut takes what the disk hasn't got yet, also the text of a file that has its name
// already. So what has changed is brought there together, the settings first, while the game goes
// on. Until then no text takes the place of a backup that the disk has.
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
    bool isAnew = false;    // it has nothing to do with what lay there before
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
  enum class Backup {
    Safe,
    New,     // the disk may not have it
    Foreign  // it has nothing to do with the text, and is there for a power cut only
  };
  // What this run knows of a text in its place. All times are real time.
  struct Copies {
    std::optional<Stamp> written;  // by this run
    double restsUntil = 0;         // whoever saves often shouldn't have each text written twice
    double waitsUntil = 0;         // for the disk, at most
    bool isSafe = false;           // the disk has the text
    bool isTwice = false;          // the backup is the same
    Backup backup = Backup::Safe;
    bool isAwaited = false;  // since the disk is being waited for, nothing has changed here

    bool IsOnDisk() const { return isSafe && backup != Backup::New; }
  };
  using Files = std::map<std::string, std::vector<std::filesystem::path>>;  // by key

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
  // Those that a power cut can take.
  Files Unsafe() const;
  // Gives those that the disk has then.
  static Files WaitForDisk(const std::filesystem::path& settings, Files files);
  // Who calls it waits. Once it is through, all that hasn't changed meanwhile has arrived.
  std::packaged_task<Files()> SetOut();
  void Arrive();
  void KeepTwice(const std::string& key, Copies& known);
  void KeepNextTwice();
  void KeepAllTwice();
  template <class Step>
  bool Try(const Step& step);

  std::filesystem::path folder;
  engine::Ref<engine::SettingsStore> store;
  std::map<std::string, Change> changes;  // that aren't in their places yet
  std::map<std::string, Copies> copies;
  std::future<Files> arriving;
  std::map<std::string, Rescue> damaged;
  bool isFinished = false;  // what the last run had left
  bool isNoting = false;    // the next commit holds all changes
  engine::StorageProblem problem = engine::StorageProblem::None;
  double nextTry = 0;  // in real time
};

}  // namespace game
