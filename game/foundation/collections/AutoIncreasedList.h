#pragma once

#include <functional>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

// The reusable rows of a list on the screen. A row is made only when more are needed than ever
// before, and none is thrown away.
template <class T>
class AutoIncreasedList {
 public:
  AutoIncreasedList() = default;
  // Rows that are there already come first.
  explicit AutoIncreasedList(std::function<T()> createNewElement, std::vector<T> present = {})
      : list(std::move(present)), create(std::move(createNewElement)) {
    if (!create) throw std::invalid_argument("Func cannot be null!");
  }

  // Fills it anew: fill(row, thing) for each of the things. The rows left over are hidden, and let
  // go of what they showed.
  template <class Things, class Fill>
  void Show(const Things& things, Fill fill) {
    ResetIndex();
    for (const auto& thing : things) {
      T row = GetNext();
      fill(*row, thing);
      row->Object().SetActive(true);
    }
    for (const T& unused : GetElementsFromCurrentIndex()) {
      if constexpr (requires { unused->Clear(); }) unused->Clear();
      unused->Object().SetActive(false);
    }
  }

  // The same by hand, for who adds one after the other: ResetIndex, then GetNext for each, then
  // hide GetElementsFromCurrentIndex.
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
