#pragma once
#include <map>

#include "engine/draw/Texture.h"
#include "game/ui/icons/ProfileIconFactory.h"

namespace Orvane {

// Pictures of players without a frame. Pictures of outside accounts are cached for a while, because the same
// players appear in many lists. Each scene has a cache of its own (ProfileIconFactory::Initialize).
class ProfileIconTextureManager : public Component {
 public:
  using Type = ProfileIconFactory::PROFILE_ICON_TYPE;
  using OnGetCompleteSprite = std::function<void(const Sprite& sprite)>;  // empty when there is no picture
  using OnGetCompleteObject = std::function<void(Object& obj)>;
  static constexpr std::size_t MAX_CACHE_NUM = 30;                       // per kind of account
  static constexpr float CACHE_CLEAR_TIME = 600, CACHE_CHECK_TIME = 30;  // seconds
  static constexpr float ICON_IMAGE_BASE_WIDTH = 76, ICON_IMAGE_BASE_HEIGHT = 76;

  // The function that loads the pictures of a kind of account, set by the code that links such accounts. It
  // must call back once, with null when there is no picture.
  using Fetched = std::function<void(std::shared_ptr<Texture>)>;
  using Source = std::function<void(const std::string& key, Fetched answer)>;
  static void setSource(Type type, Source source);

  // Calls back with an image object of the given size and without a parent, at once or when its picture has
  // loaded. The callback has to give it a parent or destroy it. There is no callback when the text has
  // another form.
  static void GetProfileIconObject(const std::string& pImage, OnGetCompleteObject callback, float width = 0,
                                   float height = 0);
  // Calls back at once when the picture is in the cache.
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
