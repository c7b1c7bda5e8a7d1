/*
 * Loads one file and turns it into bytes, JSON, a picture or a texture, according to `kind`. `Run`
 * does this once for all callers and keeps a failure as text in `error`.
 */
#include "engine/assets/FileWork.h"

#include "engine/render/TextureDetail.h"
#include "engine/types/Failure.h"

namespace engine {

void FileWork::Run()
{
    std::call_once(begun, [this] {
        try {
            Read();
        } catch (...) {
            // Caught inside `call_once`: an exception that left it would let the next caller start
            // the work again.
            error = container->Source() + ": " + DescribeFailure(std::current_exception());
        }
        isDone = true;
    });
}

void FileWork::Read()
{
    if (kind == Kind::Blank) {
        picture = { 1, 1, std::vector<std::uint8_t>(4) };
        return;
    }
    bytes = container->Read(file);
    if (kind == Kind::Json) {
        try {
            json = Json::Parse({ reinterpret_cast<const char*>(bytes.data()), bytes.size() }, file);
        } catch (const Failure& failure) {
            throw FormatFailure(file + ": " + failure.what());
        }
    } else if (kind == Kind::Picture) {
        picture = Pixels::Decode(bytes, container->Source() + ": " + file);
    } else if (kind >= Kind::Texture) {
        Pixels whole = Pixels::Decode(bytes, container->Source() + ": " + file);
        const bool isFar = kind == Kind::FarTexture && whole.Count() >= TextureDetail::LeastPixels;
        texture = DevicePixels(std::move(whole), isFar ? 1 : 0);
    }
    // The packed file is needed no more once it is decoded, so its memory is given back.
    if (kind != Kind::Bytes) {
        bytes = {};
    }
}

std::function<Pixels()> FileWork::PictureReader() const
{
    // Copies, not `this`, since the reader may outlive this object.
    return [container = container, file = file] {
        return Pixels::Decode(container->Read(file), container->Source() + ": " + file);
    };
}

} // namespace engine
