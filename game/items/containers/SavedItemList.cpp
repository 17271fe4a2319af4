#include "game/items/containers/SavedItemList.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/object/Log.h"
#include "game/core/SavedRecords.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/items/OlderItems.h"

namespace game {
namespace {

// Older versions of the game saved several lists one after the other, and could be killed in
// between. So they first wrote the new texts of all these lists into one file with this key. If
// that file still exists, the save was interrupted, and FinishInterruptedSave completes it.
constexpr const char* pendingKey = "PendingItems";

struct PendingFile {
  std::string key;
  std::string text;

  static void Describe(engine::Description<PendingFile>& d) {
    d.Field("key", &PendingFile::key).Field("text", &PendingFile::text);
  }
};

std::vector<SavedItemList*>& All() {
  static std::vector<SavedItemList*> all;
  return all;
}

void FinishInterruptedSave() {
  if (!SaveSystem::FileExists(pendingKey)) return;
  for (const PendingFile& file : LoadList<PendingFile>(pendingKey)) {
    SaveSystem::SaveText(file.key, file.text);
  }
  SaveSystem::DeleteFile(pendingKey);
}

std::vector<ObjectData> LoadEntries(const std::string& key) {
  Envelope<ObjectData> saved;
  std::string damaged;
  bool sound = SaveSystem::LoadText(key, [&](const std::string& text) {
    if (ReadRecord(text, saved)) return true;
    if (damaged.empty()) damaged = text;
    return false;
  });
  // Keep a copy of the damaged text, which can perhaps be repaired by hand. The next save replaces
  // the original.
  if (!damaged.empty()) SaveSystem::SaveText(key + "Damaged", damaged);
  if (!saved.Objects.empty()) return saved.Objects;

  // Older versions of the game kept lists in the key-value store.
  auto older = LoadListPrefs<ObjectData>(key);
  if (!older.empty() || (!sound && damaged.empty() && !SaveSystem::FileExists(key))) {
    SaveList(key, older);
    if (!older.empty()) SaveSystem::Settings().SetString(key, "");
  }
  return older;
}

std::shared_ptr<Item> Read(const ObjectData& entry) {
  const auto& files = ItemFiles::Instance();
  std::shared_ptr<Item> item = files->TryGetItemFromData(entry.SerializedObject);
  if (!item && files->OlderItems) item = files->OlderItems->TryRead(entry);
  const auto* stack = dynamic_cast<const IHasAmount*>(item.get());
  return stack && stack->Amount() <= 0 ? nullptr : item;
}

}  // namespace

SavedItemList::SavedItemList(std::string ownKey, std::function<Items()> ownItems)
    : key(std::move(ownKey)), items(std::move(ownItems)) {
  if (All().empty()) SaveSystem::Saving.Add(&SavedItemList::SaveAllDirty);
  All().push_back(this);
}

SavedItemList::~SavedItemList() {
  std::erase(All(), this);
  if (All().empty()) SaveSystem::Saving.Remove(&SavedItemList::SaveAllDirty);
}

SavedItemList::Items SavedItemList::Load() {
  FinishInterruptedSave();
  unknown.clear();
  Items loaded;
  for (const ObjectData& entry : LoadEntries(key)) {
    auto item = Read(entry);
    if (!item && !entry.IsEmpty()) {
      const std::string& text = unknown[loaded.size()] = engine::ToJson(entry);
      engine::LogWarning("An item in " + key +
                         " can't be read. It stays in the file unchanged: " + text);
    }
    loaded.push_back(std::move(item));
  }
  return loaded;
}

// Items are saved by position. So the text contains empty entries for empty slots, except at the
// end.
std::string SavedItemList::Text() const {
  static const std::string empty = engine::ToJson(ObjectData{});
  std::vector<const std::string*> entries;
  Items present = items();
  for (const auto& item : present) entries.push_back(item ? &item->GetSavedText() : &empty);
  for (const auto& [position, entry] : unknown) {
    bool isFree = position < entries.size() && entries[position] == &empty;
    (isFree ? entries[position] : entries.emplace_back()) = &entry;
  }
  while (!entries.empty() && entries.back() == &empty) entries.pop_back();

  std::string text = "{\"Objects\":[";
  text.reserve(
      // 32 characters are reserved for the checksum.
      std::accumulate(entries.begin(), entries.end(), text.size() + 32,
                      [](std::size_t sum, const auto* each) { return sum + each->size() + 1; }));
  for (std::size_t i = 0; i < entries.size(); ++i) {
    if (i > 0) text += ',';
    text += *entries[i];
  }
  text += "]}";
  return text;
}

void SavedItemList::Save() {
  dirty = true;
  SaveAllDirty();
}

void SavedItemList::SaveAllDirty() {
  for (SavedItemList* file : All()) {
    if (!std::exchange(file->dirty, false)) continue;
    // If one list can't be written, go on with the others. The money of this frame is saved, so its
    // goods must be, too.
    try {
      SaveSystem::SaveText(file->key, file->Text());
    } catch (...) {
      engine::LogException("saving " + file->key);
    }
  }
}

}  // namespace game
