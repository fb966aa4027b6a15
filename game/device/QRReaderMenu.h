#pragma once
#include <optional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// Reads the camera's pictures until one contains a QR code.
class QRCodeReader : public Component {
 public:
  static constexpr int IMAGESIZE = 640, CAMERAFPS = 30;

  // Both are false without a camera.
  bool startQRCodeRead();
  bool stopQRCodeRead();
  bool isSearching() const { return search_.running(); }

  std::shared_ptr<Texture> webCamTexture;  // the latest picture
  std::optional<std::string> resultText;

 private:
  Routine search_;
  bool hasCamera_ = false;
};

// The screen of the QR reader: the camera's picture, and the text of the code. Opens over another screen.
class QRReaderMenu : public Component {
 public:
  static Object& Create();

  Ref<RawImage> view;
  Ref<Text> hint, result;
  Ref<Object> card, again;  // the card holds the result
  FIELDS(view, hint, result, card, again)

  void read();
  void operations(Operations& list) override { OPERATION(read) }

 protected:
  void started() override;
  void frame() override;
};

}  // namespace Orvane
