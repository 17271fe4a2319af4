#include <cstdio>
#include <exception>

#include "engine/device/Window.h"
#include "engine/object/Log.h"
#include "game/Program.h"

int main(int, char** arguments) {
  try {
    if (!game::Program::IsInstalled(arguments[0])) engine::AlwaysPrintLog();
    engine::App app(game::Program::Options(arguments[0]));
    game::Program::Start(app);
    app.Run();
    return 0;
  } catch (const std::exception& error) {
    std::string why = std::string("Quillmor can't start: ") + error.what();
    std::fprintf(stderr, "%s\n", why.c_str());
    engine::Window::Tell("Quillmor", why);
    return 1;
  }
}
