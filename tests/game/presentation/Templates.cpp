/*
 * Turns JSON text into an object template for tests.
 */
#include "tests/game/presentation/Templates.h"

#include <nlohmann/json.hpp>

namespace game {

engine::Template MakeTemplate(const char* text) {
  return engine::Template(engine::Json::parse(text));
}

}  // namespace game
