/*
 * Emits, moves and paints particles. While the system is enabled, the Animate event drives Move,
 * which ages and moves the living particles, handles collisions, removes ended particles and then
 * emits new ones; Simulate runs the same step in a loop. Positions and velocities are in the
 * object's space if followsObject is set and in world space otherwise. Collisions, bounds and
 * painting convert by that flag, so changing it while particles exist would misplace them.
 */
#include "engine/graphics/particles/ParticleSystem.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(ParticleSystem);

namespace {

// Particles have a random generator of their own, so that they don't influence the random results
// of the game.
Random& Chance() {
  static Random chance(1);
  return chance;
}

float Draw(Vector2 range) { return std::lerp(range.x, range.y, Chance().Value()); }

}  // namespace

void ParticleSystem::Describe(Description<ParticleSystem>& description) {
  using P = ParticleSystem;
  description.Base<Renderer>()
      .Field("playsWhenEnabled", &P::playsWhenEnabled)
      .Field("loop", &P::loop)
      .Field("duration", &P::duration)
      .Field("rate", &P::rate)
      .Field("burst", &P::burst)
      .Field("maxParticles", &P::maxParticles)
      .Field("radius", &P::radius)
      .Field("direction", &P::direction)
      .Field("speed", &P::speed)
      .Field("gravity", &P::gravity)
      .Field("drag", &P::drag)
      .Field("lifetime", &P::lifetime)
      .Field("sprites", &P::sprites)
      .Field("size", &P::size)
      .Field("growth", &P::growth)
      .Field("alpha", &P::alpha)
      .Field("firstColor", &P::firstColor)
      .Field("secondColor", &P::secondColor)
      .Field("lastColor", &P::lastColor)
      .Field("rotation", &P::rotation)
      .Field("spin", &P::spin)
      .Field("facesMotion", &P::facesMotion)
      .Field("followsObject", &P::followsObject)
      .Field("collides", &P::collides)
      .Method("Play", &P::Play)
      .Method("Stop", &P::Stop)
      .Method("Clear", &P::Clear);
}

void ParticleSystem::SetStartColors(const Color& first, const Color& second) {
  firstColor = first;
  secondColor = second;
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  World().Animate.Add(this, &ParticleSystem::Advance);
  // Particles that were left at the last OnDisable go here. This has to come before Play, or its
  // burst would be lost.
  particles.clear();
  if (playsWhenEnabled) Play();
}

void ParticleSystem::OnDisable() {
  World().Animate.Remove(this, &ParticleSystem::Advance);
  Renderer::OnDisable();
  playing = false;
}

// Restarts the round even if one is running, but keeps the living particles. The burst doesn't
// wait for the next Move.
void ParticleSystem::Play() {
  playing = true;
  time = 0;
  owed = 0;
  Emit(burst);
}

void ParticleSystem::Advance() { Move(Time().Delta()); }

void ParticleSystem::Simulate(float seconds) {
  constexpr float step = 0.05f;
  // Small steps spread the emission over time, while a single step would give all new particles
  // the same age. For 0.12 seconds, the steps are 0.05, 0.05 and 0.02.
  for (float passed = 0; passed < seconds; passed += step) Move(std::min(step, seconds - passed));
}

void ParticleSystem::Move(float seconds) {
  if (seconds <= 0) return;
  for (Particle& particle : particles) {
    particle.age += seconds;
    particle.velocity.y -= gravity * seconds;
    // With this divisor, drag slows a particle but can't turn it around, however long the step.
    // Drag 2 and 0.05 seconds give 1 / 1.1, about 91% of the speed.
    particle.velocity *= 1 / (1 + drag * seconds);
    particle.position += particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
  }
  if (collides) Collide(seconds);
  // Collide ends particles by setting their lifetime to 0, so it has to run before this. Removing
  // before emitting makes room under maxParticles.
  std::erase_if(particles, [](const Particle& each) { return each.age >= each.lifetime; });
  if (!playing) return;

  time += seconds;
  owed += rate * seconds;
  // At rate 10 and 0.016 seconds per frame, 0.16 is added each time. The seventh frame reaches
  // 1.12, emits one particle and carries over 0.12. The cap keeps the conversion to int in range
  // after a long step.
  int whole = static_cast<int>(std::min(owed, static_cast<float>(maxParticles)));
  owed -= std::floor(owed);
  Emit(whole);
  if (time < duration) return;
  if (!loop) {
    playing = false;
  } else if (duration > 0) {
    // Keeps the excess so that rounds don't drift: 1.02 in a round of 1 second becomes 0.02. A
    // step that spans several rounds still gives one burst.
    time = std::fmod(time, duration);
    Emit(burst);
  }
}

void ParticleSystem::Collide(float seconds) {
  const auto& physics = World().Get<Physics>();
  Transform2D place = followsObject ? Object().WorldTransform() : Transform2D{};
  std::vector<Ref<SceneObject>> met;
  for (Particle& particle : particles) {
    // Move has already added this step's motion, so subtracting it gives the point where the step
    // began.
    Vector2 from = place.Point(particle.position - particle.velocity * seconds);
    for (const RayHit& hit : physics.LineCast(from, place.Point(particle.position),
                                              Physics::everything, Triggers::Skip)) {
      SceneObject& other = hit.collider->Object();
      // Ignore colliders in which the particle started, such as the ground that clods of earth fly
      // out of.
      if (hit.distance == 0 || !physics.LayersCollide(Object().Layer(), other.Layer())) continue;
      particle.lifetime = 0;
      met.push_back(&other);
      break;
    }
  }
  // Raise the events only after the loop: listeners may add or remove particles.
  for (const auto& other : met) {
    if (other) Collided(*other);
  }
}

void ParticleSystem::Emit(int count) {
  const Transform2D& place = Object().WorldTransform();
  float scale = std::abs(Object().Scale().y);
  for (int i = 0; i < count && Count() < maxParticles; ++i) {
    Particle particle;
    Vector2 start{Draw({-radius.x, radius.x}), Draw({-radius.y, radius.y})};
    // The x axis of a turned frame is the unit vector for that angle: 90 degrees and speed 20 give
    // (0, 20).
    Vector2 velocity = Transform2D::From({}, Draw(direction), {1, 1}).x * Draw(speed);
    particle.position = followsObject ? start : place.Point(start);
    particle.velocity = followsObject ? velocity : place.Direction(velocity);
    particle.lifetime = Draw(lifetime);
    // Particles that stay behind are painted without the object's transform, so its scale goes
    // into their size here. The others get it in Paint.
    particle.size = Draw(size) * (followsObject ? 1 : scale);
    particle.rotation = Draw(rotation);
    particle.spin = Draw(spin);
    particle.color = Lerp(firstColor, secondColor, Chance().Value());
    if (!sprites.empty()) {
      particle.sprite =
          sprites[static_cast<std::size_t>(Chance().Range(0, static_cast<int>(sprites.size())))];
    }
    particles.push_back(particle);
  }
}

Rect ParticleSystem::WorldBounds() const {
  // Include the area in which new particles start, so that the system already counts as visible
  // before it has any particles.
  Rect start = DrawnTransform().Bounds({-radius, radius});
  if (particles.empty()) return start;
  Vector2 first = particles.front().position;
  Rect bounds{first, first};
  for (const Particle& particle : particles) {
    Vector2 reach{particle.size, particle.size};
    bounds = bounds.Including(Rect{particle.position - reach, particle.position + reach});
  }
  // The start area is already in world space, so local bounds must be converted before the two are
  // joined.
  return (followsObject ? DrawnTransform().Bounds(bounds) : bounds).Including(start);
}

void ParticleSystem::Paint(DrawList& list) const {
  Transform2D place = followsObject ? DrawnTransform() : Transform2D{};
  for (const Particle& particle : particles) {
    float life = particle.age / particle.lifetime;
    Color color = lastColor ? Lerp(particle.color, *lastColor, life) : particle.color;
    color.a *= std::clamp(alpha.At(life), 0.0f, 1.0f);
    if (color.a <= 0) continue;
    Rect shape = particle.sprite ? particle.sprite->Bounds() : Rect{{-0.5f, -0.5f}, {0.5f, 0.5f}};
    if (shape.Height() <= 0) continue;
    // Size sets the height, and the width keeps the sprite's proportions: size 2 and a sprite 8
    // units high give a scale of 0.25 while growth is 1.
    float scale = particle.size * growth.At(life) / shape.Height();
    float turn = particle.rotation;
    if (facesMotion) {
      turn += std::atan2(particle.velocity.y, particle.velocity.x) / degreesToRadians;
    }
    Transform2D own = place * Transform2D::From(particle.position, turn, {scale, scale});
    PaintSprite(list, particle.sprite, SpriteFit::Simple, shape, own, color, Material());
  }
}

}  // namespace engine
