/*
 * Checks that both forms of old item references still lead to the right items.
 */
#include "engine/content/Describe.h"
#include "game/legacy_items/deprecated/ItemReferences.h"
#include "tests/game/RealContent.h"

namespace game {

struct OldItemReferences : RealContentTest {
  OldItemReferences() { LoadRegistries(assets); }
};

TEST_F(OldItemReferences, CreateItemsOfTheDatabase) {
  ItemReference reference;
  // The amount of 5 comes from the item itself, as this reference has none.
  reference.key = "finds/5KeysOfPower";
  EXPECT_EQ(std::dynamic_pointer_cast<IHasAmount>(reference.GetItemCopy())->Amount(), 5);

  ItemReferenceStackable some;
  ASSERT_TRUE(engine::FromJson(R"({"itemName": "KeyOfPower", "amount": 7})", some));
  EXPECT_EQ(std::dynamic_pointer_cast<IHasAmount>(some.GetItemCopy())->Amount(), 7);
  // Armour has no amount, so the 7 must not prevent its creation.
  ASSERT_TRUE(engine::FromJson(R"({"itemName": "Silence", "amount": 7})", some));
  EXPECT_EQ(some.GetItemCopy()->Name(), "Silence");
}

}  // namespace game
