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

// The database writes numbers with their highest byte first.
std::uint32_t NumberAt(std::string_view bytes, std::size_t place) {
  std::uint32_t number = 0;
  for (const char byte : bytes.substr(place, 4)) {
    number = number << 8 | static_cast<unsigned char>(byte);
  }
  return number;
}

// In its first page, the database leaves room for a number of the program's own. Older games put 0
// or 1 there.
constexpr std::uint32_t noMark = 1;
std::uint32_t MarkOf(std::string_view firstPage) {
  constexpr std::size_t place = 60;
  return firstPage.size() < place ? noMark : std::max(NumberAt(firstPage, place), noMark);
}

// There, too, the database counts the runs that have changed the first page.
std::uint32_t RunsOf(std::string_view firstPage) { return NumberAt(firstPage, 24); }

// A page of the file as it became.
struct LoggedPage {
  std::size_t number = 0;  // from 1 on
  std::string_view bytes;
  bool endsCommit = false;
};

std::vector<LoggedPage> PagesIn(std::string_view log) {
  constexpr std::size_t start = 32, header = 24;  // of the log, and of each page
  std::vector<LoggedPage> pages;
  constexpr std::size_t smallest = 512;
  const std::size_t size = log.size() < start ? 0 : NumberAt(log, 8);
  if (size < smallest) return pages;               // damaged
  const std::string_view run = log.substr(16, 8);  // what lies behind may be older
  for (std::size_t at = start; at + header + size <= log.size(); at += header + size) {
    if (log.substr(at + 8, 8) != run) break;
    pages.push_back({NumberAt(log, at), log.substr(at + header, size), NumberAt(log, at + 4) != 0});
  }
  return pages;
}

// -1 when the pages make no sound file.
int CommitsIn(const std::string& pages) {
  StoredValues values;
  return KeyValueFile::ReadWhole(pages, values) ? KeyValueLog::NumberOf(values) : -1;
}

// Whether the game was killed when it had moved the number of commits from the log into the file.
// Only the page with that number tells: free pages look alike in all files, and so may the first.
bool HasMovedNumber(std::string_view file, const std::vector<LoggedPage>& log) {
  return std::ranges::any_of(log, [file](const LoggedPage& page) {
    const std::size_t end = page.number * page.bytes.size();
    return page.bytes.find(KeyValueLog::numberKey) != page.bytes.npos && end <= file.size() &&
           file.substr(0, end).ends_with(page.bytes);
  });
}

// Whether the numbers of the commits go on where the file ends. While a thread tidied the file up,
// some frames' changes were gathered into one commit; a copy of the evening before ends nearly as
// close to the log.
bool GoesOnFrom(const std::string& file, const std::vector<LoggedPage>& log) {
  const int inFile = CommitsIn(file);
  if (inFile < 0) return true;  // half moved, or half copied: a backup is needed either way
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
    // The first may only have begun the log.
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
