#pragma once

#include <string>
#include <string_view>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// The store's page of the game, a mail to tell of a fault, to ask for help, or to say what one
// thinks, and the pages where players meet.
ENGINE_ENUM(Link, int, Store, ReportBug, Email, Feedback, Instagram, Twitter, Discord);

// Where the game leads outside. What has no address isn't offered.
class Links : public engine::Asset {
 public:
  bool Has(Link link) const { return !AddressOf(link).empty(); }
  // In the device's browser or mail program.
  void Open(Link link) const;

  const std::string& StorePage() const { return storePage; }

  static void OpenEmailURL(std::string_view address, std::string_view subject,
                           std::string_view body);

  static void Describe(engine::Description<Links>& d);

 private:
  const std::string& AddressOf(Link link) const;

  std::string storePage;
  std::string supportMail;
  std::string feedbackMail;
  std::string instagramPage;
  std::string englishInstagramPage;
  std::string twitterPage;
  std::string discordInvitation;
};

// A button that leads there, or is hidden.
class LinkButton : public engine::Component {
 public:
  void Open() { links->Open(link); }

  static void Describe(engine::Description<LinkButton>& d);

 protected:
  void OnEnable() override;

 private:
  engine::Ref<Links> links;
  Link link = Link::Store;
};

}  // namespace game
