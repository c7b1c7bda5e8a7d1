#include "engine/text/Font.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ot.h>

namespace engine {

namespace {

/// Shared by all fonts; the last one closes it.
struct DrawingLibrary {
    DrawingLibrary()
    {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        library.reset(opened, FT_Done_FreeType);
    }
    std::shared_ptr<FT_LibraryRec_> library;
};

} // namespace

bool Font::Face::Open(std::vector<std::uint8_t> bytes)
{
    file = std::move(bytes);
    library = PerRun<DrawingLibrary>().library;
    const auto size = static_cast<FT_Long>(file.size());
    if (FT_New_Memory_Face(library.get(), file.data(), size, 0, &drawing) != 0) {
        drawing = nullptr;
        return false;
    }
    if (!FT_IS_SCALABLE(drawing)) {
        return false;
    }
    hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(file.data()), static_cast<unsigned int>(file.size()),
        HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* tables = hb_face_create(blob, 0);
    shaping = hb_font_create(tables);
    hb_face_destroy(tables);
    hb_blob_destroy(blob);

    unitsPerSize = drawing->units_per_EM;
    ascent = drawing->ascender / unitsPerSize;
    descent = -drawing->descender / unitsPerSize;
    const auto* metrics = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(drawing, FT_SFNT_OS2));
    if (metrics != nullptr && metrics->version != 0xFFFF && metrics->version >= 2 && metrics->sCapHeight > 0) {
        capHeight = metrics->sCapHeight / unitsPerSize;
    }
    return true;
}

Font::Face::~Face()
{
    hb_font_destroy(shaping);
    if (drawing != nullptr) {
        FT_Done_Face(drawing);
    }
}

bool Font::Face::Has(char32_t letter) const
{
    return FT_Get_Char_Index(drawing, letter) != 0;
}

Font::Font() : face(std::make_unique<Face>()) { }
Font::~Font() = default;

Ref<Font> Font::FromFile(std::vector<std::uint8_t> file, std::string name)
{
    std::unique_ptr<Font> font(new Font);
    if (!font->face->Open(std::move(file))) {
        Log::Error("'" + name + "' is no font");
        return {};
    }
    font->SetName(std::move(name));
    return KeepAsset(std::move(font));
}

} // namespace engine
