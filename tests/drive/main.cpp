// play FILE [--window]: plays a script, and says where and why it failed.
#include <cstdio>
#include <fstream>
#include <string_view>

#include "engine/object/Log.h"
#include "tests/Folders.h"
#include "tests/drive/Driver.h"

namespace {

// The game itself prints nothing.
void Print(engine::LogKind kind, std::string_view message) {
  if (kind == engine::LogKind::Info) return;
  std::fprintf(stderr, "%.*s\n", static_cast<int>(message.size()), message.data());
}

}  // namespace

int main(int count, char** arguments) {
  engine::PrintLog(false);
  engine::LogWritten.Add(&Print);
  std::filesystem::path script;
  drive::Driver::Options options;
  options.program = arguments[0];
  for (int i = 1; i < count; ++i) {
    std::string_view argument = arguments[i];
    if (argument == "--window") {
      options.inWindow = true;
    } else {
      script = argument;
    }
  }
  std::ifstream file(script);
  if (!file) {
    std::fprintf(stderr, "usage: play FILE [--window]\n");
    return 2;
  }
  options.folder = std::filesystem::path(BUILD_FOLDER) / "drive" / script.stem();
  drive::Driver driver(options);
  std::string line;
  for (int number = 1; std::getline(file, line); ++number) {
    try {
      driver.Do(line);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%d: %s\n  %s\n", script.c_str(), number, line.c_str(), error.what());
      try {
        driver.Shoot("failure.png");
        std::fprintf(stderr, "  see %s\n", (options.folder / "failure.png").c_str());
      } catch (const std::exception&) {
        // It failed before there was anything to see.
      }
      return 1;
    }
  }
  if (options.inWindow) driver.HandOver();
  return 0;
}
