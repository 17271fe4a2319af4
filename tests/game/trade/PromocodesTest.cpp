/*
 * Feeds promo codes to a handler built from JSON and checks the rewards, repeated use, the taking
 * back of leaked crystals, command words and a failed download. The handler knows its reward codes
 * only as salted hashes. Each test passes codes through Apply, which keeps the game running until
 * the asynchronous answer arrives, and then looks at the bag, the wallet or the saved settings.
 * The used codes lie in the saved preferences and not in the handler, so handlers created one
 * after another share them.
 */
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/trade/promocodes/PromocodeHandler.h"
#include "tests/game/trade/TradeTest.h"

namespace game {
namespace {

class PromocodesTest : public TradeTest {
 protected:
  // The salts must equal 'salt1' and 'salt2' in the JSON below, or no code would match its hash.
  static std::string Digest(const std::string& code) {
    return GenerateDoubleHash(code, std::string(16, 'A'), std::string(16, 'B'));
  }
  // The text in more goes between two JSON fields, so it must end with a comma unless it is empty.
  PromocodeHandler& Handler(const std::string& more = "") {
    return Write<PromocodeHandler>(
        "{'$class': 'PromocodeHandler', 'salt1': 'AAAAAAAAAAAAAAAA', 'salt2': 'BBBBBBBBBBBBBBBB', "
        "'leakedPromocodes': [{'Code': 'LEAK', 'CrystalPrice': 20000}], "
        "'commands': [{'word': 'fast', 'frameRate': 120, 'sets': {'Logger': 1}}], "
        "'languageWord': 'Tongue_', " +
        more +
        "'objects': ["
        "{'hash': '" +
        Digest("TEST-1") +
        "', 'itemsData': ["
        "  {'id': 'herb', 'amount': 3}, {'id': 'sword_10_rare', 'lvl': 12},"
        "  {'id': 'never heard of it', 'amount': 1}, {'id': 'bone', 'amount': -4}]},"
        "{'hash': '" +
        Digest("Thanks") +
        "'},"
        "{'hash': '" +
        Digest("Later") + "', 'itemsData': [{'id': 'hoverboard', 'amount': 1}]}]}");
  }
  // Keeps the whole answer, so that a test can also check the items and the message.
  ApplyResult Apply(PromocodeHandler& handler, const std::string& code) {
    const auto task = handler.Apply(*player, code);
    while (!task.IsDone()) Run(0.1);
    answer = task.Result();
    return answer.Result;
  }
  static std::vector<std::string> Used() { return LoadListPrefs<std::string>("UsedPromocodes"); }

  ApplyCallback answer;
};

TEST_F(PromocodesTest, ACodeGivesItsItemsOnce) {
  // The handler and Digest share one hash function, so only this fixed value reveals a change in
  // it.
  EXPECT_EQ(Digest("TEST-1"), "66ddf61781b989289c9624d3f059a89a52f75bb495ba3f08f2edb29bf12f805f");
  auto& handler = Handler();
  // Case and spaces count, command words need 'acceptsCommands', and the only item of "Later" is
  // unknown.
  for (const char* wrong : {"test-1", "TEST-1 ", "", "fast", "Tongue_3", "Later"}) {
    EXPECT_EQ(Apply(handler, wrong), ApplyResult::Wrong) << wrong;
  }
  EXPECT_TRUE(Used().empty());

  EXPECT_EQ(Apply(handler, "TEST-1"), ApplyResult::Success);
  // Of the four listed items, the unknown one and the one with a negative amount are left out.
  EXPECT_EQ(answer.ReceivedItems.size(), 2);
  EXPECT_EQ(Has("items/resources/herb"), 3);
  EXPECT_EQ(Has("items/resources/bone"), 0);
  const auto sword = Bag().FindItems(*assets.Get<ItemAsset>("items/gear/10/sword_rare"));
  ASSERT_EQ(sword.size(), 1);
  EXPECT_EQ(dynamic_cast<IHasLevel&>(*sword[0]).Lvl(), 12);

  EXPECT_EQ(Apply(handler, "TEST-1"), ApplyResult::Used);
  // A new handler loads the used codes from the save file.
  EXPECT_EQ(Apply(Handler(), "TEST-1"), ApplyResult::Used);
  EXPECT_EQ(Has("items/resources/herb"), 3);
  EXPECT_EQ(Apply(handler, "Thanks"), ApplyResult::Success);
  EXPECT_FALSE(answer.HasItems());
  EXPECT_THAT(Used(), testing::ElementsAre("TEST-1", "Thanks"));
}

TEST_F(PromocodesTest, CrystalsFromLeakedCodesAreTakenBack) {
  SaveListPrefs<std::string>("UsedPromocodes", {"LEAK", "Thanks"});
  Own().SetCurrency(CurrencyType::Crystals, 100);
  Apply(Handler(), "");
  // 100 - 20,000 = -19,900, so the balance may become negative. The code then leaves the list,
  // which keeps the second handler from charging again.
  EXPECT_EQ(Crystals(), -19'900);
  Apply(Handler(), "");
  EXPECT_EQ(Crystals(), -19'900);
  EXPECT_THAT(Used(), testing::ElementsAre("Thanks"));
}

TEST_F(PromocodesTest, DevelopersCanRunCommands) {
  auto& handler = Handler("'acceptsCommands': true, ");
  EXPECT_EQ(Apply(handler, "fast"), ApplyResult::Success);
  EXPECT_EQ(Apply(handler, "fast"), ApplyResult::Success);
  EXPECT_EQ(app.world.frameRate, 120);
  EXPECT_EQ(SaveSystem::Settings().GetInt("Logger"), 1);
  // The number ends at the first character that isn't a digit, so this selects language 3.
  EXPECT_EQ(Apply(handler, "Tongue_3_and more"), ApplyResult::Success);
  EXPECT_EQ(SaveSystem::Settings().GetInt("LanguageSelected"), 3);
  for (const char* wrong : {"Tongue_", "Tongue_x", "Tongue_99999999999"}) {
    EXPECT_EQ(Apply(handler, wrong), ApplyResult::Wrong) << wrong;
  }
}

TEST_F(PromocodesTest, ACodeIsNotUsedUpIfTheListCannotBeDownloaded) {
  auto& handler = Handler("'address': 'http://127.0.0.1:9/codes.json', ");
  // The code is in the handler's own list, yet the failed download decides the answer.
  EXPECT_EQ(Apply(handler, "TEST-1"), ApplyResult::Other);
  EXPECT_EQ(answer.Message, Localize("CheckYourInternetConnection"));
  EXPECT_TRUE(Used().empty());
}

}  // namespace
}  // namespace game
