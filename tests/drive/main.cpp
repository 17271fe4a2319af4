// play FILE [--window]: plays a script, and says where and why it failed. What comes through a pipe
// is played as it is written, so that somebody can look at each photograph before the next step.
#include <cstdio>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Log.h"
#include "tests/Folders.h"
#include "tests/drive/Driver.h"

namespace {

// The game itself prints nothing.
void Print(engine::LogKind kind, std::string_view message) {
  if (kind == engine::LogKind::Info) return;
  std::fprintf(stderr, "%.*s\n", static_cast<int>(message.size()), message.data());
}

struct Step {
  int line;
  std::string text;
};

// What stands between "repeat 20" and "end" is there twenty times, also within another one; the
// first
// {} of each line in it is the round, as 01, 02 and so on.
std::vector<Step> ReadSteps(std::istream& file, int& number) {
  std::vector<Step> steps;
  std::string line;
  while (std::getline(file, line)) {
    ++number;
    if (line == "end") break;
    if (!line.starts_with("repeat ")) {
      steps.push_back({number, line});
      continue;
    }
    const int rounds = std::stoi(line.substr(line.find(' ')));
    const std::vector<Step> repeated = ReadSteps(file, number);
    for (int round = 1; round <= rounds; ++round) {
      std::string name = (round < 10 ? "0" : "") + std::to_string(round);
      for (Step step : repeated) {
        if (auto at = step.text.find("{}"); at != step.text.npos) step.text.replace(at, 2, name);
        steps.push_back(step);
      }
    }
  }
  return steps;
}

// A step that fails ends nothing here.
void PlayWritten(drive::Driver& driver, std::istream& steps) {
  std::string line;
  while (std::getline(steps, line)) {
    try {
      driver.Do(line);
    } catch (const std::exception& error) {
      std::printf("%s\n", error.what());
    }
    std::printf("done\n");
    std::fflush(stdout);
  }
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
  if (!std::filesystem::is_regular_file(script)) {
    PlayWritten(driver, file);
    return 0;
  }
  int lines = 0;
  for (const Step& step : ReadSteps(file, lines)) {
    try {
      driver.Do(step.text);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%d: %s\n  %s\n", script.c_str(), step.line, step.text.c_str(),
                   error.what());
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
