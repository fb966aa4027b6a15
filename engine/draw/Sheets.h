#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"

// Sprite sheets by resource path: "Textures/UI/uicommon", or "bundle:<bundle>/<entry>" in an asset bundle.
// For the frame thread only. A sheet stays loaded until none of its sprites is in use and
// unloadUnusedSheets() is called.
namespace engine {

// The sprites of a sheet in their order. A missing or damaged sheet is logged once and returns no sprites.
// Workers decode its textures, so asking early saves waiting later.
const std::vector<Sprite>& sheet(std::string_view path);

// Finds a sprite by its exact name; an empty sprite when missing.
Sprite findSprite(std::string_view sheet, std::string_view name);

// Finds a sprite by "Textures/UI/uicommon:btn_l_001", or a picture without a sheet by its path
// ("bundle:ui/part/item_ema"), which has two pixels for each design unit. A missing one is logged once and
// replaced by a visible stand-in.
Sprite sprite(std::string_view sheetAndName);

// Loads a picture that belongs to no sheet. Null, with a log line, when it is missing or damaged.
std::shared_ptr<Texture> loadPicture(std::string_view path);

void unloadUnusedSheets();

}  // namespace engine
