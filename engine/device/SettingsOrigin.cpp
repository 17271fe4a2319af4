#include "engine/device/SettingsOrigin.h"

#include <algorithm>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Files.h"
#include "engine/device/KeyValueFile.h"
#include "engine/device/KeyValueLog.h"

namespace engine {
namespace {

// SQLite stores numbers with the highest byte first.
std::uint32_t NumberAt(std::string_view bytes, std::size_t place) {
  std::uint32_t number = 0;
  for (const char byte : bytes.substr(place, 4)) {
    number = number << 8 | static_cast<unsigned char>(byte);
  }
  return number;
}

// Returns the mark of a database. It is stored in the first page, in a number that SQLite leaves to
// the program ("user_version"). Older versions of the game set it to 0 or 1, which counts as no
// mark.
constexpr std::uint32_t noMark = 1;
std::uint32_t MarkOf(std::string_view firstPage) {
  constexpr std::size_t place = 60;
  return firstPage.size() < place ? noMark : std::max(NumberAt(firstPage, place), noMark);
}

// Returns the change counter from the first page. It goes up once in each run that changes the
// file.
std::uint32_t RunsOf(std::string_view firstPage) { return NumberAt(firstPage, 24); }

// A page of the database that was changed, as SQLite's log stores it.
struct LoggedPage {
  std::size_t number = 0;  // from 1 on
  std::string_view bytes;
  bool endsCommit = false;
};

std::vector<LoggedPage> PagesIn(std::string_view log) {
  // The size of the log's header, and of the header of each page.
  constexpr std::size_t start = 32, header = 24;
  std::vector<LoggedPage> pages;
  constexpr std::size_t smallest = 512;
  const std::size_t size = log.size() < start ? 0 : NumberAt(log, 8);
  if (size < smallest) return pages;  // the log is damaged
  // These bytes are different in each log. Pages with other bytes are left over from an older log.
  const std::string_view run = log.substr(16, 8);
  for (std::size_t at = start; at + header + size <= log.size(); at += header + size) {
    if (log.substr(at + 8, 8) != run) break;
    pages.push_back({NumberAt(log, at), log.substr(at + header, size), NumberAt(log, at + 4) != 0});
  }
  return pages;
}

// Returns the number of commits in a database with these pages. -1 if the database is damaged.
int CommitsIn(const std::string& pages) {
  StoredValues values;
  return KeyValueFile::ReadWhole(pages, values) ? KeyValueLog::NumberOf(values) : -1;
}

// Whether the game was killed during a checkpoint, when SQLite had already moved a part of the log
// into the file. The proof is the page with the number of commits: it is then the same in the file
// and in the log. Other pages prove nothing. Free pages are the same in all files, and the first
// page may be, too.
bool HasMovedNumber(std::string_view file, const std::vector<LoggedPage>& log) {
  return std::ranges::any_of(log, [file](const LoggedPage& page) {
    const std::size_t end = page.number * page.bytes.size();
    return page.bytes.find(KeyValueLog::numberKey) != page.bytes.npos && end <= file.size() &&
           file.substr(0, end).ends_with(page.bytes);
  });
}

// Whether the log continues the file. The numbers of the commits tell this:
// - If both come from the same run, the log may skip a few numbers after the file's last one: while
//   a thread was using the file, the changes of several frames were stored together.
// - If they come from different runs, the log must begin with the very next number: the file may be
//   an old copy that ends only a few commits before the log.
bool GoesOnFrom(const std::string& file, const std::vector<LoggedPage>& log) {
  const int inFile = CommitsIn(file);
  // The file is damaged, perhaps because only a part of it was copied. The result doesn't matter
  // then, because the backup is needed anyway.
  if (inFile < 0) return true;
  const auto first = std::ranges::find(log, 1u, &LoggedPage::number);
  const bool isOfOneRun = first != log.end() && RunsOf(first->bytes) == RunsOf(file);
  const int mostAtOnce = isOfOneRun ? 20 : 1;
  const std::size_t largest = file.size() + log.size() * log.front().bytes.size();
  std::string later = file;
  int commits = 0, next = inFile;
  for (const LoggedPage& page : log) {
    const std::size_t end = page.number * page.bytes.size();
    if (end == 0 || end > largest) break;
    later.resize(std::max(later.size(), end));
    later.replace(end - page.bytes.size(), page.bytes.size(), page.bytes);
    if (!page.endsCommit) continue;
    next = CommitsIn(later);
    // The first transaction may only have written the mark, so look at the next one, too.
    if (next != inFile || ++commits == 2) break;
  }
  const bool hasOnlyBegun = log.size() == 1 && log.front().number == 1;
  if (hasOnlyBegun) return next == inFile;
  if (next > inFile) return next <= inFile + mostAtOnce;
  return HasMovedNumber(file, log);
}

}  // namespace

bool HasLogOfAnother(const std::filesystem::path& settings) {
  const std::string log = ReadFile(KeyValueFile::LogOf(settings)).value_or("");
  const std::vector<LoggedPage> pages = PagesIn(log);
  if (pages.empty()) return false;
  const std::string file = ReadFile(settings).value_or("");
  std::set<std::uint32_t> marks;
  for (const LoggedPage& page : pages) {
    if (page.number == 1) marks.insert(MarkOf(page.bytes));
  }
  const std::uint32_t mark = MarkOf(file);
  if (mark != noMark && marks.contains(mark)) return false;
  const bool isOfOlderGame = marks.empty() || marks.contains(noMark);
  return !isOfOlderGame || !GoesOnFrom(file, pages);
}

}  // namespace engine
