#include "engine/object/Ref.h"

#include <stdexcept>
#include <string>

namespace engine {

void ThrowUnusable(bool isNone, const char* function) {
  // The text from the compiler ends with "[with T = game::Walk]".
  std::string_view name = function;
  name.remove_prefix(name.find("T = ") + 4);
  name = name.substr(0, name.find_first_of(";]"));
  name.remove_prefix(name.rfind(':') + 1);
  throw std::logic_error(
      "a reference to a " + std::string(name) +
      (isNone ? " is used, but was never set" : " is used after the object was destroyed"));
}

}  // namespace engine
