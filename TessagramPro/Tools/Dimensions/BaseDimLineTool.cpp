/*
 * Draws a baseline dimension by dragging from the measured point, level or upright depending on
 * where the pointer is. ToolDraw prepares the drag and lets Step run until it ends; Step shows the
 * current dimensions, reads the pointer or typed values, and has SetOurObject rebuild them. The
 * points mStart and mCurrent and the list mDimensions carry the state between these methods.
 * Nothing enters the drawing before the drag has ended and IsMeant has accepted it. The tool
 * record at the end makes a new drawing object for each press.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

namespace {

/// Draws a horizontal or vertical line away from a point, with the point's coordinate at its end.
class BaseDimLineDraw : public BaseTool
{
public:
    explicit BaseDimLineDraw(TGPtr<TGDB> db) : BaseTool(db), mEdit(db) {}

    bool ToolDraw(TGPoint click) override
    {
        SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
        mEdit.SetUpTwoPtsDXDY(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
        // Fills the list before tracking starts, because Step draws first and rebuilds afterwards.
        SetOurObject();
        const Ending ending = TrackTwoPhases(click, mStart, mCurrent, [&](Phase) { return Step(); });
        if (IsMeant(ending, mStart, mCurrent)) {
            // Places what the last rebuild left in the list. Clearing mWorking makes the return
            // value true; a drag that IsMeant rejects doesn't get here.
            PlaceDimensions(mDB, mDimensions);
            mWorking = false;
        }
        return !mWorking;
    }

private:
    Typing Step()
    {
        mLoop.Scroll();
        mBuffer.Show([this](TGStrokeworks* env) {
            for (const TGObject& dimension : mDimensions)
                DrawObj(mDB, env, dimension, kStrongDraw);
        });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowTwoPtsDXDY(mPressTime, mEdit, mStart, mCurrent);
        ShowLocationPt(mDB, mCurrent);
        mLoop.NewTGMouse(mCurrent);
        // Leaves before the points and dimensions are updated, so Escape ends the step without a
        // rebuild.
        if (mLoop.Escaped())
            return Typing::none;
        HandleUnSelect(mDB, mStart, mCurrent, mPressTime, mUnselected);
        const Typing typing =
            TypeOnTab([&] { return EditTwoLinePoints(mEdit, mStart, mCurrent, false, mCurrent); });
        // Comes after the typing, which may have changed mCurrent, so that the next step draws the
        // new end.
        SetOurObject();
        return typing;
    }

    void SetOurObject()
    {
        const TGPoint way = mCurrent - mStart;
        // The longer direction wins, and a tie counts as upright. From (100, 100) to (160, 130)
        // the way is (60, 30), so the line is level and ends at (160, 100).
        const bool isLevel = std::abs(way.h) > std::abs(way.v);
        const TGPoint end = isLevel ? TGPoint(mCurrent.h, mStart.v) : TGPoint(mStart.h, mCurrent.v);
        // Cleared before the early return, so that a pointer back on the start point leaves no old
        // dimension to draw or place.
        mDimensions.clear();
        if (end == mStart)
            return;
        TGObject line(TGObjectType::dimLine);
        GetDimLineStyle(&line);
        GetToolPen(&line);
        RemoveArrows(line);
        line.SetFillPattern(kWhitePat());
        // The line starts a little away from the measured point, toward its end. With a gap of 5,
        // the line in the example above runs from (105, 100) to (160, 100).
        line.SetLinePts(RadialPt(mStart, GetAngle(mStart, end), mDB->DimensionSetup().WitShort()), end);
        if (!mSettings.DualDims) {
            mDimensions = {Dimension(line, kSingleLineRequest)};
        } else {
            // Dual values are two dimensions on the same line, one for each text. The second loses
            // its pen pattern, so that the shared line isn't drawn twice.
            mDimensions = {Dimension(line, kUpperLineRequest), Dimension(line, kLowerLineRequest)};
            AlignBaseLineTextRects(mStart, end, mDimensions[0], mDimensions[1]);
            mDimensions[1].SetPenPattern(kNonePat());
        }
        for (TGObject& dimension : mDimensions)
            dimension.SetTextJustification(kTextByUser);
    }

    TGObject Dimension(const TGObject& line, aLineRequest request) const
    {
        // Needs a name although nothing reads it: it lives until the method returns, and so during
        // the conversion. An unnamed temporary would be gone before that.
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        TGObject dimension;
        aDimInfoRec(mDB, mSettings, request).LineToDimLine(line, dimension);
        return dimension;
    }

    // A copy taken when the drag starts, so the dimensions of one drag use the same settings
    // throughout.
    const aDimLineRec mSettings = gDimLineSet;
    FernTwoPtEdit mEdit;
    std::vector<TGObject> mDimensions;
    TGPoint mStart;
    TGPoint mCurrent;
    bool mUnselected = false;
};

const ProceduralTool kBaselineTool({
    .id = TGUUID::Literal("f0af1ffb-1080-4ca2-bfea-2513dd19cb3f"),
    .name = "Dual Dimension, Baseline",
    .tip = "Measures from the drawing's zero point: drag from a point, up or down for its horizontal "
           "distance, sideways for its vertical distance. Hold X to snap to intersections.",
    .row = ToolRow::dualDimensions,
    .place = 6,
    .isOffered = &gOptionalTools.BaseDimTool,
    .image = ":/TessagramPro/Tools/DualDimensionBaseline.svg",
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return BaseDimLineDraw(db).ToolDraw(click); },
    .activate = ActivateDimensionTool,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .dock = DimensionDock,
    .dialog = EditDimensionSettings,
    .help = {.purpose = "Measures how far a point is from the drawing's zero point.",
             .steps = {"Press on the point.",
                       "Drag up or down for its horizontal distance, or sideways for its vertical distance."},
             .keys = {"Press Tab to type the length of the line.",
                      "First set the zero point: drag it from the corner of the rulers."}},
});

} // namespace
