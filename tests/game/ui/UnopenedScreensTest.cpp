// Tests screens that exist, but that the game never opens at present.
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/characters/deprecated/LvlStatModifiers.h"
#include "game/characters/stats/StatName.h"
#include "game/ui/deprecated/GeneralStatsInspector.h"
#include "game/ui/deprecated/PassiveSkillsUI.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {

// Gives tests the real hero and lets them build a screen from text, since the screens have to be
// put together here.
class UnopenedScreens : public RealHeroTest {
 protected:
  // Single quotes stand for double ones to keep the JSON legible inside C++ strings, so a text in
  // it can't contain an apostrophe. The new object is placed under the given parent, or under none
  // if it is null.
  engine::SceneObject& Build(std::string json, engine::SceneObject* parent) {
    std::ranges::replace(json, '\'', '"');
    templates.emplace_back(new engine::Template(engine::MakeTemplate(json)));
    return templates.back()->Create(parent);
  }
  // Puts both components on one object, so that the same slot can be listed among the translations
  // and the decors of a screen. The frame and the link are children with images of their own, and
  // each switches between the same two sprites.
  static std::string Slot(const std::string& name) {
    return R"({'name': ')" + name + R"(', 'components': {'Image': {}, 'PassiveSkillTranslation': {
        'image': '.', 'frame': 'Frame', 'defaultFrameSprite': 'ui/round_well',
        'highlightedFrameSprite': 'ui/round_ring'}, 'PassiveSkillDecor': {'image': 'Link',
        'defaultSprite': 'ui/round_well', 'highlightedSprite': 'ui/round_ring'}},
        'children': [{'name': 'Frame', 'components': {'Image': {}}},
                     {'name': 'Link', 'components': {'Image': {}}}]})";
  }

  // Keeps the templates until the end of the test. Because of the pointers, a template stays at
  // its address when the vector grows.
  std::vector<std::unique_ptr<engine::Template>> templates;
};

TEST_F(UnopenedScreens, EveryTenPointsUnlockAPassiveSkill) {
  // The manager is a child of the hero and is initialized before the screen exists, so the screen
  // finds the skills ready. The order of the skills matters: the first belongs to 10 points of
  // strength, the second to 20.
  Build(R"({'components': {'PassiveSkillsManager': {
      'strengthSkillBases': ['passives/thick_skin', 'passives/ring_of_embers']}}})",
        &player->Object())
      .Get<PassiveSkillsManager>()
      ->Initialize(*player);
  engine::SceneObject& screen =
      Build(R"({'components': {'RectTransform': {}, 'Canvas': {}, 'PassiveSkillsUI': {
          'strengthTranslations': ['Slot1', 'Slot2'], 'strengthDecors': ['Slot1', 'Slot2'],
          'window': 'Window'}}, 'children': [)" +
                Slot("Slot1") + "," + Slot("Slot2") +
                R"(, {'name': 'Window', 'active': false, 'components': {'RectTransform': {},
          'CanvasGroup': {}, 'UIAnimator': {}, 'PassiveSkillWindow': {'animator': '.',
          'translation': 'Shown', 'nameText': 'Name', 'stateText': 'State',
          'descriptionText': 'Text'}}, 'children': [)" +
                Slot("Shown") + R"(, {'name': 'Name', 'components': {'Label': {}}},
          {'name': 'State', 'components': {'Label': {}}},
          {'name': 'Text', 'components': {'Label': {}}}]}]})",
            nullptr);
  // Tells whether a slot is bright, and checks on the way that its link has the matching sprite.
  // So each call tests the translation and the decor together.
  auto shines = [&](const std::string& slot) {
    const bool isBright = screen.Find(slot)->Get<engine::Image>()->Color().r == 1;
    const std::string link = screen.Find(slot + "/Link")->Get<engine::Image>()->Sprite()->key;
    EXPECT_EQ(link, isBright ? "ui/round_ring" : "ui/round_well");
    return isBright;
  };
  Stats& stats = player->Stats();
  // Adds just what is missing, so the result is 19 whatever the hero starts with; from 12, it
  // would add 7. With 19 points only one full ten is reached, and one more point completes the
  // second.
  stats.AddModifier(StatName::Strength, 19 - stats.GetStatValue(StatName::Strength),
                    ModifierType::Flat);
  Run(0.1);
  EXPECT_TRUE(shines("Slot1"));
  EXPECT_FALSE(shines("Slot2"));
  stats.AddModifier(StatName::Strength, 1, ModifierType::Flat);
  Run(0.1);
  EXPECT_TRUE(shines("Slot2"));

  auto text = [&](const std::string& label) {
    return screen.Find("Window/" + label)->Get<engine::Label>()->Text();
  };
  // The second slot stands for the second skill in the manager's list, so the window must show the
  // ring and call it learned at 20 points.
  screen.Find("Slot2")->Get<PassiveSkillTranslation>()->OnClick();
  EXPECT_TRUE(screen.Find("Window")->IsActive());
  EXPECT_EQ(text("Name"), Localize("RingOfEmbers"));
  EXPECT_EQ(text("State"), "Learned");
  EXPECT_NE(text("Text"), "");
}

TEST_F(UnopenedScreens, PointsRaiseAttributes) {
  engine::SceneObject& screen = Build(R"({'components': {'RectTransform': {}, 'Canvas': {},
      'GeneralStatsInspector': {'availablePointsAmountText': 'Points', 'infoWindow': 'Info',
          'strengthText': 'Strength', 'staminaText': 'Stamina', 'dexterityText': 'Dexterity',
          'intelligenceText': 'Intelligence', 'statButtons': ['Add']}}, 'children': [
      {'name': 'Points', 'components': {'Label': {}}},
      {'name': 'Strength', 'components': {'Label': {}}},
      {'name': 'Stamina', 'components': {'Label': {}}},
      {'name': 'Dexterity', 'components': {'Label': {}}},
      {'name': 'Intelligence', 'components': {'Label': {}}}, {'name': 'Add'},
      {'name': 'Info', 'from': 'interface/popup'}]})",
                                      nullptr);
  auto& panel = *screen.Get<GeneralStatsInspector>();
  // Reads a label as a number. std::stoi throws if the text doesn't begin with one, so an empty
  // label fails the test.
  auto number = [&](const std::string& label) {
    return std::stoi(screen.Find(label)->Get<engine::Label>()->Text());
  };
  const int strength = number("Strength");
  // This call comes before the panel has been given points and must change nothing. The later
  // check for strength + 1, rather than + 2, relies on that as well.
  panel.AddStr();
  EXPECT_FALSE(screen.Find("Add")->IsActive()) << "there are no points to spend yet";

  LvlStatModifiers points(player->Id(), player->Stats());
  // The points are granted before Initialize, which then shows the button.
  points.ChangePoints(2);
  panel.Initialize(points);
  EXPECT_TRUE(screen.Find("Add")->IsActive());
  // One point goes to strength and one to dexterity, so 2 - 1 - 1 = 0 remain and the button
  // disappears again.
  panel.AddStr();
  panel.AddDex();
  Run(0.1);
  EXPECT_EQ(number("Strength"), strength + 1);
  EXPECT_EQ(number("Points"), 0);
  EXPECT_FALSE(screen.Find("Add")->IsActive());
  panel.OpenInfo();
  EXPECT_TRUE(screen.Find("Info")->IsActive());
}

}  // namespace game
