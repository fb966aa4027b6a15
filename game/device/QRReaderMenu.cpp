/*
 * Searches the camera's pictures for a QR code and shows both on a screen. The reader's routine
 * has a worker decode one picture at a time and stores the outcome in webCamTexture and
 * resultText; the menu, on the same object, polls these two fields in frame(). A found code ends
 * the routine, and read() starts a new search.
 */
#include "game/device/QRReaderMenu.h"

#define ZX_USE_UTF8  // for texts like those of newer versions of the library
#include <ZXing/ReadBarcode.h>

#include "engine/platform/Camera.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/Worker.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"

namespace Orvane {

COMPONENT(QRCodeReader)
COMPONENT(QRReaderMenu)

namespace {

struct Sight {
  std::shared_ptr<Texture> picture;
  std::optional<std::string> code;
};

Sight look(Camera& camera) {
  const std::shared_ptr<Texture> picture = camera.next();
  if (!picture) return {};
  // ZXing reads forward from this pointer in rows of width * 4 bytes without gaps, so the code
  // relies on the row with the highest number lying first in memory.
  const ZXing::ImageView pixels(reinterpret_cast<const std::uint8_t*>(picture->row(picture->height() - 1)),
                                picture->width(), picture->height(), ZXing::ImageFormat::RGBX);
  ZXing::DecodeHints hints;
  hints.setFormats(ZXing::BarcodeFormat::QRCode).setTryHarder(true);
  const ZXing::Result found = ZXing::ReadBarcode(pixels, hints);
  // A picture without a code is still returned, so that the view keeps moving.
  if (!found.isValid()) return {picture};
  return {picture, found.text()};
}

// Stopping this routine also closes the camera.
Step<> searchQRCode(Ref<QRCodeReader> reader, std::shared_ptr<Camera> camera) {
  while (!reader->resultText) {
    // The worker's copy of the pointer keeps the camera alive until a look in progress has ended,
    // even if the routine is stopped meanwhile.
    Step<Sight> looking = onWorker<Sight>([camera] { return look(*camera); });
    const Sight sight = co_await looking;
    // Without a new picture the previous one stays on the screen.
    if (sight.picture) reader->webCamTexture = sight.picture;
    reader->resultText = sight.code;
  }
}

}  // namespace

bool QRCodeReader::startQRCodeRead() {
  // An earlier search is stopped first, and its result is cleared so that frame() can't show it as
  // a new one.
  stopQRCodeRead();
  resultText.reset();
  std::shared_ptr<Camera> camera = Camera::open(IMAGESIZE, CAMERAFPS);
  hasCamera_ = camera != nullptr;
  if (hasCamera_) search_ = run(searchQRCode(this, std::move(camera)));
  return hasCamera_;
}

bool QRCodeReader::stopQRCodeRead() {
  search_.stop();
  // Tells whether the last start found a camera, not whether a search was running.
  return hasCamera_;
}

Object& QRReaderMenu::Create() {
  return Template("Prefabs/UI/QRReaderMenu").instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
}

void QRReaderMenu::started() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { object().get<UIController>().startFadeOut(); });
  read();
}

void QRReaderMenu::read() {
  again->setActive(false);
  card->setActive(false);
  result->text.clear();
  hint->text = object().get<QRCodeReader>().startQRCodeRead() ? "QRコードをわくの中にうつしてください"
                                                              : "カメラが見つかりません";
}

void QRReaderMenu::frame() {
  const QRCodeReader& reader = object().get<QRCodeReader>();
  if ((view->texture = reader.webCamTexture)) {
    // Show the middle square of the picture.
    const Vec2 size{static_cast<float>(view->texture->width()), static_cast<float>(view->texture->height())};
    // For 640 x 480 the share is {480, 640} / 640 = {0.75, 1}, and the part starts at x = (1 -
    // 0.75) / 2 = 0.125.
    const Vec2 share = Vec2{size.y, size.x} / std::max(size.x, size.y);
    view->part = {(1 - share.x) / 2, (1 - share.y) / 2, share.x, share.y};
  }
  // The visible button marks a result as already shown, so the sound plays once per code. read()
  // hides it again.
  if (!reader.resultText || again->activeSelf()) return;
  playSE(SoundManager::TAP_OK);
  hint->text = "読み取りました";
  result->text = *reader.resultText;
  again->setActive(true);
  card->setActive(true);
}

}  // namespace Orvane
