#pragma once

#include <memory>

#include "game/items/screens/ItemWindows.h"

namespace game {

class Item;

// Opens an ItemWindow for an item. No content file (JSON) uses this component at present.
class ItemInspector : public engine::Component {
 public:
  void Inspect(const std::shared_ptr<Item>& item);

  static void Describe(engine::Description<ItemInspector>& d);

 private:
  engine::Ref<ItemWindow> itemWindow;
};

}  // namespace game
