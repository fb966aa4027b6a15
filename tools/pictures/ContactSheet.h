#pragma once

#include <filesystem>
#include <string>

// Draws all sprites of one sheet with their names into one picture, to look at them side by side.
// `sheet` is the path from the folder of resources, without extension; `only` keeps names that contain it.
void drawContactSheet(const std::filesystem::path& resources, const std::string& sheet,
                      const std::string& only, const std::filesystem::path& png);
