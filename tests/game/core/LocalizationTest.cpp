/*
 * Tests how texts are found for the current language, and what is shown when one is missing. The
 * fixture writes a small set of texts and hints and initializes it, then the tests switch the
 * language with Speak and compare the results. Further tests cover keys made from asset names, the
 * query and page text of WebTranslator, and the names and colors of rarities. The texts leave out
 * some languages on purpose, because the fallbacks depend on these gaps.
 */
#include "engine/content/Describe.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/core/CommonFiles.h"
#include "game/core/Localization.h"
#include "game/core/LocalizationString.h"
#include "game/devtools/experiments/WebTranslator.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

class LocalizationTest : public CoreTest {
 protected:
  LocalizationTest() {
    AddContent("texts", R"({'$class': 'Localization', 'assets': ['general'],
        'hints': {'English': ['one'], 'Russian': ['один']}})");
    AddContent("general", R"({'$class': 'LocalizationAsset', 'texts': {
        'Level': {'english': 'Level', 'ukrainian': 'Рівень', 'korean': '레벨'},
        'Nothing': {'ukrainian': 'Нічого'},
        'Epic(F)': {'english': 'Epic one'},
        'EpicItem': {'english': 'Epic item'}, 'UniqueEpicItem': {'english': 'Unique item'},
        'Intro_Hello': {'english': 'Hello!'}}})");
    // No GameLoader runs here, so the fixture has to initialize the texts itself before a test
    // calls static functions such as Localize.
    Content().Get<Localization>("texts")->Initialize();
  }

  void Speak(Language language) { Settings::CurrentLanguage.SetValue(language); }
};

}  // namespace

TEST_F(LocalizationTest, FallsBackOnEnglishAndThenOnTheKey) {
  struct Case {
    Language language;
    const char* key;
    std::optional<LetterCase> letterCase;
    const char* expected;
  };
  // "Level" has no Spanish text, so the English one is used and the letter case is applied to it:
  // "level". "Nothing" has only a Ukrainian text, so in Spanish even the English step fails and
  // the key is shown.
  const Case cases[] = {
      {Language::Ukrainian, "Level", std::nullopt, "Рівень"},
      {Language::Ukrainian, "Level", LetterCase::Lower, "рівень"},
      {Language::Korean, "Level", LetterCase::Lower, "레벨"},
      {Language::Spanish, "Level", LetterCase::Lower, "level"},
      {Language::Russian, "Level", std::nullopt, "Level"},
      {Language::Spanish, "Nothing", std::nullopt, "Nothing"},
      // If there is no text for a key, the key itself is shown. Its letter case isn't changed.
      {Language::English, "Nope", LetterCase::Lower, "Nope"},
      {Language::English, "", std::nullopt, ""},
  };
  for (const Case& each : cases) {
    Speak(each.language);
    EXPECT_EQ(Localize(each.key, each.letterCase), each.expected);
  }
  std::string text;
  Speak(Language::Spanish);
  // TryLocalize doesn't fall back on English: "Level" has an English text, but no Spanish one.
  EXPECT_FALSE(TryLocalize("Level", text));
  // With true, rarity 4 gets the text of the key "Epic(F)", not that of "EpicItem".
  EXPECT_EQ(Localization::GetLocalizedRarityName(4, true), "Epic one");
  EXPECT_EQ(Localization::GetLocalizedRarityName(7, false), "None");
}

TEST_F(LocalizationTest, HasHintsInSomeLanguages) {
  // This relies on English being the language before the first call of Speak.
  EXPECT_EQ(Localization::GetRandomHint(), "one");
  Speak(Language::Russian);
  EXPECT_EQ(Localization::GetRandomHint(), "один");
  Speak(Language::Korean);
  // Unlike texts, hints have no fallback on English, so the result is empty.
  EXPECT_EQ(Localization::GetRandomHint(), "");
}

TEST_F(LocalizationTest, MakesKeysFromTheNamesOfAssets) {
  AddContent("dialogues/Intro", R"({'$class': 'PartialLocalizationAsset', 'entries': [
      {'key': 'Hello', 'english': 'Hi', 'ukrainian': 'Привіт'}]})");
  LocalizationString text{Content().Get<PartialLocalizationAsset>("dialogues/Intro"), "Hello"};
  // The name of the asset is "Intro" without its folder, which makes the key "Intro_Hello". Its
  // text in "general" wins over the "Hi" in the asset itself.
  EXPECT_EQ(text.GetLocalizedValue(), "Hello!");
  EXPECT_EQ(text.asset->GetValue("Hello", Language::Ukrainian), "Привіт");
  // GetValue falls back on English too, but an unknown key gives an empty text instead of the key.
  EXPECT_EQ(text.asset->GetValue("Hello", Language::Korean), "Hi");
  EXPECT_EQ(text.asset->GetValue("Bye", Language::English), "");
  EXPECT_EQ((LocalizationString{nullptr, "Hello"}.GetLocalizedValue()), "");
}

TEST(WebTranslator, EscapesQueriesAndReadsOnlyPlainText) {
  using Testing::WebTranslator;
  // Without escaping, "&" would end the text parameter and "#" would begin the fragment of the
  // URL.
  EXPECT_EQ(WebTranslator::Query("en", "uk", "Food & drink#1"),
            "hl=uk&sl=en&tl=uk&text=Food%20%26%20drink%231&op=translate");
  // The contents of style and script are dropped, even with a ">" inside the script. The escape
  // character and the tab each end up as a space, the invalid byte becomes U+FFFD, and the
  // unfinished tag at the end disappears.
  EXPECT_EQ(
      WebTranslator::TextOf("<html><style>p {}</style>\n<script>a > b</script><p class='x'>Їжа"
                            "\x1b[2J</p>\t<b>та\xff</b><scr"),
      "Їжа [2J та\uFFFD");
  EXPECT_EQ(WebTranslator::TextOf("{\"text\": \"Їжа\"}"), "{\"text\": \"Їжа\"}");
}

TEST_F(LocalizationTest, ShowsRaritiesInTheirColors) {
  AddContent("epic", "{'$class': 'FixedRarity', 'id': 'e', 'name': 'Epic', 'rarity': 'Epic'}");
  AddContent("Unique", "{'$class': 'FixedSubrarity', 'subrarity': 'Unique'}");
  AddContent("Cursed", "{'$class': 'FixedSubrarity', 'subrarity': 'Cursed'}");
  AddContent("files", "{'$class': 'CommonFiles', 'rarityColorsDictionary': {'Epic': '#bf40ff'}}");
  Content().Get<CommonFiles>("files")->Initialize();
  auto epic = Content().Get<FixedRarity>("epic");
  auto text = [&](const char* subrarity) {
    return CommonFiles::GetRarityString(*epic, *Content().Get<FixedSubrarity>(subrarity));
  };
  // The subrarity and the rarity form the key "UniqueEpicItem". There is no "CursedEpicItem", so
  // the second case uses "EpicItem".
  EXPECT_EQ(text("Unique"), "<color=#bf40ff>Unique item</color>");
  EXPECT_EQ(text("Cursed"), "<color=#bf40ff>Epic item</color>");
  CommonFiles::Instance()->rarityColorsDictionary = {};
  EXPECT_EQ(text("Cursed"), "<color=#000000>Epic item</color>");
  // The dictionary is empty by now, but GetColor still knows the color of this rarity.
  EXPECT_EQ(GetColor(*epic), engine::Color::Hex(0xBF40FF));
  EXPECT_EQ(GetColor(Rarity::Royal), engine::Color());
  EXPECT_EQ(CommonFiles::GetRarityColorOld(5), engine::Color(1, 0.2f, 0.2f));
  EXPECT_EQ(CommonFiles::GetRarityColorOld(8), engine::Color());
  EXPECT_FALSE(CommonFiles::GetSprite("no such sprite"));

  AddContent("helmet", R"({'$class': 'EquipmentType', 'localizationKey': 'Level',
      'type': 'Helmet', 'slotTypes': ['Head']})");
  auto helmet = Content().Get<EquipmentType>("helmet");
  EXPECT_EQ(helmet->SlotTypes(), std::vector{EquipmentSlotTypeEnum::Head});
  Speak(Language::Ukrainian);
  // ToString isn't translated, while Localize follows the current language.
  EXPECT_EQ(helmet->ToString() + " " + helmet->Localize(), "Level Рівень");
}

}  // namespace game
