#pragma once
#include <filesystem>

namespace Orvane {

// Loads master tables and asset bundles straight from the workshop's output folder, instead of downloading
// them. For the gallery, tests and measurements, which run without a server.
void loadLocalContent(const std::filesystem::path& data);

}  // namespace Orvane
