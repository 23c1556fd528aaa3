/*
 * Keeps the gradient library and the current gradient in variables shared by the whole program.
 * LoadGradients() must come first, since nothing is written without a file. Additions and
 * deletions change only the list in memory; SaveGradients() finds them by comparing that list with
 * the one last saved, and applies them to what is on the disk by then. The current gradient is
 * independent of the library, and its observers are notified of each change.
 */
#include "Tessagram/Controls/Gradients/GradientLibrary.h"

#include "Platform/NotificationCenter.h"
#include "Tessagram/Controls/Gradients/GradientFile.h"
#include "Tessagram/Controls/NameOrder.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QUrl>

#include <algorithm>
#include <optional>
#include <ranges>
#include <utility>

namespace {

Gradients gGradients;
Gradients gSavedGradients; ///< as last loaded or saved by this program
GradientRef gCurrentGradient;
/// Empty until the gradients are loaded, so that an empty library never replaces the user's file.
std::optional<GradientFile> gFile;

GradientRef BlackToWhite()
{
    TGGradientData data;
    data.SetStart({0.5, 0.5}); // the origin, if the gradient becomes radial
    data.SetEnd(data.Start());
    data.Colors() = {{Platform::Colors::Black, 0}, {Platform::Colors::White, 1}};
    return NamelessGradient(data);
}

} // namespace

void LoadGradients()
{
    if (gFile)
        return;
    gFile.emplace(GetDefaultsURL(u"Gradients.plist"_qs, u"10"_qs).toLocalFile());
    gGradients = gSavedGradients = gFile->Load();
}

/// Merges the changes with those that another running instance may have saved.
void SaveGradients()
{
    // Without changes of its own, the program doesn't pick up those of another instance either.
    if (!gFile || gGradients == gSavedGradients)
        return;
    const auto missingIn = [](const Gradients& library) {
        return [&library](const GradientRef& each) { return std::ranges::count(library, each) == 0; };
    };
    // If A and B were saved last, the list is now A and C, and the disk holds A, B and D, then B
    // is deleted and C added, which leaves A, C and D.
    const Gradients own = std::exchange(gGradients, gFile->Load());
    std::ranges::for_each(gSavedGradients | std::views::filter(missingIn(own)), DeleteGradient);
    std::ranges::for_each(own | std::views::filter(missingIn(gSavedGradients)), AddGradient);
    gFile->Save(gGradients);
    gSavedGradients = gGradients;
}

void ResetGradients()
{
    // The merge treats the user's own saved gradients as deleted, since they are missing from this
    // list.
    gGradients = FactoryGradients();
    SaveGradients();
}

Gradients GradientList()
{
    return gGradients;
}

void AddGradient(const GradientRef& gradient)
{
    // An equal gradient is removed first, so adding one twice doesn't duplicate it. The stable
    // sort puts the new one after others of the same name.
    DeleteGradient(gradient);
    gGradients.push_back(gradient);
    std::ranges::stable_sort(gGradients, NameOrder(), [](const GradientRef& each) { return each->Name(); });
}

void DeleteGradient(const GradientRef& gradient)
{
    std::erase(gGradients, gradient);
}

QString GradientTitle(const GradientRef& gradient)
{
    return gradient->Name().isEmpty() ? gradient->HashKey() : gradient->Name();
}

GradientRef CurrentGradient()
{
    return gCurrentGradient ? gCurrentGradient : BlackToWhite();
}

void SetCurrentGradient(const GradientRef& gradient)
{
    // Set before the notification, so that observers who ask for CurrentGradient() get the new
    // one.
    gCurrentGradient = gradient;
    Platform::NotificationCenter::Default().Post(TGCurrentGradientChangedNotification);
    TGUserDefaults::SetDefaultGradient(gCurrentGradient);
}

GradientRef NamelessGradient(const TGGradientData& data)
{
    return GradientRef(TGGradient(data));
}
