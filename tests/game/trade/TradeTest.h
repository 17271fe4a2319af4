// A test with a hero and shops, including shops that only the test defines.
#pragma once

#include <algorithm>
#include <fstream>

#include "game/items/ItemFiles.h"
#include "game/trade/shops/Shop.h"
#include "tests/game/trade/BenchTest.h"

namespace game {

class TradeTest : public BenchTest {
 protected:
  // Writes the text to an asset file and loads it into a new engine::Assets, as if the program had
  // been restarted. In the text, ' stands for ".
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
