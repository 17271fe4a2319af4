// The definition of the skill tree, which is set in the JSON. All classes share one tree, but begin
// at different nodes.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Class.h"

namespace engine {
class Reader;
class Sprite;
}  // namespace engine

namespace game {

class PassiveSkillAsset;

// How a kind of node looks. The sizes are in units of the user interface.
class NodeVisuals : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> notLearnedFrameSprite;
  engine::Ref<engine::Sprite> canBeLearnedFrameSprite;
  engine::Ref<engine::Sprite> learnedFrameSprite;
  engine::Ref<engine::Sprite> selectedSprite;
  int iconSize = 0;
  int frameSize = 0;
  int selectedSize = 0;

  static void Describe(engine::Description<NodeVisuals>& d);
};

// A node of the tree: a passive skill and its position.
struct SkillTreeNodeBase {
  std::string id;  // Save files refer to the node by this id.
  engine::Ref<PassiveSkillAsset> passiveSkillBase;
  engine::Ref<NodeVisuals> nodeVisuals;
  engine::Vector2 position;

  static void Describe(engine::Description<SkillTreeNodeBase>& d);
};

// A ring of nodes around all nodes that come before it in the JSON. The first node of the ring is
// at the top, the others follow clockwise. Each node is connected to its two neighbours, and every
// third node also to the nearest node inside the ring. Save files refer to the nodes by their
// numbers, so a ring must never get longer or shorter.
struct SkillTreeRing {
  std::string id;
  engine::Vector2 radius;
  engine::Ref<NodeVisuals> nodeVisuals;
  std::vector<engine::Ref<PassiveSkillAsset>> passives;

  static void Describe(engine::Description<SkillTreeRing>& d);
};

struct ClassStartNode {
  Class characterClass = Class::None;
  std::string skillNode;

  static void Describe(engine::Description<ClassStartNode>& d);
};

class SkillTreeBase : public engine::Asset {
 public:
  using Pair = std::array<std::string, 2>;

  const std::vector<ClassStartNode>& StartNodes() const { return startNodes; }
  // Save files list the learned nodes in this order.
  const std::vector<SkillTreeNodeBase>& Nodes() const { return nodes; }
  // The connections between nodes. Each is a pair of node ids.
  const std::vector<Pair>& GetPairs() const { return pairs; }

  static void Describe(engine::Description<SkillTreeBase>& d);

 private:
  void Complete(const engine::Reader& reader);
  void Add(const SkillTreeRing& ring);
  const SkillTreeNodeBase& NearestTo(engine::Vector2 place) const;
  void CheckIds(const engine::Reader& reader) const;

  std::vector<ClassStartNode> startNodes;
  std::vector<SkillTreeNodeBase> nodes;
  std::vector<SkillTreeRing> rings;
  std::vector<Pair> pairs;
};

}  // namespace game
