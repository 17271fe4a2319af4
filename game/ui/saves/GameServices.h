#pragma once

#include <string>

#include "engine/object/Event.h"
#include "engine/time/Task.h"
#include "game/foundation/Singleton.h"

namespace game {

struct CloudServicesData;

// Replaces all that is saved by a copy, and shows the menu with its heroes.
void RestoreSaves(const CloudServicesData& data);

// Keeps a copy of all heroes in the player's cloud, and tells his place among others. At the start
// it offers what another device has saved there, and otherwise saves by itself. What he doesn't
// want stays there until he agrees to replace it.
class GameServices : public Singleton<GameServices> {
 public:
  // How a save or load goes on, for developers; and why it failed, for the player.
  engine::Event<const std::string&> ProgressEvent, ErrorEvent;
  engine::Event<> SavedEvent, LoadedEvent;
  // The cloud holds what isn't from here. Nothing was saved.
  engine::Event<> OtherCopyFoundEvent;

  void Save() { work = Report(SaveCopy({}), true); }
  // The one that was found, and no later one.
  void SaveOverOtherCopy() { work = Report(SaveCopy(found), true); }
  // The player is asked before anything changes.
  void Load() { work = Report(LoadCopy(), false); }
  // Why the heroes aren't safe in the cloud, as the key of a text. Empty when all is well.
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
  // Replaces what is from here, or has this sum.
  engine::Task<> SaveCopy(std::string replaceable);
  engine::Task<> LoadCopy();
  engine::Task<> OpenCloud();
  engine::Task<std::string> Read();
  // The same for who wants to replace it: what can't be read counts as damaged.
  engine::Task<std::string> ReadReplaceable();
  engine::Task<> Commit(std::string replaced);
  engine::Task<> PutAside(std::string damaged);
  engine::Task<> Offer(std::string copy);
  void Answer(const CloudServicesData& data, const std::string& copy, bool accepted);
  void TellOfOther(const std::string& copy);
  void LogInfo(const std::string& text);

  engine::Task<> work = engine::Task<>::Done();  // the last that was begun
  std::string gearScoreBoard;
  std::string levelBoard;
  std::string trouble;
  std::ptrdiff_t lostFiles = 0;
  std::string found;  // the sum of the copy that OtherCopyFoundEvent has told of
};

}  // namespace game
