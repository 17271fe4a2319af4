#pragma once

#include <string>

#include "engine/object/Authored.h"
#include "engine/object/Tracked.h"

namespace engine {

// Base class of shared data from the content files (JSON), such as an item or a sound. For each key
// there is exactly one object during the whole run, so assets can be compared by their addresses.
// All code that uses an asset refers to the same object with a Ref<SomeAsset>.
class Asset : public Authored, public Tracked {
 public:
  // The path of the asset's file in content/ without ".json", such as "items/iron_sword". Empty for
  // assets that code creates.
  std::string key;
  // False when a part of the asset's file couldn't be read. The log then names that part.
  bool isWhole = true;
  // The last part of the key: "iron_sword".
  std::string Name() const { return key.substr(key.rfind('/') + 1); }
};

}  // namespace engine
