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

// Puts on better gear, fills empty sockets with gems, and learns everything for which there are
// books and points. Other gear stays in the bag until the hero comes to town, or until the bag is
// nearly full.
void TakeCareOf(game::Player& player);

// Does what a player does in town between two locations: sells or melts unwanted gear, repairs the
// rest, buys potions, and then whatever helps the hero most.
class Errands {
 public:
  Errands(game::Player& player, engine::Assets& assets);

  // Does all errands, and notes what they have brought and cost.
  void Do();
  // Describes the errands in one line. Takes the gold that was left after the last errands and the
  // minutes since then, to estimate when the hero can pay for what is too expensive now.
  std::string Describe(int goldBefore, double minutes) const;
  // Shop and item are keys of content files.
  bool TryBuy(const std::string& shop, const std::string& item, int amount);

 private:
  // Something that the hero could buy to get stronger.
  struct Offer {
    std::string name;
    std::string purpose;
    int price = 0;   // in gold, including all that the offer needs
    float gain = 0;  // as a fraction of the worth of all worn gear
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
  int found = 0;  // gold on arrival
  int sold = 0;
  std::map<std::string, int> spent;
  std::string bought;
  std::vector<Offer> wishes;  // too expensive now: the cheapest offer, and the cheapest good one
};

}  // namespace drive
