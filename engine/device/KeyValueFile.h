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

// Stores small values by key in one SQLite database. Each value has a checksum, so that a damaged
// value is never taken for a real one.
class KeyValueFile {
 public:
  KeyValueFile() = default;
  ~KeyValueFile() { Close(); }
  KeyValueFile(const KeyValueFile&) = delete;
  KeyValueFile& operator=(const KeyValueFile&) = delete;

  // Opens the file. If another program has locked it, waits for that program, but no longer than
  // the given time.
  StorageProblem Open(const std::filesystem::path& path, int longestWaitInMilliseconds = 0);
  bool IsOpen() const { return database != nullptr; }
  void Close();
  // Whether the path now leads to another file than the one that was opened, because somebody has
  // replaced it. Can be called from any thread.
  bool IsReplaced() const;
  // Closes the file, but keeps SQLite's own log beside it. Close would write the log into the file
  // and delete it. That must not happen if the path may now lead to another file or disk.
  void Abandon();

  // Adds all undamaged values of the file to "values", even if other parts of the file are damaged.
  StorageProblem Read(StoredValues& values);
  // Stores the current values of these keys. Removes a key from the file if "values" doesn't have
  // it. Either all of these changes are stored or none.
  StorageProblem Write(const StoredValues& values, const std::set<std::string, std::less<>>& keys);
  // Moves the contents of SQLite's own log into the file. Waits for the disk. If it returns false,
  // the file is still incomplete without that log.
  bool Checkpoint();

  // The path of SQLite's own log, which holds the changes since the last Checkpoint.
  static std::filesystem::path LogOf(const std::filesystem::path& path);

  // Reads values from the contents of a file that WriteWhole has written. Returns false if they are
  // damaged.
  static bool ReadWhole(std::string bytes, StoredValues& values);
  // Replaces a file by a new one with these values. If the program is killed meanwhile, the old
  // file stays.
  static StorageProblem WriteWhole(const std::filesystem::path& path, const StoredValues& values);

 private:
  int Prepare();
  bool BelongsToOthers();
  int Ask(const char* sql);
  int Mark(int mark);
  int ReadRows(const char* order, StoredValues& values, bool& allSound);
  StorageProblem ProblemIn(int result) const;

  std::filesystem::path file;
  // The file's inode number. If the path leads to another number, another file has replaced this
  // one (see IsReplaced). As long as a file is open, its number isn't given to another.
  std::uintmax_t inode = 0;
  // False for the temporary file of WriteWhole. If that file gets damaged, no data is lost, so it
  // needs no log and doesn't wait for the disk.
  bool isNeeded = true;
  // SQLITE_OK if SQLite's log begins with the same mark as its file (see SettingsOrigin.h).
  // Otherwise the reason why the mark is missing.
  int markError = 0;
  sqlite3* database = nullptr;
  sqlite3_stmt* write = nullptr;
  sqlite3_stmt* remove = nullptr;
  sqlite3_stmt* begin = nullptr;
  sqlite3_stmt* commit = nullptr;
};

}  // namespace engine
