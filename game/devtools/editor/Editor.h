#pragma once

#include <memory>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/world/scenery/Decorations.h"
#include "game/world/tiles/AutoTiles.h"

namespace game::LocationEditor {

class Editor;
class LayerManager;
class WorldClickArea;

// One change to the edited location, which can be undone.
class ICommand {
 public:
  virtual ~ICommand() = default;
  virtual void Execute(Editor& editor) = 0;
  virtual void Undo(Editor& editor) = 0;
};

// Puts a tile into the cell at this position. A null tile clears the cell.
class PlaceTileCommand : public ICommand {
 public:
  PlaceTileCommand(engine::Ref<engine::Tile> newTile, engine::Vector2 where)
      : tile(newTile), position(where) {}

  void Execute(Editor& editor) override;
  void Undo(Editor& editor) override;

 private:
  engine::Ref<engine::Tile> tile;
  engine::Vector2 position;
  engine::Ref<engine::Tile> previousTile;
};

// Puts a decoration at this position, and removes the one that stands there. Undo removes the new
// decoration, but doesn't bring back the old one.
class PlaceDecorationCommand : public ICommand {
 public:
  PlaceDecorationCommand(engine::TemplateOf<Decoration> decoration, engine::Vector2 where)
      : decorationTemplate(decoration), position(where) {}

  void Execute(Editor& editor) override;
  void Undo(Editor& editor) override;

 private:
  engine::TemplateOf<Decoration> decorationTemplate;
  engine::Vector2 position;
  engine::Ref<Decoration> placedDecoration;
};

// Lets a developer paint tiles and decorations, to try out how a location could look. Keeps the
// history of changes for undo and redo. The result can be saved only as a PNG file, not as a
// location for the game.
class Editor : public engine::Component {
 public:
  void ExecuteCommand(std::unique_ptr<ICommand> command);
  void UndoCommand();
  void RedoCommand();

  // After this call, each press clears the tile under the pointer, until the developer selects a
  // tile or a decoration.
  void SelectEraser();
  // Sets the tile under the pointer. This can't be undone.
  void SetTileOnMousePosition(engine::Ref<engine::Tile> tile);
  void SavePicture();

  game::LocationEditor::LayerManager& LayerManager() const { return *layerManager; }
  const std::vector<engine::Ref<engine::Tile>>& Tiles() const { return tiles; }
  const std::vector<engine::TemplateOf<Decoration>>& Decorations() const { return decorations; }

  static void Describe(engine::Description<Editor>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  using Stack = std::vector<std::unique_ptr<ICommand>>;

  // Tiles that the game doesn't draw, such as barriers. The editor shows them while it is open.
  std::vector<InvisibleTile*> HiddenTiles() const;

  engine::Ref<game::LocationEditor::LayerManager> layerManager;
  std::vector<engine::Ref<engine::Tile>> tiles;
  std::vector<engine::TemplateOf<Decoration>> decorations;
  engine::Ref<game::LocationEditor::WorldClickArea> worldClickArea;
  Stack historyStack;
  Stack redoHistoryStack;
};

}  // namespace game::LocationEditor
