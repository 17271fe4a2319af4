/*
 * Maps each kind of link to an address from the asset and opens it, either as a web page or as a
 * mail with a prepared subject. LinkButton asks Has when it is enabled and hides itself if the
 * address is empty.
 */
#include "game/ui/community/Links.h"

#include "engine/content/Describe.h"
#include "engine/device/Links.h"
#include "engine/object/SceneObject.h"
#include "game/core/Settings.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(Links);
ENGINE_CLASS(LinkButton);

void Links::Describe(engine::Description<Links>& d) {
  d.Field("storePage", &Links::storePage)
      .Field("supportMail", &Links::supportMail)
      .Field("feedbackMail", &Links::feedbackMail)
      .Field("instagramPage", &Links::instagramPage)
      .Field("englishInstagramPage", &Links::englishInstagramPage)
      .Field("twitterPage", &Links::twitterPage)
      .Field("discordInvitation", &Links::discordInvitation);
}

const std::string& Links::AddressOf(Link link) const {
  switch (link) {
    case Link::ReportBug:
    case Link::Email:
      return supportMail;
    case Link::Feedback:
      return feedbackMail;
    case Link::Instagram:
      // The language is checked on every call, so Has and Open both follow the current one. An
      // empty English address hides the button for English players even if the other page is set.
      return Settings::CurrentLanguage == Language::English ? englishInstagramPage : instagramPage;
    case Link::Twitter:
      return twitterPage;
    case Link::Discord:
      return discordInvitation;
    // Leaves the switch for the return below, which also covers values outside the enumeration.
    case Link::Store:
      break;
  }
  return storePage;
}

void Links::Open(Link link) const {
  const std::string& address = AddressOf(link);
  // Bug reports and plain mails go to the same address and differ only in the subject.
  if (link == Link::ReportBug) {
    OpenEmailURL(address, "Bug report", "");
  } else if (link == Link::Email) {
    OpenEmailURL(address, "", "");
  } else if (link == Link::Feedback) {
    OpenEmailURL(address, "Questions and Suggestions", "");
  } else {
    engine::OpenLink(address);
  }
  AudioManager::PlaySound("Button");
}

void Links::OpenEmailURL(std::string_view address, std::string_view subject,
                         std::string_view body) {
  engine::OpenLink(engine::MailLink(address, subject, body));
}

void LinkButton::Describe(engine::Description<LinkButton>& d) {
  d.Needed("links", &LinkButton::links)
      .Field("link", &LinkButton::link)
      .Method("Open", &LinkButton::Open);
}

void LinkButton::OnEnable() {
  if (!links->Has(link)) Object().SetActive(false);
}

}  // namespace game
