#include "game/world/locations/LocationAsset.h"

#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game {

ENGINE_CLASS(LocationAsset);

int Lvls::GetRandom() const { return engine::SharedRandom().Range(min, max + 1); }

std::string Lvls::ToString() const {
  return min == max ? std::to_string(min) : std::to_string(min) + "-" + std::to_string(max);
}

void Lvls::Describe(engine::Description<Lvls>& d) {
  d.Field("min", &Lvls::min).Field("max", &Lvls::max);
}

Lvls LocationAsset::Lvls() const {
  const Player* player = Player::Current();
  return playerLvl && player ? game::Lvls{player->Lvl(), player->Lvl()} : lvls;
}

engine::Task<Location*> LocationAsset::Create(TemplateReference reference) {
  engine::SceneObject* object = co_await reference.GetInstance();
  auto* location = object->Get<Location>();
  if (!location) {
    object->Destroy();
    throw std::runtime_error("the template \"" + reference.key + "\" is no location");
  }
  for (auto* receiver : object->GetAllInChildren<IBeforeLocationInitializeCallbackReceiver>()) {
    receiver->OnBeforeLocationInitialize();
  }
  co_return location;
}

void LocationAsset::Describe(engine::Description<LocationAsset>& d) {
  d.Field("id", &LocationAsset::id)
      .Field("version", &LocationAsset::version)
      .Field("name", &LocationAsset::name)
      .Field("templateReference", &LocationAsset::templateReference)
      .Field("type", &LocationAsset::type)
      .Field("locationDifficultyType", &LocationAsset::locationDifficultyType)
      .Field("playerLvl", &LocationAsset::playerLvl)
      .Field("lvls", &LocationAsset::lvls)
      .Field("difficulties", &LocationAsset::difficulties);
}

}  // namespace game
