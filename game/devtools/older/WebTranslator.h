#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace game {

// Asks a translation page for a text, while texts are being written. Belongs in no scene that
// players see.
class WebTranslator : public engine::Component {
 public:
  // Languages by their codes, "en" and "uk". The whole page goes to the log. The callback hears
  // whether there was an answer.
  void TranslateText(const std::string& sourceLanguage, const std::string& targetLanguage,
                     const std::string& sourceText, std::function<void(bool)> callback);

  static std::string Query(std::string_view sourceLanguage, std::string_view targetLanguage,
                           std::string_view sourceText);

  static void Describe(engine::Description<WebTranslator>& d);

 private:
  engine::Routine Ask(std::string question, std::function<void(bool)> callback);

  std::string address;
};

}  // namespace game
