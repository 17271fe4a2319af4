/*
 * Checks how marked-up text is parsed, broken into lines, measured and turned into vertices. The
 * helpers run the same path: Set lays out a text for a format and a width, then Size gives its
 * extent or Draw fills a DrawList with four vertices per visible letter or sprite. Fonts, styles
 * and shared sprites come from the current TextSettings, a global that the fixture sets and clears
 * again. The last tests watch the memory behind this: the pages of the glyph atlas and the
 * allocations of a repeated layout.
 */
#include <set>

#include "engine/content/Assets.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/text/Font.h"
#include "engine/graphics/text/GlyphAtlas.h"
#include "engine/graphics/text/SpriteSet.h"
#include "engine/graphics/text/TextLayout.h"
#include "engine/graphics/text/TextSettings.h"
#include "tests/TestWorld.h"

#if defined(__SANITIZE_ADDRESS__)
// Declared by hand and provided by the sanitizer's runtime, so it can be linked only in builds
// that use it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*,
                                                                  std::size_t),
                                                         void (*)(const volatile void*));
#endif

namespace engine {
namespace {

struct TextLayoutTest : testing::Test {
  TestWorld world;
  Texture icons{64, 32};
  Sprite gold;
  Sprite wide;
  SpriteSet common;
  SpriteSet own;
  TextSettings settings;
  Font font;

  TextLayoutTest() {
    // Both sprites have the same height in pixels, but one is twice as wide. Measured widths
    // therefore tell which of them was chosen.
    gold.texture = wide.texture = &icons;
    gold.pixels = {{0, 0}, {32, 32}};
    wide.pixels = {{0, 0}, {64, 32}};
    // Two entries, so that index 1 exists here but not in the set below.
    common.entries = {{"Gold", &gold}, {"Crystals", &gold}};
    own.entries = {{"Wide", &wide}};
    settings.font = &font;
    settings.sprites = &common;
    settings.styles["Better"] = {Color::Hex(0x112233), 0.5f, false, false, false};
    TextSettings::SetCurrent(&settings);
  }
  // Runs before the members are destroyed, so the global pointer never outlives the settings it
  // points to.
  ~TextLayoutTest() override { TextSettings::SetCurrent(nullptr); }

  static Vector2 Measure(std::string_view markup, float width = TextLayout::unlimited,
                         const TextFormat& format = {}) {
    TextLayout layout;
    layout.Set(markup, format, width);
    return layout.Size();
  }

  // The vertex color of each letter and sprite as eight hexadecimal digits, such as "ffffffff
  // ff0000ff". Red, green and blue are already multiplied by the opacity.
  static std::string Colors(std::string_view markup, const TextPaint& paint = {}) {
    std::string colors;
    DrawList list = Draw(markup, {}, paint);
    // Steps over the four vertices of a letter and reads the first. Letters that produce no
    // vertices are missing from the result.
    for (std::size_t i = 0; i < list.Vertices().size(); i += 4) {
      const auto& c = list.Vertices()[i].color;
      char text[16];
      std::snprintf(text, sizeof text, "%02x%02x%02x%02x", c[0], c[1], c[2], c[3]);
      colors += (colors.empty() ? "" : " ") + std::string(text);
    }
    return colors;
  }

  static DrawList Draw(std::string_view markup, const TextFormat& format = {},
                       const TextPaint& paint = {}, const Rect& box = {{0, 0}, {200, 100}},
                       float scale = 1) {
    TextLayout layout;
    // The text wraps at the width of the box before scaling, so the line breaks are the same at
    // each scale.
    layout.Set(markup, format, box.Width());
    DrawList list;
    layout.Draw(list, {{scale, 0}, {0, scale}, {}}, box, scale, paint);
    return list;
  }

  static Rect Bounds(const DrawList& list) {
    // Starts from a real vertex, because an empty rectangle at the origin would pull (0, 0) into
    // the result. The list must not be empty.
    Rect bounds{list.Vertices()[0].position, list.Vertices()[0].position};
    for (const Vertex& vertex : list.Vertices()) bounds = bounds.Including(vertex.position);
    return bounds;
  }
};

TEST_F(TextLayoutTest, TagsColourWhatFollowsThem) {
  // An end tag returns to the color that was in force before, tags may overlap without being
  // nested, and an end tag without a beginning is dropped. In "#ffffff80" the opacity 80 is
  // multiplied into each channel, which gives 80808080. Letters with opacity 0 add no vertices, so
  // only "a" and "e" remain of the text with <alpha>. Sprites don't take the color of the letters
  // around them.
  const std::pair<const char*, const char*> cases[] = {
      {"a<color=#112233>b<color=#445566>c</color>d</color>e",
       "ffffffff 112233ff 445566ff 112233ff ffffffff"},
      {"<color=#123>a</color><color=#ffffff80>b</color><color=white>c",
       "112233ff 80808080 ffffffff"},
      // <alpha> stays in force when a color begins or ends. So a text that appears letter by letter
      // can hide the letters that are still to come.
      {"a<alpha=#00>b<color=#112233>c</color>d<alpha=#FF>e", "ffffffff ffffffff"},
      {"<color=#112233>a<size=50%>b</color>c</size>d", "112233ff 112233ff ffffffff ffffffff"},
      {"<style=Better>a</style>b", "112233ff ffffffff"},
      {"</color>a</b>", "ffffffff"},
      {"<color=#112233>a<sprite=0>", "112233ff ffffffff"},
  };
  for (const auto& [markup, expected] : cases) EXPECT_EQ(Colors(markup), expected) << markup;

  // The opacity of the whole text also applies to colored letters and to sprites.
  TextPaint faded;
  faded.color = Color(1, 0, 0, 0.2f);
  // 0.2 × 255 is 51, or 33 in hexadecimal. The plain letter takes the red, while the colored
  // letter and the sprite take only the opacity.
  EXPECT_EQ(Colors("a<color=#ffffff>b<sprite=0>", faded), "33000033 33333333 33333333");
}

TEST_F(TextLayoutTest, UnknownTagsAreShownAsText) {
  for (const char* markup : {"<hello>",
                             "a < b > c",
                             "<",
                             "<color=>",
                             "<color=#12>",
                             "<color=#12345678901>",
                             "<color=mud>",
                             "<size=5>",
                             "<size=%>",
                             "<size=-5%>",
                             "<alpha=#0>",
                             "<alpha=#zz>",
                             "<style=Mud>",
                             "<b=1>",
                             "<sprite=7>",
                             "<sprite=-1>",
                             "<sprite name=Mud>",
                             "<sprite>",
                             "</sprite>",
                             "<color=red",
                             "<<>>"}) {
    TextFormat plain;
    plain.hasTags = false;
    // With tags switched off everything is text, so equal sizes mean that no part of the markup
    // was swallowed.
    EXPECT_EQ(Measure(markup), Measure(markup, TextLayout::unlimited, plain)) << markup;
    EXPECT_GT(Measure(markup).x, 0) << markup;
  }
  TextFormat plain;
  plain.hasTags = false;
  // The opposite case: a known tag takes up no space unless tags are switched off.
  EXPECT_GT(Measure("<b>a</b>", TextLayout::unlimited, plain).x, Measure("<b>a</b>").x);
}

TEST_F(TextLayoutTest, SizesAndLineHeightsStayInForce) {
  // The height of one normal line is the unit for the factors below.
  float line = Measure("A").y;
  // A line break at the end opens another line, while tags without letters have no height. Sizes
  // carry over into the next line: two lines at 50% give 1, and 50% followed by 100% gives 1.5. A
  // line is as high as its largest letter. In the fifth case an empty line at half height stands
  // between two full ones: 1 + 0.5 + 1 = 2.5.
  const std::pair<const char*, float> cases[] = {
      {"", 0},
      {"<color=red></color>", 0},
      {"A\nB", 2},
      {"A\n", 2},
      {"A\n<line-height=50%>\n<line-height=100%>B", 2.5f},
      {"<line-height=50%>A\nB</line-height>\nC", 2.5f},
      {"<size=50%>A\nB", 1},
      {"<size=50%>A\n<size=100%>B", 1.5f},
      {"<size=50%>A</size>B", 1},
  };
  for (const auto& [markup, lines] : cases) {
    EXPECT_NEAR(Measure(markup).y, line * lines, 0.01f) << markup;
  }
  EXPECT_FLOAT_EQ(Measure("<size=50%>AB").x * 2, Measure("AB").x);
}

TEST_F(TextLayoutTest, SpritesComeFromTheOwnSetFirst) {
  TextFormat format;
  float square = Measure("<sprite=0>").x;
  EXPECT_GT(square, 0);
  EXPECT_EQ(Measure("<sprite name=Gold>").x, square);
  format.sprites = &own;
  EXPECT_EQ(Measure("<sprite=0>", TextLayout::unlimited, format).x, 2 * square);
  // The own set has only entry 0, so index 1 is looked up in the common set and gives a square
  // sprite.
  EXPECT_EQ(Measure("<sprite=1>", TextLayout::unlimited, format).x, square);
  EXPECT_EQ(Measure("<sprite name=Wide>", TextLayout::unlimited, format).x, 2 * square);
}

// Each text gets slightly less width than it needs for one line, so it must break. "|" shows where.
TEST_F(TextLayoutTest, LinesBreakBetweenWords) {
  // The cases cover these rules: a no-break space holds a number and its unit together, Korean
  // breaks at spaces and not between syllables, a hyphen allows a break before a letter but not
  // between digits, and a sprite stays with the number after it. Several spaces all remain at the
  // end of the first line. A word that is too long for a line breaks between letters.
  for (std::string expected : {
           "one two |three",
           "price 12\u00a0500 |gold",
           "price |12\u00a0500\u00a0gold",
           "배낭에 빈 |자리가",
           "в рюкзаку |нема",
           "well-|known",
           "damage |12-15",
           "buy |<sprite=0> 500",
           "one   |two",
           "Donaudampfschif|f",
       }) {
    // Counted in bytes, like the result of ByteAt. Removing the bar doesn't move the bytes before
    // it, so this is also where the second line begins in the markup.
    std::size_t bar = expected.find('|');
    std::string markup = expected.substr(0, bar) + expected.substr(bar + 1);
    TextFormat format;
    TextLayout layout;
    layout.Set(markup, format, Measure(markup).x - 0.1f);
    ASSERT_EQ(layout.LineCount(), 2) << expected;
    Rect box{{0, 0}, {500, 500}};
    // The text hangs from the top of the box at y = 500, and one and a half lines further down is
    // the middle of the second line. With x = -1, left of the text, ByteAt returns the first byte
    // of that line.
    float secondLine = 500 - Measure("A").y * 1.5f;
    EXPECT_EQ(layout.ByteAt({-1, secondLine}, box), bar) << expected;

    // Exactly the measured width must be enough, or a box fitted to its text would wrap it.
    layout.Set(markup, format, Measure(markup).x);
    EXPECT_EQ(layout.LineCount(), 1) << expected;
    format.wraps = false;
    layout.Set(markup, format, 10);
    EXPECT_EQ(layout.LineCount(), 1) << expected;
  }
}

TEST_F(TextLayoutTest, TheGamesFontsHaveAllLettersOfAllLanguages) {
  Assets assets(world, {std::filesystem::path(SOURCE_FOLDER) / "content"});
  const std::u32string letters =
      U"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789.,:;!?%+-()[]/\u00a0"
      U"АБВГҐДЕЄЖЗИІЇЙКЛМНОПРСТУФХЦЧШЩЬЮЯабвгґдеєжзиіїйклмнопрстуфхцчшщьюя’ʼ«»–—…№₴€×•"
      U"ÁÂÃÀÇÉÊÍÓÔÕÚáâãàçéêíóôõúÑñÜü¿¡ºª가각힣뷁한글";
  std::vector<Ref<Font>> fonts = assets.GetAll<Font>("fonts");
  // Without fonts the loop would check nothing and pass.
  ASSERT_FALSE(fonts.empty());
  for (const Ref<Font>& each : fonts) {
    for (char32_t letter : letters) {
      // Glyph 0 is the one that fonts show for a missing character. The plus sign prints the
      // letter as a number, because a narrow stream can't print a char32_t as a character.
      EXPECT_NE(each->Find(letter, false, false).glyph, 0u) << each->key << " " << +letter;
      EXPECT_NE(each->Find(letter, true, true).glyph, 0u) << each->key << " " << +letter;
    }
  }
  Ref<TextSettings> common = assets.Get<TextSettings>("fonts/settings");
  ASSERT_TRUE(common);
  // Colors reads the current settings, and the style is defined in the game's file and not in the
  // fixture's.
  TextSettings::SetCurrent(common);
  EXPECT_EQ(Colors("<style=IncreasedValue>1</style>2"), "8fd46aff ffffffff");
}

TEST_F(TextLayoutTest, TextStandsInItsBoxAtAnyScale) {
  Rect box{{10, 20}, {210, 120}};
  for (float scale : {1.0f, 2.0f, 3.37f}) {
    TextFormat format;
    format.align = TextAlign::Center;
    format.anchor = TextAnchor::Middle;
    Rect middle = Bounds(Draw("HH\nHH", format, {}, box, scale));
    // Whole-pixel placement may shift the text a little, hence the tolerance of one pixel. At the
    // edges below, the tolerance grows with the scale, since the space around a letter does so
    // too.
    EXPECT_NEAR(middle.Center().x, box.Center().x * scale, 1);
    EXPECT_NEAR(middle.Center().y, box.Center().y * scale, 1);

    format.align = TextAlign::Right;
    format.anchor = TextAnchor::Bottom;
    Rect corner = Bounds(Draw("HH", format, {}, box, scale));
    EXPECT_NEAR(corner.max.x, box.max.x * scale, 3 * scale);
    EXPECT_NEAR(corner.min.y, box.min.y * scale, 4 * scale);
    EXPECT_NEAR(corner.Height(), format.size * 0.72f * scale, 1) << "a capital's height";

    // Letters must lie on whole pixels. Otherwise they would look blurred.
    DrawList list = Draw("Sharp", {}, {}, box, scale);
    for (const Vertex& vertex : list.Vertices()) {
      EXPECT_EQ(vertex.position.x, std::round(vertex.position.x));
      EXPECT_EQ(vertex.position.y, std::round(vertex.position.y));
    }
  }

  // A text that is enlarged for an effect must use the letters of its normal size, and stretch
  // them.
  TextLayout layout;
  layout.Set("HH", {});
  DrawList rest;
  DrawList grown;
  layout.Draw(rest, {}, box, 1, {});
  // The matrix enlarges three times while the scale stays 1. Equal texture coordinates prove that
  // the same letters of the atlas are used.
  layout.Draw(grown, {{3, 0}, {0, 3}, {}}, box, 1, {});
  EXPECT_NEAR(Bounds(grown).Height(), Bounds(rest).Height() * 3, 1);
  EXPECT_EQ(grown.Vertices()[0].uv, rest.Vertices()[0].uv);
  std::set<float> scales;
  for (float shown = 2; shown <= 4; shown += 0.01f) {
    // About 200 sizes between 2 and 4 must share at most three letter scales, or a growing text
    // would fill the atlas with nearly equal letters. The second check keeps letters from being
    // stretched noticeably beyond the size they were drawn for.
    scales.insert(TextLayout::LetterScale(shown, 2));
    EXPECT_GT(*scales.rbegin(), shown * 0.99f);
  }
  EXPECT_EQ(TextLayout::LetterScale(2, 2), 2);
  EXPECT_LE(scales.size(), 3u);

  TextPaint outlined;
  outlined.outline = 2;
  Rect thin = Bounds(Draw("HH", {}, {}, box));
  Rect thick = Bounds(Draw("HH", {}, outlined, box));
  // An outline of 2 adds 2 on both sides, 4 in total.
  EXPECT_NEAR(thick.Width(), thin.Width() + 4, 1);
  EXPECT_NEAR(thick.Height(), thin.Height() + 4, 1);
}

TEST_F(TextLayoutTest, CaretAndPointFindTheSameLetter) {
  const std::string text = "Їжак <b>\n한글 ok\n";
  TextFormat format;
  format.hasTags = false;
  TextLayout layout;
  layout.Set(text, format);
  Rect box{{5, 5}, {300, 100}};
  for (std::size_t byte = 0; byte <= text.size(); ++byte) {
    // Skips the UTF-8 continuation bytes (binary 10xxxxxx), because a caret stands only where a
    // character begins.
    if (byte < text.size() && (text[byte] & 0xC0) == 0x80) continue;
    Rect caret = layout.Caret(byte, box);
    // A little to the right of the caret, so that the point belongs to the letter after it and not
    // to the one before.
    EXPECT_EQ(layout.ByteAt(caret.Center() + Vector2{0.1f, 0}, box), byte);
  }
  // Right of the first line, the result is its line break and not the start of the next line.
  // Below all lines it is the end of the text.
  EXPECT_EQ(layout.ByteAt({300, 99}, box), text.find('\n'));
  EXPECT_EQ(layout.ByteAt({300, -50}, box), text.size());
}

TEST_F(TextLayoutTest, BrokenBytesAreShownAndDoNoHarm) {
  // A byte that UTF-8 doesn't allow, a sequence that is cut off, a valid character of four bytes,
  // a cut sequence between angle brackets and continuation bytes without a start. The width of 1
  // also forces the line breaking to deal with them.
  for (std::string_view bytes : {"a\xff", "\xed\x95", "\xf0\x9f\x98\x80", "<\xc3>", "\x80\x80"}) {
    EXPECT_GT(Measure(bytes, 1).x, 0);
  }
}

// A window that is enlarged in many small steps needs letters of many sizes, each only for a
// moment. Letters that aren't painted any more must be removed from memory.
TEST_F(TextLayoutTest, UnusedLettersLeaveTheMemory) {
  GlyphAtlas& atlas = GlyphAtlas::Current();
  auto paint = [](const DrawList& list) {
    // Show stands in for real painting here: it tells a page of the atlas that it is still in use.
    // EndPainting then closes the frame.
    for (const DrawList::Batch& batch : list.Batches()) batch.texture->Show();
  };
  DrawList kept = Draw("kept");
  std::size_t most = 0;
  for (float size = 64; size <= 250; size += 2) {
    TextFormat format;
    format.size = size;
    DrawList shown = Draw("Quillmor", format);
    // Enough frames for the pages of the previous size to go unused and be removed, while "kept"
    // is painted in each of them.
    for (int i = 0; i < 200; ++i) {
      paint(shown);
      paint(kept);
      atlas.EndPainting();
    }
    most = std::max(most, atlas.PageCount());
  }
  // More than one page shows that the sizes didn't simply fit into the first. The upper limit then
  // holds only if old pages are given up.
  EXPECT_GT(most, 1u);
  EXPECT_LE(most, 4u);
  ASSERT_TRUE(kept.Batches()[0].texture);
  EXPECT_EQ(Draw("kept").Batches()[0].texture, kept.Batches()[0].texture);
  // Letters that were removed from memory are drawn again when they are needed.
  TextFormat first;
  first.size = 64;
  EXPECT_TRUE(Draw("Quillmor", first).Batches()[0].texture);
}

// Some texts, such as the frame rate, change in every frame. Setting and drawing such a text again
// must not allocate memory.
TEST_F(TextLayoutTest, RefillingAllocatesNothing) {
#if defined(__SANITIZE_ADDRESS__)
  // Static, because the hook is a plain function pointer and its lambda can't capture a local
  // variable.
  static int allocations;
  TextLayout layout;
  DrawList list;
  char buffer[32];
  auto show = [&](int number) {
    int length = std::snprintf(buffer, sizeof buffer, "<color=red>%d</color> fps", number);
    layout.Set({buffer, static_cast<std::size_t>(length)}, {});
    list.Clear();
    layout.Draw(list, {}, {{0, 0}, {100, 20}}, 1, {});
  };
  // The first round lets the buffers grow and the digits enter the atlas. The numbers all have
  // four digits, so the second round needs no more space.
  for (int i = 1000; i < 3000; i += 37) show(i);
  __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
  // Too long for the string's internal buffer, so it must allocate. This proves that the hook
  // counts before a count of 0 is trusted.
  std::string counted(100, 'x');
  ASSERT_GT(allocations, 0) << counted;
  allocations = 0;
  for (int i = 1000; i < 3000; i += 37) show(i);
  EXPECT_EQ(allocations, 0);
#else
  GTEST_SKIP() << "only the address sanitizer can count allocations";
#endif
}

}  // namespace
}  // namespace engine
