#include "tests/drive/Driver.h"

#include <malloc.h>

#include <chrono>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <thread>

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Assets.h"
#include "engine/content/Json.h"
#include "engine/content/Reader.h"
#include "engine/content/Template.h"
#include "engine/device/Input.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "engine/device/Window.h"
#include "engine/graphics/Png.h"
#include "engine/physics/Physics.h"
#include "game/Program.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/GameTime.h"
#include "game/foundation/Rectangles.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemSlots.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/ui/menu/MenuHandler.h"
#include "tests/drive/Fighter.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace drive {

using engine::InputEvent;
using engine::SceneObject;
using engine::Vector2;

namespace {

constexpr double patience = 5;  // seconds in which an expected element must appear

// The name of the item that a slot shows. Empty if the slot is empty.
std::string ItemIn(SceneObject& slot) {
  auto* shown = slot.Get<game::ItemUI>();
  return shown && shown->Item() ? shown->Item()->LocalizedName() : "";
}

double MemoryInUse() {
#ifdef __SANITIZE_ADDRESS__
  return static_cast<double>(__sanitizer_get_current_allocated_bytes());
#else
  const auto taken = mallinfo2();
  return static_cast<double>(taken.uordblks + taken.hblkhd);
#endif
}

bool IsBelow(const SceneObject& object, const std::string& name) {
  const SceneObject* above = object.Parent();
  while (above && above->name != name) above = above->Parent();
  return above != nullptr;
}

SceneObject* FindBelow(SceneObject& object, const std::string& name) {
  if (!object.IsActive()) return nullptr;
  if (object.name == name) return &object;
  for (SceneObject* child : object.Children()) {
    if (auto* found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

// The time at which each file below the folder was last written.
std::map<std::filesystem::path, std::filesystem::file_time_type> TimesOf(
    const std::filesystem::path& folder) {
  std::map<std::filesystem::path, std::filesystem::file_time_type> times;
  for (const auto& each : std::filesystem::recursive_directory_iterator(folder)) {
    std::error_code gone;  // the file may have been deleted in the meantime
    times[each.path()] = std::filesystem::last_write_time(each.path(), gone);
  }
  return times;
}

}  // namespace

void Fail(const std::string& message) { throw std::runtime_error(message); }

double Number(const std::string& word) {
  char* end = nullptr;
  double number = std::strtod(word.c_str(), &end);
  if (word.empty() || *end) Fail("\"" + word + "\" is no number");
  return number;
}

Driver::Driver(Options ownOptions) : options(std::move(ownOptions)) {
  std::filesystem::remove_all(options.folder / "data");
  std::filesystem::remove(options.folder / "failure.png");
}

Driver::~Driver() = default;

engine::App& Driver::App() {
  if (!app) Start();
  return *app;
}

void Driver::Start() {
  setenv("LC_ALL", (language + ".UTF-8").c_str(), 1);
  engine::SeedSharedRandom(1);
  auto settings = game::Program::Options(options.program);
  settings.width = width;
  settings.height = height;
  settings.headless = !options.inWindow;
  settings.folders = {options.folder / "data", options.folder / "cache"};
  app = std::make_unique<engine::App>(settings);
  if (network) {
    app->world.Get<engine::KeyValueStore>().SetString("TimeAddress", network->address);
  }
  game::Program::Start(*app);
  // Wait for the menu: before it appears, no step of a script has any effect.
  for (int i = 0; i < 600 && !game::SceneLoader::Instance(); ++i) Run(frameLength);
  if (!game::SceneLoader::Instance()) Fail("the game doesn't start");
  if (chosenLanguage) game::LanguageSettings::Choose(*chosenLanguage);
}

void Driver::HandOver() {
  App().Run();
  app.reset();
}

void Driver::End() {
  if (app) app->End();
  app.reset();
  fingers.clear();
  held.clear();
}

void Driver::Run(double seconds) {
  int frames = std::max(1, static_cast<int>(std::lround(seconds / frameLength)));
  for (int i = 0; i < frames; ++i) {
    auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(frameLength);
    // The game runs faster than real time here, but files are loaded by other threads in real time.
    // Wait for them: otherwise they would arrive many frames too late.
    App().world.Get<engine::Assets>().FinishLoading();
    App().Frame(frameLength, options.inWindow);
    if (busiest) busiest->Look(App());
    if (blows) blows->Look(App());
    if (waits) waits->Look(App());
    if (rests) WatchGroups();
    if (hands) hands->Take(App(), !usesFingers);
    const game::Player* player = game::Player::Current();
    const bool isDead = player && player->Dead();
    if (isDead && !wasDead) ++deaths;
    wasDead = isDead;
    if (!options.inWindow) continue;
    if (App().world.Get<engine::Window>().IsClosing()) Fail("the window was closed");
    std::this_thread::sleep_until(next);
  }
}

// Simulates a killed process: the next start of the game finds only what is on the disk at this
// moment.
void Driver::Kill() {
  const auto data = options.folder / "data", kept = options.folder / "killed";
  // If the game saves while the folder is being copied, copy the folder once more. Otherwise the
  // copy would mix files of different moments.
  std::map<std::filesystem::path, std::filesystem::file_time_type> before;
  std::error_code gone;
  do {
    before = TimesOf(data);
    std::filesystem::remove_all(kept);
    std::filesystem::copy(data, kept, std::filesystem::copy_options::recursive, gone);
  } while (gone || TimesOf(data) != before);
  End();
  std::filesystem::remove_all(data);
  std::filesystem::rename(kept, data);
}

// Creates objects from an object template. "what" is the key of its file, or the template itself as
// JSON.
void Driver::Show(const std::string& what) {
  if (what[0] == '{') {
    engine::Json written;
    std::string error;
    if (!engine::ParseJson(what, written, error)) Fail(error);
    engine::Template objects(std::move(written));
    engine::ReadingContext context;
    context.strict = context.complete = true;
    context.assets = &App().world.Get<engine::Assets>();
    objects.Check(context);
    const std::vector<engine::ContentError> wrong = objects.OwnErrors();
    if (!wrong.empty()) Fail(wrong[0].place + ": " + wrong[0].message);
    objects.Create();
    return;
  }
  auto page = App().world.Get<engine::Assets>().Get<engine::Template>(what);
  if (!page) Fail("there is no template " + what);
  page->Create();
}

void Driver::ExpectGrowthBelow(const std::string& megabytes) {
  // First let the game free memory that it no longer uses.
  Run(0.1);
  const double grown = (MemoryInUse() - memoryBefore.value_or(MemoryInUse())) / 1e6;
  if (!memoryBefore) memoryBefore = MemoryInUse();
  std::printf("%.1f MB more\n", grown);
  if (grown > Number(megabytes)) Fail("the program takes " + std::to_string(grown) + " MB more");
}

void Driver::Shoot(const std::string& name) {
  App().world.Get<engine::Assets>().FinishLoading();
  engine::WritePng(options.folder / name, App().Screenshot());
}

// Finds an object by its path, or by its name anywhere in the scene. "Player" finds the hero of any
// class, although the hero's object is named after the class.
SceneObject* Driver::TryFindInScene(const std::string& name) {
  if (game::Player* player = game::Player::Current(); player && name == "Player") {
    return &player->Object();
  }
  SceneObject* found = App().world.scene.Find(name);
  for (SceneObject* root : App().world.scene.Roots()) {
    if (!found) found = FindBelow(*root, name);
  }
  return found;
}

SceneObject& Driver::InScene(const std::string& name) {
  SceneObject* found = TryFindInScene(name);
  if (!found) Fail("there is no \"" + name + "\" in the scene");
  return *found;
}

void Driver::Give(const Words& words) {
  const int amount = words.size() > 1 ? static_cast<int>(Number(words[1])) : 1;
  auto& owned = game::PlayerItems::Of(*game::Player::Current());
  if (auto currency = engine::ByName<game::CurrencyType>(words[0])) {
    owned.Wallet().AddCurrency(*currency, amount);
  } else {
    auto asset = App().world.Get<engine::Assets>().Get<game::ItemAsset>(words[0]);
    if (!asset) Fail("there is no item " + words[0]);
    auto item = game::ItemAssetInfo(asset, amount).GetItemInstance();
    game::GlobalEvents::CallItemPickedUp(*item, game::Player::Current()->Object().Position());
    owned.Inventory().ForceAddItem(item);
  }
  Run(frameLength);
}

// Prints the position of an object in each frame, to examine a jump or a run.
void Driver::Track(const Words& words) {
  SceneObject& object = InScene(words[0]);
  int frames = static_cast<int>(std::lround(Number(words[1]) / frameLength));
  for (int i = 0; i < frames; ++i) {
    Vector2 place = object.Position();
    std::printf("%5.2f s  x %7.1f  y %7.1f\n", i * frameLength, place.x, place.y);
    Run(frameLength);
  }
}

// All texts of an element, followed by how full its bars are.
std::string Driver::Showing(const std::string& name) {
  std::string shown;
  for (auto* label : Find(name).GetAllInChildren<engine::Label>()) shown += label->Text() + " ";
  for (auto* image : Find(name).GetAllInChildren<engine::Image>()) {
    shown += std::to_string(image->FillAmount()) + " ";
  }
  return shown;
}

// Finds an element by its name, by its text, or by the name of the item that it shows. If several
// elements match, takes the last one in the scene, which is painted above the others.
SceneObject& Driver::Find(const std::string& place) {
  const std::size_t slash = place.rfind('/');
  const std::string name = slash == std::string::npos ? place : place.substr(slash + 1);
  const std::string above = slash == std::string::npos ? "" : place.substr(0, slash);
  SceneObject* found = nullptr;
  for (auto* rect : App().world.scene.FindAll<engine::RectTransform>()) {
    auto* label = rect->Object().Get<engine::Label>();
    if (!above.empty() && !IsBelow(rect->Object(), above)) continue;
    if (rect->Object().name == name || (label && WithoutTags(label->Text()) == name) ||
        ItemIn(rect->Object()) == name) {
      found = &rect->Object();
    }
  }
  if (!found) Fail("there is no \"" + place + "\" on the screen. " + EverythingVisible());
  return *found;
}

Vector2 MiddleOf(const SceneObject& element) {
  const auto& rect = *element.Get<engine::RectTransform>();
  return rect.ToScreen().Point(rect.LocalRect().Center());
}

// The position at which a finger has to touch this element. Fails if the element is scrolled away
// or covered.
Vector2 Driver::PlaceOf(SceneObject& element) {
  const Vector2 place = MiddleOf(element);
  const auto* view = element.GetInParents<engine::Mask>();
  if (view && !game::GetWorldRect(*view->Object().Get<engine::RectTransform>()).Contains(place)) {
    Fail("\"" + element.name + "\" is scrolled away");
  }
  SceneObject* hit = App().world.Get<engine::Canvases>().Hit(place);
  // Touching a text that lies on a button counts as touching the button, and touching the button
  // counts as touching the text.
  if (hit && (hit == &element || hit->IsChildOf(element) || element.IsChildOf(*hit))) return place;
  Fail("\"" + element.name + "\" can't be touched: " +
       (hit ? "\"" + hit->name + "\" is in the way" : "nothing there takes fingers"));
}

// Waits until the element accepts a press. An element that has just appeared ignores presses for a
// moment, since no player can have seen it yet. If the script has used the step "quick", the
// simulated player keeps pressing meanwhile. Returns true if the key F has to be pressed instead of
// the element.
bool Driver::WaitUntilHeard(const std::string& what) {
  if (hands && hands->Distract(App(), Find(what))) {
    bool isTaken = false;
    for (double waited = 0; waited < patience && !isTaken; waited += frameLength) {
      const bool wasThere = hands->AreTaking();
      Run(frameLength);
      isTaken = wasThere && !hands->AreTaking();
    }
  }
  const engine::Ref element = &Find(what);
  places[what] = PlaceOf(*element);
  const auto& pointers = App().world.Get<engine::PointerRouter>();
  const bool byKey = hands && !usesFingers && QuickHands::HasKey(*element);
  while (byKey ? pointers.IsTooSoon(engine::Key::F) : pointers.IsTooSoon(places[what])) {
    if (hands) hands->PressInVain(App(), what, places[what], byKey);
    Run(frameLength);
    // If a pickup falls beside the hero, it gets a button, too, and the other buttons may move.
    if (element && element->IsActive()) places[what] = MiddleOf(*element);
  }
  if (hands) hands->Succeed();
  return byKey;
}

void Driver::Press(const std::string& what, bool down) {
  auto& input = App().world.Get<engine::Input>();
  InputEvent event;
  if (auto key = engine::ByName<engine::Key>(what); key && *key != engine::Key::None) {
    event.kind = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp;
    event.key = *key;
    return input.Push(event);
  }
  if (down) {
    if (WaitUntilHeard(what)) {
      fingers[what] = asKey;
      return Press("F", true);
    }
    int finger = 1;
    for (const auto& [held, used] : fingers) finger = std::max(finger, used + 1);
    fingers[what] = finger;
  } else if (!fingers.contains(what)) {
    Fail("no finger holds \"" + what + "\"");
  } else if (fingers[what] == asKey) {
    fingers.erase(what);
    return Press("F", false);
  }
  event.kind = down ? InputEvent::Kind::FingerDown : InputEvent::Kind::FingerUp;
  event.finger = fingers[what];
  event.position = places[what];
  input.Push(event);
  if (!down) fingers.erase(what);
}

void Driver::PressForAFrame(const std::string& what, bool down) {
  Press(what, down);
  Run(frameLength);
}

void Driver::Tap(const Words& words) {
  Press(words[0], true);
  Run(0.05);
  Press(words[0], false);
  Run(0.05);
}

// Taps the element until it is gone. The element may appear late, and while it fades out it can't
// be touched.
void Driver::Skip(const std::string& name) {
  constexpr double moment = 0.5, longest = 20;
  Run(moment);
  for (double waited = 0; waited < longest && Sees("", name); waited += moment) {
    if (App().world.Get<engine::Canvases>().Hit(MiddleOf(Find(name)))) Tap({name});
    Run(moment);
  }
}

void Driver::Hold(const Words& words) {
  Press(words[0], true);
  Run(Number(words[1]));
  Press(words[0], false);
  Run(frameLength);
}

void Driver::Hold(std::set<engine::Key> keys) {
  // A key that went down while a window was open has no effect. So if Space is held and the hero
  // still stands on the ground, release Space: the next call presses it again, and then the hero
  // jumps.
  const game::Player* player = game::Player::Current();
  const auto* walk = player ? dynamic_cast<const game::GroundWalk*>(player->Walk()) : nullptr;
  if (walk && walk->Grounded() && held.contains(engine::Key::Space)) keys.erase(engine::Key::Space);
  auto press = [this](engine::Key key, bool down) {
    if (usesFingers) return Touch(key, down);
    App().world.Get<engine::Input>().Push(
        {.kind = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .key = key});
  };
  for (engine::Key key : held) {
    if (!keys.contains(key)) press(key, false);
  }
  for (engine::Key key : keys) {
    if (!held.contains(key)) press(key, true);
  }
  held = keys;
  // Each key belongs to a button on the screen. While a window is closing, Touch may find no such
  // button. Forget the keys that have touched none, so that the next call tries them again.
  if (usesFingers) std::erase_if(held, [this](engine::Key key) { return !touched.contains(key); });
}

void Driver::Touch(engine::Key key, bool down) {
  constexpr int firstFinger = 100;
  constexpr Vector2 slip{1, 4};  // in pixels; no thumb is completely still
  auto& input = App().world.Get<engine::Input>();
  auto push = [&](InputEvent::Kind kind, Vector2 place) {
    input.Push({.kind = kind, .finger = firstFinger + static_cast<int>(key), .position = place});
  };
  if (!down) {
    const auto place = touched.extract(key);
    if (place.empty()) return;
    push(InputEvent::Kind::FingerMove, place.mapped() + slip);
    return push(InputEvent::Kind::FingerUp, place.mapped() + slip);
  }
  for (const auto* element : App().world.scene.FindAll<engine::Hotkey>()) {
    const auto bound = std::ranges::find(element->keys, key, &engine::Hotkey::Binding::key);
    if (bound == element->keys.end() || !element->CanPress(key)) continue;
    const auto& rect = *element->Object().Get<engine::RectTransform>();
    const engine::Rect local = rect.LocalRect();
    touched[key] = rect.ToScreen().Point(local.Center() + local.Size() * bound->point * 0.5f);
    return push(InputEvent::Kind::FingerDown, touched[key]);
  }
}

void Driver::Drag(const Words& words) {
  SceneObject& from = Find(words[0]);
  SceneObject& to = Find(words[1]);
  auto* shown = from.GetInChildren<game::ItemUI>(true);
  const auto item = shown ? shown->Item() : nullptr;
  if (shown && !item) Fail("there is nothing in \"" + words[0] + "\"");
  Stroke({{PlaceOf(from), MiddleOf(to)}});
  // If the item was dropped on a workbench, check that the workbench has taken it. If the script
  // says "refused", check that the workbench has refused it.
  auto* bench = to.Get<game::ItemHolder>();
  const bool refused = words.size() > 2 && words[2] == "refused";
  if (item && bench && (bench->Item() == item) == refused) {
    Fail("\"" + words[1] + (refused ? "\" has taken \"" : "\" hasn't taken \"") + words[0] + "\"");
  }
}

// Moves two fingers apart until their distance is this many times as large. A factor below 1 moves
// the fingers together.
void Driver::Pinch(const Words& words) {
  const Vector2 middle = PlaceOf(Find(words[0])), apart{80, 0};
  const auto times = static_cast<float>(Number(words[1]));
  Stroke({{middle - apart, middle - apart * times}, {middle + apart, middle + apart * times}});
}

// Moves several fingers at the same time. Each pair is the start and the end of one finger's way,
// in screen pixels.
void Driver::Stroke(const std::vector<std::pair<Vector2, Vector2>>& ways) {
  // Move the fingers in small steps, as real devices report them.
  constexpr float pixelsAtOnce = 24;
  const float longest = Distance(ways.front().first, ways.front().second);
  const int steps = std::max(10, static_cast<int>(longest / pixelsAtOnce));
  auto push = [&](InputEvent::Kind kind, float share) {
    int finger = 9;
    for (const auto& [from, to] : ways) {
      App().world.Get<engine::Input>().Push(
          {.kind = kind, .finger = finger++, .position = Lerp(from, to, share)});
    }
    Run(frameLength);
  };
  push(InputEvent::Kind::FingerDown, 0);
  for (int i = 1; i <= steps; ++i) {
    push(InputEvent::Kind::FingerMove, static_cast<float>(i) / static_cast<float>(steps));
  }
  push(InputEvent::Kind::FingerUp, 1);
}

void Driver::Type(const Words& words) {
  auto& input = App().world.Get<engine::Input>();
  if (!input.IsTyping()) Fail("no text field has been tapped");
  input.Push({.kind = InputEvent::Kind::Text, .text = words[0]});
  Run(frameLength);
}

void Driver::Fight(const Words& words) {
  constexpr double longest = 90;
  Fighter fighter;
  std::string kind = words.size() > 1 ? words[0] : "";
  for (double fought = 0; !Sees(kind, words.back()); fought += frameLength) {
    if (fought > longest) Fail("the fight isn't over yet. " + EverythingVisible());
    if (game::GameTime::IsPaused()) ReadGuide();
    Hold(fighter.Keys({App().world.scene, App().world.Get<engine::Physics>()}));
    Run(frameLength);
  }
  Hold(std::set<engine::Key>());
  Run(frameLength);
}

bool Driver::Sees(const std::string& kind, const std::string& what) {
  if (!kind.empty() && kind != "text") {
    auto isThere = [&kind](const SceneObject* in) {
      while (in && in->name != kind) in = in->Parent();
      return in != nullptr;
    };
    return std::ranges::any_of(App().world.scene.FindAll<engine::Label>(),
                               [&](const engine::Label* label) {
                                 return WithoutTags(label->Text()) == what &&
                                        isThere(&label->Object());
                               }) ||
           std::ranges::any_of(App().world.scene.FindAll<game::ItemUI>(), [&](game::ItemUI* slot) {
             return ItemIn(slot->Object()) == what && isThere(&slot->Object());
           });
  }
  if (kind.empty()) {
    for (auto* rect : App().world.scene.FindAll<engine::RectTransform>()) {
      if (rect->Object().name == what) return true;
    }
    return TryFindInScene(what) != nullptr;
  }
  return EverythingVisible().find(what) != std::string::npos;
}

void Driver::Expect(const Words& words, bool wanted) {
  std::string kind = words.size() > 1 ? words[0] : "";
  std::string what = words.back();
  // Wait for "patience" seconds of the game's time and of real time. The game runs faster than real
  // time, but work in other threads, such as packing the saves, doesn't.
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::duration<double>(patience);
  for (double waited = 0; waited < patience || Clock::now() < end; waited += frameLength) {
    if (Sees(kind, what) == wanted) return;
    Run(frameLength);
  }
  Fail(std::string(wanted ? "expected" : "didn't expect") + " \"" + what + "\". " +
       EverythingVisible());
}

}  // namespace drive
