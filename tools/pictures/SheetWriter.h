#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/pictures/Picture.h"

// One finished picture with the name that the game asks for. Lengths are pixels of the picture.
struct Sprite {
  std::string name;
  Picture picture;
  int density = 2;                               // pixels a design unit
  int left = 0, bottom = 0, right = 0, top = 0;  // what nine-slice drawing leaves unstretched
};

struct Sheet {
  std::string path;  // without extension, from the folder of resources: "Textures/UI/uicommon"
  std::vector<Sprite> sprites;
};

// Packs the sprites of all sheets into common pages ("<pages>1.png", …) and writes a sheet file for each.
// Every page also gets a white sprite, listed in the sheet `white` unless that is empty. Beside a page of two
// pixels a unit lies its half ("<pages>1-half.png"), which a small window decodes in a quarter of the time.
// The files of a bundle are named before they are made: there it is one tall page, without a half.
void writeSheets(const std::filesystem::path& resources, const std::string& pages,
                 const std::vector<Sheet>& sheets, const std::string& white = "", bool inBundle = false);
