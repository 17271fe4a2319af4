// Chooses one of several options at random, with chances in proportion to their weights. An option
// has a Weight(), and an Element() that says what it stands for. With a SeededRandom, the same seed
// gives the same choices, and each choice takes exactly one number from the generator.
#pragma once

#include <iterator>
#include <stdexcept>
#include <utility>

#include "engine/device/Random.h"
#include "game/foundation/Chance.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// An option in a list that is set in the JSON.
template <class T>
struct Weightable {
  float weight = 1;
  T element{};

  float Weight() const { return weight; }
  const T& Element() const { return element; }

  static void Describe(engine::Description<Weightable>& d) {
    d.Field("weight", &Weightable::weight).Field("element", &Weightable::element);
  }
};

// Returns an iterator to one of the options that pass the test, chosen by weight. If none passes,
// returns the first option. If there are no options, returns the end.
template <class Options, class Test>
auto ChooseWhere(Options& options, engine::SeededRandom* random, const Test& takesPart) {
  float total = 0;
  for (const auto& option : options) {
    if (takesPart(option)) total += option.Weight();
  }
  float roll = random ? Next(*random, 0, total) : engine::SharedRandom().Range(0.0f, total);
  // Because of rounding errors, the roll can be larger than all weights together. Then the last
  // option that passes is chosen.
  auto chosen = std::begin(options);
  for (auto option = std::begin(options); option != std::end(options); ++option) {
    if (!takesPart(*option)) continue;
    chosen = option;
    if (roll <= option->Weight()) break;
    roll -= option->Weight();
  }
  return chosen;
}

// Returns a pointer to the chosen option, not to its Element().
template <class Options>
auto* Choose(Options& options, engine::SeededRandom* random = nullptr) {
  auto chosen = ChooseWhere(options, random, [](const auto&) { return true; });
  return chosen == std::end(options) ? nullptr : &*chosen;
}

// Returns the Element() of the chosen option. Throws an exception if there are no options.
template <class Options, class Test>
decltype(auto) ChooseElement(const Options& options, const Test& test,
                             engine::SeededRandom* random = nullptr) {
  if (std::empty(options)) throw std::invalid_argument("no element to choose from");
  return ChooseWhere(options, random,
                     [&test](const auto& option) { return test(option.Element()); })
      ->Element();
}
template <class Options>
decltype(auto) ChooseElement(const Options& options, engine::SeededRandom* random = nullptr) {
  return ChooseElement(
      options, [](const auto&) { return true; }, random);
}

}  // namespace game
