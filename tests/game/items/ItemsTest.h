// Base class for tests of items. Creates a player with a bag, storages and equipment, and a few
// simple kinds of items.
#pragma once

#include "engine/device/Files.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/CommonFiles.h"
#include "game/core/GlobalEvents.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/money/CurrencyItem.h"
#include "tests/game/ArenaTest.h"

namespace game {

class ItemsTest : public ArenaTest {
 protected:
  // Returns the same empty sprite for every key: the items of these tests need an icon, but don't
  // show it.
  struct Sprites : engine::AssetSource {
    engine::Sprite sprite;
    engine::Asset* Find(const std::string&) override { return &sprite; }
    std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return nullptr; }
  };

  ItemsTest() {
    catalogue.Initialize();
    assets.AddSource<engine::Sprite>(std::make_shared<Sprites>());
    CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Archer, "Ivo"));
    AddItem("arrow", "ResourceItemBase", "'price': 3");
    AddItem("dust", "ResourceItemBase", "'price': 20");
    AddItem("relic", "ResourceItemBase",
            R"('stackable': false, 'price': 100,
               'values': [{'key': 'Melt', 'value': {'itemBase': 'test/dust', 'amount': 3}}])",
            "legendary");
    AddItem("oath", "ResourceItemBase", "'boundByDefault': true");
    AddItem("gold", "CurrencyItemBase", "'currencyType': 'Gold'");
    AddItem("crystals", "CurrencyItemBase", "'currencyType': 'Crystals'");
    itemFiles.GoldItemBase = assets.Get<CurrencyItemBase>("test/gold");
    itemFiles.CrystalItemBase = assets.Get<CurrencyItemBase>("test/crystals");
    itemFiles.Initialize();
    MakePlayer();
    GlobalEvents::WarningEvent.Add(&warnings, &Warnings::Add);
    settings.Committed.Add(&stored, &Stored::Keep);
  }

  // Creates an item asset with the key "test/" + id.
  void AddItem(const std::string& id, const std::string& kind, const std::string& fields,
               const std::string& rarity = "common") {
    AddContent("test/" + id, "{'$class': '" + kind + "', 'id': '" + id + "', 'name': '" + id +
                                 "', 'icon': 'any', 'rarity': 'items/rarities/" + rarity +
                                 "', 'subrarity': 'items/subrarities/Normal', " + fields + "}");
    itemFiles.itemAssets.push_back(assets.Get<ItemAsset>("test/" + id));
  }

  // Only tests in this folder can use hats. The test programs of other folders don't contain the
  // class HatAsset.
  void AddHat(const std::string& id, const std::string& type,
              const std::string& fields = "'lvl': 1") {
    AddItem(id, "HatAsset", fields + ", 'type': 'items/equipment_types/" + type + "'");
  }

  const ItemAsset& Asset(const std::string& id) { return *itemFiles.TryGetItemBase(id); }
  std::shared_ptr<ItemInstance> Make(const std::string& id, int amount = 1) {
    return Info(id, amount).GetItemInstance();
  }
  ItemAssetInfo Info(const std::string& id, int amount) {
    return {itemFiles.TryGetItemBase(id), amount};
  }

  // Creates the player anew, as if the game was closed and started again.
  void Restart() {
    player->Object().Destroy();
    world.Frames(1);
    MakePlayer();
  }
  // Acts as if the game was killed and started again: what has changed during the current frame is
  // lost.
  void KillNow() {
    const engine::StoredValues values = stored.values;
    std::map<std::filesystem::path, std::string> files;
    for (const auto& file : engine::FilesBelow(folder.path)) {
      if (file.string().find(".qvx") != std::string::npos) {
        files[file] = engine::ReadFile(folder.path / file).value_or("");
      }
    }
    player->Object().Destroy();
    world.Frames(1);
    settings.SyncToDisk();
    for (const auto& file : engine::FilesBelow(folder.path)) {
      if (file.string().find(".qvx") != std::string::npos)
        std::filesystem::remove(folder.path / file);
    }
    for (const auto& [file, text] : files) engine::WriteFile(folder.path / file, text);
    for (const auto& [key, value] : engine::StoredValues(settings.All())) {
      if (key.starts_with("File/")) settings.Delete(key);
    }
    for (const auto& [key, value] : values) {
      if (key.starts_with("File/")) settings.SetString(key, std::get<std::string>(value));
    }
    settings.Flush();
    // Clear the cache of SaveSystem, which still has the texts of the old files.
    SaveSystem::SetFolder(folder.path);
    MakePlayer();
  }
  void MakePlayer() {
    player = MakeTemplate(R"({'name': 'player', 'components': {
        'Player': {'characterClass': 'Archer'}, 'PlayerItems': {},
        'Equipment': {'characterClass': 'characters/classes/archer'}}})")
                 .Create()
                 .Get<Player>();
  }
  PlayerItems& Items() { return PlayerItems::Of(*player); }
  ItemContainer& Bag() { return Items().Inventory(); }
  game::Equipment& Worn() { return *player->Object().Get<game::Equipment>(); }
  // Returns the names and amounts of all items, for example "arrow 5, -, relic 1". A "-" is an
  // empty slot. Empty slots at the end are left out.
  static std::string Show(ItemContainer& container) {
    std::string shown;
    for (const auto& item : ItemSlot::GetItems(container.Slots())) {
      auto* instance = dynamic_cast<ItemInstance*>(item.get());
      shown += instance ? instance->Name() + " " + std::to_string(instance->Amount()) : "-";
      shown += ", ";
    }
    shown.erase(shown.find_last_not_of("-, ") + 1);
    return shown;
  }

  // Records the warnings that are shown to the player.
  struct Warnings : engine::Tracked {
    std::vector<std::string> texts;
    void Add(const std::string& text, const engine::Color&) { texts.push_back(text); }
    std::string Last() { return texts.empty() ? "" : texts.back(); }
  } warnings;
  // Holds a copy of the settings from their last commit, so without the changes of the current
  // frame.
  struct Stored : engine::Tracked {
    explicit Stored(const engine::KeyValueStore& from) : settings(from) {}
    void Keep() { values = settings.All(); }
    const engine::KeyValueStore& settings;
    engine::StoredValues values;
  } stored{settings};
  CommonFiles catalogue;
  Player* player = nullptr;
};

}  // namespace game
