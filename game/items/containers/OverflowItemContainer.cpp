/*
 * Keeps waiting items in a vector and offers them to the add callback. TryReleaseDelayed puts
 * TryRelease off, and TryRelease takes out what the callback accepts. While that pass runs, the
 * iterating flag turns both functions into no-ops, so calls that come back from the callback do
 * nothing.
 */
#include "game/items/containers/OverflowItemContainer.h"

#include "game/foundation/FrameHelpers.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/Item.h"

namespace game {
namespace {

// Keeps a flag set while this object lives.
class Raised {
 public:
  explicit Raised(bool& ownFlag) : flag(ownFlag) { flag = true; }
  ~Raised() { flag = false; }
  Raised(const Raised&) = delete;
  Raised& operator=(const Raised&) = delete;

 private:
  bool& flag;
};

}  // namespace

bool OverflowItemContainer::Contains(const Item& item) const {
  return TryFind(items, [&item](const auto& each) { return each.get() == &item; });
}

void OverflowItemContainer::AddItem(std::shared_ptr<Item> item) {
  items.push_back(std::move(item));
  ChangedEvent();
}

void OverflowItemContainer::RemoveItem(const Item& item) {
  if (std::erase_if(items, [&item](const auto& each) { return each.get() == &item; }) > 0) {
    ChangedEvent();
  }
}

void OverflowItemContainer::TryReleaseDelayed() {
  // TryRelease changes the container, which then calls this function. Ignore these calls.
  if (!iterating) WaitTillNextFrame::Add({this, &OverflowItemContainer::TryRelease});
}

void OverflowItemContainer::TryRelease() {
  if (iterating) return;
  // The destructor clears the flag on each way out, even if the callback throws.
  Raised now(iterating);
  std::size_t before = items.size();
  for (std::size_t i = items.size(); i-- > 0;) {
    // A copy, because std::erase compares with it while it moves the vector's elements.
    auto item = items[i];
    if (add(item)) std::erase(items, item);
  }
  // Raised once for the whole pass, and not if nothing fitted.
  if (items.size() != before) ChangedEvent();
}

}  // namespace game
