/*
 * Collects the rules that RequireComponent registers at program start and finds those that concern
 * a given component. AddRequirement fills one list for the whole program; RequirementsOf filters
 * it once for each class and keeps the result. So a requirement must be registered before its
 * class is first looked up.
 */
#include "engine/object/RequireComponent.h"

#include <algorithm>
#include <deque>
#include <stdexcept>
#include <unordered_map>

#include "engine/object/TypeName.h"

namespace engine {
namespace {

std::deque<Requirement>& AllRequirements() {
  // Created on first use, because registration runs while static variables are being initialised.
  // A deque, because adding at its end leaves references to its elements valid, and RequirementsOf
  // keeps pointers to them.
  static auto& all = *new std::deque<Requirement>;
  return all;
}

}  // namespace

std::string Requirement::Text() const {
  return PlainName(needed) + (isAbove ? " here or above" : " beside it");
}

const Requirement& AddRequirement(const Requirement& requirement) {
  // Don't store a requirement twice. Each shared library that contains the same call of
  // RequireComponent registers it again.
  auto known = std::ranges::find_if(AllRequirements(), [&requirement](const Requirement& each) {
    return each.owner == requirement.owner && each.needed == requirement.needed &&
           each.isAbove == requirement.isAbove;
  });
  return known != AllRequirements().end() ? *known : AllRequirements().emplace_back(requirement);
}

const std::vector<const Requirement*>& RequirementsOf(const Component& component) {
  static std::unordered_map<std::type_index, std::vector<const Requirement*>> known;
  auto [needs, isNew] = known.try_emplace(typeid(component));
  if (!isNew) return needs->second;
  for (const Requirement& each : AllRequirements()) {
    if (each.concerns(component)) needs->second.push_back(&each);
  }
  return needs->second;
}

void ThrowMissing(const Component& component, const Requirement& requirement) {
  throw std::logic_error(PlainName(typeid(component)) + " of \"" + component.Object().name +
                         "\": there is no " + requirement.Text());
}

}  // namespace engine
