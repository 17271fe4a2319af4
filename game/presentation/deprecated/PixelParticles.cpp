#include "engine/content/Describe.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {
namespace {

// Contains target positions for single particles of a particle system. Neither code nor content
// files use this component.
class PixelParticles : public engine::Component {
 public:
  struct PixelParticle {
    int particle = 0;  // index in the particle system
    engine::Vector2 position;

    static void Describe(engine::Description<PixelParticle>& d) {
      d.Field("particle", &PixelParticle::particle).Field("position", &PixelParticle::position);
    }
  };

  static void Describe(engine::Description<PixelParticles>& d) {
    d.Field("particleSystem", &PixelParticles::particleSystem)
        .Field("speed", &PixelParticles::speed)
        .Field("pixelParticles", &PixelParticles::pixelParticles);
  }

 private:
  engine::Ref<engine::ParticleSystem> particleSystem;
  float speed = 0;
  std::vector<PixelParticle> pixelParticles;
};
ENGINE_CLASS(PixelParticles);

}  // namespace
}  // namespace game
