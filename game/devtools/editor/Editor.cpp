/*
 * Applies changes to the edited location and takes them back. Each command remembers what its own
 * Undo needs, while the Editor owns the commands and moves them between two stacks. The commands,
 * the eraser and the saved picture all use the first layer, which Awake makes sure exists.
 * SetTileOnMousePosition changes the map directly and bypasses the history.
 */
#include "game/devtools/editor/Editor.h"

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/devtools/editor/Layers.h"
#include "game/devtools/editor/WorldClickArea.h"
#include "game/world/tiles/TilemapTools.h"

namespace game::LocationEditor {

ENGINE_CLASS(Editor);

namespace {

Layer& FirstLayer(const Editor& editor) { return *editor.LayerManager().Layers().at(0); }

// Moves the last command of one history to the end of the other history, and returns the command.
ICommand& Move(std::vector<std::unique_ptr<ICommand>>& from,
               std::vector<std::unique_ptr<ICommand>>& to) {
  // The history must not be empty, which both callers check. Only the pointer moves, so the
  // returned command stays valid when a vector grows.
  to.push_back(std::move(from.back()));
  from.pop_back();
  return *to.back();
}

}  // namespace

void PlaceTileCommand::Execute(Editor& editor) {
  engine::Tilemap& map = FirstLayer(editor).GetTilemap();
  const engine::Cell cell = map.WorldToCell(position);
  // Has to be read before SetTile overwrites it. An empty cell gives null, and Undo then clears
  // the cell again.
  previousTile = map.TileAt(cell);
  map.SetTile(cell, tile);
}

void PlaceTileCommand::Undo(Editor& editor) {
  engine::Tilemap& map = FirstLayer(editor).GetTilemap();
  map.SetTile(map.WorldToCell(position), previousTile);
}

void PlaceDecorationCommand::Execute(Editor& editor) {
  // Redo runs this again and creates a new decoration, so the reference for Undo is replaced each
  // time.
  placedDecoration =
      FirstLayer(editor).GetDecorationmap().SetDecoration(decorationTemplate, position);
}

void PlaceDecorationCommand::Undo(Editor&) {
  // The decoration may already be gone, for example when a later one took its place.
  if (placedDecoration) placedDecoration->Object().Destroy();
}

void Editor::Awake() {
  layerManager->AddLayer("Default");
  for (InvisibleTile* tile : HiddenTiles()) tile->Show();
}

// Takes back the Show from Awake, so that barriers don't stay visible after the editor has closed.
void Editor::OnDestroy() {
  for (InvisibleTile* tile : HiddenTiles()) tile->Hide();
}

std::vector<InvisibleTile*> Editor::HiddenTiles() const {
  std::vector<InvisibleTile*> hidden;
  for (const auto& tile : tiles) {
    // The cast gives null for ordinary tiles, which need no change.
    if (auto* each = dynamic_cast<InvisibleTile*>(tile.Get())) hidden.push_back(each);
  }
  return hidden;
}

void Editor::ExecuteCommand(std::unique_ptr<ICommand> command) {
  command->Execute(*this);
  historyStack.push_back(std::move(command));
  // Undone commands no longer fit after a new change. After A, B, an undo and then C, the history
  // is A, C, and B can't be redone.
  redoHistoryStack.clear();
}

void Editor::UndoCommand() {
  if (!historyStack.empty()) Move(historyStack, redoHistoryStack).Undo(*this);
}

void Editor::RedoCommand() {
  if (!redoHistoryStack.empty()) Move(redoHistoryStack, historyStack).Execute(*this);
}

void Editor::SelectEraser() {
  // Replaces whatever the click area did before, so only one tool is active at a time.
  worldClickArea->Action = [this] { SetTileOnMousePosition(nullptr); };
}

void Editor::SetTileOnMousePosition(engine::Ref<engine::Tile> tile) {
  const engine::Vector2 pixel = World().Get<engine::Input>().PointerPosition();
  engine::Tilemap& map = FirstLayer(*this).GetTilemap();
  map.SetTile(map.WorldToCell(engine::Camera::Main()->ScreenToWorld(pixel)), tile);
}

void Editor::SavePicture() {
  // The object of the tilemap must also carry a TilemapToPng.
  FirstLayer(*this).GetTilemap().Object().GetRequired<TilemapToPng>().Export("place");
}

void Editor::Describe(engine::Description<Editor>& d) {
  d.Needed("layerManager", &Editor::layerManager)
      .Needed("worldClickArea", &Editor::worldClickArea)
      .Field("tiles", &Editor::tiles)
      .Field("decorations", &Editor::decorations)
      .Method("UndoCommand", &Editor::UndoCommand)
      .Method("RedoCommand", &Editor::RedoCommand)
      .Method("SelectEraser", &Editor::SelectEraser)
      .Method("SavePicture", &Editor::SavePicture);
}

}  // namespace game::LocationEditor
