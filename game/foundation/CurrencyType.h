#pragma once

#include <string>

#include "engine/content/Enum.h"

namespace game {

ENGINE_ENUM(CurrencyType, int, Gold, Crystals, Orbs);

// The beginning of the keys under which balances of this currency are saved.
inline std::string ToPrefsKey(CurrencyType currency) {
  std::string_view name = engine::NameOf(currency);
  return std::string(name.empty() ? "None" : name);
}

}  // namespace game
