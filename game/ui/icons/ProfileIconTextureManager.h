#pragma once
#include <map>

#include "engine/draw/Texture.h"
#include "game/ui/icons/ProfileIconFactory.h"

namespace Orvane {

// The pictures of players without a frame. Those of outside accounts are kept for a while, as the same
// players stand in many lists; a scene has its own store (ProfileIconFactory::Initialize).
class ProfileIconTextureManager : public Component {
 public:
  using Type = ProfileIconFactory::PROFILE_ICON_TYPE;
  using OnGetCompleteSprite = std::function<void(const Sprite& sprite)>;  // none when it can't be had
  using OnGetCompleteObject = std::function<void(Object& obj)>;
  static constexpr std::size_t MAX_CACHE_NUM = 30;                       // of a kind
  static constexpr float CACHE_CLEAR_TIME = 600, CACHE_CHECK_TIME = 30;  // seconds
  static constexpr float ICON_IMAGE_BASE_WIDTH = 76, ICON_IMAGE_BASE_HEIGHT = 76;

  // Where the pictures of a kind of account come from. Whoever links such accounts says so; he answers once,
  // with null when there is no picture.
  using Fetched = std::function<void(std::shared_ptr<Texture>)>;
  using Source = std::function<void(const std::string& key, Fetched answer)>;
  static void setSource(Type type, Source source);

  // A plain image of that size, under no parent yet: at once, or when its picture has come. The callback
  // places it, or destroys it when it has no more use for it. A text of another form gives none.
  static void GetProfileIconObject(const std::string& pImage, OnGetCompleteObject callback, float width = 0,
                                   float height = 0);
  // At once when it is in the store.
  static void GetIconSprite(Type type, const std::string& key, OnGetCompleteSprite callback);
  static void CacheClear();

 protected:
  void created() override;

 private:
  struct CacheIconData {
    std::shared_ptr<Texture> texture;
    double createTime;
  };
  using Cache = std::map<std::string, CacheIconData>;

  void AddCache(Type type, const std::string& key, std::shared_ptr<Texture> texture);
  void CheckCacheTime();

  std::map<Type, Cache> caches_;
};

}  // namespace Orvane
