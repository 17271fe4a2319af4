/*
 * Fills rows of switches and dropdowns with the stored settings, and gives each row a callback
 * that writes the player's choice back. The values live in three places: under string keys in
 * SaveSystem, in static members of Settings, and in the OtherSettings object. Awake sets up the
 * rows, and OnDisable calls SaveIfDirty for OtherSettings alone. Some callbacks also pass the
 * change on to the current camera or player, or show and hide another row.
 */
#include "game/ui/settings/OtherSettingsPanel.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GameSettings.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/ui/settings/SettingsRows.h"

namespace game {
namespace {

// The values that the player can choose for the frame rate, and for the seconds without damage
// after which the damage meter starts anew. The frame rate 9999 means "unlimited".
constexpr std::array frameRates{30, 60, 75, 90, 120, 9999};
// Both arrays must stay in ascending order, because IndexFor does a binary search in them.
constexpr std::array idleSeconds{3, 5, 10, 15};

// Returns the index of the first option that is at least as high as the value, or 0 if all options
// are lower.
template <std::size_t N>
int IndexFor(const std::array<int, N>& options, int value) {
  // With frameRates, 60 gives index 1 and 100 gives index 4, which is 120. For 10000 the search
  // reaches the end, and the result is 0.
  auto found = std::ranges::lower_bound(options, value);
  return found == options.end() ? 0 : static_cast<int>(found - options.begin());
}

bool Stored(const char* key) { return SaveSystem::Settings().GetInt(key) != 0; }
void Store(const char* key, bool on) { SaveSystem::Settings().SetInt(key, on); }

}  // namespace

ENGINE_CLASS(OtherSettingsPanel);

void OtherSettingsPanel::Describe(engine::Description<OtherSettingsPanel>& d) {
  d.Needed("divideTick", &OtherSettingsPanel::divideTick)
      .Needed("aheadCameraTick", &OtherSettingsPanel::aheadCameraTick)
      .Needed("dontFlipOnCastTick", &OtherSettingsPanel::dontFlipOnCastTick)
      .Needed("whiteFlashHitEffectTick", &OtherSettingsPanel::whiteFlashHitEffectTick)
      .Needed("whiteFlashStunEffectTick", &OtherSettingsPanel::whiteFlashStunEffectTick)
      .Needed("floatingDamageTick", &OtherSettingsPanel::floatingDamageTick)
      .Needed("shakeTick", &OtherSettingsPanel::shakeTick)
      .Needed("showDpsTick", &OtherSettingsPanel::showDpsTick)
      .Needed("showFpsTick", &OtherSettingsPanel::showFpsTick)
      .Needed("targetFpsDropdown", &OtherSettingsPanel::targetFpsDropdown)
      .Needed("idleDpsDropdown", &OtherSettingsPanel::idleDpsDropdown);
}

void OtherSettingsPanel::Awake() {
  ShowTicks();
  ShowTargetFps();
  ShowIdleDps();
}

// Reads the flag again at every enable, so a value stored elsewhere in the meantime is shown.
// ShowValue doesn't run the callback, so nothing is written.
void OtherSettingsPanel::OnEnable() { divideTick->ShowValue(Stored("DivideAsk")); }
void OtherSettingsPanel::OnDisable() { GameSettings::Other().SaveIfDirty(); }

void OtherSettingsPanel::ShowTicks() {
  divideTick->Initialize(Stored("DivideAsk"), [](bool on) { Store("DivideAsk", on); });
  aheadCameraTick->Initialize(Stored("LookAhead"), [](bool on) {
    // Without a camera the choice is only stored.
    if (auto* camera = Camera2DFollow::Instance()) camera->SetLookAhead(on);
    Store("LookAhead", on);
  });
  dontFlipOnCastTick->Initialize(Stored("DontFlipOnCast"), [](bool on) {
    Store("DontFlipOnCast", on);
    Player* player = Player::Current();
    // There may be no current player, or one without a Walk. The choice has been stored by then in
    // either case.
    if (player && player->Walk()) player->Walk()->SetDontFlipOnCast(on);
  });
  floatingDamageTick->Initialize(Settings::ShowFloatingDamage,
                                 [](bool on) { Settings::ShowFloatingDamage.SetValue(on); });
  shakeTick->Initialize(Settings::ScreenShake, [](bool on) { Settings::ScreenShake.SetValue(on); });

  // The callbacks below hold a reference to this object, not a copy, so it must live as long as
  // they can be called.
  OtherSettings& other = GameSettings::Other();
  whiteFlashHitEffectTick->Initialize(
      other.WhiteFlashHitEffect, [&other](bool on) { other.WhiteFlashHitEffect.SetValue(on); });
  whiteFlashStunEffectTick->Initialize(
      other.WhiteFlashStunEffect, [&other](bool on) { other.WhiteFlashStunEffect.SetValue(on); });
  showDpsTick->Initialize(other.ShowDps, [this, &other](bool on) {
    other.ShowDps.SetValue(on);
    // The idle time belongs to the damage meter, so its row appears and disappears with this
    // switch. Initialize doesn't run this callback; ShowIdleDps sets the row's first state.
    idleDpsDropdown->Object().SetActive(on);
  });
  showFpsTick->Initialize(other.ShowFps, [&other](bool on) { other.ShowFps.SetValue(on); });
}

void OtherSettingsPanel::ShowTargetFps() {
  std::vector<std::string> options;
  for (int rate : frameRates) options.push_back(std::to_string(rate));
  // Replaces the text "9999" by a word, so the unlimited rate must remain the last entry of
  // frameRates.
  options.back() = Localize("Unlimited");
  int rate = GameSettings::Other().TargetFps;
  // The stored rate needn't be one of the options. A rate of 20 gives index 0, and the caption
  // shows "20" until the player chooses another option. A rate of 45 gives index 1, so the list
  // shows 60, but the setting stays 45 until the player makes a choice.
  targetFpsDropdown->Initialize(
      options, std::to_string(rate), IndexFor(frameRates, rate), [](int index) {
        // The options were added in the order of frameRates, so the index fits both.
        GameSettings::Other().TargetFps.SetValue(frameRates[static_cast<std::size_t>(index)]);
      });
}

void OtherSettingsPanel::ShowIdleDps() {
  std::string unit = " " + Localize("sec");
  std::vector<std::string> options;
  for (int seconds : idleSeconds) options.push_back(std::to_string(seconds) + unit);
  int seconds = GameSettings::Other().ResetIdleDps;
  idleDpsDropdown->Initialize(
      options, std::to_string(seconds) + unit, IndexFor(idleSeconds, seconds), [](int index) {
        GameSettings::Other().ResetIdleDps.SetValue(idleSeconds[static_cast<std::size_t>(index)]);
      });
  idleDpsDropdown->Object().SetActive(GameSettings::Other().ShowDps);
}

}  // namespace game
