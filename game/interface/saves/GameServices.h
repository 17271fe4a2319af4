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
// it offers what another device has saved there, and otherwise saves by itself.
class GameServices : public Singleton<GameServices> {
 public:
  // How a save or load goes on, for developers; and why it failed, for the player.
  engine::Event<const std::string&> ProgressEvent, ErrorEvent;
  engine::Event<> SavedEvent, LoadedEvent;
  // The cloud holds what this device has never seen. Nothing was saved.
  engine::Event<> OtherCopyFoundEvent;

  void Save() { Report(Save(false)); }
  // Whatever is there.
  void SaveOverOtherCopy() { Report(Save(true)); }
  // The player is asked before anything changes.
  void Load() { Report(LoadCopy()); }

  void OpenLeaderBoard();
  void UpdateLeaderBoards();
  void UpdateLeaderBoardGearScore();
  void UpdateLeaderBoardLvl();

  static void Describe(engine::Description<GameServices>& d);

 protected:
  void Start() override;

 private:
  engine::Task<> Report(engine::Task<> work);
  engine::Task<> Begin();
  engine::Task<> Save(bool replacesOther);
  engine::Task<> LoadCopy();
  engine::Task<> OpenCloud();
  engine::Task<std::string> Read();
  engine::Task<> Commit();
  engine::Task<> Offer(std::string copy);
  void LogInfo(const std::string& text);

  std::string gearScoreBoard;
  std::string levelBoard;
};

}  // namespace game
