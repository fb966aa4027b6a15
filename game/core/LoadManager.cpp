#include "game/core/LoadManager.h"

#include <spdlog/spdlog.h>

#include "engine/platform/Resources.h"
#include "game/base/Flag.h"
#include "game/base/OrvHttpSettings.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane {
namespace {

Ref<LoadManager> instance;
LoadManager::Download downloader;

using onPicture = std::function<void(std::shared_ptr<Texture>)>;

// Reads and decodes a picture on a worker thread, because a large one takes longer than a frame.
void decode(std::function<std::string()> read, bool premultiplied, onPicture done) {
  Dispatcher& frames = Net::OrvHttpManager::dispatcher();
  frames.work([&frames, read = std::move(read), premultiplied, done = std::move(done)] {
    const std::string bytes = read();
    auto texture =
        Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}, premultiplied);
    frames.post([done, texture = std::move(texture)] { done(texture); });
  });
}

bool isPicture(AssetType type) { return type == AssetType::Texture || type == AssetType::Sprite; }

// Reads the asset at `path` into `state`; returns false when there is none.
bool take(LoadState& state, const std::string& path) {
  if (path.empty()) return false;
  if (state.m_type == AssetType::Prefab) {
    if (Template(path).exists()) state.m_prefab = Template(path);
    return static_cast<bool>(state.m_prefab);
  }
  if (state.m_type == AssetType::Text) {
    for (const char* kind : {".txt", ".tsv"})
      if (auto text = resources().read(path, kind)) return state.m_text = std::move(*text), true;
    return false;
  }
  if (resources().exists(path, ".ogg")) state.m_clip = AudioClip::load(path);
  return state.m_clip != nullptr;
}

}  // namespace

COMPONENT(LoadManager)

bool LoadManager::Initialize() {
  if (world().find("LoadManager")) return false;
  Object& object = world().create("LoadManager");
  object.add<LoadManager>();
  world().keepAcrossScenes(object);
  return true;
}

void LoadManager::created() { instance = this; }

void LoadManager::loadAsync(std::string assetBundleName, std::string assetName, std::string filePath,
                            AssetType stype, onComplate callback) {
  LoadState state;
  state.m_assetBundleName = std::move(assetBundleName);
  state.m_assetName = std::move(assetName);
  state.m_filePath = std::move(filePath);
  state.m_type = stype;
  start(std::move(state), false, std::move(callback));
}

void LoadManager::loadAsyncWithInstantiate(std::string assetBundleName, std::string assetName,
                                           std::string filePath, onComplate callback) {
  LoadState state;
  state.m_assetBundleName = std::move(assetBundleName);
  state.m_assetName = std::move(assetName);
  state.m_filePath = std::move(filePath);
  start(std::move(state), true, std::move(callback));
}

void LoadManager::start(LoadState state, bool instantiate, onComplate callback) {
  LoadManager& loader = *instance;
  loader.run(loader.answer(std::make_shared<LoadState>(std::move(state)), instantiate, std::move(callback)));
}

Step<> LoadManager::answer(std::shared_ptr<LoadState> state, bool instantiate, onComplate callback) {
  co_await nextFrame();
  std::vector<std::string> places{state->m_filePath};
  if (!state->m_assetBundleName.empty() && !state->m_assetName.empty())
    places.insert(places.begin(), "bundle:" + state->m_assetBundleName + "/" + state->m_assetName);
  bool found = false;
  for (const std::string& place : places) {
    if (isPicture(state->m_type)) {
      if (!resources().exists(place, ".png")) continue;
      const Flag decoded;
      decode([place] { return resources().read(place, ".png").value_or(""); }, true,
             [state, end = decoded.raise()](std::shared_ptr<Texture> texture) {
               state->m_texture = std::move(texture);
               end();
             });
      co_await decoded.raised();
      found = state->m_texture != nullptr;
      if (found && state->m_type == AssetType::Sprite)
        state->m_sprite = Sprite::whole(std::move(state->m_texture), state->m_assetName);
    } else {
      found = take(*state, place);
    }
    if (found) break;
  }
  if (!found)
    spdlog::error("Failed to GetAsset from request : {} {} {}", state->m_assetBundleName, state->m_assetName,
                  state->m_filePath);
  state->isDone = true;
  if (instantiate && state->m_prefab) {
    state->isInstantiate = true;
    try {
      state->m_object = state->m_prefab.instantiate();
    } catch (const std::exception& error) {
      spdlog::error("Failed to Instantiate : {} {}: {}", state->m_assetBundleName, state->m_assetName,
                    error.what());
    }
  }
  if (callback) callback(*state);
}

Template LoadManager::load(const std::string& filePath) {
  const Template found(filePath);
  if (found.exists()) return found;
  spdlog::error("Failed to Resources Asset {}", filePath);
  return {};
}

void LoadManager::setDownload(Download download) { downloader = std::move(download); }

void LoadManager::download(const std::string& url, onDownload callback) {
  if (downloader)
    downloader(url, std::move(callback));
  else
    after(instance->object(), 0, [callback = std::move(callback)] { callback({}, "no network"); });
}

Step<std::string> LoadManager::download(std::string url) {
  const auto reply = std::make_shared<std::optional<std::string>>();
  download(url, [reply](std::string bytes, const std::string& error) {
    *reply = error.empty() ? std::move(bytes) : "";
  });
  co_await until([&reply] { return reply->has_value(); });
  co_return std::move(**reply);
}

bool LoadManager::LoadServerImage(std::string url, onComplateServerImage callback) {
  if (!callback || !instance) return false;
  const auto take = [url, callback = std::move(callback)](File file, std::string error) {
    LoadServerImageState state;
    state.m_url = url;
    state.m_size = file->size();
    state.m_errorMessage = std::move(error);
    if (!state.m_errorMessage.empty()) return callback(state);
    decode([file] { return *file; }, false,
           [state, file, callback](std::shared_ptr<Texture> texture) {
             LoadServerImageState answer = state;
             answer.m_success = texture != nullptr;
             answer.m_texture = std::move(texture);
             if (!answer.m_success) answer.m_errorMessage = "not a picture";
             if (answer.m_success && instance) instance->keep(answer.m_url, file);
             callback(answer);
           });
  };
  const auto& kept = instance->serverImages_;
  const auto found = std::ranges::find(kept, url, &ServerImage::first);
  if (found != kept.end())
    take(found->second, "");
  else
    download(url, [take](std::string bytes, std::string error) {
      take(std::make_shared<const std::string>(std::move(bytes)), std::move(error));
    });
  return true;
}

// The picture used last stands at the end. Those of other hosts are not kept, because nobody tells when they change.
void LoadManager::keep(const std::string& url, const File& file) {
  constexpr std::size_t room = 8 << 20;
  if (file->size() > room || !url.starts_with(Net::OrvHttpSettings::web_ImageSource_url())) return;
  std::erase_if(serverImages_, [&url](const ServerImage& image) { return image.first == url; });
  serverImages_.emplace_back(url, file);
  std::size_t used = 0;
  for (const auto& [name, bytes] : serverImages_) used += bytes->size();
  for (; used > room; serverImages_.pop_front()) used -= serverImages_.front().second->size();
}

void LoadManager::forgetServerImages() { instance->serverImages_.clear(); }

}  // namespace Orvane
