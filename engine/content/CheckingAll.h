#pragma once

namespace engine {

// While Assets::CheckAll runs: even what the game would load later is to be looked at then.
bool IsCheckingAll();

}  // namespace engine
