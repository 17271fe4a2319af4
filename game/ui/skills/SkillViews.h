// What a skill's button shows besides its cooldown.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
}

namespace game {

class CircleSegmenter;
class EnergySkill;
class Skill;
class SpriteGroup;

// The icon in the frame of its rank. Without a skill, nothing.
class SkillTranslation : public engine::Component {
 public:
  void SetTranslation(Skill* newSkill);
  void Resset() { SetTranslation(nullptr); }

  static void Describe(engine::Description<SkillTranslation>& d);

 protected:
  void Awake() override { UpdateVisuals(); }

 private:
  void UpdateVisuals();

  engine::Ref<engine::Image> skillImage;
  engine::Ref<engine::Image> rankFrame;  // may be none
  engine::Ref<SpriteGroup> rankFrames;   // by rank
  engine::Ref<Skill> skill;
};

// How many charges are left, for skills that have several.
class ChargesShower : public engine::Component {
 public:
  void SetState(int current, int maximum);
  void ResetState();

  static void Describe(engine::Description<ChargesShower>& d);

 private:
  engine::Ref<engine::Image> fill;
  engine::Ref<CircleSegmenter> segmenter;
};

// Lies over the button while the skill is being cast. Those without a cooldown would only flicker.
class CastShower : public engine::Component {
 public:
  void SetSkill(Skill* newSkill);
  void ResetSkill() { SetSkill(nullptr); }

  static void Describe(engine::Description<CastShower>& d);

 protected:
  void Awake() override;

 private:
  void OnCast(bool casts);

  engine::Ref<engine::Image> image;
  engine::Ref<Skill> skill;
};

// The store of a skill that is fed by energy of its own.
class SkillEnergyShower : public engine::Component {
 public:
  void SetSkill(Skill* skill);
  void ResetSkill() { SetSkill(nullptr); }

  static void Describe(engine::Description<SkillEnergyShower>& d);

 protected:
  void Awake() override { UpdateVisuals(); }

 private:
  void UpdateVisuals();

  engine::Ref<engine::Image> unavailableFrame;
  engine::Ref<engine::Image> inUseFrame;
  engine::Ref<engine::Image> fill;
  engine::Ref<EnergySkill> energySkill;
};

}  // namespace game
