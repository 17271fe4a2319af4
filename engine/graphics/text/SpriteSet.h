#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Ref.h"

namespace engine {

// Small sprites (icons) that texts show by number or by name: <sprite=0>, <sprite name=Gold>.
class SpriteSet : public Asset {
 public:
  struct Entry {
    std::string name;
    Ref<Sprite> sprite;

    static void Describe(Description<Entry>& entry);
  };
  std::vector<Entry> entries;

  // Return null when there is no such sprite.
  Sprite* Find(std::size_t number) const;
  Sprite* Find(std::string_view name) const;

  static void Describe(Description<SpriteSet>& set);
};

}  // namespace engine
