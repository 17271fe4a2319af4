// Tests deprecated filters, which no screen uses any more.
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "game/ui/deprecated/OldAutoCollect.h"
#include "game/ui/deprecated/OldFilters.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// Builds the old filter widgets from JSON and feeds them real items.
class OlderFilters : public RealHeroTest {
 protected:
  // This hides the inherited Make, which creates items. That is why the tests write
  // RealHeroTest::Make for an item.
  engine::SceneObject& Make(const std::string& text) { return engine::MakeTemplate(text).Create(); }
  // The object is named after its kind, so that the window's list "ticks" and the tests can find
  // it by that name.
  static std::string Tick(const char* kind) {
    return std::string(R"({"name": ")") + kind +
           R"(", "components": {"ItemTypeTick": {"itemType": "items/kinds/)" + kind + "\"}}}";
  }
  // The slider and both ticks are children, and the window refers to them by name. A tick that is
  // added here must also be listed in "ticks".
  engine::SceneObject& MakeWindow() {
    return Make(R"({"components": {"RectTransform": {}, "Canvas": {}, "CanvasGroup": {},
        "UIAnimator": {}, "FilterWindowOld": {"saveKey": "Filter", "animator": ".",
          "ticks": ["gem", "rune"], "raritySlider": "Slider"}},
        "children": [{"name": "Slider", "components": {"RectTransform": {}, "Label": {},
          "Slider": {"max": 7, "wholeNumbers": true},
          "MaxRaritySlider": {"slider": ".", "raritiesText": "."}}}, )" +
                Tick("gem") + "," + Tick("rune") + "]}");
  }
};

TEST_F(OlderFilters, RememberWhatWasChosenAndLetNothingThrough) {
  auto* window = MakeWindow().Get<FilterWindowOld>();
  window->Open();
  // Reads the settings anew at each call, so it shows what the last Close has written.
  const auto stored = [] { return SaveSystem::Settings().GetString("Filter"); };
  window->Close();
  // Nothing was stored before, so the window starts with the highest rarity and both kinds chosen.
  // The order of the ids isn't fixed, so they are checked one by one.
  EXPECT_THAT(stored(), testing::StartsWith(R"({"maxRarity":7,"typeIds":[)"));
  EXPECT_THAT(stored(), testing::AllOf(testing::HasSubstr("gem"), testing::HasSubstr("rune")));

  window->Object().GetInChildren<MaxRaritySlider>()->OnValueChanged(3);
  // The tick was on, so this click takes the gem out of the list and leaves only the rune.
  window->Object().Find("gem")->Get<ItemTypeTick>()->OnClick();
  window->Close();
  EXPECT_EQ(stored(), R"({"maxRarity":3,"typeIds":["rune"]})");
  EXPECT_FALSE(window->Filtrate(*RealHeroTest::Make("items/runes/life")));

  // A second window, opened and closed without a change, must load the stored choice and write the
  // same text back.
  auto* next = MakeWindow().Get<FilterWindowOld>();
  next->Open();
  next->Close();
  EXPECT_EQ(stored(), R"({"maxRarity":3,"typeIds":["rune"]})");
}

TEST_F(OlderFilters, AWindowOrATickLetsItsKindsThrough) {
  auto& window = Make(R"({"components": {"RectTransform": {}, "Canvas": {}, "Label": {},
      "Slider": {"max": 7, "wholeNumbers": true},
      "FilterSlider": {"Slider": ".", "RaritiesText": "."},
      "SimpleFilterWindow": {"itemTypes": ["items/kinds/gem"], "filterSlider": "."}}})");
  const auto gem = RealHeroTest::Make("items/gems/ruby_common");
  const auto rune = RealHeroTest::Make("items/runes/life");
  const auto& filter = *window.Get<SimpleFilterWindow>();
  // 7 is the end of the slider, so rarity excludes nothing here and only the kind decides.
  window.Get<FilterSlider>()->OnValueChanged(7);
  EXPECT_TRUE(filter.Filtrate(gem.get()));
  EXPECT_FALSE(filter.Filtrate(rune.get()));
  // The limit is one below the gem's own rarity, whatever that is, so the gem is now too rare
  // although its kind fits.
  window.Get<FilterSlider>()->OnValueChanged(gem->Rarity()->Value() - 1);
  EXPECT_FALSE(filter.Filtrate(gem.get()));

  const char* text = R"({"components": {"RectTransform": {}, "Canvas": {}, "Image": {},
      "ButtonStates": {"buttonImage": "."},
      "FilterTick": {"itemType": "items/kinds/gem", "ButtonStates": "."}}})";
  // A new tick starts selected and lets only its own kind through. One click turns it off.
  auto& tick = *Make(text).Get<FilterTick>();
  EXPECT_TRUE(tick.Check(gem.get()));
  EXPECT_FALSE(tick.Check(rune.get()));
  tick.TickOnClick();
  EXPECT_FALSE(tick.Check(gem.get()));
  // The choice must be stored by the time the tick is inactive, because the next line creates
  // another one from the same text.
  tick.Object().SetActive(false);
  EXPECT_FALSE(Make(text).Get<FilterTick>()->Selected());  // a new tick loads the saved choice
}

TEST_F(OlderFilters, GroupsLetThroughWhatAnyOfTheirFiltersDoes) {
  // The filter for gems is disabled. The one for runes has no "enabled" and so counts as enabled,
  // which is why only the rune passes.
  const auto& group = *Make(R"({"components": {"FilterGroupOLD": {"id": "runes", "filters": [
      {"asset": "items/filters/gem", "enabled": false}, {"asset": "items/filters/rune"}]}}})")
                           .Get<FilterGroupOLD>();
  EXPECT_TRUE(group.Filtrate(*RealHeroTest::Make("items/runes/life")));
  EXPECT_FALSE(group.Filtrate(*RealHeroTest::Make("items/gems/ruby_common")));
  // The disabled filter must stay in the data, with the other one after it, or the player's choice
  // would be lost.
  EXPECT_THAT(engine::ToJson(group.GetData()), testing::HasSubstr("\"enabled\":false},{"));
}

TEST_F(OlderFilters, CountRaritiesFromTheHighest) {
  AutoCollection::AutoCollect model;
  model.saveKey = "Older";
  EXPECT_EQ(model.gems.Rarities(), 1);
  // A number that is too high is cut to 6, the number of old rarities.
  model.gems.SetMinRarity(9);
  EXPECT_EQ(model.gems.Rarities(), 6);
  model.equipmentBlock.AddArmorType(EquipmentTypeEnum::Bow);
  // Adding a type twice has no further effect, so a single removal is enough to get rid of it.
  model.equipmentBlock.AddArmorType(EquipmentTypeEnum::Bow);
  model.equipmentBlock.RemoveArmorType(EquipmentTypeEnum::Bow);
  EXPECT_FALSE(model.equipmentBlock.HasArmorType(EquipmentTypeEnum::Bow));

  auto& object = Make(R"({"components": {"RectTransform": {}, "Canvas": {}, "Label": {},
      "Slider": {"max": 6}, "LayoutElement": {}, "SettingsBlock": {"layoutElement": ".",
      "slider": ".", "raritiesText": "."}}})");
  auto* slider = object.Get<UI::AutoCollection::SettingsBlock>();
  // Connects the slider to the model, so the value 2 set below arrives in model.gems.
  slider->Changed.Add(&model.gems, &AutoCollection::Block::SetMinRarity);
  slider->OnValueChanged(2);
  EXPECT_EQ(model.gems.Rarities(), 2);
  // Counted from the highest, two rarities are Mythical and Legendary, so the text must name
  // Legendary.
  EXPECT_THAT(object.Get<engine::Label>()->Text(), testing::HasSubstr("Legendary"));
  slider->SetMinDesiredHeight();
  // Opens the block to its full height at once, so that the next call has something to shrink.
  // After two seconds almost no height may be left.
  slider->SetMaxHeightImmediately();
  slider->SetMinDesiredHeight();
  Run(2);
  EXPECT_LT(object.Get<engine::LayoutElement>()->PreferredHeight(), 1);
}

}  // namespace
}  // namespace game
