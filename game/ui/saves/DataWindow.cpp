/*
 * Turns a copy of saved data into a yes-or-no question and passes the answer to a callback. Open
 * stores the callback, fills the rows with the heroes, builds the text and only then opens the
 * window. Either button leads to Answer, which calls back and closes.
 */
#include "game/ui/saves/DataWindow.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/Localization.h"
#include "game/core/services/CloudServicesData.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Texts.h"
#include "game/items/CharacterConfig.h"

namespace game {

ENGINE_CLASS(CharacterDataTranslation);
ENGINE_CLASS(DataWindow);

void CharacterDataTranslation::Describe(engine::Description<CharacterDataTranslation>& d) {
  d.Needed("image", &CharacterDataTranslation::image)
      .Needed("lvlText", &CharacterDataTranslation::lvlText)
      .Needed("classes", &CharacterDataTranslation::classes);
}

void CharacterDataTranslation::SetTranslation(const CharacterData& data) {
  // A row may still show an earlier hero, so the old icon has to go first: if no class matches,
  // the sprite stays null and the image is hidden below.
  Clear();
  for (const auto& each : classes) {
    if (engine::NameOf(each->CharacterClass().Enum()) == data.Class) image->SetSprite(each->Icon());
  }
  image->Object().SetActive(bool(image->Sprite()));
  lvlText->SetText(Format("{0} {1}", Localize("Lvl"), data.Lvl));
}

void CharacterDataTranslation::Clear() {
  image->SetSprite(nullptr);
  lvlText->SetText("");
}

void DataWindow::Describe(engine::Description<DataWindow>& d) {
  d.Base<Window>()
      .Needed("question", &DataWindow::question)
      .Needed("translationsContent", &DataWindow::translationsContent)
      .Field("dataTranslationTemplate", &DataWindow::dataTranslationTemplate)
      .Method("DataAccepted", &DataWindow::DataAccepted)
      .Method("DataDeclined", &DataWindow::DataDeclined);
}

void DataWindow::Open(const CloudServicesData& data, Callback newCallback) {
  callback = std::move(newCallback);
  std::string heroes;
  for (const CharacterData& each : data.CharactersData) {
    // The no-break space keeps a name and its play time on the same line. Name stands in where
    // name is empty.
    heroes += (heroes.empty() ? "" : ", ") + (each.name.empty() ? each.Name : each.name) +
              "\u00a0" + ToHoursString(each.gameTime);
  }
  dataTranslations.Show(data.CharactersData, [](CharacterDataTranslation& row, const auto& each) {
    row.SetTranslation(each);
  });
  const std::string asked =
      Localize(data.IsPlayable() ? "HeroesFoundQuestion" : "NewerHeroesFoundQuestion");
  question->SetText(heroes.empty() ? asked
                                   : Localize("TimePlayed") + " " + heroes + halfLine + asked);
  Window::Open();
}

void DataWindow::Answer(bool accepted) {
  // The callback is emptied before it runs, so a second press can't answer twice.
  if (const Callback answered = std::exchange(callback, {})) answered(accepted);
  // This class overrides Close to do nothing, so only the explicit call to the base class closes
  // the window.
  Window::Close();
}

}  // namespace game
