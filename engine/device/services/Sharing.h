#pragma once

#include <filesystem>
#include <string>

namespace engine {

// Hands a picture with a few words to whatever program the player wants to send it with.
class Sharing {
 public:
  virtual ~Sharing() = default;
  // False when there is nothing to hand it to.
  virtual bool Share(const std::filesystem::path& picture, const std::string& subject,
                     const std::string& message) = 0;
};

// Where no such choice exists: shows the picture, with the message ready to be pasted.
class LocalSharing : public Sharing {
 public:
  bool Share(const std::filesystem::path& picture, const std::string& subject,
             const std::string& message) override;
};

}  // namespace engine
