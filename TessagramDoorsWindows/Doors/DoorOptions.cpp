/*
 * Builds the controls for the door settings, as a short strip and as a fuller popover that share a
 * base class. The rows are bound directly to the fields of gDoorSet, and choices from menus, reset
 * buttons and size strips are stored through Act. Whatever depends on the drawing's units or the
 * door type is brought up to date on refresh: the base class handles the units and the leaf
 * buttons, and the popover adds its sample and its standard sizes.
 */
#include "TessagramDoorsWindows/Doors/DoorOptions.h"

#include "BMUtilities/FourCharCode.h"
#include "TessagramDoorsWindows/Doors/DoorButtons.h"
#include "TessagramDoorsWindows/Doors/DoorSettings.h"
#include "TessagramDoorsWindows/Doors/DoorView.h"
#include "TessagramDoorsWindows/HelpWindows.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"

#include <QMenu>
#include <QToolButton>

namespace {

/// Returns the lowest and the highest number of leaves for this type of door.
std::pair<short, short> LeafRange(aDoorType type)
{
    // Must be tested before the comparison below, which relies on the order of the enum: types up
    // to kPocketDoor can be pairs, later ones have one leaf.
    if (type == kSlidingDoor)
        return {2, 3};
    return {1, type <= kPocketDoor ? 2 : 1};
}

/// The setting keeps its number, even while the chosen type can't have that many.
SegmentBinding Leaves()
{
    // Segments count from 0 and leaves from 1. With 3 leaves stored, a hinged door shows segment
    // 1, for two leaves; back on sliding, the 3 appears again. Only a click changes the stored
    // number.
    return {[] {
                const auto [least, most] = LeafRange(gDoorSet.DoorType);
                return short(std::clamp(gDoorSet.NbrDoors, least, most) - 1);
            },
            [](short segment) { gDoorSet.NbrDoors = short(segment + 1); }};
}

} // namespace

// Tool Settings and popover

FormRow& TGDoorToolOptionsControllerBase::TypeRow(const QString& label)
{
    return Segments({"mDoorTypeButton", label}, DoorTypeBtn(), gDoorSet.DoorType);
}

FormRow& TGDoorToolOptionsControllerBase::LeavesRow(const QString& label)
{
    return Segments({"mNbrDoorsButton", label}, NumberDoorsBtn(), Leaves());
}

FormRow& TGDoorToolOptionsControllerBase::WidthRow()
{
    return SizeRow({"mDoorWidthBtn", "Width:"}, u"Opening"_qs, gDoorSet.DoorWide,
                   [this] { return TheWidths(); });
}

FormRow& TGDoorToolOptionsControllerBase::AngleRow(const QString& label)
{
    return Segments({"mDoorAngleBtns", label}, AngleBtn(), gDoorSet.DoorAngle).VisibleWhen([] {
        return gDoorSet.AngleRelevant();
    });
}

FormRow& TGDoorToolOptionsControllerBase::SizeRow(const FWName& name, const QString& tip, double& size,
                                                  std::function<BaseFavoriteWidths()> favorites)
{
    // Asks for the sizes when the menu is filled, so they follow the drawing's units at that time.
    // The reference to size is used later still, so it must refer to something that outlives the
    // controls, such as a field of gDoorSet.
    const auto fill = [this, &size, favorites](QMenu& menu) {
        const BaseFavoriteWidths sizes = favorites();
        // The chosen length is copied into each action, because the list is gone by the time an
        // item is picked.
        for (long index = 0; index < sizes.Count(); ++index)
            menu.addAction(sizes.Label(index), this, [this, &size, chosen = sizes.GetSetup(index).TheOffset] {
                Act([&] { size = chosen; });
            });
    };
    return PackedLine({name.outlet + u"Line"_qs, name.label}, [&] {
        LengthRow({qUtf8Printable(name.outlet), {}}, tip, size, LengthSign::aboveZero);
        PullDown(name.outlet + u"Menu"_qs, {}, fill).Tip(u"Standard sizes"_qs);
    });
}

bool TGDoorToolOptionsControllerBase::IsMetric() const
{
    return IsMetricUnits(GetUnitsSafe(db()));
}

FavoriteDoorWidths TGDoorToolOptionsControllerBase::TheWidths() const
{
    FavoriteDoorWidths widths;
    widths.SetUpOurDoors(IsMetric());
    return widths;
}

FavoriteDoorThicks TGDoorToolOptionsControllerBase::TheThicks() const
{
    FavoriteDoorThicks thicks;
    thicks.SetUpOurDoorThicks(IsMetric());
    return thicks;
}

void TGDoorToolOptionsControllerBase::DidRefresh()
{
    // Records the current drawing's units in the settings on each refresh.
    gDoorSet.UseMetric = IsMetric();
    UpdateNbrDoorsBtns();
}

void TGDoorToolOptionsControllerBase::UpdateNbrDoorsBtns()
{
    const auto [least, most] = LeafRange(gDoorSet.DoorType);
    short leaves = 1;
    // Relies on the buttons being found in the order of their leaf numbers, the first standing for
    // one leaf. The row must already exist under this name, so each controller has to call
    // LeavesRow before its first refresh. For a sliding door, the first button is disabled and the
    // next two are enabled.
    for (auto* const segment : findChild<QWidget*>("mNbrDoorsButton")->findChildren<QAbstractButton*>()) {
        segment->setEnabled(leaves >= least && leaves <= most);
        ++leaves;
    }
}

// Tool Settings

TGDoorToolOptionsController::TGDoorToolOptionsController() : TGDoorToolOptionsControllerBase(Strip)
{
    // The labels are left empty in the strip; the popover builds the same rows with labels.
    TypeRow({});
    LeavesRow({});
    WidthRow();
    AngleRow({});
    TrimRow(gDoorSet.TrimWall);
}

// The popover

TGDoorToolXOptionsController::TGDoorToolXOptionsController(bool showRemember)
    : TGDoorToolOptionsControllerBase(Rows), mSampleBox(new DoorView),
      mWidths(NewStrip(u"mWidths"_qs, u"Standard widths"_qs, gDoorSet.DoorWide)),
      mThicks(NewStrip(u"mThicks"_qs, u"Standard thicknesses"_qs, gDoorSet.DoorThick))
{
    LeafRows();
    FrameRows();
    PackedLine({"fromWall", "From Wall:"}, [&] {
        LengthRow({"mFromWallText", {}}, u"Minimum Distance"_qs, gDoorSet.FromWall);
        ResetButton("mResetFromWall1Btn", gDoorSet.FromWall, 37, 2);
        ResetButton("mResetFromWall2Btn", gDoorSet.FromWall, 87, 4);
        ResetButton("mResetFromWall3Btn", gDoorSet.FromWall, 137, 12);
    });
    PackedLine("switches", [&] {
        TrimRow(gDoorSet.TrimWall);
        // Fades only leaves and swings, so without a door there is nothing for it to change.
        check({"mExistingBtn", "Existing"}, gDoorSet.Existing)
            .Tip(u"Draw the door faintly, to mark it as existing"_qs)
            .VisibleWhen([] { return gDoorSet.DoorType != kNoDoor; });
    });
    KeepingRow(FourCharCode("DooD"), gDoorSet, showRemember, gRememberDoors,
               [] { DoorOptionsDialog().DoRunDoorOptionsDialog(); });
    mSampleBox->setObjectName("mSampleBox");
    SetBeside({mSampleBox, mWidths, mThicks});
}

void TGDoorToolXOptionsController::LeafRows()
{
    TypeRow(u"Type:"_qs);
    LeavesRow(u"Leaves:"_qs);
    WidthRow();
    SizeRow({"mDoorThicknessBtn", "Thickness:"}, u"Thickness"_qs, gDoorSet.DoorThick, [this] {
        return TheThicks();
    }).VisibleWhen([] { return gDoorSet.ThicknessRelevant(); });
    AngleRow(u"Drawn Open:"_qs);
    PackedLine({"lineStyle", "Lines:"}, [&] {
        Segments({"mLineStyleBtn", {}}, NormalHiddenBtn(), gDoorSet.LineStyle);
        button({"mLineStyleHelpBtn", "Help"}, [] { DoorToolHelp().RunDialog(); });
    });
}

void TGDoorToolXOptionsController::FrameRows()
{
    // Shared by Depth and Setback, which have no effect without own depth. The check box itself
    // stays enabled, or own depth could not be switched on.
    const auto hasDepth = [] { return gDoorSet.DoDepth; };
    Segments({"mJambBtns", "Frame:"}, JambBtn(), gDoorSet.Frame);
    Segments({"mStopBtns", "Stop:"}, StopBtn(), gDoorSet.HasStop).VisibleWhen([] {
        return gDoorSet.StopRelevant();
    });
    Segments({"mOpeningBtns", "Sill:"}, OpeningBtn(), gDoorSet.Detail);
    // Own depth enables the face width even with a plain jamb, since DrawDepthFrame uses it
    // whatever the chosen frame.
    PackedLine({"faceWidth", "Face Width:"}, [&] {
        LengthRow({"mWidthText", {}}, u"Face Width"_qs, gDoorSet.FrameWide, LengthSign::aboveZero);
        ResetButton("mResetFaceWidthBtn", gDoorSet.FrameWide, 37, 2);
    }).EnabledWhen([] { return gDoorSet.DoDepth || gDoorSet.Frame != kPlainJamb; });
    PackedLine({"depth", "Depth:"}, [&] {
        LengthRow({"mDepthText", {}}, u"Depth"_qs, gDoorSet.Depth, LengthSign::aboveZero)
            .EnabledWhen(hasDepth);
        check({"mDepthBtn", "Own Depth"}, gDoorSet.DoDepth)
            .Tip(u"For a frame that is not as deep as the wall"_qs);
    });
    LengthRow({"mSetbackText", "Setback:"}, u"Setback"_qs, gDoorSet.Setback).EnabledWhen(hasDepth);
}

void TGDoorToolXOptionsController::ResetButton(const char* outlet, double& length, double millimetres,
                                               double inches)
{
    auto* const reset = new QToolButton;
    // Can be reached with Tab, but a click leaves the keyboard focus where it was.
    reset->setFocusPolicy(Qt::TabFocus);
    // Picks the metric or the inch value each time it is called, so the label and the stored
    // length agree even after the drawing's units change. With 37 and 2, a metric drawing gets 37
    // mm and any other 2 inches.
    const auto standard = [=, this] {
        return IsMetric() ? Millimeters2Points(millimetres) : Inches2Points(inches);
    };
    // The values are copied, but length stays a reference, so the click writes to the setting
    // itself.
    connect(reset, &QToolButton::clicked, this, [=, this, &length] { Act([&] { length = standard(); }); });
    custom(outlet, reset, [=, this] {
        // The text is set on refresh rather than once, since it depends on the drawing's units.
        reset->setText(StandardSizeText(db(), standard()));
        reset->setToolTip(reset->text());
    });
}

FavoriteStrip* TGDoorToolXOptionsController::NewStrip(const QString& outlet, const QString& title,
                                                      double& size)
{
    // The picked size is written through the reference, so size must outlive the strip. The sound
    // follows the change.
    return new FavoriteStrip(outlet, Text(title), [this, &size](double picked) {
        Act([&] { size = picked; });
        PlayClosePolySnd();
    });
}

void TGDoorToolXOptionsController::DidRefresh()
{
    // The base class goes first. The strips are then filled again from fresh lists, as the units
    // may have changed, and given the current sizes so that the matching button is pressed.
    TGDoorToolOptionsControllerBase::DidRefresh();
    mSampleBox->setDb(db());
    mWidths->DrawButtons(TheWidths(), gDoorSet.DoorWide);
    mThicks->DrawButtons(TheThicks(), gDoorSet.DoorThick);
    // The strip is only disabled when thickness doesn't matter, while the row for it in LeafRows
    // is hidden.
    mThicks->setEnabled(gDoorSet.ThicknessRelevant());
}

// Dialogs

DoorOptionsDialog::DoorOptionsDialog() : SmartLayerDialog(u"Door Options"_qs, gDoorOptions) {}
