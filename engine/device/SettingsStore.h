#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>

#include "engine/object/Tracked.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

class World;

// Small values by key that survive the program. Reads come from memory. What one frame writes is
// committed together at its end, or by Flush: a game that is killed has all of it or nothing.
// (After a power cut the last moments may be missing, but never half of something.) A damaged
// file is set aside, and never stops the game.
class SettingsStore : public Tracked {
 public:
  // Commits at the end of every frame.
  SettingsStore(World& world, const std::filesystem::path& file);
  explicit SettingsStore(const std::filesystem::path& file);
  ~SettingsStore();
  SettingsStore(const SettingsStore&) = delete;
  SettingsStore& operator=(const SettingsStore&) = delete;

  // The given value when the key is absent, or holds something else.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetString(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const { return values.contains(key); }

  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void Delete(std::string_view key);

  void Flush();
  // Flushes, and tidies the file. Takes a moment: for loading, the loss of focus and the end.
  void TidyUp();

 private:
  using Value = std::variant<int, float, std::string>;

  void Set(std::string_view key, Value value);
  // These give the database's own result codes.
  int Connect();
  int ReadAll();
  int Commit();
  int StartAnew();
  void Close();

  std::filesystem::path file;
  std::map<std::string, Value, std::less<>> values;
  std::set<std::string, std::less<>> changed;
  sqlite3* database = nullptr;
  sqlite3_stmt* write = nullptr;
  sqlite3_stmt* remove = nullptr;
  sqlite3_stmt* begin = nullptr;
  sqlite3_stmt* commit = nullptr;
  int lastResult = 0;
};

}  // namespace engine
