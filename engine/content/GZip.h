#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Compresses and decompresses data in the gzip format. The strings may contain any bytes.

bool IsGZip(std::string_view data);
std::string GZip(std::string_view data);
// Empty when the data isn't gzip, or when more than "limit" bytes would come out.
std::optional<std::string> GUnzip(std::string_view data, std::size_t limit = 256 << 20);

}  // namespace engine
