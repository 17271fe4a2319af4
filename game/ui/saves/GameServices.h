#pragma once

#include <string>

#include "engine/object/Event.h"
#include "engine/time/Task.h"
#include "game/foundation/Singleton.h"

namespace game {

struct CloudServicesData;

// Replaces all saved data on this device by this copy, and shows the menu with the heroes of the
// copy.
void RestoreSaves(const CloudServicesData& data);

// Keeps a copy of all heroes in the player's cloud, and reports their scores. When the game starts,
// it offers the player a copy that another device has saved there. If there is none, it saves this
// device's heroes, provided that automatic cloud saves are turned on. A copy that the player has
// declined stays in the cloud until the player agrees to replace it.
class GameServices : public Singleton<GameServices> {
 public:
  // ProgressEvent tells developers how the work goes on. ErrorEvent tells the player why it has
  // failed.
  engine::Event<const std::string&> ProgressEvent, ErrorEvent;
  engine::Event<> SavedEvent, LoadedEvent;
  // Raised when nothing was saved, because the cloud contains a copy that isn't from this device.
  engine::Event<> OtherCopyFoundEvent;

  void Save() { work = Report(SaveCopy({}), true); }
  // Call this when the player agrees to replace the copy that OtherCopyFoundEvent has reported.
  // Saves nothing if the cloud has received another copy since then.
  void SaveOverOtherCopy() { work = Report(SaveCopy(otherCopyChecksum), true); }
  // Offers the copy in the cloud to the player. Nothing changes unless the player accepts it.
  void Load() { work = Report(LoadCopy(), false); }
  // The key of a text that says why the heroes aren't safe in the cloud. Empty when they are.
  const std::string& Trouble() const { return trouble; }
  bool IsOtherCopyDamaged() const;

  void OpenLeaderBoard();
  void UpdateLeaderBoards();
  void UpdateLeaderBoardGearScore();
  void UpdateLeaderBoardLvl();

  static void Describe(engine::Description<GameServices>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Task<> Report(engine::Task<> begun, bool saves);
  engine::Task<> Begin();
  // Saves a copy to the cloud. Replaces the copy that is there only if it is from this device, or
  // if its checksum equals `replaceable`.
  engine::Task<> SaveCopy(std::string replaceable);
  engine::Task<> LoadCopy();
  engine::Task<> OpenCloud();
  engine::Task<std::string> Read();
  // Returns the copy that is about to be replaced, or unreadableCopy if it can't be read.
  engine::Task<std::string> ReadReplaceable();
  engine::Task<> Commit(std::string replaced);
  engine::Task<> PutAside(std::string damaged);
  engine::Task<> Offer(std::string copy);
  void Answer(const CloudServicesData& data, const std::string& copy, bool accepted);
  void TellOfOther(const std::string& copy);
  void LogInfo(const std::string& text);

  engine::Task<> work = engine::Task<>::Done();  // the last task that was started
  std::string gearScoreBoard;
  std::string levelBoard;
  std::string trouble;
  std::ptrdiff_t lostFiles = 0;
  std::string otherCopyChecksum;  // of the copy that OtherCopyFoundEvent has reported
};

}  // namespace game
