// Measures how long it takes to lay out 500 elements of the user interface and to build their draw
// lists, first with everything changed and then with nothing changed. Paints nothing.
#include "engine/canvas/Canvas.h"

#include "bench/Ratio.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/time/World.h"

int main() {
  using namespace engine;
  constexpr int slots = 167;  // each with a frame, an icon and an amount

  World world;
  auto& canvases = world.Add<Canvases>();
  SceneObject& grid = world.scene.Create("grid");
  grid.Add<engine::Canvas>();
  grid.Add<GridLayoutGroup>().SetCellSize({44, 44});
  std::vector<Label*> amounts;
  for (int i = 0; i < slots; ++i) {
    SceneObject& slot = world.scene.Create("slot", &grid);
    slot.Add<Image>();
    SceneObject& icon = world.scene.Create("icon", &slot);
    icon.Add<Image>();
    icon.Get<RectTransform>()->Stretch({2, 2, 2, 2});
    amounts.push_back(&world.scene.Create("amount", &slot).Add<Label>());
  }

  auto frame = [&canvases] {
    canvases.LayOut();
    canvases.Paint();
  };
  int number = 100;
  double changed = bench::Seconds([&] {
    ++number;
    for (Label* amount : amounts) {
      amount->SetText(std::to_string(number % 900 + 100));
      amount->Object().Parent()->SetAsLastSibling();
    }
    frame();
  });
  double same = bench::Seconds(frame);
  std::printf("a screen of 500 elements, all changed: %.0f us\n", changed * 1e6);
  bench::PrintRatio("the same when nothing changed", same, changed, 0.1);
  return bench::result;
}
