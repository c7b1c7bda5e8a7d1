#include "engine/assets/AssetShelf.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/AssetResolver.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/KeptAssets.h"
#include "engine/assets/LoadHooks.h"
#include "engine/async/MainThread.h"
#include "engine/audio/Sound.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/TextureDetail.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

namespace {

std::string TextOf(const std::vector<std::uint8_t>& bytes)
{
    return { bytes.begin(), bytes.end() };
}

Pixels CutOut(const Pixels& page, const Rect& area)
{
    const int x = static_cast<int>(area.x), y = static_cast<int>(area.y);
    Pixels part { static_cast<int>(area.width), static_cast<int>(area.height), {} };
    if (x + part.width > page.width || y + part.height > page.height) {
        return {};
    }
    for (int row = 0; row < part.height; ++row) {
        const auto start = page.rgba.begin() + (std::ptrdiff_t { y + row } * page.width + x) * 4;
        part.rgba.insert(part.rgba.end(), start, start + std::ptrdiff_t { part.width } * 4);
    }
    return part;
}

/// How a picture is read that becomes a texture as a whole.
FileWork::Kind WholePicture()
{
    return GraphicsDevice::IsOpen() ? FileWork::Kind::FarTexture : FileWork::Kind::Picture;
}
FileWork::Kind AtlasPage()
{
    return GraphicsDevice::IsOpen() ? FileWork::Kind::Texture : FileWork::Kind::Picture;
}

Ref<Texture> ToTexture(FileWork& work, const std::string& name, TextureDetail::Kind kind)
{
    if (work.texture.IsEmpty()) {
        return Texture::Create(std::move(work.picture), name);
    }
    auto ready = std::make_shared<const DevicePixels>(std::move(work.texture));
    const Ref<Texture> texture = Texture::Create(*ready, name);
    TextureDetail::Follow(texture, kind, work.PictureReader());
    // Its memory goes now. Giving back that of a large picture takes milliseconds, which another thread has.
    ThreadPool::Run([ready = std::move(ready)] {});
    return texture;
}

/// Whether it can be shown as it is. If not, its pictures are on their way.
bool IsSharp(Asset& asset)
{
    bool isSharp = true;
    if (auto* texture = dynamic_cast<Texture*>(&asset)) {
        isSharp = TextureDetail::Prepare(texture);
    } else if (const auto* sprite = dynamic_cast<const Sprite*>(&asset)) {
        isSharp = TextureDetail::Prepare(sprite->GetTexture());
    } else if (const auto* atlas = dynamic_cast<const Atlas*>(&asset)) {
        for (const Ref<Sprite>& part : atlas->Sprites()) {
            isSharp = (!part || TextureDetail::Prepare(part->GetTexture())) && isSharp;
        }
    }
    return isSharp;
}

FileWork::Kind KindFor(AssetType type)
{
    switch (type) {
    case AssetType::Template:
    case AssetType::Scene:
    case AssetType::Data:
        return FileWork::Kind::Json;
    case AssetType::Texture:
    case AssetType::Sprite:
        return WholePicture();
    default:
        return FileWork::Kind::Bytes;
    }
}

/// Where the sprites of an atlas are found: "ui/panel". An atlas without a name has them at the top.
std::string AddressOf(const AssetEntry& atlas, const SpriteEntry& sprite)
{
    return atlas.name.empty() ? sprite.name : atlas.name + "/" + sprite.name;
}

} // namespace

AssetShelf::AssetShelf(std::shared_ptr<const Container> container, Ref<Bundle> home)
    : container(std::move(container)),
      home(std::move(home))
{
    for (const AssetEntry& asset : Content().assets) {
        items[asset.name].push_back({ &asset, nullptr, {}, {} });
        for (const SpriteEntry& sprite : asset.sprites) {
            items[AddressOf(asset, sprite)].push_back({ &asset, &sprite, {}, {} });
        }
    }
}

std::vector<std::string> AssetShelf::List(AssetType type, const std::vector<std::string>& labels) const
{
    std::vector<std::string> found;
    const auto add = [&](std::string name, const std::vector<std::string>& own) {
        const auto isWanted = [&](const std::string& label) {
            return std::find(labels.begin(), labels.end(), label) != labels.end();
        };
        if (labels.empty() || std::any_of(own.begin(), own.end(), isWanted)) {
            found.push_back(std::move(name));
        }
    };
    for (const AssetEntry& asset : Content().assets) {
        if (asset.type == type || (asset.type == AssetType::Texture && type == AssetType::Sprite)) {
            add(asset.name, asset.labels);
        }
        if (type == AssetType::Sprite) {
            for (const SpriteEntry& sprite : asset.sprites) {
                add(AddressOf(asset, sprite), sprite.labels);
            }
        }
    }
    return found;
}

bool AssetShelf::Serves(const Item& item, AssetType type)
{
    if (item.sprite != nullptr) {
        return type == AssetType::Sprite || type == AssetType::Texture;
    }
    const AssetType own = item.entry->type;
    return own == type || (own == AssetType::Texture && type == AssetType::Sprite)
        || (own == AssetType::Data && type == AssetType::Text);
}

AssetShelf::Item* AssetShelf::Find(std::string_view name, AssetType type)
{
    const auto found = items.find(std::string(name));
    if (found != items.end()) {
        for (Item& item : found->second) {
            if (Serves(item, type)) {
                return &item;
            }
        }
    }
    return nullptr;
}

std::shared_ptr<FileWork> AssetShelf::Work(const std::string& file, FileWork::Kind kind)
{
    std::weak_ptr<FileWork>& known = works[EnumName(kind) + file];
    std::shared_ptr<FileWork> work = known.lock();
    if (work == nullptr) {
        const bool isBlank = kind >= FileWork::Kind::Picture && LoadHooks::ArePicturesSkipped();
        known = work = std::make_shared<FileWork>(container, file, isBlank ? FileWork::Kind::Blank : kind);
    }
    return work;
}

std::shared_ptr<FileWork> AssetShelf::Finished(const std::string& file, FileWork::Kind kind)
{
    const std::string key = EnumName(kind) + file;
    if (damaged.contains(key)) {
        return nullptr;
    }
    const std::shared_ptr<FileWork> work = Work(file, kind);
    work->Run();
    works.erase(key); // whoever takes the result leaves nothing for others
    if (work->HasFailed()) {
        damaged.insert(key);
    }
    if (!work->error.empty()) {
        Log::Error(work->error);
    }
    return work->HasFailed() ? nullptr : work;
}

Ref<Asset> AssetShelf::Get(std::string_view name, AssetType type)
{
    Item* item = Find(name, type);
    if (item == nullptr) {
        return {};
    }
    Ref<Asset> asset = Made(*item, type);
    if (!asset && item->beingMade.insert(type).second) { // what names itself must not go round in circles
        App::Guard([&] { asset = Make(*item, type); });
        item->beingMade.erase(type);
        item->made[type] = asset ? KeptAssets::NumberOf(*asset) : 0;
        Hold(asset);
    }
    return asset;
}

void AssetShelf::Hold(const Ref<Asset>& asset)
{
    if (home) {
        held.push_back(asset);
    }
}

Ref<Asset> AssetShelf::Made(const Item& item, AssetType type)
{
    const auto made = item.made.find(type);
    return made == item.made.end() ? nullptr : KeptAssets::Find(made->second);
}

Ref<Asset> AssetShelf::Make(Item& item, AssetType type)
{
    switch (type) {
    case AssetType::Sprite:
        return MakeSprite(item);
    case AssetType::Atlas:
        return MakeAtlas(item);
    case AssetType::Texture:
        return MakeTexture(item);
    default:
        return MakeFromText(item, type);
    }
}

Ref<Asset> AssetShelf::MakeSprite(Item& item)
{
    if (item.sprite == nullptr) {
        const Ref<Asset> made = Get(item.entry->name, AssetType::Texture);
        const Ref<Texture> texture = dynamic_cast<Texture*>(made.Get());
        if (!texture) {
            return {};
        }
        const Rect all { 0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) };
        return Sprite::Create(texture, all, item.entry->pivot, item.entry->pixelsPerUnit, {}, item.entry->name);
    }
    const SpriteEntry& sprite = *item.sprite;
    const Ref<Texture> page = Page(item.entry->pages[sprite.page]);
    return page
        ? Ref<Asset>(Sprite::Create(page, sprite.area, sprite.pivot, sprite.pixelsPerUnit, sprite.border, sprite.name))
        : Ref<Asset>();
}

Ref<Asset> AssetShelf::MakeAtlas(const Item& item)
{
    auto atlas = std::make_unique<Atlas>();
    atlas->SetName(item.entry->name);
    for (const SpriteEntry& sprite : item.entry->sprites) {
        const Ref<Asset> made = Get(AddressOf(*item.entry, sprite), AssetType::Sprite);
        if (!made) {
            return {};
        }
        atlas->Add(dynamic_cast<Sprite*>(made.Get()));
    }
    return KeepAsset(std::move(atlas));
}

Ref<Asset> AssetShelf::MakeTexture(const Item& item)
{
    const bool isCut = item.sprite != nullptr;
    const std::string& file = isCut ? item.entry->pages[item.sprite->page] : item.entry->file;
    const auto work = Finished(file, isCut ? FileWork::Kind::Picture : WholePicture());
    if (work == nullptr) {
        return {};
    }
    if (isCut) {
        return Texture::Create(CutOut(work->picture, item.sprite->area), item.sprite->name);
    }
    return ToTexture(*work, item.entry->name, TextureDetail::Kind::Picture);
}

Ref<Texture> AssetShelf::Page(const std::string& file)
{
    std::uint64_t& number = pages[file];
    Ref<Asset> page = KeptAssets::Find(number);
    if (!page) {
        if (const auto work = Finished(file, AtlasPage())) {
            page = ToTexture(*work, file, TextureDetail::Kind::Atlas);
            number = KeptAssets::NumberOf(*page);
            Hold(page);
        }
    }
    return dynamic_cast<Texture*>(page.Get());
}

Ref<Asset> AssetShelf::MakeFromText(const Item& item, AssetType type)
{
    const auto work = Finished(item.entry->file, KindFor(type));
    if (work == nullptr) {
        return {};
    }
    if (type == AssetType::Sound) {
        return Sound::FromFile(work->bytes, item.entry->name);
    }
    if (type == AssetType::Font) {
        return Font::FromFile(std::move(work->bytes), item.entry->name);
    }
    std::unique_ptr<Asset> asset;
    switch (type) {
    case AssetType::Text:
        asset = std::make_unique<TextAsset>(TextOf(work->bytes));
        break;
    case AssetType::Template:
        asset = std::make_unique<Template>(std::move(work->json), home);
        break;
    case AssetType::Scene:
        asset = std::make_unique<SceneData>(std::move(work->json), home);
        break;
    case AssetType::Data: {
        AssetResolver resolver(home);
        App::Guard([&] { asset = DataAsset::Read(work->json, resolver, item.entry->name); });
        break;
    }
    default:
        break;
    }
    if (asset == nullptr) {
        return {};
    }
    asset->SetName(item.entry->name);
    return KeptAssets::Find(KeptAssets::Keep(std::move(asset)));
}

void AssetShelf::DestroyAssets()
{
    held.clear();
    for (auto& [name, all] : items) {
        for (Item& item : all) {
            for (const auto& [type, number] : std::exchange(item.made, {})) {
                KeptAssets::Destroy(number);
            }
        }
    }
    for (const auto& [file, number] : std::exchange(pages, {})) {
        KeptAssets::Destroy(number);
    }
}

// What follows does the same as `Get`, as far as it goes without blocking the frame.

void AssetShelf::Prepare(std::string_view name, AssetType type, LoadProgress& progress)
{
    Item* item = Find(name, type);
    const std::pair<const void*, AssetType> mark(item, type);
    if (item == nullptr || std::find(progress.seen.begin(), progress.seen.end(), mark) != progress.seen.end()) {
        return;
    }
    progress.seen.push_back(mark);
    if (const Ref<Asset> made = Made(*item, type)) {
        progress.parts.push_back(made);
        if (const auto* templ = dynamic_cast<const Template*>(made.Get())) {
            PrepareNamed(templ->Data(), progress); // perhaps made at once, before its pictures were loaded
        } else {
            progress.isReady = IsSharp(*made) && progress.isReady;
        }
    } else if (type == AssetType::Atlas) {
        for (const std::string& page : item->entry->pages) {
            PreparePage(page, progress);
        }
    } else if (item->sprite != nullptr) {
        const std::string& page = item->entry->pages[item->sprite->page];
        if (type == AssetType::Sprite) {
            PreparePage(page, progress);
        } else {
            PrepareFile(page, FileWork::Kind::Picture, progress);
        }
    } else if (type == AssetType::Sprite) {
        Prepare(name, AssetType::Texture, progress);
    } else if (const auto work = PrepareFile(item->entry->file, KindFor(type), progress)) {
        if (type != AssetType::Texture) {
            PrepareNamed(work->json, progress);
        } else if (progress.MayMakeTexture(*work)) {
            progress.parts.push_back(Get(name, type));
        }
    }
}

void AssetShelf::PreparePage(const std::string& file, LoadProgress& progress)
{
    const auto known = pages.find(file);
    if (const Ref<Asset> made = known == pages.end() ? nullptr : KeptAssets::Find(known->second)) {
        progress.parts.push_back(made);
        progress.isReady = IsSharp(*made) && progress.isReady;
        return;
    }
    const auto work = PrepareFile(file, AtlasPage(), progress);
    if (work != nullptr && progress.MayMakeTexture(*work)) {
        progress.parts.push_back(Page(file));
    }
}

std::shared_ptr<FileWork> AssetShelf::PrepareFile(const std::string& file, FileWork::Kind kind, LoadProgress& progress)
{
    if (damaged.contains(EnumName(kind) + file)) {
        return nullptr;
    }
    const std::shared_ptr<FileWork> work = Work(file, kind);
    if (std::find(progress.works.begin(), progress.works.end(), work) == progress.works.end()) {
        progress.works.push_back(work);
        if (!work->IsDone()) {
            ThreadPool::Run([work] { work->Run(); });
        }
    }
    if (!work->IsDone()) {
        progress.isReady = false;
        return nullptr;
    }
    return work;
}

bool LoadProgress::MayMakeTexture(const FileWork& work)
{
    const bool mayMake = !work.HasFailed() && GraphicsDevice::HasTimeFor(work.PixelCount());
    isReady = isReady && (mayMake || work.HasFailed());
    return mayMake;
}

/// Every text in the data that is the name of an asset counts as a use of it.
/// Sometimes one is loaded that only shares its name with an object, which harms nobody.
void AssetShelf::PrepareNamed(const Json& data, LoadProgress& progress)
{
    if (data.IsText()) {
        const std::string name = data.ToText();
        for (const AssetType type : { AssetType::Template, AssetType::Sprite, AssetType::Atlas, AssetType::Data,
                 AssetType::Sound, AssetType::Font }) {
            if (AssetShelf* shelf = Catalogue::ShelfWith(name, type, home)) {
                shelf->Prepare(name, type, progress);
            }
        }
    }
    for (const Json& item : data.Items()) {
        PrepareNamed(item, progress);
    }
    for (const auto& [name, member] : data.Fields()) {
        PrepareNamed(member, progress);
    }
}

} // namespace engine
