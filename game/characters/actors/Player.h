#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "game/characters/actors/Character.h"
#include "game/skills/Skill.h"

namespace game {

class ActiveSkillsManager;
class Head;

// The character that is played: one in the game scene, made from the template of its class. It
// wakes as the chosen character of the list, with its name, level, experience and lasting effects,
// and keeps them up to date there.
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
  // Null for one who has no skills.
  game::ActiveSkillsManager* ActiveSkillsManager() const { return activeSkillsManager.Get(); }
  // Null for one who never chokes.
  game::Head* Head() const { return head.Get(); }
  game::Levels& Levels() const { return Stats().levels; }
  void GiveExp(const IExpGiver& giver) override { Levels().GiveExp(giver); }

  // False when something that belongs to it is damaged: then it can't be played.
  bool IsWhole() const { return isWhole; }
  // Whether the player is offered to get up again after a death.
  bool CanResurrect() const { return canResurrect; }
  // For who has just got up, or come back to a place full of foes.
  void BeSafeForAMoment();
  // Why a skill can't be used, as the key of a text. Who holds its button down or tries again and
  // again is told once, or the text would stand over the whole fight.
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
  // Who gets up in the air, such as over a pit, does so where one enters the place.
  void LeaveAir();
  void OnSkillUnavailable(SkillUnavailabilityReason reason);
  // Used up by getting up, and by a death that nothing could prevent.
  void UseUpResurrection();

  std::string id;
  std::string name;
  game::Class characterClass = game::Class::None;
  engine::Ref<game::ActiveSkillsManager> activeSkillsManager;
  engine::Ref<game::Head> head;
  engine::Ref<engine::Template> LvlUpTemplate;
  float resurrectCooldown = 120;
  bool canResurrect = true;
  std::string toldWhyNot;
  double toldAt = 0;
  bool isWhole = false;
  std::vector<StatModifier> levelStats;
  // Before that, and afterwards, saving would lose them.
  bool effectsLoaded = false;
};

}  // namespace game
