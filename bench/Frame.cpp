// Measures what the engine adds to each frame, besides the components' own code.
#include "bench/Ratio.h"
#include "engine/time/World.h"

namespace {

struct Idle : engine::Component {};

struct Working : engine::Component {
  int work = 0;
  void Update() override { ++work; }
};

}  // namespace

int main() {
  engine::World world;
  std::vector<Working*> working;
  for (int i = 0; i < 1000; ++i) working.push_back(&world.scene.Create("working").Add<Working>());
  auto frame = [&world] { world.Frame(0.001); };
  auto calls = [&working] {
    for (Working* each : working) each->Update();
  };
  world.Frame(0.02);
  std::vector<engine::SceneObject*> idle;
  for (int i = 0; i < 10000; ++i) {
    idle.push_back(&world.scene.Create("idle"));
    idle.back()->Add<Idle>();
  }
  world.Frame(0.02);
  double withIdle = bench::Seconds(frame);
  // Remove the idle objects only now, and measure the same working objects again. New ones would
  // lie elsewhere in memory, which changes how fast their calls are.
  for (engine::SceneObject* each : idle) each->Destroy();
  world.Frame(0.02);
  double busy = bench::Seconds(frame);
  bench::PrintRatio("a frame with 1,000 updating objects : 1,000 virtual calls", busy,
                    bench::Seconds(calls), 10);
  bench::PrintRatio("the same frame with 10,000 idle objects more : without them", withIdle, busy,
                    1.1);
  return bench::result;
}
