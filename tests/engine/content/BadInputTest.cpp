// Saves can be damaged and content mistyped: nothing of it may bring the game down.
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/device/SettingsStore.h"
#include "tests/TestWorld.h"

namespace engine {
namespace badinput {

struct Inner {
  std::string id;
  int amount = 0;
  bool locked = false;
  static void Describe(Description<Inner>& d) {
    d.Field("id", &Inner::id).Field("amount", &Inner::amount).Field("locked", &Inner::locked);
  }
};

struct Record {
  std::vector<Inner> Objects;
  std::optional<float> share;
  std::int64_t time = 0;
  std::array<int, 3> seeds{};
  std::map<std::string, Inner> byName;
  Color color;
  Vector2 place;
  static void Describe(Description<Record>& d) {
    d.Field("Objects", &Record::Objects)
        .Field("share", &Record::share)
        .Field("time", &Record::time)
        .Field("seeds", &Record::seeds)
        .Field("byName", &Record::byName)
        .Field("color", &Record::color)
        .Field("place", &Record::place);
  }
};

class Thing : public Asset {
 public:
  Record record;
  Ref<Thing> other;
  static void Describe(Description<Thing>& d) {
    d.Field("record", &Thing::record).Field("other", &Thing::other);
  }
};
ENGINE_CLASS(Thing);

class Part : public Component {
 public:
  AuthoredEvent<> happened;
  Ref<Part> next;
  void Happen(int) {}
  static void Describe(Description<Part>& d) {
    d.Field("happened", &Part::happened).Field("next", &Part::next).Method("Happen", &Part::Happen);
  }
};
ENGINE_CLASS(Part);

// Changes, drops, doubles or moves a few bytes.
std::string Mutate(std::string text, SeededRandom& random) {
  static const std::string spice = "{}[]\",:0123456789.-eE+nulltrue\\\x80\xff\n ";
  for (int count = 1 + random.Next(4); count > 0 && !text.empty(); --count) {
    auto at = static_cast<std::size_t>(random.Next(static_cast<int>(text.size())));
    auto length = static_cast<std::size_t>(1 + random.Next(12));
    char other = spice[static_cast<std::size_t>(random.Next(static_cast<int>(spice.size())))];
    switch (random.Next(5)) {
      case 0:
        text[at] = other;
        break;
      case 1:
        text.erase(at, length);
        break;
      case 2:
        text.insert(at, text.substr(at, length));
        break;
      case 3:
        text.insert(at, length, other);
        break;
      default:
        text.resize(at);
    }
  }
  return text;
}

TEST(BadInput, NeverCrashesARecord) {
  const std::string sound =
      R"({"Objects":[{"id":"pot\u00e9","amount":3,"locked":false},{"id":"","amount":-1,"locked":true}],)"
      R"("share":0.25,"time":638400000000000000,"seeds":[1,2,3],"byName":{"a":{"amount":7}},)"
      R"("color":"#ff8800","place":[1.5,-2]})";
  int parsed = 0;
  for (int seed = 0; seed < 100000; ++seed) {
    SCOPED_TRACE(seed);
    SeededRandom random(seed);
    Record record;
    if (!FromJson(Mutate(sound, random), record)) continue;
    ++parsed;
    // What came in can go out, and comes in again the same.
    std::string text = ToJson(record);
    Record again;
    ASSERT_TRUE(FromJson(text, again));
    ASSERT_EQ(ToJson(again), text);
  }
  EXPECT_GT(parsed, 1000);
}

TEST(BadInput, IsToldWhenItIsContent) {
  const std::string files[] = {
      R"({"$class": "Thing", "record": {"share": 1, "color": "#ffffff", "Objects": [{}]}, "other": "it"})",
      R"({"layer": 3, "position": [1, 2], "components": {"Part": {"next": "Child:Part",
          "happened": [{"on": "Child", "call": "Happen", "value": 3}]}},
          "children": [{"name": "Child", "from": "base", "components": {"Part": {}, "Part#2": {}}}]})"};
  auto folder = std::filesystem::path(BUILD_FOLDER) / "test_bad_content";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "base.json") << R"({"components": {"Part": {"next": "."}}})";
  TestWorld world;
  int complaints = 0;
  for (int seed = 0; seed < 3000; ++seed) {
    SCOPED_TRACE(seed);
    SeededRandom random(seed);
    std::ofstream(folder / "it.json") << Mutate(files[seed % 2], random);
    auto& assets = world.Add<Assets>(std::vector{folder});
    complaints += !assets.CheckAll().empty();
    world.RemoveLast();
  }
  EXPECT_GT(complaints, 1500);
}

TEST(BadInput, SettingsStartAnewOrKeepWhatTheyCan) {
  auto folder = std::filesystem::path(BUILD_FOLDER) / "test_bad_settings";
  std::filesystem::remove_all(folder);
  {
    SettingsStore store(folder / "sound");
    for (int i = 0; i < 50; ++i) store.SetString("key " + std::to_string(i), std::string(50, 'v'));
  }
  std::ifstream file(folder / "sound", std::ios::binary);
  std::string sound{std::istreambuf_iterator<char>(file), {}};
  for (int seed = 0; seed < 300; ++seed) {
    SCOPED_TRACE(seed);
    SeededRandom random(seed);
    std::filesystem::path path = folder / "damaged";
    std::filesystem::remove(path);
    std::ofstream(path, std::ios::binary) << Mutate(sound, random);
    {
      SettingsStore store(path);
      store.SetInt("gold", seed);
    }
    EXPECT_EQ(SettingsStore(path).GetInt("gold", -1), seed);
  }
}

}  // namespace badinput
}  // namespace engine
