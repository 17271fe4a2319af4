#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/time/Routine.h"
#include "game/devtools/experiments/Experiment.h"

namespace game::Testing {

// Translates a text with the help of a web page, for developers who write the game's texts. Sends a
// request only when a developer starts it, and only to the address that is set in the content file
// (JSON).
class WebTranslator : public Experiment {
 public:
  // answer is the text of the web page that was returned. It is empty if the request failed.
  using Callback = std::function<void(bool ok, const std::string& answer)>;

  // Translates the text that is set in the content file (JSON), and prints the answer.
  void Translate();
  // Languages are codes such as "en" and "uk".
  void TranslateText(const std::string& sourceLanguage, const std::string& targetLanguage,
                     const std::string& sourceText, Callback callback);

  static std::string Query(std::string_view sourceLanguage, std::string_view targetLanguage,
                           std::string_view sourceText);
  // The readable text of an HTML page: without tags, scripts, styles and control characters.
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
