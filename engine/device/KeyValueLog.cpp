#include "engine/device/KeyValueLog.h"

#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>
#include <string_view>

#include "engine/device/Files.h"
#include "engine/object/Log.h"

namespace engine {
namespace {

// A commit is stored as its size, its checksum and its entries. An entry has a kind, a key and a
// value. Numbers are stored in the byte order of this device, since only this device reads them.
enum class Entry : char { Deleted, Int, Float, Text };

// An entry with this key holds Commit::first. It exists only if the commit also contains the
// changes of earlier commits.
constexpr const char* firstKey = "FirstCommit";

template <class T>
void Write(std::string& bytes, const T& number) {
  bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
}
void WriteText(std::string& bytes, std::string_view text) {
  Write(bytes, static_cast<std::uint32_t>(text.size()));
  bytes += text;
}

// These remove a value from the front of the bytes and return it. If the bytes end too early, the
// missing ones count as zeros.
template <class T>
T Take(std::string_view& bytes) {
  T number{};
  if (bytes.size() < sizeof(number)) {
    bytes = {};
  } else {
    std::memcpy(&number, bytes.data(), sizeof(number));
    bytes.remove_prefix(sizeof(number));
  }
  return number;
}
std::string_view TakeText(std::string_view& bytes) {
  const auto size = Take<std::uint32_t>(bytes);
  const std::string_view text = bytes.substr(0, size);
  bytes.remove_prefix(text.size());
  return text;
}

void WriteEntry(std::string& bytes, const std::string& key, const StoredValues& values) {
  auto found = values.find(key);
  const auto* value = found == values.end() ? nullptr : &found->second;
  Write(bytes, value ? static_cast<Entry>(value->index() + 1) : Entry::Deleted);
  WriteText(bytes, key);
  if (!value) return;
  if (auto* text = std::get_if<std::string>(value)) {
    WriteText(bytes, *text);
  } else if (auto* number = std::get_if<int>(value)) {
    Write(bytes, *number);
  } else {
    Write(bytes, std::get<float>(*value));
  }
}

std::uint32_t SumOfCommit(std::string_view commit) {
  return static_cast<std::uint32_t>(
      crc32_z(0, reinterpret_cast<const Bytef*>(commit.data()), commit.size()));
}

KeyValueLog::Commit ReadCommit(std::string_view bytes) {
  KeyValueLog::Commit commit;
  while (!bytes.empty()) {
    const auto kind = Take<Entry>(bytes);
    std::optional<StoredValue>& value = commit.changes[std::string(TakeText(bytes))];
    if (kind == Entry::Int) value = Take<int>(bytes);
    if (kind == Entry::Float) value = Take<float>(bytes);
    if (kind == Entry::Text) value = std::string(TakeText(bytes));
  }
  auto numberAt = [&commit](const char* key, int otherwise) {
    const auto& number = commit.changes[key];
    return number && std::holds_alternative<int>(*number) ? std::get<int>(*number) : otherwise;
  };
  commit.number = numberAt(KeyValueLog::numberKey, 0);
  commit.first = numberAt(firstKey, commit.number);
  commit.changes.erase(firstKey);
  return commit;
}

}  // namespace

int KeyValueLog::NumberOf(const StoredValues& values) {
  auto found = values.find(numberKey);
  const int* number = found == values.end() ? nullptr : std::get_if<int>(&found->second);
  return number ? *number : 0;
}

KeyValueLog::KeyValueLog(const std::filesystem::path& settings) : path(settings) { path += ".log"; }

void KeyValueLog::Open(const char* mode) {
  auto open = [&] {
    file.reset(std::fopen(path.c_str(), mode));
    problem = file ? StorageProblem::None : ProblemOf({errno, std::generic_category()});
  };
  open();
  if (problem != StorageProblem::NoAccess) return;
  // The log may belong to another user of this device. Replace it by a copy of our own, which is
  // possible if we may write to the folder.
  try {
    if (const auto bytes = ReadFile(path)) WriteFile(path, *bytes);
  } catch (const std::filesystem::filesystem_error&) {
    return;
  }
  open();
}

void KeyValueLog::BeginAnew() {
  Open("wb");
  missing.clear();
  unfinished = 0;
}

bool KeyValueLog::IsEmpty() const {
  std::error_code unknown;
  return std::filesystem::file_size(path, unknown) == 0;
}

void KeyValueLog::GoOn() {
  // Remove the incomplete commit at the end of the log. Read would stop there, and wouldn't find
  // the commits that are appended from now on.
  std::error_code ignored;
  if (unfinished > 0) std::filesystem::resize_file(path, Size() - unfinished, ignored);
  unfinished = 0;
  Open("ab");
}

void KeyValueLog::End() {
  if (file && ftruncate(fileno(file.get()), 0) != 0) LogError(path.string() + " can't be emptied");
  file.reset();
}

std::uintmax_t KeyValueLog::Size() const {
  std::error_code missing;
  const std::uintmax_t size = std::filesystem::file_size(path, missing);
  return missing ? 0 : size;
}

void KeyValueLog::ForgetFirst(std::uintmax_t size) {
  const std::uintmax_t all = Size();
  if (!file || all < size) return;
  // Read only the part that stays: reading megabytes would stall a frame.
  std::string rest(all - size, 0);
  std::ifstream log(path, std::ios::binary);
  log.seekg(static_cast<std::streamoff>(size));
  if (!log.read(rest.data(), static_cast<std::streamsize>(rest.size()))) return;
  try {
    WriteFile(path, rest);
    GoOn();
  } catch (const std::filesystem::filesystem_error&) {
    // Keep the longer log: it does no harm.
  }
}

bool KeyValueLog::Write(const StoredValues& values,
                        const std::set<std::string, std::less<>>& keys) {
  std::uint32_t sizeAndSum[2]{};
  adding.assign(sizeof(sizeAndSum), 0);
  for (const std::string& key : keys) WriteEntry(adding, key, values);
  if (!missing.empty()) {
    for (const std::string& key : missing) WriteEntry(adding, key, values);
    WriteEntry(adding, firstKey, {{firstKey, firstMissing}});
  }
  const std::string_view commit = std::string_view(adding).substr(sizeof(sizeAndSum));
  sizeAndSum[0] = static_cast<std::uint32_t>(commit.size());
  sizeAndSum[1] = SumOfCommit(commit);
  std::memcpy(adding.data(), sizeAndSum, sizeof(sizeAndSum));
  return std::fwrite(adding.data(), 1, adding.size(), file.get()) == adding.size() &&
         std::fflush(file.get()) == 0;
}

void KeyValueLog::Add(const StoredValues& values, const std::set<std::string, std::less<>>& keys) {
  if (!file) GoOn();
  if (keys.empty() && missing.empty()) return;
  const long end = file ? std::ftell(file.get()) : 0;
  if (file && Write(values, keys)) {
    missing.clear();
    problem = StorageProblem::None;
    return;
  }
  const StorageProblem found = file ? ProblemOf({errno, std::generic_category()}) : problem;
  if (missing.empty()) firstMissing = NumberOf(values);
  missing.insert(keys.begin(), keys.end());
  if (file) {
    // Remove the part of this commit that was written. Read would stop there, and wouldn't find
    // later commits. If the part can't be removed, the disk is gone, so there is no log to
    // continue.
    file.reset();
    std::error_code gone;
    std::filesystem::resize_file(path, static_cast<std::uintmax_t>(end), gone);
    if (!gone) GoOn();
  }
  problem = found;
}

std::optional<std::vector<KeyValueLog::Commit>> KeyValueLog::Read() {
  const std::optional<std::string> bytes = ReadFile(path);
  if (!bytes && IsThere(path)) return std::nullopt;
  std::vector<Commit> commits;
  unfinished = 0;
  isDamaged = false;
  for (std::string_view rest = bytes ? std::string_view(*bytes) : ""; !rest.empty();) {
    unfinished = rest.size();
    const auto size = Take<std::uint32_t>(rest);
    const auto sum = Take<std::uint32_t>(rest);
    const std::string_view commit = rest.substr(0, size);
    // After a power cut, the end of the file can consist of zeros. They would look like empty
    // commits.
    if (size == 0 || commit.size() < size) break;
    if (SumOfCommit(commit) == sum) {
      commits.push_back(ReadCommit(commit));
    } else {
      isDamaged = true;
    }
    rest.remove_prefix(size);
    unfinished = 0;
  }
  return commits;
}

void KeyValueLog::Apply(const Commit& commit, StoredValues& values) {
  for (const auto& [key, value] : commit.changes) {
    if (value) {
      values.insert_or_assign(key, *value);
    } else {
      values.erase(key);
    }
  }
}

bool KeyValueLog::Replay(const std::vector<Commit>& commits, StoredValues& values) {
  bool isWhole = true;
  for (const Commit& commit : commits) {
    const int known = NumberOf(values);
    if (commit.number <= known) continue;
    isWhole &= commit.first <= known + 1;
    Apply(commit, values);
  }
  return isWhole;
}

// These commits belong to the file with these values if two things are true. The function then
// returns false.
// - The log contains the file's last commit, or begins with the commit after that.
// - Applying the log again, up to the file's last commit, doesn't change the values. One commit
//   alone would prove little: often it only deletes a key that other files don't have either.
bool KeyValueLog::AreOfAnother(const std::vector<Commit>& commits,
                               const StoredValues& values) const {
  const int known = NumberOf(values);
  if (commits.empty() || commits.back().number < known) return false;
  const auto last = std::ranges::find(commits, known, &Commit::number);
  if (last == commits.end()) return !isDamaged && commits.front().first > known + 1;
  // Damaged commits are missing in the list, and may have changed the same keys as the commits
  // before them. So begin after the last gap in the list.
  auto first = last;
  while (first != commits.begin() && std::prev(first)->number + 1 >= first->first) --first;
  StoredValues logged = values;
  std::for_each(first, last + 1, [&logged](const Commit& commit) { Apply(commit, logged); });
  return logged != values;
}

void KeyValueLog::SetAside() {
  std::error_code ignored;
  std::filesystem::rename(path, QuarantinePathOf(path), ignored);
}

}  // namespace engine
