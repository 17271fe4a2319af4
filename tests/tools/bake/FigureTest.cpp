/*
 * Checks how rows of a table become sprites and clips: the lists of frames, and the recipes for
 * figures, icons and effects. The fixture paints tiny pictures into a folder of its own, and Bake
 * hands a recipe one row, the shared settings and the sources that lead to this folder. The tests
 * then examine the returned sprites and clips directly, without writing an atlas. Enlarging
 * softens edges, so many sizes, pivots and colors are compared with a tolerance.
 */
#include "tools/bake/Frames.h"
#include "tools/bake/effects/Effect.h"
#include "tools/bake/figures/Figure.h"
#include "tools/bake/icons/Icon.h"

namespace bake {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

TEST(Frames, ListsAndRanges) {
  EXPECT_THAT(ExpandFrames("wolf"), testing::ElementsAre("wolf"));
  // The range counts numbers, not letters, so 9 is followed by 10 without padding. The blank after
  // the comma isn't part of the name.
  EXPECT_THAT(ExpandFrames("a/b{9-11}.png, c"),
              testing::ElementsAre("a/b9.png", "a/b10.png", "a/b11.png", "c"));
  // Fails for lists without a name, a brace that isn't closed, a single number, a letter in place
  // of a number and a range that runs backwards.
  for (const char* wrong : {"", " , ", "a{1-4", "a{1}", "a{x-2}", "a{4-2}"})
    EXPECT_THROW(ExpandFrames(wrong), std::runtime_error) << wrong;
}

// Gives each test a library (a folder of pictures from another project) with a few tiny pictures.
class FigureTest : public testing::Test {
 protected:
  // The folder is emptied first, since a run that was aborted never reached the destructor. The
  // picture "man-wide" has another size, which the test of the alignment needs.
  FigureTest() {
    fs::remove_all(root);
    Paint("man", 20, 20);
    Paint("man-wide", 40, 30);
    Paint("man-hit", 20, 20);
  }
  ~FigureTest() override { fs::remove_all(root); }

  // Paints a red figure of 4 × 10 pixels in the middle of a picture. The belt has the color that
  // the bake tool replaces by the color of the figure's team. A shadow lies beside the feet.
  void Paint(const std::string& name, int width, int height) {
    Picture picture(width, height);
    // For "man" (20 × 20) the figure covers columns 8 to 11 and rows 5 to 14, with the belt in row
    // 10. For "man-wide" (40 × 30) it covers columns 18 to 21 and rows 10 to 19. In both, the feet
    // end 5 pixels below the middle of the picture.
    int left = width / 2 - 2, top = height / 2 - 5;
    for (int y = 0; y < 10; ++y)
      for (int x = 0; x < 4; ++x)
        picture.At(left + x, top + y) = Color(y == 5 ? "#f49ac1" : "#c00000");
    for (int x = 4; x < 8; ++x) picture.At(left + x, top + 9) = {0, 0, 0, 0.5f};
    Save(picture, root / "images/units/people" / (name + ".png"));
  }

  // The row is always named "man", hence keys such as "figures/man/idle_1". The same folder serves
  // as the library and as the place of files without a library, such as "icon.png".
  Baked Bake(Recipe recipe, const std::string& data, const std::string& shared = "{}") const {
    Json row = Json::parse(data), common = Json::parse(shared);
    Libraries libraries = {{"wesnoth", {root, "the-package"}}};
    Sources sources(libraries, root);
    return recipe({"man", row, common}, sources);
  }
  // The text of "more" follows a comma, so it must hold at least one member and no outer braces.
  // The foot at (10, 15) is the middle of the figure's lower edge in the picture "man".
  Baked BakeMan(const std::string& more) const {
    return Bake(BakeFigure,
                R"({"folder": "people", "team": "#0000ff", "foot": [10, 15], "move": "plain", )" +
                    more + "}",
                moves);
  }
  // The result points into "baked", which must therefore outlive it: don't pass a temporary. A
  // missing key throws, so the test fails with the name of the sprite.
  static const Sprite& Find(const Baked& baked, const std::string& key) {
    auto found = std::ranges::find(baked.sprites, key, &Sprite::key);
    if (found == baked.sprites.end()) throw std::runtime_error("no sprite " + key);
    return *found;
  }

  // BakeMan chooses "plain", which is empty, so whatever the clips get from here stands under
  // "any". Each entry serves a check: the second pose of "run" is raised, "attack" lunges, and
  // "death" borrows the frames of "hit" and turns them.
  static constexpr const char* moves = R"({"moves": {"plain": {}, "any": {
      "idle": {"seconds": 1}, "run": {"seconds": 1, "poses": [{}, {"up": 2}], "steps": [1]},
      "jump": {"seconds": 1}, "apex": {"seconds": 1}, "fall": {"seconds": 1},
      "land": {"seconds": 1}, "hit": {"seconds": 1}, "attack": {"seconds": 0.5, "lunge": 4},
      "death": {"seconds": 1, "lies": true, "frames": "hit", "poses": [{"turn": -90}]}}}})";
  // Only the test's name goes into the path, not its suite. Two tests of the same name below
  // "bake_test" would delete each other's pictures.
  fs::path root = fs::path(BUILD_FOLDER) / "bake_test" /
                  testing::UnitTest::GetInstance()->current_test_info()->name();
};

TEST_F(FigureTest, StandsOnItsFootInEveryPicture) {
  Baked baked = BakeMan(R"("clips": {"idle": {"frames": "man"}, "hit": {"frames": "man-hit"},
                                     "attack": {"frames": "man, man-wide", "hit": 1}})");
  std::vector<std::string> names;
  for (const Clip& clip : baked.clips) names.push_back(clip.key);
  // The row has frames for three clips only, yet all nine are made. The order matters, because the
  // checks below pick clips by their index: 1 is "run", 2 is "jump" and 6 is "attack".
  EXPECT_THAT(names,
              testing::ElementsAre("figures/man/idle", "figures/man/run", "figures/man/jump",
                                   "figures/man/apex", "figures/man/fall", "figures/man/land",
                                   "figures/man/attack", "figures/man/hit", "figures/man/death"));

  // The bake tool enlarges each pixel to 4 × 4 pixels and softens the edges. It leaves the shadow
  // out.
  const Sprite& idle = Find(baked, "figures/man/idle_1");
  EXPECT_NEAR(idle.picture.Width(), 16, 6);
  EXPECT_NEAR(idle.pivotX, idle.picture.Width() / 2.f, 0.5);
  EXPECT_NEAR(idle.pivotY, 0, 3);
  // The pivot is measured from the lower edge, but rows count from the top. Four of the figure's
  // rows lie below the belt, so after enlarging, the belt is 16 to 20 pixels above the foot, with
  // its middle at 18.
  const Pixel& belt =
      idle.picture.At(idle.picture.Width() / 2, idle.picture.Height() - int(idle.pivotY) - 18);
  EXPECT_GT(belt.b, 0.8f);
  EXPECT_LT(belt.r, 0.3f);

  const Sprite& raised = Find(baked, "figures/man/run_2");
  // The pose is raised by 2 pixels, which become 8. The sprite's lower edge rises with the figure
  // while the foot's point stays, so the pivot sinks by 8 relative to that edge.
  EXPECT_NEAR(raised.pivotY, idle.pivotY - 2 * 4, 0.01);
  // Pictures of different sizes are aligned at their middle. The second picture of the attack has
  // the hit, for which the figure lunges forward.
  const Sprite& strike = Find(baked, "figures/man/attack_2");
  // The lunge of 4 pixels becomes 16. Moving the figure to the right puts the pivot that much
  // further to the left within the sprite.
  EXPECT_NEAR(strike.pivotX, idle.pivotX - 4 * 4, 3);
  // The dead figure lies on the ground: it was turned by 90°, so it is wider than high.
  const Sprite& dead = Find(baked, "figures/man/death_1");
  // The standing figure measures about 16 × 40 pixels, the lying one about 40 × 16, so the width
  // exceeds twice the height even with softened edges.
  EXPECT_GT(dead.picture.Width(), 2 * dead.picture.Height());
  EXPECT_NEAR(dead.pivotY, 2, 3);

  const Clip& attack = baked.clips[6];
  ASSERT_EQ(attack.events.size(), 1u);
  EXPECT_EQ(attack.events[0].name, "Hit");
  // Frames count from 0, but the numbers in sprite keys count from 1: frame 1 is the sprite
  // "attack_2".
  EXPECT_EQ(attack.events[0].frame, 1);
  EXPECT_EQ(baked.clips[1].events[0].name, "Step");
  // Frames that look the same share one sprite.
  EXPECT_EQ(baked.clips[2].frames[0].sprite, "figures/man/idle_1");
}

TEST_F(FigureTest, NearFiguresOnlyStandButHaveTwiceTheResolution) {
  const std::string clips = R"("clips": {"idle": {"frames": "man"}, "hit": {"frames": "man-hit"}})";
  const Baked usual = BakeMan(clips), near = BakeMan(R"("near": true, )" + clips);
  ASSERT_EQ(near.clips.size(), 1u);
  const Sprite &far = usual.sprites.at(0), &close = near.sprites.at(0);
  // Pixels per unit and height double together, so the figure keeps its size in the world.
  EXPECT_EQ(close.pixelsPerUnit, 2 * far.pixelsPerUnit);
  EXPECT_NEAR(close.picture.Height(), 2 * far.picture.Height(), 8);
}

TEST_F(FigureTest, ErrorsSayWhatIsWrong) {
  // Each pair holds the rest of a row for BakeMan and a text that the error must contain. Pictures
  // count from 0, so "hit": 1 is wrong for an attack with a single picture.
  const std::pair<std::string, std::string> cases[] = {
      {R"("clips": {"idle": {"frames": "woman"}})", "woman.png (of the package the-package)"},
      {R"("clips": {"idle": {"frames": "man"}, "dance": {"frames": "man"}})", "dance"},
      {R"("clips": {"idle": {"frames": "man"}, "attack": {"frames": "man", "hits": 1}})", "hits"},
      {R"("clips": {"idle": {"frames": "man, man", "seconds": [1, 2, 3]}})", "3 durations"},
      {R"("clips": {"idle": {"frames": "man"}, "attack": {"frames": "man", "hit": 1}})",
       "no picture 1"},
      {R"("wings": 2, "clips": {"idle": {"frames": "man"}})", "wings"},
  };
  for (const auto& [data, told] : cases) {
    try {
      BakeMan(data);
      ADD_FAILURE() << data;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(told));
    }
  }
}

TEST_F(FigureTest, PaintedIconsLoseTheirFrameAndFreeOnesTheirBackground) {
  // Each layer covers part of the one before: a red frame 5 pixels wide, a black background, a
  // green square from 20 to 39, and a black spot from 27 to 32 inside of it.
  Picture painted(60, 60, Color("#ff0000"));
  Draw(painted, Picture(50, 50, Color("#000000")), 5, 5);
  Draw(painted, Picture(20, 20, Color("#00ff00")), 20, 20);
  Draw(painted, Picture(6, 6, Color("#000000")), 27, 27);
  Save(painted, root / "icon.png");

  for (bool free : {false, true}) {
    Baked baked = Bake(BakeIcon, R"({"file": "icon.png"})", free ? R"({"free": true})" : "{}");
    const Picture& icon = baked.sprites.at(0).picture;
    ASSERT_EQ(icon.Width(), 100);
    for (const Pixel& p : icon.Pixels()) ASSERT_LT(p.r, 0.1f) << "the frame is still there";
    EXPECT_NEAR(icon.At(10, 50).a, free ? 0 : 1, 0.01);
    EXPECT_GT(icon.At(40, 40).g, 0.9f);
    // The spot has the same color as the background but is enclosed by green. Removing the
    // background by its color alone would make a hole here.
    EXPECT_NEAR(icon.At(50, 50).a, 1, 0.01) << "black inside of the icon stays";
  }
  const Baked glowing = Bake(BakeIcon, R"({"file": "icon.png", "glow": "#0000ff"})");
  const Picture& icon = glowing.sprites.at(0).picture;
  EXPECT_GT(icon.At(10, 50).b, 0.5f);
  EXPECT_LT(icon.At(40, 40).b, 0.6f * icon.At(40, 40).g) << "the icon keeps its color";
}

TEST_F(FigureTest, AnIconsOutlineCutsItOutOfItsPainting) {
  Save(Picture(80, 80, Color("#ff0000")), root / "painting.png");
  // The outline is measured in the finished icon, which is 100 pixels wide, not in the painting.
  // In the painting's coordinates, its right edge would lie at (80 − 10) · 100 / 60, about 117,
  // and the pixel at 85 would be opaque.
  Baked baked = Bake(BakeIcon,
                     R"({"file": "painting.png", "crop": [10, 10, 60, 60],
                         "outline": "M20 20 80 20 80 80 20 80Z"})",
                     R"({"free": true})");
  const Picture& icon = baked.sprites.at(0).picture;
  EXPECT_NEAR(icon.At(15, 50).a, 0, 0.01);
  EXPECT_NEAR(icon.At(25, 50).a, 1, 0.01);
  EXPECT_NEAR(icon.At(85, 50).a, 0, 0.01);
}

TEST_F(FigureTest, EffectsHaveTheirHeightInUnitsAndFlyToTheRight) {
  // The picture is 40 pixels high and becomes 20 units, so the arrow's 20 pixels are 10 units
  // long. After the turn they reach from the pivot to 10 units on its right, which is why 1 and 9
  // are bright, and −1 and 11 are dark.
  Picture arrow(10, 40);
  Draw(arrow, Picture(2, 20, Color("#ffffff")), 4, 0);
  Save(arrow, root / "arrow1.png");
  Save(arrow, root / "arrow2.png");
  Baked baked = Bake(BakeEffect, R"({"frames": "arrow{1-2}.png", "seconds": 0.1, "height": 20,
                                     "turn": 90, "light": true})");
  ASSERT_EQ(baked.clips.at(0).frames.size(), 2u);
  const Sprite& sprite = baked.sprites.at(0);
  // The drawn arrow fills the upper half of its picture and points up. It is turned by 90°, so the
  // sprite points to the right.
  int middle = int(sprite.pivotY);
  auto at = [&](float units) {
    return sprite.picture.At(int(sprite.pivotX + units * sprite.pixelsPerUnit), middle);
  };
  EXPECT_GT(at(1).r, 0.9f);
  EXPECT_GT(at(9).r, 0.9f);
  EXPECT_LT(at(11).r, 0.1f);
  EXPECT_LT(at(-1).r, 0.1f);
  EXPECT_LT(at(5).a, 0.5f) << "light covers nothing";
}

}  // namespace
}  // namespace bake
