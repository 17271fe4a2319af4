#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "engine/picture/Sprite.h"

namespace engine {

// All sprites of one atlas whose keys begin alike, by the rest of their keys: "ground/forest/" has
// ground/forest/top_end as "top_end". For what is put together from many parts.
class SpriteSeries : public Asset {
 public:
  std::map<std::string, Ref<Sprite>, std::less<>> sprites;

  Ref<Sprite> Find(std::string_view name) const {
    auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
  }
};

}  // namespace engine
