#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Compression in the gzip format. The strings hold any bytes.

bool IsGZip(std::string_view data);
std::string GZip(std::string_view data);
// Empty when the data isn't gzip, or when more than "limit" bytes would come out.
std::optional<std::string> GUnzip(std::string_view data, std::size_t limit = 256 << 20);

}  // namespace engine
