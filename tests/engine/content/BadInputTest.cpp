// Damaged save files and content files (JSON) with typing errors must never crash the game.
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/TempFolder.h"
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

// Has a field of each kind that the tests damage: a list of records, an optional, a 64-bit number,
// an array of fixed size, a map, a color and a vector.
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

// Gives the damaged template a reference, an event and a method to get wrong.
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

TEST(BadInput, NeverCrashesARecord) {
  const std::string sound =
      R"({"Objects":[{"id":"pot\u00e9","amount":3,"locked":false},{"id":"","amount":-1,"locked":true}],)"
      R"("share":0.25,"time":638400000000000000,"seeds":[1,2,3],"byName":{"a":{"amount":7}},)"
      R"("color":"#ff8800","place":[1.5,-2]})";
  int parsed = 0;
  for (int seed = 0; seed < Rounds(5000); ++seed) {
    SCOPED_TRACE(seed);
    // The seed alone decides the damage, so a failure can be repeated from the number in the
    // trace.
    SeededRandom random(seed);
    Record record;
    // Being refused is a good result for a damaged text. The rest of the loop is for texts that
    // could still be read.
    if (!FromJson(Mutate(sound, random), record)) continue;
    ++parsed;
    // Some damaged texts can still be read as a record. Writing this record and reading it again
    // must then change nothing.
    std::string text = ToJson(record);
    Record again;
    ASSERT_TRUE(FromJson(text, again));
    ASSERT_EQ(ToJson(again), text);
  }
  // If hardly any text could be read, the comparison above would test next to nothing.
  EXPECT_GT(parsed, Rounds(50));
}

TEST(BadInput, IsReportedInContent) {
  const std::string files[] = {
      R"({"$class": "Thing", "record": {"share": 1, "color": "#ffffff", "Objects": [{}]}, "other": "it"})",
      R"({"layer": 3, "position": [1, 2], "components": {"Part": {"next": "Child:Part",
          "happened": [{"on": "Child", "call": "Happen", "value": 3}]}},
          "children": [{"name": "Child", "from": "base", "components": {"Part": {}, "Part#2": {}}}]})"};
  TempFolder memory;
  const std::filesystem::path& folder = memory.path;
  std::ofstream(folder / "base.json") << R"({"components": {"Part": {"next": "."}}})";
  TestWorld world;
  int complaints = 0;
  for (int seed = 0; seed < Rounds(300); ++seed) {
    SCOPED_TRACE(seed);
    SeededRandom random(seed);
    // Even seeds damage the asset, odd seeds the template. The temporary stream closes the file at
    // the end of the statement, before Assets reads it.
    std::ofstream(folder / "it.json") << Mutate(files[seed % 2], random);
    auto& assets = world.Add<Assets>(std::vector{folder});
    // Counts rounds with at least one error, not the errors themselves.
    complaints += !assets.CheckAll().empty();
    world.RemoveLast();
  }
  // Some damage leaves the content valid, so about half of the rounds is enough.
  EXPECT_GT(complaints, Rounds(150));
}

TEST(BadInput, LeavesTheKeyValueStoreUsable) {
  TempFolder folder;
  {
    // The block closes the store before its file is read below. The deleted keys leave gaps among
    // the 300 that remain.
    KeyValueStore store(folder.path / "sound");
    for (int i = 0; i < 400; ++i) store.SetString("key " + std::to_string(i), std::string(50, 'v'));
    store.Flush();
    for (int i = 0; i < 100; ++i) store.Delete("key " + std::to_string(i));
  }
  const std::string sound = ReadFile(folder.path / "sound").value();
  constexpr int pageSize = 4096;
  int kept = 0;
  for (int seed = 0; seed < Rounds(40); ++seed) {
    SCOPED_TRACE(seed);
    SeededRandom random(seed);
    std::string text = sound;
    // A quarter of the rounds damages the file anywhere, the others a single byte in the first 12
    // of a page after the first one.
    if (seed % 4 == 0) {
      text = Mutate(text, random);
    } else {
      // Damage the header of a database page: the database may notice that only when something is
      // stored.
      int page = 1 + random.Next(static_cast<int>(sound.size()) / pageSize - 1);
      // The number for the XOR is at least 1, so the byte does change.
      text[static_cast<std::size_t>(page * pageSize + random.Next(12))] ^=
          static_cast<char>(1 + random.Next(255));
    }
    std::filesystem::path path = folder.path / "damaged";
    WriteFile(path, text);
    {
      KeyValueStore store(path);
      // Must be asked before the new values are stored. It counts the files whose old content
      // could still be read.
      kept += store.Has("key 399");
      store.SetInt("gold", seed);
      // The value is longer than a page of 4096 bytes, so storing it takes up more than one page.
      store.SetString("key 150", std::string(5000, 'n'));
    }
    // Opening the file again proves that the values reached the disk. The fallback -1 differs from
    // every seed.
    KeyValueStore store(path);
    EXPECT_EQ(store.GetInt("gold", -1), seed);
    EXPECT_EQ(store.GetString("key 150").size(), 5000u);
  }
  // A store that threw away each damaged file would pass the checks above, but not this one.
  EXPECT_GT(kept, Rounds(2));
}

}  // namespace badinput
}  // namespace engine
