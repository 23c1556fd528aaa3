/*
 * Measures from one side of a wall to the other and places a short line across the middle of that
 * distance. ToolDraw looks for the face once, at the press. Each step then shows the current
 * state, reads the pointer and moves the first point to match. CenterLine builds both the preview
 * and the placed object, so the two agree. The tool mode and the line style are shared by the
 * drawing code, the controls and the stored settings.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/PickedShape.h"

namespace {

ToolModeRec g2DWallCLTlMode;
bool g2DWallCLSolid = false;
const StoredSetting kMode("WallCtrLnTMode", g2DWallCLTlMode, 0);
const StoredSetting kSolid("WallCtrLnSolid", g2DWallCLSolid);

/// Returns the face of a wall, even if it is part of a symbol.
std::optional<TGLine> FaceAt(TGPtr<TGDB> db, TGPoint press)
{
    // Tries a straight line first, then the nearest straight edge of a shape. If both fail, the
    // result is empty, and the measurement starts at the press without a fixed direction.
    if (TGLine face; PickInfoRec(db).PickAllLinePtsDeep(press, face.p1, face.p2))
        return face;
    return NearestStraightEdge(press, PickShapeToSnapTo(db, press));
}

/// Measures across a wall, and marks its center with a short line along the wall.
class WallCenterLineDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    Typing Step(Phase phase, FernEdit& edit);
    void SetFirstPoint();
    TGObject CenterLine() const;

    std::optional<TGLine> mFace; ///< the face of the wall under the press
    TGPoint mFirstPt;
    TGPoint mSecondPt;
    bool mShift = false;
    bool mUnselected = false;
};

bool WallCenterLineDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mFirstPt, mSecondPt, mUnselected);
    // Uses the unsnapped point, so that a snap to something nearby doesn't decide which face is
    // found.
    mFace = FaceAt(mDB, UnsnappedClick(mDB, click));
    FernEdit edit(mDB);
    edit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
    // The wall is measured at right angles to its face: a face at 300 degrees gives 390, which
    // becomes 30.
    if (mFace)
        edit.SetDirectionAtRest(Zeroto360(GetAngle(mFace->p1, mFace->p2) + 90));
    const Ending ending =
        TrackTwoPhases(click, click, mSecondPt, [&](Phase phase) { return Step(phase, edit); });
    // CenterLine takes its direction from the two points, so they must differ.
    if (!IsMeant(ending, mFirstPt, mSecondPt) || mFirstPt == mSecondPt)
        return false;
    mWorking = !PlaceDrawnObject(mDB, CenterLine(), mUnselected);
    return !mWorking;
}

WallCenterLineDraw::Typing WallCenterLineDraw::Step(Phase phase, FernEdit& edit)
{
    mLoop.Scroll();
    mBuffer.Show([&](TGStrokeworks* env) {
        // While the points look the same on the screen, only the guideline is drawn, since the
        // direction isn't clear yet.
        if (!SimilarOnScreen(mDB, mFirstPt, mSecondPt))
            DrawObj(mDB, env, CenterLine(), kStrokeDraw);
        DrawAGuideline(env, mFirstPt, mSecondPt);
    });
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowLengthAngPts(mPressTime, edit, mFirstPt, mSecondPt);
    mLoop.NewTGMouseS(mShift, mSecondPt);
    if (mLoop.Escaped())
        return Typing::none;
    // Has to follow the new pointer position at once, because the code below already uses both
    // points.
    SetFirstPoint();
    g2DWallCLTlMode.Update();
    HandleUnSelect(mDB, mFirstPt, mSecondPt, mPressTime, mUnselected);
    if (phase == Phase::buttonHeld)
        mDB->SetLastClick(mFirstPt);
    return TypeOnTab([&] { return EditTwoPoints(edit, mFirstPt, mSecondPt, false, mSecondPt); });
}

/// If the press was on a face, measures perpendicular to it.
void WallCenterLineDraw::SetFirstPoint()
{
    // The first point slides along the face as the pointer moves: for a face from (0, 0) to (10,
    // 0) and a pointer at (4, 3), it is (4, 0).
    if (mFace)
        mFirstPt = PerpendicularPt(mFace->p1, mFace->p2, mSecondPt);
    else if (g2DWallCLTlMode.Constrains(mShift))
        mDB->Restrict(mFirstPt, mSecondPt);
}

TGObject WallCenterLineDraw::CenterLine() const
{
    TGObject line(TGObjectType::line);
    g2DWallCLSolid ? GetNormalStyle(&line) : GetCenterlineStyle(&line);
    GetToolPen(&line);
    // This is the length on each side of the middle, so the line is twice as long. A solid line,
    // or a center line style without dashes, has no dash length and takes the extension of the
    // witness lines instead. The style has to be set before this.
    const double half =
        !g2DWallCLSolid && line.Dashed() ? line.Dash()->Length() : mDB->DimensionSetup().WitnessExtend();
    const TGPoint middle = CDMidPt(mFirstPt, mSecondPt);
    // The end mirrors the start through the middle. Measuring from (0, 0) to (0, 10) with a half
    // of 3 gives a middle of (0, 5) and ends at (-3, 5) and (3, 5).
    TGPoint start = RadialPt(middle, GetAngle(mFirstPt, mSecondPt) + 90, half), end = middle * 2 - start;
    if (const double angle = GetAngle(start, end); angle < 45 || angle > 180)
        std::swap(start, end);
    // Computing with angles can leave tiny differences, so a line that counts as horizontal or
    // vertical is made exactly so.
    if (IsHorizontal(start, end))
        end.v = start.v;
    else if (IsVertical(start, end))
        end.h = start.h;
    line.SetLinePts(start, end);
    return line;
}

bool DoWallCtrLine(TGPtr<TGDB> db, TGPoint click)
{
    // Shift alone, or with Command, at the press is handled as a Shift-click. To change the angle,
    // Shift has to go down after the press.
    const ModKeys keys = KeysOfPress();
    return keys == kShiftOnly || keys == kShiftCommand ? FallOutOnShiftClick()
                                                       : WallCenterLineDraw(db).ToolDraw(click);
}

const ProceduralTool kWallCenterLineTool({
    .id = TGUUID::Literal("e08cd1a3-9d7d-45be-a3f8-b14eb55a04cc"),
    .name = "Wall Center Line",
    .tip = "Drag across a wall from face to face to mark its middle with a short line. If you do not start "
           "on a face, Shift frees the angle.",
    .row = ToolRow::lines,
    .place = 7,
    .icon = DrawWallCtrLineIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .mode = &g2DWallCLTlMode,
    .press = DoWallCtrLine,
    .preview = HighlightLegUnderPointer,
    .dock =
        [] {
            // Both controls change the variables that Step and CenterLine read, so no other code
            // has to pass the choice on.
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(g2DWallCLTlMode)),
                               ToolDock::Segments(kCenterLineStyle, TrueFirst(g2DWallCLSolid))};
        },
    .help =
        {.purpose = "Marks the middle of a wall, for a dimension to start from.",
         .steps =
             {"Press on one face of the wall.",
              "Drag to the other face, or click there. The direction stays perpendicular to the first face."},
         .keys = {"If you do not start on a line, Shift frees or constrains the angle: hold it for one wall, "
                  "or tap it to keep the change.",
                  "Press Tab to type the length and the angle.",
                  "At the bottom of the window, choose a center line or a solid line."}},
});

} // namespace
