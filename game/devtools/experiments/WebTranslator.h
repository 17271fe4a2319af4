#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/time/Routine.h"
#include "game/devtools/experiments/Experiment.h"

namespace game::Testing {

// Asks a translation page for a text, while texts are being written. Only when somebody tells it
// to, and only a page whose address it was given.
class WebTranslator : public Experiment {
 public:
  // What the page says, or nothing where it doesn't answer.
  using Callback = std::function<void(bool ok, const std::string& answer)>;

  // The text that it was given.
  void Translate();
  // Languages by their codes, "en" and "uk".
  void TranslateText(const std::string& sourceLanguage, const std::string& targetLanguage,
                     const std::string& sourceText, Callback callback);

  static std::string Query(std::string_view sourceLanguage, std::string_view targetLanguage,
                           std::string_view sourceText);
  // What one reads of a page: no tags, scripts or control characters.
  static std::string TextOf(std::string_view page);

  static void Describe(engine::Description<WebTranslator>& d);

 private:
  engine::Routine Ask(std::string question, Callback callback);

  std::string address;
  std::string from = "en";
  std::string to = "uk";
  std::string text;
};

}  // namespace game::Testing
