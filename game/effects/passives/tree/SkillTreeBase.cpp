#include "game/effects/passives/tree/SkillTreeBase.h"

#include <set>

#include "engine/content/Describe.h"
#include "engine/picture/Sprite.h"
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

void ClassStartNode::Describe(engine::Description<ClassStartNode>& d) {
  d.Field("characterClass", &ClassStartNode::characterClass)
      .Needed("skillNode", &ClassStartNode::skillNode);
}

void SkillTreeBase::Describe(engine::Description<SkillTreeBase>& d) {
  d.Needed("startNodes", &SkillTreeBase::startNodes)
      .Needed("nodes", &SkillTreeBase::nodes)
      .Field("pairs", &SkillTreeBase::pairs)
      .AfterReading(&SkillTreeBase::CheckIds);
}

void SkillTreeBase::CheckIds(const engine::Reader& reader) {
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
