#include "engine/device/SettingsStore.h"

#include <sqlite3.h>

#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Another game that runs on the same settings may be tidying up.
constexpr int longestWaitInMilliseconds = 1000;

// Whether the file itself is at fault. A full or busy device is no reason to give it up.
bool IsDamage(int result) {
  switch (result) {
    case SQLITE_OK:
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
    case SQLITE_PROTOCOL:
    case SQLITE_NOMEM:
    case SQLITE_IOERR:
    case SQLITE_FULL:
    case SQLITE_CANTOPEN:
    case SQLITE_PERM:
      return false;
    default:
      return true;
  }
}

}  // namespace

SettingsStore::SettingsStore(const fs::path& path) : file(path) {
  std::error_code ignored;
  fs::create_directories(file.parent_path(), ignored);
  int result = Connect();
  if (result == SQLITE_OK) result = ReadAll();
  if (result == SQLITE_OK) result = Check();
  if (IsDamage(result)) result = StartAnew();
  if (result == SQLITE_OK) return;
  LogError("no settings can be read or stored in " + file.string() + ": " + sqlite3_errstr(result));
  Close();
}

SettingsStore::SettingsStore(World& world, const fs::path& path) : SettingsStore(path) {
  world.FrameEnded.Add(this, &SettingsStore::Flush);
}

SettingsStore::~SettingsStore() {
  TidyUp();
  Close();
}

int SettingsStore::Connect() {
  constexpr const char* setUp =
      "PRAGMA journal_mode = WAL;"
      "PRAGMA synchronous = NORMAL;"
      // Moving the log into the file would stall a frame; TidyUp does it.
      "PRAGMA wal_autocheckpoint = 0;"
      "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID;";
  int result = sqlite3_open(file.c_str(), &database);
  sqlite3_busy_timeout(database, longestWaitInMilliseconds);
  if (result == SQLITE_OK) result = sqlite3_exec(database, setUp, nullptr, nullptr, nullptr);
  auto prepare = [&](const char* sql, sqlite3_stmt*& statement) {
    if (result != SQLITE_OK) return;
    result = sqlite3_prepare_v3(database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
  };
  prepare("INSERT OR REPLACE INTO settings VALUES (?, ?)", write);
  prepare("DELETE FROM settings WHERE key = ?", remove);
  prepare("BEGIN", begin);
  prepare("COMMIT", commit);
  return result;
}

int SettingsStore::ReadAll() {
  sqlite3_stmt* all = nullptr;
  int result = sqlite3_prepare_v2(database, "SELECT key, value FROM settings", -1, &all, nullptr);
  if (result != SQLITE_OK) return result;
  decltype(values) read;
  while ((result = sqlite3_step(all)) == SQLITE_ROW) {
    auto text = [all](int column) {
      auto* bytes = static_cast<const char*>(sqlite3_column_blob(all, column));
      return std::string(bytes ? bytes : "",
                         static_cast<std::size_t>(sqlite3_column_bytes(all, column)));
    };
    Value& value = read[text(0)];
    switch (sqlite3_column_type(all, 1)) {
      case SQLITE_INTEGER:
        value = sqlite3_column_int(all, 1);
        break;
      case SQLITE_FLOAT:
        value = static_cast<float>(sqlite3_column_double(all, 1));
        break;
      default:
        value = text(1);
    }
  }
  sqlite3_finalize(all);
  if (result != SQLITE_DONE) return result;
  values = std::move(read);
  return SQLITE_OK;
}

// All could be read, but damage elsewhere in the file would spoil what is stored next.
int SettingsStore::Check() {
  bool isSound = false;
  auto take = [](void* sound, int, char** answers, char**) {
    *static_cast<bool*>(sound) = answers[0] && std::string_view(answers[0]) == "ok";
    return 0;
  };
  int result = sqlite3_exec(database, "PRAGMA quick_check(1)", take, &isSound, nullptr);
  return result == SQLITE_OK && !isSound ? SQLITE_CORRUPT : result;
}

// Sets the damaged file aside, and stores all that is in memory in a new one.
int SettingsStore::StartAnew() {
  LogError("the settings in " + file.string() + " are damaged; they are set aside");
  Close();
  std::error_code ignored;
  for (const char* part : {"", "-wal", "-shm"}) {
    fs::rename(file.string() + part, file.string() + ".damaged" + part, ignored);
  }
  for (const auto& [key, value] : values) changed.insert(key);
  int result = Connect();
  return result == SQLITE_OK ? Commit() : result;
}

void SettingsStore::Close() {
  for (sqlite3_stmt** statement : {&write, &remove, &begin, &commit}) {
    sqlite3_finalize(std::exchange(*statement, nullptr));
  }
  sqlite3_close(std::exchange(database, nullptr));
}

int SettingsStore::GetInt(std::string_view key, int otherwise) const {
  auto found = values.find(key);
  const int* value = found == values.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : otherwise;
}

float SettingsStore::GetFloat(std::string_view key, float otherwise) const {
  auto found = values.find(key);
  const float* value = found == values.end() ? nullptr : std::get_if<float>(&found->second);
  return value ? *value : otherwise;
}

std::string SettingsStore::GetString(std::string_view key, std::string_view otherwise) const {
  auto found = values.find(key);
  const auto* value = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(otherwise);
}

void SettingsStore::Set(std::string_view key, Value value) {
  values.insert_or_assign(std::string(key), std::move(value));
  changed.emplace(key);
}

void SettingsStore::Delete(std::string_view key) {
  auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  changed.emplace(key);
}

void SettingsStore::Flush() {
  if (changed.empty() || !database) return;
  int result = Commit();
  if (IsDamage(result)) {
    result = StartAnew();
    if (result != SQLITE_OK) Close();
  }
  // What could not be stored stays marked, and goes along with the next try.
  if (result != SQLITE_OK && result != lastResult) {
    LogError("settings can't be stored in " + file.string() + ": " + sqlite3_errstr(result));
  }
  lastResult = result;
}

int SettingsStore::Commit() {
  auto run = [](sqlite3_stmt* statement) {
    int result = sqlite3_step(statement);
    sqlite3_reset(statement);
    return result == SQLITE_DONE ? SQLITE_OK : result;
  };
  int result = run(begin);
  for (const std::string& key : changed) {
    if (result != SQLITE_OK) break;
    auto found = values.find(key);
    sqlite3_stmt* statement = found == values.end() ? remove : write;
    sqlite3_bind_text(statement, 1, key.data(), static_cast<int>(key.size()), SQLITE_STATIC);
    if (found != values.end()) {
      if (auto* number = std::get_if<int>(&found->second)) {
        sqlite3_bind_int(statement, 2, *number);
      } else if (auto* real = std::get_if<float>(&found->second)) {
        sqlite3_bind_double(statement, 2, static_cast<double>(*real));
      } else {
        const auto& text = std::get<std::string>(found->second);
        sqlite3_bind_text(statement, 2, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
      }
    }
    result = run(statement);
  }
  if (result == SQLITE_OK) result = run(commit);
  if (result == SQLITE_OK) {
    changed.clear();
  } else {
    sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
  }
  return result;
}

void SettingsStore::TidyUp() {
  Flush();
  if (database) {
    sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  }
}

}  // namespace engine
