#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/core/LoadManager.h"

namespace {

// Loads a picture from a URL into the Image of its own object. Until the picture is loaded, and when
// that fails, the Image stays as it was. The game does not use this at present: ServerPicture shows
// pictures from the server.
class GachaBannerLoader : public Component {
 public:
  int m_width = 470, m_height = 470;  // size of the loaded picture
  bool m_bCreate = false;             // the picture is loaded
  void operations(Operations& list) override { OPERATION(loadBanner) }

  const std::string& MakeURL() const { return url_; }
  void loadBanner(std::string url) {
    m_bCreate = false;
    url_ = std::move(url);
    const auto arrived = whileAlive([this, asked = url_](Orvane::LoadServerImageState& picture) {
      if (picture.m_success && asked == url_) ReplaceTexture(Sprite::whole(picture.m_texture, asked, 1));
    });
    Orvane::LoadManager::LoadServerImage(MakeURL(), arrived);
  }
  void ReplaceTexture(const Sprite& picture) {
    Image& image = object().get<Image>();
    image.sprite = picture;
    image.color = {1, 1, 1, 1};
    m_width = static_cast<int>(picture.size().x);
    m_height = static_cast<int>(picture.size().y);
    m_bCreate = true;
  }

 private:
  std::string url_;
};

}  // namespace

COMPONENT(GachaBannerLoader)
