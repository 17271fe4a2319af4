#pragma once

#include <map>
#include <optional>
#include <set>

#include "engine/time/Task.h"
#include "game/trade/promocodes/Promocode.h"

namespace game {

class LocationAsset;

// Checks the promo codes that players type. Each code gives its items once per device.
//
// The list of codes is downloaded once per run of the game. If no address is set, ownPromocodes is
// used. Both lists contain only hashes, so that nobody can read codes out of them. The script
// tools/promocode creates an entry for a list.
//
// If acceptsCommands is set, developers can also type words that run commands.
class PromocodeHandler : public engine::Asset {
 public:
  // The code must match exactly, including blanks and capitals.
  engine::Task<ApplyCallback> Apply(Player& user, const std::string& inputPromoCode);

  static void Describe(engine::Description<PromocodeHandler>& d);

 private:
  // A word that a developer can type, and the actions that it runs.
  struct Command {
    std::string word;
    std::map<std::string, int> sets;  // keys in the KeyValueStore, with their new values
    std::optional<bool> showsFps;
    int frameRate = 0;
    engine::Ref<LocationAsset> unlocks;
    std::string empties;  // key of a saved list of items to clear
    bool forgetsRating = false;

    void Run() const;
    static void Describe(engine::Description<Command>& d);
  };
  // A code that has spread in public. A player who has used it loses as many crystals as it gave.
  struct LeakedPromocode {
    std::string Code;
    int CrystalPrice = 0;

    static void Describe(engine::Description<LeakedPromocode>& d);
  };

  static engine::Task<ApplyCallback> Apply(engine::Ref<PromocodeHandler> self,
                                           engine::Ref<Player> user, std::string code);
  // Called before each check of a code, because a save file from another device may have replaced
  // the list of used codes.
  void Initialize();
  void TryRemoveCurrencyFromLeakedCodes();
  void SaveUsedPromocodes() const;
  // Returns an error message for the player, or an empty text on success.
  static engine::Task<std::string> TryLoadRemotePromocodes(engine::Ref<PromocodeHandler> self);
  ApplyCallback TryApply(Player& user, const std::string& code) const;
  bool TryRunCommand(const std::string& code) const;
  // Accepts a code that contains languageWord and a number between underscores, and selects the
  // language with that number. Example: if languageWord is "speak", the code "speak_2_" selects
  // language 2.
  bool TryChooseLanguage(const std::string& code) const;

  std::string address;
  std::string salt1;
  std::string salt2;
  std::vector<RemotePromocode> ownPromocodes;
  std::vector<LeakedPromocode> leakedPromocodes;
  // Must be false in builds for players.
  bool acceptsCommands = false;
  std::vector<Command> commands;
  std::string languageWord;

  std::set<std::string> usedPromocodes;
  // Empty until the list of promo codes has been loaded.
  std::optional<std::vector<RemotePromocode>> remotePromocodes;
};

}  // namespace game
