#include "game/core/TransactionalFiles.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <optional>
#include <thread>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "game/core/Checksum.h"
#include "game/core/FileSystem.h"
#include "game/core/SavedRecords.h"

namespace game {

namespace fs = std::filesystem;

// A text that BringToDisk has to write to its file.
struct FileWrite {
  std::string key;
  fs::path file;
  std::string text;
  std::set<fs::path> toQuarantine;  // files that must be quarantined before they are overwritten
  std::optional<fs::filesystem_error> failure;
};

namespace {

constexpr const char* ending = ".qvx";
// The prefix of the keys under which the key-value store holds waiting texts. These are texts that
// still have to be written to their files.
const std::string waitingPrefix = "File/";
// Keys with this prefix mark files that must be quarantined before a waiting text overwrites them.
// The store saves such a mark together with the text. So if the process is killed, the next run
// still quarantines the file first.
const std::string quarantinePrefix = "Untaken/";

// Returns the key of the text to which this file or backup belongs; empty for other files.
std::string KeyOf(fs::path file) {
  if (file.extension() == ".backup") file.replace_extension();
  return file.extension() == ending ? file.replace_extension().string() : "";
}

[[noreturn]] void Refuse(const fs::path& path) {
  throw fs::filesystem_error("the disk refuses", path, std::make_error_code(std::errc::io_error));
}

void WaitFor(const fs::path& path) {
  if (!engine::WaitForDisk(path)) Refuse(path);
}

using Step = std::function<void(FileWrite&)>;

void Try(const Step& step, FileWrite& write) {
  if (write.failure) return;
  try {
    step(write);
  } catch (const fs::filesystem_error& error) {
    write.failure = error;
  }
}

void ForEach(std::vector<FileWrite>& writes, const Step& step) {
  for (FileWrite& write : writes) Try(step, write);
}

// Runs the step for all texts at the same time, in several threads. Meant for steps that wait for
// the disk: many such waits at once take hardly longer than a single one.
void ForEachAtOnce(std::vector<FileWrite>& writes, const Step& step) {
  constexpr std::size_t maxThreads = 32;
  std::atomic<std::size_t> next = 0;
  auto work = [&] {
    for (std::size_t i; (i = next++) < writes.size();) Try(step, writes[i]);
  };
  std::vector<std::future<void>> helpers(std::min(writes.size(), maxThreads) - 1);
  for (auto& each : helpers) each = std::async(work);
  work();
}

void Quarantine(const fs::path& place) {
  if (!engine::IsThere(place)) return;
  fs::rename(place, engine::QuarantinePathOf(place));
  WaitFor(place.parent_path());
}

// Writes texts to their files, and then to the backups of these files. Runs in another thread.
//
// Must run only after the disk has the key-value store with the same texts, because no file may be
// newer than the store. Changes the backups only after the disk has the new files. So if the power
// fails, either the file or its backup is still intact.
void BringToDisk(std::vector<FileWrite>& writes, const fs::path& folder,
                 const engine::KeyValueStore& settings) {
  for (const bool isBackup : {false, true}) {
    auto placeOf = [isBackup](const FileWrite& write) {
      return isBackup ? engine::BackupOf(write.file) : write.file;
    };
    ForEach(writes, [&](FileWrite& write) {
      const fs::path place = placeOf(write);
      // The disk may have been pulled out or replaced since the last file was written.
      if (!settings.IsInPlace()) Refuse(place);
      if (write.toQuarantine.contains(place)) {
        Quarantine(place);
        write.toQuarantine.erase(place);
      }
      if (write.text.empty()) {
        fs::remove(place);
        return;
      }
      engine::WriteFile(place, WithChecksum(write.text));
    });
    ForEachAtOnce(writes, [&](const FileWrite& write) { WaitFor(placeOf(write)); });
  }
  // Also wait for the folders. Only then do the names of new files survive a power cut, and deleted
  // files stay deleted.
  ForEachAtOnce(writes, [&](const FileWrite& write) {
    fs::path parent = write.file.parent_path();
    std::error_code isNotEmpty;
    if (parent != folder) fs::remove(parent, isNotEmpty);
    for (; parent != folder; parent = parent.parent_path()) WaitFor(parent);
    WaitFor(folder);
  });
}

// Under this key, old versions of the game left a note before they wrote a text to its file. With
// the note, the next run can finish a save that was interrupted. The text is in a temporary file
// beside the target file, or in the note itself.
constexpr const char* notesKey = "UnfinishedFiles";
struct Note {
  std::string key;
  std::string sum;
  std::string text;
  std::string before;  // checksum of the old text that `text` replaces; only if `text` is set

  static void Describe(engine::Description<Note>& d) {
    d.Field("key", &Note::key)
        .Field("sum", &Note::sum)
        .Field("text", &Note::text)
        .Field("before", &Note::before);
  }
};

}  // namespace

TransactionalFiles::TransactionalFiles(fs::path ownFolder, engine::KeyValueStore& ownStore)
    : folder(std::move(ownFolder)), store(&ownStore) {
  ownStore.Committed.Add(this, &TransactionalFiles::Begin);
  ownStore.Syncing.Add(this, &TransactionalFiles::AddSyncTasks);
  ownStore.RetrySync();
  Begin();
}

void TransactionalFiles::Begin() {
  // If the store has notes under notesKey, an old version of the game has run in the meantime. Old
  // versions ignore the texts that wait in the store, so the files that they wrote are newer than
  // these texts.
  const bool hasOldVersionRun = store->Has(notesKey);
  if (hasOldVersionRun || store->Has(engine::KeyValueStore::mixedKey)) PreferFiles();
  if (hasOldVersionRun) FinishOlderGame();
}

void TransactionalFiles::FinishOlderGame() {
  Envelope<Note> notes;
  ReadRecord(store->GetString(notesKey), notes);
  store->Delete(notesKey);
  for (Note& note : notes.Objects) {
    const fs::path file = FileOf(note.key);
    if (note.sum.empty()) {
      const std::string present = engine::ReadFile(file).value_or("");
      if (!present.empty() && ChecksumOf(present) != note.before)
        continue;  // the old version has already replaced the text, and may have changed it since
    } else {
      note.text = engine::ReadFile(engine::TempPathOf(file)).value_or("");
      if (ChecksumOf(note.text) != note.sum) continue;
    }
    if (TakeChecksum(note.text) != Checksum::Broken)
      store->SetString(waitingPrefix + note.key, note.text);
  }
}

void TransactionalFiles::PreferFiles() {
  store->Delete(engine::KeyValueStore::mixedKey);
  for (const std::string& key : KeysWaiting()) {
    std::string text = Read(FileOf(key));
    if (TakeChecksum(text) == Checksum::Whole) {
      store->Delete(waitingPrefix + key);
    } else {
      // The file is damaged, or can't be read at the moment. Keep the waiting text. Save makes sure
      // that an unreadable file is quarantined before the text overwrites it.
      Save(key, store->GetString(waitingPrefix + key));
    }
  }
}

// Throws if the key leads out of the folder. That can happen, because keys contain the ids of
// characters, which may come from a backup copy of the save data.
fs::path TransactionalFiles::FileOf(const std::string& key) const {
  return FileSystem::Inside(folder, key + ending);
}

std::array<fs::path, 2> TransactionalFiles::PlacesOf(const std::string& key) const {
  const fs::path file = FileOf(key);
  return {file, engine::BackupOf(file)};
}

std::string TransactionalFiles::MarkOf(const fs::path& place) const {
  return quarantinePrefix + place.lexically_relative(folder).string();
}

const std::string* TransactionalFiles::Waiting(const std::string& key) const {
  const auto found = store->All().find(waitingPrefix + key);
  return found == store->All().end() ? nullptr : std::get_if<std::string>(&found->second);
}

std::vector<std::string> TransactionalFiles::KeysWaiting(const std::string& below) const {
  std::vector<std::string> keys;
  const std::string begin = waitingPrefix + below;
  for (auto each = store->All().lower_bound(begin);
       each != store->All().end() && each->first.starts_with(begin); ++each) {
    keys.push_back(each->first.substr(waitingPrefix.size()));
  }
  return keys;
}

void TransactionalFiles::Save(const std::string& key, std::string text) {
  // PlacesOf throws if the key leads out of the folder. In this case nothing must have changed, so
  // call it first.
  for (const fs::path& place : PlacesOf(key)) {
    if (toQuarantine.erase(place) > 0) store->SetInt(MarkOf(place), 1);
  }
  store->Set(waitingPrefix + key, std::move(text));
}

void TransactionalFiles::Delete(const std::string& key) {
  if (Exists(key)) Save(key, "");
}

void TransactionalFiles::DeleteFolder(const std::string& key) {
  for (const std::string& each : KeysBelow(key)) Delete(each);
}

std::vector<std::string> TransactionalFiles::KeysBelow(const std::string& key) const {
  const std::string below = fs::path(key) / "";
  const auto unfinished = KeysWaiting(below);
  std::set<std::string> keys(unfinished.begin(), unfinished.end());
  for (const fs::path& file : engine::FilesBelow(FileSystem::Inside(folder, key))) {
    const std::string found = KeyOf(file);
    if (!found.empty()) keys.insert(below + found);
  }
  return {keys.begin(), keys.end()};
}

// Reads a file. A disk that is waking up may refuse at first, so try again for a moment.
std::string TransactionalFiles::Read(const fs::path& file) {
  using Clock = std::chrono::steady_clock;
  std::optional<std::string> text = engine::ReadFile(file);
  const auto end = Clock::now() + retryTime;
  while (!text && engine::IsThere(file) && Clock::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    text = engine::ReadFile(file);
  }
  retryTime = end - Clock::now();
  if (!text && engine::IsThere(file)) toQuarantine.insert(file);
  return text.value_or("");
}

bool TransactionalFiles::Load(const std::string& key, const Check& take) {
  const auto [file, backup] = PlacesOf(key);
  std::vector<std::string> broken;
  bool isDamaged = false, isRefused = false;
  auto offer = [&](const fs::path& place, std::string text) {
    const Checksum checksum = TakeChecksum(text);
    if (checksum != Checksum::Broken && take(text)) return true;
    // If the checksum is right but `take` refuses the text, the file holds another kind of record.
    // That is no damage.
    if (checksum != Checksum::Whole) {
      isDamaged = true;
      toQuarantine.insert(place);
    }
    if (checksum == Checksum::Broken) broken.push_back(std::move(text));
    return false;
  };
  const std::string* newest = Waiting(key);
  if (newest && newest->empty()) return false;
  if (newest && take(*newest)) return true;

  const bool isThere = engine::IsThere(file) || engine::IsThere(backup);
  const std::pair<fs::path, std::string> copies[] = {{file, Read(file)}, {backup, Read(backup)}};
  for (const auto& [place, text] : copies) {
    // The file is empty or can't be read: the disk may be broken, or a power cut may have emptied
    // or removed the file.
    if (text.empty()) isDamaged |= isThere;
    isRefused |= text.empty() && toQuarantine.contains(place);
    if (text.empty() || !offer(place, text)) continue;
    if (isDamaged) damaged.insert_or_assign(key, RecoveryResult::FromBackup);
    if (!newest && copies[0].second != copies[1].second) {
      std::string record = text;
      TakeChecksum(record);
      Save(key, std::move(record));
    }
    return true;
  }
  if (isDamaged)
    damaged.insert_or_assign(key, isRefused ? RecoveryResult::Refused : RecoveryResult::Lost);
  // A damaged text is better than none.
  return std::ranges::any_of(broken, take);
}

bool TransactionalFiles::Exists(const std::string& key) const {
  // Call PlacesOf even if its result isn't needed: it throws if the key leads out of the folder.
  const auto places = PlacesOf(key);
  if (const std::string* newest = Waiting(key)) return !newest->empty();
  return std::ranges::any_of(places, engine::IsThere);
}

bool TransactionalFiles::AreLocked() const {
  std::error_code error;
  const auto others = fs::directory_options::skip_permission_denied;
  for (fs::recursive_directory_iterator each(folder, others, error), end; each != end;
       each.increment(error)) {
    const fs::path& path = each->path();
    const bool isOurs =
        !KeyOf(path).empty() || *path.lexically_relative(folder).begin() == "PlayerData";
    if (isOurs && !engine::MayRead(path)) return true;
  }
  return false;
}

void TransactionalFiles::AddSyncTasks(std::vector<engine::KeyValueStore::SyncTask>& tasks) {
  std::vector<FileWrite> writes;
  for (const std::string& key : KeysWaiting()) {
    FileWrite& write = writes.emplace_back(key, FileOf(key), *Waiting(key));
    for (const fs::path& place : PlacesOf(key)) {
      if (store->Has(MarkOf(place))) write.toQuarantine.insert(place);
    }
  }
  if (writes.empty()) return;
  tasks.push_back([self = engine::Ref(this), writes = std::move(writes), place = folder,
                   &settings = *store]() mutable -> std::function<void()> {
    BringToDisk(writes, place, settings);
    return [self, writes = std::move(writes)] {
      if (self) self->FinishSync(writes);
    };
  });
}

void TransactionalFiles::FinishSync(const std::vector<FileWrite>& writes) {
  engine::StorageProblem found = engine::StorageProblem::None;
  for (const FileWrite& write : writes) {
    for (const fs::path& place : PlacesOf(write.key)) {
      if (!write.toQuarantine.contains(place)) store->Delete(MarkOf(place));
    }
    if (write.failure) {
      found = engine::ProblemOf(write.failure->code());
      if (found != problem) engine::LogError(write.failure->what());
      continue;
    }
    const std::string* newest = Waiting(write.key);
    if (newest && *newest == write.text) store->Delete(waitingPrefix + write.key);
  }
  problem = found;
  if (found != engine::StorageProblem::None) store->RetrySync();
}

}  // namespace game
