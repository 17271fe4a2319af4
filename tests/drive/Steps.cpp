// The steps that a script can use, by their first word. tests/drive/README.md explains each step.
#include <cstdio>
#include <iomanip>
#include <sstream>

#include "engine/device/Random.h"
#include "engine/graphics/Texture.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveSystem.h"
#include "game/devtools/NeededHero.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "tests/drive/Driver.h"

namespace drive {

using engine::Vector2;

// The function that plays a step, and how many words have to follow the name of the step.
struct Driver::Step {
  // This is a minimum. Do(const Words&) fails on fewer words but passes extra ones on, which lets
  // "put" take either two words or three.
  std::size_t words;
  // The list starts after the step's name, so words[0] is the first argument here, not the name.
  std::function<void(Driver&, const Words&)> act;
};

namespace {

// Blanks separate words, but std::quoted keeps a part in double quotes together and drops the
// quotes: talk "Old Man" Bread gives the three words talk, Old Man and Bread. A blank line gives
// an empty list.
std::vector<std::string> Split(const std::string& line) {
  std::vector<std::string> words;
  std::istringstream stream(line);
  std::string word;
  while (stream >> std::quoted(word)) words.push_back(word);
  return words;
}

// Reads x from the word at first and y from the word after it. The caller has to make sure that
// both words exist.
Vector2 PlaceAt(const std::vector<std::string>& words, std::size_t first) {
  return {static_cast<float>(Number(words[first])), static_cast<float>(Number(words[first + 1]))};
}

}  // namespace

// The table is built on the first call and then shared by all drivers. A new step needs an entry
// here, and also a place in needHero if it can't work without a hero.
const std::map<std::string, Driver::Step>& Driver::Steps() {
  // Functions in the table below take a list of words. These two adapt functions that take one word
  // or none.
  auto with = [](void (Driver::*act)(const std::string&)) {
    // Reading words[0] relies on the entry asking for at least one word. Further words are
    // ignored.
    return [act](Driver& d, const Words& words) { (d.*act)(words[0]); };
  };
  // The pointer is captured by value, because the returned function outlives the parameter act.
  auto alone = [](void (Driver::*act)()) { return [act](Driver& d, const Words&) { (d.*act)(); }; };
  // A member function that takes the whole list needs no adapter: std::function calls it on the
  // Driver that it gets as its first argument.
  static const std::map<std::string, Step> steps = {
      // Steps for the device: its screen, language and network, and the end of the program.
      {"screen", {2, &Driver::SetScreen}},
      {"language", {1, with(&Driver::SetLanguage)}},
      {"network", {1, with(&Driver::SetDate)}},
      {"quit", {0, alone(&Driver::End)}},
      {"kill", {0, alone(&Driver::Kill)}},

      // Steps with fingers and keys.
      {"wait", {1, [](Driver& d, const Words& words) { d.Run(Number(words[0])); }}},
      {"tap", {1, &Driver::Tap}},
      {"skip", {1, with(&Driver::Skip)}},
      {"hold", {2, [](Driver& d, const Words& words) { d.Hold(words); }}},
      {"press", {1, [](Driver& d, const Words& words) { d.PressForAFrame(words[0], true); }}},
      {"release", {1, [](Driver& d, const Words& words) { d.PressForAFrame(words[0], false); }}},
      {"drag", {2, &Driver::Drag}},
      {"stroke",
       {4,
        [](Driver& d, const Words& words) {
          // The four words make two points: 10 20 30 40 gives (10, 20) and (30, 40).
          d.Stroke({{PlaceAt(words, 0), PlaceAt(words, 2)}});
        }}},
      {"pinch", {2, &Driver::Pinch}},
      {"type", {1, &Driver::Type}},

      // Steps in which the hero finds the way without further instructions.
      {"fight", {1, &Driver::Fight}},
      {"walk", {1, &Driver::Walk}},
      {"journey", {3, &Driver::Journey}},
      {"errands", {0, alone(&Driver::DoErrands)}},
      {"talk", {2, &Driver::Talk}},
      {"use", {2, &Driver::Use}},
      {"leave", {1, &Driver::Leave}},
      {"home", {0, alone(&Driver::GoHome)}},
      {"travel", {1, with(&Driver::Travel)}},
      {"open", {1, &Driver::OpenMap}},
      {"seek", {1, &Driver::Seek}},
      {"explore", {1, with(&Driver::Explore)}},
      {"pick", {1, with(&Driver::Pick)}},
      {"fingers", {0, [](Driver& d, const Words&) { d.usesFingers = true; }}},
      {"quick", {0, [](Driver& d, const Words&) { d.hands.emplace(); }}},
      {"beginner", {0, [](Driver& d, const Words&) { d.care = Care::Beginner; }}},
      {"hasty", {0, [](Driver& d, const Words&) { d.care = Care::Hasty; }}},
      {"brute", {0, [](Driver& d, const Words&) { d.care = Care::Brute; }}},
      {"rests", {0, [](Driver& d, const Words&) { d.rests = true; }}},
      {"doubts", {0, [](Driver& d, const Words&) { d.doubts = true; }}},

      // Steps that check something.
      {"expect", {1, [](Driver& d, const Words& words) { d.Expect(words, true); }}},
      {"missing", {1, [](Driver& d, const Words& words) { d.Expect(words, false); }}},
      {"remember",
       {1, [](Driver& d, const Words& words) { d.remembered[words[0]] = d.Showing(words[0]); }}},
      {"same", {1, with(&Driver::ExpectSame)}},
      {"near", {2, &Driver::ExpectNear}},
      {"level", {1, with(&Driver::ExpectLevel)}},
      {"heard", {1, [](Driver& d, const Words& words) { d.ExpectSound(words[0], true); }}},
      {"unheard", {1, [](Driver& d, const Words& words) { d.ExpectSound(words[0], false); }}},
      {"fits", {0, alone(&Driver::CheckTexts)}},
      {"pictures", {1, with(&Driver::ExpectPicturesBelow)}},
      {"waits", {1, with(&Driver::ExpectFewerWaits)}},
      {"grown", {1, with(&Driver::ExpectGrowthBelow)}},

      // Steps for screenshots and other output.
      {"shot", {1, with(&Driver::Shoot)}},
      {"strip", {3, &Driver::Strip}},
      {"busiest", {3, &Driver::LookForBusiest}},
      {"blows", {0, [](Driver& d, const Words&) { d.blows.emplace(); }}},
      {"listen", {0, alone(&Driver::Listen)}},
      {"track", {2, &Driver::Track}},
      {"tell", {1, with(&Driver::Tell)}},
      {"print",
       {1,
        [](Driver& d, const Words& words) { std::printf("%s\n", d.Showing(words[0]).c_str()); }}},

      // Cheats: what no player can do.
      {"show",
       {1,
        [](Driver& d, const Words& words) {
          d.Show(words[0]);
          // Lets one frame pass, so that the next step doesn't run in the same frame as the
          // change.
          d.Run(frameLength);
        }}},
      {"scene",
       {1,
        [](Driver& d, const Words& words) {
          // A script may begin with this step, so the game has to be started before its scene
          // loader is used.
          d.App();
          game::SceneLoader::Instance()->Load({words[0]});
          d.Run(0.1);
        }}},
      {"luck",
       {1,
        [](Driver& d, const Words& words) {
          d.App();  // starts the game first, because the game sets its own seed when it starts
          engine::SeedSharedRandom(static_cast<std::uint64_t>(Number(words[0])));
        }}},
      {"put", {2, &Driver::Put}},
      {"setting",
       {2,
        [](Driver& d, const Words& words) {
          d.App();
          game::SaveSystem::Settings().SetInt(words[0], static_cast<int>(Number(words[1])));
        }}},
      {"give", {1, &Driver::Give}},
      {"bring", {2, &Driver::Bring}},
      {"hurt", {2, &Driver::Hurt}},
      {"duel", {0, &Driver::Duel}},
  };
  // The table never changes after this, so an entry found in it stays valid even while its step
  // plays another step.
  return steps;
}

void Driver::Do(const std::string& line) {
  const Words words = Split(line);
  // The test for an empty list has to come first, because words[0] doesn't exist for a blank line.
  // Only a # at the start of the first word makes the line a comment; in "wait 1 # pause" the last
  // two words are merely extra words.
  if (!words.empty() && words[0][0] != '#') Do(words);
}

// Needs at least one word, the step's name. LookForBusiest also comes through here with its inner
// step, which therefore gets the same checks as a line of the script.
void Driver::Do(const Words& line) {
  const auto step = Steps().find(line[0]);
  // The lines below use the found entry without another test, so they depend on Fail not
  // returning.
  if (step == Steps().end()) Fail("there is no step \"" + line[0] + "\"");
  const Words words(line.begin() + 1, line.end());
  if (words.size() < step->second.words) Fail("\"" + line[0] + "\" needs more words");
  // Steps that get a hero before they play. ExpectLevel and Pick, for example, use
  // Player::Current() without checking for null. Tell checks for itself, so "tell" isn't listed.
  static const std::set<std::string> needHero{"bring",   "errands", "give",   "home",
                                              "journey", "leave",   "level",  "pick",
                                              "seek",    "talk",    "travel", "walk"};
  if (needHero.contains(line[0])) {
    App();  // starts the game if no other step has
    game::NeededHero();
  }
  step->second.act(*this, words);
}

// The game reads what belongs to the device only when it starts.
void Driver::NeedBeforeStart(const std::string& what) const {
  // Tests the member app instead of calling App(), because App() would itself start the game.
  if (app) Fail("set " + what + " before everything else, or after \"quit\"");
}

void Driver::SetScreen(const Words& words) {
  NeedBeforeStart("the screen's size");
  // CheckTexts also reads width and height, to return to this size after it has tried other
  // shapes.
  width = static_cast<int>(Number(words[0]));
  height = static_cast<int>(Number(words[1]));
}

void Driver::SetLanguage(const std::string& code) {
  NeedBeforeStart("the language");
  // Progress from before a "quit" is lost here too, so a script that continues from a save can't
  // change the language in between.
  std::filesystem::remove_all(options.folder / "data");  // like a new device, which has no saves
  // A leading 0 selects the second form, a number from 01 to 05. For example, 02 leaves the
  // language at en_US and sets chosenLanguage to chosen[1], which is Ukrainian. Any other code is
  // used as it stands, and chosenLanguage stays empty.
  const bool isNumber = code[0] == '0';
  language = isNumber ? "en_US" : code;
  // Scripts refer to these by position, counted from 1, so a new language belongs at the end.
  constexpr game::Language chosen[] = {game::Language::English, game::Language::Ukrainian,
                                       game::Language::Portuguese, game::Language::Spanish,
                                       game::Language::Korean};
  // Without this, the choice of an earlier "language" step would remain when the new code isn't a
  // number.
  chosenLanguage.reset();
  if (isNumber) chosenLanguage = chosen[static_cast<int>(Number(code)) - 1];
}

void Driver::SetDate(const std::string& date) {
  NeedBeforeStart("the date");
  // Destroys the old service first. Assignment alone would build the new one while the old one
  // still exists.
  network.reset();
  // The service gets a hundred copies of the same JSON answer, with the given date as the value of
  // dateTime.
  network = std::make_unique<game::TimeService>(
      std::vector<std::string>(100, R"({"dateTime": ")" + date + R"("})"));
}

// The words are a name for the output, a number, and then a complete step: "busiest crowd 5 wait
// 10" plays "wait 10" with busiest set up for 5, and writes the result under the name crowd.
// busiest has to exist before the inner step plays and be written before it is reset.
void Driver::LookForBusiest(const Words& words) {
  busiest.emplace(static_cast<std::size_t>(Number(words[1])));
  Do(Words(words.begin() + 2, words.end()));
  busiest->Write(options.folder, words[0]);
  busiest.reset();
}

void Driver::ExpectSame(const std::string& name) {
  const std::string now = Showing(name);
  // A name that hasn't been remembered compares as an empty text, because operator[] creates the
  // entry.
  if (now != remembered[name]) Fail("it was " + remembered[name] + ", now it is " + now);
}

void Driver::ExpectNear(const Words& words) {
  constexpr float near = 48;  // in world units; three cells of the map
  // Measures the straight line between both positions. A distance of exactly 48 still passes.
  const float distance = Distance(InScene(words[0]).Position(), InScene(words[1]).Position());
  if (distance > near) Fail("they are " + std::to_string(distance) + " units apart");
}

void Driver::ExpectLevel(const std::string& least) {
  // "level" is in needHero, so Do has prepared a hero before this pointer is used.
  const int level = game::Player::Current()->Lvl();
  if (level < Number(least)) Fail("the hero has level " + std::to_string(level));
}

void Driver::ExpectPicturesBelow(const std::string& megabytes) {
  // Megabytes are decimal here: 50,000,000 counts as 50.0, not as 47.7.
  const double taken = static_cast<double>(engine::Texture::MemoryOfAll()) / 1e6;
  // Printed before the check, so the output shows the amount whether the step passes or fails.
  std::printf("%.1f MB of pictures\n", taken);
  if (taken > Number(megabytes)) Fail("the pictures take " + std::to_string(taken) + " MB");
}

void Driver::ExpectFewerWaits(const std::string& most) {
  // The counter is created when first needed and then kept, so later "waits" steps ask the same
  // one.
  if (!waits) waits.emplace();
  const int count = waits->Count();
  if (count > Number(most)) Fail("fights waited for " + std::to_string(count) + " atlases");
}

void Driver::Put(const Words& words) {
  constexpr Vector2 aboveGround{0, 20};
  // With exactly two words, the second names an object, and the first object goes 20 units above
  // it in y. Otherwise the second and third words are coordinates, used without that offset: "put
  // Rock 100 50" gives (100, 50).
  InScene(words[0]).SetPosition(words.size() == 2 ? InScene(words[1]).Position() + aboveGround
                                                  : PlaceAt(words, 1));
  Run(frameLength);
}

}  // namespace drive
