#include "engine/device/KeyValueFile.h"

#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <cerrno>

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr const char* makeTable =
    "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value, sum) WITHOUT ROWID";

std::uint32_t ChecksumOf(std::string_view key, const StoredValue& value) {
  auto add = [](unsigned long sum, const void* bytes, std::size_t size) {
    return crc32(sum, static_cast<const Bytef*>(bytes), static_cast<uInt>(size));
  };
  unsigned long sum = add(value.index() + 1, key.data(), key.size());
  if (auto* text = std::get_if<std::string>(&value)) {
    sum = add(sum, text->data(), text->size());
  } else if (auto* number = std::get_if<int>(&value)) {
    sum = add(sum, number, sizeof(*number));
  } else {
    sum = add(sum, &std::get<float>(value), sizeof(float));
  }
  return static_cast<std::uint32_t>(sum);
}

std::string TextAt(sqlite3_stmt* row, int column) {
  auto* bytes = static_cast<const char*>(sqlite3_column_blob(row, column));
  return {bytes ? bytes : "", static_cast<std::size_t>(sqlite3_column_bytes(row, column))};
}

StoredValue ValueAt(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
      return sqlite3_column_int(row, column);
    case SQLITE_FLOAT:
      return static_cast<float>(sqlite3_column_double(row, column));
    default:
      return TextAt(row, column);
  }
}

int Run(sqlite3_stmt* statement) {
  int result = sqlite3_step(statement);
  sqlite3_reset(statement);
  return result == SQLITE_DONE ? SQLITE_OK : result;
}

// Returns the file's inode number, or 0 if there is no such file.
std::uintmax_t InodeOf(const fs::path& file) {
  struct stat found;
  return stat(file.c_str(), &found) == 0 ? found.st_ino : 0;
}

int Execute(sqlite3* database, const char* sql) {
  return sqlite3_exec(database, sql, nullptr, nullptr, nullptr);
}

}  // namespace

StorageProblem KeyValueFile::Open(const fs::path& path, int longestWaitInMilliseconds) {
  file = path;
  Abandon();
  std::error_code missing;
  const bool hasLog = fs::file_size(LogOf(file), missing) > 0 && !missing;
  markError = hasLog ? SQLITE_OK : SQLITE_EMPTY;
  // Get the inode number before opening the file. If another file takes its place while it is being
  // opened, IsReplaced then notices that.
  const std::uintmax_t before = InodeOf(file);
  int result = sqlite3_open(file.c_str(), &database);
  sqlite3_busy_timeout(database, longestWaitInMilliseconds);
  // With exclusive access, SQLite doesn't need its file for shared memory ("-shm"). On a full disk,
  // the system kills a program that writes to such a file.
  if (result == SQLITE_OK) result = Execute(database, "PRAGMA locking_mode = EXCLUSIVE");
  if (result == SQLITE_OK) result = Prepare();
  const StorageProblem problem = ProblemIn(result);
  inode = before != 0 ? before : InodeOf(file);
  // Only Open may wait for other programs. From now on the game runs, and a wait would stall it;
  // the store tries again in another frame instead.
  sqlite3_busy_timeout(database, 0);
  return problem;
}

int KeyValueFile::Prepare() {
  // Large pages halve the time for large texts. The page size can only be set while the file is
  // empty.
  Execute(database, "PRAGMA page_size = 16384");
  int result = Execute(database, isNeeded ? "PRAGMA journal_mode = WAL;"
                                            "PRAGMA synchronous = NORMAL;"
                                            // Don't do checkpoints automatically: they would stall
                                            // a frame. Checkpoint does them.
                                            "PRAGMA wal_autocheckpoint = 0"
                                          : "PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF");
  if (result == SQLITE_OK && BelongsToOthers()) return SQLITE_NOTADB;
  if (result == SQLITE_OK) result = Execute(database, makeTable);
  // Add the column for checksums to files of older versions. This fails if the column exists, which
  // does no harm.
  if (result == SQLITE_OK) Execute(database, "ALTER TABLE settings ADD COLUMN sum");
  auto prepare = [&](const char* sql, sqlite3_stmt*& statement) {
    if (result != SQLITE_OK) return;
    result = sqlite3_prepare_v3(database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
  };
  prepare("INSERT OR REPLACE INTO settings (key, value, sum) VALUES (?, ?, ?)", write);
  prepare("DELETE FROM settings WHERE key = ?", remove);
  prepare("BEGIN", begin);
  prepare("COMMIT", commit);
  return result;
}

// Whether this is the database of another program: it has tables, but not ours.
bool KeyValueFile::BelongsToOthers() {
  return Ask("SELECT count(*) > 0 AND sum(name = 'settings') = 0 FROM sqlite_master") != 0;
}

int KeyValueFile::Ask(const char* sql) {
  sqlite3_stmt* row = nullptr;
  sqlite3_prepare_v2(database, sql, -1, &row, nullptr);
  const int answer = sqlite3_step(row) == SQLITE_ROW ? sqlite3_column_int(row, 0) : 0;
  sqlite3_finalize(row);
  return answer;
}

void KeyValueFile::Close() {
  for (sqlite3_stmt** statement : {&write, &remove, &begin, &commit}) {
    sqlite3_finalize(std::exchange(*statement, nullptr));
  }
  sqlite3_close(std::exchange(database, nullptr));
  inode = 0;
}

// Compares the inode numbers. SQLite could also tell whether the file was replaced, but not while
// another thread uses the database.
bool KeyValueFile::IsReplaced() const {
  const std::uintmax_t present = inode == 0 ? 0 : InodeOf(file);
  return present != 0 && present != inode;
}

void KeyValueFile::Abandon() {
  if (IsOpen()) sqlite3_db_config(database, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  Close();
}

StorageProblem KeyValueFile::ProblemIn(int result) const {
  switch (result) {
    case SQLITE_OK:
      return StorageProblem::None;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
    case SQLITE_PROTOCOL:
      return StorageProblem::Busy;
    case SQLITE_FULL:
      return StorageProblem::DiskFull;
    case SQLITE_NOMEM:
      return StorageProblem::DiskError;
    case SQLITE_IOERR:
    case SQLITE_CANTOPEN:
    case SQLITE_PERM:
    case SQLITE_READONLY: {
      std::error_code reason(sqlite3_system_errno(database), std::generic_category());
      if (ProblemOf(reason) == StorageProblem::DiskFull) return StorageProblem::DiskFull;
      // SQLite creates files beside the database, so the folder must be writable, too.
      for (const fs::path& path : {file.parent_path(), file}) {
        if (access(path.c_str(), W_OK) == 0) continue;
        const StorageProblem problem = ProblemOf({errno, std::generic_category()});
        if (problem == StorageProblem::NoAccess) return problem;
      }
      // SQLite sometimes reports a damaged file as read-only.
      return result == SQLITE_READONLY ? StorageProblem::Damaged : StorageProblem::DiskError;
    }
    default:
      return StorageProblem::Damaged;
  }
}

int KeyValueFile::ReadRows(const char* order, StoredValues& values, bool& allSound) {
  sqlite3_stmt* row = nullptr;
  std::string sql = std::string("SELECT key, value, sum FROM settings ORDER BY key ") + order;
  int result = sqlite3_prepare_v2(database, sql.c_str(), -1, &row, nullptr);
  if (result != SQLITE_OK) return result;
  while ((result = sqlite3_step(row)) == SQLITE_ROW) {
    std::string key = TextAt(row, 0);
    StoredValue value = ValueAt(row, 1);
    bool hasSum = sqlite3_column_type(row, 2) != SQLITE_NULL;
    if (hasSum && sqlite3_column_int64(row, 2) != ChecksumOf(key, value)) {
      allSound = false;
    } else {
      values.insert_or_assign(std::move(key), std::move(value));
    }
  }
  sqlite3_finalize(row);
  return result == SQLITE_DONE ? SQLITE_OK : result;
}

StorageProblem KeyValueFile::Read(StoredValues& values) {
  bool allSound = true;
  int result = ReadRows("ASC", values, allSound);
  if (ProblemIn(result) == StorageProblem::Damaged) {
    // Read the rows from the end, to get the values behind the damage, too.
    ReadRows("DESC", values, allSound);
  }
  if (result != SQLITE_OK) return ProblemIn(result);
  // All values could be read. But check the rest of the file as well: damage there could destroy
  // what is stored next.
  auto take = [](void* sound, int, char** answers, char**) {
    *static_cast<bool*>(sound) &= answers[0] && std::string_view(answers[0]) == "ok";
    return 0;
  };
  result = sqlite3_exec(database, "PRAGMA quick_check(1)", take, &allSound, nullptr);
  return result == SQLITE_OK && !allSound ? StorageProblem::Damaged : ProblemIn(result);
}

StorageProblem KeyValueFile::Write(const StoredValues& values,
                                   const std::set<std::string, std::less<>>& keys) {
  int result = SQLITE_OK;
  if (isNeeded && markError != SQLITE_OK) {
    // Before the first change of this run, Checkpoint gives the file a new mark (see
    // SettingsOrigin.h). The log that begins now gets the same mark. So if somebody puts back an
    // older copy of the file, the marks differ, and the log isn't applied to that copy. Don't wait
    // for the disk here: only the mark is written, so a power cut can do no harm.
    Execute(database, "PRAGMA synchronous = OFF");
    Checkpoint();
    result = markError;
    Execute(database, "PRAGMA synchronous = NORMAL");
  }
  if (result == SQLITE_OK) result = Run(begin);
  for (const std::string& key : keys) {
    if (result != SQLITE_OK) break;
    auto found = values.find(key);
    sqlite3_stmt* statement = found == values.end() ? remove : write;
    auto bindText = [statement](int place, const std::string& text) {
      sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()),
                        SQLITE_STATIC);
    };
    bindText(1, key);
    if (found != values.end()) {
      if (auto* number = std::get_if<int>(&found->second)) {
        sqlite3_bind_int(statement, 2, *number);
      } else if (auto* real = std::get_if<float>(&found->second)) {
        sqlite3_bind_double(statement, 2, static_cast<double>(*real));
      } else {
        bindText(2, std::get<std::string>(found->second));
      }
      sqlite3_bind_int64(statement, 3, ChecksumOf(key, found->second));
    }
    result = Run(statement);
  }
  if (result == SQLITE_OK) result = Run(commit);
  StorageProblem problem = ProblemIn(result);
  if (result != SQLITE_OK) Execute(database, "ROLLBACK");
  return problem;
}

int KeyValueFile::Mark(int mark) {
  return Execute(database, ("PRAGMA user_version = " + std::to_string(mark)).c_str());
}

// Moves SQLite's log into the file, so that a new log begins. The log must always have the same
// mark as its file (see SettingsOrigin.h), so both get a new one here. If the disk is too full to
// write the new mark, the next log can't begin yet.
bool KeyValueFile::Checkpoint() {
  int mark = 0;
  sqlite3_randomness(sizeof(mark), &mark);
  if (markError != SQLITE_OK) markError = Mark(Ask("PRAGMA user_version"));
  int newMarkError = Mark(mark);
  const int result =
      sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  // Write to the new log right now: the first write waits for the disk, and must not happen in a
  // frame.
  if (newMarkError == SQLITE_OK) newMarkError = Mark(mark);
  if (result == SQLITE_OK) markError = newMarkError;
  return result == SQLITE_OK;
}

fs::path KeyValueFile::LogOf(const fs::path& path) { return path.string() + "-wal"; }

// Reads the database from memory. So SQLite creates no files on the disk, and doesn't wait for the
// disk.
bool KeyValueFile::ReadWhole(std::string bytes, StoredValues& values) {
  // SQLite refuses to read a database in memory if its header says that it has a log. This can
  // happen when somebody has replaced the backup by another copy of the settings. So change the two
  // bytes of the header that say it.
  constexpr std::size_t needsLog = 18;  // index of the first of these two bytes
  if (bytes.size() > needsLog + 1) bytes[needsLog] = bytes[needsLog + 1] = 1;
  KeyValueFile copy;
  const auto size = static_cast<sqlite3_int64>(bytes.size());
  return sqlite3_open(":memory:", &copy.database) == SQLITE_OK &&
         sqlite3_deserialize(copy.database, "main", reinterpret_cast<unsigned char*>(bytes.data()),
                             size, size, SQLITE_DESERIALIZE_READONLY) == SQLITE_OK &&
         copy.Read(values) == StorageProblem::None;
}

StorageProblem KeyValueFile::WriteWhole(const fs::path& path, const StoredValues& values) {
  fs::path beside = path;
  beside += ".new";
  std::error_code error;
  for (const char* part : {"", "-wal", "-shm"}) fs::remove(beside.string() + part, error);
  std::set<std::string, std::less<>> keys;
  for (const auto& [key, value] : values) keys.insert(key);
  KeyValueFile made;
  made.isNeeded = false;
  StorageProblem problem = made.Open(beside);
  if (problem == StorageProblem::None) problem = made.Write(values, keys);
  made.Close();
  if (problem == StorageProblem::None) fs::rename(beside, path, error);
  if (error) problem = ProblemOf(error);
  if (problem != StorageProblem::None) fs::remove(beside, error);
  return problem;
}

}  // namespace engine
