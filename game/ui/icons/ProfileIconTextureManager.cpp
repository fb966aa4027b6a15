/*
 * Delivers player pictures as sprites or as plain image objects, and keeps account pictures in a
 * cache for each kind. A request goes to the cache first, then to the source registered for that
 * kind, whose answer is stored before it is passed on. Monster pictures bypass this cache and go
 * through LoadManager. The static functions reach the scene's cache through `instance`, which
 * created() sets, while the sources are kept apart from it and outlast a scene.
 */
#include "game/ui/icons/ProfileIconTextureManager.h"

#include "engine/draw/Image.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {
namespace {

using Manager = ProfileIconTextureManager;

Ref<Manager> instance;

// Built on first use, so a source can be registered before any manager exists.
std::map<Manager::Type, Manager::Source>& sources() {
  static std::map<Manager::Type, Manager::Source> all;
  return all;
}

Object& plainImage(const char* name, const Sprite& picture, Vec2 size) {
  Object& made = world().create(name);
  made.setSize(size);
  Image& image = made.add<Image>();
  image.sprite = picture;
  image.raycastTarget = false;
  image.setEnabled(static_cast<bool>(picture));  // an image without a sprite is a white box
  return made;
}

void monsterImage(const std::string& id, Vec2 size, Manager::OnGetCompleteObject callback) {
  const MonsterInfo* monster = game().master.getMonsterInfo(id);
  const MonsterObjectInfo* art = monster ? game().master.getMonsterObject(monster->objid) : nullptr;
  // An unknown monster still gets an answer: an image object of the right size, with its image
  // disabled. A failed load below ends the same way.
  if (!art) return callback(plainImage("MonsterIconImage", {}, size));
  LoadManager::loadAsyncWithInstantiate(art->thumAssetBundleName, art->thumSAssetName(), art->thumSPathName(),
                                        [size, callback = std::move(callback)](LoadState& state) {
                                          if (!state.m_object)
                                            return callback(plainImage("MonsterIconImage", {}, size));
                                          state.m_object->setSize(size);
                                          callback(*state.m_object);
                                        });
}

}  // namespace

void Manager::created() {
  instance = this;
  // Runs on real time, like the time stamps in AddCache. With a check every 30 seconds and a limit
  // of 600, an entry goes roughly 600 to 630 seconds after it was stored.
  every(object(), CACHE_CHECK_TIME, [this](std::int64_t) { CheckCacheTime(); }).realTime();
}

void Manager::setSource(Type type, Source source) { sources()[type] = std::move(source); }

void Manager::GetProfileIconObject(const std::string& pImage, OnGetCompleteObject callback, float width,
                                   float height) {
  const auto image = ProfileIconFactory::split(pImage);
  if (!callback || !image) return;
  // Each side falls back by itself: a width of 100 with a height of 0 gives 100 by 76.
  const Vec2 size{width > 0 ? width : ICON_IMAGE_BASE_WIDTH, height > 0 ? height : ICON_IMAGE_BASE_HEIGHT};
  // `name` is kept as a bare pointer until the picture arrives, so it must be a string literal, as
  // in the calls below.
  const auto account = [&](Type type, const char* name) {
    GetIconSprite(type, image->id, [name, size, callback](const Sprite& picture) {
      callback(plainImage(name, picture, size));
    });
  };
  if (image->kind == "facebook") account(ProfileIconFactory::FACEBOOK, "FacebookIconImage");
  if (image->kind == "twitter") account(ProfileIconFactory::TWITTER, "TwitterIconImage");
  if (image->kind == "monster") monsterImage(image->id, size, callback);
}

// A reply that arrives after the scene has gone is dropped.
void Manager::GetIconSprite(Type type, const std::string& key, OnGetCompleteSprite callback) {
  if (!instance) return;
  const Cache& cache = instance->caches_[type];
  // A hit does not renew createTime, so even a picture in constant use is fetched again after it
  // expires.
  if (const auto kept = cache.find(key); kept != cache.end())
    return callback(Sprite::whole(kept->second.texture, key));
  const Source& source = sources()[type];
  // A kind without a source answers at once with an empty sprite.
  if (!source) return callback({});
  // The reply holds the manager that asked, not whatever `instance` is by then, so it cannot fill
  // the cache of a later scene.
  source(key,
         [store = instance, type, key, callback = std::move(callback)](std::shared_ptr<Texture> texture) {
           if (!store) return;
           if (!texture) return callback({});
           store->AddCache(type, key, texture);
           callback(Sprite::whole(texture, key));
         });
}

// A full cache takes no new entries.
void Manager::AddCache(Type type, const std::string& key, std::shared_ptr<Texture> texture) {
  Cache& cache = caches_[type];
  // With 30 entries, a new key is not stored, though its picture still reaches the caller. A key
  // already present is replaced and gets a new time.
  if (cache.size() < MAX_CACHE_NUM || cache.contains(key))
    cache[key] = {std::move(texture), world().realTime()};
}

void Manager::CheckCacheTime() {
  // At 1000 seconds, entries created at 400 or earlier are removed.
  const double oldest = world().realTime() - static_cast<double>(CACHE_CLEAR_TIME);
  for (auto& [type, cache] : caches_)
    std::erase_if(cache, [oldest](const auto& entry) { return entry.second.createTime <= oldest; });
}

void Manager::CacheClear() {
  // Empties the caches of all kinds; the registered sources stay.
  if (instance) instance->caches_.clear();
}

}  // namespace Orvane
