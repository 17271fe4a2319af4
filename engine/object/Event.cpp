/*
 * Keeps listeners in a shared list that is copied before a change if someone else holds it, so a
 * running event goes on iterating over an unchanged list.
 */
#include "engine/object/Event.h"

#include <algorithm>

#include "engine/object/Log.h"
#include "engine/object/TypeName.h"

namespace engine {

void AnyDelegate::ReportException() const {
  LogException(declaredBy ? "a method of " + PlainName(*declaredBy) : "a function");
}

Listeners::~Listeners() = default;

void Listeners::Add(const AnyDelegate& listener) {
  auto& changed = Change();
  // Dead listeners are dropped only when the vector is full, just before it would have to grow.
  if (changed.size() == changed.capacity()) {
    std::erase_if(changed, [](const AnyDelegate& each) { return !each; });
  }
  changed.push_back(listener);
}

void Listeners::Remove(const AnyDelegate& listener) {
  if (!list) return;
  auto last = std::find(list->rbegin(), list->rend(), listener);
  if (last == list->rend()) return;
  // An index stays valid across Change, which may replace the list; an iterator would point into
  // the old one.
  auto index = std::distance(last, list->rend()) - 1;
  auto& changed = Change();
  changed.erase(changed.begin() + index);
}

void Listeners::Clear() { list.reset(); }

bool Listeners::AreThere() const {
  return list && std::ranges::any_of(*list, [](const AnyDelegate& each) { return bool(each); });
}

std::vector<AnyDelegate>& Listeners::Change() {
  if (!list) {
    list = std::make_shared<std::vector<AnyDelegate>>();
  } else if (list.use_count() > 1) {
    list = std::make_shared<std::vector<AnyDelegate>>(*list);
  }
  return *list;
}

}  // namespace engine
