// The screen on which a player looks at the skill tree and learns from it.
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

// Tells about one node, and lets the player learn it. Closed by a second touch of the same node.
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
  // Lies on the chosen node; below this window while there is none.
  engine::Ref<engine::Image> targeter;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<NodeUI> nodeUI;
};

class SkillTreeUI : public engine::Component, public IPlayerView {
 public:
  // Once, before play begins.
  void Initialize(Player& player) override;
  // Gives all points back, after a question.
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
  // Draws attention while there are points.
  engine::Ref<engine::SceneObject> textEffect;
  engine::TemplateOf<NodeUI> nodeUITemplate;
  engine::TemplateOf<LineUI> lineUITemplate;
  engine::Ref<engine::Button> resetButton;  // of use once something is learned
  engine::Ref<SkillTree> skillTree;
  std::map<std::string, engine::Ref<NodeUI>> nodesUI;
  std::vector<engine::Ref<LineUI>> linesUI;
  bool dirty = false;
};

// Tells elsewhere that there are points to spend.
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
