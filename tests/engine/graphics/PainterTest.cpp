/*
 * Fills a DrawList with squares, lets the GpuRenderer paint it into a small hidden window and
 * compares the pixels read back as hex colors. Positions are in pixels, so a square of size 1
 * covers exactly one of them. The list keeps its contents after painting, so a test can add to it,
 * change a material or let time pass, and paint again. The later tests put atlases from PNG and
 * JSON files behind the sprites and watch the memory of all textures.
 */
#include "engine/device/Window.h"
#include "engine/graphics/Atlases.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Png.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {

// Paints into memory and checks single pixels. Needs neither a display nor a graphics card.
class PainterTest : public PictureTest {
 protected:
  static constexpr int side = 8;

  // Makes a single opaque pixel, which gives a whole square one known color however it is sampled.
  std::unique_ptr<Texture> Plain(std::uint8_t r, std::uint8_t g, std::uint8_t b) {
    auto texture = std::make_unique<Texture>(1, 1, Texture::Filter::Sharp);
    const std::uint8_t pixel[] = {r, g, b, 255};
    texture->Write(pixel);
    return texture;
  }
  // Adds a square. Its lower left corner is at this position in pixels.
  void Put(Ref<Texture> texture, float x, float y, Ref<Material> material = nullptr,
           const Color& color = {}, float size = 1) {
    Vertex corners[4];
    const Vector2 places[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (int i = 0; i < 4; ++i) {
      corners[i].position = Vector2{x, y} + places[i] * size;
      // Texture rows count from the top while positions grow upwards, so v is turned over: the
      // lower left corner gets the uv (0, 1).
      corners[i].uv = {places[i].x, 1 - places[i].y};
      corners[i].SetColor(color);
    }
    list.AddQuad(texture, material, corners);
  }
  // Starts from black each time, so nothing of an earlier picture remains. The list is not
  // cleared; call list.Clear() to begin a new one.
  Pixels Painted() {
    painter.Begin({side, side}, Color::Hex(0x000000));
    painter.Paint(list);
    return painter.Read();
  }
  // The rows of Pixels begin at the top, those of the tests at the bottom: y = 0 reads row 7.
  std::string At(const Pixels& pixels, int x, int y) { return ColorAt(pixels, x, side - 1 - y); }

  // Members are initialized in the order of their declaration, so the window exists before the
  // renderer is added.
  Window& window =
      world.Add<Window>(Window::Options{.width = side, .height = side, .hidden = true});
  GpuRenderer& painter = world.Add<GpuRenderer>();
  DrawList list;
};

TEST_F(PainterTest, PaintsManyTexturesInFewCallsAndInTheirOrder) {
  std::vector<std::unique_ptr<Texture>> textures;
  // The red channel holds the index of the texture, so a pixel tells which texture was painted
  // last.
  for (int i = 0; i < 18; ++i) textures.push_back(Plain(static_cast<std::uint8_t>(i), 0, 255));
  auto put = [&](int texture, int x, int y) {
    Put(textures[static_cast<std::size_t>(texture)].get(), float(x), float(y));
  };
  // All squares go into one draw call, although neighbours never share a texture. Later squares
  // cover earlier ones.
  for (int i = 0; i < 24; ++i) put(i % 5, i % side, 0);
  Pixels pixels = Painted();
  EXPECT_EQ(painter.DrawCalls(), 1);
  for (int x = 0; x < side; ++x) {
    char expected[8];
    // The 24 squares cover the 8 columns three times, and the last one in column x has the number
    // x + 16. In column 3 that is square 19 with texture 4, hence "0400ff".
    std::snprintf(expected, sizeof(expected), "%02x00ff", (x + 16) % 5);
    EXPECT_EQ(At(pixels, x, 0), expected) << x;
  }

  // Adds 13 more textures to the 5 in use, which makes 18. Texture 7 lands at (7, 1) and texture
  // 17, hex 11, at (1, 3).
  for (int i = 5; i < 18; ++i) put(i, i % side, 1 + i / side);
  pixels = Painted();
  EXPECT_EQ(painter.DrawCalls(), 2) << "no device shows more than 16 textures at once";
  EXPECT_EQ(At(pixels, 7, 1), "0700ff");
  EXPECT_EQ(At(pixels, 1, 3), "1100ff");
}

// Decoding the pixels of a texture takes a while. Several cores can decode at the same time, but
// only if the renderer asks for all textures before it waits for the first.
TEST_F(PainterTest, AsksForAllPixelsBeforeItWaitsForAny) {
  // Both textures share this source, so its log shows the order of calls across them. Fetching and
  // waiting one by one would give "fwfw".
  struct Source : IPixelSource {
    std::string log;
    void Fetch() override { log += 'f'; }
    void BeforeShown() override { log += 'w'; }
  } source;
  Texture first(1, 1, Texture::Filter::Sharp, &source),
      second(1, 1, Texture::Filter::Sharp, &source);
  Put(&first, 0, 0);
  Put(&second, 1, 0);
  Painted();
  EXPECT_TRUE(source.log.starts_with("ffw")) << source.log;
}

TEST_F(PainterTest, MaterialsChangeHowThingsLook) {
  auto red = Plain(255, 0, 0);
  Texture palette(256, 1, Texture::Filter::Sharp);
  std::vector<std::uint8_t> swaps(256 * 4);
  const std::uint8_t green[] = {0, 255, 0, 255};
  // Just the entry 255 is green, and the others stay transparent black. The square turns green
  // only if its full red leads to the far end of the palette.
  std::copy_n(green, 4, swaps.begin() + 255 * 4);
  palette.Write(swaps);

  // The order matters. A case without colors or textures follows one that sets them, so a value
  // left over from the material before would show.
  struct {
    const char* what;
    const char* shader;
    std::map<std::string, float> floats;
    std::map<std::string, Color> colors;
    std::map<std::string, Ref<Texture>> textures;
    const char* expected;
  } cases[] = {
      {"ordinary", "Plain", {}, {}, {}, "ff0000"},
      {"a white flash", "Flash", {}, {}, {}, "ffffff"},
      {"a blue flash", "Flash", {}, {{"_Color", Color(0, 0, 1)}}, {}, "0000ff"},
      {"white again: nothing stays of the material before", "Flash", {}, {}, {}, "ffffff"},
      {"another palette", "PaletteSwap", {}, {}, {{"_SwapTex", &palette}}, "00ff00"},
      {"no palette", "PaletteSwap", {}, {}, {}, "ff0000"},
      {"dissolved", "Dissolve", {{"_Alpha", 0}}, {}, {}, "000000"},
      {"not dissolved yet", "Dissolve", {{"_Alpha", 1}}, {}, {}, "ff0000"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    Material material;
    material.shader = each.shader;
    material.floats = each.floats;
    material.colors = each.colors;
    material.textures = each.textures;
    // The list still refers to the material of the previous round, which is gone by now, so it
    // must be emptied before painting.
    list.Clear();
    Put(red.get(), 0, 0, &material);
    EXPECT_EQ(At(Painted(), 0, 0), each.expected);
  }

  // Blending::Light adds its color to the colors below.
  Material light;
  light.blending = Blending::Light;
  list.Clear();
  Put(red.get(), 0, 0);
  Put(nullptr, 0, 0, &light, Color(0, 1, 0));
  // Red plus green is yellow. Ordinary blending would leave the green alone.
  EXPECT_EQ(At(Painted(), 0, 0), "ffff00");
}

TEST_F(PainterTest, DissolvesPieceByPiece) {
  Texture white(side, side, Texture::Filter::Sharp);
  white.Write(std::vector<std::uint8_t>(side * side * 4, 255));
  Material material;
  material.shader = "Dissolve";
  material.colors["_Color"] = Color(1, 1, 1, 0);
  material.floats["_NoiseScale"] = 0.5f;
  // Added once for all rounds. The list refers to the material, so each new "_Alpha" takes effect
  // at the next painting.
  Put(&white, 0, 0, &material, {}, side);
  // One more than the number of pixels, so that even a full square of 64 passes the first
  // comparison.
  int last = side * side + 1;
  for (float alpha : {1.0f, 0.7f, 0.4f, 0.0f}) {
    material.floats["_Alpha"] = alpha;
    Pixels pixels = Painted();
    int left = 0;
    for (int i = 0; i < side * side; ++i) left += pixels.rgba[static_cast<std::size_t>(i) * 4] > 0;
    EXPECT_LT(left, last) << alpha;
    last = left;
  }
  EXPECT_EQ(last, 0);
}

TEST_F(PainterTest, CutsWhatIsClipped) {
  // Nested clips are intersected: (1, 1) to (5, 5) and (3, 0) to (8, 4) leave (3, 1) to (5, 4),
  // which is 2 pixels wide and 3 high. The square at (7, 7) comes after both are popped and is not
  // cut.
  list.PushClip({{1, 1}, {5, 5}});
  list.PushClip({{3, 0}, {8, 4}});
  Put(nullptr, 0, 0, nullptr, {}, side);
  list.PopClip();
  list.PopClip();
  Put(nullptr, 7, 7);
  Pixels pixels = Painted();
  std::string shown;
  for (int y = side - 1; y >= 0; --y) {
    for (int x = 0; x < side; ++x) shown += At(pixels, x, y) == "ffffff" ? '#' : '.';
    shown += '\n';
  }
  EXPECT_EQ(shown,
            ".......#\n........\n........\n........\n...##...\n...##...\n...##...\n........\n");
}

// Counts how often painting was held up by an atlas that was not loaded yet.
struct WaitCounter : Tracked {
  int waits = 0;
  void Count(const std::string&, double) { ++waits; }
};

// An atlas is loaded when one of its sprites is painted, even if nothing has asked for the atlas
// before. Some time after the last use, its pixels are removed from memory.
TEST_F(PainterTest, AtlasesAreLoadedWhenTheyArePainted) {
  Pixels page{2, 1, {255, 0, 0, 255, 0, 255, 0, 255}};
  WritePng(folder / "atlases" / "two_0.png", page);
  Write("atlases/two", R"({"pages": ["two_0.png"], "sprites": {
      "red": {"page": 0, "rect": [0, 0, 1, 1], "pivot": [0, 0], "pixelsPerUnit": 1},
      "green": {"page": 0, "rect": [1, 0, 1, 1], "pivot": [0, 0], "pixelsPerUnit": 1}}})");
  Atlases atlases(world, folder / "atlases");
  EXPECT_EQ(atlases.Find("blue"), nullptr);
  auto* green = dynamic_cast<Sprite*>(atlases.Find("green"));
  ASSERT_TRUE(green);
  PaintSprite(list, green, SpriteFit::Simple, {{0, 0}, {8, 8}}, {}, {});
  // The sum covers all textures of the program, so the test looks at the growth since this point.
  // The page of two pixels takes 8 bytes.
  std::size_t before = Texture::MemoryOfAll();
  auto taken = [before] { return Texture::MemoryOfAll() - before; };
  WaitCounter counter;
  Atlases::PaintingWaited.Add(&counter, &WaitCounter::Count);

  // The second round shows that an atlas can be loaded again after its pixels were removed. In
  // each round the first painting waits and the second finds the pixels in place.
  for (int round = 0; round < 2; ++round) {
    EXPECT_EQ(At(Painted(), 4, 4), "00ff00");
    EXPECT_EQ(At(Painted(), 4, 4), "00ff00");
    EXPECT_EQ(counter.waits, round + 1);
    world.Run(Atlases::lingering - 1);
    EXPECT_EQ(taken(), 8u);
    world.Run(2);
    EXPECT_EQ(taken(), 0u);
  }

  auto pixels = atlases.Acquire(*green);
  // Both sprites lie in the same atlas, so they share one resource.
  EXPECT_EQ(atlases.Acquire(*atlases.Find("red")), pixels);
  pixels->Finish();
  EXPECT_TRUE(pixels->IsReady());
  EXPECT_EQ(At(Painted(), 4, 4), "00ff00");
  EXPECT_EQ(counter.waits, 2) << "Acquire had loaded the atlas before";
  world.Run(Atlases::lingering + 1);
  // Time alone does not remove the pixels as long as somebody holds the resource. Once it is
  // released, they go at once, since the last painting is long past.
  EXPECT_EQ(taken(), 8u);
  pixels.reset();
  EXPECT_EQ(taken(), 0u);
}

TEST_F(PainterTest, ASeriesLoadsAllItsAtlases) {
  for (const std::string name : {"first", "second", "other"}) {
    WritePng(folder / "atlases" / (name + "_0.png"), {1, 1, {255, 0, 0, 255}});
    // A key that ends in a slash stands for all sprites below it. "hats/" covers the first two
    // atlases and must leave "boots/other" alone.
    const std::string key = (name == "other" ? "boots/" : "hats/") + name;
    Write("atlases/" + name, R"({"pages": [")" + name + R"(_0.png"], "sprites": {")" + key +
                                 R"(": {"page": 0, "rect": [0, 0, 1, 1], "pivot": [0, 0]}}})");
  }
  Atlases atlases(world, folder / "atlases");
  const std::size_t before = Texture::MemoryOfAll();
  const auto pixels = atlases.Acquire(*atlases.Find("hats/"));
  pixels->Finish();
  EXPECT_TRUE(pixels->IsReady());
  // Two atlases of one pixel at 4 bytes each. Loading the third as well would make it 12.
  EXPECT_EQ(Texture::MemoryOfAll() - before, 8u);
}

TEST_F(PainterTest, ScreenshotsSurviveTheirFile) {
  auto green = Plain(0, 255, 0);
  Put(green.get(), 2, 6);
  Pixels shown = Painted();
  WritePng(folder / "shot.png", shown);
  Pixels read = ReadPng(folder / "shot.png");
  EXPECT_EQ(read.width, side);
  EXPECT_EQ(read.rgba, shown.rgba);
  // ColorAt counts rows from the top, so the square at height 6 is in row 1.
  EXPECT_EQ(ColorAt(read, 2, 1), "00ff00");
  EXPECT_THROW(ReadPng(folder / "none.png"), std::runtime_error);
}

}  // namespace engine
