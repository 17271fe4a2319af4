#pragma once

#include <string>
#include <typeindex>

namespace engine {

// As it stands in the source.
std::string FullName(std::type_index type);
// For messages: the class's own name, without namespaces.
std::string PlainName(std::type_index type);

}  // namespace engine
