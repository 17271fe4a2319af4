#include <iostream>
#include <string>
#include <vector>

#include "tools/bake/Bakery.h"

// bake            brings build/art up to date with content/art
int main() {
  try {
    bake::Folders folders{"content/art", "build/art", "tools/bake"};
    bake::Report report = bake::BakeChanged(folders);
    for (const std::string& error : report.errors) std::cerr << "error: " << error << "\n";
    return report.errors.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << "error: " << error.what() << "\n";
    return 1;
  }
}
