#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

// Pixels in memory: bytes for red, green, blue and alpha, with premultiplied colours; the first row is the
// top.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;

  Picture() = default;
  Picture(int pixelWidth, int pixelHeight)
      : width(pixelWidth), height(pixelHeight), pixels(std::size_t(pixelWidth) * pixelHeight * 4) {}

  bool isEmpty() const;  // true when all pixels are transparent
  // Copies the picture to x, y and repeats its outermost pixels twice around it.
  void copyTo(Picture& target, int x, int y) const;
  void writePng(const std::filesystem::path& file) const;  // keeps the colours premultiplied
  // As a data: address, for an <image> in an SVG document.
  std::string dataAddress() const;
  static Picture readPng(const std::filesystem::path& file);
};

// Draws an SVG document, stretched to width × height pixels. With `part` ("#arm") it draws only that element,
// at its place. Throws std::runtime_error when librsvg can't read the document, or when the document uses
// something that librsvg silently ignores.
Picture drawSvg(const std::string& svg, int width, int height, const std::string& part = "");
