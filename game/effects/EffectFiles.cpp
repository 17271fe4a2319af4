/*
 * Finds effects by id, and icons and visuals by name. Initialize rejects duplicate ids, so the
 * first match in Find is the only one. An unknown id or name gives an empty result and not an
 * exception.
 */
#include "game/effects/EffectFiles.h"

#include <set>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteSeries.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/visuals/WorldEffect.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(EffectFiles);

void EffectFiles::Describe(engine::Description<EffectFiles>& d) {
  d.Needed("assets", &EffectFiles::assets)
      .Field("sprites", &EffectFiles::sprites)
      .Field("visuals", &EffectFiles::visuals);
}

void EffectFiles::Initialize() {
  Registry::Initialize();
  std::set<std::string> ids;
  for (const auto& asset : assets) {
    // Empty ids count too: two assets without an id also throw.
    if (!ids.insert(asset->Id()).second) {
      throw std::runtime_error(asset->key + ": another effect has the id \"" + asset->Id() + "\"");
    }
  }
}

EffectAssetWithId* EffectFiles::Find(const std::string& id) const {
  // Without this check an empty id would match an asset that has none.
  if (id.empty()) return nullptr;
  for (const auto& asset : assets) {
    if (asset->Id() == id) return asset.Get();
  }
  return nullptr;
}

engine::Ref<engine::Sprite> EffectFiles::Icon(std::string_view name) const {
  return sprites ? sprites->Find(name) : nullptr;
}

engine::TemplateOf<WorldEffect> EffectFiles::Visual(const std::string& name) const {
  auto found = visuals.find(name);
  // A name with an empty list counts as unknown, since there is nothing to pick from.
  if (found == visuals.end() || found->second.empty()) return {};
  return GetRandomElement(found->second);
}

}  // namespace game
