/*
 * Writes small JSON files into a folder, loads them through Assets, and checks the resulting
 * assets, objects and error messages. The classes at the top exist for these tests; each tells in
 * its Describe function which fields and methods the JSON may use, and ENGINE_CLASS makes it known
 * by name. The Content fixture holds the folder, a world and one Assets, while ErrorOf checks a
 * text with fresh Assets. The last tests need no files: they cover the texts that describe
 * classes, saved records and the names of enums.
 */
#include <filesystem>
#include <fstream>

#include "engine/content/AssetFolder.h"
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/Log.h"
#include "engine/object/RequireComponent.h"
#include "tests/TestWorld.h"

namespace engine {
namespace contenttest {

// Iron is 0 and Mithril 6, as in a plain enum. Content files use the names, and saved records use
// the numbers.
ENGINE_ENUM(Metal, int, Tin = -1, Iron, Gold = 5, Mithril);
enum class Plain { A };
// An enum declared without the macro has no names and must not pass for one that has.
static_assert(!NamedEnum<Plain>);

// The defaults matter: an empty {} in a list stands for value 1 and Iron.
struct Bonus {
  float value = 1;
  Metal metal = Metal::Iron;
  static void Describe(Description<Bonus>& d) {
    d.Field("value", &Bonus::value).Field("metal", &Bonus::metal);
  }
};

// A sword can refer to another sword, which lets two files form a circle.
class Sword : public Asset {
 public:
  int damage = 3;
  std::vector<Bonus> bonuses;
  Ref<Sword> better;
  static void Describe(Description<Sword>& d) {
    d.Field("damage", &Sword::damage)
        .Field("bonuses", &Sword::bonuses)
        .Field("better", &Sword::better);
  }
};
ENGINE_CLASS(Sword);

// Lists all swords of a folder.
class Armoury : public Asset {
 public:
  AssetFolder<Sword> swords;
  static void Describe(Description<Armoury>& d) { d.Field("swords", &Armoury::swords); }
};
ENGINE_CLASS(Armoury);

class Shield : public Asset {
 public:
  static void Describe(Description<Shield>&) {}
};
ENGINE_CLASS(Shield);

// A field of this type can hold any class that implements it. The JSON picks one with "$class",
// here Herb or Spring.
struct ICure : Authored {
  virtual int Heal() const = 0;
};
struct Herb : ICure {
  int strength = 1;
  int Heal() const override { return strength; }
  static void Describe(Description<Herb>& d) { d.Field("strength", &Herb::strength); }
};
ENGINE_CLASS(Herb);

// Is no component itself. A Ref<ILamp> is meant to find a component by the interface it
// implements.
struct ILamp {
  virtual ~ILamp() = default;
};

// history records the calls in order: Shine adds its strength and Dim adds 0, so a test can see
// which calls arrived, and with which values.
class Lamp : public Component, public ILamp {
 public:
  float light = 0;
  std::vector<float> history;
  void Shine(float strength) { history.push_back(strength); }
  void Dim() { history.push_back(0); }
  static void Describe(Description<Lamp>& d) {
    d.Field("light", &Lamp::light).Method("Shine", &Lamp::Shine).Method("Dim", &Lamp::Dim);
  }
};
ENGINE_CLASS(Lamp);

// The JSON must set the field "rope" of this component.
class Bell : public Component {
 public:
  Ref<SceneObject> rope;
  static void Describe(Description<Bell>& d) { d.Needed("rope", &Bell::rope); }
};
ENGINE_CLASS(Bell);
// Adds nothing of its own, to show that Base passes on the needed field and that a BigBell is
// accepted where a Bell is looked for.
class BigBell : public Bell {
 public:
  static void Describe(Description<BigBell>& d) { d.Base<Bell>(); }
};
ENGINE_CLASS(BigBell);

// The JSON must set the field "beam" of this component to an object that has children.
class Carillon : public Component {
 public:
  Ref<SceneObject> beam;
  static void Describe(Description<Carillon>& d) { d.NeededParent("beam", &Carillon::beam); }
};
ENGINE_CLASS(Carillon);

// Needs a Bell on the same object, and a Lamp on the same object or on one of its parents.
class Clapper : public Component {
 public:
  // Both lookups throw std::logic_error if the component is missing. The Bell is looked up first,
  // so its absence is reported first, and the rope stays as it was if the Lamp is missing.
  void Strike() {
    Bell& bell = RequireComponent<Bell>(*this);
    bell.rope = &RequireInParents<Lamp>(*this).Object();
  }
  static void Describe(Description<Clapper>& d) { d.Method("Strike", &Clapper::Strike); }

 protected:
  void Awake() override { Strike(); }
};
ENGINE_CLASS(Clapper);
class SoftClapper : public Clapper {
 public:
  static void Describe(Description<SoftClapper>& d) { d.Base<Clapper>(); }
};
ENGINE_CLASS(SoftClapper);

// Has one field of each kind that refers to something else: a component by interface, an object,
// an asset, a record of a chosen class, a template and a list of calls.
class Lever : public Component {
 public:
  AuthoredEvent<float> pulled;
  Ref<ILamp> lamp;
  Ref<SceneObject> gate;
  Ref<Sword> key;
  std::shared_ptr<const ICure> cure;
  TemplateOf<Lamp> spark;
  static void Describe(Description<Lever>& d) {
    d.Field("pulled", &Lever::pulled)
        .Field("lamp", &Lever::lamp)
        .Field("gate", &Lever::gate)
        .Field("key", &Lever::key)
        .Field("cure", &Lever::cure)
        .Field("spark", &Lever::spark);
  }
};
ENGINE_CLASS(Lever);

// Differs from Herb in its class and its fixed result of 100, so a test can tell when the class
// was replaced and not just a member.
struct Spring : ICure {
  int Heal() const override { return 100; }
  static void Describe(Description<Spring>&) {}
};
ENGINE_CLASS(Spring);

class Forge : public Component {
 public:
  Bonus bonus;
  std::vector<Bonus> bonuses;
  std::shared_ptr<const ICure> cure;
  static void Describe(Description<Forge>& d) {
    d.Field("bonus", &Forge::bonus).Field("bonuses", &Forge::bonuses).Field("cure", &Forge::cure);
  }
};
ENGINE_CLASS(Forge);

// Only the text is needed. The letters have a default and may be left out.
struct Inscription {
  std::string text;
  Metal letters = Metal::Gold;
  static void Describe(Description<Inscription>& d) {
    d.Needed("text", &Inscription::text).Field("letters", &Inscription::letters);
  }
};
class Sign : public Component {
 public:
  Inscription says;
  static void Describe(Description<Sign>& d) { d.Needed("says", &Sign::says); }
};
ENGINE_CLASS(Sign);

// Like a sprite, a Painting has no content file of its own. Its source, Paintings, creates it from
// its key alone, and loads its pixels only while an object needs them. inMemory counts the copies
// of each painting's pixels that are in memory.
class Painting : public Asset {};
struct Paintings : AssetSource {
  // Counts itself in and out through a reference into inMemory. A std::map keeps such references
  // valid when other keys are added.
  struct Pixels : Resource {
    explicit Pixels(int& ownCount) : count(ownCount) { ++count; }
    ~Pixels() override { --count; }
    bool IsReady() const override { return true; }
    void Finish() override {}
    int& count;
  };
  // Accepts any key and creates the painting on first use. The address stays valid, since std::map
  // doesn't move its elements.
  Asset* Find(const std::string& key) override {
    paintings[key].key = key;
    return &paintings[key];
  }
  std::shared_ptr<Resource> Acquire(Asset& asset) override {
    // The weak pointer lets objects share one copy without keeping it alive. Once the last user
    // lets go, lock() gives null and the pixels are made anew.
    auto pixels = loaded[&asset].lock();
    if (!pixels) loaded[&asset] = pixels = std::make_shared<Pixels>(inMemory[asset.key]);
    return pixels;
  }
  std::map<std::string, Painting> paintings;
  std::map<Asset*, std::weak_ptr<Pixels>> loaded;
  std::map<std::string, int> inMemory;
};
// Reaches paintings in four ways: directly, through a template that is loaded along with it,
// through a deferred template, and through an asset that lists paintings.
class Gallery : public Component {
 public:
  Ref<Painting> painting;
  Ref<Template> next;
  Ref<Template> planned;
  Ref<Asset> catalogue;
  static void Describe(Description<Gallery>& d) {
    d.Field("painting", &Gallery::painting)
        .Field("next", &Gallery::next)
        .Deferred("planned", &Gallery::planned)
        .Field("catalogue", &Gallery::catalogue);
  }
};
ENGINE_CLASS(Gallery);
class Catalogue : public Asset {
 public:
  std::vector<Ref<Painting>> paintings;
  static void Describe(Description<Catalogue>& d) { d.Field("paintings", &Catalogue::paintings); }
};
ENGINE_CLASS(Catalogue);

// A record whose format has changed: before version 2, its ids had no prefix "gem_".
struct Gem {
  std::string id;
  // A record without a version counts as version 1, the old format.
  int version = 1;
  // Writing gives the current version, whatever was read. The member holds the version that was
  // read, for BringUpToDate.
  int WrittenVersion() const { return 2; }
  void SetVersion(int read) { version = read; }
  // Has to run after all fields are read, because it needs both id and version, and the JSON may
  // hold them in either order.
  void BringUpToDate() {
    if (version < 2) id = "gem_" + id;
  }
  static void Describe(Description<Gem>& d) {
    d.Field("id", &Gem::id)
        .Property("version", &Gem::WrittenVersion, &Gem::SetVersion)
        .AfterReading(&Gem::BringUpToDate);
  }
};

// Gives each test a folder of its own for content files.
class Content : public ::testing::Test {
 protected:
  Content() {
    folder = std::filesystem::path(BUILD_FOLDER) / "test_content" /
             ::testing::UnitTest::GetInstance()->current_test_info()->name();
    // Removes files left by an earlier run, which would otherwise be checked too. The folder
    // doesn't exist again until Write creates it.
    std::filesystem::remove_all(folder);
    assets = &world.Add<Assets>(std::vector{folder});
  }
  // The key may contain folders, as in "swords/short". The temporary stream closes the file before
  // Write returns.
  void Write(const std::string& key, const std::string& text) {
    auto path = folder / (key + ".json");
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
  }
  // Writes the text to it.json, checks all content files, and returns the first error or "none".
  // The file art/sounds.json is input for the tool that bakes art, not content of the game, so the
  // check has to skip it.
  std::string ErrorOf(const std::string& text) {
    Write("art/sounds", R"({"recipe": "sound"})");
    Write("it", text);
    TestWorldPause pause(*this);
    auto errors = pause.assets.CheckAll();
    return errors.empty() ? "none" : errors.front();
  }

  // Makes separate Assets on the same world and folder for one check. It has loaded nothing yet,
  // so it reads the it.json that was just written and not one from an earlier call.
  struct TestWorldPause {
    explicit TestWorldPause(Content& test) : assets(test.world, {test.folder}) {}
    Assets assets;
  };

  std::filesystem::path folder;
  TestWorld world;
  Assets* assets;
};

TEST_F(Content, AssetsMayReferToEachOtherInCircles) {
  Write("swords/short", R"({"$class": "Sword", "better": "swords/long",
                            "bonuses": [{"value": 0.5, "metal": "Mithril"}, {}]})");
  Write("swords/long", R"({"$class": "Sword", "damage": 9, "better": "swords/short"})");
  // Loading the short sword also loads the long one, which refers back to it. The circle must end
  // at the same asset, not at a second copy.
  Ref<Sword> sword = assets->Get<Sword>("swords/short");
  ASSERT_TRUE(sword);
  EXPECT_EQ(sword->better->damage, 9);
  EXPECT_TRUE(sword->better->better == sword);
  EXPECT_EQ(sword->bonuses[0].metal, Metal::Mithril);
  // The second bonus is written as {}, so it has the default value.
  EXPECT_EQ(sword->bonuses[1].value, 1);
  EXPECT_EQ(assets->GetAll<Sword>("swords").size(), 2u);
  Sword copy = *sword;  // the running game may change a copy of the asset
  copy.damage = 1;
  EXPECT_EQ(sword->damage, 3);
  // References compare identity, not content: a copy is a different sword.
  EXPECT_FALSE(Ref<Sword>(&copy) == sword);
  // The key exists but holds a Sword, so asking for a Shield gives an empty reference.
  EXPECT_FALSE(assets->Get<Shield>("swords/short"));
}

TEST_F(Content, AFolderFieldHoldsAllAssetsInThere) {
  EXPECT_EQ(ErrorOf(R"({"$class": "Armoury", "swords": "armz"})"),
            "it.json: swords: expected a folder with such assets, found \"armz\"");
  // The armoury lies in the folder that it lists, and must not take itself for a sword.
  Write("arms/all", R"({"$class": "Armoury", "swords": "arms"})");
  Write("arms/old/short", R"({"$class": "Sword"})");
  Write("arms/long", R"({"$class": "Sword", "better": "arms/old/short"})");
  // These files are no swords, so the armoury must not load them. If it did, the errors in these
  // files would be logged.
  Write("arms/shield", R"({"$class": "Shield", "nonsense": 1})");
  Write("arms/rack", R"({"components": {"Nonsense": {}}})");
  struct Listener : Tracked {
    std::string heard;
    void Hear(LogKind, std::string_view message) { heard += message; }
  } listener;
  // Added before the armoury is loaded, so that an error logged while loading would be heard.
  LogWritten.Add(&listener, &Listener::Hear);
  Ref<Armoury> armoury = assets->Get<Armoury>("arms/all");
  // The sword in the subfolder "old" counts too. The order is by key: "arms/long" comes before
  // "arms/old/short".
  ASSERT_EQ(armoury->swords.size(), 2u);
  EXPECT_TRUE(armoury->swords[0]->better == armoury->swords[1]);
  EXPECT_EQ(listener.heard, "");
}

TEST_F(Content, TemplatesInheritChangeAndWire) {
  Write("lamp", R"({"layer": 7, "components": {"Lamp": {"light": 2}},
                    "children": [{"name": "Flame", "position": [0, 5]}]})");
  Write("room", R"({
    "components": {"Lever": {
      "lamp": "Left", "gate": "./Left/Flame", "spark": "lamp",
      "cure": {"$class": "Herb", "strength": 4},
      "pulled": [{"on": "Left:Lamp", "call": "Shine"}, {"on": "Left", "call": "Shine", "value": 7},
                 {"on": "Left", "call": "Dim"}, {"on": "Left/Flame", "call": "SetActive", "value": false}]}},
    "children": [
      {"name": "Left", "from": "lamp", "position": [10, 0], "components": {"Lamp": {"light": 3}},
       "children": [{"name": "Flame", "scale": 2}]},
      {"name": "Right", "from": "lamp", "components": {"Lamp": null},
       "children": [{"name": "Moth"}, {"name": "Moth"}]}]})");
  // The flame is at {100 + 10 + 0, 0 + 5}: the place of the room, the place of Left, and the
  // flame's own place, which it inherits from lamp.json while its scale is overridden.
  SceneObject& room = assets->Get<Template>("room")->CreateAt({100, 0});
  SceneObject& left = *room.Find("Left");
  auto& lamp = *left.Get<Lamp>();
  auto& lever = *room.Get<Lever>();
  EXPECT_EQ(room.name, "room");
  EXPECT_EQ(left.Layer(), 7);
  EXPECT_EQ(lamp.light, 3);
  // A component set to null is removed from what the template inherits.
  EXPECT_EQ(room.Find("Right")->Get<Lamp>(), nullptr);
  // Children are matched with inherited ones by name. Nothing in lamp.json is called Moth, so both
  // moths are added, even though they share a name.
  EXPECT_EQ(room.Find("Right")->Children().size(), 3u);  // a flame and both moths
  EXPECT_EQ(left.Find("Flame")->Position(), (Vector2{110, 5}));
  EXPECT_EQ(left.Find("Flame")->Scale(), (Vector2{2, 2}));
  EXPECT_TRUE(lever.lamp == Ref<ILamp>(&lamp));
  EXPECT_EQ(lever.cure->Heal(), 4);
  // Created from lamp.json itself, so it has 2, not the 3 that the room sets for Left.
  EXPECT_EQ(lever.spark.Create().light, 2);
  lever.pulled(5);
  // The first call has no value of its own and passes on the 5 of the event, the second passes its
  // fixed 7, and Dim adds 0. The fourth call switches off the flame, which is the gate.
  EXPECT_EQ(lamp.history, (std::vector<float>{5, 7, 0}));
  EXPECT_FALSE(lever.gate->IsActive());
  left.Destroy();
  world.Frames(1);
  lever.pulled(5);  // nothing happens, since the lamp is destroyed

  assets->CompressUnused();
  assets->CompressUnused();  // waits for the thread that the first call has started
  // Creating from a compressed template must give the same objects as before, inherited and
  // overridden values included.
  SceneObject& another = assets->Get<Template>("room")->Create();
  EXPECT_EQ(another.Find("Left")->Get<Lamp>()->light, 3);
  EXPECT_EQ(another.Find("Left/Flame")->Scale(), (Vector2{2, 2}));
}

TEST_F(Content, AnAttachedCallMayThrow) {
  struct Listener : Tracked {
    std::string heard;
    void Hear(LogKind, std::string_view message) { heard += message; }
  } listener;
  Write("tower", R"({"components": {"Lamp": {}, "Clapper": {}, "Lever": {"pulled": [
      {"on": ".", "call": "Strike"}, {"on": ".", "call": "Shine"}]}}})");
  SceneObject& tower = assets->Get<Template>("tower")->Create();
  const std::vector<float>& shone = tower.Get<Lamp>()->history;
  // The listener is added after the tower is created, so it doesn't hear complaints from Create
  // about the missing Bell.
  LogWritten.Add(&listener, &Listener::Hear);
  // Strike throws because there is no Bell. The exception is logged with the class and the method,
  // and Shine is called all the same.
  tower.Get<Lever>()->pulled(5);
  EXPECT_THAT(listener.heard, testing::StartsWith("Clapper, Strike: "));
  EXPECT_EQ(shone, std::vector{5.0f});
  // CallOrThrow passes the exception on instead and stops there, so Shine gets no 6.
  EXPECT_THROW(tower.Get<Lever>()->pulled.CallOrThrow(6), std::logic_error);
  EXPECT_EQ(shone, std::vector{5.0f});
}

TEST_F(Content, ATemplateChangesSingleMembersOfAField) {
  Write("forge", R"({"components": {"Forge": {
      "bonus": {"value": 5, "metal": "Gold"}, "cure": {"$class": "Herb", "strength": 4},
      "bonuses": [{"value": 2}]}}})");
  Write("hot", R"({"from": "forge", "components": {"Forge": {
      "bonus": {"value": 7}, "cure": {"strength": 6}, "bonuses": [{"metal": "Tin"}]}}})");
  Write("wet", R"({"from": "forge", "components": {"Forge": {"cure": {"$class": "Spring"}}}})");
  // Both derived templates leave out members, which must not count as errors.
  EXPECT_THAT(assets->CheckAll(), testing::IsEmpty());
  auto make = [this](const char* key) -> Forge& {
    return *assets->Get<Template>(key)->Create().Get<Forge>();
  };
  Forge& hot = make("hot");
  EXPECT_EQ(hot.bonus.value, 7);
  // The derived template sets just the value, so the metal stays as inherited.
  EXPECT_EQ(hot.bonus.metal, Metal::Gold);
  // Without a "$class", the inherited Herb stays and gets a new strength. Naming a class, as in
  // "wet", replaces the whole record.
  EXPECT_EQ(hot.cure->Heal(), 6);
  EXPECT_EQ(hot.bonuses[0].value, 1);  // the list replaces the inherited list
  EXPECT_EQ(make("wet").cure->Heal(), 100);
}

// Other templates inherit from the faulty file, contain it or refer to it. Its mistake must still
// be reported only once, as an error of the faulty file.
TEST_F(Content, EachErrorIsReportedOnce) {
  const std::string users[] = {
      R"({"from": "it", "components": {"Lever": {"lamp": "."}}})",
      R"({"children": [{"name": "A", "from": "it"}, {"name": "B", "from": "it"}]})",
      R"({"components": {"Lever": {"spark": "it", "lamp": "It", "gate": "It/Wick",
                                   "pulled": [{"on": "It:Lamp", "call": "Shine"}]},
                         "Bell": {"rope": "It/Wick"}},
          "children": [{"name": "It", "from": "it"}]})"};
  // These files are correct in themselves. They use the Lamp and the Wick of it.json, which some
  // of the faulty versions lack, and that must not count as a mistake of the users.
  for (int i = 0; i < 3; ++i) Write("users/" + std::to_string(i), users[i]);
  for (
      const char* text : {
          R"({"components": {"Lamp": {"ligth": 2}}, "children": [{"name": "Wick"}]})",
          R"({"components": {"Lamp": {}}, "children": [{"name": "Wick", "layer": true}]})",
          R"({"components": {"Lmap": {}}, "children": [{"name": "Wick"}]})",
          R"({"from": "nothing"})",
          R"({"components": {"Lamp": {}}, "children": [{"name": "Wick"})",
          R"({"components": {"Lamp": {}, "Bell": {"rope": "Rope"}}, "children": [{"name": "Wick"}]})",
          R"({"components": {"Lamp": {}, "Bell": {"roep": "."}}, "children": [{"name": "Wick"}]})",
      }) {
    Write("it", text);
    // Fresh Assets for each version, since the file has just been rewritten.
    std::vector<std::string> errors = Assets(world, {folder}).CheckAll();
    ASSERT_EQ(errors.size(), 1u) << text << "\n" << testing::PrintToString(errors);
    EXPECT_THAT(errors[0], testing::StartsWith("it.json: "));
    // Loading only a template that inherits from the faulty one must log the same error.
    for (const char* user : {"users/0", "users/1"}) {
      // Get reports by logging, whereas CheckAll returns its errors, so the text has to be caught
      // on stderr.
      testing::internal::CaptureStderr();
      Assets(world, {folder}).Get<Template>(user);
      EXPECT_EQ(testing::internal::GetCapturedStderr(), "error: " + errors[0] + "\n") << text;
    }
  }
}

TEST_F(Content, APathCanBeginAtAnObjectAbove) {
  // "^Bell/Gate" goes up to the nearest object with a Bell, then down to its child Gate. The
  // button's own file has nothing above it, and "unfinished" lets it pass the check nevertheless.
  Write("button", R"({"unfinished": true, "components": {"Lever": {
      "gate": "^Bell/Gate", "pulled": [{"on": "^Lamp", "call": "Shine"}]}}})");
  // The tower has a BigBell, so a derived class satisfies "^Bell".
  Write("tower", R"({"components": {"BigBell": {"rope": "."}, "Lamp": {}}, "children": [
      {"name": "Gate"}, {"name": "Room", "children": [{"name": "Button", "from": "button"}]}]})");
  SceneObject& tower = assets->Get<Template>("tower")->Create();
  auto check = [&tower](const Lever& lever) {
    lever.pulled(5);
    // The exchange empties the history, so the second check doesn't see the first call.
    EXPECT_EQ(std::exchange(tower.Get<Lamp>()->history, {}), std::vector<float>{5});
    EXPECT_EQ(lever.gate.Get(), tower.Find("Gate"));
  };
  check(*tower.Find("Room/Button")->Get<Lever>());
  // Paths that begin with "^" must also work if the button is created later than the tower around
  // it.
  check(*assets->Get<Template>("button")->Create(tower.Find("Room")).Get<Lever>());
  EXPECT_THAT(assets->CheckAll(), testing::IsEmpty());
}

TEST_F(Content, ErrorsNameFilePlaceAndWhatWasExpected) {
  Write("sword", R"({"$class": "Sword"})");
  Write("shield", R"({"$class": "Shield"})");
  Write("lever", R"({"components": {"Lever": {}}, "children": [{"name": "Handle"}]})");
  // Each case lists pieces that the message must contain, usually the file, the place and what was
  // expected, so the rest of the wording is free to change. For example, 3000000000 is a whole
  // number but exceeds 2147483647, the largest 32-bit int, and has to be refused for that reason.
  struct {
    const char* text;
    std::vector<const char*> parts;
  } cases[] = {
      {R"({"$class": "Swrod"})", {"it.json", "$class", "Swrod"}},
      {R"({"$class": "Sword", "dmg": 1})", {"it.json", "dmg", "damage, bonuses, better"}},
      {R"({"$class": "Sword", "damage": 2.7})", {"it.json: damage", "whole number", "2.7"}},
      {R"({"$class": "Sword", "damage": 3000000000})", {"damage", "fits", "3000000000"}},
      {R"({"$class": "Sword", "damage": 1, "damage": 2})", {"it.json", "damage", "twice"}},
      {R"({"$class": "Sword", "bonuses": [{}, {"metal": "Lead"}]})",
       {"it.json: bonuses[1].metal", "Tin, Iron, Gold, Mithril", "Lead"}},
      {R"({"$class": "Sword", "better": "nothing"})", {"it.json: better", "Sword", "nothing.json"}},
      {R"({"$class": "Sword", "better": "shield"})", {"it.json: better", "Sword", "Shield"}},
      {"{\n\"a\": \n", {"it.json", "line"}},
      {"[1]", {"it.json", "no object"}},
      {R"({"componets": {}})", {"it.json: componets", "components"}},
      {R"({"components": {"Lmap": {}}})", {"it.json: components.Lmap", "Lmap"}},
      {R"({"components": {"Lever": {"lamp": "Nowhere"}}})", {"components.Lever.lamp", "path"}},
      {R"({"components": {"Lever": {"lamp": "."}}})", {"components.Lever.lamp", "ILamp"}},
      {R"({"components": {"Lever": {"spark": "it"}}})", {"components.Lever.spark", "Lamp"}},
      {R"({"components": {"Lever": {"spark": "sword"}}})",
       {"components.Lever.spark", "template with a Lamp"}},
      {R"({"components": {"Lever": {"cure": {"$class": "Sword"}}}})", {"Lever.cure", "ICure"}},
      {R"({"components": {"Lever": {"pulled": [{"on": ".", "call": "Fly"}]}}})",
       {"pulled[0]", "Fly"}},
      {R"({"components": {"Lever": {"pulled": [{"on": ".", "call": "SetActive"}]}}})",
       {"pulled[0]", "(bool)", "(float)"}},
      {R"({"components": {"Lever": {"gate": "^Bell"}}})", {"Lever.gate", "above", "Bell"}},
      {R"({"unfinished": true, "components": {"Lever": {"gate": "^Bel"}}})", {"Lever.gate", "Bel"}},
      {R"({"children": [{"from": "it"}]})", {"it.json", "itself"}},
      {R"({"components": true})", {"it.json: components", "object with members", "true"}},
      {R"({"from": "lever", "components": 5})", {"it.json: components", "5"}},
      {R"({"from": "lever", "components": {"Lever": 5}})", {"it.json: components.Lever", "5"}},
      {R"({"from": "lever", "children": true})", {"it.json: children", "a list", "true"}},
      {R"({"from": "lever", "children": [{"name": "A", "children": [
           {"name": "B", "components": {"Lamp": {"light": "dim"}}}]}]})",
       {"it.json: A/B: components.Lamp.light", "a number", "dim"}},
      {R"({"children": [{"name": "A", "children": [5]}]})", {"it.json: A: children[0]", "5"}},
  };
  for (const auto& [text, parts] : cases) {
    std::string error = ErrorOf(text);
    for (const char* part : parts) EXPECT_THAT(error, ::testing::HasSubstr(part)) << text;
  }
  // A correct file must give no error, which also shows that sword.json itself has none.
  EXPECT_EQ(ErrorOf(R"({"$class": "Sword", "better": "sword"})"), "none");
}

TEST_F(Content, RequiredComponentsMustBeThere) {
  Write("art/sounds", R"({"recipe": "sound"})");
  // The clapper alone lacks both components. Being unfinished, its file adds no errors of its own
  // to the counts below.
  Write("parts/clapper", R"({"unfinished": true, "components": {"SoftClapper": {}}})");
  constexpr const char* noBell = "SoftClapper: there is no Bell beside it";
  constexpr const char* noLamp = "SoftClapper: there is no Lamp here or above";
  // A Bell has to be on the same object, so one on the parent doesn't help, while a Lamp may be
  // above. If a class name is unknown, that is the one error: the component behind the misspelt
  // name may be the missing one.
  struct {
    const char* text;
    std::vector<const char*> missing;
  } cases[] = {
      {R"({"components": {"SoftClapper": {}}})", {noBell, noLamp}},
      {R"({"from": "parts/clapper", "components": {"Lamp": {}}})", {noBell}},
      {R"({"components": {"Bell": {"rope": "."}}, "children": [
           {"name": "A", "from": "parts/clapper", "components": {"Lamp": {}}}]})",
       {noBell}},
      {R"({"components": {"Lamp": {}}, "children": [
           {"name": "A", "from": "parts/clapper", "components": {"BigBell": {"rope": "."}}}]})",
       {}},
      {R"({"components": {"Lamp": {}, "SoftClapper": {}, "Bel": {}}})", {"no component class"}},
      {R"({"components": {"Lmap": {}}, "children": [{"name": "A", "from": "parts/clapper"}]})",
       {"no component class"}},
      {R"({"components": {"Lmap": {}}, "children": [
           {"name": "A", "components": {"Bell": {"rope": "^Lamp"}}}]})",
       {"no component class"}},
  };
  for (const auto& [text, missing] : cases) {
    Write("it", text);
    const auto errors = Assets(world, {folder}).CheckAll();
    // Has to stop the test on a mismatch, because the loop below uses the same index for both
    // lists.
    ASSERT_EQ(errors.size(), missing.size()) << text << testing::PrintToString(errors);
    for (std::size_t i = 0; i < errors.size(); ++i) {
      EXPECT_THAT(errors[i], testing::HasSubstr(missing[i])) << text;
    }
  }
}

// Objects that code creates without a template can't be checked beforehand. Their missing
// components are reported when a component looks for them.
TEST_F(Content, AMissingComponentIsLoggedInARunningGame) {
  testing::internal::CaptureStderr();
  SceneObject& hook = world.scene.Create("Hook");
  hook.Add<Clapper>();
  // GetRequired throws to its caller and logs nothing, so the captured text holds just the
  // complaint from Awake.
  EXPECT_THROW(hook.GetRequired<Bell>(), std::logic_error);
  world.Frames(1);
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "error: Clapper of \"Hook\", Awake: Clapper of \"Hook\": there is no Bell beside it\n");
  hook.Add<Lamp>();
  hook.Add<Bell>();
  // With both components there, the same call succeeds. The Lamp is on the hook itself, so the
  // rope becomes the hook.
  hook.Get<Clapper>()->Strike();
  EXPECT_EQ(hook.GetRequired<Bell>().rope, &hook);
}

TEST_F(Content, NeededFieldsMustBeSetExceptInUnfinishedTemplates) {
  Write("bells/plain", R"({"components": {"Bell": {}}})");
  Write("bells/base", R"({"unfinished": true, "components": {"BigBell": {}}})");
  Write("bells/good", R"({"from": "bells/base", "components": {"BigBell": {"rope": "."}}})");
  // Inherits from an unfinished template but isn't marked itself, so the empty field is an error
  // here.
  Write("bells/bad", R"({"from": "bells/base"})");
  EXPECT_THAT(
      assets->CheckAll(),
      testing::ElementsAre(R"(bells/bad.json: components.BigBell: "rope" is needed, and empty)",
                           R"(bells/plain.json: components.Bell: "rope" is needed, and empty)"));
}

// A needed field that holds a record counts as set if the needed fields of that record are set.
TEST_F(Content, ANeededRecordMayNotBeLeftOut) {
  // The whole record is left out, so the error names the field that holds it. In the next case the
  // record is there, and the error names the missing field inside it.
  EXPECT_EQ(ErrorOf(R"({"components": {"Sign": {}}})"),
            R"(it.json: components.Sign: "says" is needed, and empty)");
  EXPECT_EQ(ErrorOf(R"({"components": {"Sign": {"says": {"letters": "Tin"}}}})"),
            R"(it.json: components.Sign.says: "text" is needed, and empty)");
  EXPECT_EQ(ErrorOf(R"({"components": {"Sign": {"says": {"text": "Inn"}}}})"), "none");
}

TEST_F(Content, ANeededParentMayNotBeWithoutChildren) {
  // The text is left open after "children" so that each case can append its list and the closing
  // brace.
  const std::string carillon = R"({"components": {"Carillon": {"beam": "Beam"}}, "children": )";
  EXPECT_EQ(ErrorOf(carillon + R"([{"name": "Beam"}]})"),
            R"(it.json: components.Carillon: "beam" is needed, and empty)");
  EXPECT_EQ(ErrorOf(carillon + R"([{"name": "Beam", "children": [{"name": "Bell"}]}]})"), "none");
}

TEST_F(Content, HandlesReleaseTemplatesThatNothingElseRefersTo) {
  Write("lamp", R"({"components": {"Lamp": {}}})");
  AssetHandle first = assets->Load("lamp");
  AssetHandle second = assets->Load("lamp");
  Ref<Asset> lamp = first.Get();
  EXPECT_TRUE(first.IsReady() && first.Get() == second.Get());
  // The second handle still holds the template, so releasing the first must not destroy it.
  first.Release();
  EXPECT_TRUE(lamp);
  second.Release();
  // The reference taken from a handle notices the end of the template but doesn't prevent it.
  EXPECT_TRUE(lamp.IsDestroyed());
  AssetHandle third = assets->Load("lamp");
  // Unlike the reference from a handle, a template asked for with Get stays after the last handle
  // is released.
  Ref<Template> kept = assets->Get<Template>("lamp");
  third.Release();
  EXPECT_TRUE(kept);
}

TEST_F(Content, OnlyAssetsThatObjectsNeedAreInMemory) {
  auto source = std::make_shared<Paintings>();
  assets->AddSource<Painting>(source);
  auto& inMemory = source->inMemory;
  // The templates hall and tower refer to each other. That must not keep both in memory forever.
  Write("hall", R"({"components": {"Gallery": {"painting": "sea", "next": "tower",
                                               "planned": "wing", "catalogue": "all"}}})");
  Write("wing", R"({"components": {"Gallery": {"painting": "sun"}}})");
  Write("tower", R"({"components": {"Gallery": {"painting": "sky", "next": "hall"}}})");
  Write("all", R"({"$class": "Catalogue", "paintings": ["sea", "sky", "sun", "snow"]})");
  Ref<Template> hall = assets->Get<Template>("hall");
  // Loading a template loads no pixels yet. They come with the first object.
  EXPECT_EQ(inMemory["sea"], 0);
  // The second visit shows that pixels can be loaded again after they were released.
  for (int visit = 0; visit < 2; ++visit) {
    SceneObject& first = hall->Create();
    SceneObject& second = hall->Create();
    // One copy of each: both halls share the sea, and the sky is there because "next" leads to the
    // tower.
    EXPECT_EQ(inMemory["sea"] + inMemory["sky"], 2);
    // The sun is reachable through the deferred "planned" and through the catalogue, and neither
    // loads it.
    EXPECT_EQ(inMemory["sun"], 0);
    // The pixels stay for as long as the result of Prepare is held, without any object being
    // created.
    auto prepared = assets->Prepare(*first.Get<Gallery>()->planned);
    EXPECT_EQ(inMemory["sun"], 1);
    prepared.reset();
    EXPECT_EQ(inMemory["sun"], 0);
    first.Destroy();
    world.Frames(1);
    // The second hall still needs both paintings.
    EXPECT_EQ(inMemory["sea"] + inMemory["sky"], 2);
    second.Destroy();
    world.Frames(1);
    EXPECT_EQ(inMemory["sea"] + inMemory["sky"], 0);
  }
  // A handle loads ahead, including what "next" leads to: the sky of the tower and the sea of the
  // hall. Releasing it frees both without waiting for a frame.
  AssetHandle handle = assets->Load("tower");
  EXPECT_EQ(inMemory["sea"] + inMemory["sky"], 2);
  handle.Release();
  EXPECT_EQ(inMemory["sea"] + inMemory["sky"], 0);
}

TEST(ClassText, ListsWhatContentCanSet) {
  // Every description ends with this line, which points to the source of the class.
  const std::string source =
      "Explained in tests/engine/content/ContentTest.cpp or the header beside it\n";
  EXPECT_EQ(Describe(*ClassByName("Lever")), R"(Lever
  pulled: list of calls (float)
  lamp: ILamp
  gate: SceneObject
  key: Sword
  cure: {"$class": any ICure}
  spark: template with Lamp
)" + source);
  // The field comes from Bell, so inherited fields are listed with their "needed" mark.
  EXPECT_EQ(Describe(*ClassByName("BigBell")), "BigBell\n  rope: SceneObject  (needed)\n" + source);
  // Both the method and the required components are inherited from Clapper.
  EXPECT_EQ(Describe(*ClassByName("SoftClapper")), R"(SoftClapper
There has to be
  Bell beside it
  Lamp here or above
Authored events can call
  Strike()
)" + source);
  EXPECT_EQ(Describe(*ClassByName("Sword")), R"(Sword
  damage: whole number
  bonuses: list of {value: number, metal: Tin | Iron | Gold | Mithril}
  better: Sword
)" + source);
  EXPECT_THAT(Describe(*ClassByName("Lamp")), testing::HasSubstr("Shine(number)\n  Dim()"));
}

TEST(SavedRecord, KeepsTheOrderAndToleratesErrors) {
  // The empty bonus is written out in full, with its defaults 1 and 0. The 0.1 must not turn into
  // the longer digits of the nearest float.
  std::vector<Bonus> bonuses{{0.1f, Metal::Gold}, {}};
  std::string text = ToJson(bonuses);
  EXPECT_EQ(text, R"([{"value":0.1,"metal":5},{"value":1,"metal":0}])");
  std::vector<Bonus> read;
  ASSERT_TRUE(FromJson(text, read));
  EXPECT_EQ(ToJson(read), text);

  // Saved records are read leniently, unlike content files: a wrong type leaves the field as it
  // was, unknown names are skipped, names are case-sensitive, and the last of two equal names
  // wins.
  Bonus bonus;
  EXPECT_TRUE(
      FromJson(R"({"metal": "x", "unknown": [1], "Value": 2, "value": 3, "value": 4})", bonus));
  EXPECT_EQ(bonus.value, 4);
  EXPECT_EQ(bonus.metal, Metal::Iron);
  // The text breaks off before its end. Reading fails as a whole, so the 9 must not reach the
  // bonus.
  EXPECT_FALSE(FromJson("{\"value\": 9", bonus));
  // Nesting this deep could exhaust the stack of a recursive parser. It has to be refused, not
  // crash.
  EXPECT_FALSE(FromJson(std::string(100000, '['), bonus));
  EXPECT_EQ(bonus.value, 4);
  // The byte C3 begins a character of two bytes that is cut off. It is written as U+FFFD, so the
  // output remains valid UTF-8.
  EXPECT_EQ(ToJson(std::string("caf\xC3")), "\"caf\xEF\xBF\xBD\"");
}

TEST(SavedRecord, WritesVectorsAsXAndY) {
  EXPECT_EQ(ToJson(Vector2{1.5f, -2}), R"({"x":1.5,"y":-2})");
  // Both forms can be read, but the one with names is the one that is written.
  for (const char* written : {R"({"x": 1.5, "y": -2})", "[1.5, -2]"}) {
    Vector2 place;
    EXPECT_TRUE(FromJson(written, place));
    EXPECT_EQ(place, Vector2(1.5f, -2)) << written;
  }
}

TEST(SavedRecord, CanBringItselfUpToDateInsideOthers) {
  std::map<std::string, std::vector<Gem>> bags;
  ASSERT_TRUE(FromJson(
      R"({"bag": [{"id": "ruby", "version": 1}, {"id": "gem_opal", "version": 2}]})", bags));
  // The old ruby gets its prefix and the opal doesn't get a second one. Both are written as
  // version 2, so reading them again changes nothing.
  EXPECT_EQ(ToJson(bags),
            R"({"bag":[{"id":"gem_ruby","version":2},{"id":"gem_opal","version":2}]})");
}

TEST(Enum, KnowsItsNames) {
  EXPECT_EQ(NameOf(Metal::Mithril), "Mithril");
  // Names are case-sensitive unless the second argument allows otherwise.
  EXPECT_EQ(ByName<Metal>("gold"), std::nullopt);
  EXPECT_EQ(ByName<Metal>("gold", true), Metal::Gold);
  // A number without a name gives an empty text.
  EXPECT_EQ(NameOf(static_cast<Metal>(99)), "");
}

}  // namespace contenttest
}  // namespace engine
