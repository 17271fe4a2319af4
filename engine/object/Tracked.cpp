/*
 * Hands out slots and reuses released ones, whose raised count makes older Identities stale.
 */
#include "engine/object/Tracked.h"

namespace engine {
namespace {

// Never freed: static objects may still need it while the program ends.
std::vector<std::uint32_t>& Generations() {
  // Entry 0 is taken from the start, because slot 0 means none.
  static auto& all = *new std::vector<std::uint32_t>(1);
  return all;
}

std::vector<std::uint32_t>& FreeSlots() {
  static auto& all = *new std::vector<std::uint32_t>;
  return all;
}

}  // namespace

std::uint32_t* Tracked::generations = nullptr;

std::uint32_t Tracked::Take() {
  auto& free = FreeSlots();
  if (free.empty()) {
    auto& all = Generations();
    all.push_back(0);
    // Growing may move the array, so fetch its address again.
    generations = all.data();
    return static_cast<std::uint32_t>(all.size() - 1);
  }
  std::uint32_t slot = free.back();
  free.pop_back();
  return slot;
}

void Tracked::Release(std::uint32_t slot) {
  ++generations[slot];
  FreeSlots().push_back(slot);
}

}  // namespace engine
