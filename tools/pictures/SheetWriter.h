#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/pictures/Picture.h"

// A finished picture with the name that the game uses. Lengths are in pixels.
struct Sprite {
  std::string name;
  Picture picture;
  int density = 2;                               // pixels for each design unit
  int left = 0, bottom = 0, right = 0, top = 0;  // borders that nine-slice drawing does not stretch
};

struct Sheet {
  std::string path;  // below the folder of resources, without extension: "Textures/UI/uicommon"
  std::vector<Sprite> sprites;
};

// Packs the sprites of all sheets into common texture pages ("<pages>1.png", …) and writes a file for each
// sheet. Every page also gets a white sprite, which is listed in the sheet `white` unless that name is empty.
// A page with two pixels for each design unit also gets a copy of half its size ("<pages>1-half.png"), which
// small windows load in a quarter of the time. In a bundle there is only one tall page without such a copy,
// because the files of a bundle must be known before they are made.
void writeSheets(const std::filesystem::path& resources, const std::string& pages,
                 const std::vector<Sheet>& sheets, const std::string& white = "", bool inBundle = false);
