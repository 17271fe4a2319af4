/*
 * Builds links and passes them to xdg-open through SDL. OpenLink accepts three kinds of links,
 * while OpenFile makes its own from a path; both end in Open, which logs why a link can't be
 * opened. Escape keeps inserted texts from changing a link's structure.
 */
#include "engine/device/Links.h"

#include <SDL_error.h>
#include <SDL_misc.h>
#include <unistd.h>

#include <cstdlib>
#include <sstream>

#include "engine/content/Enum.h"
#include "engine/device/Cipher.h"
#include "engine/device/Unicode.h"
#include "engine/object/Log.h"

namespace engine {
namespace {

// SDL opens links with this program, but reports no error if it isn't installed.
constexpr const char* opener = "xdg-open";

bool IsInstalled(const std::string& program) {
  const char* path = std::getenv("PATH");
  // Without PATH there are no folders to search, so the program counts as not installed.
  std::istringstream folders(path ? path : "");
  for (std::string folder; std::getline(folders, folder, ':');) {
    if (access((folder + "/" + program).c_str(), X_OK) == 0) return true;
  }
  return false;
}

bool Open(const std::string& link) {
  if (!IsInstalled(opener)) {
    LogError("\"" + link + "\" can't be opened: " + opener + " isn't installed");
    return false;
  }
  if (SDL_OpenURL(link.c_str()) == 0) return true;
  LogError("\"" + link + "\" can't be opened: " + SDL_GetError());
  return false;
}

}  // namespace

std::string Escape(std::string_view text, std::string_view kept) {
  std::string escaped;
  for (char c : text) {
    if (IsPlain(c) || kept.find(c) != kept.npos) {
      escaped += c;
    } else {
      // Works byte by byte: "ä" in UTF-8 is C3 A4 and becomes %C3%A4.
      escaped += "%" + ToUpper(ToHex({&c, 1}));
    }
  }
  return escaped;
}

bool OpenLink(const std::string& link) {
  for (std::string_view kind : {"https://", "http://", "mailto:"}) {
    if (SameLetters(link.substr(0, kind.size()), kind)) return Open(link);
  }
  LogError("\"" + link + "\" is neither a web page nor a mail address");
  return false;
}

std::string MailLink(std::string_view address, std::string_view subject, std::string_view body) {
  // Since & isn't kept, the subject "a&b" becomes a%26b and can't begin another field.
  return "mailto:" + Escape(address, "-._~@+") + "?subject=" + Escape(subject, "-._~") +
         "&body=" + Escape(body, "-._~");
}

bool OpenFile(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file)) {
    LogError("there is no file " + file.string());
    return false;
  }
  return Open("file://" + Escape(std::filesystem::absolute(file).string(), "-._~/"));
}

}  // namespace engine
