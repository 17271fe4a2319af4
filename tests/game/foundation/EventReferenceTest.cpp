#include "engine/content/Describe.h"
#include "game/foundation/DataAssetWithId.h"
#include "game/foundation/EventReference.h"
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

class Ringer : public EventSubscriber {
 public:
  int heard = 0;

 protected:
  void OnInvoke() override { ++heard; }
};

}  // namespace

TEST(EventReference, FindsTheEventByItsName) {
  engine::TestWorld world;
  Bell bell;
  auto make = [&](const char* fieldName, engine::Ref<engine::Asset> asset) -> Ringer& {
    auto& object = world.scene.Create("ringer", nullptr, false);
    auto& ringer = object.Add<Ringer>();
    ringer.eventReference.eventAsset = asset;
    ringer.eventReference.fieldName = fieldName;
    testing::internal::CaptureStderr();
    object.SetActive(true);
    return ringer;
  };
  auto complaint = [] { return testing::internal::GetCapturedStderr(); };

  Ringer& ringer = make("Rung", &bell);
  EXPECT_EQ(complaint(), "");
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
  world.Frames(1);
  bell.Rung();  // nobody is left to hear it
}

}  // namespace game
