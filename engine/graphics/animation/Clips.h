#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "engine/content/Assets.h"
#include "engine/graphics/animation/SpriteClip.h"

namespace engine {

// Finds clips by their keys, such as "figures/wolf/run", and ClipSets by the part before the last
// "/", such as "figures/wolf". The art tool (tools/bake) has made the clips. Acquire loads the
// sprites of a clip or set.
class Clips : public AssetSource {
 public:
  // The folder holds NAME.json files, each with the clips of one atlas.
  Clips(const std::filesystem::path& folder, std::shared_ptr<AssetSource> ownSprites);

  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Acquire(Asset& clip) override;

 private:
  void Read(const std::filesystem::path& file);

  std::shared_ptr<AssetSource> sprites;
  std::map<std::string, std::unique_ptr<SpriteClip>> clips;
  std::map<std::string, std::unique_ptr<ClipSet>> sets;
};

}  // namespace engine
