// Walls: two faces, to the left and right of a clicked path, as lines or as one polygon.

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Operations/Walls.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Preferences/WallThickness.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/LastClick.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapRecord.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QTimer>

namespace {

const QString kOffAngle = u"That point is not at an allowed angle: hold Shift to reach it"_qs;

/// Two settings in one preference: its absolute value is 1 for open ends and 2 for closed ones, and it is
/// positive if auto cut is on.
struct WallEnds
{
    bool closed = std::abs(TGUserDefaults::ParLineCaps()) == 2;
    bool autoCut = TGUserDefaults::ParLineCaps() > 0;

    void Store() const { TGUserDefaults::SetParLineCaps((closed ? 2 : 1) * (autoCut ? 1 : -1)); }
};

std::unique_ptr<FormPane> WallOptions(const QString& table, Form::Arrangement arrangement)
{
    auto pane = std::make_unique<FormPane>(table, arrangement);
    const auto offset = [&](const FormName& name, double WallThickness::*side) {
        constexpr int kLetters = 8; // leaves room for the prompt that tells how to end a wall
        pane->length(
                name, [=](TGDB& db) { return WallThickness::Of(db).*side; },
                [=](TGDB& db, double length) {
                    WallThickness thickness = WallThickness::Of(db);
                    thickness.*side = length;
                    thickness.Type(db);
                })
            .Width(kLetters);
    };
    offset({"mLeftOffset", "Left:"}, &WallThickness::left);
    offset({"mRightOffset", "Right:"}, &WallThickness::right);
    pane->segments("mLines", {{"Lines", true}, {"Polygon", false}}, PREFERRED(ParLineOption));

    const auto makesLines = &TGUserDefaults::ParLineOption;
    pane->check(
            {"mClosedEnds", "Closed ends"}, [] { return WallEnds().closed; },
            [](bool on) { WallEnds{.closed = on}.Store(); })
        .EnabledWhen(makesLines);
    pane->check(
            {"mAutoCut", "Auto cut"}, [] { return WallEnds().autoCut; },
            [](bool on) { WallEnds{.autoCut = on}.Store(); })
        .Tip(u"Opens the line that a wall starts on"_qs)
        .EnabledWhen(makesLines);
    pane->check({"mAddCenterPoints", "Center points"}, PREFERRED(ParallelPlaceCenterPts))
        .Tip(u"Adds a point at each corner that you click"_qs)
        .EnabledWhen(makesLines);
    return pane;
}

TGObject ToolPolygon(const TGPolygonRef& points)
{
    TGObject polygon(TGObjectType::poly);
    polygon.SetPolygonRef(points);
    ApplyToolAttributesToObject(polygon);
    return polygon;
}

class TGParallelLineToolDelegate_ : public TGBuiltInToolDelegate
{
public:
    TGParallelLineToolDelegate_()
    {
        mRestTimer.setSingleShot(true);
        mRestTimer.callOnTimeout([] {
            if (ToolRemark().isEmpty())
                SayInStrip(kOffAngle);
        });
    }

    /// Makes the first point attract the pointer, so that the path can be closed exactly.
    void firstPointEntered() override
    {
        gEndOfPath = point(0);
        const auto isWhereGuidesCross = [this] {
            return GuideLinesNear(db(), SquareAround(point(0), kCoincidence)).size() > 1;
        };
        mStartWasMoved = db()->LastSnap().providedType == TGSnapType::grid ||
                         !(HasCornerAt(db(), point(0)) || isWhereGuidesCross());
    }

    bool isDone() override
    {
        return isClosed() || (placed() >= 3 && point(placed() - 1) == point(placed() - 2));
    }

    void toolEndEditing() override { mRestTimer.stop(); }

    bool givesPointsBack() override { return true; }
    bool hasFinishedWork() override { return placed() >= 2; }

    /// Most walls are perpendicular to each other, so Shift frees the angle.
    bool shouldConstrainTrackingPoint() override { return !TGDB::ConstrainRequested(); }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        sayWhereItLeads(phase == TGDrawingPhase::tracking);
        if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
            return {};
        const TGPolygonRef centre = centrePath(phase);
        const WallThickness thickness = WallThickness::Of(*db());
        const TGPolygonRef left = ParallelPoly(centre, thickness.left);
        const TGPolygonRef right = ParallelPoly(centre, -thickness.right);
        if (phase == TGDrawingPhase::tracking)
            return outlines({centre, left, right});
        if (centre.size() < 2)
            return {};
        if (TGUserDefaults::ParLineOption())
            return wallOfLines(left, right);
        TGObject wall = ToolPolygon({});
        AddStdPolyWalls(right, left, wall);
        return listOf({wall});
    }

    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        return std::make_shared<TGParallelLineEditHandler>(EditBarText(u"Line, Parallel (Walls)"_qs), db(),
                                                           this);
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return WallOptions(u"TGParallelLineToolOptionsController"_qs, Form::Strip);
    }
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override
    {
        return WallOptions(u"TGParallelLineToolPopoverController"_qs, Form::Rows);
    }

private:
    /// Explains the result of the next click if it isn't obvious. While moving, the pointer passes many
    /// corners, so their remark waits until it rests.
    void sayWhereItLeads(bool isTracking)
    {
        const QString seam = u"The polygon will have a seam here. To avoid it, choose Lines"_qs;
        const bool hasSeam = isTracking && closesWithSeam();
        const bool isOffAngle = isTracking && !hasSeam && tool()->trackPt() != point(placed() - 1) &&
                                tool()->missesSnappedPoint() && !db()->EditHandler()->IsEditLocked();
        if (hasSeam)
            SayInStrip(seam);
        else if (ToolRemark() == seam || (ToolRemark() == kOffAngle && !isOffAngle))
            SayInStrip({});
        constexpr std::chrono::milliseconds kRest(200);
        isOffAngle ? mRestTimer.start(kRest) : mRestTimer.stop();
    }

    /// A single outline has a seam where it begins, which is visible if the path is closed there.
    bool closesWithSeam() const
    {
        return !TGUserDefaults::ParLineOption() && placed() >= 3 && SamePoint(tool()->trackPt(), point(0));
    }

    bool isClosed() const { return placed() >= 2 && SamePoint(point(0), point(placed() - 1)); }

    TGPolygonRef centrePath(TGDrawingPhase phase) const
    {
        std::vector<TGPoint> points = tool()->pts();
        if (isClosed())
            points.back() = points.front();
        else if (phase == TGDrawingPhase::tracking || !tool()->restsOnLastClick())
            points.push_back(tool()->trackPt());
        points.erase(std::unique(points.begin(), points.end()), points.end());
        return TGPolygonRef(points);
    }

    /// Without a fill, which would cover the room inside the path, and always with a pen, even if the wall
    /// has none.
    TGObjectList outlines(std::initializer_list<TGPolygonRef> paths) const
    {
        TGObjectList list;
        for (const TGPolygonRef& path : paths) {
            TGObject outline = ToolPolygon(path);
            outline.SetFillPattern(kNonePat());
            if (outline.PenPattern() == kNonePat())
                outline.SetPenPattern(kBlackPat());
            list.Append(db(), outline);
        }
        return list;
    }

    /// Picks at this point itself, not at the last snapped point, which is the end of the wall. Guide lines
    /// are never cut.
    bool pickLineAt(const TGPoint& place, TGObjectSpec& line) const
    {
        const StPickAtPoint atPoint;
        TGObjectSpec found;
        if (!PickObjMask(db(), short(TGObjectType::line), place, found) ||
            found->ObjectType() != TGObjectType::line)
            return false;
        line = found;
        return true;
    }

    /// Returns the line that a wall opens where it starts: on its way, the nearest one to a place just ahead
    /// of the start. So it leaves a thin wall through the face in front, even if both are within reach.
    TGObjectSpec faceAt(const TGPoint& start, const TGPoint& direction) const
    {
        constexpr double kAhead = 2, kReach = 4; // pixels
        const TGPoint pixel = direction / db()->Zoom(), ahead = start + pixel * kAhead;
        const TGLine way(ahead - pixel * kReach, ahead + pixel * kReach);
        TGObjectSpec face;
        double nearest = INFINITY;
        TGObjectIterator lines(db(), false, &TGObject::VisibleObjectTest, RequestedLayers);
        lines.Within(way.Bounds());
        while (lines.Prev()) {
            const TGObject& line = *lines.Object();
            TGPoint crossing;
            if (line.ObjectType() != TGObjectType::line || line.Dashed() || !ToolMayChange(line) ||
                !line.Line().SegmentsIntersect(way, crossing))
                continue;
            const double distance = LineLength(crossing, ahead);
            if (distance < nearest) {
                nearest = distance;
                face = lines.Spec();
            }
        }
        return face;
    }

    /// Opens the line on which the wall starts. Returns whether the wall needs no line at its start.
    bool joinStart(const TGPolygonRef& left, const TGPolygonRef& right) const
    {
        const TGPoint direction = left.GetEdge(0).Delta().Normalized();
        TGObjectSpec line;
        const bool isOnLine = pickLineAt(point(0), line);
        TGObjectSpec face = faceAt(point(0), direction);
        // The grid or a guide line may have moved the start off the line that was clicked.
        const TGPoint clicked = tool()->rawPointAtIndex(0);
        if (!isOnLine && !face && mStartWasMoved && pickLineAt(clicked, line))
            face = faceAt(clicked, direction);
        if (face)
            line = face;
        return line && ((ToolMayChange(line) && TrimTInt(db(), line, {}, right, left)) || isOnLine);
    }

    TGObjectList wallOfLines(const TGPolygonRef& left, const TGPolygonRef& right) const
    {
        const WallEnds ends;
        const bool isJoined = ends.autoCut && !isClosed() && joinStart(left, right);

        TGObjectList wall;
        const TGObject model = ToolPolygon({});
        if (model.FillPattern() && model.FillPattern() != kWhitePat())
            wall.Append(db(), AddStdWallFill(db(), left, right));
        wall.Append(db(), AddStdWallLines(db(), left, right, -1, -1, isClosed(), ends.closed && !isJoined,
                                          ends.closed));
        if (TGUserDefaults::ParallelPlaceCenterPts())
            wall.Append(db(), AddCenterLineVertexPts(db(), left, right, isClosed()));
        return wall;
    }

    bool mStartWasMoved = false;
    QTimer mRestTimer; ///< runs while the pointer is at a corner that the next click will miss
};

using TGParallelLineTool_ = TGToolWith<TGParallelLineToolDelegate_>;

constexpr quint32 kFillBetweenFaces = kFillColorControl | kFillPatternControl;

const BuiltInTool kWall(parallelLineToolID, kPenAttributes | kFillBetweenFaces, TGParallelLineTool_::tool);

} // namespace
