#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

class FilterAsset;
class Item;
class Tick;

using Items = std::vector<std::shared_ptr<Item>>;

// A filter for items that the player can tick.
class FilterUI : public engine::Component {
 public:
  void Initialize();
  const std::string& Id() const;
  bool Selected() const;
  // The player can't change a blocked filter. It keeps the state that is set in the JSON.
  bool Blocked() const { return blocked; }
  void TrySetSelected(bool selected);
  // Whether the item passes. False for every item while the filter isn't ticked.
  bool Filtrate(const Item& item) const;
  // Shows how many of the items would pass, if this filter has a label for the number.
  void ShowAmount(const Items& items);

  engine::Event<> ChangedEvent;

  static void Describe(engine::Description<FilterUI>& d);

 private:
  void OnTicked(bool) { ChangedEvent(); }

  engine::Ref<FilterAsset> filter;
  engine::Ref<Tick> tick;
  engine::Ref<engine::Label> amountLabel;
  bool baseSelected = true;
  bool blocked = false;
};

// A group of filters. An item matches the group when it passes at least one of them.
class FilterBlockUI : public engine::Component {
 public:
  const std::vector<engine::Ref<FilterUI>>& Filters() const { return filters; }
  bool MatchAny(const Item& item) const;
  void SelectAll() { SetAll(true); }
  void UnselectAll() { SetAll(false); }

  static void Describe(engine::Description<FilterBlockUI>& d);

 private:
  void SetAll(bool selected);

  std::vector<engine::Ref<FilterUI>> filters;
};

// Lets the player choose items by filters, in order to move, sell or melt them. Remembers the
// choice.
class FilterWindow : public Window {
 public:
  using Receiver = std::function<void(const Items&)>;

  void Open(Items from, Receiver receiver);
  // Passes all items that match now to the receiver. The window stays open unless the receiver
  // closes it.
  void Filtrate();

  static void Describe(engine::Description<FilterWindow>& d);

 protected:
  void OnClosed() override;

 private:
  std::vector<FilterUI*> GetAllFilters() const;
  void TryLoad();
  void Save() const;
  void CallChanged();

  std::string saveKey;
  // The filters for kinds of items. Each shows how many such items there are.
  engine::Ref<FilterBlockUI> typeFilterBlock;
  // These groups are checked first. An item must match every one of them.
  std::vector<engine::Ref<FilterBlockUI>> otherFilterBlocks;
  bool initialized = false;
  Items items;
  Items primaryFiltratedItems;
  Receiver filterResultReceiver;
};

}  // namespace game
