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

// Shows a skill's icon in a frame that depends on the skill's rank. Hidden without a skill.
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
  engine::Ref<engine::Image> rankFrame;  // optional
  engine::Ref<SpriteGroup> rankFrames;   // one frame for each rank, beginning with rank 0
  engine::Ref<Skill> skill;
};

// Shows how many charges are left. Hidden for skills that can have only one.
class ChargesShower : public engine::Component {
 public:
  void SetState(int current, int maximum);
  void ResetState();

  static void Describe(engine::Description<ChargesShower>& d);

 private:
  engine::Ref<engine::Image> fill;
  engine::Ref<CircleSegmenter> segmenter;
};

// Covers the button while its skill is being cast. Skills without a cooldown aren't covered: their
// casts are so short that the cover would flicker.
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

// Shows how much energy an EnergySkill has. Hidden for other skills.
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
