/*
 * Builds the forms with the options for pasting, placing files and placing areas. Each control
 * reads and writes a user default, so the forms keep no values of their own, and the paste window
 * and the paste tool's strip show the same settings. The two windows are opened by commands, while
 * the strips are returned to the tools that display them.
 */
#include "Tessagram/Tools/Select/PasteOptions.h"

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/CommandOptions.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// In the order of TGPointSelector.
FormChoices PlacementPoints()
{
    // The index of the choice is stored, and the placing tools convert it to a TGPointSelector.
    // Moving an entry would put the contents at the wrong point.
    return {"Top Left", "Left",      "Bottom Left", "Top",         "Center",
            "Bottom",   "Top Right", "Right",       "Bottom Right"};
}

FormChoices LayerChoices()
{
    // The second choice stands for true in the defaults that use this list.
    return {"Current Layer", "Through Layers"};
}

void AddScaleRows(Form& form)
{
    // A function and not a value, so that the two rows below can follow the check box while the
    // form is open.
    const auto pastesAtScale = [] { return TGUserDefaults::PasteSpecialPasteAtScale(); };
    form.check({"atScale", "Paste at scale"}, PREFERRED(PasteSpecialPasteAtScale));
    form.check({"scaleText", "Scale text"}, PREFERRED(PasteSpecialPasteScaleText)).EnabledWhen(pastesAtScale);
    form.check({"scaleLines", "Scale line weights"}, PREFERRED(PasteSpecialPasteScaleLine))
        .EnabledWhen(pastesAtScale);
}

struct TGPasteOptions : SharedFormWindow
{
    TGPasteOptions() : SharedFormWindow(u"TGPasteOptions"_qs, u"Paste Options"_qs)
    {
        check({"throughLayers", "Paste through layers"}, PREFERRED(PasteSpecialPasteThroughLayers));
        AddScaleRows(*this);
        AddCloseButton();
    }
};

struct TGPlaceAreaOptions : SharedFormWindow
{
    TGPlaceAreaOptions() : SharedFormWindow(u"TGPlaceAreaOptions"_qs, u"Place Area Options"_qs)
    {
        check({"placeAreaButton", "Place area"}, PREFERRED(PlaceAreaOptionsArea));
        check({"placePerimeterButton", "Place perimeter"}, PREFERRED(PlaceAreaOptionsPerimeter));
        check({"cumulativeTotalButton", "One label with the totals"}, PREFERRED(Cumulative));
        AddCloseButton();
    }
};

const Commands kCommands{
    Commands::KeepingTheEntry,
    {{cmdPasteOptions, ShowOptions<TGPasteOptions>}, {cmdPlaceAreaOptions, ShowOptions<TGPlaceAreaOptions>}},
};

} // namespace

std::unique_ptr<QWidget> TGPlaceToolOptionsController()
{
    auto strip = std::make_unique<FormPane>(u"TGPlaceToolOptionsController"_qs, Form::Strip);
    strip->choice({"placementControl", "Pointer at:"}, PlacementPoints(), PREFERRED(PlaceToolPlacementPoint));
    strip->segments("objectsControl", {"One Picture", "Objects"}, PREFERRED(PlaceToolMultipleObjects));
    // One picture is a single object and can't be spread over layers, so this choice needs
    // separate objects.
    strip->segments("layersControl", LayerChoices(), PREFERRED(PlaceToolThroughLayers)).EnabledWhen([] {
        return TGUserDefaults::PlaceToolMultipleObjects();
    });
    return strip;
}

std::unique_ptr<QWidget> TGPasteSpecialToolOptionsController()
{
    auto strip = std::make_unique<FormPane>(u"TGPasteSpecialToolOptionsController"_qs, Form::Strip);
    strip->choice({"placementControl", "Pointer at:"}, PlacementPoints(), PREFERRED(PasteSpecialPlacePoint));
    // Enabled at all times, unlike in the strip above, since this tool always pastes separate
    // objects.
    strip->segments("layersControl", LayerChoices(), PREFERRED(PasteSpecialPasteThroughLayers));
    AddScaleRows(*strip);
    return strip;
}
