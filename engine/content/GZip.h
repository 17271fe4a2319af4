#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Compression in the standard form. Bytes in strings.

bool IsGZip(std::string_view data);
std::string GZip(std::string_view data);
// Nothing for what isn't GZip, or unpacks to more than the limit.
std::optional<std::string> GUnzip(std::string_view data, std::size_t limit = 256 << 20);

}  // namespace engine
