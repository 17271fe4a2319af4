// The screen on which the player sees the skill tree and learns its nodes.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerView.h"

namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace game {

class LineUI;
class NodeTranslation;
class NodeUI;
class Player;
class SkillTree;
class UIAnimator;

// Shows one node of the tree and lets the player learn it. A second tap on the same node closes
// this window.
class NodeWindowUI : public engine::Component {
 public:
  void Open(NodeUI& shown);
  void Close();
  void Learn();

  static void Describe(engine::Description<NodeWindowUI>& d);

 protected:
  void OnDisable() override;

 private:
  void MoveAside(const NodeUI& shown);

  engine::Ref<UIAnimator> animator;
  engine::Ref<NodeTranslation> translation;
  engine::Ref<engine::SceneObject> buttonObject;
  // Marks the chosen node. While a node is chosen, this image is a child of the node; at other
  // times, it is a child of this window.
  engine::Ref<engine::Image> targeter;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<NodeUI> nodeUI;
};

class SkillTreeUI : public engine::Component, public IPlayerView {
 public:
  // Call this once, before the skill tree is shown for the first time.
  void Initialize(Player& player) override;
  // Asks the player first, then unlearns the nodes and gives all points back.
  void Reset();

  static void Describe(engine::Description<SkillTreeUI>& d);

 protected:
  void Update() override;

 private:
  void MakeViews();
  void SetPointsText();
  void SetDirty() { dirty = true; }

  engine::Ref<engine::RectTransform> content;
  engine::Ref<NodeWindowUI> nodeWindow;
  engine::Ref<engine::Label> pointsText;
  // Draws the player's attention while there are points to spend.
  engine::Ref<engine::SceneObject> textEffect;
  engine::TemplateOf<NodeUI> nodeUITemplate;
  engine::TemplateOf<LineUI> lineUITemplate;
  engine::Ref<engine::Button> resetButton;  // disabled while only the start node is learned
  engine::Ref<SkillTree> skillTree;
  std::map<std::string, engine::Ref<NodeUI>> nodesUI;
  std::vector<engine::Ref<LineUI>> linesUI;
  bool dirty = false;
};

// Shows on another screen how many points the hero can spend in the skill tree.
class PointsObserver : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  engine::AuthoredEvent<> onHasPoints;
  engine::AuthoredEvent<> onDoesntHavePoints;

  static void Describe(engine::Description<PointsObserver>& d);

 private:
  void UpdateUI();

  engine::Ref<engine::Label> pointsLabel;
  engine::Ref<SkillTree> skillTree;
};

}  // namespace game
