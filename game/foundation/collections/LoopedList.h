#pragma once

#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

// Returns its elements in turn, and begins again after the last.
template <class T>
class LoopedList {
 public:
  LoopedList() = default;
  explicit LoopedList(std::vector<T> elements) : list(std::move(elements)) {}

  const T& GetNext() {
    if (list.empty()) throw std::logic_error("List contains no elements!");
    if (currentIndex == list.size()) Reset();
    return list[currentIndex++];
  }
  void Reset() { currentIndex = 0; }

 private:
  std::vector<T> list;
  std::size_t currentIndex = 0;
};

}  // namespace game
