#pragma once

#include <array>
#include <chrono>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/device/KeyValueStore.h"
#include "engine/device/StorageProblem.h"
#include "engine/object/Ref.h"

namespace game {

struct FileWrite;

// What became of a damaged text. Refused means that the disk can't read it at the moment. It may be
// readable after the next start.
enum class RecoveryResult { FromBackup, Lost, Refused };

// Saves texts in files that change together with the key-value store. If the process is killed or
// the power fails, either everything that one commit of the store contains is saved, or nothing of
// it.
//
// To achieve this, the store itself contains each saved text until the disk has it in its file and
// in the file's backup. So the store always has the newest state, and no file is ever newer than
// the store. Texts that can't be written to files are still safe in the store.
class TransactionalFiles : public engine::Tracked {
 public:
  using Check = std::function<bool(const std::string&)>;

  TransactionalFiles(std::filesystem::path ownFolder, engine::KeyValueStore& ownStore);

  bool BelongTo(const engine::KeyValueStore& other) const { return store == &other; }

  void Save(const std::string& key, std::string text);
  void Delete(const std::string& key);
  void DeleteFolder(const std::string& key);
  // Returns the keys of all texts below a folder.
  std::vector<std::string> KeysBelow(const std::string& key) const;
  // Loads a text: calls `take` with the newest version, then with its backup, until `take` returns
  // true. Damaged versions come last.
  bool Load(const std::string& key, const Check& take);
  bool Exists(const std::string& key) const;

  // Why the newest texts couldn't be written to their files; None if there was no problem.
  engine::StorageProblem Problem() const { return problem; }
  // Whether the user isn't allowed to read some of the save files.
  bool AreLocked() const;
  // The texts that this run has found damaged, by key.
  const std::map<std::string, RecoveryResult>& Damaged() const { return damaged; }

 private:
  std::filesystem::path FileOf(const std::string& key) const;
  // Returns the paths of the text's file and of its backup.
  std::array<std::filesystem::path, 2> PlacesOf(const std::string& key) const;
  std::string MarkOf(const std::filesystem::path& place) const;
  // Returns the waiting text of this key: the one in the store that still has to be written to its
  // file. Null if there is none. If the text is empty, the file still has to be deleted.
  const std::string* Waiting(const std::string& key) const;
  std::vector<std::string> KeysWaiting(const std::string& below = "") const;
  std::string Read(const std::filesystem::path& file);
  // Handles the texts that an earlier run has left in the store.
  void Begin();
  void FinishOlderGame();
  void PreferFiles();
  void AddSyncTasks(std::vector<engine::KeyValueStore::SyncTask>& tasks);
  void FinishSync(const std::vector<FileWrite>& writes);

  std::filesystem::path folder;
  engine::Ref<engine::KeyValueStore> store;
  std::map<std::string, RecoveryResult> damaged;
  // Files that were damaged or couldn't be read. Before Save overwrites such a file, it must be
  // quarantined: a developer may be able to repair it, or the disk may be able to read it later.
  std::set<std::filesystem::path> toQuarantine;
  // How long Read may still wait for the disk, over all of its calls together.
  std::chrono::steady_clock::duration retryTime = std::chrono::seconds(2);
  engine::StorageProblem problem = engine::StorageProblem::None;
};

}  // namespace game
