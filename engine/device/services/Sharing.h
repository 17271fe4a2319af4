#pragma once

#include <filesystem>
#include <string>

namespace engine {

// Sends a picture and a short text to a program that the player chooses, such as a messenger.
class Sharing {
 public:
  virtual ~Sharing() = default;
  // Returns false if there is no program that takes the picture.
  virtual bool Share(const std::filesystem::path& picture, const std::string& subject,
                     const std::string& message) = 0;
};

// Used where the system can't let the player choose a program. Opens the picture, and copies the
// text to the clipboard.
class LocalSharing : public Sharing {
 public:
  bool Share(const std::filesystem::path& picture, const std::string& subject,
             const std::string& message) override;
};

}  // namespace engine
