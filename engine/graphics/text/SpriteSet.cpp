/*
 * Finds a set's sprites by position or by name, both in the one list of entries that Describe
 * registers.
 */
#include "engine/graphics/text/SpriteSet.h"

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(SpriteSet);

void SpriteSet::Entry::Describe(Description<Entry>& entry) {
  entry.Field("name", &Entry::name).Field("sprite", &Entry::sprite);
}

void SpriteSet::Describe(Description<SpriteSet>& set) { set.Field("entries", &SpriteSet::entries); }

Sprite* SpriteSet::Find(std::size_t number) const {
  return number < entries.size() ? entries[number].sprite.Get() : nullptr;
}

Sprite* SpriteSet::Find(std::string_view name) const {
  // If several entries have the same name, the first one wins.
  for (const Entry& entry : entries) {
    if (entry.name == name) return entry.sprite.Get();
  }
  return nullptr;
}

}  // namespace engine
