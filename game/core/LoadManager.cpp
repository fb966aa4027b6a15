#include "game/core/LoadManager.h"

#include <spdlog/spdlog.h>

#include <span>

#include "engine/platform/Resources.h"

namespace Orvane {
namespace {

Ref<LoadManager> instance;
LoadManager::Download downloader;

// Whether the asset stands at the path; then the state holds it.
bool take(LoadState& state, const std::string& path) {
  if (path.empty()) return false;
  switch (state.m_type) {
    case AssetType::Prefab:
      if (Template(path).exists()) state.m_prefab = Template(path);
      return static_cast<bool>(state.m_prefab);
    case AssetType::Text:
      for (const char* kind : {".txt", ".tsv"})
        if (auto text = resources().read(path, kind)) return state.m_text = std::move(*text), true;
      return false;
    case AssetType::Texture:
      if (const auto bytes = resources().read(path, ".png"))
        state.m_texture =
            Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()}, true);
      return state.m_texture != nullptr;
    case AssetType::Audio:
      if (resources().exists(path, ".ogg")) state.m_clip = AudioClip::load(path);
      return state.m_clip != nullptr;
    case AssetType::Sprite:
      if (const auto bytes = resources().read(path, ".png"))
        if (auto texture =
                Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()}, true))
          state.m_sprite = Sprite::whole(std::move(texture), state.m_assetName);
      return static_cast<bool>(state.m_sprite);
  }
  return false;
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
  const bool bundled = !state->m_assetBundleName.empty() && !state->m_assetName.empty() &&
                       take(*state, "bundle:" + state->m_assetBundleName + "/" + state->m_assetName);
  if (!bundled && !take(*state, state->m_filePath))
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

bool LoadManager::LoadServerImage(std::string url, onComplateServerImage callback) {
  if (!callback || !instance) return false;
  const auto answer = [url, callback = std::move(callback)](const std::string& bytes, std::string error) {
    LoadServerImageState state;
    state.m_url = url;
    state.m_errorMessage = std::move(error);
    if (state.m_errorMessage.empty())
      state.m_texture = Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    state.m_success = state.m_texture != nullptr;
    if (!state.m_success && state.m_errorMessage.empty()) state.m_errorMessage = "not a picture";
    callback(state);
  };
  if (downloader)
    downloader(url, answer);
  else
    after(instance->object(), 0, [answer] { answer({}, "no network"); });
  return true;
}

}  // namespace Orvane
