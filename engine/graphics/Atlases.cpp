/*
 * Reads the atlas descriptions below a folder at the start, and creates sprites and textures from
 * them without pixels. Each Atlas hands out one shared AtlasPixels, which decodes the pages and
 * fills the textures during FindVisible. Callers of Acquire own it jointly; an atlas that is
 * painted also holds it itself, until LetGo drops it at the end of a later frame. When the last
 * owner is gone, the textures forget their pixels.
 */
#include "engine/graphics/Atlases.h"

#include <algorithm>
#include <chrono>
#include <future>
#include <set>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/Texture.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// One sprite in an atlas file. The art tool (tools/bake) writes these files.
struct SpriteRow {
  int page = 0;
  std::array<float, 4> rect{};  // x and y from the page's upper left corner, width, height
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

// A sprite's "page" is an index into "pages", and the keys of "sprites" are those that Find looks
// up.
struct AtlasFile {
  std::vector<std::string> pages;
  std::map<std::string, SpriteRow> sprites;

  static void Describe(Description<AtlasFile>& file) {
    file.Field("pages", &AtlasFile::pages).Field("sprites", &AtlasFile::sprites);
  }
};

}  // namespace

// The pixels of one atlas. They are decoded on other threads, then copied to the graphics card, at
// most one page per frame. Finish copies all pages at once.
class AtlasPixels : public Resource {
 public:
  // Expects one texture per file, in the same order. Each thread gets its own copy of the path, so
  // it doesn't depend on the vector.
  AtlasPixels(World& ownWorld, const std::vector<std::filesystem::path>& files,
              const std::vector<std::unique_ptr<Texture>>& textures)
      : world(ownWorld) {
    for (std::size_t i = 0; i < files.size(); ++i) {
      const auto& file = files[i];
      pages.push_back(
          {textures[i].get(), std::async(std::launch::async, [file] { return ReadPng(file); })});
    }
    world.FindVisible.Add(this, &AtlasPixels::TakePage);
  }
  // The futures come from std::async, so destroying them afterwards waits for pages that are still
  // being decoded.
  ~AtlasPixels() override {
    for (Page& page : pages) {
      if (page.texture) page.texture->Forget();
    }
  }

  bool IsReady() const override { return taken == pages.size(); }
  void Finish() override {
    while (!IsReady()) Take(pages[taken]);
  }

 private:
  struct Page {
    Ref<Texture> texture;
    std::future<Pixels> decoding;
  };

  // Takes pages strictly in order: a decoded page waits for those before it. With 3 decoded pages,
  // three calls copy one each, and the fourth removes the handler.
  void TakePage() {
    if (IsReady()) return world.FindVisible.Remove(this, &AtlasPixels::TakePage);
    Page& next = pages[taken];
    if (next.decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready) Take(next);
  }
  void Take(Page& page) {
    // Counts the page before anything can fail. Otherwise a broken page would keep IsReady false
    // forever, and its future would be asked twice.
    ++taken;
    try {
      // Blocks until the page is decoded, which Finish relies on, and throws again what ReadPng
      // threw on its thread.
      Pixels pixels = page.decoding.get();
      if (pixels.width != page.texture->Width() || pixels.height != page.texture->Height()) {
        throw std::runtime_error("an atlas was baked anew while the game ran");
      }
      page.texture->Write(pixels.rgba);
    } catch (const std::exception& error) {
      LogError(error.what());
    }
  }

  World& world;
  std::vector<Page> pages;
  // The number of pages dealt with, and so also the index of the next one.
  std::size_t taken = 0;
};

// The pixels of a SpriteSeries whose sprites lie in several atlases.
class SeveralAtlases : public Resource {
 public:
  explicit SeveralAtlases(Resources ownAll) : all(std::move(ownAll)) {}

  bool IsReady() const override { return std::ranges::all_of(all, &Resource::IsReady); }
  void Finish() override {
    for (const auto& each : all) each->Finish();
  }

 private:
  Resources all;
};

// The textures of an atlas, and the files from which their pixels are loaded. Exists even while the
// pixels aren't in memory.
class Atlas : public IPixelSource {
 public:
  Atlas(World& ownWorld, std::string ownName) : world(ownWorld), name(std::move(ownName)) {}

  std::vector<std::filesystem::path> files;
  std::vector<std::unique_ptr<Texture>> pages;

  // Returns the pixels that somebody still holds, or starts loading anew. The Atlas remembers them
  // only weakly here, so this alone doesn't keep them in memory.
  std::shared_ptr<AtlasPixels> Load() {
    auto pixels = loaded.lock();
    if (!pixels) loaded = pixels = std::make_shared<AtlasPixels>(world, files, pages);
    return pixels;
  }
  void Fetch() override {
    lastShown = world.clock.RealTime();
    if (!shown) shown = Load();
  }
  // If loading began earlier, through Fetch or Acquire, only the rest of it is waited for and
  // reported.
  void BeforeShown() override {
    Fetch();
    if (shown->IsReady()) return;
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    shown->Finish();
    Atlases::PaintingWaited(name, std::chrono::duration<double>(Clock::now() - start).count());
  }
  // An atlas last shown at second 50 is dropped at the first frame end after second 60. Its pixels
  // stay if a caller of Acquire still holds them.
  void LetGo() {
    if (shown && world.clock.RealTime() > lastShown + Atlases::lingering) shown.reset();
  }

 private:
  World& world;
  const std::string name;
  std::weak_ptr<AtlasPixels> loaded;
  std::shared_ptr<AtlasPixels> shown;
  double lastShown = 0;
};

Atlases::Atlases(World& ownWorld, const std::filesystem::path& folder, bool ahead)
    : world(ownWorld), loadsAhead(ahead) {
  for (const auto& file : FilesBelow(folder)) {
    if (file.extension() == ".json") Read(folder / file);
  }
  world.FrameEnding.Add(this, &Atlases::LetGo);
}

// Defined here because destroying the unique_ptrs needs the complete type Atlas, which the header
// only declares.
Atlases::~Atlases() = default;

void Atlases::LetGo() {
  for (const auto& atlas : atlases) atlas->LetGo();
}

void Atlases::Read(const std::filesystem::path& file) {
  AtlasFile atlas;
  if (!FromJson(ReadFile(file).value_or(""), atlas)) {
    return LogError(file.string() + " can't be read");
  }
  // The Atlas lives on the heap, so the pointer that its textures get to it stays valid when
  // "atlases" grows.
  Atlas& known = *atlases.emplace_back(std::make_unique<Atlas>(world, file.stem().string()));
  for (const std::string& page : atlas.pages) {
    known.files.push_back(file.parent_path() / page);
    // A page whose size can't be read still gets a texture, of 1 by 1 pixel, so that the page
    // numbers of the sprites keep matching.
    Pixels size{1, 1, {}};
    try {
      size = ReadPngSize(known.files.back());
    } catch (const std::exception& error) {
      LogError(error.what());
    }
    known.pages.push_back(
        std::make_unique<Texture>(size.width, size.height, Texture::Filter::Smooth, &known));
  }
  for (const auto& [key, row] : atlas.sprites) {
    auto sprite = std::make_unique<Sprite>();
    sprite->key = key;
    auto [x, y, width, height] = row.rect;
    // Turns position and size into two corners: a rect of 10, 20, 30, 40 becomes (10, 20) and (40,
    // 60).
    sprite->pixels = {{x, y}, {x + width, y + height}};
    sprite->pivot = row.pivot;
    sprite->pixelsPerUnit = row.pixelsPerUnit;
    auto [left, top, right, bottom] = row.border;
    sprite->border = {left, top, right, bottom};
    if (row.page >= 0 && row.page < static_cast<int>(known.pages.size())) {
      sprite->texture = known.pages[static_cast<std::size_t>(row.page)].get();
    }
    // If two atlases contain the same key, the one read later replaces the earlier sprite. This
    // happens only in the constructor, before Find can have returned a pointer to it.
    entries[key] = {std::move(sprite), atlases.size() - 1};
  }
}

Asset* Atlases::Find(const std::string& key) {
  if (key.ends_with('/') || key.ends_with('_')) return FindSeries(key);
  auto found = entries.find(key);
  return found == entries.end() ? nullptr : found->second.sprite.get();
}

// The map is sorted, so keys with the same beginning lie side by side. For "hero_", the sprites
// "hero_0" and "hero_1" are entered as "0" and "1". The series is built once and kept, so later
// calls return the same pointer.
SpriteSeries* Atlases::FindSeries(const std::string& key) {
  auto first = entries.lower_bound(key);
  if (first == entries.end() || !first->first.starts_with(key)) return nullptr;
  auto& known = series[key];
  if (known) return known.get();
  known = std::make_unique<SpriteSeries>();
  known->key = key;
  for (auto each = first; each != entries.end() && each->first.starts_with(key); ++each) {
    known->sprites[each->first.substr(key.size())] = each->second.sprite.get();
  }
  return known.get();
}

std::vector<Sprite*> Atlases::All() const {
  std::vector<Sprite*> sprites;
  for (const auto& [key, entry] : entries) sprites.push_back(entry.sprite.get());
  return sprites;
}

// The asset must come from this object, as its key is looked up without a check that it exists.
// For a single sprite, lower_bound finds exactly its entry.
std::shared_ptr<Resource> Atlases::Acquire(Asset& asset) {
  if (!loadsAhead) return nullptr;
  auto first = entries.lower_bound(asset.key);
  if (!dynamic_cast<SpriteSeries*>(&asset)) return atlases[first->second.atlas]->Load();
  // A set, because many sprites of a series can share an atlas: 12 sprites in 2 atlases need only
  // 2 calls of Load.
  std::set<std::size_t> needed;
  for (auto each = first; each != entries.end() && each->first.starts_with(asset.key); ++each) {
    needed.insert(each->second.atlas);
  }
  Resources all;
  for (std::size_t atlas : needed) all.push_back(atlases[atlas]->Load());
  return all.size() == 1 ? all[0] : std::make_shared<SeveralAtlases>(std::move(all));
}

}  // namespace engine
