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

struct Parcel;

// What became of a damaged text. What the disk only refuses to read may be back with the next
// start.
enum class RecoveryResult { FromBackup, Lost, Refused };

// Texts in files that change together with the settings store, as one: after a kill or a power cut,
// all that one commit of the store holds is there, or nothing of it.
//
// For that, the store holds each saved text itself until the disk has it in its file, and in the
// backup beside that. So the store alone tells what is true, and no file is ever ahead of it. What
// finds no place among the files is still safe.
class TransactionalFiles : public engine::Tracked {
 public:
  using Check = std::function<bool(const std::string&)>;

  TransactionalFiles(std::filesystem::path ownFolder, engine::KeyValueStore& ownStore);

  bool BelongTo(const engine::KeyValueStore& other) const { return store == &other; }

  void Save(const std::string& key, std::string text);
  void Delete(const std::string& key);
  void DeleteFolder(const std::string& key);
  // Of every text below a folder.
  std::vector<std::string> KeysBelow(const std::string& key) const;
  // Offers the text, then its backup, until one is taken; what is damaged last.
  bool Load(const std::string& key, const Check& take);
  bool Exists(const std::string& key) const;

  // Why a text hasn't got its file yet.
  engine::StorageProblem Problem() const { return problem; }
  // Whether there are some that this player may not read.
  bool AreLocked() const;
  // What this run has found damaged, by key.
  const std::map<std::string, RecoveryResult>& Damaged() const { return damaged; }

 private:
  std::filesystem::path FileOf(const std::string& key) const;
  // Its file, then the backup of that.
  std::array<std::filesystem::path, 2> PlacesOf(const std::string& key) const;
  std::string MarkOf(const std::filesystem::path& place) const;
  // What the store holds for this file. An empty text means that it goes.
  const std::string* Waiting(const std::string& key) const;
  std::vector<std::string> KeysWaiting(const std::string& below = "") const;
  std::string Read(const std::filesystem::path& file);
  // What the last run has left.
  void Begin();
  void FinishOlderGame();
  void PreferFiles();
  void AddSyncTasks(std::vector<engine::KeyValueStore::SyncTask>& errands);
  void Arrive(const std::vector<Parcel>& parcels);

  std::filesystem::path folder;
  engine::Ref<engine::KeyValueStore> store;
  std::map<std::string, RecoveryResult> damaged;
  // Files that couldn't be read, or were damaged. Whoever saves there next has never seen what they
  // hold, so they are kept aside: somebody may mend them, and the disk may read them again by then.
  std::set<std::filesystem::path> untaken;
  std::chrono::steady_clock::duration patience = std::chrono::seconds(2);  // for all together
  engine::StorageProblem problem = engine::StorageProblem::None;
};

}  // namespace game
