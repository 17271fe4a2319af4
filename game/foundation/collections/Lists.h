// Short forms of common operations on lists. Any container with begin and end can be such a list.
// The random functions use the engine's shared generator, or a SeededRandom, which gives the same
// results for the same seed.
#pragma once

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/device/Random.h"

namespace game {

template <class List, class T>
bool Contains(const List& list, const T& element) {
  return std::find(std::begin(list), std::end(list), element) != std::end(list);
}

template <class List, class T>
int IndexOf(const List& list, const T& element) {
  auto found = std::find(std::begin(list), std::end(list), element);
  return found == std::end(list) ? -1 : static_cast<int>(found - std::begin(list));
}

template <class List>
bool IndexIsValid(const List& list, int index) {
  return index >= 0 && index < std::ssize(list);
}

template <class List>
bool IndexIsLast(const List& list, int index) {
  return index + 1 == std::ssize(list);
}

template <class List>
auto* TryGetAt(List& list, int index) {
  return IndexIsValid(list, index) ? &list[static_cast<std::size_t>(index)] : nullptr;
}

template <class List, class Test>
auto* TryFind(List& list, const Test& passes) {
  auto found = std::find_if(std::begin(list), std::end(list), passes);
  return found == std::end(list) ? nullptr : &*found;
}

template <class List, class Element>
void RemoveFirst(List& list, const Element& element) {
  auto found = std::find(std::begin(list), std::end(list), element);
  if (found != std::end(list)) list.erase(found);
}

template <class T>
std::vector<T> Merge(std::vector<T> list, const std::vector<T>& other) {
  list.insert(list.end(), other.begin(), other.end());
  return list;
}

template <class List>
auto& GetRandomElement(List& list) {
  if (std::empty(list)) throw std::invalid_argument("no element to choose from");
  return list[static_cast<std::size_t>(
      engine::SharedRandom().Range(0, static_cast<int>(std::ssize(list))))];
}
template <class List>
auto& GetRandomElement(List& list, engine::SeededRandom& random) {
  if (std::empty(list)) throw std::invalid_argument("no element to choose from");
  return list[static_cast<std::size_t>(random.Next(static_cast<int>(std::ssize(list))))];
}

// The same seed always gives the same order.
template <class List>
void Shuffle(List& list, engine::SeededRandom& random) {
  for (auto left = std::ssize(list); left > 1; --left) {
    int picked = random.Next(static_cast<int>(left));
    std::swap(list[static_cast<std::size_t>(picked)], list[static_cast<std::size_t>(left - 1)]);
  }
}

// Inserts the element into a list that is already sorted by `less`. If the list contains equal
// elements, the new one comes before one of them, which isn't always the first.
template <class T, class Less = std::less<>>
void AddSorted(std::vector<T>& list, T element, Less less = {}) {
  auto begin = list.begin();
  auto end = list.end();
  while (begin < end) {
    auto middle = begin + (end - begin - 1) / 2;
    if (less(*middle, element)) {
      begin = middle + 1;
    } else {
      end = middle;
      if (!less(element, *middle)) begin = middle;
    }
  }
  list.insert(begin, std::move(element));
}

// Removes references that are null or whose object has been destroyed.
template <class T>
void RemoveNulls(std::vector<T>& list) {
  std::erase_if(list, [](const T& element) { return !element; });
}

template <class Dictionary, class Key>
requires requires(Dictionary& dictionary, const Key& key) { dictionary.find(key)->second; }
auto* TryGetValue(Dictionary& dictionary, const Key& key) {
  auto found = dictionary.find(key);
  return found == dictionary.end() ? nullptr : &found->second;
}

}  // namespace game
