#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// Escapes a text that becomes part of a link: writes all characters as %XX, except English letters,
// digits and those in "kept".
std::string Escape(std::string_view text, std::string_view kept = {});

// Opens a web page or a new mail in the device's own program. Returns false and logs an error if
// that fails, or if the link leads to anything else. Links can come from outside the game, and must
// not start other programs.
bool OpenLink(const std::string& link);
// Returns a link that opens a new mail with these contents.
std::string MailLink(std::string_view address, std::string_view subject, std::string_view body);
// Opens a file in the device's own program for such files.
bool OpenFile(const std::filesystem::path& file);

}  // namespace engine
