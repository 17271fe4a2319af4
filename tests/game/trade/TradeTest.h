// Base class for tests of shops. Tests can use the shops of the game, and define others.
#pragma once

#include <algorithm>
#include <fstream>

#include "game/items/ItemFiles.h"
#include "game/trade/shops/Shop.h"
#include "tests/game/trade/BenchTest.h"

namespace game {

class TradeTest : public BenchTest {
 protected:
  // Writes an asset file with this text, and loads it as if the game had been restarted. Single
  // quotes in the text are replaced by double quotes.
  template <class T>
  T& Write(std::string text) {
    std::ranges::replace(text, '\'', '"');
    const auto folder = memory.path / "own";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "asset.json") << text;
    auto content = options.content;
    content.push_back(folder);
    return *runs.emplace_back(std::make_unique<engine::Assets>(app.world, content))
                ->template Get<T>("asset");
  }

  static int Price(const IShopProduct& product) { return product.ItemBasePrice().Amount(); }
  void FillBag() {
    while (Bag().FindEmptySlot()) Give("items/gear/1/boots_common");
  }

  std::vector<std::unique_ptr<engine::Assets>> runs;
};

}  // namespace game
