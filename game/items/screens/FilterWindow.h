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

// A question about items that the player can tick.
class FilterUI : public engine::Component {
 public:
  void Initialize();
  const std::string& Id() const;
  bool Selected() const;
  // Always as content has it.
  bool Blocked() const { return blocked; }
  void TrySetSelected(bool selected);
  // No item passes while it isn't ticked.
  bool Filtrate(const Item& item) const;
  // Shows how many of them would pass, if it has a place for that.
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

// Several of them: an item passes when it passes one.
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

// Lets the player choose what is to be moved, sold or melted. Remembers the choice.
class FilterWindow : public Window {
 public:
  using Receiver = std::function<void(const Items&)>;

  void Open(Items from, Receiver receiver);
  // Hands over what passes now. The window stays open.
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
  // Of the kinds of items: each tells how many there are.
  engine::Ref<FilterBlockUI> typeFilterBlock;
  // These decide before: an item must pass each block.
  std::vector<engine::Ref<FilterBlockUI>> otherFilterBlocks;
  bool initialized = false;
  Items items;
  Items primaryFiltratedItems;
  Receiver filterResultReceiver;
};

}  // namespace game
