#include "game/world/locations/LocationData.h"

#include <map>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/characters/actors/Player.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/loot/DropManager.h"
#include "game/loot/GroundLoot.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"

namespace game {

namespace {

struct SerializedDataEntry {
  std::string id;
  std::string sd;

  static void Describe(engine::Description<SerializedDataEntry>& d) {
    d.Field("id", &SerializedDataEntry::id).Field("sd", &SerializedDataEntry::sd);
  }
};

// The loot on the ground is saved under this id, among the records of the objects.
constexpr const char* lootId = "$loot";

struct SavedPile {
  std::string item;
  CurrencyType currency{};
  int amount = 0;

  static void Describe(engine::Description<SavedPile>& d) {
    d.Field("item", &SavedPile::item)
        .Field("currency", &SavedPile::currency)
        .Field("amount", &SavedPile::amount);
  }
};

std::string DescribeLoot() {
  Envelope<SavedPile> saved;
  for (const LootPile& each : GroundLoot::All()) {
    saved.Objects.push_back(
        {each.item ? each.item->GetSavedText() : "", each.currency, each.amount});
  }
  return saved.Objects.empty() ? "" : engine::ToJson(saved);
}

// Puts saved loot at the feet of the hero, who can pick up all of it without moving.
void DropSavedLoot(const std::string& saved, engine::Vector2 at) {
  Envelope<SavedPile> piles;
  ReadRecord(saved, piles);
  for (const auto& [text, currency, amount] : piles.Objects) {
    ObjectData data;
    if (text.empty()) {
      if (amount <= 0) continue;
      DropManager::DropPile(currency, amount, at)
          .Object()
          .GetRequired<engine::Body>()
          .SetVelocity({});
    } else if (ReadRecord(text, data)) {
      auto item = ItemFiles::Instance()->TryGetItemFromData(data.SerializedObject);
      if (item && item->Amount() > 0) DropManager::DropItem(item, at, {});
    }
  }
}

}  // namespace

void LocationDataManager::Initialize(Location& location, Begin begin) {
  const bool goesOnHere = LocationManager::Instance()->GoesOnIn(location);
  savePath = CharacterKey(Player::Current()->Id(),
                          "Location_" + (goesOnHere ? location.Asset().Id() : "home"));
  if (goesOnHere) FindThings(location);
  Load(location, begin);
  isDirty = begin == Begin::Anew;
  GroundLoot::Changed.Add(this, &LocationDataManager::OnLootChanged);
  SaveSystem::Saving.Add(this, &LocationDataManager::SaveIfDirty);
}

void LocationDataManager::FindThings(const Location& location) {
  std::map<std::string, int> known;
  for (auto* each : location.Object().GetAllInChildren<ISavableEntity<>>(true)) {
    const std::string id = each->Id();
    const int number = ++known[id];
    elements.push_back({each, number == 1 ? id : id + "#" + std::to_string(number), ""});
  }
}

void LocationDataManager::Interrupt() {
  isInterrupted = true;
  // Save even if SaveSoon wasn't called: not all entities call it when their state changes.
  Save(DescribeLoot());
}

void LocationDataManager::OnDisable() {
  if (!isInterrupted) Save("");
}

void LocationDataManager::SaveIfDirty() {
  if (IsRunning() && std::exchange(isDirty, false)) Save(DescribeLoot());
}

void LocationDataManager::Load(const Location& location, Begin begin) {
  std::map<std::string, std::string> saved;
  for (const auto& [id, data] : LoadList<SerializedDataEntry>(savePath)) saved.emplace(id, data);
  // Drop the loot where the hero starts, and not where it lay before: monsters on the way there are
  // alive again.
  DropSavedLoot(std::exchange(saved[lootId], ""), location.StartPosition());
  if (begin == Begin::Anew) return;
  for (Element& each : elements) {
    each.data = std::exchange(saved[each.id], "");
    if (!each.data.empty()) each.entity->SetData(each.data);
  }
  // Keep the records of objects that don't exist at present. They may exist again when the location
  // is loaded the next time.
  for (const auto& [id, data] : saved) {
    if (!data.empty()) elements.push_back({{}, id, data});
  }
}

void LocationDataManager::Save(const std::string& loot) {
  if (savePath.empty()) return;
  std::vector<SerializedDataEntry> entries;
  for (Element& each : elements) {
    if (each.entity) each.data = each.entity->GetData();
    if (!each.data.empty()) entries.push_back({each.id, each.data});
  }
  if (!loot.empty()) entries.push_back({lootId, loot});
  SaveList(savePath, entries);
}

}  // namespace game
