#pragma once

#include <functional>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

// The rows of a list on the screen, which are reused whenever the list changes. A new row is
// created only when all existing ones are in use. Rows are never destroyed.
template <class T>
class AutoIncreasedList {
 public:
  AutoIncreasedList() = default;
  // `present` holds rows that exist already. They are used before new ones are created.
  explicit AutoIncreasedList(std::function<T()> createNewElement, std::vector<T> present = {})
      : list(std::move(present)), create(std::move(createNewElement)) {
    if (!create) throw std::invalid_argument("Func cannot be null!");
  }

  // Shows these things in the list: calls fill(row, thing) for each of them. Rows that aren't
  // needed are hidden, and cleared if they have a Clear method.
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

  // For callers that can't use Show. Call ResetIndex, then GetNext for each row that is needed,
  // then hide GetElementsFromCurrentIndex.
  T GetNext() {
    if (currentIndex == list.size()) list.push_back(create());
    return list[currentIndex++];
  }
  void ResetIndex() { currentIndex = 0; }
  std::span<const T> GetElementsFromCurrentIndex() const {
    return std::span(list).subspan(currentIndex);
  }

  // The number of all rows, including those that aren't in use.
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
