/*
 * Fills the icon and frame images of skill tree nodes and picks the sprite for the lines between
 * them. NodeUI keeps the node it was given and hands it to its NodeTranslation on each refresh,
 * while LineUI reads its two nodes back through the NodeUI at either end. So both ends must be
 * initialized before the line that joins them. The views here don't subscribe to changes of a
 * node: they show a new state when UpdateUI is called.
 */
#include "game/ui/skill_tree/SkillTreeViews.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/effects/passives/tree/SkillTreeBase.h"
#include "game/foundation/Texts.h"
#include "game/presentation/scenery/Stretching.h"

namespace game {

ENGINE_CLASS(NodeTranslation);
ENGINE_CLASS(NodeUI);
ENGINE_CLASS(LineUI);

namespace {

void SetSquare(const engine::Image& image, int size) {
  auto side = static_cast<float>(size);
  image.Object().GetOrAdd<engine::RectTransform>().SetSize({side, side});
}

}  // namespace

void NodeTranslation::Describe(engine::Description<NodeTranslation>& d) {
  d.Needed("icon", &NodeTranslation::icon).Needed("frame", &NodeTranslation::frame);
}

void NodeTranslation::Translate(const SkillTreeNode& node) { Paint(node, node.GetFrameSprite()); }

// Takes the learned frame whatever the state of the node, whereas Translate uses the frame that
// the node itself returns.
void NodeTranslation::TranslateAsLearned(const SkillTreeNode& node) {
  Paint(node, node.Base().nodeVisuals->learnedFrameSprite);
}

void NodeTranslation::Paint(const SkillTreeNode& node, engine::Ref<engine::Sprite> frameSprite) {
  icon->SetSprite(node.IconSprite());
  SetSquare(*icon, node.Base().nodeVisuals->iconSize);
  frame->SetSprite(frameSprite);
  SetSquare(*frame, node.Base().nodeVisuals->frameSize);
}

void NodeUI::Describe(engine::Description<NodeUI>& d) {
  d.Needed("translation", &NodeUI::translation)
      .Method("Click", &NodeUI::Click)
      .Method("Unlearn", &NodeUI::Unlearn)
      .Method("Test", &NodeUI::Test);
}

void NodeUI::Unlearn() { node->Unlearn(); }

void NodeUI::Test() {
  const engine::RectTransform& rect = Object().GetOrAdd<engine::RectTransform>();
  for (const engine::Vector2 size : {rect.SizeDelta(), rect.Size()}) {
    engine::LogInfo(Format("{0} {1}", size.x, size.y));
  }
}

void NodeUI::Initialize(SkillTreeNode& shown) {
  // Must be set before UpdateUI, which dereferences it.
  node = &shown;
  Object().name = shown.Id();
  Object().SetLocalPosition(shown.Base().position);
  UpdateUI();
}

void LineUI::Describe(engine::Description<LineUI>& d) {
  d.Needed("image", &LineUI::image)
      .Needed("stretcher", &LineUI::stretcher)
      .Field("notLearnedSprite", &LineUI::notLearnedSprite)
      .Field("canBeLearnedSprite", &LineUI::canBeLearnedSprite)
      .Field("learnedSprite", &LineUI::learnedSprite);
}

void LineUI::Initialize(NodeUI& first, NodeUI& second) {
  firstNodeUI = &first;
  secondNodeUI = &second;
  stretcher->Stretch(first.Object(), second.Object());
  UpdateUI();
}

void LineUI::UpdateUI() {
  const SkillTreeNode& first = firstNodeUI->Node();
  const SkillTreeNode& second = secondNodeUI->Node();
  // This sprite stays unless a case below applies. Two learned ends give the learned sprite. One
  // learned end and one in the state CanBeLearned give the middle one. One learned end whose
  // neighbour is in neither state keeps this sprite.
  engine::Ref<engine::Sprite> sprite = notLearnedSprite;
  if (first.Learned() && second.Learned()) {
    sprite = learnedSprite;
  } else if ((first.Learned() || second.Learned()) &&
             (first.GetState() == NodeState::CanBeLearned ||
              second.GetState() == NodeState::CanBeLearned)) {
    sprite = canBeLearnedSprite;
  }
  image->SetSprite(sprite);
}

}  // namespace game
