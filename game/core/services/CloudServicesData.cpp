/*
 * Collects the whole save into one CloudServicesData and writes such a copy back over the current
 * save. Reading is cut into small steps, which run either over several frames or all at once; Pack
 * and Unpack turn the result into compressed JSON and back. Writing goes through SetCurrentData,
 * which checks the names in the copy before it changes anything. The tables of key words at the
 * top drive both directions, so reading and writing use the same keys.
 */
#include "game/core/services/CloudServicesData.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <future>
#include <stdexcept>

#include "engine/content/GZip.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/foundation/CurrencyType.h"

namespace game {
namespace {

constexpr const char* storageKey = "Storage";
constexpr const char* promocodesKey = "UsedPromocodes";
constexpr const char* expWord = "CurrentExp";
constexpr const char* timeWord = "GameTime";
constexpr const char* pointsWord = "LvlStatModifiersData";
constexpr const char* respawnWord = "LastRespawnLocationId";
// Populate puts these zeros into the copy if a character has no saved points, so that the field
// still holds a complete object.
constexpr const char* noPoints =
    R"({"AvailablePoints":0,"Strength":0,"Stamina":0,"Dexterity":0,"Intelligence":0})";
// The only keys of intValues that SetCurrentData accepts.
constexpr std::array<std::string_view, 2> reviewKeys{"GameRated", "RateRequests"};

// Keys of saved texts don't have this ending. PopulateInSteps appends it to the paths in a copy,
// and ReplaceFolder removes it again.
constexpr std::string_view fileEnding = ".qvx";

// A member of CharacterData, and the first word of the key under which it is saved. The rest of the
// key is the character's id.
struct NumberMember {
  const char* word;
  int CharacterData::*member;
};
// Populate, SetCurrentData and WordsOfMembers all loop over this table, so a new row is read,
// written and counted as a known word without further changes. Changing a word here would lose the
// numbers already saved under the old one.
constexpr NumberMember numbers[] = {{"Gold", &CharacterData::gold},
                                    {"Crystals", &CharacterData::crystals},
                                    {"GoldPersonalStorage", &CharacterData::goldStorage},
                                    {"CrystalsPersonalStorage", &CharacterData::crystalsStorage},
                                    {"SkillPoints", &CharacterData::skillPoints}};

// Tells LoadItems and SaveItems where a list belongs. FileOnceInSettings is written like File, but
// when the file yields no items, reading falls back to the key-value store.
enum class Place { Settings, File, FileOnceInSettings };
struct ListMember {
  const char* word;
  std::vector<RawJson> CharacterData::*member;
  Place place;
};
constexpr ListMember lists[] = {
    {"Equipment", &CharacterData::EquipmentItems, Place::FileOnceInSettings},
    {"Inventory", &CharacterData::InventoryItems, Place::FileOnceInSettings},
    {"SkillTree", &CharacterData::PassiveSkillTreeIds, Place::File},
    {"LearnedSkills", &CharacterData::SkillsData, Place::Settings},
    {"SelectedSkills", &CharacterData::SelectedSkills, Place::Settings},
    {"TakenQuestsData", &CharacterData::TakenQuestsData, Place::File},
    {"FinishedQuestIds", &CharacterData::FinishedQuestIds, Place::File},
    {"VisitedLocationIds", &CharacterData::VisitedLocationIds, Place::File}};

// The words of all keys that have their own member in CharacterData. CopyAll and RestoreAll must
// get the same set, which is why both take it from here. It is built once, at the first call.
const SaveKey::Words& WordsOfMembers() {
  static const SaveKey::Words words = [] {
    SaveKey::Words all{"CharacterClass", expWord, timeWord, pointsWord, respawnWord};
    for (const NumberMember& each : numbers) all.insert(each.word);
    for (const ListMember& each : lists) all.insert(each.word);
    return all;
  }();
  return words;
}

// For FileOnceInSettings, a missing file and an empty list look the same here: both lead to the
// second lookup. For File the settings are never read, and for Settings no file is.
std::vector<RawJson> LoadItems(const std::string& key, Place place) {
  std::vector<RawJson> list;
  if (place != Place::Settings) list = LoadList<RawJson>(key);
  if (place != Place::File && list.empty()) list = LoadListPrefs<RawJson>(key);
  return list;
}

void SaveItems(const std::string& key, const std::vector<RawJson>& list, Place place) {
  if (place == Place::Settings) return SaveListPrefs(key, list);
  SaveList(key, list);
  // Delete the list that old versions of the game saved in the key-value store. LoadItems would
  // load it whenever the new list is empty.
  SaveSystem::Settings().Delete(key);
}

// Replaces all files of a folder with those of a backup copy. If the copy contains both a text and
// the backup file of this text, both are saved under the same key. The backup file comes first, so
// that the text itself overwrites it.
void ReplaceFolder(const std::string& folder, const std::vector<FileData>& files) {
  // Saving alone would only overwrite. Texts that exist now but not in the copy must go too, or
  // they would mix with the restored state.
  SaveSystem::DeleteFolder(folder);
  for (const std::string& end : {std::string(fileEnding) + ".backup", std::string(fileEnding)}) {
    for (const FileData& file : files) {
      if (!file.relativePath.ends_with(end)) continue;
      // "Map/1.qvx.backup" and "Map/1.qvx" both become "Map/1". A name with the longer ending
      // doesn't end with the shorter one, so each file is saved in one pass at most, and files
      // with other endings are skipped.
      std::string name = file.relativePath.substr(0, file.relativePath.size() - end.size());
      SaveSystem::SaveText(folder + "/" + name, file.contents);
    }
  }
}

std::string FolderOf(const std::string& id) { return "PlayerData/Char_" + id; }
constexpr const char* sharedFolder = "PlayerData/Shared";

void Refuse(const std::string& what) {
  throw std::invalid_argument("\"" + what + "\" in a copy of save data leads out of its folder");
}

// Throws if a name can't be used as a file name. The limit applies to each part between
// separators, not to the whole path: two folders of 150 characters pass, a single part of 201
// doesn't.
void CheckName(const std::string& name) {
  // File systems allow names of 255 bytes. Leave room for the endings that are added to the names.
  constexpr std::size_t longest = 200;
  for (const std::filesystem::path& part : std::filesystem::path(name)) {
    if (part.native().size() > longest) Refuse(name);
  }
  // System calls end a path at the first zero character, so the file they open would differ from
  // the name that was checked.
  if (name.find('\0') != name.npos) Refuse(name);
}

// The shared folder also stands in for the folders of characters: both kinds lie directly in
// PlayerData, and only the relative path differs from file to file.
void CheckFiles(const std::vector<FileData>& files) {
  for (const FileData& file : files) {
    FileSystem::Inside(sharedFolder, file.relativePath);
    CheckName(file.relativePath);
  }
}

}  // namespace

void CharacterData::Describe(engine::Description<CharacterData>& d) {
  d.Field("Name", &CharacterData::Name)
      .Field("name", &CharacterData::name)
      .Field("Class", &CharacterData::Class)
      .Field("version", &CharacterData::version)
      .Field("gameTime", &CharacterData::gameTime)
      .Field("Lvl", &CharacterData::Lvl)
      .Field("CurrentExp", &CharacterData::CurrentExp)
      .Field("gold", &CharacterData::gold)
      .Field("crystals", &CharacterData::crystals)
      .Field("goldStorage", &CharacterData::goldStorage)
      .Field("crystalsStorage", &CharacterData::crystalsStorage)
      .Field("skillPoints", &CharacterData::skillPoints)
      .Field("filesData", &CharacterData::filesData)
      .Field("EquipmentItems", &CharacterData::EquipmentItems)
      .Field("InventoryItems", &CharacterData::InventoryItems)
      .Field("PassiveSkillTreeIds", &CharacterData::PassiveSkillTreeIds)
      .Field("SkillsData", &CharacterData::SkillsData)
      .Field("LvlStatModifiersData", &CharacterData::LvlStatModifiersData)
      .Field("SelectedSkills", &CharacterData::SelectedSkills)
      .Field("TakenQuestsData", &CharacterData::TakenQuestsData)
      .Field("FinishedQuestIds", &CharacterData::FinishedQuestIds)
      .Field("VisitedLocationIds", &CharacterData::VisitedLocationIds)
      .Field("LastRespawnLocationId", &CharacterData::LastRespawnLocationId)
      .Field("otherValues", &CharacterData::otherValues);
}

// Name must already hold the character's id, because it ends every key read here: with the id 7,
// the gold is under "Gold7". The lower-case name is looked up by that id. filesData isn't filled
// here but by separate steps of PopulateInSteps.
void CharacterData::Populate() {
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  name = CharacterDatabase::GetName(Name);
  Class = CharacterDatabase::GetClass(Name);
  version = CharacterDatabase::GetVersion(Name);
  Lvl = CharacterDatabase::GetLvl(Name);
  gameTime = SaveSystem::LoadTime(timeWord + Name);
  CurrentExp = settings.GetFloat(expWord + Name);
  for (const auto& [word, member] : numbers) this->*member = settings.GetInt(word + Name);
  for (const auto& [word, member, place] : lists) this->*member = LoadItems(word + Name, place);
  LvlStatModifiersData = LoadObject<RawJson>(pointsWord + Name);
  if (!LvlStatModifiersData.value) ReadRecord(noPoints, LvlStatModifiersData);
  LastRespawnLocationId = settings.GetString(respawnWord + Name);
  otherValues = SaveKey::CopyAll(Name, WordsOfMembers());
}

// Writes every member under the keys that Populate reads. Name decides which character is
// overwritten, and the files come last, replacing the character's whole folder.
void CharacterData::SetCurrentData() const {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  CharacterDatabase::SetLvl(Name, Lvl);
  CharacterDatabase::SetName(Name, name);
  CharacterDatabase::SetClass(Name, Class);
  CharacterDatabase::SetVersion(Name, version);
  for (const auto& [word, member] : numbers) settings.SetInt(word + Name, this->*member);
  settings.SetFloat(expWord + Name, CurrentExp);
  SaveSystem::SaveTime(gameTime, timeWord + Name);
  for (const auto& [word, member, place] : lists) SaveItems(word + Name, this->*member, place);
  SaveObject(pointsWord + Name, LvlStatModifiersData);
  settings.SetString(respawnWord + Name, LastRespawnLocationId);
  // A copy without this field leaves the character's other values on the device as they are.
  if (otherValues) SaveKey::RestoreAll(Name, *otherValues, WordsOfMembers());
  ReplaceFolder(FolderOf(Name), filesData);
}

// The class must exist in this build, and a character saved with a newer data version than this
// build knows is refused. Older versions pass.
bool CharacterData::IsPlayable() const {
  return engine::ByName<game::Class>(Class) && version <= CharacterDatabase::newestVersion;
}

void CloudServicesData::Describe(engine::Description<CloudServicesData>& d) {
  d.Field("goldSharedStorage", &CloudServicesData::goldSharedStorage)
      .Field("crystalsSharedStorage", &CloudServicesData::crystalsSharedStorage)
      .Field("Gold", &CloudServicesData::Gold)
      .Field("Crystals", &CloudServicesData::Crystals)
      .Field("Orbs", &CloudServicesData::Orbs)
      .Field("CharactersData", &CloudServicesData::CharactersData)
      .Field("StorageItems", &CloudServicesData::StorageItems)
      .Field("UsedPromocodes", &CloudServicesData::UsedPromocodes)
      .Field("seedsData", &CloudServicesData::seedsData)
      .Field("sharedFilesData", &CloudServicesData::sharedFilesData)
      .Field("intValues", &CloudServicesData::intValues)
      .Field("orbsSharedStorage", &CloudServicesData::orbsSharedStorage);
}

// Lists the keys and characters at once, but leaves the reading to the returned steps. These keep
// references to this object and its lists, so it must stay in place, and CharactersData must not
// grow, until the last step has run.
CloudServicesData::Steps CloudServicesData::PopulateInSteps() {
  Steps steps;
  auto addFiles = [&steps](const std::string& folder, std::vector<FileData>& files) {
    for (const std::string& key : SaveSystem::KeysBelow(folder)) {
      // Cuts off the folder and the slash after it: "PlayerData/Shared/Map" becomes "Map.qvx".
      std::string path = key.substr(folder.size() + 1).append(fileEnding);
      steps.push_back([&files, key, path] {
        const std::string text = LoadAsItIs(key);
        // The text is read later than its key was listed. If nothing is left by then, the copy
        // gets no entry for it.
        if (!text.empty()) files.push_back({path, text});
      });
    }
  };
  steps.push_back([this] {
    goldSharedStorage = SaveSystem::LoadCurrency(CurrencyType::Gold, storageKey);
    crystalsSharedStorage = SaveSystem::LoadCurrency(CurrencyType::Crystals, storageKey);
    orbsSharedStorage = SaveSystem::LoadCurrency(CurrencyType::Orbs, storageKey);
    Gold = SaveSystem::LoadCurrency(CurrencyType::Gold, "");
    Crystals = SaveSystem::LoadCurrency(CurrencyType::Crystals, "");
    Orbs = SaveSystem::LoadCurrency(CurrencyType::Orbs, "");
    StorageItems = LoadItems(storageKey, Place::FileOnceInSettings);
    UsedPromocodes = LoadListPrefs<std::string>(promocodesKey);
    seedsData = Seeds::GetSeedsData();
    for (std::string_view key : reviewKeys) {
      intValues.push_back(ReadIntPrefData(std::string(key)));
    }
  });
  // All characters are added before any step refers to one. Growing the vector inside the next
  // loop could move its elements, and the earlier steps would point to freed memory.
  for (const std::string& id : CharacterDatabase::CharacterIds()) {
    CharactersData.emplace_back().Name = id;
  }
  for (CharacterData& each : CharactersData) {
    steps.push_back([&each] { each.Populate(); });
    addFiles(FolderOf(each.Name), each.filesData);
  }
  addFiles(sharedFolder, sharedFilesData);
  return steps;
}

// Reads the save over many frames and starts again if the store has changed meanwhile, so it
// finishes only after a pass without any save. Throws if there was a problem with reading.
engine::Task<CloudServicesData> CloudServicesData::Populate() {
  using Clock = std::chrono::steady_clock;
  constexpr std::chrono::milliseconds share(4);  // how long to read data in each frame
  engine::World& world = engine::World::Current();
  CloudServicesData data;
  for (bool isConsistent = false; !isConsistent;) {
    // Every save changes the key-value store, even a save that only writes a file. So if the store
    // is still the same after reading, all data belongs to the same moment.
    const engine::StoredValues before = SaveSystem::Settings().All();
    // Each attempt starts with empty lists, because the steps append to them. The new steps are
    // made only after this reset, so that they refer to the current lists.
    data = {};
    const Steps steps = data.PopulateInSteps();
    Clock::time_point begin = Clock::now();
    for (std::size_t i = 0; i < steps.size(); ++i) {
      steps[i]();
      // The time is tested after each step, not within one. Steps of 3 and 2 milliseconds add up
      // to 5, so the next one waits for another poll, but a single long step can exceed the share.
      if (Clock::now() - begin < share) continue;
      co_await world.NextPoll();
      begin = Clock::now();
    }
    co_await world.NextPoll();
    isConsistent = SaveSystem::Settings().All() == before;
  }
  // Data that can't be read looks like data that never existed. Don't make a copy that lacks it.
  if (SaveSystem::ProblemOfReading() != engine::StorageProblem::None) {
    throw std::runtime_error("the save files can't be read");
  }
  co_return data;
}

// Runs the same steps without giving up control, so no later frame can change the save between two
// of them and no second attempt is needed.
CloudServicesData CloudServicesData::PopulateAtOnce() {
  CloudServicesData data;
  for (const auto& step : data.PopulateInSteps()) step();
  return data;
}

void CloudServicesData::Check() const {
  CheckFiles(sharedFilesData);
  for (const CharacterData& each : CharactersData) {
    // The id becomes part of a folder name and of keys. With a separator or "..", as in
    // "1/../../x", the character's folder could end up somewhere else.
    if (each.Name.find_first_of("/\\") != std::string::npos ||
        each.Name.find("..") != std::string::npos) {
      Refuse(each.Name);
    }
    CheckName(each.Name);
    CheckFiles(each.filesData);
  }
}

void CloudServicesData::SetCurrentData() const {
  // This comes before the first write, so a refused copy throws while the current save is still
  // untouched.
  Check();
  SaveSystem::SaveCurrency(CurrencyType::Gold, Gold, "");
  SaveSystem::SaveCurrency(CurrencyType::Crystals, Crystals, "");
  SaveSystem::SaveCurrency(CurrencyType::Orbs, Orbs, "");
  SaveSystem::SaveCurrency(CurrencyType::Gold, goldSharedStorage, storageKey);
  SaveSystem::SaveCurrency(CurrencyType::Crystals, crystalsSharedStorage, storageKey);
  // A copy without this amount must not reset it to zero, so the device keeps its own.
  if (orbsSharedStorage) {
    SaveSystem::SaveCurrency(CurrencyType::Orbs, *orbsSharedStorage, storageKey);
  }

  std::vector<std::string> ids;
  for (const CharacterData& each : CharactersData) {
    // The first entry of an id wins: the ids 3, 5, 3 save two characters, and the second 3 is
    // ignored. An empty id would give keys without an owner.
    if (each.Name.empty() || std::ranges::count(ids, each.Name)) continue;
    each.SetCurrentData();
    ids.push_back(each.Name);
  }
  // If the copy holds no usable character, the device keeps its list of characters and its
  // selection. Otherwise the first one restored becomes the selected one.
  if (!ids.empty()) {
    CharacterDatabase::OverwriteCharacterIds(ids);
    CharacterDatabase::SelectChar(ids.front());
  }

  SaveItems(storageKey, StorageItems, Place::FileOnceInSettings);
  SaveListPrefs(promocodesKey, UsedPromocodes);
  Seeds::SetData(seedsData);
  for (const auto& [key, value] : intValues) {
    // These keys go into the store unchanged. Without the test, a copy could overwrite any number
    // there, such as a character's gold.
    if (std::ranges::count(reviewKeys, key)) SaveSystem::Settings().SetInt(key, value);
  }
  ReplaceFolder(sharedFolder, sharedFilesData);
}

// intValues doesn't count, because PopulateInSteps adds its entries even if the player has saved
// nothing.
bool CloudServicesData::IsEmpty() const {
  return goldSharedStorage == 0 && crystalsSharedStorage == 0 && Gold == 0 && Crystals == 0 &&
         CharactersData.empty() && StorageItems.empty() && UsedPromocodes.empty() &&
         seedsData.empty() && sharedFilesData.empty();
}

// One character that this build can't play makes the whole copy unplayable. A copy without
// characters is playable.
bool CloudServicesData::IsPlayable() const {
  return std::ranges::all_of(CharactersData, &CharacterData::IsPlayable);
}

// Compresses in another thread, because that takes longer than a frame.
engine::Task<std::string> CloudServicesData::Pack(CloudServicesData data) {
  // The thread reads the coroutine's own copy of the data. If the coroutine is destroyed early,
  // the destructor of this future waits for the thread, and only then does the data go.
  std::future<std::string> packing =
      std::async(std::launch::async, [&data] { return engine::GZip(engine::ToJson(data)); });
  // Asks without waiting, so that the frame goes on while the thread works.
  while (packing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
    co_await engine::World::Current().NextPoll();
  }
  // If packing failed in the thread, its exception is thrown again here.
  co_return packing.get();
}

// Accepts compressed and plain JSON. Throws for anything else, and also for names that Check
// refuses, so a caller learns this before it starts to restore.
CloudServicesData CloudServicesData::Unpack(const std::string& bytes) {
  const std::optional<std::string> text =
      engine::IsGZip(bytes) ? engine::GUnzip(bytes, largestText) : bytes;
  CloudServicesData data;
  // Plain text hasn't passed through GUnzip with its limit, so its size is tested here.
  if (!text || text->size() > largestText || !ReadRecord(*text, data)) {
    throw std::runtime_error("this isn't a copy of save data");
  }
  data.Check();
  return data;
}

}  // namespace game
