/*
 * Checks the texts that pop up during the game: how a SpriteText lines up its characters, how
 * popups rise, grow, fade and make room for each other, and when damage is shown. The fixture
 * builds small fonts and templates in memory and passes them on through PresentationFiles. The
 * tests then spawn popups through static functions of PopupTextPooler, find them in the scene of
 * the test world, and run the world in steps to compare positions, scales and opacities with fixed
 * numbers.
 */
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/text/WorldText.h"
#include "game/core/Settings.h"
#include "game/presentation/PresentationFiles.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/texts/FloatingTextSimple.h"
#include "game/presentation/texts/SpriteFont.h"
#include "game/presentation/texts/SpriteText.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

struct FloatingTextTest : testing::Test {
  FloatingTextTest() {
    // At 4 pixels per unit, the narrow symbol is 4 / 4 = 1 unit wide and the wide one 8 / 4 = 2
    // units. Both have their pivot in the middle of their width.
    for (auto [symbol, width] : {std::pair{&narrow, 4.0f}, {&wide, 8.0f}}) {
      symbol->pixels = {{0, 0}, {width, 4}};
      symbol->pivot = {width / 2, 0};
      symbol->pixelsPerUnit = 4;
    }
    font.DefaultSymbol = &wide;
    // Only digits get a symbol of their own. Other characters fall back to the wide default
    // symbol.
    for (char digit = '0'; digit <= '9'; ++digit) font.Symbols.Set({digit}, &narrow);
    files.FloatingMeshTextTemplate = engine::Ref<engine::Template>(&popup);
    files.Initialize();
  }

  SpriteText& MakeText() {
    auto& text = world.Make<SpriteText>();
    text.Font = &font;
    text.SpriteRendererTemplate = engine::Ref<engine::Template>(&glyph);
    return text;
  }
  // Returns the x positions of all visible characters.
  static std::vector<float> Places(const SpriteText& text) {
    std::vector<float> places;
    for (auto* glyph : text.Object().GetAllInChildren<engine::SpriteRenderer>()) {
      // Renderers that a longer text left behind still exist but are disabled, so they must not be
      // counted.
      if (glyph->Enabled()) places.push_back(glyph->Object().LocalPosition().x);
    }
    return places;
  }

  // The world must be declared first: the systems below are references to parts it creates, and
  // members are initialized in the order of their declaration.
  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(
      std::filesystem::path(BUILD_FOLDER) / "test_settings" / "texts");
  engine::Assets& assets =
      world.Add<engine::Assets>(std::vector{std::filesystem::path(SOURCE_FOLDER) / "content"});
  engine::Sprite narrow;
  engine::Sprite wide;
  SpriteFont font;
  engine::Template glyph = engine::MakeTemplate(R"({"components": {"SpriteRenderer": {}}})");
  engine::Template popup = engine::MakeTemplate(R"({"components": {
      "WorldText": {}, "FloatingMeshText": {"text": "."}}})");
  PresentationFiles files;
};

TEST_F(FloatingTextTest, CharactersStandSideBySide) {
  // The line is centered by the widths of its symbols alone: "123" is 3 units wide and begins at
  // -1.5 + 0.25 = -1.25, with or without a gap. Each character then follows after the width of the
  // one before it plus the gap divided by the scale. With scale 2 and gap 1, the step is 1 + 1 / 2
  // = 1.5, so the places are -1.25, 0.25 and 1.75.
  struct {
    const char* text;
    float scale, gap;
    std::vector<float> places;
  } cases[] = {
      {"123", 1, 0, {-1.25f, -0.25f, 0.75f}},
      {"123", 2, 0, {-1.25f, -0.25f, 0.75f}},
      {"123", 2, 1, {-1.25f, 0.25f, 1.75f}},
      {"1ї", 1, 0, {-1.25f, -0.25f}},  // a letter beyond ASCII still counts as one character
      {"7", 1, 0, {-0.25f}},
      {"", 1, 0, {}},
  };
  SpriteText& text = MakeText();
  text.SetColor({1, 0, 0});
  for (const auto& [string, scale, gap, places] : cases) {
    text.Object().SetLocalScale({scale, scale});
    text.GapBetween = gap;
    text.SetText(string);
    EXPECT_EQ(Places(text), places) << string << " scaled by " << scale << ", gap " << gap;
  }
  // The last text is empty, but the three sprite renderers of the longest text still exist. The
  // next text will reuse them, so they must have the color of the text, too.
  auto glyphs = text.Object().GetAllInChildren<engine::SpriteRenderer>();
  ASSERT_EQ(glyphs.size(), 3u);
  EXPECT_EQ(glyphs[2]->color, (engine::Color{1, 0, 0}));

  text.SetRandomDamage();
  EXPECT_FALSE(Places(text).empty());
  EXPECT_NE(text.Color(), (engine::Color{1, 0, 0}));
}

TEST_F(FloatingTextTest, RisesGrowsFadesAndReturns) {
  PopupTextPooler::SpawnFloatingMeshText("Immune", {1, 1, 1, 0.5f}, {10, 5});
  auto* text = world.scene.FindFirst<FloatingMeshText>();
  ASSERT_TRUE(text);
  engine::SceneObject& object = text->Object();
  auto* letters = object.Get<engine::WorldText>();
  // A popup starts 22 units above the requested place: 5 + 22 = 27.
  EXPECT_EQ(object.Position(), (engine::Vector2{10, 27}));
  EXPECT_EQ(letters->color.a, 0.5f);

  // Popups follow the clock of the game, so a whole second at scale 0 must not move them.
  world.clock.SetScale(0);
  world.Run(1);
  EXPECT_EQ(object.Position().y, 27);
  world.clock.SetScale(1);
  float largest = 0;
  // The scale overshoots early and then settles, so the largest value has to be collected frame by
  // frame. The peak of 1.65 is 1.5 times the final 1.1.
  for (int i = 0; i < 10; ++i) {
    world.Frames(1);
    largest = std::max(largest, object.LocalScale().x);
  }
  EXPECT_NEAR(largest, 1.65f, 0.001f);
  world.Run(0.3);
  EXPECT_NEAR(object.LocalScale().x, 1.1f, 0.001f);
  EXPECT_NEAR(object.Position().y, 27 + 30 * 0.5f, 0.01f);
  EXPECT_EQ(letters->color.a, 0.5f);
  // At the end, the text fades from an opacity of 1 to 0, even if it was half transparent before.
  world.Run(0.3);
  EXPECT_GT(letters->color.a, 0.5f);
  world.Run(0.28);
  EXPECT_LT(letters->color.a, 0.2f);
  world.Run(0.1);
  EXPECT_FALSE(object.IsActive());

  // The next text reuses the object of the first one.
  PopupTextPooler::SpawnFloatingMeshText("Found", {}, {0, 0});
  EXPECT_TRUE(object.IsActive());
  EXPECT_EQ(letters->Text(), "Found");
}

TEST_F(FloatingTextTest, NoTextCoversAnother) {
  auto show = [](const char* text, engine::Vector2 place) {
    PopupTextPooler::SpawnFloatingMeshText(text, {}, place);
  };
  show("-40", {0, 0});
  // The first text rises a little before the others appear, so they have to avoid where it is now
  // and not where it started.
  world.Run(0.1);
  show("-40", {2, 0});
  show("+15 Exp", {-5, 0});
  show("-40", {100, 0});  // far away from the others, so it stays at its position
  std::vector<float> heights;
  for (auto* text : world.scene.FindAll<FloatingMeshText>()) {
    engine::Vector2 place = text->Object().Position();
    if (place.x == 100) {
      EXPECT_EQ(place.y, 22);
    } else {
      heights.push_back(place.y);
    }
  }
  // The heights are sorted because the order in which the texts are found says nothing about how
  // they are stacked. Both gaps must be above 7.9, which adds up to at least 15.8. The limit of 20
  // for the whole stack keeps the texts from moving further apart than they need.
  std::ranges::sort(heights);
  ASSERT_EQ(heights.size(), 3u);
  EXPECT_GT(heights[1] - heights[0], 7.9f);
  EXPECT_GT(heights[2] - heights[1], 7.9f);
  EXPECT_LT(heights[2] - heights[0], 20);
}

TEST_F(FloatingTextTest, WordsTakeTheRoomOfTheirLetters) {
  // Neither bytes nor characters alone tell the width. The Korean text has 7 characters in 19
  // bytes of UTF-8 and the Ukrainian one 11 characters in 21 bytes, yet at a distance of 60 only
  // the Korean texts meet.
  struct {
    const char* text;
    float apart;
    bool meet;
  } cases[] = {{"Nothing here", 60, false},
               {"Nothing here", 50, true},
               {"Нічого нема", 60, false},
               {"아무것도 없음", 60, true}};
  for (const auto& [text, apart, meet] : cases) {
    for (float x : {0.0f, apart}) PopupTextPooler::SpawnFloatingMeshText(text, {}, {x, 0});
    auto shown = world.scene.FindAll<FloatingMeshText>();
    ASSERT_EQ(shown.size(), 2u);
    // Both texts are spawned without a frame in between, so their heights differ only if one had
    // to make room for the other.
    const float first = shown[0]->Object().Position().y, second = shown[1]->Object().Position().y;
    EXPECT_EQ(first != second, meet) << text << ", " << apart << " apart";
    // Lets both texts disappear, so that the next case finds exactly its own two.
    world.Run(2);
  }
}

TEST_F(FloatingTextTest, ATextOfASceneShowsEachTimeItIsEnabled) {
  // The object starts inactive, so that SetActive below is what starts the text.
  engine::Template sign = engine::MakeTemplate(R"({"active": false, "components": {
      "WorldText": {}, "FloatingTextSimple": {"text": "."}}})");
  engine::SceneObject& object = sign.Create();
  auto& letters = *object.Get<engine::WorldText>();
  for (int time = 1; time <= 2; ++time) {
    // The text rises while it is shown, so the object is put back before each round.
    object.SetLocalPosition({0, 0});
    object.SetActive(true);
    EXPECT_EQ(object.Position().y, 20);
    float largest = 0;
    float faintest = 1;
    double seconds = 0;
    // The limit of 3 seconds ends the loop even if the text never switches its object off.
    for (; object.IsActive() && seconds < 3; seconds += world.frameLength) {
      world.Frames(1);
      largest = std::max(largest, object.LocalScale().x);
      // Once the object is inactive, its opacity is back at 1, so only active frames count for the
      // faintest value.
      if (object.IsActive()) faintest = std::min(faintest, letters.color.a);
    }
    EXPECT_NEAR(largest, 1.6f, 0.001f);
    EXPECT_NEAR(object.LocalScale().x, 1, 0.001f);
    EXPECT_EQ(faintest, 0);
    EXPECT_NEAR(seconds, 1.08, 0.05) << time;
    EXPECT_EQ(letters.color.a, 1);
  }
}

TEST_F(FloatingTextTest, DamageIsShownOnlyIfThePlayerWantsIt) {
  engine::Template popup = engine::MakeTemplate(R"({"components": {
      "WorldText": {}, "FloatingMeshText": {"text": "."}}})");
  // These locals hide the members of the fixture with the same names. The files of the fixture
  // have no template for sprite texts.
  PresentationFiles files;
  files.FloatingSpriteTextTemplate = engine::Ref<engine::Template>(&popup);
  files.Initialize();
  Settings::ShowFloatingDamage.SetValue(false);
  PopupTextPooler::SpawnFloatingSpriteText("-5", {}, {});
  EXPECT_FALSE(world.scene.FindFirst<FloatingText>(true));
  Settings::ShowFloatingDamage.SetValue(true);
  PopupTextPooler::SpawnFloatingSpriteText("-5", {}, {});
  EXPECT_TRUE(world.scene.FindFirst<FloatingText>(true));
}

}  // namespace
}  // namespace game
