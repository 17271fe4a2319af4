/*
 * Tests two kinds of groups that show one child at a time. CloseHandler turns the other elements
 * off when one is activated, while HierarchyManagerUI leaves covered panels active and hides them
 * through their alpha. Both tests sum up the visible children as a string of names in child order,
 * so "ALate" means that two are open.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "game/presentation/deprecated/CloseHandler.h"
#include "game/presentation/deprecated/HierarchyManagerUI.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

// A and B are both active in the JSON, but just A is still open once the group is built.
TEST_F(InterfaceTest, OnlyOneCloseElementIsOpen) {
  engine::SceneObject& group = Build(R"({
    "components": {"RectTransform": {"sizeDelta": [400, 400]}, "Image": {}, "CloseHandler": {}},
    "children": [
      {"name": "A", "components": {"RectTransform": {"anchoredPosition": [-100, 0]}, "Image": {}, "CloseElement": {}}},
      {"name": "B", "components": {"RectTransform": {"anchoredPosition": [100, 0]}, "Image": {}, "CloseElement": {}}},
      {"name": "Late", "active": false, "components": {"Image": {}, "CloseElement": {}}}]})");
  auto open = [&] {
    std::string names;
    for (const engine::SceneObject* child : group.Children()) {
      if (child->ActiveSelf()) names += child->name;
    }
    return names;
  };
  EXPECT_EQ(open(), "A");
  group.Find("B")->SetActive(true);
  EXPECT_EQ(open(), "B");
  // A tap on the open element must not close it, whereas the tap beside the elements further down
  // does.
  Tap(*group.Find("B"));
  EXPECT_EQ(open(), "B");
  group.Find("A")->SetActive(true);
  EXPECT_EQ(open(), "A");
  // The element "Late" was inactive when the group awoke, so it belongs to the group only after
  // Initialize.
  group.Find("Late")->SetActive(true);
  EXPECT_EQ(open(), "ALate");
  group.Find("Late")->Get<CloseElement>()->Initialize(*group.Get<CloseHandler>());
  // Late is already active, so no activation announces it. Selected does so instead, and A closes.
  group.Find("Late")->Get<CloseElement>()->Selected();
  EXPECT_EQ(open(), "Late");
  group.Find("Late")->SetActive(false);
  group.Find("A")->SetActive(true);
  pointers.Press(1, {500, 400});
  pointers.Release(1, {500, 400});
  EXPECT_EQ(open(), "");
  group.Find("B")->SetActive(true);
  // Disabling the component turns off the whole object, which is what `open` looks at.
  group.Find("B")->Get<CloseElement>()->SetEnabled(false);
  EXPECT_EQ(open(), "");
}

TEST_F(InterfaceTest, OnlyTheLastEnabledPanelIsVisible) {
  engine::SceneObject& stack = Build(R"({
    "components": {"RectTransform": {}, "HierarchyManagerUI": {}},
    "children": [
      {"name": "A", "components": {"Image": {}, "HierarchyElementUI": {"hierarchyManager": ".."}}},
      {"name": "B", "components": {"Image": {}, "HierarchyElementUI": {"hierarchyManager": ".."}}},
      {"name": "C", "components": {"Image": {}, "HierarchyElementUI": {"hierarchyManager": ".."}}}]})");
  auto seen = [&] {
    std::string names;
    for (const engine::SceneObject* child : stack.Children()) {
      // The JSON has no CanvasGroup, so this relies on the elements having added one.
      if (child->IsActive() && child->Get<engine::CanvasGroup>()->Alpha() == 1)
        names += child->name;
    }
    return names;
  };
  EXPECT_EQ(seen(), "C");
  EXPECT_EQ(canvases.Hit({500, 250}), stack.Find("C"));
  stack.Find("C")->SetActive(false);
  EXPECT_EQ(seen(), "B");
  EXPECT_EQ(canvases.Hit({500, 250}), stack.Find("B"));
  // Switching A off and on makes it the last one enabled, so it replaces B although it comes
  // earlier among the children. Turning off the hidden B then changes nothing.
  stack.Find("A")->SetActive(false);
  stack.Find("A")->SetActive(true);
  EXPECT_EQ(seen(), "A");
  stack.Find("B")->SetActive(false);
  EXPECT_EQ(seen(), "A");
}

}  // namespace
}  // namespace game
