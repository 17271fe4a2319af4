// Rain and snow over a whole location.
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"

namespace game {
namespace {

// One cloud with its rain or snow. Simulates its first seconds in advance, so that the first drops
// are already on the ground when the hero arrives.
class WeatherParticles : public engine::Component {
 public:
  float Width() const { return 2 * particleSystem->radius.x; }

  static void Describe(engine::Description<WeatherParticles>& d) {
    d.Needed("particleSystem", &WeatherParticles::particleSystem);
  }

 protected:
  void Start() override {
    constexpr float before = 5;
    particleSystem->Simulate(before);
    particleSystem->Play();
  }

 private:
  engine::Ref<engine::ParticleSystem> particleSystem;
};
ENGINE_CLASS(WeatherParticles);

// Covers the whole ground of a location with clouds, side by side. If the component is disabled in
// the content files (JSON), there are no clouds until an event calls SpawnParticlesAsync. Then they
// appear one by one, from the left.
class WeatherController : public engine::Component {
 public:
  void SpawnParticlesAsync() { StartRoutine(Gather()); }

  static void Describe(engine::Description<WeatherController>& d) {
    d.Needed("ground", &WeatherController::ground)
        .Needed("template", &WeatherController::cloudTemplate)
        .Method("SpawnParticlesAsync", &WeatherController::SpawnParticlesAsync);
  }

 protected:
  void Start() override {
    while (SpawnNext()) {
    }
  }

 private:
  engine::Routine Gather() {
    co_yield engine::NextFrame{};
    while (SpawnNext()) co_yield engine::Seconds{1};
  }

  // Adds the next cloud. Returns false when the whole ground is covered.
  bool SpawnNext() {
    constexpr float height = 200;
    ground->CompressBounds();
    const engine::Rect bounds = ground->LocalBounds();
    if (covered >= bounds.Size().x) return false;
    WeatherParticles& cloud = cloudTemplate.Create(&Object());
    if (cloud.Width() <= 0) {
      engine::LogError("The template of a weather cloud has no width");
      return false;
    }
    cloud.Object().SetLocalPosition(
        {bounds.min.x + covered + cloud.Width() / 2, bounds.max.y + height});
    covered += cloud.Width();
    return true;
  }

  engine::Ref<engine::Tilemap> ground;
  engine::TemplateOf<WeatherParticles> cloudTemplate;
  float covered = 0;  // how far the clouds reach from the left end of the ground, in units
};
ENGINE_CLASS(WeatherController);

}  // namespace
}  // namespace game
