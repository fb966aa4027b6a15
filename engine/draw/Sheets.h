#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"

// Sprite sheets by resource path ("Textures/UI/uicommon"; one in an asset bundle is
// "bundle:<bundle>/<entry>"). For the frame thread. A sheet stays until nobody uses its sprites any more and
// unloadUnusedSheets() is called.
namespace engine {

// The sprites of a sheet in their order. A missing or damaged sheet is logged once and has none. Its pages
// are decoded on workers, so it pays to ask early.
const std::vector<Sprite>& sheet(std::string_view path);

// By its exact name; none when missing.
Sprite findSprite(std::string_view sheet, std::string_view name);

// "Textures/UI/uicommon:btn_l_001", or a picture without a sheet by its path ("bundle:ui/part/item_ema"),
// which has two pixels a design unit. A missing one is logged once and gives a visible stand-in.
Sprite sprite(std::string_view sheetAndName);

// A picture that is no sheet; null (and a log line) when it is missing or damaged.
std::shared_ptr<Texture> loadPicture(std::string_view path);

void unloadUnusedSheets();

}  // namespace engine
