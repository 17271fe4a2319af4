// The parts of the skill tree's screen: a view for each node, and one for each connection.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class SkillTreeNode;
class StretcherUI;

// Shows the icon and the frame of a node, in the tree or elsewhere.
class NodeTranslation : public engine::Component {
 public:
  void Translate(const SkillTreeNode& node);
  void TranslateAsLearned(const SkillTreeNode& node);

  static void Describe(engine::Description<NodeTranslation>& d);

 private:
  void Paint(const SkillTreeNode& node, engine::Ref<engine::Sprite> frameSprite);

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Image> frame;
};

class NodeUI : public engine::Component {
 public:
  void Initialize(SkillTreeNode& shown);
  void UpdateUI() { translation->Translate(*node); }
  SkillTreeNode& Node() const { return *node; }
  // Called by the node's button.
  void Click() { Clicked(*this); }
  void Unlearn();
  // Writes the size of the node into the log.
  void Test();

  engine::Event<NodeUI&> Clicked;

  static void Describe(engine::Description<NodeUI>& d);

 private:
  engine::Ref<NodeTranslation> translation;
  engine::Ref<SkillTreeNode> node;
};

class LineUI : public engine::Component {
 public:
  void Initialize(NodeUI& first, NodeUI& second);
  void UpdateUI();

  static void Describe(engine::Description<LineUI>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<StretcherUI> stretcher;
  engine::Ref<engine::Sprite> notLearnedSprite;
  engine::Ref<engine::Sprite> canBeLearnedSprite;
  engine::Ref<engine::Sprite> learnedSprite;
  engine::Ref<NodeUI> firstNodeUI;
  engine::Ref<NodeUI> secondNodeUI;
};

}  // namespace game
