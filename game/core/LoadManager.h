#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/audio/Audio.h"
#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// What a load is to bring.
enum class AssetType { Prefab, Text, Texture, Audio, Sprite };

// One load on its way, handed to its callback at the end. It has failed when the wanted asset is missing.
struct LoadState {
  std::string m_assetBundleName, m_assetName;
  std::string m_filePath;  // built-in resource, for loads without a bundle and for those that fail
  AssetType m_type = AssetType::Prefab;
  Template m_prefab;
  Ref<Object> m_object;  // the instance of an instantiating load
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
  std::size_t m_size = 0;  // bytes of its file
  bool m_success = false;
  std::string m_errorMessage;
};

// The one way to templates, pictures, sounds and texts: from a downloaded bundle, else from what is built in.
// Every asynchronous load answers exactly once, on a later frame, also when it fails and when its scene has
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
  // A built-in template at once; an empty one, with a log line, when it is missing.
  static Template load(const std::string& filePath);
  // Downloads a picture. False when there is nobody to tell.
  static bool LoadServerImage(std::string url, onComplateServerImage callback);

  // Fetches any file; the answer comes on a later frame, with an error or with its bytes.
  using onDownload = std::function<void(std::string bytes, std::string error)>;
  static void download(const std::string& url, onDownload callback);
  // The way to the network; set when the game starts, so that tests need none.
  using Download = std::function<void(const std::string& url, onDownload callback)>;
  static void setDownload(Download download);

 protected:
  void created() override;

 private:
  static void start(LoadState state, bool instantiate, onComplate callback);
  Step<> answer(std::shared_ptr<LoadState> state, bool instantiate, onComplate callback);
};

}  // namespace Orvane
