#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Ref.h"

namespace engine {

// All sprites whose keys begin with the key of the series. They are found by the rest of their
// keys: in the series "ground/forest/", the sprite "ground/forest/top_end" is called "top_end".
// Used for things that are put together from many sprites, such as the ground.
class SpriteSeries : public Asset {
 public:
  std::map<std::string, Ref<Sprite>, std::less<>> sprites;

  Ref<Sprite> Find(std::string_view name) const {
    auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
  }
};

}  // namespace engine
