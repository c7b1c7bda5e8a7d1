#include "engine/device/PhoneServices.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/device/Device.h"
#include "engine/types/EnumNames.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

#include <memory>

namespace engine {

namespace {

/// Serves programs without a window, which have no part in the desktop's clipboard.
struct OwnClipboard {
    std::string text;
};

bool UsesDesktop()
{
    return App::Current().Options().hasWindow;
}

} // namespace

void Haptics::Pulse(Haptic kind)
{
    Log::Info("Haptic pulse: " + EnumName(kind));
}

bool Permissions::IsGranted(Permission)
{
    return Device::Facts().grantsPermissions;
}

void Permissions::Request(Permission permission, Callback<void(bool)> notice)
{
    const bool isGranted = IsGranted(permission);
    Log::Info("Permission for " + EnumName(permission) + (isGranted ? ": granted" : ": denied"));
    MainThread::Post([isGranted, notice = std::move(notice)] { notice(isGranted); });
}

void StoreReview::Ask()
{
    Log::Info("The store asks for a rating");
}

void Clipboard::Set(std::string text)
{
    if (UsesDesktop()) {
        SDL_SetClipboardText(text.c_str());
    } else {
        PerRun<OwnClipboard>().text = std::move(text);
    }
}

std::string Clipboard::Get()
{
    if (!UsesDesktop()) {
        return PerRun<OwnClipboard>().text;
    }
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text == nullptr ? std::string() : text.get();
}

} // namespace engine
