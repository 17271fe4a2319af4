/*
 * Merges the name and sprite pairs of all holders into one dictionary, and makes colored rarity
 * texts from the registry's data. Initialize has to run before GetSprite can find anything. The
 * dictionary belongs to the program and not to an instance, so another run replaces its content.
 */
#include "game/core/CommonFiles.h"

#include <stdexcept>
#include <unordered_map>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Log.h"
#include "game/core/Localization.h"
#include "game/core/Sprites.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(CommonFiles);

namespace {

std::unordered_map<std::string, engine::Ref<engine::Sprite>> spritesDictionary;

}  // namespace

void CommonFiles::Initialize() {
  Registry::Initialize();
  spritesDictionary.clear();
  for (const auto& holder : spritesHolders) {
    if (!holder) continue;  // the file couldn't be loaded; the log says why
    for (const auto& entry : holder->nameSpritePairs.List()) {
      // A name must be unique across all holders, not just within one. After the exception, the
      // sprites added so far stay in the dictionary.
      if (!spritesDictionary.emplace(entry.Key, entry.Value).second) {
        throw std::runtime_error(holder->key + ": the sprite \"" + entry.Key + "\" exists twice");
      }
    }
  }
}

engine::Ref<engine::Sprite> CommonFiles::GetSprite(const std::string& name) {
  if (const auto* sprite = TryGetValue(spritesDictionary, name)) return *sprite;
  engine::LogWarning("No sprite for " + name);
  return nullptr;
}

std::string CommonFiles::GetRarityString(const FixedRarity& rarity,
                                         const FixedSubrarity& subrarity) {
  // With the names "Epic" and "Unique", the key is "EpicItem", or "UniqueEpicItem" for a unique
  // item. A rarity without an entry in the color dictionary gets a color whose four parts are all
  // 0.
  std::string textKey = rarity.Name() + "Item";
  if (subrarity == Subrarity::Unique) textKey.insert(0, subrarity.Name());
  const engine::Color* color = Instance()->rarityColorsDictionary.TryGetValue(rarity);
  return ColorString(Localize(textKey), color ? *color : engine::Color(0, 0, 0, 0));
}

engine::Color CommonFiles::GetRarityColorOld(int rarity) {
  static constexpr engine::Color colors[] = {
      {0.62f, 0.76f, 0.91f}, {0.16f, 0.73f, 0.35f}, {0, 0.64f, 1},         {0.75f, 0.25f, 1},
      {1, 0.2f, 0.2f},       {1, 0.5f, 0},          {0.11f, 0.69f, 0.82f},
  };
  // Rarity 1 is at index 0. Numbers such as 0 or 8 give the default color.
  return rarity >= 1 && rarity <= 7 ? colors[rarity - 1] : engine::Color();
}

void CommonFiles::Describe(engine::Description<CommonFiles>& d) {
  d.Field("emptySprite", &CommonFiles::emptySprite)
      .Field("spritesHolders", &CommonFiles::spritesHolders)
      .Field("rarityColorsDictionary", &CommonFiles::rarityColorsDictionary);
}

}  // namespace game
