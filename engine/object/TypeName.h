#pragma once

#include <string>
#include <typeindex>

namespace engine {

// The full name of a type as in the source code, with namespaces.
std::string FullName(std::type_index type);
// The name of a class without its namespaces, for messages.
std::string PlainName(std::type_index type);

}  // namespace engine
