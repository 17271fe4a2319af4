#include "game/devtools/tables/Purposes.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

#include "engine/content/Assets.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/ISocketable.h"
#include "game/items/kinds/BountyItem.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/kinds/ToolItem.h"
#include "game/items/money/CurrencyItem.h"

namespace game {
namespace {

// Members of content files that name items which the player pays or gives away. Items in all other
// members count as given to the player.
constexpr std::array takers{"requiredComponents",
                            "ingredients",
                            "ingredientAssets",
                            "substanceAsset",
                            "itemBasePrice",
                            "priceItemAsset",
                            "pricesInfo",
                            "entranceFee",
                            "price",
                            "goalAssets",
                            "progressItemAsset",

                            "GoldItemBase",
                            "CrystalItemBase",
                            "GemDustAsset",
                            "MagicSubstanceAsset",
                            "EssenceOfEnlightenmentAsset"};
// This member of an item's file contains the item's price and what melting the item gives.
// Purposes::Read skips the member, because NoteOwnUses asks the item itself.
constexpr const char* itsWorth = "values";
// An action of the class GiveItem gives items to the player, and one of the class RemoveItem takes
// items away. For items in such an action, only this class counts, and not the name of the member.
constexpr const char* giver = "GiveItem";
constexpr const char* taker = "RemoveItem";

// Folders with content files in which no item is found or used.
constexpr std::array unrelated{"texts", "art", "devtools", "legacy_items", "interface", "core"};

// Makes a readable name of a key: "shops/ash" becomes "shop ash".
std::string NameOf(const std::string& key) {
  if (key == "items/files") return "benches";
  std::string folder = key.substr(0, key.find('/'));
  if (folder == "recipes") return "recipe";
  if (folder.ends_with('s')) folder.pop_back();
  return folder + " " + key.substr(key.rfind('/') + 1);
}

}  // namespace

Purposes::Purposes(engine::Assets& ownAssets, const std::vector<std::filesystem::path>& folders)
    : assets(ownAssets) {
  for (const auto& asset : assets.GetAll<ItemAsset>("items")) NoteOwnUses(*asset);
  const ItemFiles& files = *ItemFiles::Instance();
  for (const auto& money : {files.GoldItemBase, files.CrystalItemBase}) {
    purposes[money.Get()].sources.insert("every monster");
  }
  for (const std::string& key : assets.KeysBelow("")) {
    if (std::ranges::find(unrelated, key.substr(0, key.find('/'))) != unrelated.end()) continue;
    for (const auto& folder : folders) {
      std::ifstream file(folder / (key + ".json"), std::ios::binary);
      engine::Json json;
      std::string error;
      const std::string text{std::istreambuf_iterator<char>(file), {}};
      if (engine::ParseJson(text, json, error)) Read(json, {NameOf(key)});
    }
  }
}

void Purposes::Read(const engine::Json& json, Place place) {
  if (json.is_string()) return Note(json.get<std::string>(), place);
  if (!json.is_structured()) return;
  if (json.is_object() && json.contains("$class")) {
    if (json["$class"] == giver) place.isUse = false;
    if (json["$class"] == taker) place.isUse = true;
  }
  for (const auto& [name, member] : json.items()) {
    if (name == itsWorth) continue;
    Place below = place;
    if (std::ranges::find(takers, name) != takers.end()) below.isUse = true;
    Read(member, below);
  }
}

void Purposes::Note(const std::string& key, const Place& place) {
  if (!key.starts_with("items/")) return;
  if (assets.Exists(key)) {
    const auto asset = assets.Get<engine::Asset>(key);
    auto* item = dynamic_cast<const ItemAsset*>(asset.Get());
    if (item) (place.isUse ? purposes[item].uses : purposes[item].sources).insert(place.who);
    return;
  }
  // The key may also name a whole folder of items, for example in a loot pool.
  for (const auto& item : assets.GetAll<ItemAsset>(key))
    purposes[item.Get()].sources.insert(place.who);
}

void Purposes::NoteOwnUses(const ItemAsset& asset) {
  auto& uses = purposes[&asset].uses;
  const auto item = asset.GetItemInstance();
  if (dynamic_cast<IEquipable*>(item.get())) uses.insert("worn");
  if (dynamic_cast<ISocketable*>(item.get()) || dynamic_cast<CardItem*>(item.get())) {
    uses.insert("put into gear");
  }
  if (dynamic_cast<ToolItem*>(item.get())) uses.insert("a tool");
  if (dynamic_cast<BountyItem*>(item.get())) uses.insert("worth its price");
  auto* meltable = dynamic_cast<IMeltable*>(item.get());
  const ItemAssetInfo left = meltable ? meltable->GetMeltResource() : ItemAssetInfo();
  if (!left.IsDefault()) purposes[left.Asset()].sources.insert("melting");
  auto* active = dynamic_cast<IHasActions*>(item.get());
  if (active && !active->GetActionsData().empty()) uses.insert("used from the bag");
}

}  // namespace game
