#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace game {

// How many there are of each kind: of every item that a player owns, say.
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
  // None is left when there were fewer.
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

  // Pairs of an element and its count, in the order in which they came.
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
