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

// A node in the skill tree of one hero. The node's passive skill runs while the node is learned.
class SkillTreeNode : public engine::Tracked {
 public:
  SkillTreeNode(const SkillTreeNodeBase& definition, SkillTree& owningTree)
      : baseNode(definition), tree(owningTree) {}

  const SkillTreeNodeBase& Base() const { return baseNode; }
  const std::string& Id() const;
  // Name returns the localization key of the name. Description returns the text that players see.
  const std::string& Name() const;
  std::string Description() const;
  engine::Ref<engine::Sprite> IconSprite() const;
  engine::Ref<engine::Sprite> GetFrameSprite() const;

  bool Learned() const { return learned; }
  NodeState GetState() const;
  // Learns this node for one point, if a connected node is learned and a point is left.
  void TryLearn();
  // Gives the point back. Other nodes stay learned, even if this node was their only connection to
  // the rest.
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

// The passive skills that a hero has learned besides the skills of its class. Each level of the
// hero gives one point. The first point is always spent on the node at which the hero's class
// begins. The tree is saved at the end of each frame in which it has changed.
class SkillTree : public engine::Component, public IPlayerPart {
 public:
  using Pair = std::pair<SkillTreeNode*, SkillTreeNode*>;

  Step JoinsAt() const override { return Step::SkillTree; }
  void Join(Player& player) override;

  // The nodes, in the same order as in the JSON. References to nodes stay valid as long as the tree
  // exists.
  std::deque<SkillTreeNode>& Nodes() { return nodes; }
  const std::vector<Pair>& Pairs() const { return pairs; }
  SkillTreeNode& StartNode() const { return *startNode; }
  SkillTreeNode& GetNode(const std::string& id);

  int AvailablePoints() const { return availablePoints; }
  // Unlearns all nodes except the start node, and gives back their points.
  void Reset();
  // Saves the learned nodes, if they have changed since the last time.
  void TrySave();

  engine::Event<> Changed;
  // Raised once, at the end of a frame with changes.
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
