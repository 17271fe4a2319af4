#include "game/ui/saves/GameServices.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/content/GZip.h"
#include "engine/device/Cipher.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SavedRecords.h"
#include "game/core/Settings.h"
#include "game/core/TransactionalFiles.h"
#include "game/core/services/CloudServicesData.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Dates.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/saves/DataWindow.h"

namespace game {

ENGINE_CLASS(GameServices);

namespace {

constexpr const char* savedGame = "QuillmorSavedData";
constexpr const char* decidedKey = "DataWasLoaded";
constexpr const char* lastSavedKey = "LastSavedOnCloud";
constexpr const char* copiesKey = "KnownCloudCopies";
constexpr const char* lossesKey = "LostFiles";
constexpr const char* seedsKey = "SeedsInCloud";

constexpr const char* othersAreThere = "CloudHoldsOthers";
constexpr const char* copyIsDamaged = "CloudCopyDamaged";
constexpr const char* notReached = "CloudNotReached";

// Stands for a copy in the cloud that can't be read at all.
const std::string unreadableCopy = "unreadable";

// An error whose text is shown to the player without additions. After the text of any other error,
// the player also reads general advice.
struct Notice : std::runtime_error {
  using std::runtime_error::runtime_error;
};

int BestOfAll(int (*scoreOf)(const std::string& id)) {
  int best = 0;
  for (const std::string& id : CharacterDatabase::CharacterIds()) {
    best = std::max(best, scoreOf(id));
  }
  return best;
}

engine::GameServices& Service() { return *engine::World::Current().Get<engine::Services>().games; }

std::string ChecksumOf(const std::string& copy) {
  const auto digest = engine::Sha256(copy);
  return engine::ToHex({reinterpret_cast<const char*>(digest.data()), digest.size()});
}

// What this device knows about a copy of saved data in the cloud:
// - New: nothing yet
// - Ours: it contains the heroes of this device
// - Declined: the player didn't want to load it
// - Damaged: it can't be read
enum Standing { New, Ours, Declined, Damaged };

// Returns the checksum and the Standing of each copy that this device remembers. The device
// remembers only the latest copy for each Standing, with one exception: while a new copy of our own
// is being saved, the previous one counts as Ours, too. Older versions of the game stored the
// checksums under separate keys.
std::vector<PrefData<int>> KnownCopies() {
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  if (settings.Has(copiesKey)) return LoadListPrefs<PrefData<int>>(copiesKey);
  return {{settings.GetString("KnownCloudCopy"), Ours},
          {settings.GetString("DeclinedCloudCopy"), Declined},
          {settings.GetString("DamagedCloudCopy"), Damaged}};
}

Standing StandingOf(const std::string& copy) {
  if (copy.empty()) return Ours;
  const auto known = KnownCopies();
  const auto found = std::ranges::find(known, ChecksumOf(copy), &PrefData<int>::key);
  return found == known.end() ? New : static_cast<Standing>(found->value);
}

// Stores the Standing of a copy, and forgets the earlier copy with the same Standing. Copies with
// other Standings are still remembered. For example, our own copy looks damaged while it is
// incomplete. When it has fully arrived, it must still count as Ours.
void SetStanding(const std::string& copy, Standing standing) {
  const std::string sum = ChecksumOf(copy);
  auto known = KnownCopies();
  std::erase_if(known, [&](const auto& each) { return each.value == standing || each.key == sum; });
  known.push_back({sum, standing});
  SaveListPrefs(copiesKey, known);
}

// Marks a new copy as ours before it is saved to the cloud. If the power fails meanwhile, the cloud
// may contain the new copy or the previous one, so the previous one also stays ours.
void ExpectInCloud(const std::string& copy, const std::string& before) {
  const std::string sum = ChecksumOf(copy), sumBefore = ChecksumOf(before);
  auto known = KnownCopies();
  std::erase_if(known, [&](const auto& each) {
    return each.key == sum || (each.value == Ours && each.key != sumBefore);
  });
  known.push_back({sum, Ours});
  SaveListPrefs(copiesKey, known);
}

bool IsFromElsewhere(const std::string& copy) { return StandingOf(copy) != Ours; }

void SetDecided(const std::string& copy, Standing standing) {
  SaveSystem::Settings().SetInt(decidedKey, 1);
  SetStanding(copy, standing);
  SaveSystem::Settings().Flush();
}

bool IsDamaged(const std::string& copy) {
  if (copy.empty()) return false;
  try {
    CloudServicesData::Unpack(copy);
    return false;
  } catch (const std::exception&) {
    return true;
  }
}

// Forgets that the copy in the cloud is ours. From now on, the game offers this copy to the player,
// and replaces it only if the player agrees.
void DisownCopy() { SetStanding("", Ours); }

// Updates the stored list of lost data, and returns whether anything new is lost. Data is lost if
// it is damaged and there is no backup of it. While areAllRead is false, earlier losses stay on the
// list, because their files may be among those that haven't been read yet.
bool HasNewLosses(bool areAllRead) {
  std::set<std::string> lost;
  for (const auto& [key, rescue] : SaveSystem::Damaged()) {
    if (rescue != RecoveryResult::FromBackup) lost.insert(key);
  }
  const auto known = LoadListPrefs<std::string>(lossesKey);
  const bool areNew = !std::ranges::includes(known, lost);
  if (!areAllRead) lost.insert(known.begin(), known.end());
  if (!std::ranges::equal(lost, known)) {
    SaveListPrefs(lossesKey, std::vector(lost.begin(), lost.end()));
  }
  return areNew;
}

// Replaces random seeds that the game hasn't used yet by the values from the previous copy. The
// game draws such seeds anew whenever it starts. So without this function, the copy would change
// with each start, and other devices would ask the player about it again and again.
void KeepSeeds(std::vector<PrefData<int>>& seeds) {
  const auto kept = LoadListPrefs<PrefData<int>>(seedsKey);
  for (PrefData<int>& seed : seeds) {
    const auto found = std::ranges::find(kept, seed.key, &PrefData<int>::key);
    if (found != kept.end() && !SaveSystem::Settings().Has(seed.key)) seed.value = found->value;
  }
  SaveListPrefs(seedsKey, seeds);
}

bool UserHasAnyDataToSave() {
  return !CharacterDatabase::CharacterIds().empty() ||
         SaveSystem::LoadCurrency(CurrencyType::Crystals, "") > 0 ||
         SaveSystem::LoadCurrency(CurrencyType::Gold, "") > 0;
}

}  // namespace

// Leaves the current scene first: a scene saves when it ends, which would overwrite the restored
// data.
void RestoreSaves(const CloudServicesData& data) {
  SceneLoader::Instance()->LoadMenu();
  data.SetCurrentData();
  // The copy in the cloud may be the last copy of the heroes that were just replaced on this
  // device. So don't overwrite it without asking the player.
  DisownCopy();
}

void GameServices::Describe(engine::Description<GameServices>& d) {
  d.Needed("gearScoreBoard", &GameServices::gearScoreBoard)
      .Needed("levelBoard", &GameServices::levelBoard);
}

void GameServices::Start() {
  work = Report(Begin(), Services::CloudAutoSave && UserHasAnyDataToSave());
}

// When data on this device is lost, marks the copy in the cloud as not ours, because it may still
// contain this data. Do this at once, and not only when the cloud is reached: by then, the game may
// have saved new data in place of the lost data, and nothing would show the loss any more.
void GameServices::Update() {
  const auto isLost = [](const auto& each) { return each.second != RecoveryResult::FromBackup; };
  const auto count = std::ranges::count_if(SaveSystem::Damaged(), isLost);
  if (count != std::exchange(lostFiles, count) && HasNewLosses(false)) DisownCopy();
}

engine::Task<> GameServices::Report(engine::Task<> begun, bool saves) {
  std::string failure;
  try {
    co_await begun;
    co_return;
  } catch (const Notice& notice) {
    failure = notice.what();
  } catch (const std::exception& error) {
    failure =
        std::string("Error: ") + error.what() + "\n\n" + Localize("GameServicesFixDescription");
    if (saves && trouble.empty()) trouble = notReached;
  }
  ErrorEvent(failure);
}

void GameServices::LogInfo(const std::string& text) {
  ProgressEvent(text);
  GlobalEvents::CallLog(text);
}

engine::Task<> GameServices::Begin() {
  co_await OpenCloud();
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  const bool isDecided = settings.GetInt(decidedKey) != 0;
  const bool saves = Services::CloudAutoSave && UserHasAnyDataToSave();
  const bool hasLosses = settings.HasLosses();
  if (hasLosses) DisownCopy();  // the cloud may still have what is lost here
  std::string copy;
  Standing standing = Ours;
  if (!isDecided || saves || hasLosses) {
    copy = co_await Read();
    // If the game has found exactly this copy damaged before, its Standing is Damaged, and it may
    // be replaced. A copy that hasn't fully arrived yet looks damaged, too. But its content is
    // different each time, so its Standing is New.
    standing = StandingOf(copy);
    if (standing == New || (!isDecided && standing == Ours)) {
      co_await Offer(copy);
      co_return;
    }
  }
  UpdateLeaderBoards();
  const bool isDeclined = standing == Declined;
  if (isDeclined) trouble = othersAreThere;
  if (!saves || isDeclined) co_return;
  co_await Commit(copy);
}

engine::Task<> GameServices::SaveCopy(std::string replaceable) {
  if (!UserHasAnyDataToSave()) throw Notice(Localize("YouHaveNoDataToSave"));
  co_await OpenCloud();
  const std::string copy = co_await ReadReplaceable();
  if (IsFromElsewhere(copy) && ChecksumOf(copy) != replaceable) {
    TellOfOther(copy);
    co_return;
  }
  co_await Commit(copy);
}

bool GameServices::IsOtherCopyDamaged() const { return trouble == copyIsDamaged; }

void GameServices::TellOfOther(const std::string& copy) {
  otherCopyChecksum = ChecksumOf(copy);
  trouble = IsDamaged(copy) ? copyIsDamaged : othersAreThere;
  OtherCopyFoundEvent();
}

engine::Task<> GameServices::LoadCopy() {
  co_await OpenCloud();
  const std::string copy = co_await Read();
  co_await Offer(copy);
}

// Waits for earlier work to end. Otherwise a copy that is still being saved would look like a copy
// from another device.
engine::Task<> GameServices::OpenCloud() {
  const engine::Task<> before = work;
  co_await before;
  std::string step = "Authentication error: ";
  try {
    co_await Service().SignIn();
    LogInfo("Trying to open the cloud");
    step = "CloudOpened ";
    co_await Service().OpenSavedGame(savedGame);
  } catch (const std::exception& error) {
    throw std::runtime_error(step + error.what());
  }
  LogInfo("The cloud was successfully opened");
}

engine::Task<std::string> GameServices::Read() {
  try {
    co_return co_await Service().ReadSavedGame();
  } catch (const std::exception& error) {
    trouble = copyIsDamaged;
    LogInfo(error.what());
    throw std::runtime_error("LoadCallback False");
  }
}

engine::Task<std::string> GameServices::ReadReplaceable() {
  try {
    co_return co_await Read();
  } catch (const std::exception&) {
    co_return unreadableCopy;
  }
}

engine::Task<> GameServices::Commit(std::string replaced) {
  const bool isOurs = !IsFromElsewhere(replaced);
  CloudServicesData data = co_await CloudServicesData::Populate();
  KeepSeeds(data.seedsData);
  LogInfo("Data was created");
  const std::string copy = co_await CloudServicesData::Pack(std::move(data));
  for (const char* step : {"serialized", "encoded", "compressed"}) {
    LogInfo(std::string("Data was ") + step);
  }
  // All files have been read by now, so the list of losses is complete.
  if (HasNewLosses(true) && isOurs) DisownCopy();
  ExpectInCloud(copy, replaced);
  co_await SaveSystem::Settings().BringToDisk();
  // Read the copy in the cloud again: another device may have replaced it meanwhile.
  const std::string present = co_await ReadReplaceable();
  if ((isOurs || present != replaced) && IsFromElsewhere(present)) {
    TellOfOther(present);
    co_return;
  }
  try {
    if (IsFromElsewhere(replaced) && IsDamaged(replaced)) co_await PutAside(replaced);
    co_await Service().CommitSavedGame(copy);
    LogInfo("Update was commited");
  } catch (const std::exception& error) {
    GlobalEvents::CallWarning(Localize("DataWasNotSavedToCloud"));
    throw std::runtime_error(std::string("SaveCallback ") + error.what());
  }
  // If the player has restored other heroes while this copy was being saved, the copy is no longer
  // ours.
  if (IsFromElsewhere(copy)) {
    TellOfOther(copy);
    co_return;
  }
  GlobalEvents::CallWarning(Localize("DataSavedToCloud"), {0, 1, 0});
  SaveSystem::SaveTime(CurrentTicks(), lastSavedKey);
  SetDecided(copy, Ours);
  trouble.clear();
  SavedEvent();
}

// Keeps a damaged copy in the cloud under another name, because somebody may be able to repair it.
engine::Task<> GameServices::PutAside(std::string damaged) {
  const std::string id = damaged == unreadableCopy ? engine::ToHex(engine::RandomBytes(4))
                                                   : ChecksumOf(damaged).substr(0, 8);
  co_await Service().CopySavedGame(savedGame + (".damaged-" + id));
}

engine::Task<> GameServices::Offer(std::string copy) {
  CloudServicesData data;
  if (copy.empty()) {
    LogInfo("bytesData length is 0");
  } else {
    try {
      data = CloudServicesData::Unpack(copy);
    } catch (const std::exception&) {
      trouble = copyIsDamaged;
      SetStanding(copy, Damaged);
      throw;
    }
    if (engine::IsGZip(copy)) LogInfo("Data was decompressed");
    LogInfo("Data was decoded");
  }
  if (data.IsEmpty()) {
    SetDecided(copy, Ours);
    throw Notice(Localize("Data is empty"));
  }
  LogInfo("Data was deserialized");
  if (IsFromElsewhere(copy)) trouble = othersAreThere;
  // Wait for the menu, which may not exist yet when the cloud answers.
  while (!World().scene.FindFirst<UserInterface>()) co_await World().NextPoll();
  auto* window = UserInterface::GetWindow<DataWindow>();
  if (!window) {
    LogInfo("The game has begun: the copy is offered the next time");
    co_return;
  }
  window->Open(data, [this, data, copy](bool accepted) { Answer(data, copy, accepted); });
  LoadedEvent();
  LogInfo("Success");
}

void GameServices::Answer(const CloudServicesData& data, const std::string& copy, bool accepted) {
  if (accepted) RestoreSaves(data);
  // Whether the game may replace this copy later without asking the player. It must ask if the
  // player has declined a copy from another device. It must also ask if the heroes are from a newer
  // version of the game, because this version can't restore them completely.
  const bool isSame = accepted ? data.IsPlayable() : !IsFromElsewhere(copy);
  SetDecided(copy, isSame ? Ours : Declined);
  if (accepted) trouble = isSame ? "" : othersAreThere;
}

void GameServices::OpenLeaderBoard() {
  UpdateLeaderBoards();  // in the first run, no scores have been reported yet
  if (Service().ShowScores()) return;
  // Show the highest score from the board and from all heroes on this device. The board alone lacks
  // the scores of beginners, and of heroes that weren't selected when scores were reported. The
  // device alone lacks the scores of deleted heroes.
  const auto line = [](const char* name, const std::string& board, int here) {
    const auto best = std::max<std::int64_t>(Service().BestScore(board), here);
    return Localize(name) + ": " + (best > 0 ? std::to_string(best) : "-");
  };
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("BestSoFar"),
      line("GearScore", gearScoreBoard, BestOfAll(&CharacterDatabase::GetGearScore)) + "\n" +
          line("Level", levelBoard, BestOfAll(&CharacterDatabase::GetLvl)),
      Localize("Okay"));
}

void GameServices::UpdateLeaderBoards() {
  UpdateLeaderBoardGearScore();
  UpdateLeaderBoardLvl();
}

void GameServices::UpdateLeaderBoardGearScore() {
  Service().ReportScore(gearScoreBoard, BestOfAll(&CharacterDatabase::GetGearScore));
}

void GameServices::UpdateLeaderBoardLvl() {
  const int level = CharacterDatabase::CurrentCharLvl();
  if (level >= 2 && level <= 200) Service().ReportScore(levelBoard, level);
}

}  // namespace game
