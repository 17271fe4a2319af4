#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace game {

// Counts how often each element occurs, for example how many of each item a player owns.
template <class T>
class FlattenedCollection {
 public:
  void Add(const T& element, int amount) {
    auto found = Find(element);
    if (found == counts.end()) {
      counts.emplace_back(element, amount);
    } else {
      found->second += amount;
    }
  }
  // The count never goes below 0.
  void Remove(const T& element, int amount) {
    auto found = Find(element);
    if (found == counts.end()) return;
    found->second -= amount;
    if (found->second <= 0) counts.erase(found);
  }
  int Get(const T& element) const {
    auto found = Find(element);
    return found == counts.end() ? 0 : found->second;
  }

  // Pairs of an element and its count, in the order in which the elements were first added.
  auto begin() const { return counts.begin(); }
  auto end() const { return counts.end(); }

 private:
  auto Find(const T& element) const {
    return std::find_if(counts.begin(), counts.end(),
                        [&](const auto& count) { return count.first == element; });
  }
  auto Find(const T& element) {
    return std::find_if(counts.begin(), counts.end(),
                        [&](const auto& count) { return count.first == element; });
  }

  std::vector<std::pair<T, int>> counts;
};

}  // namespace game
