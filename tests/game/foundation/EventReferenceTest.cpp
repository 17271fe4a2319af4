/*
 * Tests how a subscriber finds an event by its name, on an asset or on a component, and what is
 * reported when it can't. Bell and Gate each offer one event, and Ringer counts how often it hears
 * the one its reference names. The first test fills the references in code and reads the
 * complaints from the error output. The second writes them into JSON files, creates objects from
 * these and then lets the assets check all files.
 */
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "game/foundation/DataAssetWithId.h"
#include "game/foundation/EventReference.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

class Bell : public DataAssetWithId {
 public:
  engine::AuthoredEvent<> Rung;
  static void Describe(engine::Description<Bell>& d) {
    d.Base<DataAssetWithId>().Event("Rung", &Bell::Rung);
  }
};
ENGINE_CLASS(Bell);

// Describes its event as a field, so that JSON files can connect reactions to it. Most events in
// locations are like that.
class Gate : public engine::Component {
 public:
  engine::AuthoredEvent<> Opened;
  static void Describe(engine::Description<Gate>& d) { d.Field("Opened", &Gate::Opened); }
};
ENGINE_CLASS(Gate);

// The base class connects to the event, and OnInvoke runs each time it is raised, so heard tells
// both whether and how often the connection worked.
class Ringer : public EventSubscriber {
 public:
  int heard = 0;
  static void Describe(engine::Description<Ringer>& d) { d.Base<EventSubscriber>(); }

 protected:
  void OnInvoke() override { ++heard; }
};
ENGINE_CLASS(Ringer);

}  // namespace

TEST(EventReference, FindsTheEventByItsName) {
  engine::TestWorld world;
  Bell bell;
  auto make = [&](const char* fieldName, engine::Ref<engine::Asset> asset) -> Ringer& {
    // Created inactive, so that the reference can be filled in before SetActive(true) makes the
    // subscriber look for its event.
    auto& object = world.scene.Create("ringer", nullptr, false);
    auto& ringer = object.Add<Ringer>();
    ringer.eventReference.eventAsset = asset;
    ringer.eventReference.fieldName = fieldName;
    // Must start before the activation, which is when complaints are written. Only one capture of
    // the error output can run at a time, so each make needs a call of complaint before the next
    // make.
    testing::internal::CaptureStderr();
    object.SetActive(true);
    return ringer;
  };
  auto complaint = [] { return testing::internal::GetCapturedStderr(); };

  Ringer& ringer = make("Rung", &bell);
  EXPECT_EQ(complaint(), "");
  // Choosing noEvent is a valid setting and stays silent even without an asset, unlike a real name
  // without one.
  make(EventReference::noEvent, nullptr);
  EXPECT_EQ(complaint(), "");
  make("Rung", nullptr);
  EXPECT_THAT(complaint(), testing::HasSubstr("Event asset is missing. Reference will not work"));
  Ringer& misled = make("Broken", &bell);
  EXPECT_THAT(complaint(), testing::HasSubstr("Event has not been found. Wrong event field name"));

  bell.Rung();
  EXPECT_EQ(ringer.heard, 1);
  EXPECT_EQ(misled.heard, 0);
  ringer.Object().Destroy();
  // Lets the destruction take effect before the bell rings again.
  world.Frames(1);
  bell.Rung();  // must not crash, although the listener no longer exists
}

TEST(EventReference, FindsTheComponentByItsPathAndReportsMistakes) {
  engine::TempFolder folder;
  engine::TestWorld world;
  auto& assets = world.Add<engine::Assets>(std::vector{folder.path});
  auto write = [&folder](const std::string& name, const std::string& reference) {
    // The reference under test sits in the child "Bell", and the gates sit on its parent. The
    // stream is a temporary, so the file is closed and complete when the statement ends.
    std::ofstream(folder.path / (name + ".json"))
        << R"({"components": {"Ringer": {}, "Gate": {}, "Gate#2": {}}, "children": [{"name": "Bell",
               "components": {"Ringer": {"eventReference": )"
        << reference << "}}}]}";
  };
  write("class", R"({"eventComponent": "..:Gate", "fieldName": "Opened"})");
  write("object", R"({"eventComponent": "^Gate", "fieldName": "Opened"})");
  for (const char* key : {"class", "object"}) {
    auto& gate = assets.Get<engine::Template>(key)->Create();
    // The parent has two gates. Raising the event of the one that Get returns must reach the child
    // for both ways of writing the reference.
    gate.Get<Gate>()->Opened();
    EXPECT_EQ(gate.Children()[0]->Get<Ringer>()->heard, 1) << key;
  }

  write("misspelt", R"({"eventComponent": "..:Gate", "fieldName": "Opend"})");
  write("nobody", R"({"fieldName": "Opened"})");
  write("nowhere", R"({"eventComponent": "../Gate", "fieldName": "Opened"})");
  // A subscriber without any reference is no mistake, so CheckAll must report only the three files
  // before this one.
  write("unused", "{}");
  const std::string place = ".json: Bell: components.Ringer.eventReference";
  EXPECT_THAT(assets.CheckAll(),
              testing::ElementsAre(
                  "misspelt" + place + ": a Gate has no event \"Opend\"",
                  "nobody" + place + ": \"eventComponent\" or \"eventAsset\" is needed, and empty",
                  testing::StartsWith("nowhere" + place + ".eventComponent: ")));
}

}  // namespace game
