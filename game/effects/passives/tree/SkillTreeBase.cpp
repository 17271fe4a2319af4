/*
 * Reads the definition of the skill tree and completes it. Rings are only a short form in the
 * JSON: after reading, each becomes ordinary nodes and pairs, so the rest of the game needs to
 * know only those. Then the ids are checked, because start nodes, pairs and save files refer to
 * nodes by id.
 */
#include "game/effects/passives/tree/SkillTreeBase.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/effects/passives/PassiveSkillAsset.h"

namespace game {

ENGINE_CLASS(NodeVisuals);
ENGINE_CLASS(SkillTreeBase);

void NodeVisuals::Describe(engine::Description<NodeVisuals>& d) {
  d.Field("notLearnedFrameSprite", &NodeVisuals::notLearnedFrameSprite)
      .Field("canBeLearnedFrameSprite", &NodeVisuals::canBeLearnedFrameSprite)
      .Field("learnedFrameSprite", &NodeVisuals::learnedFrameSprite)
      .Field("selectedSprite", &NodeVisuals::selectedSprite)
      .Field("iconSize", &NodeVisuals::iconSize)
      .Field("frameSize", &NodeVisuals::frameSize)
      .Field("selectedSize", &NodeVisuals::selectedSize);
}

void SkillTreeNodeBase::Describe(engine::Description<SkillTreeNodeBase>& d) {
  d.Needed("id", &SkillTreeNodeBase::id)
      .Needed("passiveSkillBase", &SkillTreeNodeBase::passiveSkillBase)
      .Needed("nodeVisuals", &SkillTreeNodeBase::nodeVisuals)
      .Field("position", &SkillTreeNodeBase::position);
}

void SkillTreeRing::Describe(engine::Description<SkillTreeRing>& d) {
  d.Needed("id", &SkillTreeRing::id)
      .Field("radius", &SkillTreeRing::radius)
      .Needed("nodeVisuals", &SkillTreeRing::nodeVisuals)
      .Needed("passives", &SkillTreeRing::passives);
}

void ClassStartNode::Describe(engine::Description<ClassStartNode>& d) {
  d.Field("characterClass", &ClassStartNode::characterClass)
      .Needed("skillNode", &ClassStartNode::skillNode);
}

void SkillTreeBase::Describe(engine::Description<SkillTreeBase>& d) {
  d.Needed("startNodes", &SkillTreeBase::startNodes)
      .Needed("nodes", &SkillTreeBase::nodes)
      .Field("rings", &SkillTreeBase::rings)
      .Field("pairs", &SkillTreeBase::pairs)
      .AfterReading(&SkillTreeBase::Complete);
}

// Rings are added in order, since each one connects to the nodes that exist so far. The check
// comes last, so that start nodes and pairs in the JSON may name nodes of a ring, such as
// "outer_1" for a ring "outer".
void SkillTreeBase::Complete(const engine::Reader& reader) {
  for (const SkillTreeRing& ring : rings) Add(ring);
  CheckIds(reader);
}

void SkillTreeBase::Add(const SkillTreeRing& ring) {
  constexpr std::size_t everyWayIn = 3;
  const std::size_t count = ring.passives.size();
  // Numbers start at 1 and wrap around. In a ring of 6, index 5 gives "_6" and index 6 gives "_1"
  // again, which closes the ring.
  auto idOf = [&](std::size_t i) { return ring.id + "_" + std::to_string(i % count + 1); };
  std::vector<SkillTreeNodeBase> added;
  for (std::size_t i = 0; i < count; ++i) {
    // Index 0 has the angle 0 and lies at (0, radius.y). In a ring of 4, index 1 has a quarter
    // turn and lies at (radius.x, 0). Different radii make an ellipse.
    const float angle =
        2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(count);
    added.push_back({idOf(i),
                     ring.passives[i],
                     ring.nodeVisuals,
                     {ring.radius.x * std::sin(angle), ring.radius.y * std::cos(angle)}});
    pairs.push_back({idOf(i), idOf(i + 1)});
    // In a ring of 8, the indices 0, 3 and 6 get a way in, which are the nodes numbered 1, 4 and
    // 7.
    if (i % everyWayIn == 0) pairs.push_back({NearestTo(added.back().position).id, idOf(i)});
  }
  // Added only after the loop. Otherwise NearestTo would find nodes of this same ring, and the
  // ring might not be connected to the inside.
  nodes.insert(nodes.end(), added.begin(), added.end());
}

// Needs at least one node. If several are equally near, the one that comes first in the list is
// chosen.
const SkillTreeNodeBase& SkillTreeBase::NearestTo(engine::Vector2 place) const {
  return *std::ranges::min_element(nodes, {}, [place](const SkillTreeNodeBase& node) {
    return (node.position - place).Length();
  });
}

// SkillTree looks up the ids of pairs and start nodes with GetNode, which throws for an unknown
// id. This check reports such an id while the JSON is being read.
void SkillTreeBase::CheckIds(const engine::Reader& reader) const {
  std::set<std::string> ids;
  for (const SkillTreeNodeBase& node : nodes) {
    if (!ids.insert(node.id).second) reader.Complain("two nodes have the id \"" + node.id + "\"");
  }
  auto need = [&](const std::string& id) {
    if (!ids.contains(id)) reader.Complain("there is no node \"" + id + "\"");
  };
  for (const ClassStartNode& start : startNodes) need(start.skillNode);
  for (const Pair& pair : pairs) {
    for (const std::string& id : pair) need(id);
  }
}

}  // namespace game
