#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/animation/AnimationCurve.h"
#include "engine/object/Color.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;

// Emits many small sprites that fly and fade: sparks, dust, rain, embers. Most settings of type
// Vector2 are ranges, from x to y, in which each particle gets a random value. If the object is
// turned or mirrored, new particles start in a turned or mirrored direction.
class ParticleSystem : public Renderer {
 public:
  // Starts to emit particles, with a new round (see "duration").
  void Play();
  // Stops emitting. Existing particles live on until their end.
  void Stop() { playing = false; }
  void Clear() { particles.clear(); }
  // Runs the system for this many seconds at once, so that snow is already falling when a location
  // is shown for the first time.
  void Simulate(float seconds);
  bool IsPlaying() const { return playing; }
  int Count() const { return static_cast<int>(particles.size()); }
  // Each new particle gets a random colour between these two.
  void SetStartColors(const Color& first, const Color& second);

  // When particles are emitted, and how many.
  bool playsWhenEnabled = true;
  bool loop = true;
  float duration = 1;      // length of a round in seconds; without "loop", there is only one round
  float rate = 10;         // particles per second
  int burst = 0;           // particles that are emitted at once when a round begins
  int maxParticles = 300;  // limit for the number of particles that exist at the same time

  // Half the width and half the height of the rectangle around the object in which particles start.
  Vector2 radius;
  // The direction in which particles start, in degrees, counter-clockwise from the right.
  Vector2 direction{0, 360};
  Vector2 speed{20, 40};
  // Downward acceleration, in units per second².
  float gravity = 0;
  // Air resistance. After t seconds, a particle still has about e^(-drag · t) of its speed.
  float drag = 0;
  Vector2 lifetime{0.5f, 1};

  // Each particle shows one of these sprites at random. Without sprites, particles are plain
  // squares.
  std::vector<Ref<Sprite>> sprites;
  Vector2 size{2, 2};  // height in world units
  // How a particle's size ("growth") and opacity ("alpha") change during its life. Both curves give
  // a factor for each point of its life, from 0 (its start) to 1 (its end).
  AnimationCurve growth{{{0, 1}}};
  AnimationCurve alpha{{{0, 1}, {0.5f, 1}, {1, 0}}};
  Color firstColor;
  Color secondColor;
  std::optional<Color> lastColor;  // at the end of a particle's life; if empty, its colour stays
  Vector2 rotation;
  Vector2 spin;  // degrees per second
  // Turns particles in the direction in which they fly, as for drops and sparks.
  bool facesMotion = false;
  // Whether particles move along with the object. Otherwise they stay behind when it moves.
  bool followsObject = false;
  // Whether particles end at the first solid collider in their way. Colliders on layers that ignore
  // the layer of this object don't count.
  bool collides = false;
  // Raised for each particle that hit a collider, with the collider's object.
  Event<SceneObject&> Collided;

  Rect WorldBounds() const override;

  static void Describe(Description<ParticleSystem>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void Paint(DrawList& list) const override;

 private:
  struct Particle {
    Vector2 position;
    Vector2 velocity;
    float age = 0;
    float lifetime = 1;
    float size = 1;
    float rotation = 0;
    float spin = 0;
    Color color;
    Ref<Sprite> sprite;
  };

  void Advance();
  void Move(float seconds);
  void Collide(float seconds);
  void Emit(int count);

  std::vector<Particle> particles;
  bool playing = false;
  float time = 0;
  // The fraction of a particle that was due in this frame. It is carried over to the next frame.
  float owed = 0;
};

}  // namespace engine
