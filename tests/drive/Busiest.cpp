/*
 * While a crowd is near the hero, Look collects a short queue of screenshots, each with the
 * monsters that were casting. The damage event only sets a flag and the striker; the next Look
 * turns them into a count and a pair of pictures. Keep ranks these pairs and drops the surplus,
 * and Write saves what remains.
 */
#include "tests/drive/Busiest.h"

#include <algorithm>
#include <cmath>
#include <iostream>
#include <utility>

#include "engine/App.h"
#include "engine/graphics/Png.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/damage/HitData.h"
#include "game/skills/SkillCaster.h"

namespace drive {

namespace {

std::set<const game::Character*> WindingUp(engine::App& app) {
  std::set<const game::Character*> all;
  for (const auto* each : app.world.scene.FindAll<game::MobCharacter>()) {
    if (each->SkillCaster().IsCasting()) all.insert(each);
  }
  return all;
}

}  // namespace

// Only the horizontal distance counts: with the hero at x 100, an enemy at 230 is near and one at
// 240 isn't. Without a hero the result is 0.
int EnemiesAbout(engine::App& app) {
  constexpr float near = 140;  // world units, well inside the screen
  const auto player = game::Player::Current();
  int count = 0;
  for (const auto* each : app.world.scene.FindAll<game::MobCharacter>()) {
    if (!player || each->Dead() || each->Side() == player->Side()) continue;
    count += std::abs(each->Object().Position().x - player->Object().Position().x) < near;
  }
  return count;
}

void Busiest::Look(engine::App& app) {
  constexpr int crowd = 2;
  constexpr double apart = 0.25;  // seconds between screenshots
  constexpr double ahead = 0.5;
  // Hits that take a smaller fraction of the hero's health than this are ignored.
  constexpr float felt = 0.01f;
  const auto player = game::Player::Current();
  if (!player || player->Dead()) return latest.clear();
  auto& health = player->Stats().health;
  if (watched != player) health.DamageTakenEvent.Add(this, &Busiest::OnDamageTaken);
  watched = player;
  // Health and flag are updated before the check for a crowd. Otherwise a hit taken with few
  // enemies near would be blamed on a later frame.
  const float lost = std::exchange(healthBefore, health.CurrentValue()) - health.CurrentValue();
  const bool isBlow = std::exchange(struck, false);
  const int enemies = EnemiesAbout(app);
  if (enemies < crowd) return latest.clear();

  const double now = app.world.clock.Time();
  while (!latest.empty() && latest.front().time < now - ahead - apart) latest.pop_front();
  // At time 10, pictures from before 9.25 are gone, and the oldest one left must be from 9.5 or
  // earlier. So for the first half second after the queue was cleared, hits are neither counted
  // nor kept.
  const bool hasBefore = !latest.empty() && latest.front().time <= now - ahead;
  if (isBlow && hasBefore && lost > felt * health.MaxValue()) {
    const std::string who = striker ? striker->Object().name : "nobody";
    ++blows[who].all;
    // Adds 1 if the striker was already casting in the earlier picture.
    blows[who].shown += latest.front().windingUp.contains(striker.Get());
    Keep({enemies, who, latest.front(), {now, app.Screenshot()}});
  }
  if (latest.empty() || now - latest.back().time >= apart)
    latest.push_back({now, app.Screenshot(), WindingUp(app)});
}

// Ignores damage over time, such as poison: players need no warning before it.
void Busiest::OnDamageTaken(const game::HitResult& hit) {
  if (hit.isIndirect) return;
  struck = true;
  striker = hit.attacker;
}

// Adds this moment to the list of the moments with the most enemies. Moments that are less than two
// seconds apart belong to the same fight: only the one with the most enemies is kept.
void Busiest::Keep(Moment moment) {
  constexpr double sameFight = 2;
  // Moments arrive in the order of time. If 5 enemies at 11 s replace 3 at 10 s, the two seconds
  // count from 11 s on.
  auto isNear = [&](const Moment& other) { return moment.blow.time - other.blow.time < sameFight; };
  if (auto other = std::ranges::find_if(moments, isNear); other != moments.end()) {
    if (other->enemies < moment.enemies) *other = std::move(moment);
  } else {
    moments.push_back(std::move(moment));
  }
  // The sort is stable, so among equals the earlier moment stays ahead and the newest is dropped
  // first.
  std::ranges::stable_sort(moments, std::greater{}, &Moment::enemies);
  if (moments.size() > wanted) moments.pop_back();
}

void Busiest::Write(const std::filesystem::path& folder, const std::string& name) const {
  int number = 0;
  for (const Moment& moment : moments) {
    engine::Pixels both = moment.before.pixels;
    const engine::Pixels& blow = moment.blow.pixels;
    // Appending the rows puts the second picture below the first, which needs equal widths.
    both.height += blow.height;
    both.rgba.insert(both.rgba.end(), blow.rgba.begin(), blow.rgba.end());
    const std::string digits = std::to_string(++number);
    const std::string file = name + (number < 10 ? "0" : "") + digits;
    engine::WritePng(folder / (file + ".png"), both);
    std::cout << "         " << file << ": " << moment.striker << '\n';
  }
  // These counts include hits whose pictures Keep has dropped.
  for (const auto& [who, of] : blows) {
    std::cout << "         " << who << " hit " << of.all << " times; " << of.shown
              << " of these attacks had begun half a second before\n";
  }
}

}  // namespace drive
