/*
 * Checks that crystals spent on an enchantment come back exactly once: the price is read while the
 * item still has enchantment 3, because the refund resets it to 0, and the second of two calls in
 * a row must add nothing more.
 */
#include "game/items/equipment/IEquipable.h"
#include "game/legacy_items/deprecated/EnchantmentCompensator.h"
#include "tests/game/RealGame.h"

namespace game {

struct EnchantmentCompensatorTest : RealGameTest {};

TEST_F(EnchantmentCompensatorTest, RefundsEnchantmentsOnce) {
  auto& compensator = app.world.scene.Create("compensator").Add<EnchantmentCompensator>();
  auto torso = Give("items/gear/20/torso_epic");
  auto& enchanted = dynamic_cast<IEnchantable&>(*torso);
  enchanted.SetEnchant(3);
  const int price = enchanted.GetTotalResourcesUsed();
  const int crystals = Bag().Wallet().GetCurrency(CurrencyType::Crystals);
  compensator.TryCompensate(*player);
  compensator.TryCompensate(*player);
  EXPECT_GT(price, 0);
  EXPECT_EQ(enchanted.Enchantment(), 0);
  EXPECT_EQ(Bag().Wallet().GetCurrency(CurrencyType::Crystals), crystals + price);
}

}  // namespace game
