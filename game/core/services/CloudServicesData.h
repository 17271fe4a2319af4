// All save data of a device as one record: a backup copy, which can also be moved to other devices.
// Players have such copies, so the members and their order must not change.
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

// The data of one character. Lists are copied in the form in which their modules save them.
struct CharacterData {
  std::string Name;  // the id, which was also the character's name in old versions of the game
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
  // The values of all SaveKeys that have no member here. Backup copies from old versions of the
  // game don't contain otherValues.
  std::optional<std::vector<KeptValue>> otherValues;

  void Populate();
  void SetCurrentData() const;
  // False for characters from a newer version of the game.
  bool IsPlayable() const;

  static void Describe(engine::Description<CharacterData>& d);
};

struct CloudServicesData {
  int goldSharedStorage = 0;
  int crystalsSharedStorage = 0;
  // Balances from the time when all characters shared their money.
  int Gold = 0;
  int Crystals = 0;
  int Orbs = 0;
  std::vector<CharacterData> CharactersData;
  std::vector<RawJson> StorageItems;
  std::vector<std::string> UsedPromocodes;
  std::vector<PrefData<int>> seedsData;
  std::vector<FileData> sharedFilesData;
  std::vector<PrefData<int>> intValues;
  std::optional<int> orbsSharedStorage;  // missing in copies from old versions

  // Reads all save data as it is at one moment. Takes several frames, and the game goes on
  // meanwhile.
  static engine::Task<CloudServicesData> Populate();
  // Reads all save data within this call, no matter how long it takes.
  static CloudServicesData PopulateAtOnce();
  // Replaces all save data at the end of this frame. If the copy contains a path that leads out of
  // the save folder, throws std::invalid_argument and changes nothing.
  void SetCurrentData() const;
  bool IsEmpty() const;
  // False if the copy contains characters from a newer version of the game.
  bool IsPlayable() const;

  // Pack compresses a backup copy for a file or the cloud. Unpack also accepts uncompressed copies.
  // It throws std::runtime_error if the bytes aren't a copy, or if the text is longer than
  // largestText, which is several times what twelve heroes with full chests need.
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
