/*
 * Gets paths from the player by running a desktop dialog as a child process. Pick, PickFolder and
 * Export build one command per dialog program and hand them to Ask, which waits for the first that
 * starts and takes the path from its output. A cancelled dialog comes back as an empty optional.
 * If no program starts, Ask throws NoDialog, which Pick and Export answer by using the fixed
 * folder.
 */
#include "engine/device/services/FileDialogs.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

#include "engine/device/Files.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Runs another program without a shell, and collects what it prints. The program is killed when
// this object is destroyed.
class Program {
 public:
  explicit Program(const std::vector<std::string>& command) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    output = ends[0];
    // HasEnded reads while the game runs, so a read without data must return at once.
    fcntl(output, F_SETFL, O_NONBLOCK);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    std::vector<char*> arguments;
    for (const std::string& word : command) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    if (posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ) != 0) {
      // After a failure the value of "process" is unspecified. The destructor must not kill
      // whatever has that number.
      process = 0;
    }
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
  }
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;
  ~Program() {
    if (process > 0) {
      kill(process, SIGKILL);
      // Collects the exit status, without which the killed child would remain as a zombie.
      waitpid(process, nullptr, 0);
    }
    if (output >= 0) close(output);
  }

  bool HasStarted() const { return process > 0 || hasEnded; }
  // Checks for the exit before reading: what the child printed before it ended is then in the pipe
  // already, and the last call still collects it.
  bool HasEnded() {
    if (process > 0 && waitpid(process, &status, WNOHANG) == process) {
      hasEnded = true;
      // Once waited for, the number can be given to another process, so the destructor must not
      // use it.
      process = 0;
    }
    char part[1000];
    for (ssize_t size; (size = read(output, part, sizeof(part))) > 0;) {
      printed.append(part, static_cast<std::size_t>(size));
    }
    return hasEnded;
  }
  // Only meaningful after HasEnded has returned true, since "status" starts as 0, which looks like
  // success.
  bool Succeeded() const { return WIFEXITED(status) && WEXITSTATUS(status) == 0; }
  const std::string& Printed() const { return printed; }

 private:
  pid_t process = 0;
  int output = -1;
  int status = 0;
  bool hasEnded = false;
  std::string printed;
};

// A type of its own, so that Pick and Export catch this case alone and other errors pass through.
struct NoDialog : std::runtime_error {
  NoDialog() : std::runtime_error("no file dialog is installed, neither zenity nor kdialog") {}
};

// Returns an empty path if the folder holds no regular file. Creating the folder first keeps the
// iterator from throwing, and lets the player find the place that Pick's message names.
fs::path NewestIn(const fs::path& folder) {
  fs::path newest;
  fs::create_directory(folder);
  for (const fs::directory_entry& each : fs::directory_iterator(folder)) {
    if (!each.is_regular_file()) continue;
    if (newest.empty() || each.last_write_time() > last_write_time(newest)) newest = each.path();
  }
  return newest;
}

}  // namespace

FileDialogs::Choice DesktopFileDialogs::Ask(std::vector<Command> commands) {
  for (std::size_t i = 0; i < commands.size(); ++i) {
    Program dialog(commands[i]);
    if (!dialog.HasStarted()) continue;
    while (!dialog.HasEnded()) co_await world.NextPoll();
    std::string path = dialog.Printed();
    // Removes only the line end that the dialog adds. Other line breaks may belong to the file's
    // name.
    if (path.ends_with('\n')) path.pop_back();
    std::optional<fs::path> chosen;
    if (dialog.Succeeded() && !path.empty()) chosen = path;
    co_return chosen;
  }
  throw NoDialog();
}

FileDialogs::Choice DesktopFileDialogs::Pick() {
  std::vector<Command> commands(2);
  commands[0] = {"zenity", "--file-selection"};
  commands[1] = {"kdialog", "--getopenfilename"};
  try {
    Choice asked = Ask(std::move(commands));
    std::optional<fs::path> chosen = co_await asked;
    co_return chosen;
  } catch (const NoDialog& error) {
    std::optional<fs::path> newest = NewestIn(folder);
    // The optional is filled in any case, so it's the path inside that tells whether a file was
    // found.
    if (newest->empty()) {
      throw std::runtime_error(std::string(error.what()) + ". Put the file into " +
                               folder.string());
    }
    co_return newest;
  }
}

FileDialogs::Choice DesktopFileDialogs::PickFolder() {
  std::vector<Command> commands(2);
  commands[0] = {"zenity", "--file-selection", "--directory"};
  commands[1] = {"kdialog", "--getexistingdirectory"};
  return Ask(std::move(commands));
}

FileDialogs::Choice DesktopFileDialogs::Export(fs::path file) {
  std::string name = file.filename();
  std::vector<Command> commands(2);
  commands[0] = {"zenity", "--file-selection", "--save", "--confirm-overwrite",
                 "--filename=" + name};
  commands[1] = {"kdialog", "--getsavefilename", name};
  std::optional<fs::path> place;
  try {
    Choice asked = Ask(std::move(commands));
    place = co_await asked;
  } catch (const NoDialog&) {
    fs::create_directory(folder);
    place = folder / name;
  }
  // After a cancel nothing is read or written. The file is read only now, so the copy has its
  // contents from after the choice.
  if (place) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) throw std::runtime_error("can't read " + file.string());
    // WriteFile keeps an older file of this name if the disk is full.
    WriteFile(*place, *text);
  }
  co_return place;
}

}  // namespace engine
