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

// An error that is shown to the player as it is. For other errors, the player also gets general
// advice.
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

// What this device knows about a copy in the cloud: nothing yet, that it is the copy of this
// device's heroes, that the player has declined it, or that it is damaged.
enum Standing { New, Ours, Declined, Damaged };

// The copies that this device knows, by their checksums: the last one of each kind, and of our own
// copies also one that is still being saved. Older versions of the game stored them under separate
// keys.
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

// Remembers what kind of copy this is, in place of the last one of that kind. Copies of the other
// kinds stay known: a copy that looks damaged may just not have arrived completely, and turn out to
// be a known one.
void SetStanding(const std::string& copy, Standing standing) {
  const std::string sum = ChecksumOf(copy);
  auto known = KnownCopies();
  std::erase_if(known, [&](const auto& each) { return each.value == standing || each.key == sum; });
  known.push_back({sum, standing});
  SaveListPrefs(copiesKey, known);
}

// Counts a new copy as ours before it is saved to the cloud. After a power cut, the cloud may have
// this copy or the one before, so that one stays ours, too.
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

// Forgets that the copy in the cloud is ours. From now on it is offered to the player, and is only
// replaced if the player agrees.
void DisownCopy() { SetStanding("", Ours); }

// Whether this run has found new losses: damaged data that no backup has, and that isn't on the
// list of earlier losses yet. Also updates that list. Until all files have been read, earlier
// losses stay on it: their files may still turn out to be readable.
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

// Seeds that haven't been used yet are drawn anew whenever the game starts. A copy keeps those of
// the copy before. Otherwise each start would change the copy, and other devices would ask the
// player about it again and again.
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

// Leaves the current scene first: it saves when it ends, and would overwrite what is restored.
void RestoreSaves(const CloudServicesData& data) {
  SceneLoader::Instance()->LoadMenu();
  data.SetCurrentData();
  // The copy in the cloud may be the last one of the heroes that were just replaced.
  DisownCopy();
}

void GameServices::Describe(engine::Description<GameServices>& d) {
  d.Needed("gearScoreBoard", &GameServices::gearScoreBoard)
      .Needed("levelBoard", &GameServices::levelBoard);
}

void GameServices::Start() {
  work = Report(Begin(), Services::CloudAutoSave && UserHasAnyDataToSave());
}

// Reacts to new losses at once. Lost data may be saved anew before the cloud can be reached. After
// that, nothing would tell that the copy in the cloud has more.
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
    // A copy that is still arriving looks damaged, too, but is different each time. So only a copy
    // that is really damaged is known already.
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

// Waits for earlier work to end: a copy that is still being saved would look like one from another
// device.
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
  // All files have been read by now.
  if (HasNewLosses(true) && isOurs) DisownCopy();
  ExpectInCloud(copy, replaced);
  co_await SaveSystem::Settings().BringToDisk();
  // Another device may have saved its copy meanwhile.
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
  // Other heroes may have been restored while the copy was being saved.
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
  // The cloud may answer before the menu exists.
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
  // A copy that the player has declined must not be replaced without asking. Nor must heroes from a
  // newer version of the game: this version can't restore them completely.
  const bool isSame = accepted ? data.IsPlayable() : !IsFromElsewhere(copy);
  SetDecided(copy, isSame ? Ours : Declined);
  if (accepted) trouble = isSame ? "" : othersAreThere;
}

void GameServices::OpenLeaderBoard() {
  UpdateLeaderBoards();  // in the first run, no scores have been reported yet
  if (Service().ShowScores()) return;
  // The score boards still have the scores of deleted heroes, but not those of beginners, or of
  // heroes that weren't selected when scores were reported. So show the higher score of both.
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
