#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>

#include "engine/device/StorageProblem.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

using StoredValue = std::variant<int, float, std::string>;
using StoredValues = std::map<std::string, StoredValue, std::less<>>;

// One database file of small values by key. Each value carries a checksum, so that damage never
// passes for a value.
class KeyValueFile {
 public:
  KeyValueFile() = default;
  ~KeyValueFile() { Close(); }
  KeyValueFile(const KeyValueFile&) = delete;
  KeyValueFile& operator=(const KeyValueFile&) = delete;

  // Waits for other programs, if at all, no longer than this.
  StorageProblem Open(const std::filesystem::path& path, int longestWaitInMilliseconds = 0);
  bool IsOpen() const { return database != nullptr; }
  void Close();
  // Whether another file has taken its place. Any thread may ask.
  bool IsReplaced() const;
  // Closing clears away what lies beside the file. This leaves it, for another disk may be there.
  void Abandon();

  // Adds all that is sound, also from a damaged file.
  StorageProblem Read(StoredValues& values);
  // Stores what the values say about these keys, all together or not at all.
  StorageProblem Write(const StoredValues& values, const std::set<std::string, std::less<>>& keys);
  // Moves what was written last from the log into the file itself. Waits for the disk. False when
  // that has failed: then both are needed.
  bool Checkpoint();

  // The database's own log.
  static std::filesystem::path LogOf(const std::filesystem::path& path);

  // Whether the bytes of a file that WriteWhole has written are sound. Adds its values.
  static bool ReadWhole(std::string bytes, StoredValues& values);
  // Replaces a file by these values in one go.
  static StorageProblem WriteWhole(const std::filesystem::path& path, const StoredValues& values);

 private:
  int Prepare();
  bool BelongsToOthers();
  int Ask(const char* sql);
  int Mark(int mark);
  int ReadRows(const char* order, StoredValues& values, bool& allSound);
  StorageProblem ProblemIn(int result) const;

  std::filesystem::path file;
  // By which the disk knows it. While it is open, no other gets the same.
  std::uintmax_t number = 0;
  // Else nothing is lost with it: it needs neither a log nor waiting for the disk.
  bool isNeeded = true;
  // Why the database's log lacks the mark of its file (see SettingsOrigin.h). 0: it has it.
  int lacksMark = 0;
  sqlite3* database = nullptr;
  sqlite3_stmt* write = nullptr;
  sqlite3_stmt* remove = nullptr;
  sqlite3_stmt* begin = nullptr;
  sqlite3_stmt* commit = nullptr;
};

}  // namespace engine
