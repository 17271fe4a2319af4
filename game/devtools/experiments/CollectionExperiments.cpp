// Measures what collections, string building and calls cost.
#include <algorithm>
#include <functional>
#include <ranges>
#include <unordered_set>

#include "engine/device/Random.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/ItemPools.h"

namespace game::Testing {
namespace {

struct TestObject {};

// Finds the last of five elements in a list and in a hash set. DirectContains uses the fastest
// search of each collection, IEnumerableContains looks at all elements in turn.
class HashSetTest : public Experiment {
 public:
  void DirectContains() {
    Measure("List: ", [this] { return std::ranges::find(list, lastElement) != list.end(); });
    Measure("HashSet: ", [this] { return hashSet.contains(lastElement); });
  }
  void IEnumerableContains() {
    Measure("List: ", [this] { return std::ranges::count(list, lastElement) > 0; });
    Measure("HashSet: ", [this] { return std::ranges::count(hashSet, lastElement) > 0; });
  }

  static void Describe(engine::Description<HashSetTest>& d) {
    d.Method("DirectContains", &HashSetTest::DirectContains)
        .Method("IEnumerableContains", &HashSetTest::IEnumerableContains);
  }

 protected:
  void Awake() override {
    for (int i = 0; i < 5; ++i) {
      list.push_back(std::make_shared<TestObject>());
      hashSet.insert(list.back());
    }
    lastElement = list.back();
  }

 private:
  static void Measure(const char* name, const std::function<bool()>& test) {
    const auto start = SimpleStopwatch::Clock::now();
    test();
    Print(name + SimpleStopwatch::ToString(SimpleStopwatch::Clock::now() - start));
  }

  std::vector<std::shared_ptr<TestObject>> list;
  std::unordered_set<std::shared_ptr<TestObject>> hashSet;
  std::shared_ptr<TestObject> lastElement;
};
ENGINE_CLASS(HashSetTest);

// Iterates over a lazy sequence, whose elements are calculated during the iteration.
class IEnumerableTest : public Experiment {
 public:
  static void Describe(engine::Description<IEnumerableTest>&) {}

 protected:
  void Update() override {
    for ([[maybe_unused]] int number : cachedEnumerable) continue;
  }

 private:
  std::ranges::iota_view<int, int> cachedEnumerable{0, 6};
};
ENGINE_CLASS(IEnumerableTest);

class LambdaTest : public Experiment {
 public:
  static int Test(const std::function<int()>& callback) { return callback(); }

  static void Describe(engine::Description<LambdaTest>&) {}

 protected:
  void Update() override {
    const int number = 4;
    Test([number] { return number; });
  }
};
ENGINE_CLASS(LambdaTest);

struct Stat {
  virtual ~Stat() = default;
  virtual void Update() {}
};
struct UpdatableStat : Stat {
  void Update() override {}
};

// Compares calling a method on all objects with calling it only after a check of their type.
class TypeCheckTest : public Experiment {
 public:
  void JustCall() {
    SimpleStopwatch stopwatch("just call");
    for (const auto& stat : stats) stat->Update();
  }
  void TypeCheckAndCall() {
    SimpleStopwatch stopwatch("type check and call");
    for (const auto& stat : stats) {
      if (dynamic_cast<UpdatableStat*>(stat.get())) stat->Update();
    }
  }

  static void Describe(engine::Description<TypeCheckTest>& d) {
    d.Field("amount", &TypeCheckTest::amount)
        .Method("JustCall", &TypeCheckTest::JustCall)
        .Method("TypeCheckAndCall", &TypeCheckTest::TypeCheckAndCall);
  }

 protected:
  void Awake() override {
    for (int i = 0; i < amount * 9 / 10; ++i) stats.push_back(std::make_unique<Stat>());
    for (int i = 0; i < amount / 10; ++i) stats.push_back(std::make_unique<UpdatableStat>());
  }
  void Update() override {
    if (WasPressed(engine::Key::F1)) JustCall();
    if (WasPressed(engine::Key::F2)) TypeCheckAndCall();
  }

 private:
  int amount = 10000;
  std::vector<std::unique_ptr<Stat>> stats;
};
ENGINE_CLASS(TypeCheckTest);

// Compares creating a new string for each number with reusing one string.
class StringBuilderOptimizationTest : public Experiment {
 public:
  static void Describe(engine::Description<StringBuilderOptimizationTest>& d) {
    d.Field("iterations", &StringBuilderOptimizationTest::iterations);
  }

 protected:
  void Update() override {
    auto roll = [] { return engine::SharedRandom().Range(-1'000'000, 1'000'000); };
    std::size_t letters = 0;
    for (int i = 0; i < iterations; ++i) letters += std::to_string(roll()).size();
    for (int i = 0; i < iterations; ++i) {
      stringBuilder.clear();
      stringBuilder += std::to_string(roll());
      letters += stringBuilder.size();
    }
    // Use the result, or the compiler could remove the loops.
    if (letters == 0) Print("no numbers");
  }

 private:
  int iterations = 1000;
  std::string stringBuilder;
};
ENGINE_CLASS(StringBuilderOptimizationTest);

// Compares three ways to pick a random item from a pool: picking any item, filtering the pool for a
// class first, and picking items until one fits the class.
class SelectionItemsTest : public Experiment {
 public:
  void DebugSelectionItems() {
    const auto& all = pool->ItemBases();
    if (ClassMethods::Filter(Class::Archer, all).empty()) return;
    Measure("Default", [&] { GetRandomElement(all); });
    Measure("Class", [&] {
      const auto usable = ClassMethods::Filter(Class::Archer, all);
      GetRandomElement(usable);
    });
    Measure("Class cheated", [&] {
      while (!ClassMethods::Filter(Class::Archer, *GetRandomElement(all))) continue;
    });
  }

  static void Describe(engine::Description<SelectionItemsTest>& d) {
    d.Needed("pool", &SelectionItemsTest::pool)
        .Method("DebugSelectionItems", &SelectionItemsTest::DebugSelectionItems);
  }

 private:
  static void Measure(const char* name, const std::function<void()>& pick) {
    SimpleStopwatch stopwatch(name);
    for (int i = 0; i < 1000; ++i) pick();
  }

  engine::Ref<ItemBaseGroup> pool;
};
ENGINE_CLASS(SelectionItemsTest);

}  // namespace
}  // namespace game::Testing
