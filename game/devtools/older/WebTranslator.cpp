/*
 * Requests a translation page and writes the whole page to the log. TranslateText joins the
 * address with the result of Query and starts the routine Ask, which waits for the HTTP answer.
 * Ask then logs the body or the error, and tells the callback only whether the request succeeded.
 */
#include "game/devtools/older/WebTranslator.h"

#include "engine/content/Describe.h"
#include "engine/device/Http.h"
#include "engine/device/Links.h"
#include "engine/object/Log.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(WebTranslator);

std::string WebTranslator::Query(std::string_view sourceLanguage, std::string_view targetLanguage,
                                 std::string_view sourceText) {
  return "hl=uk&sl=" + engine::Escape(sourceLanguage) + "&tl=" + engine::Escape(targetLanguage) +
         "&text=" + engine::Escape(sourceText) + "&op=translate";
}

void WebTranslator::TranslateText(const std::string& sourceLanguage,
                                  const std::string& targetLanguage, const std::string& sourceText,
                                  std::function<void(bool)> callback) {
  StartRoutine(
      Ask(address + "?" + Query(sourceLanguage, targetLanguage, sourceText), std::move(callback)));
}

// The routine holds its own copies of question and callback, so it doesn't depend on the caller's
// strings while it waits.
engine::Routine WebTranslator::Ask(std::string question, std::function<void(bool)> callback) {
  engine::Task<engine::HttpAnswer> request = World().Get<engine::Http>().Get(question);
  co_yield request;
  const engine::HttpAnswer& answer = request.Result();
  answer.ok ? engine::LogInfo(answer.body) : engine::LogError(answer.error);
  callback(answer.ok);
}

void WebTranslator::Describe(engine::Description<WebTranslator>& d) {
  d.Field("address", &WebTranslator::address);
}

}  // namespace game
