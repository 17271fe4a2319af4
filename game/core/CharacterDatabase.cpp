/*
 * Stores the characters as a list of ids plus separate entries for name, class, level, version and
 * gear score, whose keys end with the id. Nothing is cached here, so the methods go to the
 * key-value store on each call. The list decides which characters exist and in which order.
 * Creating, deleting and selecting finish their writes before they raise an event, so listeners
 * see the new state.
 */
#include "game/core/CharacterDatabase.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/device/Cipher.h"
#include "engine/device/Unicode.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"

namespace game {
namespace {

constexpr const char* listKey = "CharacterNames";
constexpr const char* selectedKey = "SelectedCharacterName";

const SaveKey classKey("CharacterClass", SaveKey::Kind::Text);
const SaveKey gearScoreKey("GearScore", SaveKey::Kind::Number);

engine::KeyValueStore& Store() { return SaveSystem::Settings(); }

// Rebuilds the list of characters if it has been lost: finds all ids with a saved class and name.
// Deleted characters have neither.
std::vector<std::string> FindCharacters() {
  std::vector<std::string> ids;
  // The key for an empty id is the common start of all class keys, and what follows it is the id.
  // The map is sorted, so these keys lie side by side and the loop can stop at the first one that
  // doesn't fit. The ids come out in the order of their keys, not of their creation.
  const std::string word = classKey.Of("");
  const engine::StoredValues& all = Store().All();
  for (auto each = all.lower_bound(word); each != all.end() && each->first.starts_with(word);
       ++each) {
    std::string id = each->first.substr(word.size());
    bool isOne =
        !Store().GetString(each->first).empty() && !Store().GetString("CharacterName" + id).empty();
    if (isOne) ids.push_back(id);
  }
  return ids;
}

}  // namespace

std::vector<std::string> CharacterDatabase::CharacterIds() {
  Envelope<std::string> list;
  if (ReadRecord(Store().GetString(listKey), list)) return list.Objects;
  list.Objects = FindCharacters();
  // An empty result isn't saved, so the next call searches again.
  if (!list.Objects.empty()) OverwriteCharacterIds(list.Objects);
  return list.Objects;
}

void CharacterDatabase::OverwriteCharacterIds(const std::vector<std::string>& ids) {
  SaveListPrefs(listKey, ids);
}

// If the saved selection isn't in the list of characters, the first character counts as selected.
std::string CharacterDatabase::CurrentCharId() {
  auto ids = CharacterIds();
  std::string selected = Store().GetString(selectedKey);
  if (ids.empty() || std::ranges::count(ids, selected)) return ids.empty() ? "" : selected;
  return ids.front();
}

std::string CharacterDatabase::GetName(const std::string& id) {
  if (!std::ranges::count(CharacterIds(), id)) return "";
  std::string name = Store().GetString("CharacterName" + id);
  if (!name.empty()) return name;
  // The id becomes the saved name. FindCharacters skips characters without a name, so this also
  // keeps the character from getting lost in a rebuild.
  Store().SetString("CharacterName" + id, id);
  return id;
}

void CharacterDatabase::SetName(const std::string& id, std::string_view name) {
  Store().SetString("CharacterName" + id, name);
}

std::string CharacterDatabase::GetClass(const std::string& id) {
  return Store().GetString(classKey.Of(id));
}

void CharacterDatabase::SetClass(const std::string& id, std::string_view name) {
  Store().SetString(classKey.Of(id), name);
}

int CharacterDatabase::GetLvl(const std::string& id) { return Store().GetInt("Lvl" + id, 1); }

void CharacterDatabase::SetLvl(const std::string& id, int level) {
  Store().SetInt("Lvl" + id, std::max(level, 1));
}

// A character without this entry counts as version 1, whereas CreateChar writes 2.
int CharacterDatabase::GetVersion(const std::string& id) {
  return Store().GetInt("Version" + id, 1);
}

void CharacterDatabase::SetVersion(const std::string& id, int version) {
  Store().SetInt("Version" + id, std::clamp(version, 1, newestVersion));
}

int CharacterDatabase::GetGearScore(const std::string& id) {
  return Store().GetInt(gearScoreKey.Of(id));
}

void CharacterDatabase::SetGearScore(float gearScore, const std::string& id) {
  // Converting a float that doesn't fit into an int is undefined, so NaN becomes 0 and other
  // values are limited first. The limit is a double because a float would round 2147483647 up to
  // 2147483648. The cast drops the fraction: 812.9 is saved as 812.
  constexpr double largest = std::numeric_limits<int>::max();
  double score = std::isnan(gearScore) ? 0 : std::clamp<double>(gearScore, -largest, largest);
  Store().SetInt(gearScoreKey.Of(id), static_cast<int>(score));
}

bool CharacterDatabase::CharWithNameExists(std::string_view name) {
  std::string wanted = engine::ToLower(name);
  return std::ranges::any_of(CharacterIds(), [&wanted](const std::string& id) {
    return engine::ToLower(GetName(id)) == wanted;
  });
}

std::string CharacterDatabase::GetNewId() {
  auto ids = CharacterIds();
  std::string id;
  do {
    id = engine::ToHex(engine::RandomBytes(4));
  } while (std::ranges::count(ids, id));
  return id;
}

std::string CharacterDatabase::CreateChar(Class characterClass, std::string_view name) {
  // Read the list before saving the new character. If the list is lost, CharacterIds() rebuilds it
  // from the saved data. It would then already contain the new character, who would be added twice.
  auto ids = CharacterIds();
  std::string id = GetNewId();
  // GetNewId only compares with the list, so the id could be that of a deleted character. Clearing
  // comes first so that it can't remove the values written below.
  DeleteAllDataOf(id);
  Store().SetString(classKey.Of(id), engine::NameOf(characterClass));
  Store().SetString("CharacterName" + id, name);
  Store().SetInt("Lvl" + id, 1);
  Store().SetInt("Version" + id, 2);
  ids.push_back(id);
  OverwriteCharacterIds(ids);
  if (ids.size() == 1) FirstCharacterCreatedEvent(std::string(name), characterClass);
  return id;
}

void CharacterDatabase::DeleteChar(const std::string& id) {
  auto ids = CharacterIds();
  if (std::erase(ids, id) == 0) return;
  // Must be asked before the list is overwritten. Afterwards, CurrentCharId() would pass over the
  // deleted id and the answer would be false.
  bool wasSelected = CurrentCharId() == id;
  OverwriteCharacterIds(ids);
  Store().SetString("CharacterName" + id, "");
  Store().SetInt("Lvl" + id, 1);
  if (wasSelected) Store().SetString(selectedKey, ids.empty() ? "" : ids.front());
  DeleteAllDataOf(id);
  if (wasSelected) CharacterChangedEvent();
}

// Doesn't check the id. If it is unknown, CurrentCharId() falls back to the first character.
void CharacterDatabase::SelectChar(const std::string& id) {
  Store().SetString(selectedKey, id);
  CharacterChangedEvent();
}

void DeleteAllDataOf(const std::string& id) {
  SaveKey::ClearAll(id);
  SaveSystem::DeleteFolder("PlayerData/Char_" + id);
}

}  // namespace game
