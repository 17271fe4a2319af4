#include "engine/device/SettingsStore.h"

#include <sqlite3.h>

#include "engine/device/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

SettingsStore::SettingsStore(const fs::path& file) { Open(file); }

SettingsStore::SettingsStore(World& world, const fs::path& file) : SettingsStore(file) {
  world.FrameEnded.Add(this, &SettingsStore::Flush);
}

SettingsStore::~SettingsStore() {
  Flush();
  TidyUp();
  Close();
}

void SettingsStore::Open(const fs::path& file) {
  std::error_code ignored;
  fs::create_directories(file.parent_path(), ignored);
  if (TryOpen(file)) return;
  LogError("the settings in " + file.string() + " are damaged; they are set aside");
  Close();
  values.clear();
  for (const char* part : {"", "-wal", "-shm"}) {
    fs::rename(file.string() + part, file.string() + ".damaged" + part, ignored);
  }
  if (TryOpen(file)) return;
  LogError("settings can't be stored in " + file.string() + ": " + sqlite3_errmsg(database));
  Close();
}

bool SettingsStore::TryOpen(const fs::path& file) {
  auto prepare = [this](const char* sql, sqlite3_stmt*& statement) {
    return sqlite3_prepare_v3(database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) ==
           SQLITE_OK;
  };
  constexpr const char* setUp =
      "PRAGMA journal_mode = WAL;"
      "PRAGMA synchronous = NORMAL;"
      // Moving the log into the file would stall a frame; TidyUp does it.
      "PRAGMA wal_autocheckpoint = 0;"
      "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID;";
  return sqlite3_open(file.c_str(), &database) == SQLITE_OK &&
         sqlite3_exec(database, setUp, nullptr, nullptr, nullptr) == SQLITE_OK && ReadAll() &&
         prepare("INSERT OR REPLACE INTO settings VALUES (?, ?)", write) &&
         prepare("DELETE FROM settings WHERE key = ?", remove) && prepare("BEGIN", begin) &&
         prepare("COMMIT", commit);
}

bool SettingsStore::ReadAll() {
  sqlite3_stmt* all = nullptr;
  if (sqlite3_prepare_v2(database, "SELECT key, value FROM settings", -1, &all, nullptr)) {
    return false;
  }
  int step;
  while ((step = sqlite3_step(all)) == SQLITE_ROW) {
    auto text = [all](int column) {
      auto* bytes = static_cast<const char*>(sqlite3_column_blob(all, column));
      return std::string(bytes ? bytes : "",
                         static_cast<std::size_t>(sqlite3_column_bytes(all, column)));
    };
    Value& value = values[text(0)];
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
  return step == SQLITE_DONE;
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
  auto run = [](sqlite3_stmt* statement) {
    int result = sqlite3_step(statement);
    sqlite3_reset(statement);
    return result == SQLITE_DONE;
  };
  bool stored = run(begin);
  for (const std::string& key : changed) {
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
    stored = run(statement) && stored;
  }
  stored = run(commit) && stored;
  if (stored) {
    changed.clear();
  } else {
    // What is changed stays marked, and goes along with the next try.
    LogError(std::string("settings could not be stored: ") + sqlite3_errmsg(database));
    sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
  }
}

void SettingsStore::TidyUp() {
  if (database) {
    sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  }
}

}  // namespace engine
