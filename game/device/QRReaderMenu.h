#pragma once
#include <optional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// Looks through the camera until it sees a QR code.
class QRCodeReader : public Component {
 public:
  static constexpr int IMAGESIZE = 640, CAMERAFPS = 30;

  bool startQRCodeRead();  // false without a camera
  void stopQRCodeRead() { search_.stop(); }

  std::shared_ptr<Texture> webCamTexture;  // what it saw last
  std::optional<std::string> resultText;

 private:
  Routine search_;
};

// The reader's page: what the camera sees, and what the code says. It opens over another page.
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
