#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "engine/content/Assets.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteSeries.h"
#include "engine/object/Event.h"

namespace engine {

class Atlas;
class World;

// Finds sprites by their keys. The art tool (tools/bake) has packed them into atlases. The sprites
// and their empty textures exist from the start, but pixels are loaded only when they are needed,
// one whole atlas at a time. Acquire loads the atlas of a sprite, which then stays in memory while
// anybody holds the Resource that Acquire returned.
//
// A sprite can also be painted without a call of Acquire. The frame then waits until the atlas is
// loaded, and the atlas stays in memory until none of its sprites has been painted for a while.
class Atlases : public AssetSource, public Tracked {
 public:
  // The folder holds NAME.json files and, beside each, the images of its pages. Without
  // "loadsAhead", Acquire does nothing: atlases are loaded only when they are painted.
  Atlases(World& ownWorld, const std::filesystem::path& folder, bool loadsAhead = true);
  ~Atlases() override;

  // Returns the sprite with this key. For a key that ends with "/" or "_", returns the SpriteSeries
  // of all sprites whose keys begin with it. Null if there is none.
  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Acquire(Asset& asset) override;
  std::vector<Sprite*> All() const;

  // Seconds that an atlas stays in memory after it was last painted, unless a Resource that Acquire
  // returned keeps it longer.
  static constexpr double lingering = 10;

  // Raised when a frame had to wait for an atlas that wasn't loaded in time. The arguments are the
  // name of the atlas and the seconds that loading it took.
  static inline Event<const std::string&, double> PaintingWaited;

 private:
  struct Entry {
    std::unique_ptr<Sprite> sprite;
    std::size_t atlas;
  };

  void Read(const std::filesystem::path& file);
  SpriteSeries* FindSeries(const std::string& key);
  void LetGo();

  World& world;
  const bool loadsAhead;
  std::vector<std::unique_ptr<Atlas>> atlases;
  std::map<std::string, Entry> entries;
  std::map<std::string, std::unique_ptr<SpriteSeries>> series;
};

}  // namespace engine
