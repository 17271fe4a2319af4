/*
 * Keeps a copy of the saves in the cloud and reports scores to the leaderboards. Start runs Begin,
 * which signs in, opens the saved game and then offers the copy to the player, writes a new one,
 * or just sends the scores. A checksum in the settings tells a copy that this device has written
 * or settled from one that came from elsewhere, which Begin offers instead of overwriting.
 * Failures travel as exceptions, and Report turns them into ErrorEvent.
 */
#include "game/interface/saves/GameServices.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/content/GZip.h"
#include "engine/device/Cipher.h"
#include "engine/device/SettingsStore.h"
#include "engine/device/services/Services.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/Settings.h"
#include "game/core/services/CloudServicesData.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Dates.h"
#include "game/interface/saves/DataWindow.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "game/presentation/scenes/SceneLoader.h"

namespace game {

ENGINE_CLASS(GameServices);

namespace {

constexpr const char* savedGame = "QuillmorSavedData";
// Nonzero once a copy has been written, answered or found empty; until then Begin writes nothing
// and offers what the cloud holds.
constexpr const char* decidedKey = "DataWasLoaded";
constexpr const char* lastSavedKey = "LastSavedOnCloud";
// The sum of the copy that this device has written or has been asked about last.
constexpr const char* knownCopyKey = "KnownCloudCopy";

// What the player is told as it is, without advice.
struct Notice : std::runtime_error {
  using std::runtime_error::runtime_error;
};

engine::GameServices& Service() { return *engine::World::Current().Get<engine::Services>().games; }

// Only the sum is kept in the settings: 64 hex digits, however large the copy is.
std::string SumOf(const std::string& copy) {
  const auto digest = engine::Sha256(copy);
  return engine::ToHex({reinterpret_cast<const char*>(digest.data()), digest.size()});
}

// An empty copy belongs to nobody and may be overwritten.
bool IsFromElsewhere(const std::string& copy) {
  return !copy.empty() && SumOf(copy) != SaveSystem::Settings().GetString(knownCopyKey);
}

void SetDecided(const std::string& copy) {
  SaveSystem::Settings().SetInt(decidedKey, 1);
  SaveSystem::Settings().SetString(knownCopyKey, SumOf(copy));
  SaveSystem::Settings().Flush();
}

// Begin and Save ask this first, so that a game with no characters, crystals or gold doesn't
// replace the cloud's copy.
bool UserHasAnyDataToSave() {
  return !CharacterDatabase::CharacterIds().empty() ||
         SaveSystem::LoadCurrency(CurrencyType::Crystals, "") > 0 ||
         SaveSystem::LoadCurrency(CurrencyType::Gold, "") > 0;
}

}  // namespace

// The old scene saves first, so that it can't write over what is restored.
void RestoreSaves(const CloudServicesData& data) {
  SceneLoader::Instance()->LoadMenu();
  data.SetCurrentData();
}

void GameServices::Describe(engine::Description<GameServices>& d) {
  d.Needed("gearScoreBoard", &GameServices::gearScoreBoard)
      .Needed("levelBoard", &GameServices::levelBoard);
}

void GameServices::Start() { Report(Begin()); }

engine::Task<> GameServices::Report(engine::Task<> work) {
  std::string failure;
  // Notice is a std::exception too, so it must be caught first; otherwise it would get the advice
  // that belongs to other errors.
  try {
    co_await work;
    co_return;
  } catch (const Notice& notice) {
    failure = notice.what();
  } catch (const std::exception& error) {
    failure =
        std::string("Error: ") + error.what() + "\n\n" + Localize("GameServicesFixDescription");
  }
  ErrorEvent(failure);
}

void GameServices::LogInfo(const std::string& text) {
  ProgressEvent(text);
  GlobalEvents::CallLog(text);
}

engine::Task<> GameServices::Begin() {
  engine::Task<> opened = OpenCloud();
  co_await opened;
  const bool isDecided = SaveSystem::Settings().GetInt(decidedKey) != 0;
  const bool saves = isDecided && Services::CloudAutoSave && UserHasAnyDataToSave();
  // Three cases follow. An undecided device reads the copy and offers it. One that saves by itself
  // reads it to see whether it was written elsewhere since. Otherwise the copy isn't read, and
  // only the scores are sent.
  if (!isDecided || saves) {
    engine::Task<std::string> read = Read();
    const std::string copy = co_await read;
    if (!isDecided || IsFromElsewhere(copy)) {
      engine::Task<> offered = Offer(copy);
      co_await offered;
      co_return;
    }
  }
  UpdateLeaderBoards();
  if (!saves) co_return;
  engine::Task<> committed = Commit();
  co_await committed;
}

engine::Task<> GameServices::Save(bool replacesOther) {
  if (!UserHasAnyDataToSave()) throw Notice(Localize("YouHaveNoDataToSave"));
  engine::Task<> opened = OpenCloud();
  co_await opened;
  // With replacesOther the cloud's copy is overwritten unread. Without it, an unknown copy raises
  // the event and nothing is written.
  if (!replacesOther) {
    engine::Task<std::string> read = Read();
    const std::string copy = co_await read;
    if (IsFromElsewhere(copy)) {
      OtherCopyFoundEvent();
      co_return;
    }
  }
  engine::Task<> committed = Commit();
  co_await committed;
}

engine::Task<> GameServices::LoadCopy() {
  engine::Task<> opened = OpenCloud();
  co_await opened;
  engine::Task<std::string> read = Read();
  const std::string copy = co_await read;
  engine::Task<> offered = Offer(copy);
  co_await offered;
}

engine::Task<> GameServices::OpenCloud() {
  // Goes in front of the error, so that the message tells whether the sign-in or the opening
  // failed.
  std::string step = "Authentication error: ";
  try {
    engine::Task<> signedIn = Service().SignIn();
    co_await signedIn;
    LogInfo("Trying to open the cloud");
    step = "CloudOpened ";
    engine::Task<> opened = Service().OpenSavedGame(savedGame);
    co_await opened;
  } catch (const std::exception& error) {
    throw std::runtime_error(step + error.what());
  }
  LogInfo("The cloud was successfully opened");
}

engine::Task<std::string> GameServices::Read() {
  try {
    engine::Task<std::string> read = Service().ReadSavedGame();
    std::string copy = co_await read;
    co_return copy;
  } catch (const std::exception& error) {
    LogInfo(error.what());
    throw std::runtime_error("LoadCallback False");
  }
}

engine::Task<> GameServices::Commit() {
  engine::Task<CloudServicesData> populated = CloudServicesData::Populate();
  CloudServicesData data = co_await populated;
  LogInfo("Data was created");
  engine::Task<std::string> packed = CloudServicesData::Pack(std::move(data));
  const std::string copy = co_await packed;
  // Packing is over by now, so the three steps are reported together.
  for (const char* step : {"serialized", "encoded", "compressed"}) {
    LogInfo(std::string("Data was ") + step);
  }
  try {
    engine::Task<> committed = Service().CommitSavedGame(copy);
    co_await committed;
    LogInfo("Update was commited");
  } catch (const std::exception& error) {
    GlobalEvents::CallWarning(Localize("DataWasNotSavedToCloud"), {1, 0, 0});
    throw std::runtime_error(std::string("SaveCallback ") + error.what());
  }
  GlobalEvents::CallWarning(Localize("DataSavedToCloud"), {0, 1, 0});
  SaveSystem::SaveTime(CurrentTicks(), lastSavedKey);
  // Noted only after the commit has succeeded, and from the very bytes that were sent, so that the
  // next Read finds this copy known.
  SetDecided(copy);
  SavedEvent();
}

// Takes the copy by value, because the coroutine may go on after the caller's string is gone.
engine::Task<> GameServices::Offer(std::string copy) {
  CloudServicesData data;
  if (copy.empty()) {
    LogInfo("bytesData length is 0");
  } else {
    data = CloudServicesData::Unpack(copy);
    if (engine::IsGZip(copy)) LogInfo("Data was decompressed");
    LogInfo("Data was decoded");
  }
  if (data.IsEmpty()) {
    // An empty copy is settled as well, so the next start doesn't offer it again.
    SetDecided(copy);
    throw Notice(Localize("Data is empty"));
  }
  LogInfo("Data was deserialized");
  // A quick cloud answers before there is any menu.
  while (!World().scene.FindFirst<UserInterface>()) co_await World().LaterInFrames();
  auto* window = UserInterface::GetWindow<DataWindow>();
  if (!window) {
    LogInfo("The game has begun: the copy is offered the next time");
    co_return;
  }
  // The answer may come after this coroutine has ended, hence the captures by value. A refused
  // copy is noted too: it isn't offered again at the start, and the next automatic save overwrites
  // it.
  window->Open(data, [data, copy](bool accepted) {
    if (accepted) RestoreSaves(data);
    SetDecided(copy);
  });
  // Means that the copy is on offer, not that it was accepted.
  LoadedEvent();
  LogInfo("Success");
}

void GameServices::OpenLeaderBoard() {
  UpdateLeaderBoards();  // nobody has told them yet in the first run
  Service().ShowScores();
}

void GameServices::UpdateLeaderBoards() {
  UpdateLeaderBoardGearScore();
  UpdateLeaderBoardLvl();
}

void GameServices::UpdateLeaderBoardGearScore() {
  // Stays 0 without characters, and is reported all the same.
  int best = 0;
  for (const std::string& id : CharacterDatabase::CharacterIds()) {
    best = std::max(best, CharacterDatabase::GetGearScore(id));
  }
  Service().ReportScore(gearScoreBoard, best);
}

void GameServices::UpdateLeaderBoardLvl() {
  const int level = CharacterDatabase::CurrentCharLvl();
  // Levels outside 2 to 200 aren't sent: 1 and 201 are both left out.
  if (level >= 2 && level <= 200) Service().ReportScore(levelBoard, level);
}

}  // namespace game
