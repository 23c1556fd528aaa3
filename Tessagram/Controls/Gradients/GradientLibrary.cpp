#include "Tessagram/Controls/Gradients/GradientLibrary.h"

#include "Platform/NotificationCenter.h"
#include "Tessagram/Controls/Gradients/GradientFile.h"
#include "Tessagram/Controls/NameOrder.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QUrl>

#include <optional>

namespace {

Gradients gGradients;
GradientRef gCurrentGradient;
/// None before loading, so that an empty library never replaces the user's.
std::optional<GradientFile> gFile;

GradientRef BlackToWhite()
{
    TGGradientData data;
    data.SetStart({0.5, 0.5}); // in case it is made radial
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
    gGradients = gFile->Load();
}

void SaveGradients()
{
    if (gFile)
        gFile->Save(gGradients);
}

Gradients GradientList()
{
    return gGradients;
}

void AddGradient(const GradientRef& gradient)
{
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
    gCurrentGradient = gradient;
    Platform::NotificationCenter::Default().Post(TGCurrentGradientChangedNotification);
    TGUserDefaults::SetDefaultGradient(gCurrentGradient);
}

GradientRef NamelessGradient(const TGGradientData& data)
{
    return GradientRef(TGGradient(data));
}
