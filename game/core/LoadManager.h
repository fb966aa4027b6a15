#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/audio/Audio.h"
#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// The kind of asset to load.
enum class AssetType { Prefab, Text, Texture, Audio, Sprite };

// A load request and its result, passed to the callback. The load failed when the requested asset is missing.
struct LoadState {
  std::string m_assetBundleName, m_assetName;
  std::string m_filePath;  // built-in resource, used without a bundle or when the bundle lacks the asset
  AssetType m_type = AssetType::Prefab;
  Template m_prefab;
  Ref<Object> m_object;  // the instance, from loadAsyncWithInstantiate()
  std::string m_text;
  std::shared_ptr<Texture> m_texture;
  std::shared_ptr<AudioClip> m_clip;
  Sprite m_sprite;
  bool isDone = false;
  bool isInstantiate = false;
};

struct LoadServerImageState {
  std::string m_url;
  std::shared_ptr<Texture> m_texture;
  std::size_t m_size = 0;  // size of the file in bytes
  bool m_success = false;
  std::string m_errorMessage;
};

// Loads templates, pictures, sounds and texts: from a downloaded bundle, else from the built-in resources.
// Every asynchronous load calls back exactly once, on a later frame, even when it fails or its scene has
// gone.
class LoadManager : public Component {
 public:
  using onComplate = std::function<void(LoadState&)>;
  using onComplateServerImage = std::function<void(LoadServerImageState&)>;

  static bool Initialize();  // false when the loader is there already
  static void loadAsync(std::string assetBundleName, std::string assetName, std::string filePath,
                        AssetType stype, onComplate callback);
  static void loadAsyncWithInstantiate(std::string assetBundleName, std::string assetName,
                                       std::string filePath, onComplate callback);
  // Returns a built-in template at once; when it is missing, logs an error and returns an empty one.
  static Template load(const std::string& filePath);
  // Downloads a picture. Those of the game server are kept as files, up to 8 MB, until they are forgotten. Returns
  // false when there is no callback.
  static bool LoadServerImage(std::string url, onComplateServerImage callback);
  static void forgetServerImages();

  // Downloads any file; the callback gets its bytes or an error, on a later frame.
  using onDownload = std::function<void(std::string bytes, std::string error)>;
  static void download(const std::string& url, onDownload callback);
  // Does the same in a step routine. Returns an empty text when the download fails.
  static Step<std::string> download(std::string url);
  // The function that downloads; set when the game starts, so that tests need no network.
  using Download = std::function<void(const std::string& url, onDownload callback)>;
  static void setDownload(Download download);

 protected:
  void created() override;

 private:
  static void start(LoadState state, bool instantiate, onComplate callback);
  Step<> answer(std::shared_ptr<LoadState> state, bool instantiate, onComplate callback);

  using File = std::shared_ptr<const std::string>;
  using ServerImage = std::pair<std::string, File>;  // by address
  void keep(const std::string& url, const File& file);
  std::deque<ServerImage> serverImages_;
};

}  // namespace Orvane
