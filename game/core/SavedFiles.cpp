#include "game/core/SavedFiles.h"

#include <algorithm>
#include <chrono>
#include <set>
#include <thread>

#include "engine/device/Files.h"
#include "engine/device/SettingsStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"
#include "game/core/FileSystem.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seal.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr const char* notesKey = "UnfinishedFiles";
constexpr const char* ending = ".qvx";

// A common file system writes the names of files by itself five seconds after it has begun with
// them, and the settings much later. Patience ends before that.
constexpr double rest = 1, patience = 4, pause = 10;  // seconds
double Now() { return engine::World::Current().clock.RealTime(); }

std::string SumIn(const fs::path& file) {
  auto text = engine::ReadFile(file);
  return text ? SumOf(*text) : "";
}

}  // namespace

// One change that a commit holds. Of what lies beside its place only the sum is here, which tells
// it from a later text. What found no room there is here itself.
struct SavedFiles::Note {
  std::string key;
  std::string sum;
  std::string text;
  std::string before;  // the sum of what it replaces, if it doesn't lie beside it
  bool isAnew = false;

  static void Describe(engine::Description<Note>& d) {
    d.Field("key", &Note::key)
        .Field("sum", &Note::sum)
        .Field("text", &Note::text)
        .Field("before", &Note::before)
        .Field("isAnew", &Note::isAnew);
  }
};

SavedFiles::SavedFiles(fs::path ownFolder, engine::SettingsStore& ownStore)
    : folder(std::move(ownFolder)), store(&ownStore) {
  ownStore.Committing.Add(this, &SavedFiles::BeforeCommit);
  ownStore.Committed.Add(this, &SavedFiles::AfterCommit);
  ownStore.TidyingUp.Add(this, &SavedFiles::KeepAllTwice);
  if (ownStore.IsRead()) FinishLastRun();
}

// Keys hold the ids of characters, which may come from elsewhere with a restored save.
fs::path SavedFiles::FileOf(const std::string& key) const {
  return FileSystem::Inside(folder, key + ending);
}

void SavedFiles::Save(const std::string& key, std::string text, const Check& isSound) {
  FileOf(key);  // throws
  Change& change = changes[key];
  change = {.text = Sealed(std::move(text)),
            .isSound = isSound,
            .isAnew = change.isAnew,
            .isStuck = change.isStuck};
}

void SavedFiles::Delete(const std::string& key) {
  FileOf(key);
  Change& change = changes[key];
  change = {.text = {}, .isSound = {}, .isAnew = true, .isStuck = change.isStuck};
}

void SavedFiles::DeleteFolder(const std::string& key) {
  for (const std::string& each : KeysBelow(key)) Delete(each);
}

std::vector<std::string> SavedFiles::KeysBelow(const std::string& key) const {
  const std::string below = fs::path(key) / "";
  std::set<std::string> keys;
  for (fs::path file : engine::FilesBelow(FileSystem::Inside(folder, key))) {
    if (file.extension() == ".backup") file.replace_extension();
    if (file.extension() == ending) keys.insert(below + file.replace_extension().string());
  }
  for (const auto& [each, change] : changes) {
    if (each.starts_with(below)) keys.insert(each);
  }
  return {keys.begin(), keys.end()};
}

bool SavedFiles::Load(const std::string& key, const Check& take) {
  const fs::path file = FileOf(key);
  std::vector<std::string> broken;
  bool isDamaged = false;
  auto offer = [&](std::string text) {
    if (text.empty()) return false;
    const Seal seal = BreakSeal(text);
    if (seal != Seal::Broken && take(text)) return true;
    // A whole text that nobody wants is of some other kind.
    isDamaged |= seal != Seal::Whole;
    if (seal == Seal::Broken) broken.push_back(std::move(text));
    return false;
  };
  auto newest = changes.find(key);
  if (newest != changes.end()) {
    if (offer(newest->second.text)) return true;
    if (newest->second.isAnew) return false;
  }
  auto exists = [](const fs::path& path) { return fs::exists(path); };
  std::vector<fs::path> places{file, engine::BackupOf(file)};
  auto found = copies.find(key);
  if (found != copies.end() && found->second.backup == Backup::Foreign) places.pop_back();
  for (const fs::path& path : places) {
    const auto text = engine::ReadFile(path);
    // The disk can't read it any more, or a power cut has left only its name, or not even that.
    if (!text || text->empty()) isDamaged |= std::ranges::any_of(places, exists);
    if (!text || !offer(*text)) continue;
    if (isDamaged) damaged.insert_or_assign(key, Rescue::FromBackup);
    if (found == copies.end() || (isDamaged && found->second.isTwice)) {
      Copies& known = copies[key];
      known.isTwice = false;
      known.restsUntil = known.waitsUntil = Now() + rest;
    }
    return true;
  }
  if (isDamaged) damaged.insert_or_assign(key, Rescue::Lost);
  // Better than nothing.
  return std::ranges::any_of(broken, take);
}

bool SavedFiles::Exists(const std::string& key) const {
  auto newest = changes.find(key);
  if (newest != changes.end()) return !newest->second.text.empty();
  const fs::path file = FileOf(key);
  return fs::exists(file) || fs::exists(engine::BackupOf(file));
}

void SavedFiles::FinishLastRun() {
  isFinished = true;
  Envelope<Note> notes;
  ReadRecord(store->GetString(notesKey), notes);
  for (Note& note : notes.Objects) {
    try {
      const fs::path file = FileOf(note.key);
      const bool isBeside = !note.sum.empty();
      if (isBeside) {
        note.text = engine::ReadFile(engine::PlaceBeside(file)).value_or("");
        std::string whole = note.text;
        if (SumOf(note.text) != note.sum || BreakSeal(whole) == Seal::Broken) continue;
      } else if (fs::exists(file) && SumIn(file) != note.before) {
        continue;  // done, and perhaps changed since
      }
      changes.try_emplace(note.key, Change{.text = std::move(note.text),
                                           .isSound = {},
                                           .isAnew = note.isAnew,
                                           .isBeside = isBeside,
                                           .isNoted = true});
    } catch (const std::exception& error) {
      engine::LogError(error.what());
    }
  }
  if (!changes.empty()) PlaceAll();
}

void SavedFiles::BeforeCommit() {
  if (!isFinished) return;
  for (auto& [key, change] : changes) {
    if (change.isNoted) continue;
    isNoting = true;
    // As long as it is stuck, what lies beside its place may be the last text that is safe.
    if (change.text.empty() || change.isBeside || change.isStuck) continue;
    change.isBeside = Try([&] { engine::WriteBeside(FileOf(key), change.text); });
  }
  if (isNoting) {
    WriteNotes();
  } else if (!changes.empty()) {
    PlaceAll();
  } else {
    KeepNextTwice();
  }
}

void SavedFiles::AfterCommit() {
  if (!isFinished) FinishLastRun();
  if (!std::exchange(isNoting, false)) return;
  for (auto& [key, change] : changes) change.isNoted = true;
  PlaceAll();
}

void SavedFiles::WriteNotes() {
  Envelope<Note> notes;
  for (const auto& [key, change] : changes) {
    Note& note = notes.Objects.emplace_back(Note{.key = key, .isAnew = change.isAnew});
    if (change.isBeside) {
      note.sum = SumOf(change.text);
    } else {
      note.text = change.text;
      note.before = SumIn(FileOf(key));
    }
  }
  store->SetString(notesKey, engine::ToJson(notes));
}

void SavedFiles::PlaceAll() {
  constexpr double pause = 2;  // seconds
  const double now = Now();
  const bool triesAgain = now >= nextTry;
  if (triesAgain) nextTry = now + pause;
  for (auto each = changes.begin(); each != changes.end();) {
    auto& [key, change] = *each;
    if (change.isStuck && !triesAgain) {
      ++each;
    } else if (Try([&] { Place(key, change); })) {
      each = changes.erase(each);
    } else {
      change.isStuck = true;
      // Its next text must not take the place of this one before that is safe elsewhere.
      if (change.isBeside) change.isBeside = change.isNoted = false;
      ++each;
    }
  }
  if (changes.empty()) problem = engine::StorageProblem::None;
}

void SavedFiles::Place(const std::string& key, const Change& change) {
  const fs::path file = FileOf(key);
  if (change.text.empty()) return Remove(key);
  if (!change.isBeside) engine::WriteBeside(file, change.text);
  const fs::path backup = engine::BackupOf(file);
  const Condition before = ConditionBefore(key, change);
  if (before == Condition::Damaged) fs::rename(file, engine::PlaceAside(file));
  Copies& known = copies[key];
  auto found = damaged.find(key);
  const bool wasLost = found != damaged.end() && found->second == Rescue::Lost;
  if (wasLost && !known.written && fs::exists(backup)) {
    fs::rename(backup, engine::PlaceAside(file));  // it may be easier to mend
  }
  const bool hasBackup = fs::exists(backup);
  if (change.isAnew && hasBackup) known.backup = Backup::Foreign;
  // A backup that the disk has is worth more than a text that it may not have yet.
  const bool movesOver = known.isSafe || known.backup == Backup::New || !hasBackup;
  const bool keepsBackup = before == Condition::Whole && movesOver;
  known.isAwaited = false;
  engine::PutInPlace(file, keepsBackup);
  const double now = Now();
  if (keepsBackup) known.backup = known.isSafe ? Backup::Safe : Backup::New;
  if (known.isSafe || !known.written) known.waitsUntil = now + patience;
  known.restsUntil = now + rest;
  known.written.emplace(file);
  known.isSafe = known.isTwice = false;
}

// The backup first: whoever is killed in between must not find it again.
void SavedFiles::Remove(const std::string& key) {
  const fs::path file = FileOf(key);
  fs::remove(engine::BackupOf(file));
  fs::remove(file);
  fs::remove(engine::PlaceBeside(file));
  copies.erase(key);
  std::error_code isNotEmpty;
  if (file.parent_path() != folder) fs::remove(file.parent_path(), isNotEmpty);
}

SavedFiles::Condition SavedFiles::ConditionBefore(const std::string& key,
                                                  const Change& change) const {
  const fs::path file = FileOf(key);
  if (change.isAnew || !fs::exists(file)) return Condition::Missing;
  auto known = copies.find(key);
  if (known != copies.end() && known->second.written == Stamp(file)) return Condition::Whole;
  std::string text = engine::ReadFile(file).value_or("");
  if (text.empty()) return Condition::Unknown;
  const Seal seal = BreakSeal(text);
  if (seal == Seal::None && !change.isSound) return Condition::Unknown;
  const bool isWhole = seal == Seal::Whole || (seal == Seal::None && change.isSound(text));
  return isWhole ? Condition::Whole : Condition::Damaged;
}

SavedFiles::Files SavedFiles::Unsafe() const {
  Files files;
  for (const auto& [key, known] : copies) {
    if (known.IsOnDisk()) continue;
    const fs::path file = FileOf(key);
    if (!known.isSafe) files[key].push_back(file);
    if (known.backup == Backup::New) files[key].push_back(engine::BackupOf(file));
  }
  return files;
}

// The settings first: they alone tell what belongs together, and the system leaves them lying for
// half a minute.
SavedFiles::Files SavedFiles::WaitForDisk(const fs::path& settings, Files files) {
  if (!engine::WaitForDisk(settings)) return {};
  std::erase_if(files, [](const auto& each) {
    return !std::ranges::all_of(each.second, engine::WaitForDisk);
  });
  return files;
}

std::packaged_task<SavedFiles::Files()> SavedFiles::SetOut() {
  std::packaged_task<Files()> waits(
      [settings = store->LastCommits(), files = Unsafe()] { return WaitForDisk(settings, files); });
  arriving = waits.get_future();
  for (auto& [key, known] : copies) {
    known.isAwaited = !known.IsOnDisk();
    known.waitsUntil = Now() + patience;
  }
  return waits;
}

void SavedFiles::Arrive() {
  const Files files = arriving.get();
  for (auto& [key, known] : copies) {
    if (!std::exchange(known.isAwaited, false)) continue;
    if (files.contains(key)) {
      known.isSafe = true;
      if (known.backup == Backup::New) known.backup = Backup::Safe;
    } else {
      known.restsUntil = known.waitsUntil = Now() + pause;
    }
  }
}

void SavedFiles::KeepTwice(const std::string& key, Copies& known) {
  auto sealOf = [](std::string text) { return BreakSeal(text); };
  const fs::path file = FileOf(key);
  const fs::path backup = engine::BackupOf(file);
  const std::string text = engine::ReadFile(file).value_or("");
  const std::string copy = engine::ReadFile(backup).value_or("");
  std::string record = text;
  const Seal seal = BreakSeal(record);
  const bool hasOther = !copy.empty() && known.backup != Backup::Foreign;
  known.restsUntil = Now() + rest;
  try {
    if (text == copy) {
      known.backup = Backup::Safe;
    } else if (seal == Seal::Whole && Sealed(record) != text) {
      Save(key, record, {});  // its seal has lost its name
    } else if (seal == Seal::Whole || (seal == Seal::None && !hasOther && !text.empty())) {
      // Texts of older games can't tell how they are. Any copy is better than none.
      engine::WriteFile(backup, text);
      known.backup = Backup::New;
    } else if (hasOther && damaged.contains(key) && sealOf(copy) == Seal::Whole) {
      engine::WriteBeside(file, copy);
      if (!text.empty()) fs::rename(file, engine::PlaceAside(file));
      engine::PutInPlace(file, false);
      known.isSafe = false;
    }
    known.isTwice = true;
  } catch (const fs::filesystem_error&) {
    known.restsUntil = Now() + pause;  // the text itself is safe, so nobody needs to be told
  }
}

void SavedFiles::KeepNextTwice() {
  if (arriving.valid()) {
    if (arriving.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    Arrive();
  }
  const double now = Now();
  auto isUnsafe = [now](const auto& each) {
    const Copies& known = each.second;
    return !known.IsOnDisk() && now >= std::min(known.restsUntil, known.waitsUntil);
  };
  if (std::ranges::any_of(copies, isUnsafe)) {
    // A slow disk must not hold up the end of the game.
    return std::thread(SetOut()).detach();
  }
  // One in a frame, since each has to be read and written.
  auto next = std::ranges::find_if(copies, [now](const auto& each) {
    const Copies& known = each.second;
    return known.IsOnDisk() && !known.isTwice && now >= known.restsUntil;
  });
  if (next != copies.end()) KeepTwice(next->first, next->second);
}

void SavedFiles::KeepAllTwice() {
  SetOut()();
  Arrive();
  for (auto& [key, known] : copies) {
    if (known.IsOnDisk() && !known.isTwice && !changes.contains(key)) KeepTwice(key, known);
  }
}

template <class Step>
bool SavedFiles::Try(const Step& step) {
  try {
    step();
    return true;
  } catch (const fs::filesystem_error& error) {
    engine::StorageProblem found = engine::ProblemOf(error.code());
    if (found != problem) engine::LogError(error.what());
    problem = found;
    return false;
  }
}

}  // namespace game
