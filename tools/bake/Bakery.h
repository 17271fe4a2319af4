#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace bake {

struct Folders {
  std::filesystem::path content;  // the tables, content/art
  std::filesystem::path output;   // build/art
  std::filesystem::path tool;     // this program's source, tools/bake
};

struct Report {
  int rows = 0;                      // baked in this run; the others were up to date
  std::vector<std::string> atlases;  // written in this run
  std::vector<std::string> errors;   // each names table, row and what is wrong
};

// Brings the output up to date with the tables, using all cores. Bakes the rows that are new, or
// whose data, source files or recipe have changed, and removes what no row makes any more. Rows
// with errors are left out and tried again next time. Only one process at a time works on an output
// folder; others wait.
Report BakeChanged(const Folders& folders);

}  // namespace bake
