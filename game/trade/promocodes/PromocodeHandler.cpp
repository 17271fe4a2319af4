/*
 * Takes a typed code through a fixed path: reload the used codes, make sure that the list of codes
 * is there, compare hashes, then give the items or try a developer command. Successful codes are
 * remembered as typed and saved at once. The list stays in memory after a successful load, while
 * the used codes are read again for each attempt.
 */
#include "game/trade/promocodes/PromocodeHandler.h"

#include <charconv>

#include "engine/device/Http.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/core/GameSettings.h"
#include "game/core/Localization.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/ui/community/RateCaller.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(PromocodeHandler);

namespace {

constexpr const char* usedKey = "UsedPromocodes";

}  // namespace

void PromocodeHandler::Command::Describe(engine::Description<Command>& d) {
  d.Needed("word", &Command::word)
      .Field("sets", &Command::sets)
      .Field("showsFps", &Command::showsFps)
      .Field("frameRate", &Command::frameRate)
      .Field("unlocks", &Command::unlocks)
      .Field("empties", &Command::empties)
      .Field("forgetsRating", &Command::forgetsRating);
}

void PromocodeHandler::LeakedPromocode::Describe(engine::Description<LeakedPromocode>& d) {
  d.Needed("Code", &LeakedPromocode::Code).Needed("CrystalPrice", &LeakedPromocode::CrystalPrice);
}

void PromocodeHandler::Describe(engine::Description<PromocodeHandler>& d) {
  d.Field("address", &PromocodeHandler::address)
      .Needed("salt1", &PromocodeHandler::salt1)
      .Needed("salt2", &PromocodeHandler::salt2)
      .Field("objects", &PromocodeHandler::ownPromocodes)
      .Field("leakedPromocodes", &PromocodeHandler::leakedPromocodes)
      .Field("acceptsCommands", &PromocodeHandler::acceptsCommands)
      .Field("commands", &PromocodeHandler::commands)
      .Field("languageWord", &PromocodeHandler::languageWord);
}

// Hands over to a coroutine that owns its references and its copy of the code, because the
// caller's string may be gone once the download suspends it.
engine::Task<ApplyCallback> PromocodeHandler::Apply(Player& user, const std::string& code) {
  return Apply(this, &user, code);
}

engine::Task<ApplyCallback> PromocodeHandler::Apply(engine::Ref<PromocodeHandler> self,
                                                    engine::Ref<Player> user, std::string code) {
  self->Initialize();
  const std::string failure = co_await TryLoadRemotePromocodes(self);
  ApplyCallback answer;
  // The user is gone if the player has left the game during the download.
  if (!failure.empty() || !user) {
    // If only the user is gone, the failure is empty and so the answer has no message.
    answer.Result = ApplyResult::Other;
    answer.Message = failure;
    co_return answer;
  }
  answer = self->TryApply(*user, code);
  // Command words land in this set too, but TryApply doesn't look them up there, so they can be
  // repeated. The second time, insert finds the word and nothing is saved.
  if (answer.Result == ApplyResult::Success && self->usedPromocodes.insert(code).second) {
    self->SaveUsedPromocodes();
  }
  co_return answer;
}

void PromocodeHandler::Initialize() {
  const auto used = LoadListPrefs<std::string>(usedKey);
  usedPromocodes = {used.begin(), used.end()};
  TryRemoveCurrencyFromLeakedCodes();
}

// Erasing the code from the used ones makes the loss happen once: after the save, the next
// Initialize no longer finds it.
void PromocodeHandler::TryRemoveCurrencyFromLeakedCodes() {
  bool any = false;
  for (const LeakedPromocode& each : leakedPromocodes) {
    if (usedPromocodes.erase(each.Code) == 0) continue;
    any = true;
    PlayerItems::Of(*Player::Current())
        .Wallet()
        .ForceRemoveCurrency(CurrencyType::Crystals, each.CrystalPrice);
  }
  if (any) SaveUsedPromocodes();
}

void PromocodeHandler::SaveUsedPromocodes() const {
  SaveListPrefs(usedKey, std::vector(usedPromocodes.begin(), usedPromocodes.end()));
}

engine::Task<std::string> PromocodeHandler::TryLoadRemotePromocodes(
    engine::Ref<PromocodeHandler> self) {
  // Without an address, this fills the list before the check below, so no download starts.
  if (self->address.empty()) self->remotePromocodes = self->ownPromocodes;
  if (self->remotePromocodes) co_return "";
  auto& http = engine::World::Current().Get<engine::Http>();
  const engine::HttpAnswer answer = co_await http.Get(self->address);
  if (!answer.ok) co_return Localize("CheckYourInternetConnection");
  // A failed download or parse leaves the list empty, so the next attempt downloads again.
  self->remotePromocodes = TryParseArrayFromJson<RemotePromocode>(answer.body);
  if (!self->remotePromocodes) co_return Localize("ParseErrorDescription");
  co_return "";
}

// Needs a loaded list, since it is dereferenced here. Listed codes come before commands, so a word
// that is both acts as a promo code.
ApplyCallback PromocodeHandler::TryApply(Player& user, const std::string& code) const {
  const std::string digest = GenerateDoubleHash(code, salt1, salt2);
  const auto* found =
      TryFind(*remotePromocodes, [&](const auto& each) { return each.hash == digest; });
  if (found) {
    // Check this before TryUse, which gives the items without asking whether the code was used.
    if (usedPromocodes.contains(code)) return {ApplyResult::Used, "", {}};
    return found->TryUse(user);
  }
  const bool isCommand = acceptsCommands && (TryRunCommand(code) || TryChooseLanguage(code));
  return {isCommand ? ApplyResult::Success : ApplyResult::Wrong, "", {}};
}

bool PromocodeHandler::TryRunCommand(const std::string& code) const {
  const auto* command = TryFind(commands, [&](const Command& each) { return each.word == code; });
  if (command) command->Run();
  return command;
}

// Parts that a command leaves at their defaults do nothing, so one word can combine just the
// actions it needs.
void PromocodeHandler::Command::Run() const {
  for (const auto& [key, value] : sets) SaveSystem::Settings().SetInt(key, value);
  if (showsFps) {
    GameSettings::Other().ShowFps.SetValue(*showsFps);
    GameSettings::Other().SaveIfDirty();
  }
  // Accept any frame rate here, also those that the settings window doesn't offer.
  if (frameRate > 0) engine::World::Current().frameRate = frameRate;
  auto* places = LocationManager::Instance();
  // There may be no location manager at this moment; the unlocking is then skipped.
  if (unlocks && places) places->UnlockLocationTeleportation(*unlocks, false);
  if (!empties.empty()) SaveList<ObjectData>(empties, {});
  if (forgetsRating) RateCaller::Resset();
}

bool PromocodeHandler::TryChooseLanguage(const std::string& code) const {
  if (languageWord.empty() || code.find(languageWord) == std::string::npos) return false;
  // The number stands between the first two underscores of the whole code, so languageWord itself
  // must not contain one. In "speak_2_" the first is at 5, so begin is 6, and the next at 7 gives
  // a length of 1. If the second is missing, the rest of the code is taken.
  const std::size_t begin = code.find('_') + 1;
  const std::string number = code.substr(begin, code.find('_', begin) - begin);
  int choice = 0;
  const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), choice);
  // The whole text must be a number: "2x" stops early and an empty text is an error, so both are
  // refused.
  if (error != std::errc() || end != number.data() + number.size()) return false;
  SaveSystem::Settings().SetInt("LanguageSelected", choice);
  return true;
}

}  // namespace game
