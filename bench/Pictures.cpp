// Shows 5,000 sprites of one location and of its characters at once. Counts the draw calls, and
// compares sorting the sprites with only adding their corners to a draw list.
#include <thread>
#include <utility>

#include "bench/Ratio.h"
#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/graphics/Atlases.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/WorldFilter.h"
#include "engine/graphics/tiles/GroundRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "game/Program.h"

namespace {

using namespace engine;

constexpr int count = 5000;

class Crowd {
 public:
  Crowd(App& ownApp, const std::filesystem::path& atlases) : app(ownApp) {
    const Atlases keys(app.world, atlases, false);
    for (Sprite* each : keys.All()) {
      all.push_back(app.world.Get<Assets>().Get<Sprite>(each->key).Get());
    }
  }
  ~Crowd() {
    for (SpriteRenderer* each : renderers) each->Object().Destroy();
    app.Frame(0.02, false);
  }

  // Adds sprites at random positions in the view, each drawn above the previous one. They are
  // chosen at random among those whose keys begin with one of the given texts.
  void Add(int number, const std::string& layer, const std::vector<std::string>& beginnings) {
    std::vector<Sprite*> sprites;
    for (Sprite* sprite : all) {
      for (const std::string& beginning : beginnings) {
        if (sprite->key.starts_with(beginning)) sprites.push_back(sprite);
      }
    }
    Rect view = Camera::Main()->View();
    for (int i = 0; i < number; ++i) {
      SceneObject& object = app.world.scene.Create("thing");
      object.SetPosition(
          {chance.Range(view.min.x, view.max.x), chance.Range(view.min.y, view.max.y)});
      renderers.push_back(&object.Add<SpriteRenderer>());
      renderers.back()->SetSprite(
          sprites[static_cast<std::size_t>(chance.Range(0, static_cast<int>(sprites.size())))]);
      renderers.back()->SetSortingLayer(layer);
    }
  }
  int DrawCalls() {
    auto& painter = app.world.Get<GpuRenderer>();
    app.Frame(0.02, false);
    painter.Begin({1280, 720}, Color(0, 0, 0));
    painter.Paint(app.world.Get<RenderSystem>().Paint(), Camera::Main()->WorldToScreen());
    return painter.DrawCalls();
  }
  // Forgets the sprites whose textures aren't in memory, because no object of the location uses
  // them.
  void KeepLoaded() {
    std::erase_if(all, [](Sprite* each) { return !each->texture->Handle(); });
  }

  App& app;
  std::vector<Sprite*> all;
  std::vector<SpriteRenderer*> renderers;
  Random chance{1};
};

}  // namespace

int main() {
  auto options = game::Program::Options("/");
  options.headless = true;
  options.folders.data = std::filesystem::temp_directory_path() / "quillmor_bench";
  App app(options);
  app.world.scene.Create("camera").Add<Camera>();
  auto& assets = app.world.Get<Assets>();
  // While these objects exist, they keep the pictures in memory that a player sees in this
  // location.
  for (const char* key :
       {"locations/fernhollow_place", "characters/players/warrior", "characters/monsters/goblin",
        "characters/monsters/bat", "characters/monsters/skeleton_archer",
        "characters/monsters/raider", "characters/monsters/wolf", "characters/monsters/ghoul",
        "characters/monsters/whelp", "characters/monsters/troll", "characters/monsters/boar",
        "characters/monsters/ogre", "characters/monsters/bear"}) {
    assets.Get<Template>(key)->CreateAsleep();
  }
  for (std::size_t loaded = 1, before = 0; loaded > before;) {
    before = std::exchange(loaded, 0);
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    app.Frame(0.02, false);
    loaded = Texture::MemoryOfAll();
  }
  {
    Crowd place(app, options.art / "atlases");
    place.KeepLoaded();
    place.Add(count / 5, "Behind", {"field/", "prop/"});
    place.Add(count / 5, "Ground", {"ground/", "platform/"});
    place.Add(count / 5, "Flesh", {"figures/"});
    place.Add(count / 5, "Front", {"field/", "prop/"});
    place.Add(count / 5, "Effects", {"effects/", "light/"});
    bench::Print("draw calls for 5000 sprites of a crowded place", place.DrawCalls(), 20);

    DrawList bare;
    double corners = bench::Seconds([&] {
      bare.Clear();
      for (SpriteRenderer* each : place.renderers) {
        PaintSprite(bare, each->Sprite(), SpriteFit::Simple, each->Sprite()->Bounds(),
                    each->Object().WorldTransform(), each->color);
      }
    });
    double sorted = bench::Seconds([&] { app.world.Get<RenderSystem>().Paint(); });
    bench::PrintRatio("sorting and painting them, against only adding their corners", sorted,
                      corners, 3);
  }
  {
    // Measure a WorldFilter, which changes every pixel of the screen. Without a graphics card, each
    // changed pixel costs as much as one pixel of a sprite.
    Crowd place(app, options.art / "atlases");
    place.KeepLoaded();
    place.Add(200, "Behind", {"field/", "prop/"});
    app.Frame(0.02, false);
    const double plain = bench::Seconds([&] { app.Screenshot(); });
    auto& filter = app.world.scene.Create("filter").Add<WorldFilter>();
    filter.OwnMaterial() = *assets.Get<Material>("presentation/pages/burnt");
    const double page = bench::Seconds([&] { app.Screenshot(); });
    filter.Object().Destroy();
    bench::PrintRatio("a frame of 200 sprites as a fading page, against the frame alone", page,
                      plain, 2);
  }
  {
    // Measure ground that fills half of the view. In most frames it doesn't change, so drawing it
    // should take little more time than copying its vertices.
    auto& map = app.world.scene.Create("ground").Add<Tilemap>();
    TileRows rows{{{"#", assets.Get<Tile>("locations/tiles/earth")}}, {}, {-100, -100}};
    rows.rows.assign(100, std::string(200, '#'));
    map.SetRows(rows);
    map.Object().Add<GroundRenderer>().look = assets.Get<SpriteSeries>("ground/forest/");
    map.Object().Add<TurfRenderer>().look = assets.Get<SpriteSeries>("ground/forest/");
    app.Frame(0.02, false);
    DrawList ground = app.world.Get<RenderSystem>().Paint();
    DrawList copy;
    const double copied = bench::Seconds([&] {
      copy.Clear();
      copy.Add(ground);
    });
    const double painted = bench::Seconds([&] { app.world.Get<RenderSystem>().Paint(); });
    bench::PrintRatio("listing the ground of a frame, against only copying its corners", painted,
                      copied, 3);
    map.Object().Destroy();
    app.Frame(0.02, false);
  }
  // Mix sprites of all atlases, which no location does. The result shows what it costs when one
  // draw call can't take all the atlases.
  Crowd everything(app, options.art / "atlases");
  everything.Add(count, "Default", {""});
  std::printf("%-72s %7d\n", "draw calls for 5000 sprites of all atlases, mixed at random",
              everything.DrawCalls());
  return bench::result;
}
