#pragma once

#include <string>

#include "engine/object/Authored.h"
#include "engine/object/Tracked.h"

namespace engine {

// Authored content that all who refer to it share: one key is one object for the whole run, so
// assets are compared by identity. Referred to by Ref<SomeAsset>.
class Asset : public Authored, public Tracked {
 public:
  // The path below content/ without its ending, "items/iron_sword". Empty when made by code.
  std::string key;
  // False when something in its file couldn't be read; the log says what.
  bool isWhole = true;
  // The last part of the key.
  std::string Name() const { return key.substr(key.rfind('/') + 1); }
};

}  // namespace engine
