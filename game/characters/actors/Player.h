#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "game/characters/actors/Character.h"
#include "game/skills/Skill.h"

namespace game {

class ActiveSkillsManager;
class Head;

// The hero: the character that the player controls. The game scene contains one hero, created from
// the template of the hero's class, such as the mage. Awake loads the name, level, experience and
// lasting effects of the character that was chosen in the menu. Each later change of these is
// saved.
class Player : public Character, public IExpReceiver {
 public:
  // Null outside the game scene.
  static Player* Current();

  const std::string& Id() const { return id; }
  const std::string& Name() const { return name; }
  void ChangeName(const std::string& newName);
  engine::Event<> NameChangedEvent;

  game::Class Class() const override { return characterClass; }
  std::vector<Skill*> Skills() const override;
  // Null if the hero has no skills.
  game::ActiveSkillsManager* ActiveSkillsManager() const { return activeSkillsManager.Get(); }
  // The hero's supply of air. Null if the hero can't drown.
  game::Head* Head() const { return head.Get(); }
  game::Levels& Levels() const { return Stats().levels; }
  void GiveExp(const IExpGiver& giver) override { Levels().GiveExp(giver); }

  // False if Awake has failed because of damaged content files (JSON) or save files. Such a hero
  // can't be played.
  bool IsWhole() const { return isWhole; }
  // Whether the player may resurrect the hero now. False for some time after each resurrection.
  bool CanResurrect() const { return canResurrect; }
  // Spawn protection: makes the hero invulnerable and immune to control effects, such as stuns, for
  // a few seconds. Used after a resurrection. Also used when a saved game continues inside a
  // location, because the monsters there are already awake.
  void BeSafeForAMoment();
  // Shows the player why a skill can't be used. The reason is a localization key. The same reason
  // isn't shown again for a while. Otherwise the text would stay on the screen for as long as the
  // player holds the skill's button.
  void TellWhyNot(const std::string& reasonKey);

  static void Describe(engine::Description<Player>& d);

 protected:
  void Awake() override;
  void OnFocus(bool focused) override;
  void OnDestroy() override;

 private:
  void JoinParts();
  void AddBaseStats();
  void ApplyLevelStats();
  void LoadLevel();
  void LoadEffects();
  void SaveEffects();
  void OnEffectChanged(const Effect& effect);

  void OnLvlChanged(int lvl);
  void OnLvlUp();
  void OnExpChanged(float current, float required);
  void OnExpGiven(float amount);
  void OnResurrected();
  // If the hero is resurrected in the air, for example above a pit, moves it to where it entered
  // the location.
  void LeaveAir();
  void OnSkillUnavailable(SkillUnavailabilityReason reason);
  // Blocks resurrection for a while. Called after a resurrection, and before a death that nothing
  // can prevent.
  void UseUpResurrection();

  std::string id;
  std::string name;
  game::Class characterClass = game::Class::None;
  engine::Ref<game::ActiveSkillsManager> activeSkillsManager;
  engine::Ref<game::Head> head;
  engine::Ref<engine::Template> LvlUpTemplate;
  float resurrectCooldown = 120;
  bool canResurrect = true;
  std::string lastReason;
  double lastReasonAt = 0;
  bool isWhole = false;
  std::vector<StatModifier> levelStats;
  // True from LoadEffects until OnDestroy. Outside of that time the hero has no effects. Saving
  // then would delete the effects in the save file.
  bool effectsLoaded = false;
};

}  // namespace game
