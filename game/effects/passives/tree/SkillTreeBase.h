// The skill tree as content draws it: one for all classes, each of which starts from another node.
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

// How a node looks, in units of the interface.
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

// A node: a passive skill at a place of the tree.
struct SkillTreeNodeBase {
  std::string id;  // saved
  engine::Ref<PassiveSkillAsset> passiveSkillBase;
  engine::Ref<NodeVisuals> nodeVisuals;
  engine::Vector2 position;

  static void Describe(engine::Description<SkillTreeNodeBase>& d);
};

// Nodes around all that come before them, clockwise from the top and each linked with its
// neighbours. Every third has a way in, to the nearest node there. They are saved by their numbers,
// so a ring never gets longer or shorter.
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
  // In the order in which learned ones are saved.
  const std::vector<SkillTreeNodeBase>& Nodes() const { return nodes; }
  // The links, by the ids of their two nodes.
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
