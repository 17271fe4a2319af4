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

// Wears what is better than what is worn, fills empty sockets, and learns whatever there are books
// and points for. What isn't worn stays in the bag until town, or until that is full.
void TakeCareOf(game::Player& player);

// What a hero does in town between two places: sells or melts what he doesn't want, mends, buys
// potions, and then whatever helps most for its price.
class Errands {
 public:
  Errands(game::Player& player, engine::Assets& assets);

  // Remembers what the last places brought, to tell what all that cost.
  void Do();
  // In one line. The minutes are those in which he found what he now had to spend.
  std::string Describe(int goldBefore, double minutes) const;
  // As files are named.
  bool TryBuy(const std::string& shop, const std::string& item, int amount);

 private:
  // Something that money makes better.
  struct Offer {
    std::string name;
    std::string purpose;
    int price = 0;   // in gold, with everything that has to be bought for it
    float gain = 0;  // as a part of all that is worn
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
  int found = 0;  // in the purse on arrival
  int sold = 0;
  std::map<std::string, int> spent;
  std::string bought;
  std::vector<Offer> wishes;  // what he can't pay: the cheapest, and the best
};

}  // namespace drive
