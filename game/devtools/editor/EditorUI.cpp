/*
 * Turns a choice in a window into a placing mode, and presses in the world into editor commands.
 * Awake creates the two modes and fills both windows with buttons. A click runs the button's
 * stored callback, which ends the previous mode through SelectRegime, selects the new one and
 * closes the window. The selected mode listens to the shared WorldClickArea and hands the editor a
 * new command for each position. Select adds listeners without looking for earlier ones, so modes
 * are switched through EditorUI.
 */
#include "game/devtools/editor/EditorUI.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/devtools/editor/Editor.h"
#include "game/devtools/editor/WorldClickArea.h"

namespace game::LocationEditor {

ENGINE_CLASS(ObjectButton);
ENGINE_CLASS(SelectionWindow);
ENGINE_CLASS(EditorUI);

void TilePlacing::Select(engine::Ref<engine::Tile> newTile) {
  tile = newTile;
  worldClickArea.PointerDown.Add(this, &TilePlacing::PlaceTile);
  worldClickArea.Drag.Add(this, &TilePlacing::PlaceTile);
}

void TilePlacing::Unselect() {
  tile = nullptr;
  worldClickArea.PointerDown.Remove(this, &TilePlacing::PlaceTile);
  worldClickArea.Drag.Remove(this, &TilePlacing::PlaceTile);
}

void TilePlacing::PlaceTile(engine::Vector2 position) {
  editor.ExecuteCommand(std::make_unique<PlaceTileCommand>(tile, position));
}

// Listens to presses but not to drags, unlike TilePlacing, so holding and moving the pointer
// doesn't leave a trail of decorations.
void DecorationPlacing::Select(engine::TemplateOf<Decoration> newTemplate) {
  decorationTemplate = newTemplate;
  worldClickArea.PointerDown.Add(this, &DecorationPlacing::PlaceTile);
}

void DecorationPlacing::Unselect() {
  decorationTemplate = {};
  worldClickArea.PointerDown.Remove(this, &DecorationPlacing::PlaceTile);
}

void DecorationPlacing::PlaceTile(engine::Vector2 position) {
  editor.ExecuteCommand(std::make_unique<PlaceDecorationCommand>(decorationTemplate, position));
}

void ObjectButton::Initialize(engine::Ref<engine::Sprite> sprite, const engine::Color& color,
                              std::function<void()> onClick) {
  onClickAction = std::move(onClick);
  iconImage->SetSprite(sprite);
  iconImage->SetColor(color);
  // Without a sprite there are no pixels to measure, so the icon keeps the size it had.
  if (!sprite) return;
  constexpr float smallest = 10, largestShare = 0.9f;
  // Each side is limited on its own, so the proportions can change: in a button of 100 x 100, a
  // sprite of 4 x 200 gets an icon of 10 x 90. The room is applied last and wins over the smallest
  // size in a tiny button.
  const engine::Vector2 size = sprite->pixels.Size(), room = rectTransform->Size() * largestShare;
  iconImage->Rect().SetSize(
      {std::min(std::max(size.x, smallest), room.x), std::min(std::max(size.y, smallest), room.y)});
}

void ObjectButton::Describe(engine::Description<ObjectButton>& d) {
  d.Needed("rectTransform", &ObjectButton::rectTransform)
      .Needed("iconImage", &ObjectButton::iconImage)
      .Method("Click", &ObjectButton::Click);
}

void SelectionWindow::Initialize(const std::vector<SelectionalObject>& selectables) {
  Close();
  for (const SelectionalObject& each : selectables) {
    // The callback copies the whole entry, because the vector from Awake is gone by the time of a
    // click. Buttons are only added here, so a second call would show the earlier ones too.
    objectButtonTemplate.Create(content.Get()).Initialize(each.icon, each.color, [this, each] {
      each.selectAction();
      Close();
    });
  }
}

void SelectionWindow::Describe(engine::Description<SelectionWindow>& d) {
  d.Needed("content", &SelectionWindow::content)
      .Needed("objectButtonTemplate", &SelectionWindow::objectButtonTemplate)
      .Method("Open", &SelectionWindow::Open)
      .Method("Close", &SelectionWindow::Close);
}

void EditorUI::Awake() {
  tilePlacing = std::make_unique<TilePlacing>(*editor, *worldClickArea);
  decorationPlacing = std::make_unique<DecorationPlacing>(*editor, *worldClickArea);
  std::vector<SelectionalObject> tiles, decorations;
  for (const auto& tile : editor->Tiles()) {
    tiles.push_back({tile->sprite, [this, tile] { SelectTilePlacing(tile); }, tile->color});
  }
  for (const auto& decoration : editor->Decorations()) {
    // Create an object from the template for a moment: the decoration's sprite can't be read from
    // the template itself.
    engine::SceneObject& sample = decoration.Get()->CreateAsleep();
    const auto* renderer = sample.Get<engine::SpriteRenderer>();
    // Read the sprite while the sample still exists. A decoration without a renderer gets a button
    // without a sprite.
    decorations.push_back({renderer ? renderer->Sprite() : nullptr,
                           [this, decoration] { SelectDecorationPlacing(decoration); }});
    sample.Destroy();
  }
  tilesWindow->Initialize(tiles);
  decorationsWindow->Initialize(decorations);
}

void EditorUI::SelectRegime(IRegime* regime) {
  // Unselect comes first even if the same mode is chosen again: it removes the old listeners, and
  // the Select that follows would otherwise add them twice and place everything double.
  if (currentRegime) currentRegime->Unselect();
  currentRegime = regime;
  worldClickArea->Action = nullptr;
}

void EditorUI::SelectTilePlacing(engine::Ref<engine::Tile> tile) {
  SelectRegime(tilePlacing.get());
  tilePlacing->Select(tile);
}

void EditorUI::SelectDecorationPlacing(engine::TemplateOf<Decoration> decoration) {
  SelectRegime(decorationPlacing.get());
  decorationPlacing->Select(decoration);
}

void EditorUI::SelectEraser() {
  // This clears the click area's Action, so it has to run before the editor sets up the eraser,
  // not after.
  SelectRegime(nullptr);
  editor->SelectEraser();
}

void EditorUI::Describe(engine::Description<EditorUI>& d) {
  d.Needed("editor", &EditorUI::editor)
      .Needed("worldClickArea", &EditorUI::worldClickArea)
      .Needed("tilesWindow", &EditorUI::tilesWindow)
      .Needed("decorationsWindow", &EditorUI::decorationsWindow)
      .Method("SelectEraser", &EditorUI::SelectEraser);
}

}  // namespace game::LocationEditor
