/*
 * Tests how blanks in a hero's name are tidied and which names are accepted, first with the
 * default rules and then with those of the real window.
 */
#include "game/presentation/widgets/windows/NameCreation.h"
#include "tests/game/RealContent.h"

namespace game {

TEST(NameCreation, KeepsSingleBlanksBetweenWords) {
  EXPECT_EQ(NameCreation::Normalize("  Old   Ivo  "), "Old Ivo");
  // Tabs and no-break spaces count as blanks too.
  EXPECT_EQ(NameCreation::Normalize(" \t\u00a0 "), "");
}

TEST(NameCreation, KnowsWhichNamesAreAppropriate) {
  const NameCreation naming;
  // Length is counted in letters, not bytes: 3 to 16 pass, 2 and 17 fail.
  for (const char* good : {"Ivo", "Іво Їжак", "홍길동", "abcdefghijklmnop", "R2 D2"}) {
    EXPECT_TRUE(naming.NameIsAppropriate(good)) << good;
  }
  for (const char* bad : {"", "Iv", "abcdefghijklmnopq", "Ivo!", "<b>Ivo", "Iñigo", "Ivo\n"}) {
    EXPECT_FALSE(naming.NameIsAppropriate(bad)) << bad;
  }
}

struct NameWindow : RealContentTest {};

TEST_F(NameWindow, TakesTheNamesOfAllEurope) {
  const auto& naming = assets.Get<engine::Template>("interface/name_window")->Create();
  for (const char* name : {"Łukasz", "Åsa", "Þór", "Øystein", "Erdős", "Žofie", "Ștefan", "Işık",
                           "Großer Æsir", "Iñigo", "Ģirts", "Ċensu"}) {
    EXPECT_TRUE(naming.Get<NameCreation>()->NameIsAppropriate(name)) << name;
  }
}

}  // namespace game
