#include "game/ui/icons/ServerPicture.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"

COMPONENT(ServerPicture)

Step<Sprite> loadServerPicture(std::string name) {
  constexpr float density = 2;
  const auto answer = std::make_shared<std::optional<Sprite>>();
  const auto keep = [answer, name](Orvane::LoadServerImageState& picture) {
    *answer = picture.m_success ? Sprite::whole(picture.m_texture, name, density) : Sprite();
  };
  if (name.empty() ||
      !Orvane::LoadManager::LoadServerImage(Orvane::Net::OrvHttpSettings::web_ImageSource_url() + name, keep))
    co_return Sprite();
  co_await until([&answer] { return answer->has_value(); });
  co_return **answer;
}

void ServerPicture::created() { standIn_ = object().get<Image>().sprite; }

void ServerPicture::show(const std::string& name, const Sprite& meanwhile) {
  if (std::exchange(name_, name) == name) return;
  loading_.stop();
  object().get<Image>().sprite = meanwhile ? meanwhile : standIn_;
  loading_ = runLasting(load(name));
}

Step<> ServerPicture::load(std::string name) {
  const Sprite picture = co_await loadServerPicture(name);
  if (picture) object().get<Image>().sprite = picture;
}
