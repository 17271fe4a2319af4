#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "engine/content/Assets.h"
#include "engine/picture/animation/SpriteClip.h"

namespace engine {

// All baked clips, and the sets that their keys form. Whoever refers to one needs its sprites.
class Clips : public AssetSource {
 public:
  // A folder of NAME.json files, each with the clips of one atlas.
  Clips(const std::filesystem::path& folder, std::shared_ptr<AssetSource> ownSprites);

  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Need(Asset& clip) override;

 private:
  void Read(const std::filesystem::path& file);

  std::shared_ptr<AssetSource> sprites;
  std::map<std::string, std::unique_ptr<SpriteClip>> clips;
  std::map<std::string, std::unique_ptr<ClipSet>> sets;
};

}  // namespace engine
