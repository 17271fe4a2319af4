#pragma once

#include <cstddef>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// A list that is an asset or a component of its own, with elements that are set in the JSON. It
// works with range-based loops, with indices and with the functions of Lists.h.
template <class Base, class T>
class ListOf : public Base {
 public:
  std::vector<T> elements;

  const T& operator[](std::size_t index) const { return elements[index]; }
  std::size_t size() const { return elements.size(); }
  bool empty() const { return elements.empty(); }
  auto begin() const { return elements.begin(); }
  auto end() const { return elements.end(); }

  static void Describe(engine::Description<ListOf>& d) { d.Field("elements", &ListOf::elements); }
};

// An asset that lists several things of one kind, such as the types of equipment that a rune fits.
template <class T>
using Group = ListOf<engine::Asset, T>;

// A component that lists several things of one kind, such as the rounds of an arena.
template <class T>
using GroupComponent = ListOf<engine::Component, T>;

// Joins several groups into one list, in their order.
template <class T>
class MultiGroup : public engine::Asset {
 public:
  std::vector<engine::Ref<Group<T>>> groups;

  std::vector<T> Elements() const {
    std::vector<T> all;
    for (const auto& group : groups) all.insert(all.end(), group->begin(), group->end());
    return all;
  }

  static void Describe(engine::Description<MultiGroup>& d) {
    d.Field("groups", &MultiGroup::groups);
  }
};

}  // namespace game
