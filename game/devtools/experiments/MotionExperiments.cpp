// Experiments with a moving camera, moving objects and floating texts.
#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/device/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/characters/movement/GroundChecker.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/foundation/Numbers.h"
#include "game/presentation/scenery/Background.h"
#include "game/presentation/scenery/Motions.h"
#include "game/presentation/texts/FloatingText.h"

namespace game::Testing {
namespace {

// Moves the camera along the background of a location, to check its parallax layers.
class BackgroundTest : public Experiment {
 public:
  static void Describe(engine::Description<BackgroundTest>& d) {
    d.Needed("background", &BackgroundTest::background)
        .Needed("camera", &BackgroundTest::camera)
        .Field("speed", &BackgroundTest::speed);
  }

 protected:
  void Awake() override { background->Initialize(camera->Object()); }
  void Update() override {
    engine::SceneObject& object = camera->Object();
    // The speed is in world units per second: at 10, a frame of 0.02 seconds moves the camera 0.2
    // units to the right.
    object.SetPosition(object.Position() + engine::Vector2(speed * World().clock.Delta(), 0));
  }

 private:
  engine::Ref<game::Background> background;
  engine::Ref<engine::Camera> camera;
  float speed = 10;
};
ENGINE_CLASS(BackgroundTest);

// Moves an object along several curves, one after the other.
class BezierCurveTesting : public Experiment {
 public:
  static void Describe(engine::Description<BezierCurveTesting>& d) {
    d.Needed("target", &BezierCurveTesting::target)
        .Field("speed", &BezierCurveTesting::speed)
        .Needed("paths", &BezierCurveTesting::paths);
  }

 protected:
  void Awake() override { StartRoutine(Follow()); }

 private:
  // Runs without end, one step each frame. The position on the current path is t, from 0 up to but
  // not including 1.
  engine::Routine Follow() {
    LoopedList<engine::Ref<BezierPath>> ways(paths);
    engine::Ref<BezierPath> path = ways.GetNext();
    for (float t = 0;; t += World().clock.Delta() * speed) {
      // Keep the part of the step that goes beyond the end, so the motion doesn't stall between
      // paths: 1.25 continues at 0.25 on the next path. A long frame can finish several paths, and
      // each of them still gets its CallOnFinish.
      for (; t >= 1; --t) {
        path->CallOnFinish();
        path = ways.GetNext();
      }
      target->SetPosition(path->Follow(t));
      co_yield engine::NextFrame{};
    }
  }

  engine::Ref<engine::SceneObject> target;
  float speed = 1;
  std::vector<engine::Ref<BezierPath>> paths;
};
ENGINE_CLASS(BezierCurveTesting);

// Spawns many floating damage numbers. WriteDigits shows how to write a number into a buffer that
// is reused, without a new string.
class DamageTextTest : public Experiment {
 public:
  // Returns how many characters were written. The buffer grows but never shrinks, so after a
  // shorter number it still holds old characters behind that count.
  int WriteDigits(int number) {
    std::size_t count = 0;
    auto add = [this, &count](char letter) {
      if (buffer.size() <= count) buffer.resize(count + 1);
      buffer[count++] = letter;
    };
    if (number < 0) add('-');
    const std::size_t first = count;
    // Use a larger type: the lowest int has no positive counterpart.
    auto rest = static_cast<unsigned>(std::abs(static_cast<long long>(number)));
    // The digits come out from last to first and are reversed afterwards, without the sign: -120
    // is written as "-021", then becomes "-120", and 4 is returned. The loop checks at its end so
    // that 0 still gives one digit.
    do {
      add(static_cast<char>('0' + rest % 10));
    } while (rest /= 10);
    std::reverse(buffer.begin() + static_cast<std::ptrdiff_t>(first),
                 buffer.begin() + static_cast<std::ptrdiff_t>(count));
    return static_cast<int>(count);
  }

  static void Describe(engine::Description<DamageTextTest>& d) {
    d.Needed("floatingSpriteText", &DamageTextTest::floatingSpriteText)
        .Field("spawnEvery", &DamageTextTest::spawnEvery);
  }

 protected:
  void Update() override {
    timer -= World().clock.Delta();
    if (timer > 0) return;
    const int number = engine::SharedRandom().Range(-100'000, 100'000);
    PoolerV3::GetObject(floatingSpriteText).Set(std::to_string(number), {1, 0, 0}, {0, 0}, {1, 1});
    // The timer starts anew instead of carrying the overshoot over, so the real interval is a
    // whole number of frames: with 0.1 and frames of 0.03 seconds, a text appears every fourth
    // frame. At most one appears per frame.
    timer = spawnEvery;
  }

 private:
  engine::TemplateOf<FloatingText> floatingSpriteText;
  float spawnEvery = 0.1f;
  float timer = 0;
  std::vector<char> buffer;
};
ENGINE_CLASS(DamageTextTest);

// Walks along slopes by setting the position of the body instead of its velocity.
class MovementV2 : public Experiment {
 public:
  static void Describe(engine::Description<MovementV2>& d) {
    d.Needed("rigidbody", &MovementV2::rigidbody)
        .Needed("groundChecker", &MovementV2::groundChecker)
        .Field("speed", &MovementV2::speed)
        .Field("normal", &MovementV2::normal);
  }

 protected:
  void FixedStep() override {
    const auto& input = World().Get<engine::Input>();
    auto axis = [&input](engine::Key less, engine::Key more) {
      // Gives -1, 0 or 1. Two opposite keys held together cancel out.
      return static_cast<float>(input.IsHeld(more)) - static_cast<float>(input.IsHeld(less));
    };
    engine::Vector2 direction(axis(engine::Key::Left, engine::Key::Right),
                              axis(engine::Key::Down, engine::Key::Up));
    // Leave before the division below, which needs a length above zero.
    if (direction.LengthSquared() < 1e-10f) return;
    if (groundChecker->Value()) {
      direction = direction / direction.Length();
      // Remove the part that points into or out of the ground, so that the motion follows the
      // slope. With the normal (-0.6, 0.8), the direction (1, 0) becomes (0.64, 0.48). Its length
      // is now 0.8, so slopes are walked more slowly than flat ground. This only works with a
      // normal of length 1.
      direction = direction - normal * engine::Dot(direction, normal);
      engine::SceneObject& object = rigidbody->Object();
      object.SetPosition(object.Position() + direction * (speed * engine::Clock::StepDelta()));
    }
    Print("move");
  }
  // The normal of the latest contact stays in use until another contact begins, even after the
  // body has left that surface.
  void OnContactBegin(const engine::Contact& contact) override { normal = contact.normal; }

 private:
  engine::Ref<engine::Body> rigidbody;
  engine::Ref<AutomaticGroundChecker> groundChecker;
  float speed = 0;
  engine::Vector2 normal{0, 1};
};
ENGINE_CLASS(MovementV2);

}  // namespace
}  // namespace game::Testing
