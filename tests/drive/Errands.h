#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {
class Assets;
}

namespace game {
class ItemAsset;
class Player;
}  // namespace game

namespace drive {

// Puts on better gear, fills empty sockets with gems, and learns everything that the hero has books
// and points for. Keeps replaced gear in the bag, to sell it in town. Destroys some of it only when
// the bag is nearly full.
void TakeCareOf(game::Player& player);

// Does what a player does in town between two locations: sells or melts unwanted gear, repairs the
// other gear, buys potions, and then spends the gold on what helps the hero most.
class Errands {
 public:
  Errands(game::Player& player, engine::Assets& assets);

  // Does all errands, and notes how much gold they have brought and cost.
  void Do();
  // Describes the errands in one line. goldBefore is the gold that was left after the previous
  // errands, and minutes is the time since then. From the gold earned in this time, the text
  // estimates when the hero can pay for the things that are too expensive now.
  std::string Describe(int goldBefore, double minutes) const;
  // "shop" and "item" are keys of content files (JSON). Returns false if the hero can't buy the
  // item.
  bool TryBuy(const std::string& shop, const std::string& item, int amount);

 private:
  // Something that the hero could buy to get stronger.
  struct Offer {
    std::string name;
    std::string purpose;
    int price = 0;   // in gold, including everything else that the hero must buy for it
    float gain = 0;  // how much better the worn gear gets, as a fraction of its present worth
    std::function<bool()> take;
  };
  std::vector<Offer> GetOffers();
  void AddGoods(std::vector<Offer>& offers);
  void AddCastings(std::vector<Offer>& offers);
  void AddLevels(std::vector<Offer>& offers);
  void AddSockets(std::vector<Offer>& offers);
  void AddRanks(std::vector<Offer>& offers);

  void MeltAndSell();
  void SellSpoils();
  int WantedByHerbalist(const game::ItemAsset& asset) const;
  void Mend();
  void BuyPotions();
  bool TryGetSubstance(int amount);
  int PriceOfSubstance(int amount);

  game::Player& player;
  engine::Assets& assets;
  int found = 0;  // the hero's gold on arrival in town
  int sold = 0;
  std::map<std::string, int> spent;
  std::string bought;
  // Two offers that are too expensive now: the cheapest of all, and the cheapest that helps at
  // least half as much as the best.
  std::vector<Offer> wishes;
};

}  // namespace drive
