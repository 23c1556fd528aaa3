/*
 * Builds the controls for the window settings in two layouts, a short strip and a full popover
 * with a sample, from shared row methods. The rows are bound directly to gWindSet, and their
 * conditions read it again to decide which controls are enabled, so no copy of the settings has to
 * be kept in step.
 */
#include "TessagramDoorsWindows/Windows/WindowOptions.h"

#include "BMUtilities/FourCharCode.h"
#include "TessagramDoorsWindows/Windows/WindowControls.h"
#include "TessagramDoorsWindows/Windows/WindowSettings.h"

namespace {

/// The width, panes and place of an interactive window depend on the wall.
bool IsFixed()
{
    return !gWindSet.Intrctive;
}

} // namespace

// Tool Settings and popover

void TGWindowToolOptionsControllerBase::ModeRow(const QString& label)
{
    Segments({"mInteractiveBtn", label}, InteractiveFixedBtn, TrueFirst(gWindSet.Intrctive));
}

void TGWindowToolOptionsControllerBase::SizeRows()
{
    LengthRow({"mWindowWidthText", "Width:"}, u"Opening"_qs, gWindSet.WindWide, LengthSign::aboveZero)
        .EnabledWhen(IsFixed);
    // The range is the one aWindSet::Keys uses for stored values; change both together.
    integer({"mNumberPanesText", "Panes:"}, gWindSet.NbrPanes)
        .Accepts([](double panes) { return panes >= 1 && panes <= aWindSet::kMostPanes; })
        .Live()
        .Width(3)
        .Tip(u"Panes"_qs)
        .EnabledWhen(IsFixed);
}

void TGWindowToolOptionsControllerBase::SillRow(const QString& label)
{
    Segments({"mSillBtn", label}, SillsBtn(), gWindSet.SillType);
}

// Tool Settings

TGWindowToolOptionsController::TGWindowToolOptionsController() : TGWindowToolOptionsControllerBase(Strip)
{
    // The strip has no room for row labels, so the shared rows get empty ones.
    ModeRow({});
    SizeRows();
    SillRow({});
}

// The popover

TGWindowToolXOptionsController::TGWindowToolXOptionsController(bool showRemember)
    : TGWindowToolOptionsControllerBase(Rows), mSampleBox(new WindowView)
{
    ModeRow(u"Size:"_qs);
    SizeRows();
    Segments({"mPanesBtn", "Glass:"}, NbrPanesBtn(), gWindSet.PaneType);
    FrameRows();
    SillRow(u"Sill:"_qs);
    // An overhang has no effect on a flush sill or without a sill.
    LengthRow({"mOverhangText", "Overhang:"}, u"Sill Overhang"_qs, gWindSet.Overhang).EnabledWhen([] {
        return gWindSet.SillProjects();
    });
    LengthRow({"mFromWallText", "From Wall:"}, u"Minimum Distance"_qs, gWindSet.FromWall)
        .EnabledWhen(IsFixed);
    // The row is disabled for an interactive window, but its value stays in force: WindowJob still
    // reads TrimWall.
    PackedLine("switches", [&] { TrimRow(gWindSet.TrimWall).EnabledWhen(IsFixed); });
    // With gRememberWindows off, changes last for this run, and the file keeps the earlier
    // settings.
    KeepingRow(FourCharCode("WinD"), gWindSet, showRemember, gRememberWindows,
               [] { WindowOptionsDialog().DoRunWindowOptionsDialog(); });
    mSampleBox->setObjectName("mSampleBox");
    SetBeside({mSampleBox});
}

void TGWindowToolXOptionsController::FrameRows()
{
    LengthRow({"mFaceWidthText", "Face Width:"}, u"Face Width"_qs, gWindSet.FrameWide);
    PackedLine({"depth", "Depth:"}, [&] {
        // Set Back also enables the depth, even while Own Depth is off, because a frame that is
        // set back doesn't reach through the wall by itself.
        LengthRow({"mDepthText", {}}, u"Depth"_qs, gWindSet.Depth, LengthSign::aboveZero).EnabledWhen([] {
            return gWindSet.HasOwnDepth();
        });
        check({"mDepthBtn", "Own Depth"}, gWindSet.DoDepth)
            .Tip(u"For a frame that is not as deep as the wall"_qs);
    });
    PackedLine({"setback", "Setback:"}, [&] {
        // The value is kept while Set Back is off; the frame then starts at the wall's face.
        LengthRow({"mSetbackText", {}}, u"Setback"_qs, gWindSet.Setback, LengthSign::aboveZero)
            .EnabledWhen([] { return gWindSet.DoSetback; });
        check({"mDoSetbackBtn", "Set Back"}, gWindSet.DoSetback)
            .Tip(u"For a frame that is set back from the wall's face"_qs);
    });
}

void TGWindowToolXOptionsController::DidRefresh()
{
    // Gives the sample the pane's current drawing again after a refresh.
    mSampleBox->setDb(db());
}

// Works on gWindOptions, which new openings receive as their layer.
WindowOptionsDialog::WindowOptionsDialog() : SmartLayerDialog(u"Window Options"_qs, gWindOptions) {}
