#pragma once

#include <string>
#include <typeindex>

namespace engine {

// For messages: the class's own name, without namespaces.
std::string PlainName(std::type_index type);

}  // namespace engine
