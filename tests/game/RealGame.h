// The base class for tests that need the running game: a hero in the location "field", with the
// whole user interface.
#pragma once

#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/Stats.h"
#include "game/core/SavedRecords.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/ui/cutscenes/CutscenePlayer.h"
#include "tests/game/RealContent.h"

namespace game {

class RealGameTest : public RealContentTest {
 protected:
  RealGameTest() {
    engine::SeedSharedRandom(1);
    Program::Start(app);
    while (!SceneLoader::Instance()) Run(0.02);
    Run(0.5);
    assets.Get<engine::Template>("devtools/start_warrior")->Create();
    while (!Player::Current()) Run(0.02);
    Run(1);
    for (auto* story : app.world.scene.FindAll<CutscenePlayer>()) story->Object().SetActive(false);
    // Mark the guides (windows that explain the game) as read. Otherwise they would open in the
    // field and pause the game.
    SaveList(MetGuides(), std::vector<std::string>{"moving", "road_stones"});
    Travel("field");
    player = Player::Current();
    player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  }

  static std::string MetGuides() { return CharacterKey(Player::Current()->Id(), "MetGuides"); }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) {
      assets.FinishLoading();
      app.Frame(0.02, false);
    }
  }
  void Travel(const std::string& place) {
    assets.Get<engine::Template>("devtools/to_" + place)->Create();
    Run(2);
  }
  void GoTo(engine::Vector2 place) {
    player->Object().SetPosition(place);
    Run(0.5);
  }
  ItemContainer& Bag() { return PlayerItems::Of(*player).Inventory(); }
  int Has(const std::string& key) { return Bag().GetAmount(*assets.Get<ItemAsset>(key)); }
  // Creates an item and puts it into the hero's bag.
  std::shared_ptr<ItemInstance> Give(const std::string& key, int amount = 1) {
    auto item = ItemAssetInfo(assets.Get<ItemAsset>(key), amount).GetItemInstance();
    Bag().ForceAddItem(item);
    return item;
  }
  template <class T>
  T& In(const std::string& name) {
    for (auto* each : app.world.scene.FindAll<T>()) {
      if (each->Object().name == name) return *each;
    }
    throw std::runtime_error("there is no " + name);
  }

  Player* player = nullptr;
};

}  // namespace game
