// Base class for tests with small locations that a player enters. The screen fades out and in
// between, as in the game.
#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/device/Files.h"
#include "engine/device/Input.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/fades/ScreenFade.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/LocationPassage.h"
#include "game/world/locations/RoadStone.h"
#include "tests/game/ArenaTest.h"

namespace game {

// Builds a small world out of content text. The constructor registers three working locations and
// a broken one, creates and selects a hero for the save system, and puts a screen fade, a camera
// and the player into the scene. Derived tests can register more locations with AddPlace, then
// call MakeManager to start the first one, and read with Place where the hero has arrived. Content
// has to be registered before a manager loads it.
class PlacesTest : public ArenaTest {
 protected:
  PlacesTest() {
    // This comes before CreateChar below, so that the new hero is saved in the test's own folder.
    SaveSystem::SetFolder(folder.path / "saves");
    world.Add<engine::Services>(engine::Folders{folder.path, folder.path});
    AddContent("test/earth", "{'$class': 'Tile'}");
    AddContent("test/barrier", "{'components': {'BoxCollider': {'size': [4, 4000]}}}");
    AddContent("test/easy", "{'$class': 'LocationDifficulty', 'id': 'easy', 'name': 'Easy'}");
    AddContent("test/hard", "{'$class': 'LocationDifficulty', 'id': 'hard', 'name': 'Hard'}");
    AddContent("test/no_place", "{}");
    // These two passages form a pair: 'east' in town arrives at 'west' in field, and 'west' in
    // field leads back to 'east' in town. If one id changes, the other place must change with it.
    AddPlace("town", "'type': 'PeacefulArea'", "'east'", "test/field", "west");
    AddPlace("field", "'type': 'WildArea', 'lvls': {'min': 10, 'max': 20}", "'west'", "test/town",
             "east");
    // No passage in town leads here, so a test has to load this location through the manager. The
    // way back ends at the east passage of town.
    AddPlace("realm", "'type': 'Realm', 'version': 2", "'west'", "test/town", "east");
    // The template of this location has no Location component. The asset can be found, but its
    // template doesn't provide a location to enter. MakeManager lists it as a respawn location,
    // after town.
    AddContent("test/broken", R"({'$class': 'LocationAsset', 'id': 'broken', 'name': 'broken',
        'templateReference': 'test/no_place', 'difficulties': ['test/easy']})");
    CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Warrior, "Ivo"));

    Make(
        "{'components': {'SceneLoader': {'screenFade': 'Fade'}}, 'children': [{'name': 'Fade',"
        "'active': false, 'components': {'CanvasGroup': {}, 'ScreenFade': {'canvasGroup': "
        "'.'}}}]}");
    auto& camera = Make(
        "{'components': {'Camera2DFollow': {'camera': 'C'}}, 'children': ["
        "{'name': 'C', 'components': {'Camera': {}}}]}");
    // The player is created before the camera is initialized, because the camera needs an object
    // to follow.
    player = MakeBody({0, 0}, "Player", "'side': 'Ruvira'").Object().Get<Player>();
    camera.Get<Camera2DFollow>()->Initialize(player->Object());
  }

  // The arguments are pasted into the content text unchanged. So "fields" and "passage" bring
  // their own quotes, while "to" and "arriveAt" must not. "others" continues the list of children
  // and must begin with a comma. The name "grove", for example, gives the asset "test/grove" with
  // the template "test/grove_place".
  void AddPlace(const std::string& name, const std::string& fields, const std::string& passage,
                const std::string& to, const std::string& arriveAt,
                const std::string& others = "") {
    AddContent("test/" + name, "{'$class': 'LocationAsset', 'id': '" + name + "', 'name': '" +
                                   name + "', 'templateReference': 'test/" + name + "_place', " +
                                   fields + ", 'difficulties': ['test/easy', 'test/hard']}");
    // Both passages lead to the same location, but 'Home' names no passage at which to arrive.
    AddContent("test/" + name + "_place", R"({
      'components': {'Location': {'GroundTilemap': 'Ground', 'StartPoint': 'Start',
        'BarrierTemplate': 'test/barrier', 'KillZoneTemplate': 'locations/parts/kill_zone',
        'passages': ['Home', 'Passage']}},
      'children': [
        {'name': 'Ground', 'components': {'GroundCollider': {}, 'Tilemap': {'map': {
          'legend': {'#': 'test/earth'}, 'rows': ['##############################']}}}},
        {'name': 'Start', 'position': [100, 50]},
        {'name': 'Stone', 'position': [250, 16], 'components': {'Animator': {}, 'RoadStone': {
          'animator': '.', 'bottomPoint': '.'}}},
        {'name': 'Home', 'position': [60, 16], 'components': {'LocationPassage': {
          'id': 'home', 'bottomPoint': '.', 'passageData': {'locationAssetToLoad': ')" +
                                              to + R"('}}}},
        {'name': 'Passage', 'position': [200, 16], 'components': {'LocationPassage': {
          'id': )" + passage + R"(, 'bottomPoint': '.', 'passageData': {
            'locationAssetToLoad': ')" + to + "', 'passageId': '" +
                                              arriveAt + R"('}}}})" + others + "]}");
  }

  // Adds "test/mob", a monster that does no damage, and "test/portal", through which it can appear.
  void AddMonster() {
    AddContent("test/portal", "{'components': {'SpawnerPortal': {}}}");
    AddContent("test/mob", R"({'layer': 8, 'components': {'MobCharacter': {'targetSeeker': '.',
      'attackManager': '.'}, 'EnemyAttackManager': {},
      'Damageable': {}, 'CapsuleCollider': {}, 'Body': {}, 'Waterable': {}, 'GroundWalk': {},
      'AutomaticGroundChecker': {}, 'EnemyTargetSeeker': {'owner': '.'}}})");
  }

  engine::SceneObject& Make(const std::string& text) { return MakeTemplate(text).Create(); }
  // Saves the location's road stone, which stands at x = 250, as the last one that the hero has
  // touched.
  static void Rest(LocationManager& manager) {
    // Needs a loaded location that has a stone. The template in AddPlace contains one.
    manager.RestAt(*manager.CurrentLocation()->Stones().front());
  }

  // "start" is a bare key, but "goesOnIn" is pasted between brackets, so it needs quotes around
  // each key and may hold several, separated by commas.
  LocationManager& MakeManager(const std::string& start = "test/town",
                               const std::string& goesOnIn = "'test/realm'") {
    auto& manager = *Make("{'components': {'LocationManager': {'gameStartLocationBase': '" + start +
                          "', 'respawnLocationBases': ['test/town', 'test/broken'], "
                          "'realmLocationAssets': [" +
                          goesOnIn + "]}}}")
                         .Get<LocationManager>();
    manager.Initialize();
    // Gives the first location time to load, so that callers can use CurrentLocation() at once.
    world.Run(2);
    return manager;
  }
  LocationAsset& Asset(const std::string& name) {
    return *assets.Get<LocationAsset>("test/" + name);
  }
  // While a journey is under way there may be no current location, hence the "none".
  static std::string Place(const LocationManager& manager) {
    return manager.CurrentLocation() ? manager.CurrentLocation()->Asset().Id() : "none";
  }

  // These initializers run before the body of the constructor, so the systems are already in the
  // world when the first scene objects are created.
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Input& input = world.Add<engine::Input>();
  engine::Canvases& canvases = world.Add<engine::Canvases>();
  engine::PointerRouter& pointers = world.Add<engine::PointerRouter>();
  Player* player = nullptr;
};

}  // namespace game
