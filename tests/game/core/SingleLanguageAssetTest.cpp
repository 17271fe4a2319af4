/*
 * Checks that an asset's pairs become a dictionary, and that a repeated key makes this throw, even
 * when the pair was added after an earlier successful call.
 */
#include "game/core/deprecated/SingleLanguageAsset.h"
#include "tests/game/core/CoreTest.h"

namespace game {

TEST_F(CoreTest, ASingleLanguageAssetHasEachKeyOnce) {
  AddContent("old", R"({'$class': 'SingleLanguageAsset', 'language': 'Ukrainian', 'pairs': [
      {'key': 'Level', 'value': 'Рівень'}, {'key': 'Yes', 'value': 'Так'}]})");
  auto old = Content().Get<SingleLanguageAsset>("old");
  EXPECT_EQ(old->GetDictionary().at("Yes"), "Так");
  old->pairs.push_back({"Yes", "Авжеж"});
  EXPECT_THROW(old->GetDictionary(), std::invalid_argument);
}

}  // namespace game
