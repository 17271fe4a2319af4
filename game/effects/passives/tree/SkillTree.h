#pragma once

#include <deque>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerPart.h"

namespace engine {
class Sprite;
}

namespace game {

class PassiveSkill;
class SkillTree;
class SkillTreeBase;
struct SkillTreeNodeBase;

ENGINE_ENUM(NodeState, int, Learned, CanBeLearned, CannotBeLearned);

// One node of one player's tree. Its passive skill runs while it is learned.
class SkillTreeNode : public engine::Tracked {
 public:
  SkillTreeNode(const SkillTreeNodeBase& definition, SkillTree& owningTree)
      : baseNode(definition), tree(owningTree) {}

  const SkillTreeNodeBase& Base() const { return baseNode; }
  const std::string& Id() const;
  // The key of a text, and a text.
  const std::string& Name() const;
  std::string Description() const;
  engine::Ref<engine::Sprite> IconSprite() const;
  engine::Ref<engine::Sprite> GetFrameSprite() const;

  bool Learned() const { return learned; }
  NodeState GetState() const;
  // Only what touches a learned node, and for a point.
  void TryLearn();
  // Whatever it leaves unconnected.
  void Unlearn();

 private:
  friend class SkillTree;

  void Learn();

  const SkillTreeNodeBase& baseNode;
  SkillTree& tree;
  std::vector<SkillTreeNode*> connectedNodes;
  std::shared_ptr<PassiveSkill> passiveSkill;
  bool learned = false;
};

// What a player has learned beside the skills of its class. Every level gives a point, and the
// first of them is in the node where the class starts. Saved with every change.
class SkillTree : public engine::Component, public IPlayerPart {
 public:
  using Pair = std::pair<SkillTreeNode*, SkillTreeNode*>;

  Step JoinsAt() const override { return Step::SkillTree; }
  void Join(Player& player) override;

  // In the order of the definition. They live as long as the tree.
  std::deque<SkillTreeNode>& Nodes() { return nodes; }
  const std::vector<Pair>& Pairs() const { return pairs; }
  SkillTreeNode& StartNode() const { return *startNode; }
  SkillTreeNode& GetNode(const std::string& id);

  int AvailablePoints() const { return availablePoints; }
  // Gives back all points.
  void Reset();
  // Nothing when nothing has changed.
  void TrySave();

  engine::Event<> Changed;
  // Once, at the end of a frame with changes.
  engine::Event<> ChangedFrameDelay;

  static void Describe(engine::Description<SkillTree>& d);

 protected:
  void OnDestroy() override { TrySave(); }

 private:
  friend class SkillTreeNode;

  void MakeNodes();
  void Load();
  void AddPoint() { SetPoints(availablePoints + 1); }
  void SetPoints(int points);
  void OnNodeChanged();
  void CallChanged();
  void TellDelayed();

  engine::Ref<SkillTreeBase> treeBase;
  engine::Ref<Player> owner;
  std::deque<SkillTreeNode> nodes;
  std::vector<Pair> pairs;
  SkillTreeNode* startNode = nullptr;
  int availablePoints = 0;
  bool dirty = false;
};

}  // namespace game
