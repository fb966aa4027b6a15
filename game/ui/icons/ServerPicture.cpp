#include "game/ui/icons/ServerPicture.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"

COMPONENT(ServerPicture)

namespace {

// A picture that is loading or shown. It lives as long as somebody waits for it or shows it.
struct Picture {
  bool answered = false;
  std::shared_ptr<Texture> texture;  // null when it can't be loaded
};
std::map<std::string, std::weak_ptr<Picture>> pictures;

}  // namespace

Step<Sprite> loadServerPicture(std::string name) {
  constexpr float density = 2;
  if (name.empty()) co_return Sprite();
  std::shared_ptr<Picture> picture = pictures[name].lock();
  if (!picture) {
    pictures[name] = picture = std::make_shared<Picture>();
    const auto keep = [picture](const Orvane::LoadServerImageState& loaded) {
      picture->texture = loaded.m_texture;
      picture->answered = true;
    };
    if (!Orvane::LoadManager::LoadServerImage(Orvane::Net::OrvHttpSettings::web_ImageSource_url() + name,
                                              keep))
      co_return Sprite();
  }
  co_await until([&picture] { return picture->answered; });
  if (!picture->texture) co_return Sprite();
  // This pointer yields the texture but owns the whole Picture, so the weak entry in the map can
  // be locked for as long as the sprite keeps it.
  const std::shared_ptr<Texture> shown(picture, picture->texture.get());
  co_return Sprite::whole(shown, name, density);
}

void ServerPicture::created() { standIn_ = object().get<Image>().sprite; }

void ServerPicture::show(const std::string& name, const Sprite& meanwhile) {
  if (std::exchange(name_, name) == name) return;
  // Otherwise a slower load of the former name could replace the new picture.
  loading_.stop();
  object().get<Image>().sprite = meanwhile ? meanwhile : standIn_;
  loading_ = runLasting(load(name));
}

Step<> ServerPicture::load(std::string name) {
  const Sprite picture = co_await loadServerPicture(name);
  if (picture) object().get<Image>().sprite = picture;
}
