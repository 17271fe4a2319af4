/*
 * Fills a table of sprites from the .json files below a folder, and loads the pixels of an atlas
 * when one of its sprites is needed. Read makes the sprites with their places on the pages, and
 * Find looks them up by key. Need returns the shared Atlas behind a sprite, whose constructor
 * starts decoding each page on its own thread. Once all pages are decoded, or somebody calls
 * Finish, the textures are made and set in the sprites.
 */
#include "engine/picture/Atlases.h"

#include <future>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/picture/Png.h"
#include "engine/picture/Texture.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// As the bake tool writes it.
struct SpriteRow {
  // Counts from 0 into AtlasFile::pages.
  int page = 0;
  std::array<float, 4> rect{};  // x, y from the upper left, width, height
  Vector2 pivot;
  std::array<float, 4> border{};  // left, top, right, bottom
  float pixelsPerUnit = 4;

  static void Describe(Description<SpriteRow>& row) {
    row.Field("page", &SpriteRow::page)
        .Field("rect", &SpriteRow::rect)
        .Field("pivot", &SpriteRow::pivot)
        .Field("border", &SpriteRow::border)
        .Field("pixelsPerUnit", &SpriteRow::pixelsPerUnit);
  }
};

struct AtlasFile {
  std::vector<std::string> pages;
  std::map<std::string, SpriteRow> sprites;

  static void Describe(Description<AtlasFile>& file) {
    file.Field("pages", &AtlasFile::pages).Field("sprites", &AtlasFile::sprites);
  }
};

}  // namespace

// The pixels of one atlas. They are decoded beside the game, and handed to the graphics card by
// whoever asks first whether they are ready.
class Atlas : public Resource {
 public:
  Atlas(World& ownWorld, const std::vector<std::filesystem::path>& pages,
        std::vector<std::pair<Sprite*, std::size_t>> ownSprites)
      : world(ownWorld), sprites(std::move(ownSprites)) {
    for (const auto& page : pages) {
      // A future from std::async waits in its destructor, so an Atlas that is dropped early blocks
      // until its pages are decoded.
      decoding.push_back(std::async(std::launch::async, [page] { return ReadPng(page); }));
    }
    world.FindVisible.Add(this, &Atlas::TakeWhatIsReady);
  }

  bool IsReady() const override { return decoding.empty(); }

  void Finish() override {
    for (std::size_t page = 0; page < decoding.size(); ++page) {
      Texture* texture = nullptr;
      try {
        // Waits if the page is still being decoded, and throws again what ReadPng threw. The error
        // is then logged, the sprites of that page get a null texture, and the other pages go on.
        Pixels pixels = decoding[page].get();
        texture =
            textures.emplace_back(std::make_unique<Texture>(pixels.width, pixels.height)).get();
        texture->Write(pixels.rgba);
      } catch (const std::exception& error) {
        LogError(error.what());
      }
      for (auto& [sprite, ownPage] : sprites) {
        if (ownPage == page) sprite->texture = texture;
      }
    }
    decoding.clear();
    world.FindVisible.Remove(this, &Atlas::TakeWhatIsReady);
  }

 private:
  void TakeWhatIsReady() {
    for (const auto& page : decoding) {
      // A wait of zero only asks. One unfinished page puts all of them off until the next call.
      if (page.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    }
    Finish();
  }

  World& world;
  std::vector<std::pair<Sprite*, std::size_t>> sprites;
  std::vector<std::future<Pixels>> decoding;
  std::vector<std::unique_ptr<Texture>> textures;
};

Atlases::Atlases(World& ownWorld, const std::filesystem::path& folder) : world(ownWorld) {
  for (const auto& file : FilesBelow(folder)) {
    if (file.extension() == ".json") Read(folder / file);
  }
}

Atlases::~Atlases() = default;

void Atlases::Read(const std::filesystem::path& file) {
  AtlasFile atlas;
  if (!FromJson(ReadFile(file).value_or(""), atlas)) {
    return LogError(file.string() + " can't be read");
  }
  Known& known = atlases.emplace_back();
  for (const std::string& page : atlas.pages) known.pages.push_back(file.parent_path() / page);
  for (const auto& [key, row] : atlas.sprites) {
    auto sprite = std::make_unique<Sprite>();
    sprite->key = key;
    auto [x, y, width, height] = row.rect;
    // A rect of 10, 20, 30, 40 becomes the corners 10, 20 and 40, 60.
    sprite->pixels = {{x, y}, {x + width, y + height}};
    sprite->pivot = row.pivot;
    sprite->pixelsPerUnit = row.pixelsPerUnit;
    auto [left, top, right, bottom] = row.border;
    sprite->border = {left, top, right, bottom};
    known.sprites.emplace_back(sprite.get(), static_cast<std::size_t>(row.page));
    // An index stays right when a later file makes the vector grow, which may move its elements.
    entries[key] = {std::move(sprite), atlases.size() - 1};
  }
}

Asset* Atlases::Find(const std::string& key) {
  auto found = entries.find(key);
  return found == entries.end() ? nullptr : found->second.sprite.get();
}

std::shared_ptr<Resource> Atlases::Need(Asset& sprite) {
  Known& known = atlases[entries.at(sprite.key).atlas];
  // Empty once the last holder has let go; the pages are then decoded anew.
  auto loaded = known.loaded.lock();
  if (!loaded) {
    loaded = std::make_shared<Atlas>(world, known.pages, known.sprites);
    known.loaded = loaded;
  }
  return loaded;
}

}  // namespace engine
