#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/App.h"
#include "engine/device/DateTime.h"
#include "engine/device/Input.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"
#include "game/core/Settings.h"
#include "tests/TimeService.h"
#include "tests/drive/Blows.h"
#include "tests/drive/Busiest.h"
#include "tests/drive/Fighter.h"
#include "tests/drive/QuickHands.h"
#include "tests/drive/Waits.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace game {
class Chest;
class Location;
class LocationAsset;
}  // namespace game

namespace drive {

constexpr double frameLength = 1.0 / 60;
// The simulated player looks at the game, chooses keys, and holds them for this many seconds.
constexpr double aLook = 4 * frameLength;

[[noreturn]] void Fail(const std::string& message);
double Number(const std::string& word);
std::string WithoutTags(std::string_view text);

// The middle of an element of the user interface, in screen pixels.
engine::Vector2 MiddleOf(const engine::SceneObject& element);

// Runs the real game, and plays a script in it step by step. Uses only what a player can use: taps
// what is on the screen, holds keys, types and reads. The game runs as fast as the machine allows,
// and is painted only for screenshots. A step that fails throws an exception. Its message tells
// what was on the screen.
class Driver : public engine::Tracked {
 public:
  struct Options {
    std::filesystem::path program;  // path of the program, to find the game's content files
    std::filesystem::path folder;   // for saves and screenshots
    bool inWindow = false;          // shows a window and runs in real time
  };
  explicit Driver(Options ownOptions);
  ~Driver();

  // Plays one line of a script. tests/drive/README.md explains all steps.
  void Do(const std::string& line);
  // Lets a person play on by hand in the window, until the window is closed.
  void HandOver();
  // Writes a screenshot into Options::folder.
  void Shoot(const std::string& name);

 private:
  using Words = std::vector<std::string>;
  struct Step;

  static const std::map<std::string, Step>& Steps();
  void Do(const Words& line);

  engine::App& App();
  void Start();
  void End();
  void Kill();
  void Run(double seconds);
  void NeedBeforeStart(const std::string& what) const;
  void SetScreen(const Words& words);
  void SetLanguage(const std::string& code);
  void SetDate(const std::string& date);

  void Show(const std::string& what);
  void Tap(const Words& words);
  void Skip(const std::string& name);
  void Hold(const Words& words);
  // Holds exactly these keys, and releases all others.
  void Hold(std::set<engine::Key> keys);
  // Presses or releases, with a finger, the button on the screen that belongs to this key.
  void Touch(engine::Key key, bool down);
  void Press(const std::string& what, bool down);
  // Waits until the element accepts a press. Returns true if the key F has to be pressed instead of
  // the element.
  bool WaitUntilHeard(const std::string& what);
  void PressForAFrame(const std::string& what, bool down);
  void Drag(const Words& words);
  void Pinch(const Words& words);
  void Stroke(const std::vector<std::pair<engine::Vector2, engine::Vector2>>& ways);
  void Type(const Words& words);
  void CheckTexts();
  std::vector<std::string> UnfitTexts();
  void ExpectSame(const std::string& name);
  void ExpectNear(const Words& words);
  void ExpectLevel(const std::string& least);
  void ExpectPicturesBelow(const std::string& megabytes);
  void ExpectGrowthBelow(const std::string& megabytes);
  void ExpectFewerWaits(const std::string& most);
  void LookForBusiest(const Words& words);
  void Put(const Words& words);
  void Track(const Words& words);
  void Give(const Words& words);
  void Fight(const Words& words);
  void Walk(const Words& words);
  void GetUp();
  void Journey(const Words& words);
  void DoErrands();
  void Talk(const Words& words);
  void GiveUp(const std::string& title);
  void Doubt(const std::string& person, const std::string& title);
  void WatchGroups();
  void OnGroupCame() { groupCame = true; }
  void Rest();
  bool IsOffered(const std::string& button);
  bool TapOffered(const std::string& button);
  void Use(const Words& words);
  void Leave(const Words& words);
  void GoHome();
  void ReadGuide();
  void OpenBag();
  void Pick(const std::string& name);
  void Tell(const std::string& about);
  void OpenWorldMap();
  void ChooseOnMap(const std::string& place);
  void Travel(const std::string& place);
  void ComeBack(const engine::Ref<game::LocationAsset>& place);
  void OpenMap(const Words& words);
  void Seek(const Words& words);
  std::function<bool()> StepOf(const std::string& title);
  void Explore(const std::string& title);
  void GoOn(const std::function<const engine::SceneObject*()>& find,
            const std::function<bool()>& isDone);
  bool Climb(engine::Vector2 goal);
  void Leap(engine::Vector2 to);
  void LookAfterHero();
  bool OpenChest(game::Chest& chest);
  bool PullLever(float place);
  void Strip(const Words& words);
  void Bring(const Words& words);
  void Duel(const Words& words);
  void Hurt(const Words& words);
  void Listen();
  void ExpectSound(const std::string& name, bool wanted);
  void Hear(const engine::AudioSource& source, const engine::AudioClip& clip, float gain);
  void Expect(const Words& words, bool wanted);

  engine::SceneObject* TryFindInScene(const std::string& name);
  engine::SceneObject& InScene(const std::string& name);
  engine::SceneObject& Find(const std::string& name);
  std::string Showing(const std::string& name);
  engine::Vector2 PlaceOf(engine::SceneObject& element);
  bool Sees(const std::string& kind, const std::string& what);
  std::string EverythingVisible();

  Options options;
  int width = 1280;
  int height = 720;
  std::string language = "en_US";
  // The language that the game uses as if the player had chosen it in the settings. Empty if the
  // game takes the language of the device.
  std::optional<game::Language> chosenLanguage;
  std::unique_ptr<game::TimeService> network;  // a simulated server that tells the game the date
  // The number of the finger that holds each element. The number asKey means that no finger holds
  // the element, but the key F is held down for it.
  std::map<std::string, int> fingers;
  static constexpr int asKey = 0;
  std::set<engine::Key> held;
  bool usesFingers = false;
  std::optional<QuickHands> hands;
  std::map<engine::Key, engine::Vector2> touched;
  std::map<std::string, engine::Vector2> places;
  std::map<std::string, std::string> remembered;
  std::optional<double> memoryBefore;
  std::map<std::string, engine::Pixels> sheets;
  double heardFrom = 0;
  std::string heard;                        // the sounds since the time heardFrom, one per line
  std::optional<engine::DateTime> beganAt;  // the date at which the hero did the first errands
  int goldLeftInTown = 0;
  double minutesSinceTown = 0;
  Words openedMap;  // key of the map that opened the location, and the difficulty if one was chosen
  int deaths = 0;
  bool wasDead = false;
  bool doubts = false;
  // By the title of a quest: the people with whom the hero has talked about this quest, in order.
  std::map<std::string, Words> talkedTo;
  bool rests = false;
  Care care = Care::Full;
  bool groupCame = false;
  engine::Ref<game::Location> watched;
  std::optional<drive::Busiest> busiest;
  std::optional<drive::Blows> blows;
  std::optional<drive::Waits> waits;
  std::unique_ptr<engine::App> app;
};

}  // namespace drive
