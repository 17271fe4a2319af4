/*
 * Builds a promo code from JSON with one item base and an amount of 2, and checks that using it
 * gives a single stack of two.
 */
#include "game/trade/deprecated/ItemPromocode.h"
#include "tests/game/trade/TradeTest.h"

namespace game {

struct ItemPromocodeTest : TradeTest {};

TEST_F(ItemPromocodeTest, GivesItsItems) {
  auto& code = Write<ItemPromocode>(
      "{'$class': 'ItemPromocode', 'hash': 'x', "
      "'itemBasesInfo': [{'itemBase': 'items/resources/herb', 'amount': 2}]}");
  EXPECT_EQ(code.TryUse(*player).ReceivedItems.size(), 1);
  EXPECT_EQ(dynamic_cast<IHasAmount&>(*Bag().GetItems().back()).Amount(), 2);
}

}  // namespace game
