#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// For a part of a link: everything but plain letters, digits and what is kept as %XX.
std::string Escape(std::string_view text, std::string_view kept = {});

// Opens a web page, or a mail to be written, in the device's own program for it. False, with an
// error in the log, when that fails or the link is neither: texts from elsewhere must not start
// programs.
bool OpenLink(const std::string& link);
// A link to a mail that is begun with these.
std::string MailLink(std::string_view address, std::string_view subject, std::string_view body);
// Shows a file in the device's own program for it.
bool OpenFile(const std::filesystem::path& file);

}  // namespace engine
