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

// One thing done to a place, which can be taken back.
class ICommand {
 public:
  virtual ~ICommand() = default;
  virtual void Execute(Editor& editor) = 0;
  virtual void Undo(Editor& editor) = 0;
};

// Without a tile it clears the cell.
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

// What it replaces doesn't come back.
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

// Where places are tried out: tiles and decorations on layers, and all that was done to them. What
// is painted is kept only as a picture.
class Editor : public engine::Component {
 public:
  void ExecuteCommand(std::unique_ptr<ICommand> command);
  void UndoCommand();
  void RedoCommand();

  // From now on a press clears what lies below it, until something else is chosen.
  void SelectEraser();
  // Below the pointer, and without a command.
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

  // What players don't see.
  std::vector<InvisibleTile*> HiddenTiles() const;

  engine::Ref<game::LocationEditor::LayerManager> layerManager;
  std::vector<engine::Ref<engine::Tile>> tiles;
  std::vector<engine::TemplateOf<Decoration>> decorations;
  engine::Ref<game::LocationEditor::WorldClickArea> worldClickArea;
  Stack historyStack;
  Stack redoHistoryStack;
};

}  // namespace game::LocationEditor
