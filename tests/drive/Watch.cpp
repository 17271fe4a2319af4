// Steps that show a character closely, and steps that print or check the sounds of the game.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Png.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/skills/Skill.h"
#include "tests/drive/Driver.h"
#include "tests/drive/Fighter.h"

namespace drive {

using engine::Pixels;
using engine::Vector2;

namespace {

// Cuts out the part of an image around this position. Parts outside of the image are black.
Pixels Cut(const Pixels& from, Vector2 middle, int width, int height) {
  // All bytes start at 0, also alpha, and the loop leaves them so where the part reaches beyond
  // the image.
  Pixels part{width, height,
              std::vector<std::uint8_t>(static_cast<std::size_t>(width * height * 4))};
  const int left = static_cast<int>(middle.x) - width / 2;
  // The rows of an image start at the top, but middle.y counts from the lower edge. In an image
  // 600 high, a part 100 high around y 200 starts at row 600 - 200 - 50 = 350.
  const int top = from.height - static_cast<int>(middle.y) - height / 2;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const int fromX = left + x, fromY = top + y;
      if (fromX < 0 || fromX >= from.width || fromY < 0 || fromY >= from.height) continue;
      const auto* pixel = &from.rgba[static_cast<std::size_t>((fromY * from.width + fromX) * 4)];
      std::copy_n(pixel, 4, &part.rgba[static_cast<std::size_t>((y * width + x) * 4)]);
    }
  }
  return part;
}

// Adds a row of pictures to the lower edge of the sheet.
void Append(Pixels& sheet, const Pixels& row) {
  // An empty sheet takes the width of its first row. After that the widths must be equal, because
  // the bytes are simply added at the end, and another width would shift the pixels of the new
  // row.
  if (sheet.rgba.empty()) sheet.width = row.width;
  if (sheet.width != row.width) Fail("all rows of a sheet need the same number of pictures");
  sheet.height += row.height;
  sheet.rgba.insert(sheet.rgba.end(), row.rgba.begin(), row.rgba.end());
}

}  // namespace

// The words are the object's name, the file name of the sheet and the number of pictures. The
// pictures lie side by side from left to right. Sheets are kept by file name, so a later strip
// with the same file name adds its row below and writes the whole sheet again.
void Driver::Strip(const Words& words) {
  constexpr double apart = 0.05;
  constexpr Vector2 part{100, 76};  // size of each picture, in world units
  const int count = static_cast<int>(Number(words[2]));
  // Half of the screen's height shows halfHeight world units, so this is the number of pixels per
  // world unit. With a height of 600 and a halfHeight of 100 it is 3, and each picture has 300 x
  // 228 pixels.
  const Vector2 scale =
      Vector2{1, 1} * (static_cast<float>(height) / 2 / engine::Camera::Main()->halfHeight);
  const int wide = static_cast<int>(part.x * scale.x), high = static_cast<int>(part.y * scale.y);
  Pixels row{wide * count, high,
             std::vector<std::uint8_t>(static_cast<std::size_t>(wide * count * high * 4))};
  Vector2 middle;
  for (int i = 0; i < count; ++i) {
    // If the object no longer exists, go on showing the position where it was last.
    if (const engine::SceneObject* shown = TryFindInScene(words[0])) {
      middle = engine::Camera::Main()->WorldToScreen(shown->Position() + Vector2{0, 8});
    }
    const Pixels picture = Cut(App().Screenshot(), middle, wide, high);
    for (int y = 0; y < high; ++y) {
      // Both images are stored line by line, so each line of the picture is copied on its own.
      // Picture i begins i * wide pixels from the left edge of the row.
      std::copy_n(&picture.rgba[static_cast<std::size_t>(y * wide * 4)], wide * 4,
                  &row.rgba[static_cast<std::size_t>((y * row.width + i * wide) * 4)]);
    }
    Run(apart);
  }
  Append(sheets[words[1]], row);
  engine::WritePng(options.folder / words[1], sheets[words[1]]);
}

// The words are the name of the template, the distance from the player along x, which may be
// negative, and optionally the monster's health. The monster gets the player's level.
void Driver::Bring(const Words& words) {
  constexpr Vector2 aboveGround{0, 4};
  auto kind = App().world.Get<engine::Assets>().Get<engine::Template>(words[0]);
  if (!kind) Fail("there is no monster " + words[0]);
  game::Player& player = *game::Player::Current();
  engine::SceneObject& object = kind->Create(&game::ILocation::Current()->Root());
  object.SetPosition(player.Object().Position() + aboveGround +
                     Vector2{static_cast<float>(Number(words[1])), 0});
  // Duel finds the monster by this name.
  object.name = "Foe";
  auto* monster = object.Get<game::MobCharacter>();
  if (!monster) Fail(words[0] + " is no monster");
  monster->SetLvl(player.Lvl());
  if (words.size() > 2) {
    const auto health = static_cast<float>(Number(words[2]));
    monster->SetFeatures({{game::LocationFeatureType::Health, health}});
  }
  monster->SetTargetIfAggressive(player);
  Run(frameLength);
}

// Fights the monster that the step "bring" has created. Prints how long the monster lived after it
// was first hurt, and which skills it used.
void Driver::Duel(const Words&) {
  constexpr double longest = 240;
  // The monster may vanish during the fight, so the loop and the output below test foe again
  // before they use it.
  engine::Ref<game::MobCharacter> foe;
  for (auto* each : App().world.scene.FindAll<game::MobCharacter>()) {
    // If several living monsters have this name, the last one found is fought.
    if (each->Object().name == "Foe" && !each->Dead()) foe = each;
  }
  if (!foe) Fail("there is no monster from the step \"bring\"");
  CarefulFighter fighter;
  std::set<std::string> shown;
  double holdsOut = 0;
  for (double time = 0; time < longest && foe && !foe->Dead(); time += frameLength) {
    const game::Health& health = foe->Stats().health;
    // Only frames in which some health is missing are counted. This leaves out the time before the
    // first hit, and also any time after the monster has healed completely.
    if (health.CurrentValue() < health.MaxValue()) holdsOut += frameLength;
    // Skills are checked once before each frame. The set keeps each name once, however long or
    // often the skill is used.
    for (const auto* skill : foe->Object().GetAllInChildren<game::Skill>()) {
      if (skill->InUse()) shown.insert(skill->Object().name);
    }
    Hold(fighter.Keys({App().world.scene, App().world.Get<engine::Physics>()}));
    Run(frameLength);
  }
  // Lets go of the keys that the fighter held last, so that they don't act on the steps after the
  // duel.
  Hold(std::set<engine::Key>());
  std::printf("  %s %.1f seconds, and used",
              foe && !foe->Dead() ? "still alive after" : "lasted for", holdsOut);
  for (const std::string& each : shown) std::printf(" %s", each.c_str());
  std::printf("\n");
  std::fflush(stdout);
}

// The words are the name of a character and the damage in percent of its full health, not of what
// it has left.
void Driver::Hurt(const Words& words) {
  auto* hurt = InScene(words[0]).Get<game::Character>();
  if (!hurt) Fail("\"" + words[0] + "\" can't be hurt");
  game::Character* by = game::Player::Current();
  // The player counts as the cause of the damage, except when the player is the one who is hurt.
  if (by == hurt) by = nullptr;
  // With a full health of 200 and the word 25, the damage is 200 * 25 / 100 = 50.
  const float damage = hurt->Stats().health.MaxValue() * static_cast<float>(Number(words[1])) / 100;
  hurt->Stats().health.TakeDamage({damage, game::DamageType::Magic, by});
}

void Driver::Listen() {
  auto& started = App().world.Get<engine::AudioSystem>().Started;
  // Removed first, so that calling Listen again doesn't add Hear twice and print each sound two
  // times.
  started.Remove(this, &Driver::Hear);
  started.Add(this, &Driver::Hear);
  // Forgets earlier sounds, so ExpectSound judges only what starts after this call. The printed
  // times count from here, too.
  heard.clear();
  heardFrom = App().world.clock.Time();
}

void Driver::Hear(const engine::AudioSource& source, const engine::AudioClip& clip, float gain) {
  const std::string file = clip.File().string();
  const std::size_t folder = file.rfind("sounds/");
  // Climbs from the source to the nearest object that is a character. If there is none, it ends at
  // the topmost object.
  const engine::SceneObject* owner = &source.Object();
  while (owner->Parent() && !owner->Get<game::Character>()) owner = owner->Parent();
  // Cuts off everything up to and including the last "sounds/", which has 7 characters:
  // "art/sounds/steps/a.ogg" becomes "steps/a.ogg".
  const std::string name = folder == std::string::npos ? file : file.substr(folder + 7);
  std::printf("%6.2f s  %3.0f %%  %-14s %s\n", App().world.clock.Time() - heardFrom, gain * 100,
              owner->name.c_str(), name.c_str());
  // Quieter sounds are printed as well, but ExpectSound doesn't find them. The line break keeps a
  // search from matching across two names.
  constexpr float audible = 0.02f;
  if (gain > audible) heard += name + "\n";
}

// The name may be any part of a file's name or folder, because all heard names are searched as one
// text. If wanted is false, the step fails when the sound was heard.
void Driver::ExpectSound(const std::string& name, bool wanted) {
  if ((heard.find(name) != std::string::npos) == wanted) return;
  Fail((wanted ? "there was no sound \"" : "there was a sound \"") + name + "\"");
}

}  // namespace drive
