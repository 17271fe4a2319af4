// 5,000 sprites of the game's atlases, all in view: how many draw calls they take, and what finding
// and sorting them costs against painting nothing but their corners.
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

int main() {
  using namespace engine;
  constexpr int count = 5000;
  constexpr int mostCalls = 20;

  World world;
  auto& window = world.Add<Window>(Window::Options{.hidden = true});
  auto& painter = world.Add<Painter>();
  auto& pictures = world.Add<Pictures>();
  auto& camera = world.scene.Create("camera").Add<Camera>();
  Atlases atlases(world, "build/art/atlases");
  std::vector<Sprite*> sprites = atlases.All();
  if (sprites.empty()) {
    std::printf("no atlases: bake them first, and run this at the root of the repository\n");
    return 1;
  }
  std::vector<std::shared_ptr<Resource>> needed;
  Random chance(1);
  Rect view = camera.View();
  std::vector<SpriteRenderer*> renderers;
  for (int i = 0; i < count; ++i) {
    Sprite* sprite =
        sprites[static_cast<std::size_t>(chance.Range(0, static_cast<int>(sprites.size())))];
    needed.push_back(atlases.Need(*sprite));
    SceneObject& object = world.scene.Create("thing");
    object.SetPosition(
        {chance.Range(view.min.x, view.max.x), chance.Range(view.min.y, view.max.y)});
    renderers.push_back(&object.Add<SpriteRenderer>());
    renderers.back()->SetSprite(sprite);
  }
  for (const auto& atlas : needed) atlas->Finish();
  world.Frame(0.02);

  painter.Begin(window.Size(), camera.background);
  painter.Paint(pictures.Paint(), camera.WorldToScreen());
  int calls = painter.DrawCalls();
  std::printf("%-72s %7d   (aim: at most %d)\n", "draw calls for 5000 sprites of all atlases",
              calls, mostCalls);

  DrawList bare;
  double corners = bench::Seconds([&] {
    bare.Clear();
    for (SpriteRenderer* each : renderers) {
      PaintSprite(bare, each->Sprite(), SpriteFit::Simple, each->Sprite()->Bounds(),
                  each->Object().WorldPlacement(), each->color);
    }
  });
  double all = bench::Seconds([&] { pictures.Paint(); });
  bench::PrintRatio("sorting and painting them, against only adding their corners", all, corners,
                    3);
  return calls <= mostCalls ? 0 : 1;
}
