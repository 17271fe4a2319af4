/*
 * Builds one hero's tree from the shared definition, and turns learned nodes into running passive
 * skills. Each change of a node or of the points raises Changed at once, while saving and
 * ChangedFrameDelay wait for WaitTillNextFrame. Only the ids of learned nodes are saved. The
 * points are worked out again from the hero's level whenever the hero joins.
 */
#include "game/effects/passives/tree/SkillTree.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/passives/tree/SkillTreeBase.h"
#include "game/foundation/FrameHelpers.h"

namespace game {

ENGINE_CLASS(SkillTree);

namespace {

const SaveKey treeKey("SkillTree", SaveKey::Kind::ListFile);

}  // namespace

const std::string& SkillTreeNode::Id() const { return baseNode.id; }
const std::string& SkillTreeNode::Name() const { return baseNode.passiveSkillBase->Name(); }
std::string SkillTreeNode::Description() const {
  return baseNode.passiveSkillBase->GetDescription();
}
engine::Ref<engine::Sprite> SkillTreeNode::IconSprite() const {
  return baseNode.passiveSkillBase->Icon();
}

engine::Ref<engine::Sprite> SkillTreeNode::GetFrameSprite() const {
  const NodeVisuals& visuals = *baseNode.nodeVisuals;
  switch (GetState()) {
    case NodeState::Learned:
      return visuals.learnedFrameSprite;
    case NodeState::CanBeLearned:
      return visuals.canBeLearnedFrameSprite;
    default:
      return visuals.notLearnedFrameSprite;
  }
}

// The state is calculated on each call. When the last point is spent, all nodes that could be
// learned become CannotBeLearned without being touched themselves.
NodeState SkillTreeNode::GetState() const {
  if (learned) return NodeState::Learned;
  bool reached = std::ranges::any_of(connectedNodes, &SkillTreeNode::learned);
  return reached && tree.AvailablePoints() > 0 ? NodeState::CanBeLearned
                                               : NodeState::CannotBeLearned;
}

void SkillTreeNode::TryLearn() {
  if (GetState() == NodeState::CanBeLearned) Learn();
}

// Doesn't ask for a learned neighbour, unlike TryLearn. The start node has none when it is
// learned, and Load may reach a node before its neighbours.
void SkillTreeNode::Learn() {
  if (learned || tree.AvailablePoints() <= 0) return;
  learned = true;
  tree.OnNodeChanged();
  // The instance is kept after Unlearn and used again, so state inside it, such as a running
  // PassiveCooldown, outlasts unlearning and learning again.
  if (!passiveSkill) passiveSkill = baseNode.passiveSkillBase->GetInstance();
  tree.owner->PassiveSkillsHolder().Add(passiveSkill);
  tree.SetPoints(tree.AvailablePoints() - 1);
}

void SkillTreeNode::Unlearn() {
  if (!learned) return;
  learned = false;
  tree.OnNodeChanged();
  tree.owner->PassiveSkillsHolder().Remove(*passiveSkill);
  tree.SetPoints(tree.AvailablePoints() + 1);
}

void SkillTree::Describe(engine::Description<SkillTree>& d) {
  d.Needed("treeBase", &SkillTree::treeBase);
}

// The order matters: MakeNodes needs the owner's class, and Learn needs the owner and a point. The
// start node comes before the saved nodes, so that it is sure to get its point. A hero of level 5
// has 4 points left for the others.
void SkillTree::Join(Player& player) {
  owner = &player;
  availablePoints = player.Lvl();
  MakeNodes();
  startNode->Learn();
  Load();
  player.Levels().LvlUpEvent.Add(this, &SkillTree::AddPoint);
}

SkillTreeNode& SkillTree::GetNode(const std::string& id) {
  auto found = std::ranges::find(nodes, id, &SkillTreeNode::Id);
  if (found == nodes.end()) throw std::logic_error("the skill tree has no node \"" + id + "\"");
  return *found;
}

// Nodes and pairs point into the deque, which doesn't move its elements when it grows at the end.
// Each connection is entered on both sides, so it can be followed in either direction.
void SkillTree::MakeNodes() {
  for (const SkillTreeNodeBase& each : treeBase->Nodes()) nodes.emplace_back(each, *this);
  for (const auto& [first, second] : treeBase->GetPairs()) {
    Pair pair(&GetNode(first), &GetNode(second));
    pair.first->connectedNodes.push_back(pair.second);
    pair.second->connectedNodes.push_back(pair.first);
    pairs.push_back(pair);
  }
  auto start =
      std::ranges::find(treeBase->StartNodes(), owner->Class(), &ClassStartNode::characterClass);
  if (start == treeBase->StartNodes().end()) {
    throw std::logic_error("the skill tree has no start node for the hero's class");
  }
  startNode = &GetNode(start->skillNode);
}

// Learn marks the tree as changed, although loading alone gives nothing new to save. The last step
// therefore overwrites the mark.
void SkillTree::Load() {
  bool forgotten = false;
  for (const std::string& id : LoadList<std::string>(treeKey.Of(owner->Id()))) {
    // Skip nodes that the tree no longer has.
    auto node = std::ranges::find(nodes, id, &SkillTreeNode::Id);
    if (node == nodes.end()) continue;
    node->Learn();
    // Learn refuses when no point is left. At level 3, the start node and two more are learned,
    // and a fourth saved node sets this flag.
    forgotten |= !node->learned;
  }
  // If the hero has too few points for all saved nodes, the last ones stay unlearned. Save the tree
  // again in this case, so that the file lists only the learned nodes.
  dirty = forgotten;
}

void SkillTree::TrySave() {
  if (!dirty) return;
  dirty = false;
  std::vector<std::string> learned;
  for (const SkillTreeNode& each : nodes) {
    if (each.learned) learned.push_back(each.Id());
  }
  SaveList(treeKey.Of(owner->Id()), learned);
}

// The start node is unlearned too, so the full number of points is set before it is learned again.
// A hero of level 5 gets 5 points and keeps 4.
void SkillTree::Reset() {
  for (SkillTreeNode& each : nodes) each.Unlearn();
  SetPoints(owner->Lvl());
  startNode->Learn();
}

// Doesn't mark the tree for saving, since the points aren't in the file. Listeners are still told,
// because the state of nodes depends on the points.
void SkillTree::SetPoints(int points) {
  availablePoints = points;
  CallChanged();
}

void SkillTree::OnNodeChanged() {
  dirty = true;
  CallChanged();
}

// Learn and Unlearn get here twice, first for the node and then for the points. At the first call,
// AvailablePoints still has its old value.
void SkillTree::CallChanged() {
  Changed();
  WaitTillNextFrame::Add({this, &SkillTree::TellDelayed});
}

void SkillTree::TellDelayed() {
  TrySave();
  ChangedFrameDelay();
}

}  // namespace game
