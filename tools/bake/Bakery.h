#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace bake {

struct Folders {
  std::filesystem::path content;  // the folder content/art, with the art tables (JSON)
  std::filesystem::path output;   // the folder build/art, for the finished art
  std::filesystem::path tool;     // the folder tools/bake, with the source code of this program
};

struct Report {
  int rows = 0;  // rows whose art was made in this run, because it was missing or out of date
  std::vector<std::string> atlases;  // names of the atlases that were written in this run
  std::vector<std::string> errors;   // each names the table, the row and what is wrong
};

// Makes all art of the game that is missing or out of date, using all cores. Each row of the art
// tables (see Recipe.h) stands for some sprites, clips or files. They are made again if the row's
// data, its source files or the code of its recipe have changed. Art that no row makes any more is
// removed. Rows with errors are left out, and tried again in the next run. Only one process at a
// time works on an output folder; others wait.
Report BakeChanged(const Folders& folders);

}  // namespace bake
