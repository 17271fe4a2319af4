#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "engine/content/Assets.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteSeries.h"

namespace engine {

class Atlas;
class Texture;
class World;

// All baked sprites, by their keys. What is known of each is in memory from the start, and so are
// its textures, empty; their pixels come, with the whole atlas, when somebody needs them, and go
// with the last one who does. So nobody has to paint anew when an atlas arrives.
class Atlases : public AssetSource {
 public:
  // A folder of NAME.json files with their pages beside them.
  Atlases(World& ownWorld, const std::filesystem::path& folder);
  ~Atlases() override;

  // A sprite; or, by the beginning of their keys up to a "/" or "_", a SpriteSeries.
  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Need(Asset& asset) override;
  std::vector<Sprite*> All() const;

 private:
  struct Entry {
    std::unique_ptr<Sprite> sprite;
    std::size_t atlas;
  };
  struct Known {
    std::vector<std::filesystem::path> files;
    std::vector<std::unique_ptr<Texture>> pages;
    std::weak_ptr<Atlas> loaded;
  };

  void Read(const std::filesystem::path& file);
  SpriteSeries* FindSeries(const std::string& key);

  World& world;
  std::vector<Known> atlases;
  std::map<std::string, Entry> entries;
  std::map<std::string, std::unique_ptr<SpriteSeries>> series;
};

}  // namespace engine
