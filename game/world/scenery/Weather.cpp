// Rain and snow over a whole place.
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/particles/ParticleSystem.h"
#include "engine/picture/tiles/Tilemap.h"

namespace game {
namespace {

// A cloud. It has rained for a while when one gets there.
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

// Hangs as many clouds side by side as there is ground below.
class WeatherController : public engine::Component {
 public:
  static void Describe(engine::Description<WeatherController>& d) {
    d.Needed("ground", &WeatherController::ground)
        .Needed("template", &WeatherController::cloudTemplate);
  }

 protected:
  void Start() override {
    constexpr float height = 200;
    ground->CompressBounds();
    const engine::Rect bounds = ground->LocalBounds();
    float x = bounds.min.x;
    while (x < bounds.max.x) {
      WeatherParticles& cloud = cloudTemplate.Create(&Object());
      if (cloud.Width() <= 0) return engine::LogError("a cloud without width covers no place");
      cloud.Object().SetLocalPosition({x + cloud.Width() / 2, bounds.max.y + height});
      x += cloud.Width();
    }
  }

 private:
  engine::Ref<engine::Tilemap> ground;
  engine::TemplateOf<WeatherParticles> cloudTemplate;
};
ENGINE_CLASS(WeatherController);

}  // namespace
}  // namespace game
