// 5,000 sprites of the game's atlases, all in view: how many draw calls they take, and what sorting
// them costs against only adding their corners.
#include "engine/picture/Pictures.h"

#include "bench/Ratio.h"
#include "engine/device/Random.h"
#include "engine/device/Window.h"
#include "engine/picture/Atlases.h"
#include "engine/picture/Camera.h"
#include "engine/picture/DrawList.h"
#include "engine/picture/PaintSprite.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/World.h"

namespace {

using namespace engine;

constexpr int count = 5000;

class Crowd {
 public:
  Crowd() : atlases(world, "build/art/atlases") { all = atlases.All(); }

  bool IsEmpty() const { return all.empty(); }

  // Sprites whose keys begin with one of these, at random places, each over the one before.
  void Add(int number, const std::string& layer, const std::vector<std::string>& beginnings) {
    std::vector<Sprite*> sprites;
    for (Sprite* sprite : all) {
      for (const std::string& beginning : beginnings) {
        if (sprite->key.starts_with(beginning)) sprites.push_back(sprite);
      }
    }
    Rect view = camera.View();
    for (int i = 0; i < number; ++i) {
      Sprite* sprite =
          sprites[static_cast<std::size_t>(chance.Range(0, static_cast<int>(sprites.size())))];
      needed.push_back(atlases.Need(*sprite));
      SceneObject& object = world.scene.Create("thing");
      object.SetPosition(
          {chance.Range(view.min.x, view.max.x), chance.Range(view.min.y, view.max.y)});
      renderers.push_back(&object.Add<SpriteRenderer>());
      renderers.back()->SetSprite(sprite);
      renderers.back()->SetSortingLayer(layer);
    }
  }
  int DrawCalls() {
    for (const auto& atlas : needed) atlas->Finish();
    world.Frame(0.02);
    painter.Begin(window.Size(), camera.background);
    painter.Paint(pictures.Paint(), camera.WorldToScreen());
    return painter.DrawCalls();
  }

  World world;
  Window& window = world.Add<Window>(Window::Options{.hidden = true});
  Painter& painter = world.Add<Painter>();
  Pictures& pictures = world.Add<Pictures>();
  Camera& camera = world.scene.Create("camera").Add<Camera>();
  Atlases atlases;
  std::vector<Sprite*> all;
  std::vector<std::shared_ptr<Resource>> needed;
  std::vector<SpriteRenderer*> renderers;
  Random chance{1};
};

}  // namespace

int main() {
  constexpr int mostCalls = 20;
  int calls = 0;
  {
    // What a place loads: its own atlas, things, light, effects, and those who live there.
    Crowd place;
    if (place.IsEmpty()) {
      std::printf("no atlases: bake them first, and run this at the root of the repository\n");
      return 1;
    }
    place.Add(count / 5, "Behind", {"field/", "prop/"});
    place.Add(count / 5, "Ground", {"ground/forest/", "platform/forest"});
    place.Add(count / 5, "Flesh",
              {"figures/warrior/", "figures/goblin/", "figures/wolf/", "figures/boar/",
               "figures/spider/", "figures/orc/", "figures/troll/", "figures/rogue/",
               "figures/merchant/", "figures/guard/"});
    place.Add(count / 5, "Front", {"field/", "prop/"});
    place.Add(count / 5, "Effects", {"effects/", "light/"});
    calls = place.DrawCalls();
    std::printf("%-72s %7d   (aim: at most %d)\n", "draw calls for 5000 sprites of a crowded place",
                calls, mostCalls);

    DrawList bare;
    double corners = bench::Seconds([&] {
      bare.Clear();
      for (SpriteRenderer* each : place.renderers) {
        PaintSprite(bare, each->Sprite(), SpriteFit::Simple, each->Sprite()->Bounds(),
                    each->Object().WorldPlacement(), each->color);
      }
    });
    double sorted = bench::Seconds([&] { place.pictures.Paint(); });
    bench::PrintRatio("sorting and painting them, against only adding their corners", sorted,
                      corners, 3);
  }
  // No place does this; it shows what more atlases than one call can take would cost.
  Crowd everything;
  everything.Add(count, "Default", {""});
  std::printf("%-72s %7d\n", "draw calls for 5000 sprites of all atlases, mixed at random",
              everything.DrawCalls());
  return calls <= mostCalls ? 0 : 1;
}
