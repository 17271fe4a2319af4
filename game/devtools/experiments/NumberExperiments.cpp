// Experiments with random numbers and hashes.
#include "engine/device/Random.h"
#include "engine/graphics/animation/AnimationCurve.h"
#include "game/core/Seeds.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/foundation/Numbers.h"

namespace game::Testing {
namespace {

// Tries out salted hashes, a curve over random percentages and a seeded generator, and keeps the
// results in fields or prints them. For a hash, the salt has to be made first, since CreateHash
// reads the salt and code fields as they are at that moment. The curve test draws from the shared
// generator, while the seeded test owns its generator and builds it in Awake, before numbers are
// drawn.
class HashTester : public Experiment {
 public:
  void CreateSalt() { salt = game::CreateSalt(10); }
  void CreateHash() {
    SimpleStopwatch stopwatch;
    hash = GenerateHash(code, salt);
  }

  static void Describe(engine::Description<HashTester>& d) {
    d.Field("salt", &HashTester::salt)
        .Field("code", &HashTester::code)
        .Field("hash", &HashTester::hash)
        .Method("CreateSalt", &HashTester::CreateSalt)
        .Method("CreateHash", &HashTester::CreateHash);
  }

 private:
  std::string salt, code, hash;
};
ENGINE_CLASS(HashTester);

// Prints random percentages twice: as they are, and changed by a curve. This shows how the curve
// changes their distribution.
class RandomPercentCurveTest : public Experiment {
 public:
  void Roll() {
    // One draw feeds both numbers, so they can be compared: the curve maps 0.5 to 0.2, which
    // prints 50 as old and 20 as new.
    const float t = engine::SharedRandom().Value();
    Print("Old: " + std::to_string(ToInt(t * 100)) +
          "   New: " + std::to_string(ToInt(curve.At(t) * 100)));
  }
  void Roll10() {
    for (int i = 0; i < 10; ++i) Roll();
  }

  static void Describe(engine::Description<RandomPercentCurveTest>& d) {
    d.Field("curve", &RandomPercentCurveTest::curve)
        .Method("Roll", &RandomPercentCurveTest::Roll)
        .Method("Roll10", &RandomPercentCurveTest::Roll10);
  }

 protected:
  void Awake() override { Print("curve: " + engine::ToJson(curve)); }

 private:
  engine::AnimationCurve curve{{{0, 0}, {0.5f, 0.2f}, {1, 1}}};
};
ENGINE_CLASS(RandomPercentCurveTest);

class RandomTest : public Experiment {
 public:
  void CreateRandom() {
    SimpleStopwatch stopwatch;
    // Replaces the old generator, so the numbers start again from the seed, and a changed seed
    // counts from here on.
    random.emplace(seed);
  }
  // Needs a generator, as the optional is read without a check; Awake creates the first one.
  void GenerateRandomNumber() { Print(std::to_string(random->Next(range[0], range[1]))); }

  static void Describe(engine::Description<RandomTest>& d) {
    d.Field("range", &RandomTest::range)
        .Field("seed", &RandomTest::seed)
        .Method("CreateRandom", &RandomTest::CreateRandom)
        .Method("GenerateRandomNumber", &RandomTest::GenerateRandomNumber);
  }

 protected:
  void Awake() override { CreateRandom(); }

 private:
  std::array<int, 2> range{};
  int seed = 0;
  std::optional<engine::SeededRandom> random;
};
ENGINE_CLASS(RandomTest);

}  // namespace
}  // namespace game::Testing
