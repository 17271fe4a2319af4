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

// Whoever saves often shouldn't have each text written twice.
double EndOfRest() {
  constexpr double rest = 1;  // seconds
  return engine::World::Current().clock.RealTime() + rest;
}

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
  for (const fs::path& path : {file, engine::BackupOf(file)}) {
    const auto text = engine::ReadFile(path);
    if (!text && fs::exists(path)) isDamaged = true;  // the disk can't read it any more
    if (!text || !offer(*text)) continue;
    if (isDamaged) damaged.insert_or_assign(key, Rescue::FromBackup);
    if (isDamaged || !kept.contains(key)) single.emplace(key, EndOfRest());
    return true;
  }
  if (isDamaged) damaged.insert_or_assign(key, Rescue::Lost);
  // Better than nothing.
  return std::ranges::any_of(broken, take);
}

bool SavedFiles::Exists(const std::string& key) const {
  auto newest = changes.find(key);
  return newest == changes.end() ? fs::exists(FileOf(key)) : !newest->second.text.empty();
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
  } else if (!single.empty()) {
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
  const double now = engine::World::Current().clock.RealTime();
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
  // The backup first: whoever is killed in between must not find the old text again.
  if (change.isAnew) fs::remove(engine::BackupOf(file));
  if (change.text.empty()) return Remove(key);
  if (!change.isBeside) engine::WriteBeside(file, change.text);
  const Condition before = ConditionBefore(key, change);
  if (before == Condition::Damaged) fs::rename(file, engine::PlaceAside(file));
  auto found = damaged.find(key);
  const bool wasLost = found != damaged.end() && found->second == Rescue::Lost;
  if (wasLost && !written.contains(key) && fs::exists(engine::BackupOf(file))) {
    fs::rename(engine::BackupOf(file), engine::PlaceAside(file));  // it may be easier to mend
  }
  engine::PutInPlace(file, before == Condition::Whole);
  written.insert_or_assign(key, Stamp(file));
  single.insert_or_assign(key, EndOfRest());
  kept.erase(key);
}

void SavedFiles::Remove(const std::string& key) {
  const fs::path file = FileOf(key);
  fs::remove(file);
  fs::remove(engine::PlaceBeside(file));
  written.erase(key);
  single.erase(key);
  std::error_code isNotEmpty;
  if (file.parent_path() != folder) fs::remove(file.parent_path(), isNotEmpty);
}

SavedFiles::Condition SavedFiles::ConditionBefore(const std::string& key,
                                                  const Change& change) const {
  const fs::path file = FileOf(key);
  if (change.isAnew || !fs::exists(file)) return Condition::Missing;
  auto known = written.find(key);
  if (known != written.end() && known->second == Stamp(file)) return Condition::Whole;
  std::string text = engine::ReadFile(file).value_or("");
  if (text.empty()) return Condition::Unknown;
  const Seal seal = BreakSeal(text);
  if (seal == Seal::None && !change.isSound) return Condition::Unknown;
  const bool isWhole = seal == Seal::Whole || (seal == Seal::None && change.isSound(text));
  return isWhole ? Condition::Whole : Condition::Damaged;
}

bool SavedFiles::KeepTwice(const std::string& key) {
  auto sealOf = [](std::string text) { return BreakSeal(text); };
  const fs::path file = FileOf(key);
  const fs::path backup = engine::BackupOf(file);
  const std::string text = engine::ReadFile(file).value_or("");
  const std::string copy = engine::ReadFile(backup).value_or("");
  const Seal seal = sealOf(text);
  try {
    if (text == copy) {
      // As it should be.
    } else if (seal == Seal::Whole || (seal == Seal::None && copy.empty())) {
      // Texts of older games can't tell how they are. Any copy is better than none.
      engine::WriteFile(backup, text);
    } else if (damaged.contains(key) && sealOf(copy) == Seal::Whole) {
      engine::WriteBeside(file, copy);
      if (fs::exists(file)) fs::rename(file, engine::PlaceAside(file));
      engine::PutInPlace(file, false);
    }
  } catch (const fs::filesystem_error&) {
    return false;  // the text itself is safe, so nobody needs to be told
  }
  kept.insert(key);
  return true;
}

// One after the other, since each has to be read and written. What the disk hasn't got yet, a power
// cut can still take: until then the text before is needed.
void SavedFiles::KeepNextTwice() {
  constexpr double pause = 10;  // seconds
  const double now = engine::World::Current().clock.RealTime();
  if (!isOnDisk.valid()) {
    auto rested =
        std::ranges::find_if(single, [&](const auto& each) { return each.second <= now; });
    if (rested == single.end()) return;
    next = *rested;
    std::packaged_task<bool()> waits(
        [file = FileOf(next.first)] { return engine::WaitForDisk(file); });
    isOnDisk = waits.get_future();
    std::thread(std::move(waits)).detach();  // a slow disk must not hold up the end of the game
  } else if (isOnDisk.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    const bool isSafe = isOnDisk.get();
    auto same = single.find(next.first);
    if (same == single.end() || same->second != next.second) return;  // there is a newer text
    if (isSafe && KeepTwice(next.first)) {
      single.erase(same);
    } else {
      same->second = now + pause;
    }
  }
}

void SavedFiles::KeepAllTwice() {
  std::erase_if(single, [this](const auto& each) {
    const std::string& key = each.first;
    return !changes.contains(key) && engine::WaitForDisk(FileOf(key)) && KeepTwice(key);
  });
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
