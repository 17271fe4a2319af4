/*
 * Keeps level, health, mana and effect displays in step with a character. Follow fills them once
 * by hand and then subscribes to the character's events, which push later changes through the
 * virtual update methods, so that subclasses can add to them. The hero's bars also show numbers,
 * experience and air, while the bars above heads choose their own transparency in each LateUpdate.
 * A spawner creates the latter from a template of GameUI, places them on the world canvas, and
 * removes them again with itself.
 */
#include "game/ui/bars/CharacterBars.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Head.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rectangles.h"
#include "game/presentation/widgets/layout/WorldCanvas.h"
#include "game/ui/GameUI.h"
#include "game/ui/bars/EffectTranslation.h"
#include "game/ui/bars/ValueBar.h"

namespace game {
namespace {

std::string OutOf(float current, float maximum) {
  return ShowAsInt(current) + " / " + ShowAsInt(maximum);
}

// Returns a text such as "164 / 165". Two equal numbers would look like a new level that doesn't
// come. So this rounds down, and writes large numbers in full if their short forms are equal.
std::string DescribeExp(float current, float required) {
  // Turns 164.7 of 165 into 164. Without this step, rounding in the formatting could show 165 /
  // 165.
  const float whole = std::floor(current);
  const std::string reached = NumberToStringK(whole), needed = NumberToStringK(required);
  if (reached != needed) return reached + " / " + needed;
  return OutOf(whole, required);
}

// Needs a GameUI instance, because Panels() reads from it; UpperBarsSpawner::Start checks this
// before the call.
engine::TemplateOf<UpperBars> TemplateFor(BarsType type) {
  const Panels panels = GameUI::Panels();
  switch (type) {
    case BarsType::Common:
      return panels.UpperBarsTemplate;
    case BarsType::Boss:
      return panels.UpperBarsBossTemplate;
    case BarsType::CommonFriendly:
      return panels.UpperBarsFriendlyTemplate;
  }
  // Reached only by a value outside the enumeration. The switch has no default, so compilers can
  // warn when a new BarsType isn't handled.
  return {};
}

}  // namespace

ENGINE_CLASS(PlayerBars);
ENGINE_CLASS(UpperBars);
ENGINE_CLASS(UpperBarsSpawner);

void Bars::Describe(engine::Description<Bars>& d) {
  d.Field("translations", &Bars::translations)
      .Needed("lvlText", &Bars::lvlText)
      .Needed("healthBar", &Bars::healthBar)
      .Field("manaBar", &Bars::manaBar);
}

// Can also switch to another character, because it drops the old subscriptions first. The
// character must be stored before UpdateBuffs, which reads it. The calls are virtual, so for
// PlayerBars they fill the texts as well.
void Bars::Follow(Character& newCharacter) {
  Unfollow();
  character = &newCharacter;
  Stats& stats = newCharacter.Stats();
  UpdateLvl(newCharacter.Lvl());
  UpdateHealth(stats.health.CurrentValue(), stats.health.MaxValue());
  UpdateMana(stats.mana.CurrentValue(), stats.mana.MaxValue());
  UpdateBuffs();
  stats.health.DynamicValueChanged.Add(this, &Bars::UpdateHealth);
  stats.mana.DynamicValueChanged.Add(this, &Bars::UpdateMana);
  newCharacter.Effectable().EffectsChangedEvent.Add(this, &Bars::UpdateBuffs);
}

// Mirrors the three subscriptions of Follow; one that is added there has to be removed here, too.
// Without a character it does nothing, which lets the first Follow call it.
void Bars::Unfollow() {
  if (!character) return;
  character->Stats().health.DynamicValueChanged.Remove(this, &Bars::UpdateHealth);
  character->Stats().mana.DynamicValueChanged.Remove(this, &Bars::UpdateMana);
  character->Effectable().EffectsChangedEvent.Remove(this, &Bars::UpdateBuffs);
  character = nullptr;
}

void Bars::UpdateLvl(int lvl) { lvlText->SetText(std::to_string(lvl)); }

void Bars::UpdateHealth(float current, float maximum) {
  constexpr float leastShare = 0.06f;  // a living character's bar is never empty
  // With 1 health of 200, the bar gets max(1, 0.06 * 200) = 12, which is 6 percent. Health of 0 or
  // less gives 0, so only a dead character's bar is empty.
  healthBar->SetCurrentFill(current > 0 ? std::max(current, leastShare * maximum) : 0, maximum);
}

void Bars::UpdateMana(float current, float maximum) {
  if (manaBar) manaBar->SetCurrentFill(current, maximum);
}

void Bars::UpdateBuffs() {
  auto effects = character->Effectable().ActiveEffects();
  // Goes through the icons, not the effects. With five icons and two effects, the last three icons
  // get nullptr and hide; effects beyond the number of icons aren't shown.
  for (std::size_t i = 0; i < translations.size(); ++i) {
    translations[i]->SetTranslation(i < effects.size() ? effects[i].get() : nullptr);
  }
}

void PlayerBars::Describe(engine::Description<PlayerBars>& d) {
  d.Base<Bars>()
      .Needed("avatar", &PlayerBars::avatar)
      .Field("charAvatars", &PlayerBars::charAvatars)
      .Needed("healthText", &PlayerBars::healthText)
      .Needed("manaText", &PlayerBars::manaText)
      .Needed("expFill", &PlayerBars::expFill)
      .Needed("airBar", &PlayerBars::airBar)
      .Needed("airFill", &PlayerBars::airFill)
      .Field("expFillInventory", &PlayerBars::expFillInventory)
      .Field("lvlTextInventory", &PlayerBars::lvlTextInventory)
      .Field("lvlExpTextInventory", &PlayerBars::lvlExpTextInventory);
}

void PlayerBars::Initialize(Player& player) {
  auto face = charAvatars.find(std::string(engine::NameOf(player.Class())));
  // A class without an entry keeps the sprite that the avatar already has.
  if (face != charAvatars.end()) avatar->SetSprite(face->second);
  Follow(player);
  Levels& levels = player.Levels();
  // Follow has already shown the level, health and mana, but it knows nothing of experience, so
  // the first values are set here.
  UpdateExp(levels.CurrentExp(), levels.RequiredExp());
  levels.LvlChanged.Add(this, &PlayerBars::UpdateLvl);
  levels.ExpChanged.Add(this, &PlayerBars::UpdateExp);
  if (Head* head = player.Head()) {
    UpdateAir(head->CurrentAir(), head->MaxAir());
    head->AirChangedEvent.Add(this, &PlayerBars::UpdateAir);
  }
  for (auto* bar : Object().GetAllInChildren<IBarComponent>()) bar->Initialize(player);
}

void PlayerBars::UpdateHealth(float current, float maximum) {
  Bars::UpdateHealth(current, maximum);
  // Shows the true value, even where the bar is raised to its least share: 1 of 200 reads as 1,
  // not 12.
  healthText->SetText(OutOf(current, maximum));
}

void PlayerBars::UpdateMana(float current, float maximum) {
  Bars::UpdateMana(current, maximum);
  manaText->SetText(OutOf(current, maximum));
}

void PlayerBars::UpdateLvl(int lvl) {
  Bars::UpdateLvl(lvl);
  if (lvlTextInventory) lvlTextInventory->SetText(Localize("Lvl") + " " + std::to_string(lvl));
}

void PlayerBars::UpdateExp(float current, float required) {
  // A requirement of 0 gives an empty bar instead of a division by zero.
  float share = required > 0 ? current / required : 0;
  expFill->SetFillAmount(share);
  if (expFillInventory) expFillInventory->SetFillAmount(share);
  if (lvlExpTextInventory) lvlExpTextInventory->SetText(DescribeExp(current, required));
}

void PlayerBars::UpdateAir(float current, float maximum) {
  airFill->SetFillAmount(FractionOf(current, maximum));
  airBar->SetActive(current != maximum);
}

void UpperBars::Describe(engine::Description<UpperBars>& d) {
  d.Base<Bars>()
      .Needed("canvasGroup", &UpperBars::canvasGroup)
      .Needed("healthDropEffect", &UpperBars::healthDropEffect);
}

void UpperBars::Initialize(Character& newCharacter) { Follow(newCharacter); }

void UpperBars::LateUpdate() {
  constexpr float faint = 0.3f;
  float fill = healthDropEffect->FillAmount();
  // Tests the fill of the drop effect, not the health itself, so the bars stay visible until that
  // image is completely full or empty. CoversPlayer is evaluated only for visible bars.
  canvasGroup->SetAlpha(fill == 0 || fill == 1 ? 0 : CoversPlayer() ? faint : 1);
}

bool UpperBars::CoversPlayer() const {
  const engine::Camera* camera = engine::Camera::Main();
  const Player* player = Player::Current();
  // Bars that follow the hero never fade because of the hero.
  if (!camera || !player || player == Followed()) return false;
  constexpr engine::Vector2 body{18, 40};
  // The body is a rectangle around the hero's position: at (100, 50) it spans 91 to 109 and 30 to
  // 70. Its bounds on the screen are computed once, in the capture below, and compared with each
  // part.
  const auto place = engine::Rect::FromCenter(player->Object().Position(), body);
  auto covers = [seen = camera->WorldToScreen().Bounds(place)](const engine::Component& part) {
    return part.IsRunning() &&
           GetWorldRect(part.Object().GetOrAdd<engine::RectTransform>()).Overlaps(seen);
  };
  // The effect icons are tested one by one, in addition to the rectangle of the bars. An icon that
  // isn't running covers nothing.
  return covers(*this) ||
         std::ranges::any_of(Translations(), [&](const auto& each) { return covers(*each); });
}

void UpperBarsSpawner::Describe(engine::Description<UpperBarsSpawner>& d) {
  d.Field("character", &UpperBarsSpawner::character)
      .Field("barsType", &UpperBarsSpawner::barsType)
      .Needed("upperBarsPoint", &UpperBarsSpawner::upperBarsPoint);
}

void UpperBarsSpawner::Start() {
  if (!GameUI::Instance()) return;
  cachedBars = &TemplateFor(barsType).Create();
  cachedBars->Initialize(*character);
  GameUI::Panels().worldCanvas->AddChild(cachedBars->Object(), *upperBarsPoint);
}

// The bars hang on the world canvas and not on this object, so its state has to be passed on to
// them. Until Start has created them, this does nothing.
void UpperBarsSpawner::Show(bool shown) {
  if (cachedBars) cachedBars->Object().SetActive(shown);
}

void UpperBarsSpawner::OnDestroy() {
  if (!cachedBars) return;
  // GameUI may already be gone when the scene ends. Otherwise, the canvas has to let go of the
  // bars before they are destroyed.
  if (GameUI::Instance()) GameUI::Panels().worldCanvas->RemoveChild(cachedBars->Object());
  cachedBars->Object().Destroy();
}

}  // namespace game
