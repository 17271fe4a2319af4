#include "engine/content/Describe.h"
#include "game/presentation/scenes/SceneLoader.h"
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

// An asset that a template with a Wall needs. The test decides when this asset is loaded.
class Painting : public engine::Asset {};
class Wall : public engine::Component {
 public:
  engine::Ref<Painting> painting;
  static void Describe(engine::Description<Wall>& d) { d.Field("painting", &Wall::painting); }
};
ENGINE_CLASS(Wall);
struct Paintings : engine::AssetSource {
  struct Pixels : engine::Resource {
    bool ready = false;
    bool IsReady() const override { return ready; }
    void Finish() override { ready = true; }
  };
  engine::Asset* Find(const std::string&) override { return &painting; }
  std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return pixels; }

  Painting painting;
  std::shared_ptr<Pixels> pixels = std::make_shared<Pixels>();
};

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

TEST_F(Scenes, LetTheOldSceneSaveFirst) {
  Load("town");
  int pause = 0;
  GameTime::Pause(&pause);
  loader.Load({"cave"});
  loader.Load({"town"});  // ignored, because another scene is already loading
  EXPECT_EQ(told, "root child ");
  GameTime::Unpause(&pause);
  EXPECT_TRUE(GameTime::IsPaused()) << "a fight mustn't go on behind the loading panel";
  world->Frames(5);
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_TRUE(world->scene.Find("cave"));
  EXPECT_FALSE(world->scene.Find("town"));

  EXPECT_THROW(loader.Load({"town"}), std::runtime_error);
  EXPECT_FALSE(GameTime::IsPaused());
  world->Frames(5);
  EXPECT_TRUE(world->scene.Find("cave"));
  world->Make<SceneLoader>("another one");
  world->Frames(1);
  EXPECT_EQ(SceneLoader::Instance(), &loader);
}

TEST_F(Scenes, LeaveTheOldSceneRunningWhenLoadingFails) {
  Load("town");
  Load("none");
  EXPECT_TRUE(world->scene.Find("town"));
  EXPECT_FALSE(GameTime::IsPaused());
}

// While the disk with the save files is removed, no other scene may begin: it would find no
// characters of the player.
TEST_F(Scenes, DontChangeAfterTheDiskWasRemoved) {
  Load("town");
  Store().SetInt("Gold", 100);
  Store().SyncToDisk();
  // Load the scene "cave" from its file now. The file lies on the disk that is removed next.
  const engine::AssetHandle cave = Content().Load("cave");
  const auto away = folder.path.string() + ".away";
  rename(folder.path, away);
  Load("cave");
  rename(away, folder.path);
  world->Frames(5);
  EXPECT_TRUE(world->scene.Find("town"));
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
    // The file of the template has changed. But while any object of the old template exists, new
    // objects are still made from the old template.
    EXPECT_EQ(make()->name, "old");
    thing->Destroy();
  }
  world->Frames(1);
  world->scene.Clear();
  EXPECT_EQ(make()->name, "new");
  EXPECT_THROW((reference.key = "none", make()), std::runtime_error);
}

TEST_F(Scenes, KeepATemplateWhileACallerWaitsForIt) {
  auto paintings = std::make_shared<Paintings>();
  Content().AddSource<Painting>(paintings);
  AddContent("hall", "{'name': 'old', 'components': {'Wall': {'painting': 'portrait'}}}");
  TemplateReference reference{"hall"};
  auto first = reference.GetInstance();
  EXPECT_FALSE(first.IsDone());
  paintings->pixels->ready = true;
  world->Frames(2);

  paintings->pixels->ready = false;
  auto second = reference.GetInstance();
  first.Result()->Destroy();
  world->Frames(2);
  EXPECT_FALSE(second.IsDone());
  AddContent("hall", "{'name': 'new'}");
  auto third = reference.GetInstance();
  paintings->pixels->ready = true;
  world->Frames(2);
  EXPECT_EQ(second.Result()->name, "old");
  // "third" shares the template with "second" and doesn't load it again.
  EXPECT_EQ(third.Result()->name, "old");
}

}  // namespace game
