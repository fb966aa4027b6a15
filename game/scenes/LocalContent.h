#pragma once
#include <filesystem>

namespace Orvane {

// Takes what the game has after its download, the master tables and the asset bundles, straight from the
// folder that the workshop made. For the gallery, tests and measurements, which need no server for it.
void loadLocalContent(const std::filesystem::path& data);

}  // namespace Orvane
