/*
 * Hands the showcase's component and view classes to the engine's TypeRegistry in one call. It has
 * to run before a scene that names them is loaded, and a new component needs its include and its
 * own line here.
 */
#include "showcase/ShowcaseTypes.h"

#include "engine/types/Type.h"
#include "showcase/Album.h"
#include "showcase/EffectsPage.h"
#include "showcase/GiftDialog.h"
#include "showcase/GreetingOwl.h"
#include "showcase/LanguageChoice.h"
#include "showcase/Pages.h"
#include "showcase/PictureCamera.h"
#include "showcase/SoundSettings.h"
#include "showcase/WidgetsPage.h"

namespace showcase {

void RegisterShowcaseTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<Album>();
    TypeRegistry::Register<EffectsPage>();
    TypeRegistry::Register<GiftDialog>();
    TypeRegistry::Register<GreetingOwl>();
    TypeRegistry::Register<LanguageChoice>();
    TypeRegistry::Register<Pages>();
    TypeRegistry::Register<PictureCamera>();
    TypeRegistry::Register<PostcardCell>();
    // SheetView has no header of its own; it comes with WidgetsPage.h.
    TypeRegistry::Register<SheetView>();
    TypeRegistry::Register<SoundSettings>();
    TypeRegistry::Register<WidgetsPage>();
}

} // namespace showcase
