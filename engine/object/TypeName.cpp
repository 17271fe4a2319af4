/*
 * Demangles type names through the C++ ABI for use as readable text.
 */
#include "engine/object/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string FullName(std::type_index type) {
  int status = 0;
  std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
  return status == 0 ? name.get() : type.name();
}

std::string PlainName(std::type_index type) {
  std::string whole = FullName(type);
  // Without a colon, npos + 1 wraps to 0 and keeps the whole name.
  return whole.substr(whole.rfind(':') + 1);
}

}  // namespace engine
