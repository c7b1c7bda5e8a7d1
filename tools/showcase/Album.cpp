#include "showcase/Album.h"

#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace showcase {

using namespace engine;

void PostcardCell::Describe(Type<PostcardCell>& type)
{
    type.Base<ListCell>();
    type.Field("picture", &PostcardCell::picture);
    type.Field("title", &PostcardCell::title);
    type.Field("detail", &PostcardCell::detail);
}

void PostcardCell::Show(const Ref<Sprite>& postcard, const std::string& place, int number)
{
    picture->SetSprite(postcard);
    title->SetText(Texts::Get(place));
    detail->SetText(FormatLoaded(Texts::Get("showcase.postcard"), number));
}

void Album::Describe(Type<Album>& type)
{
    type.Base<Component>();
    type.Field("cell", &Album::cell);
    type.Field("postcards", &Album::postcards);
    type.Field("places", &Album::places);
    type.Field("count", &Album::count);
    type.Field("cellHeight", &Album::cellHeight);
}

void Album::OnStart()
{
    const Ref<RecyclingList> list = GetComponent<RecyclingList>();
    list->SetSource(this);
    list->Reload();
    Texts::LanguageChanged().Add({ &*list, &RecyclingList::ReloadInPlace });
}

Ref<ListCell> Album::CellFor(RecyclingList& list, int index)
{
    const Ref<ListCell> used = list.TakeCell(cell);
    const std::size_t kind = static_cast<std::size_t>(index) % postcards.size();
    dynamic_cast<PostcardCell&>(*used).Show(postcards[kind], places.at(kind), index + 1);
    return used;
}

} // namespace showcase
