/*
 * Command line of the art baker: it checks the arguments, brings the baked art up to date, then
 * draws the requested preview from the baked output into a file. The exit code is 0 on success, 1
 * if baking or drawing fails, and 2 for wrong arguments, in which case nothing is baked.
 */
#include <filesystem>
#include <iostream>
#include <stdexcept>
#include <string>
#include <vector>

#include "tools/bake/Bakery.h"
#include "tools/bake/Look.h"

namespace {

constexpr const char* usage =
    "Run this at the root of the repository. Each of these commands first brings build/art up to\n"
    "date with content/art.\n"
    "  bake\n"
    "  bake --sheet ATLAS FILE.png        then draws all sprites of an atlas\n"
    "  bake --clips PART FILE.png         then draws all clips whose keys contain PART, such as\n"
    "                                     wolf or /run\n"
    "  bake --sample NAME FILE.png [X Y]  then draws content/art/samples/NAME.json, with the "
    "camera\n"
    "                                     moved X units to the right and Y units up\n";

// Fails if the source code has changed since this program was built. The program records a checksum
// of the source code with the art that it makes. An old program would record the checksum of code
// that it doesn't contain.
void CheckThatProgramIsNew(const std::filesystem::path& source) {
  // On Linux, this path leads to the running executable, whatever the current directory is. A
  // source file with exactly the same time still passes.
  auto built = std::filesystem::last_write_time("/proc/self/exe");
  for (const auto& file : std::filesystem::recursive_directory_iterator(source))
    if ((file.path().extension() == ".cpp" || file.path().extension() == ".h") &&
        file.last_write_time() > built)
      throw std::runtime_error(file.path().string() +
                               " is newer than this program: build it first");
}

// The paths in here are relative, so the current directory must be the root of the repository.
// Without arguments, the function only bakes.
int Run(const std::vector<std::string>& arguments) {
  bool sheet = arguments.size() == 3 && arguments[0] == "--sheet";
  bool clips = arguments.size() == 3 && arguments[0] == "--clips";
  // X and Y come together or not at all: four arguments lead to the usage text.
  bool sample = (arguments.size() == 3 || arguments.size() == 5) && arguments[0] == "--sample";
  if (!arguments.empty() && !sheet && !clips && !sample) {
    std::cerr << usage;
    return 2;
  }

  bake::Folders folders{"content/art", "build/art", "tools/bake"};
  CheckThatProgramIsNew(folders.tool);
  bake::Report report = bake::BakeChanged(folders);
  // All errors of the bake are printed, not just the first. A single one prevents the preview.
  for (const std::string& error : report.errors) std::cerr << "error: " << error << "\n";
  if (!report.errors.empty()) return 1;

  if (sheet) Save(bake::DrawSheet(folders.output, arguments[1]), arguments[2]);
  if (clips) Save(bake::DrawClips(folders.output, arguments[1]), arguments[2]);
  if (sample) {
    bake::View camera;
    // The numbers are parsed only after baking. Text that doesn't start with a number makes
    // std::stof throw, which ends in main with exit code 1, while the baking is already done.
    if (arguments.size() == 5) camera = {std::stof(arguments[3]), std::stof(arguments[4])};
    Save(bake::DrawSample(folders.content, folders.output, arguments[1], camera), arguments[2]);
  }
  return 0;
}

}  // namespace

int main(int count, char** values) {
  try {
    // Skips the program's own name, so that arguments[0] is the command.
    return Run({values + 1, values + count});
  } catch (const std::exception& error) {
    std::cerr << "error: " << error.what() << "\n";
    return 1;
  }
}
