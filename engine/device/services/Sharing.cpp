/*
 * Puts the message on the clipboard, then lets OpenFile show the picture and returns its result.
 */
#include "engine/device/services/Sharing.h"

#include <SDL_clipboard.h>

#include "engine/device/Links.h"

namespace engine {

bool LocalSharing::Share(const std::filesystem::path& picture, const std::string& /*subject*/,
                         const std::string& message) {
  SDL_SetClipboardText(message.c_str());
  return OpenFile(picture);
}

}  // namespace engine
