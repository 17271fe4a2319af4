// All that is saved on a device as one record, which travels to others. Members and their order are
// those of copies that players have.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Task.h"
#include "game/core/CachedPrefsValue.h"
#include "game/core/FileSystem.h"
#include "game/core/SaveKey.h"
#include "game/core/services/RawJson.h"

namespace game {

// One of the characters. Lists are carried as their owners saved them.
struct CharacterData {
  std::string Name;  // the id; older games had no other name
  std::string name;
  std::string Class;
  int version = 0;
  std::int64_t gameTime = 0;
  int Lvl = 0;
  float CurrentExp = 0;
  int gold = 0;
  int crystals = 0;
  int goldStorage = 0;
  int crystalsStorage = 0;
  int skillPoints = 0;
  std::vector<FileData> filesData;
  std::vector<RawJson> EquipmentItems;
  std::vector<RawJson> InventoryItems;
  std::vector<RawJson> PassiveSkillTreeIds;
  std::vector<RawJson> SkillsData;
  RawJson LvlStatModifiersData;
  std::vector<RawJson> SelectedSkills;
  std::vector<RawJson> TakenQuestsData;
  std::vector<RawJson> FinishedQuestIds;
  std::vector<RawJson> VisitedLocationIds;
  std::string LastRespawnLocationId;
  // What has no member of its own. Older copies have none of it.
  std::optional<std::vector<KeptValue>> otherValues;

  void Populate();
  void SetCurrentData() const;
  // False for heroes of a newer game.
  bool IsPlayable() const;

  static void Describe(engine::Description<CharacterData>& d);
};

struct CloudServicesData {
  int goldSharedStorage = 0;
  int crystalsSharedStorage = 0;
  // From the time when all characters had one purse.
  int Gold = 0;
  int Crystals = 0;
  int Orbs = 0;
  std::vector<CharacterData> CharactersData;
  std::vector<RawJson> StorageItems;
  std::vector<std::string> UsedPromocodes;
  std::vector<PrefData<int>> seedsData;
  std::vector<FileData> sharedFilesData;
  std::vector<PrefData<int>> intValues;
  std::optional<int> orbsSharedStorage;  // older copies have none

  // What is saved at one moment. Takes some frames, in which the game goes on.
  static engine::Task<CloudServicesData> Populate();
  // The same at once, however long that takes.
  static CloudServicesData PopulateAtOnce();
  // Replaces what is saved, all of it at the end of this frame. Throws std::invalid_argument, with
  // nothing changed, for a copy that was made to write elsewhere.
  void SetCurrentData() const;
  bool IsEmpty() const;
  // False when a newer game has made it.
  bool IsPlayable() const;

  // As it travels. A copy may also come unpacked; what is none, or some times larger than twelve
  // heroes with full chests, throws std::runtime_error.
  static constexpr std::size_t largestText = 64 << 20;
  static engine::Task<std::string> Pack(CloudServicesData data);
  static CloudServicesData Unpack(const std::string& bytes);

  static void Describe(engine::Description<CloudServicesData>& d);

 private:
  using Steps = std::vector<std::function<void()>>;
  Steps PopulateInSteps();
  void Check() const;
};

}  // namespace game
