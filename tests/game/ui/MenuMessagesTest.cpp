/*
 * Tests that the menu tells the player in a popup when a hero can't be played or when saves can't
 * be stored or read. The fixture writes small templates as JSON. Each test creates the ones it
 * needs, causes a failure, lets the world run and then searches the children of the object "menu"
 * for a PopupWindow. The texts compared are keys such as "ClassUnknown", not sentences in some
 * language.
 */
#include "engine/device/KeyValueStore.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveSystem.h"
#include "game/core/SavedRecords.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/ui/menu/SavesWindows.h"
#include "tests/OtherThreads.h"
#include "tests/TempFolder.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {

// TempFolder is the first base, so its folder exists before the world is built and is removed only
// after the world is gone.
struct MenuMessages : engine::TempFolder, InterfaceTest {
  MenuMessages() {
    SaveSystem::SetFolder(path);
    // The popup starts inactive. The tests find its texts by the names "Heading" and "Reason", so
    // these must stay as they are.
    Write("popup",
          R"({"active": false, "components": {"Image": {}, "UIAnimator": {"offSound": true},
        "PopupWindow": {"heading": "Heading", "description": "Reason", "buttonText": "Button",
                        "button": "Button"}}, "children": [
        {"name": "Heading", "components": {"Label": {}}},
        {"name": "Reason", "components": {"Label": {}}},
        {"name": "Button", "components": {"Label": {}, "Button": {}}}]})");
    Write("menu", R"({"name": "menu", "components": {"RectTransform": {}, "Canvas": {},
        "GenericWindows": {"rectTransform": ".", "defaultWindowTemplate": "popup"}}})");
    Write("loader",
          R"({"components": {"SceneLoader": {"menuReference": "menu", "screenFade": "Fade"}},
        "children": [{"name": "Fade", "active": false,
                      "components": {"CanvasGroup": {}, "ScreenFade": {"canvasGroup": "."}}}]})");
    // Mage is the only class listed, and its reference names no template written here. So a Mage
    // has a known class but can't be created.
    Write("game", R"({"components": {"GameTimer": {}, "GameStarter": {"gameTimer": ".",
        "classStruct": [{"charClass": "Mage", "charReference": "nowhere"}]}}})");
  }

  // A member is initialized before the constructor's body runs, so the settings are already there
  // when the templates are written.
  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(path / "settings");
};

TEST_F(MenuMessages, TellWhyAHeroCantBePlayed) {
  std::string id = CharacterDatabase::CreateChar(Class::Mage, "Ivo");
  CharacterDatabase::SelectChar(id);
  assets.Get<engine::Template>("loader")->Create();
  for (auto [heroClass, reason] :
       {std::pair{"Alchemist", "ClassUnknown"}, std::pair{"Mage", "GameDamaged"}}) {
    // CreateChar takes only values of the enumeration, so an unknown class has to be written
    // straight into the settings. The second round puts "Mage" back.
    store.SetString("CharacterClass" + id, heroClass);
    assets.Get<engine::Template>("game")->Create();
    world.Run(1);
    engine::SceneObject* menu = world.scene.Find("menu");
    ASSERT_TRUE(menu);
    auto* popup = menu->GetInChildren<PopupWindow>();
    ASSERT_TRUE(popup) << heroClass;
    EXPECT_EQ(TextOf(*popup->Object().Find("Reason")), reason);
    // A hero that can't be played must still stay in the list.
    EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{id});
  }
}

TEST_F(MenuMessages, StayUntilThePlayerHasReadThem) {
  // Searches anew at each call, because loading the menu again replaces it and a kept pointer
  // would be stale.
  auto shown = [this] { return world.scene.Find("menu")->GetInChildren<PopupWindow>(); };
  assets.Get<engine::Template>("loader")->Create();
  assets.Get<engine::Template>("menu")->Create();
  // Without this, the warning would go away with the scene when the menu is loaded again.
  world.scene.KeepForever(world.Make<SavesWarning>().Object());
  // A plain file with the folder's name makes saving fail. The temporary stream closes at the end
  // of the statement, so the file is in place before SaveList runs.
  std::ofstream(path / "PlayerData") << "where a folder belongs";
  SaveList(SharedKey("quests"), std::vector{1});
  for (int second = 0; second < 5; ++second) {
    engine::RunWithThreads([this] { world.Run(1); });
  }
  ASSERT_TRUE(shown());
  // The menu is loaded again before the player can have read the message, so the message must be
  // shown again.
  SceneLoader::Instance()->LoadMenu();
  world.Run(2);
  ASSERT_TRUE(shown());
  EXPECT_EQ(TextOf(*shown()->Object().Find("Heading")), "SavesNotStored");
  shown()->Close();
  world.Run(3);
  EXPECT_FALSE(shown());
}

TEST_F(MenuMessages, CallNothingDamagedThatTheDiskOnlyRefuses) {
  assets.Get<engine::Template>("menu")->Create();
  world.Make<SavesWarning>();
  // A link to itself can't be opened, yet its name exists. So the file counts neither as missing
  // nor as damaged.
  std::filesystem::create_symlink(path / "Storage.qvx", path / "Storage.qvx");
  EXPECT_TRUE(LoadList<int>("Storage").empty());
  world.Run(1);
  auto* shown = world.scene.Find("menu")->GetInChildren<PopupWindow>();
  ASSERT_TRUE(shown);
  EXPECT_EQ(TextOf(*shown->Object().Find("Heading")), "SavesUnreadable");
  EXPECT_EQ(TextOf(*shown->Object().Find("Reason")), "RefusedByDisk");
}

}  // namespace game
