#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace engine {
class Sprite;
class SpriteSeries;
}  // namespace engine

namespace game {

class EffectAssetWithId;
class WorldEffect;

// Lists the effects that save files and items refer to by an id, and the icons and visuals that
// code asks for by name.
class EffectFiles : public Registry<EffectFiles> {
 public:
  // Throws when two assets have the same id.
  void Initialize() override;

  // Null when the id is empty or unknown, or belongs to an asset of another class.
  template <class T = EffectAssetWithId>
  T* TryGetAsset(const std::string& id) const {
    return dynamic_cast<T*>(Find(id));
  }
  engine::Ref<engine::Sprite> Icon(std::string_view name) const;
  // Picks one of the visuals with this name at random. Empty when there is none.
  engine::TemplateOf<WorldEffect> Visual(const std::string& name) const;

  static void Describe(engine::Description<EffectFiles>& d);

 private:
  EffectAssetWithId* Find(const std::string& id) const;

  engine::AssetFolder<EffectAssetWithId> assets;
  engine::Ref<engine::SpriteSeries> sprites;
  std::map<std::string, std::vector<engine::TemplateOf<WorldEffect>>> visuals;
};

}  // namespace game
