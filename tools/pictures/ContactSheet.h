#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Draws the sprites of some sheets with their names into one picture, to look at them side by side.
// A sheet is its path from the folder of resources, without extension; "Textures/UI/parts:button" keeps only
// the sprites whose name contains "button".
void drawContactSheet(const std::filesystem::path& resources, const std::vector<std::string>& sheets,
                      const std::filesystem::path& png);
