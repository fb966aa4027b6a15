#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Draws the sprites of some sheets with their names into one picture, for comparing them. A sheet is given by
// its path below the folder of resources, without extension; "Textures/UI/parts:button" selects the sprites
// whose name contains "button".
void drawContactSheet(const std::filesystem::path& resources, const std::vector<std::string>& sheets,
                      const std::filesystem::path& png);
