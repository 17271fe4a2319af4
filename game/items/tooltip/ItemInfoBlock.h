#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

struct ItemInfoBlockData;

// Shows one line about an item, such as "Level" and "12".
class ItemInfoBlock : public engine::Component {
 public:
  void Set(const ItemInfoBlockData& data);
  // Keeps the present colour.
  void Set(const std::string& header, const std::string& value);

  static void Describe(engine::Description<ItemInfoBlock>& d);

 private:
  engine::Ref<engine::Label> headerText;
  engine::Ref<engine::Label> valueText;
};

}  // namespace game
