#pragma once

#include <optional>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/animation/AnimationCurve.h"

namespace engine {

class Sprite;

// Many small sprites that come out of an object, fly and fade: sparks, dust, rain, embers. Pairs of
// numbers are ranges, from which each particle draws its own. What it starts turns and mirrors
// with its object.
class ParticleSystem : public Renderer {
 public:
  // Starts to give off particles, from the beginning of its duration.
  void Play();
  // Gives off no more; those that fly go on to their end.
  void Stop() { playing = false; }
  void Clear() { particles.clear(); }
  // Moves everything on at once, so that snow is already falling when a place is shown.
  void Simulate(float seconds);
  bool IsPlaying() const { return playing; }
  int Count() const { return static_cast<int>(particles.size()); }
  // Each particle begins with a colour between these two.
  void SetStartColors(const Color& first, const Color& second);

  // When it gives off, and how many.
  bool playsWhenEnabled = true;
  bool loop = true;
  float duration = 1;
  float rate = 10;  // a second
  int burst = 0;    // at the beginning of each round of its duration
  int most = 300;   // at a time

  // Where they begin: anywhere in a rectangle that reaches so far to each side.
  Vector2 radius;
  // Degrees, counter-clockwise from the right.
  Vector2 direction{0, 360};
  Vector2 speed{20, 40};
  // Falling is positive.
  float gravity = 0;
  // The share of its speed that a particle loses in a second, roughly.
  float drag = 0;
  Vector2 lifetime{0.5f, 1};

  // None is a square of its colour.
  std::vector<Ref<Sprite>> sprites;
  Vector2 size{2, 2};  // the height in units
  // Over the particle's life, from 0 to 1.
  AnimationCurve growth{{{0, 1}}};
  AnimationCurve alpha{{{0, 1}, {0.5f, 1}, {1, 0}}};
  Color firstColor;
  Color secondColor;
  std::optional<Color> lastColor;
  Vector2 rotation;
  Vector2 spin;  // degrees a second
  // Turned to where they fly, as drops and sparks are.
  bool facesMotion = false;
  // They move with the object, instead of staying behind.
  bool followsObject = false;
  // They end at the first solid thing in their way that their object's layer takes notice of.
  bool collides = false;
  // With what a particle has met, once for each.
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
  float owed = 0;  // particles, not yet whole
};

}  // namespace engine
