/*
 * Builds a view for each node of the player's skill tree and a line for each connected pair, and
 * keeps them up to date. A tap on a node opens the node window, whose Learn method asks the node
 * to be learned. The tree reports changes through two events: Changed only sets a flag, which
 * makes Update refresh all views once, and ChangedFrameDelay refreshes the texts about points.
 * Initialize comes first, since it finds the tree and subscribes to these events; it does nothing
 * more if the player has no tree.
 */
#include "game/ui/skill_tree/SkillTreeUI.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/effects/passives/tree/SkillTreeBase.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/layout/UIOffScreenCull.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UIAnimator.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/skill_tree/SkillTreeViews.h"

namespace game {

ENGINE_CLASS(NodeWindowUI);
ENGINE_CLASS(SkillTreeUI);
ENGINE_CLASS(PointsObserver);

void NodeWindowUI::Describe(engine::Description<NodeWindowUI>& d) {
  d.Needed("animator", &NodeWindowUI::animator)
      .Needed("translation", &NodeWindowUI::translation)
      .Needed("buttonObject", &NodeWindowUI::buttonObject)
      .Needed("targeter", &NodeWindowUI::targeter)
      .Needed("nameText", &NodeWindowUI::nameText)
      .Needed("descriptionText", &NodeWindowUI::descriptionText)
      .Method("Close", &NodeWindowUI::Close)
      .Method("Learn", &NodeWindowUI::Learn);
}

namespace {

// Uses the centre of the rectangle and not the object's position, so the result doesn't depend on
// the pivot.
float MiddleOnScreen(engine::SceneObject& object) {
  const auto& rect = object.GetOrAdd<engine::RectTransform>();
  return rect.ToScreen().Point(rect.LocalRect().Center()).x;
}

}  // namespace

// Moves this window to the side of the screen on which it doesn't cover the node.
void NodeWindowUI::MoveAside(const NodeUI& shown) {
  constexpr engine::Vector2 fromEdge{24, -4};
  // `left` is the side for this window: it is true if the node is to the right of the parent's
  // middle. The 1 keeps tiny differences from counting. With the middle at 960, a node at 960.5
  // leaves the window on the right, and a node at 962 sends it to the left.
  bool left = MiddleOnScreen(shown.Object()) > MiddleOnScreen(*Object().Parent()) + 1;
  // Anchors and pivot share this value, so the distance is measured between matching edges. On the
  // left, x is 0 and the offset 24; on the right, x is 1 and the offset -24. Either way the window
  // is 24 units inside its parent.
  engine::Vector2 side{left ? 0.0f : 1.0f, 0.5f};
  auto& rect = Object().GetOrAdd<engine::RectTransform>();
  rect.SetAnchors(side, side);
  rect.SetPivot(side);
  rect.SetAnchoredPosition({left ? fromEdge.x : -fromEdge.x, fromEdge.y});
}

void NodeWindowUI::Open(NodeUI& shown) {
  // Close clears nodeUI, so a third tap on the same node opens the window again.
  if (nodeUI == &shown) return Close();
  nodeUI = &shown;
  const SkillTreeNode& node = shown.Node();
  const NodeVisuals& visuals = *node.Base().nodeVisuals;
  auto size = static_cast<float>(visuals.selectedSize);
  targeter->SetSprite(visuals.selectedSprite);
  engine::SceneObject& marker = targeter->Object();
  // As a child of the node, the marker moves along when the tree is scrolled. Position, scale and
  // size are set afterwards, so nothing remains from the previous parent or node.
  marker.SetParent(&shown.Object());
  marker.SetLocalPosition({0, 0});
  marker.SetLocalScale({1, 1});
  marker.GetOrAdd<engine::RectTransform>().SetSize({size, size});
  marker.SetActive(true);

  translation->TranslateAsLearned(node);
  nameText->SetText(Localize(node.Name()));
  descriptionText->SetText(node.Description());
  // For a node in any other state, the window only informs the player.
  buttonObject->SetActive(node.GetState() == NodeState::CanBeLearned);
  MoveAside(shown);
  animator->OpenWindow();
}

// Does nothing if no node is chosen, so Learn and Reset can call it without checking.
void NodeWindowUI::Close() {
  if (!nodeUI) return;
  nodeUI = nullptr;
  targeter->Object().SetActive(false);
  targeter->Object().SetParent(&Object());
  animator->CloseWindow();
}

// When the skill tree closes, this window closes as well. So no node is chosen when the player
// comes back.
void NodeWindowUI::OnDisable() {
  // Switches everything off directly instead of calling Close, so no closing animation is started
  // on a screen that is going away.
  nodeUI = nullptr;
  targeter->Object().SetActive(false);
  Object().SetActive(false);
}

void NodeWindowUI::Learn() {
  // Must come before Close, which clears nodeUI. The window closes whether or not the node could
  // be learned.
  if (nodeUI) nodeUI->Node().TryLearn();
  Close();
}

void SkillTreeUI::Describe(engine::Description<SkillTreeUI>& d) {
  d.Needed("content", &SkillTreeUI::content)
      .Needed("nodeWindow", &SkillTreeUI::nodeWindow)
      .Needed("pointsText", &SkillTreeUI::pointsText)
      .Needed("textEffect", &SkillTreeUI::textEffect)
      .Needed("nodeUITemplate", &SkillTreeUI::nodeUITemplate)
      .Needed("lineUITemplate", &SkillTreeUI::lineUITemplate)
      .Field("resetButton", &SkillTreeUI::resetButton)
      .Method("Initialize", &SkillTreeUI::Initialize)
      .Method("Reset", &SkillTreeUI::Reset);
}

void SkillTreeUI::Initialize(Player& player) {
  skillTree = player.Object().GetInChildren<SkillTree>();
  if (!skillTree) return;
  MakeViews();
  // The events only report later changes, so the first text is set by hand.
  SetPointsText();
  skillTree->ChangedFrameDelay.Add(this, &SkillTreeUI::SetPointsText);
  skillTree->Changed.Add(this, &SkillTreeUI::SetDirty);
}

void SkillTreeUI::MakeViews() {
  // The parent of the content is the area through which the player sees the tree. Views use it to
  // find out whether they are off the screen.
  auto* viewport = &content->Object().Parent()->GetOrAdd<engine::RectTransform>();
  for (SkillTreeNode& node : skillTree->Nodes()) {
    NodeUI& view = nodeUITemplate.Create(&content->Object());
    view.Initialize(node);
    // Culling is optional: a template without this component works too.
    if (auto* cull = view.Object().Get<UIOffScreenCull>()) cull->Initialize(viewport);
    view.Clicked.Add(nodeWindow.Get(), &NodeWindowUI::Open);
    nodesUI[node.Id()] = &view;
  }
  // The lines come after the nodes, because they look up both ends in nodesUI. Each node of a pair
  // must be among Nodes(), since operator[] would add an empty reference for an unknown id.
  for (const auto& [first, second] : skillTree->Pairs()) {
    LineUI& line = lineUITemplate.Create(&content->Object());
    line.Initialize(*nodesUI[first->Id()], *nodesUI[second->Id()]);
    line.Object().SetSiblingIndex(0);  // behind all nodes
    linesUI.push_back(&line);
  }
  // Shifts the content by the opposite of the start node's position, so the tree opens at that
  // node. A start node at (300, -120) puts the content at (-300, 120).
  engine::Vector2 start = skillTree->StartNode().Base().position;
  content->SetAnchoredPosition({-start.x, -start.y});
}

void SkillTreeUI::Reset() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize("SkillTree"),
                                                          Localize("ResetSkillTreeDescription"),
                                                          Localize("ResetSkillTree"), [this] {
                                                            // Runs when the player confirms. The node window
                                                            // closes first, because its button and texts
                                                            // describe the state before the reset.
                                                            nodeWindow->Close();
                                                            skillTree->Reset();
                                                          });
}

void SkillTreeUI::SetPointsText() {
  int points = skillTree->AvailablePoints();
  textEffect->SetActive(points > 0);
  pointsText->SetText(Format("{0}", points));
  if (resetButton) {
    // The start node is recognised by its address, so the loop must see the nodes themselves and
    // not copies.
    resetButton->SetInteractable(std::ranges::any_of(skillTree->Nodes(), [this](const auto& node) {
      return node.Learned() && &node != &skillTree->StartNode();
    }));
  }
}

void SkillTreeUI::Update() {
  if (!dirty) return;
  // Cleared before the views are updated, so a change that arrives meanwhile sets it again and is
  // handled in the next frame. Several changes before an update cost only one pass.
  dirty = false;
  for (const auto& [id, view] : nodesUI) view->UpdateUI();
  for (const auto& line : linesUI) line->UpdateUI();
}

void PointsObserver::Describe(engine::Description<PointsObserver>& d) {
  d.Needed("pointsLabel", &PointsObserver::pointsLabel)
      .Field("onHasPoints", &PointsObserver::onHasPoints)
      .Field("onDoesntHavePoints", &PointsObserver::onDoesntHavePoints)
      .Method("Initialize", &PointsObserver::Initialize);
}

void PointsObserver::Initialize(Player& player) {
  skillTree = player.Object().GetInChildren<SkillTree>();
  if (!skillTree) return;
  skillTree->ChangedFrameDelay.Add(this, &PointsObserver::UpdateUI);
  UpdateUI();
}

// Raises one of the two events at every update, even if the hero had points before and still has
// some. Listeners must therefore cope with the same event several times in a row.
void PointsObserver::UpdateUI() {
  int points = skillTree->AvailablePoints();
  if (points > 0) {
    pointsLabel->SetText(Localize("points") + ": " + Format("{0}", points));
    onHasPoints();
  } else {
    pointsLabel->SetText("");
    onDoesntHavePoints();
  }
}

}  // namespace game
