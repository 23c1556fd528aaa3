/*
 * Builds the two sets of cloud controls from shared row functions, so the strip and the popover
 * offer the same types, sizes and placement. The controls work directly on g2DCloudSetting, and
 * UsesSize decides whether those for the size are available.
 */
#include "TessagramProTools/Cloud/CloudOptions.h"

#include "BMUtilities/FourCharCode.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Tools/Clouds/CloudSettings.h"

#include <QComboBox>

namespace {

bool UsesSize()
{
    return g2DCloudSetting.UsesSize();
}

void TypeRow(ToolOptionsPane& pane)
{
    SegmentedFace types(kCloudType);
    // Cuts the list at the value of kPenCloud, so the segments must stand in the order of the
    // enum, with kPenCloud after all types that are to be offered.
    types.segments.resize(kPenCloud); // leaves out kPenCloud, which this tool doesn't offer
    pane.Segments({"mCloudTypeBtn", "Type:"}, types, g2DCloudSetting.CloudType);
}

void SizeRow(ToolOptionsPane& pane)
{
    pane.Segments({"mSizeBtn", "Size:"}, kCloudSize, g2DCloudSetting.CldSize).EnabledWhen(UsesSize);
}

void PlacementRow(ToolOptionsPane& pane)
{
    pane.radio({"mArcBezBtns", "Place as:"}, {"Arcs", "Bezier"}, g2DCloudSetting.DoBeziers);
}

} // namespace

TGCloudToolOptionsController::TGCloudToolOptionsController() : ToolOptionsPane(Strip)
{
    TypeRow(*this);
    SizeRow(*this);
    PlacementRow(*this);
}

CloudDialog::CloudDialog() : ToolOptionsPane(Rows)
{
    constexpr short kSetupsVersion = 1, kSetupsID = 5501;
    aCloudSetting& set = g2DCloudSetting;
    TypeRow(*this);
    SizeRow(*this);
    line({"size", "Scallop:"}, [&] {
        // Both functions call ChosenSize each time, so the field follows a change of size instead
        // of staying with the one chosen when the dialog was built.
        const FWNumber size([] { return g2DCloudSetting.ChosenSize(); },
                            [](double typed) { g2DCloudSetting.ChosenSize() = typed; });
        // Zero and negative lengths are refused.
        AddPaperLengthRow(*this, {"mSizeText", {}}, size, set.SizeUnit)
            .Accepts([](double typed) { return typed > 0; })
            .Tip(u"The length of a scallop on paper"_qs);
        AddSizeUnitRow(*this, {"mSizeUnitBtn", {}}, set.SizeUnit);
    }).VisibleWhen(UsesSize);
    PlacementRow(*this);
    Setups(ToolSetup<aCloudSetting>(kSetupsVersion, FourCharCode("CldD"), kSetupsID), set);
}

void CloudDialog::DidRefresh()
{
    // The box is found by its name, which must stay the same as in the row above.
    ColorizeUnitBtn(findChild<QComboBox*>("mSizeUnitBtn"));
}
