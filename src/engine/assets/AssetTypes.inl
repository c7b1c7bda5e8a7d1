#pragma once

// Which catalogue type a class of assets is loaded as.

namespace engine {

class Texture;
class Sprite;
class Atlas;
class Look;
class Template;
class SceneData;
class Sound;
class Font;
class DataAsset;

template <> inline AssetType Assets::TypeFor<Texture>()
{
    return AssetType::Texture;
}
template <> inline AssetType Assets::TypeFor<Sprite>()
{
    return AssetType::Sprite;
}
template <> inline AssetType Assets::TypeFor<Atlas>()
{
    return AssetType::Atlas;
}
template <> inline AssetType Assets::TypeFor<Look>()
{
    return AssetType::Data;
}
template <> inline AssetType Assets::TypeFor<Template>()
{
    return AssetType::Template;
}
template <> inline AssetType Assets::TypeFor<SceneData>()
{
    return AssetType::Scene;
}
template <> inline AssetType Assets::TypeFor<Sound>()
{
    return AssetType::Sound;
}
template <> inline AssetType Assets::TypeFor<Font>()
{
    return AssetType::Font;
}
template <> inline AssetType Assets::TypeFor<DataAsset>()
{
    return AssetType::Data;
}
template <> inline AssetType Assets::TypeFor<TextAsset>()
{
    return AssetType::Text;
}

} // namespace engine
