// Draws an outline by hand. Its last points can be removed while drawing.

#include "Platform/Clock.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/BezCurve.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Freehand/SketchSettings.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// The tool's stored options. The ranges in Keys match the entries of the two choices in the
// dialog, which use these numbers as indexes. Step() gives 4, 6 or 8 pixels for fine, normal and
// coarse.
struct ScribbleRec : SettingsRecord<ScribbleRec>
{
    short ScribbleRes = 1; ///< 0 fine, 1 normal, 2 coarse
    bool Smooth = false;
    short BezSmooth = 0; ///< how far the curve may deviate, from 0 (exact) to 3 (very free)

    /// The distance between points, in pixels.
    double Step() const { return 4 + 2 * ScribbleRes; }
    /// The squared deviation of the curve, in pixels.
    double CurveError() const { return CurveErrorOf(BezSmooth); }

    void Keys(SettingKeys& key)
    {
        key("ScribbleRes", ScribbleRes, 0, 2);
        key("Smooth", Smooth);
        key("BezSmooth", BezSmooth, 0, 3);
    }
};
ScribbleRec gScribble;
const StoredSetting kStored("Scribble", gScribble);

/// Points within this distance count as the same place, in pixels.
constexpr double kOnePlace = 2;

// One drag of the tool. From the press on, mPoints holds at least the first point. Each pass of
// the loop shows the outline made from mPoints, then either adds a point or takes some back. An
// outline counts as closed when its last point equals the first exactly.
class FreehandDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    bool IsWithin(double pixels, TGPoint a, TGPoint b) const;
    void Step();
    void Append();
    void TakeBack();
    TGObject Contour() const;
    void Place();

    // A member, so that it lasts for the whole drag.
    const SnapSetter mNoSnaps{false, false};
    std::vector<TGPoint> mPoints;
    TGPoint mPointer;
    double mLastTime = 0; ///< when the last point was added
    // True while the option key is down. Contour then leaves out the smoothing, and a release adds
    // no last point.
    bool mErases = false;
    bool mSelectionCleared = false;
};

// Scales the difference to the zoom, so the reach on the screen is the same at each zoom. It tests
// a square, not a circle: at zoom 2, points that differ by 3 in both directions are 6 pixels apart
// in each, and are within 6.
bool FreehandDraw::IsWithin(double pixels, TGPoint a, TGPoint b) const
{
    const TGPoint apart = (a - b) * mDB->Zoom();
    return std::abs(apart.h) <= pixels && std::abs(apart.v) <= pixels;
}

bool FreehandDraw::ToolDraw(TGPoint click)
{
    TGPoint start;
    SetUpTool(mDB, UnsnappedClick(mDB, click), start, mPointer, mSelectionCleared);
    // Step reads both the front and the back of the list, so it can't start empty.
    mPoints = {start};
    mLastTime = mPressTime;
    // Runs at least once, so even a very short drag reads the pointer before the release point is
    // considered.
    do
        Step();
    while (mLoop.MouseDown());
    if (mLoop.Escaped())
        return false;
    // The point of release is always part of the shape.
    if (!mErases && !IsWithin(kOnePlace, mPoints.back(), mPointer))
        Append();
    // A click without a drag leaves just the first point, and nothing is placed.
    if (mPoints.size() > 1)
        Place();
    return !mWorking;
}

void FreehandDraw::Step()
{
    constexpr double kSecondsApart = 3.0 / 60;
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) { DrawObj(mDB, env, Contour(), kStrongFrameDraw); });
    ShowLocationPt(mDB, mPointer);
    mLoop.NewTGMouse(mPointer);
    // Escape ends the pass here, before the lists or the cursor change again.
    if (mLoop.Escaped())
        return;
    HandleUnSelect(mDB, mPoints.front(), mPointer, mPressTime, mSelectionCleared);
    // Read anew at each pass, so the user can switch between drawing and taking back during one
    // drag.
    mErases = OptionKeyIsDown();
    if (mErases)
        return TakeBack();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    const double now = Platform::Time();
    // Both conditions must hold: 0.05 seconds since the last point, and more than one step away
    // from it. A resting pointer therefore adds nothing, and a fast one leaves wider gaps.
    if (now - mLastTime >= kSecondsApart && !IsWithin(gScribble.Step(), mPoints.back(), mPointer)) {
        Append();
        mLastTime = now;
    }
}

void FreehandDraw::Append()
{
    // At least three points must be there already, so a closed outline has four or more entries,
    // as Contour requires. The stored point is the first point itself and not the nearby pointer,
    // because Contour compares the two for equality.
    const bool closes = mPoints.size() > 2 && IsWithin(kOnePlace, mPoints.front(), mPointer);
    if (closes && mPoints.back() != mPoints.front())
        PlayClosePolySnd();
    mPoints.push_back(closes ? mPoints.front() : mPointer);
}

/// Removes the last points that the pointer has gone back over, but never the first point.
void FreehandDraw::TakeBack()
{
    // The cursor announces the removal at twice its distance: at normal resolution it changes
    // within 12 pixels, while points go within 6.
    const double reach = 2 * gScribble.Step();
    const bool isNear = IsWithin(reach, mPoints.back(), mPointer);
    Platform::SetCursor(isNear ? Fernworks::nibble() : Fernworks::smallPlusCsr());
    // One pass can remove several points, and stops at the first one that is out of reach.
    while (mPoints.size() > 1 && IsWithin(gScribble.Step(), mPoints.back(), mPointer))
        mPoints.pop_back();
    // Restarts the interval, so that drawing doesn't add a point at once when the key is released.
    mLastTime = Platform::Time();
}

// Used both for the feedback and for the final object, so the user sees what will be placed. Two
// points become a line. More become a polygon, which serves as the input for the curve if Smooth
// is on.
TGObject FreehandDraw::Contour() const
{
    const std::vector<TGPoint>& points = mPoints;
    const bool isClosed = points.size() > 3 && points.front() == points.back();
    if (points.size() == 2)
        return NewToolLine(points[0], points[1]);
    TGObject polygon = NewToolObject(TGObjectType::poly);
    polygon.PolygonRef().Append(points);
    polygon.SetClosed(isClosed);
    // While points are taken back, the plain polygon shows where they are.
    if (!gScribble.Smooth || mErases || points.size() < 3)
        return polygon;

    const TGPolygonRef corners = polygon.PolygonRef();
    TGObject curve;
    StartBez(curve, points.front(), points.front());
    // The error is in squared pixels, so it is divided by the squared zoom: at zoom 2, an error of
    // 4 becomes 1 in the units of the drawing.
    FitCubicBezCurve(true, corners, 0, corners.LastIndex(), GetStartTangent(corners), GetEndTangent(corners),
                     gScribble.CurveError() / (mDB->Zoom() * mDB->Zoom()), curve);
    EndBez(curve, points.back());
    // The curve was built from an empty object, so it takes its attributes from the polygon.
    SetAttrLike(polygon, curve);
    curve.SetClosed(isClosed);
    MendOuterControls(curve);
    return curve;
}

void FreehandDraw::Place()
{
    // The key may still be down at the release. Without this, Contour would return the polygon
    // instead of the smooth curve.
    mErases = false;
    mWorking = !PlaceDrawnObject(mDB, Contour(), mSelectionCleared);
}

const ProceduralTool kFreehandTool({
    .id = fwFreehandToolID,
    .name = "Freehand, Correctable",
    .tip = "Drag to draw, and release at the start to close the shape. Hold Alt and go back along the line "
           "to remove its last points.",
    .row = ToolRow::pens,
    .place = 4,
    .image = ":/TessagramProTools/Tools/FreehandCorrectable.svg",
    .properties = kToolDrawsAreas,
    .capabilities = kControlsOfAShape,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return FreehandDraw(db).ToolDraw(click); },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .options =
        [](FWDialog& dialog) {
            ScribbleRec& set = dialog.Edit(gScribble);
            dialog.choice({"mScribbleBtn", "Points:"}, {"Fine", "Normal", "Coarse"}, set.ScribbleRes);
            dialog.check({"mSmoothBtn", "Smooth"}, set.Smooth);
            dialog.choice({"mHowSmoothBtn", "Curve:"}, {"Exact", "Close", "Free", "Very free"}, set.BezSmooth)
                .EnabledWhen([&set] { return set.Smooth; });
        },
    .help = {.purpose = "Draws an outline by hand that you can correct while drawing.",
             .steps = {"Drag to draw.", "Release at the end, or at the start to close the shape."},
             .keys = {"Hold Alt and go back along the line to remove its last points. Release Alt to "
                      "continue drawing.",
                      "For a smooth curve, turn on Smooth in the options."}},
});

} // namespace
