/*
 * Writes a header and a value into the two labels of one tooltip line; the overload for
 * ItemInfoBlockData goes through the one for plain strings and then colours only the value.
 */
#include "game/items/tooltip/ItemInfoBlock.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/items/tooltip/ItemInspectionData.h"

namespace game {

ENGINE_CLASS(ItemInfoBlock);

void ItemInfoBlock::Describe(engine::Description<ItemInfoBlock>& d) {
  d.Needed("headerText", &ItemInfoBlock::headerText).Needed("valueText", &ItemInfoBlock::valueText);
}

void ItemInfoBlock::Set(const ItemInfoBlockData& data) {
  Set(data.HeaderString, data.ValueString);
  valueText->SetColor(data.ValueColor);
}

void ItemInfoBlock::Set(const std::string& header, const std::string& value) {
  headerText->SetText(header);
  valueText->SetText(value);
}

}  // namespace game
