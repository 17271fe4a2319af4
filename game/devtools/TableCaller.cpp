#include "engine/content/Describe.h"
#include "game/interface/character/CharCanvasManager.h"
#include "game/trade/benches/CraftingUI.h"
#include "game/trade/recipes/Table.h"

namespace game {
namespace {

// Opens the recipes of a table, for scripts and for trying new ones.
class TableCaller : public engine::Component {
 public:
  static void Describe(engine::Description<TableCaller>& d) {
    d.Needed("table", &TableCaller::table);
  }

 protected:
  void Start() override {
    CharCanvasManager::Instance()->OpenPanel<CraftingUI>("CraftPanel").Open(*table);
  }

 private:
  engine::Ref<Table> table;
};
ENGINE_CLASS(TableCaller);

}  // namespace
}  // namespace game
