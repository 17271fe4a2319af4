// play FILE [--window]: plays a script in the real game, and prints where and why a step fails.
// FILE may be a pipe. Then each line is played as soon as it is written, so that a person can look
// at a screenshot before writing the next line.
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Log.h"
#include "tests/Folders.h"
#include "tests/drive/Driver.h"

namespace {

// Prints the warnings and errors of the game.
void Print(engine::LogKind kind, std::string_view message) {
  if (kind == engine::LogKind::Info) return;
  std::fprintf(stderr, "%.*s\n", static_cast<int>(message.size()), message.data());
}

struct Step {
  std::filesystem::path script;
  int line;
  std::string text;
};
using Steps = std::vector<Step>;

Steps ReadScript(const std::filesystem::path& script);

// Reads the steps of a script.
// - The lines between "repeat 20" and "end" are repeated 20 times, and may contain another
//   "repeat". In each of these lines, the first {} is replaced by the number of the round: 01, 02
//   and so on.
// - "play chapters/desk.txt" inserts the steps of another script. Its path is relative to the
//   folder of this script.
Steps ReadSteps(std::istream& file, const std::filesystem::path& script, int& number) {
  Steps steps;
  std::string line;
  while (std::getline(file, line)) {
    ++number;
    if (line == "end") break;
    if (line.starts_with("play ")) {
      std::ranges::copy(ReadScript(script.parent_path() / line.substr(line.find(' ') + 1)),
                        std::back_inserter(steps));
      continue;
    }
    if (!line.starts_with("repeat ")) {
      steps.push_back({script, number, line});
      continue;
    }
    const int rounds = std::stoi(line.substr(line.find(' ')));
    const Steps repeated = ReadSteps(file, script, number);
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

Steps ReadScript(const std::filesystem::path& script) {
  std::ifstream file(script);
  if (!file) throw std::runtime_error("there is no " + script.string());
  int number = 0;
  return ReadSteps(file, script, number);
}

// Plays the steps that come through a pipe. If a step fails, the steps after it are still played.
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
    std::fprintf(stderr, "usage: tests/drive/play FILE [--window]\n");
    return 2;
  }
  options.folder = std::filesystem::path(BUILD_FOLDER) / "drive" / script.stem();
  drive::Driver driver(options);
  if (!std::filesystem::is_regular_file(script)) {
    PlayWritten(driver, file);
    return 0;
  }
  for (const Step& step : ReadScript(script)) {
    try {
      driver.Do(step.text);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%d: %s\n  %s\n", step.script.c_str(), step.line, step.text.c_str(),
                   error.what());
      try {
        driver.Shoot("failure.png");
        std::fprintf(stderr, "  see %s\n", (options.folder / "failure.png").c_str());
      } catch (const std::exception&) {
        // There is no screenshot if the game failed before it could show anything.
      }
      return 1;
    }
  }
  if (options.inWindow) driver.HandOver();
  return 0;
}
