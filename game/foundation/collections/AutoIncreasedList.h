#pragma once

#include <functional>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

// The reusable rows of a list on the screen. To fill it anew: ResetIndex, then GetNext for each
// thing to show, then hide GetElementsFromCurrentIndex. A row is made only when more are needed
// than ever before, and none is thrown away.
template <class T>
class AutoIncreasedList {
 public:
  AutoIncreasedList() = default;
  // Rows that are there already come first.
  explicit AutoIncreasedList(std::function<T()> createNewElement, std::vector<T> present = {})
      : list(std::move(present)), create(std::move(createNewElement)) {
    if (!create) throw std::invalid_argument("Func cannot be null!");
  }

  T GetNext() {
    if (currentIndex == list.size()) list.push_back(create());
    return list[currentIndex++];
  }
  void ResetIndex() { currentIndex = 0; }
  std::span<const T> GetElementsFromCurrentIndex() const {
    return std::span(list).subspan(currentIndex);
  }

  // All of them, wherever the index stands.
  int Count() const { return static_cast<int>(list.size()); }
  int CurrentIndex() const { return static_cast<int>(currentIndex); }
  const T& operator[](int index) const { return list[static_cast<std::size_t>(index)]; }
  auto begin() const { return list.begin(); }
  auto end() const { return list.end(); }

 private:
  std::vector<T> list;
  std::size_t currentIndex = 0;
  std::function<T()> create;
};

}  // namespace game
