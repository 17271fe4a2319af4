/*
 * Runs scene changes and template instances in a test world, frame by frame. Components in the
 * scenes add their names to one shared string when they hear that their scene is about to go, so a
 * test can read who was told and in which order. The fixture empties the string and registers both
 * scenes before a test loads them.
 */
#include "engine/content/Describe.h"
#include "game/core/SceneLoader.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

std::string told;

class Saver : public engine::Component, public IOnBeforeSceneUnloaded {
 public:
  std::string name;
  void OnBeforeSceneUnloaded() override {
    told += name + " ";
    if (name == "stuck") throw std::runtime_error("the disk is full");
  }
  static void Describe(engine::Description<Saver>& d) { d.Field("name", &Saver::name); }
};
ENGINE_CLASS(Saver);

class Scenes : public CoreTest {
 protected:
  Scenes() {
    told.clear();
    AddContent("town", R"({'name': 'town', 'components': {'Saver': {'name': 'root'}}, 'children': [
        {'components': {'Saver': {'name': 'child'}}},
        {'active': false, 'components': {'Saver': {'name': 'asleep'}}}]})");
    AddContent("cave", "{'name': 'cave', 'components': {'Saver': {'name': 'stuck'}}}");
  }
  void Load(const std::string& scene) {
    loader.Load({scene});
    world->Frames(5);
  }
  SceneLoader& loader = world->Make<SceneLoader>("loader");
};

}  // namespace

TEST_F(Scenes, LetTheOldOneSaveFirst) {
  Load("town");
  int pause = 0;
  GameTime::Pause(&pause);
  loader.Load({"cave"});
  loader.Load({"town"});  // one is on its way already
  // The savers are told within the call to Load, parent before child, and the inactive one is left
  // out. A second round for the ignored request would show here as repeated names.
  EXPECT_EQ(told, "root child ");
  world->Frames(5);
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_TRUE(world->scene.Find("cave"));
  EXPECT_FALSE(world->scene.Find("town"));

  // The saver in the cave throws. The exception comes out of Load, and the cave stays loaded.
  EXPECT_THROW(loader.Load({"town"}), std::runtime_error);
  world->Frames(5);
  EXPECT_TRUE(world->scene.Find("cave"));
  world->Make<SceneLoader>("another one");
  world->Frames(1);
  EXPECT_EQ(SceneLoader::Instance(), &loader);
}

TEST_F(Scenes, ShareOneTemplateAmongItsObjects) {
  AddContent("thing", "{'name': 'old'}");
  TemplateReference reference{"thing"};
  auto make = [&] {
    auto made = reference.GetInstance();
    world->Frames(2);
    return made.Result();
  };
  std::vector<engine::SceneObject*> things{make(), make(), make()};
  AddContent("thing", "{'name': 'new'}");
  for (engine::SceneObject* thing : things) {
    EXPECT_EQ(make()->name, "old");  // as long as there is any
    thing->Destroy();
  }
  world->Frames(1);
  // Each pass above made one more object, so three from the old template are left. The new content
  // is read only after they are gone too.
  world->scene.Clear();
  EXPECT_EQ(make()->name, "new");
  EXPECT_THROW((reference.key = "none", make()), std::runtime_error);
}

}  // namespace game
