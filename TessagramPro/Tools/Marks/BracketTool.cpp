// Draws a bracket around the parts that a note is about.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Arcs/ThreePointDraw.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// The choice is stored as a number from 0 to 3. Changing the order would give stored settings
// another meaning, and a new shape needs a higher limit in kStored.
enum class aBracketChoice : qint32 { curly, pointed, square, round };

aBracketChoice g2DBracketSet = aBracketChoice::curly;
const StoredSetting kStored("BracketSet", g2DBracketSet, 0, 3);

/// Converts distances along the base line, and away from it, to points.
class BracketFrame
{
public:
    // The outward direction runs from the foot of the perpendicular to `side`, so the bracket
    // opens away from the side that was clicked. If `side` is on the base line, there is no such
    // direction, and callers must rule that out.
    BracketFrame(TGPoint start, TGPoint end, TGPoint side)
        : mStart(start), mAlong((end - start).Normalized()),
          mOut((side - PerpendicularPt(start, end, side)).Normalized())
    {
    }
    // With a start of (10, 10), an end of (20, 10) and a side of (13, 14), the distances 5 along
    // and 2 out give (15, 12).
    TGPoint operator()(double along, double out) const { return mStart + mAlong * along + mOut * out; }

private:
    TGPoint mStart, mAlong, mOut;
};

// The arms run at half the depth, and the tip reaches all of it. For a length of 60 and a depth of
// 20, the radius is 10, the arms go from 10 to 20 and from 40 to 50, and the tip is at 30. Each
// arm is length / 2 - depth long, so the depth must not exceed half the length; SetBracket limits
// it to a third.
TGObject CurlyBracket(const BracketFrame& at, double length, double depth)
{
    const double middle = length / 2, radius = depth / 2, handle = 0.55227 * radius;
    TGObject path;
    StartBez(path, at(0, 0), at(0, 0));
    BezSegment(path, at(0, handle), at(radius - handle, radius), at(radius, radius));
    // The control points lie on the ends of the segment, which makes it straight.
    BezSegment(path, at(radius, radius), at(middle - radius, radius), at(middle - radius, radius));
    BezSegment(path, at(middle - radius + handle, radius), at(middle, depth - handle), at(middle, depth));
    // Leaves the tip along the same line on which the last segment arrived, so the tip is sharp
    // and not rounded.
    BezSegment(path, at(middle, depth - handle), at(middle + radius - handle, radius),
               at(middle + radius, radius));
    BezSegment(path, at(middle + radius, radius), at(length - radius, radius), at(length - radius, radius));
    BezSegment(path, at(length - radius + handle, radius), at(length, handle), at(length, 0));
    EndBez(path, at(length, 0));
    return path;
}

TGObject RoundBracket(const BracketFrame& at, double length, double depth)
{
    // Both halves are level where they meet in the middle, so there is no corner, and they leave
    // the base line at right angles.
    const double middle = length / 2, handle = 0.3264 * middle;
    TGObject path;
    StartBez(path, at(0, 0), at(0, 0));
    BezSegment(path, at(0, depth), at(handle, depth), at(middle, depth));
    BezSegment(path, at(length - handle, depth), at(length, depth), at(length, 0));
    EndBez(path, at(length, 0));
    return path;
}

TGObject OfCorners(const std::vector<TGPoint>& corners)
{
    TGObject polygon(T::poly);
    polygon.SetPolygonRef(TGPolygonRef(corners));
    return polygon;
}

TGObject Bracket(aBracketChoice choice, const BracketFrame& at, double length, double depth)
{
    const double middle = length / 2;
    switch (choice) {
    case aBracketChoice::curly:
        return CurlyBracket(at, length, depth);
    case aBracketChoice::pointed:
        // The tip is a single line, drawn out and back, so the point in the middle at half the
        // depth appears twice.
        return OfCorners({at(0, 0), at(0, depth / 2), at(middle, depth / 2), at(middle, depth),
                          at(middle, depth / 2), at(length, depth / 2), at(length, 0)});
    case aBracketChoice::square:
        return OfCorners({at(0, 0), at(0, depth), at(length, depth), at(length, 0)});
    case aBracketChoice::round:
        return RoundBracket(at, length, depth);
    }
    // Reached only with a value outside the enum, and gives an empty object.
    return {};
}

class BracketDraw : public ThreePointDraw
{
public:
    explicit BracketDraw(TGPtr<TGDB> db) : ThreePointDraw(db), mEdit(db) {}

private:
    void SetOurLine() override
    {
        if (!mShift)
            mDB->Restrict(mPt1, mPt2);
    }
    void DrawOurLine(TGStrokeworks* env) const override
    {
        TGObject line = NewToolLine(mPt1, mPt2);
        DrawObj(mDB, env, line, kStrokeFrameDraw);
    }
    // Nothing to prepare, because SetBracket makes a new object and applies the attributes each
    // time.
    void InitOurObject() override {}
    void SetOurObject() override;
    void SetBracket(double width);

    void SetUpLineEdit() override
    {
        mEdit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
    }
    void ShowLineInfo() override { ShowLengthAngPts(mPressTime, mEdit, mPt1, mPt2); }
    bool EditLineInfo() override { return EditTwoPoints(mEdit, mPt1, mPt2, false, mPt2); }
    void SetUpObjectEdit() override
    {
        mEdit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Width"_qs), "Width:");
    }
    void ShowObjectInfo() override { ShowLength2Pts(mPressTime, mEdit, Foot(), mPt3); }
    bool EditObjectInfo() override;

    // Only the distance from the base line counts, not the position along it: for a base from (0,
    // 0) to (10, 0) and a third point of (3, 4), the foot is (3, 0) and the width 4.
    TGPoint Foot() const { return PerpendicularPt(mPt1, mPt2, mPt3); }
    double Width() const { return LineLength(Foot(), mPt3); }

    // Serves both stages: it is set up for length and angle first, then for the width.
    FernEdit mEdit;
};

void BracketDraw::SetOurObject()
{
    constexpr double kTooFlat = 2; // pixels
    // Cleared first, so that a bracket that is too flat leaves an empty object and not the last
    // shape. At zoom 0.5, a width of 4 is 2 pixels and still too flat, while 5 is enough.
    mObject = {};
    if (const double width = Width(); width * mDB->Zoom() > kTooFlat)
        SetBracket(width);
}

void BracketDraw::SetBracket(double width)
{
    const double length = LineLength(mPt1, mPt2);
    const bool isPlain = g2DBracketSet == aBracketChoice::square || g2DBracketSet == aBracketChoice::round;
    // Limits the depth, so that short brackets keep their shape. For a length of 60 and a width of
    // 15, a curly bracket may be up to 20 deep and keeps 15, but a square one is limited to 10.
    mObject = Bracket(g2DBracketSet, BracketFrame(mPt1, mPt2, mPt3), length,
                      std::min(width, length / (isPlain ? 6 : 3)));
    ApplyToolAttributesToObject(mObject);
    // Has to come after the tool's attributes, so that it replaces a fill pattern that they set.
    mObject.SetFillPattern(kNonePat());
}

bool BracketDraw::EditObjectInfo()
{
    const bool accepted = EditHeight(mEdit, mPt1, mPt2, mPt3);
    // A typed width skips the limit of 2 pixels, but it must be more than 0, because BracketFrame
    // needs a side. In other cases, the bracket is built again from the points by the usual rules.
    if (accepted && Width() > 0)
        SetBracket(Width()); // even if it looks flat
    else
        SetOurObject();
    return accepted;
}

// Each press makes a new BracketDraw, so points and typed values don't carry over to the next
// bracket. The shape does, because the control at the bottom changes g2DBracketSet, which
// SetBracket reads each time.
const ProceduralTool kTool({
    .id = fwBracketToolID,
    .name = "Bracket",
    .tip = "Click [one end of the bracket], [the other end], then [on the side where it points]; Shift while "
           "dragging frees the angle.",
    .row = ToolRow::notes,
    .place = 1,
    .icon = DrawBracketTlIcon,
    .capabilities = kControlsOfAPen,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return BracketDraw(db).ToolDraw(click); },
    .style = &gNormalLineToolNum,
    .dock = [] { return std::vector{ToolDock::Segments(kBracketShape, g2DBracketSet)}; },
    .help = {.purpose = "Draws a bracket beside the part that a note is about.",
             .steps = {"Drag from one end of the bracket to the other.",
                       "Click on the side where it points."},
             .keys = {"Choose one of four shapes at the bottom of the window.", "Shift frees the angle.",
                      "Press Tab to type the length and the angle, then the width."}},
});

} // namespace
