#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/core/LoadManager.h"

namespace {

// Puts the picture at an address into the image of its own object. Until it has come, and when it does not come,
// the image stays as it was. Nothing in the game has one at present: names of the picture folder are shown by
// ServerPicture.
class GachaBannerLoader : public Component {
 public:
  int m_width = 470, m_height = 470;  // of the picture, once it is there
  bool m_bCreate = false;             // it is there
  void operations(Operations& list) override { OPERATION(loadBanner) }

  const std::string& MakeURL() const { return m_url; }
  void loadBanner(std::string url) {
    m_bCreate = false;
    m_url = std::move(url);
    const auto arrived = whileAlive([this, asked = m_url](Orvane::LoadServerImageState& picture) {
      if (picture.m_success && asked == m_url) ReplaceTexture(Sprite::whole(picture.m_texture, asked, 1));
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
  std::string m_url;
};

}  // namespace

COMPONENT(GachaBannerLoader)
