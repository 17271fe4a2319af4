// Compares storing one value in a KeyValueStore with a plain INSERT into an SQLite database.
#include <sqlite3.h>

#include "bench/Ratio.h"
#include "engine/device/KeyValueStore.h"

int main() {
  auto folder = std::filesystem::temp_directory_path() / "quillmor_bench";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);

  sqlite3* bare = nullptr;
  sqlite3_stmt* insert = nullptr;
  sqlite3_open((folder / "bare").c_str(), &bare);
  // With these settings, a commit appends to the log without waiting for the disk, and no insert
  // has to move the log into the database in between.
  sqlite3_exec(
      bare,
      "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0;"
      "CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID;",
      nullptr, nullptr, nullptr);
  sqlite3_prepare_v2(bare, "INSERT OR REPLACE INTO settings VALUES ('gold', ?)", -1, &insert,
                     nullptr);
  int gold = 0;
  double baseline = bench::Seconds([&] {
    // The value differs in each call, but the key stays the same, so the table never grows beyond
    // one row.
    sqlite3_bind_int(insert, 1, ++gold);
    sqlite3_step(insert);
    sqlite3_reset(insert);
  });
  // SQLite refuses to close a connection that still has unfinalized statements.
  sqlite3_finalize(insert);
  sqlite3_close(bare);

  engine::KeyValueStore store(folder / "store");
  double committed = bench::Seconds([&] {
    store.SetInt("gold", ++gold);
    // Flush belongs to the measured call because each bare INSERT is a transaction of its own,
    // too.
    store.Flush();
  });
  bench::PrintRatio("committing one setting : a bare insert in the same mode", committed, baseline,
                    2);
  return bench::result;
}
