/*
 * Tests how a GameLoader starts the listed assets and templates and then brings up the menu.
 * Assets and components append their names to one shared string, so a test can compare the whole
 * order of the start-up with a single text. The fixture writes the common content files, and a
 * test may add or replace files before it calls Load. Load writes the loader's own template,
 * creates it and lets the world run, while the log event collects the messages about failures.
 */
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/StartUp.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

std::string order;

void Begin(const std::string& name) {
  // The name is noted before the throw, so a start that fails also appears in the order.
  order += name + " ";
  if (name == "broken") throw std::runtime_error("this one can't start");
}

class StartUpAsset : public engine::Asset, public IAsyncInitializable {
 public:
  engine::Task<> Initialize() override {
    // Begin runs after a suspension, so its exception travels through the task to whoever awaits
    // it.
    co_await engine::World::Current().NextPoll();
    Begin(Name());
  }
  static void Describe(engine::Description<StartUpAsset>&) {}
};
ENGINE_CLASS(StartUpAsset);

class Starter : public engine::Component, public IInitializableAtStart {
 public:
  std::string name;
  void Initialize() override { Begin(name); }
  static void Describe(engine::Description<Starter>& d) { d.Field("name", &Starter::name); }
};
ENGINE_CLASS(Starter);

class GameLoaderTest : public CoreTest {
 protected:
  GameLoaderTest() {
    // The string is global and outlives a test, so the names from the test before must be removed.
    order.clear();
    AddContent("settings", "{'$class': 'GameSettings'}");
    AddContent("texts", "{'$class': 'Localization', 'assets': ['general']}");
    AddContent("general", "{'$class': 'LocalizationAsset', 'texts': {'LoadingFiles': {}}}");
    AddContent("menu", "{'name': 'menu'}");
    for (const char* name : {"first", "broken", "last"}) {
      AddContent(name, "{'$class': 'StartUpAsset'}");
    }
    GlobalEvents::LogEvent.Add(&log, &Log::Write);
  }

  // The fields are pasted behind 'menuReference', so they must be empty or begin with a comma.
  void Load(const std::string& fields) {
    AddContent("loader",
               "{'name': 'loader', 'components': {'GameLoader': {'settings': 'settings',"
               "'localization': 'texts', 'menuReference': 'menu'" +
                   fields + "}}}");
    Content().Get<engine::Template>("loader")->Create();
    world->Frames(20);
  }

  struct Log : engine::Tracked {
    std::string text;
    void Write(const std::string& line) { text += line; }
  } log;
};

}  // namespace

TEST_F(GameLoaderTest, GoesOnAfterAFailure) {
  AddContent("five", R"({'components': {'Starter': {'name': 'one'}, 'Starter#2': {'name': 'broken'},
                                        'Starter#3': {'name': 'never'}}})");
  AddContent("next", R"({'components': {'Starter': {'name': 'two'}}, 'children': [
      {'active': false, 'components': {'Starter': {'name': 'asleep'}}},
      {'components': {'Starter': {'name': 'three'}}}]})");
  testing::internal::CaptureStderr();
  Load(", 'assets': ['first', 'broken', 'missing', 'last'], 'templates': ['five', 'next']");
  // An asset that fails doesn't keep "last" from starting. In "five", the failure of the second
  // Starter skips the third one, but "next" is still created. Its inactive child isn't
  // initialized, so "asleep" is missing.
  EXPECT_EQ(order, "first broken last one broken two three ");
  EXPECT_THAT(log.text, testing::HasSubstr("broken: this one can't start"));
  EXPECT_THAT(log.text, testing::HasSubstr("five: this one can't start"));
  EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("missing.json"));
  EXPECT_TRUE(world->scene.Find("menu"));
  EXPECT_FALSE(world->scene.Find("loader"));
}

TEST_F(GameLoaderTest, StopsWhenTheTextsAreInvalid) {
  // This replaces the file from the fixture. Both assets now define the key LoadingFiles, and this
  // duplicate makes the texts invalid.
  AddContent("texts", "{'$class': 'Localization', 'assets': ['general', 'more']}");
  AddContent("more", "{'$class': 'LocalizationAsset', 'texts': {'LoadingFiles': {}}}");
  std::string errors;
  Load(", 'assets': ['first']");
  EXPECT_EQ(order, "");
  EXPECT_TRUE(world->scene.Find("loader"));
  EXPECT_FALSE(world->scene.Find("menu"));
}

}  // namespace game
