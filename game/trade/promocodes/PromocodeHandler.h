#pragma once

#include <map>
#include <optional>
#include <set>

#include "engine/time/Task.h"
#include "game/trade/promocodes/Promocode.h"

namespace game {

class LocationAsset;

// Checks the codes that players type: each gives its items once on a device. The codes come from a
// list on the web, which is fetched once a run, or from our own where no address is set. Both hold
// only digests, so nobody can read the codes out of them; tools/promocode makes an entry.
//
// A few words are commands for those who build the game.
class PromocodeHandler : public engine::Asset {
 public:
  // The text counts as it was typed, with every blank and capital.
  engine::Task<ApplyCallback> Apply(Player& user, const std::string& inputPromoCode);

  static void Describe(engine::Description<PromocodeHandler>& d);

 private:
  // Does all that it names.
  struct Command {
    std::string word;
    std::map<std::string, int> sets;  // numbers of the settings store
    std::optional<bool> showsFps;
    int frameRate = 0;
    engine::Ref<LocationAsset> unlocks;
    std::string empties;  // a list of items
    bool forgetsRating = false;

    void Run() const;
    static void Describe(engine::Description<Command>& d);
  };
  // Codes that became known to everybody: what they gave is taken back.
  struct LeakedPromocode {
    std::string Code;
    int CrystalPrice = 0;

    static void Describe(engine::Description<LeakedPromocode>& d);
  };

  static engine::Task<ApplyCallback> Apply(engine::Ref<PromocodeHandler> self,
                                           engine::Ref<Player> user, std::string code);
  // Each time: the list may have come from another device meanwhile.
  void Initialize();
  void TryRemoveCurrencyFromLeakedCodes();
  void SaveUsedPromocodes() const;
  // What the player is to be told when that fails; nothing else.
  static engine::Task<std::string> TryLoadRemotePromocodes(engine::Ref<PromocodeHandler> self);
  ApplyCallback TryApply(Player& user, const std::string& code) const;
  bool TryRunCommand(const std::string& code) const;
  // The word, and after it the number of a language choice.
  bool TryChooseLanguage(const std::string& code) const;

  std::string address;
  std::string salt1;
  std::string salt2;
  std::vector<RemotePromocode> ownPromocodes;
  std::vector<LeakedPromocode> leakedPromocodes;
  // Off for players.
  bool acceptsCommands = false;
  std::vector<Command> commands;
  std::string languageWord;

  std::set<std::string> usedPromocodes;
  std::optional<std::vector<RemotePromocode>> remotePromocodes;  // none before they have come
};

}  // namespace game
