// Old descriptions of quests as trees of scene objects. Nothing reads them. Replaced by QuestAsset.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/object/SceneObject.h"
#include "game/core/LocalizationString.h"

namespace game {

class LocationAsset;
class LocationDifficulties;
class LocationDifficulty;
class NPCName;
class Tag;

namespace QuestsV2 {

// Base class of objects that count the progress of a goal.
class GoalModule {
 public:
  virtual ~GoalModule() = default;
};

template <class TAsset>
class GoalModuleOf : public GoalModule {
 public:
  explicit GoalModuleOf(const TAsset& description) : asset(&description) {}
  const TAsset& Asset() const { return *asset; }

 private:
  engine::Ref<const TAsset> asset;
};

class GoalModuleAsset : public engine::Component {
 public:
  // Creates a new module with each call.
  virtual std::unique_ptr<GoalModule> GetModule() const = 0;

  static void Describe(engine::Description<GoalModuleAsset>&) {}
};

class KillGoalModuleAsset : public GoalModuleAsset {
 public:
  const Tag& EnemyTag() const { return *enemyTag; }
  // Also true if difficulty is null.
  bool SupportsDifficulty(const LocationDifficulty* difficulty) const;
  std::unique_ptr<GoalModule> GetModule() const override;

  static void Describe(engine::Description<KillGoalModuleAsset>& d);

 private:
  engine::Ref<Tag> enemyTag;
  engine::Ref<LocationDifficulties> difficulties;
};
using KillGoalModule = GoalModuleOf<KillGoalModuleAsset>;

class MessageReceiverModuleAsset : public GoalModuleAsset {
 public:
  std::string Message;
  std::string Parameter;

  std::unique_ptr<GoalModule> GetModule() const override;

  static void Describe(engine::Description<MessageReceiverModuleAsset>& d);
};
using MessageReceiverModule = GoalModuleOf<MessageReceiverModuleAsset>;

class TalkModuleAsset : public GoalModuleAsset {
 public:
  engine::Ref<game::NPCName> NpcName;
  LocalizationString replica;
  bool FinishQuest = false;  // whether the talk ends the quest

  std::unique_ptr<GoalModule> GetModule() const override;

  static void Describe(engine::Description<TalkModuleAsset>& d);
};
using TalkModule = GoalModuleOf<TalkModuleAsset>;

// Finds all components of a class on an object and its children. Searches once, and then returns
// the same list.
template <class T>
class Gathered {
 public:
  const std::vector<T*>& Of(const engine::Component& owner) {
    if (!list) list = owner.Object().template GetAllInChildren<T>(true);
    return *list;
  }

 private:
  std::optional<std::vector<T*>> list;
};

class GoalAsset : public engine::Component {
 public:
  int RequiredAmount() const { return requiredAmount; }
  const std::vector<engine::Ref<LocationAsset>>& LocationAssets() const { return locationAssets; }
  // Creates new modules with each call.
  std::vector<std::unique_ptr<GoalModule>> GetModules();

  static void Describe(engine::Description<GoalAsset>& d);

 private:
  int requiredAmount = 1;
  LocalizationString text;
  std::vector<engine::Ref<LocationAsset>> locationAssets;
  Gathered<GoalModuleAsset> moduleAssets;
};

class QuestStepAsset : public engine::Component {
 public:
  const std::vector<GoalAsset*>& GetGoalAssets() { return goalAssets.Of(*this); }

  static void Describe(engine::Description<QuestStepAsset>&) {}

 private:
  Gathered<GoalAsset> goalAssets;
};

class QuestAsset : public engine::Component {
 public:
  const std::vector<QuestStepAsset*>& GetStepAssets() { return steps.Of(*this); }
  const NPCName& StartNPCName() const { return *startNPCName; }
  const game::LocationAsset& LocationAsset() const { return *locationAsset; }

  static void Describe(engine::Description<QuestAsset>& d);

 private:
  int minLvl = 1;
  engine::Ref<QuestAsset> requiredFinished;
  bool repeatable = false;
  engine::Ref<PartialLocalizationAsset> localizationAsset;
  engine::Ref<NPCName> startNPCName;
  engine::Ref<game::LocationAsset> locationAsset;
  Gathered<QuestStepAsset> steps;
};

}  // namespace QuestsV2
}  // namespace game
