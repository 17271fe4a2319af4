/*
 * Reads the command line and either prints something and ends, or starts the game or its editor.
 * Requests for a class or a table are answered first, without creating the App. For the other
 * options, main stores the settings, then creates the App, lets Program::Start fill it and stays
 * in Run until the game ends. The exit code is 0 for success, 1 for a failure or an unknown class,
 * and 2 for wrong arguments.
 */
#include <cstdio>
#include <exception>
#include <string>

#include "engine/content/ClassInfo.h"
#include "engine/content/Kind.h"
#include "engine/device/Window.h"
#include "engine/object/Log.h"
#include "game/Program.h"
#include "game/core/GameLoader.h"
#include "game/devtools/LogListener.h"
#include "game/devtools/tables/Tables.h"

namespace {

// Prints which fields, methods and events of a class the JSON can use. If there is no such class,
// lists the classes whose names contain this text.
int Describe(const std::string& name) {
  if (const auto* known = engine::ClassByName(name)) {
    std::fputs(engine::Describe(*known).c_str(), stdout);
    return 0;
  }
  std::fprintf(stderr, "No class is called \"%s\".\n", name.c_str());
  // The search respects upper and lower case: "Magnet" finds Magnetizable and MoneyMagnet, but
  // "magnet" finds neither. The names go to stdout and the complaint to stderr, so the list can be
  // piped on its own.
  for (const std::string& other : engine::ClassNames()) {
    if (other.find(name) != other.npos) std::printf("%s\n", other.c_str());
  }
  return 1;
}

constexpr char usage[] =
    "quillmor             starts the game\n"
    "  --console          starts the game with a console for developers\n"
    "  --editor           opens the editor for locations\n"
    "  --describe NAME    prints the fields that content can set for a class\n"
    "  --balance, --growth, --progression, --loot, --trade, --resources, --smith, --levels\n"
    "                     print tables that show how the game is balanced\n"
    "  --new-levels       prints an old table of the experience for each level, in the format of\n"
    "                     formulas/level_exp; it is much steeper than the game's own: level 200\n"
    "                     alone needs 1,024,000,000\n"
    "  --help             prints this list\n";

}  // namespace

int main(int count, char** arguments) {
  // The path of this program. arguments[0] may only be its name, if it was found through PATH.
  const char* const program = "/proc/self/exe";
  if (count == 3 && std::string_view(arguments[1]) == "--describe") return Describe(arguments[2]);
  try {
    if (auto table = count == 2 ? game::FindTable(arguments[1]) : nullptr) {
      return game::Print(table, game::Program::Options(program));
    }
    // With more than one argument the option stays empty, so "--editor --console" matches nothing
    // and leads to the usage text and exit code 2.
    const std::string_view option = count == 2 ? arguments[1] : "";
    game::LogListener::isWanted = option == "--console";
    const bool isEditor = option == "--editor";
    if (isEditor) game::GameLoader::otherScene = "devtools/editor/scene";
    // Only a start without arguments, --console and --editor get past this point.
    if (count > 1 && !isEditor && !game::LogListener::isWanted) {
      const bool isAskedFor = option == "--help" || option == "-h";
      std::fputs(usage, isAskedFor ? stdout : stderr);
      return isAskedFor ? 0 : 2;
    }
    if (!game::Program::IsInstalled(program)) engine::AlwaysPrintLog();
    engine::App app(game::Program::Options(program));
    game::Program::Start(app);
    app.Run();
    return 0;
  } catch (const std::exception& error) {
    std::string why = std::string("Quillmor can't start: ") + error.what();
    std::fprintf(stderr, "%s\n", why.c_str());
    // Show the reason in a window too, because a player who didn't start the game from a terminal
    // wouldn't see stderr.
    engine::Window::Tell("Quillmor", why);
    return 1;
  }
}
