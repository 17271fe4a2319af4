#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "engine/content/Assets.h"
#include "engine/object/Event.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteSeries.h"

namespace engine {

class Atlas;
class World;

// All baked sprites, by their keys. What is known of each is in memory from the start, and so are
// its textures, empty. Their pixels come, with the whole atlas, when somebody needs them, and go
// with the last one who does. Whatever is painted has them in any case: what nobody has asked for
// comes at that moment, and stays until it hasn't been seen for a while.
class Atlases : public AssetSource, public Tracked {
 public:
  // A folder of NAME.json files with their pages beside them. If it doesn't load ahead, pixels come
  // only when they are painted.
  Atlases(World& ownWorld, const std::filesystem::path& folder, bool loadsAhead = true);
  ~Atlases() override;

  // A sprite; or, by the beginning of their keys up to a "/" or "_", a SpriteSeries.
  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Need(Asset& asset) override;
  std::vector<Sprite*> All() const;

  // Seconds that pixels stay after they were last painted, if nobody else needs them.
  static constexpr double lingering = 10;

  // A frame had to stop for an atlas that nobody had asked for in time: which, and for how many
  // seconds.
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
