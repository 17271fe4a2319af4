#include <cstdio>
#include <exception>

#include "game/Program.h"

int main(int, char** arguments) {
  try {
    engine::App app(game::Program::Options(arguments[0]));
    game::Program::Start(app);
    app.Run();
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "Quillmor can't start: %s\n", error.what());
    return 1;
  }
}
