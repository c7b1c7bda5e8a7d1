#pragma once

#include "content/NetworkTools.h"
#include "contentserver/ContentServer.h"
#include "data/CDNConfig.h"
#include "data/DataTest.h"
#include "engine/assets/BundleWriter.h"
#include "engine/net/Network.h"
#include "engine/render/Texture.h"

namespace vistoro::test {

using contentserver::ContentServer;
using Fault = ContentServer::Fault;

/// The game's data and a content network with two hosts, both of which serve the same
/// folder. Two downloaders run.
class ContentTest : public DataTest {
protected:
    ContentTest() { engine::Files::CreateFolder(Network("")); }

    /// The map "a" is the only one; each of its files has its folder to itself.
    void BeginOnline()
    {
        MainConfige list;
        LevelData& level = list.new_level_datas.emplace_back();
        level.map_id = level.thumbnail = "a";
        level.base_map = level.base_scene = level.findit_adapter = level.match_adapter = { "a", "7", "" };
        level.findit_treasure_pos = level.match_treasure_pos = { "a.json", "7", "" };
        level.coin_level_config.adapter = { "a", "7", "" };
        engine::Json data = engine::Json::Object();
        data.Set("normalData", SerializeTools::JsonObjToString(list));
        freeMaps.clear();
        WriteData("NativeData/new_release.json", data.Print());
        Begin();
        if (main == nullptr) {
            main = std::make_unique<ContentServer>(Network(""));
            fallback = std::make_unique<ContentServer>(Network(""));
        }
        const auto hosts = std::make_shared<CDNConfig>();
        hosts->main = main->Address();
        hosts->fallback = fallback->Address();
        hosts->replace = { "https://content.vistoro.example/", hosts->fallback, hosts->main };
        GameConfig::RegisterConfig(hosts);
        engine::Network::SetReachability(engine::Reachability::Local);
        NetworkTools::AddDownloader(2);
    }

    std::string Network(const std::string& path) const { return (dataFolder / "network" / path).string(); }
    void Serve(const std::string& path, const std::string& text) const { engine::Files::Write(Network(path), text); }
    std::string Cached(const std::string& path) const { return (dataFolder / "AllLevelAssets" / path).string(); }

    /// A sound bundle with a text and a picture.
    static std::string BundleText(const std::string& name)
    {
        engine::BundleWriter writer(name);
        writer.AddText(engine::AssetType::Text, "text", "hello");
        writer.AddPicture("picture", engine::Pixels { 2, 2, std::vector<std::uint8_t>(16, 200) }.EncodePng());
        const auto bytes = writer.Finish();
        return { bytes.begin(), bytes.end() };
    }

    std::unique_ptr<ContentServer> main, fallback;
};

} // namespace vistoro::test
