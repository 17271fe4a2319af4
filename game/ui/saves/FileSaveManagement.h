#pragma once

#include <filesystem>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"

namespace game {

class PopupWindow;
class WaitWindow;

// Exports all heroes to a file, and imports them from there. Only the account that has made the
// file can open it.
class FileSaveManagement : public engine::Component {
 public:
  void TrySaveDataToFile() { Export(this); }
  void TryLoadDataFromFile() { Import(this); }

  static void Describe(engine::Description<FileSaveManagement>& d);

 private:
  static engine::Task<> Export(engine::Ref<FileSaveManagement> self);
  static engine::Task<> Import(engine::Ref<FileSaveManagement> self);
  void ManageSelectedFile(const std::filesystem::path& file);
  // The password that encrypts the files. It is never stored or shown.
  std::string Password() const;
  void Tell(const std::string& heading, const std::string& text);

  engine::Ref<WaitWindow> waitWindow;
  engine::Ref<PopupWindow> popupWindow;
  std::string salt;
};

}  // namespace game
