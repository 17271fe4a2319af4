#pragma once

#include <string>
#include <string_view>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Links that the player can open: the game's page in the store, mails to the developers (to report
// a bug, ask for help, or give feedback), and pages where players meet.
ENGINE_ENUM(Link, int, Store, ReportBug, Email, Feedback, Instagram, Twitter, Discord);

// The address for each Link. A link without an address isn't offered to the player.
class Links : public engine::Asset {
 public:
  bool Has(Link link) const { return !AddressOf(link).empty(); }
  // Opens the link in the device's browser or mail program.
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

// A button that opens a link. Hidden if the link has no address.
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
