// Marks intersections of objects with points or dots.

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"
#include "TessagramPro/Tools/Strokes/StrikeToEdge.h"
#include "TessagramProTools/Points/PointsAlongKind.h"
#include "TessagramProTools/Trim/TrimHelp.h"
#include "TessagramProTools/Trim/TrimJob.h"
#include "TessagramProTools/Trim/TrimPicks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// The values are indexes into kDiameters in DotAt, and the first and last are passed to the stored
// setting. Another size needs an entry in that table at the same position, and kSize has to name
// the new last value.
enum aDotSize : qint32 { kSmallDot, kMediumDot, kLargeDot };

ToolModeRec gInxPtsToolMode; ///< 0: points, 1: dots
aDotSize gInxPtSize = kSmallDot;
const StoredSetting kMode("InxPtsTMode", gInxPtsToolMode, 0);
const StoredSetting kSize("InxPtSize", gInxPtSize, kSmallDot, kLargeDot);

struct InxPt
{
    InxPt(TGPoint point, const TGObject& a, const TGObject& b)
        : point(point), penSize(std::max(a.PenSize(), b.PenSize()))
    {
    }

    TGPoint point;
    double penSize; ///< of the heavier of the two lines
};

// The diameter grows with the heavier line, but the radius doesn't fall below kSmallestRadius. A
// large dot on a line of width 2 gets the radius 2 * 3.5 / 2 = 3.5. A small dot on a line of width
// 0.5 would get 0.625, so it gets 1.5.
TGObject DotAt(const InxPt& crossing)
{
    constexpr double kDiameters[] = {2.5, 3, 3.5}; // in line widths
    constexpr double kSmallestRadius = 1.5;
    const double radius = std::max(kSmallestRadius, crossing.penSize * kDiameters[gInxPtSize] / 2);
    TGObject dot(T::oval);
    dot.SetLineWidth(crossing.penSize);
    FillWithPen(dot);
    dot.SetUnRtRect(TGRect(crossing.point, radius, radius));
    return dot;
}

/// The objects themselves never change, so they can be locked, or members of a group.
bool PlaceInxPts(TGPtr<TGDB> db, const std::vector<InxPt>& crossings)
{
    // Leaves before the selection and the undo state are touched, so a drag that finds nothing has
    // no side effects here.
    if (crossings.empty())
        return false;
    const bool areDots = gInxPtsToolMode.TheMode() == 1;
    db->UnselectAll();
    // Called once for the whole batch, before the first mark is stored.
    db->SetUndo();
    for (const InxPt& crossing : crossings)
        SetObject(db, areDots ? DotAt(crossing) : CrossAt(crossing.point));
    // Dots are deselected after they are stored, while crosses keep whatever selection SetObject
    // gave them.
    if (areDots)
        db->UnselectAll();
    return true;
}

// The feedback during a drag shows bare points, whatever the mode and the dot size are.
void ShowInxPts(TGStrokeworks* env, const std::vector<InxPt>& crossings)
{
    std::vector<TGPoint> points;
    for (const InxPt& crossing : crossings)
        points.push_back(crossing.point);
    ExplodePts(env, points);
}

class InxPtsStroke : public StrikeToEdge
{
public:
    using StrikeToEdge::StrikeToEdge;

private:
    // Guide lines are added in a separate step, because the drag collects visible objects other
    // than reference objects.
    TrimInfoRec Strike() const override
    {
        TrimInfoRec struck(mDB, {mStart, mEnd}, AllVisNonRefObjs);
        struck.AddGuideLines(mDB);
        return struck;
    }
    // The clicked object is the edge, and each struck object is intersected with it. The place
    // where the drag crossed an object serves as its pick, so it influences which intersection is
    // found. An object without one is skipped. Feedback and result both come from here, so they
    // agree.
    std::vector<InxPt> InxPoints() const
    {
        const TrimJob job(mDB, mEdge.TheObjS(), mEdgePt);
        std::vector<InxPt> crossings;
        for (const aTrimObjRec& struck : StruckBesideEdge())
            if (const std::optional<TGPoint> point = job.InxPoint(struck.object, struck.crossPt))
                crossings.emplace_back(*point, struck.object, mEdge.TheObjS());
        return crossings;
    }
    void DrawResult(TGStrokeworks* env) override { ShowInxPts(env, InxPoints()); }
    bool GoToEdge() override { return PlaceInxPts(mDB, InxPoints()); }
};

class IntersectionPointsDraw : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

private:
    bool TakesFirst() const override { return IsTrimEdge(mFirst); }
    // After a pause, the press is handed over to a stroke that starts at the same point, and
    // ToolDraw runs it to its end. If that succeeds, mWorking is cleared and this returns true.
    // Without a pause, mWorking keeps its value.
    bool PressBeside() override
    {
        if (PressPauses(mFirstPt))
            mWorking = !InxPtsStroke(mDB).ToolDraw(mFirstPt);
        return !mWorking;
    }

    // The second object is the edge, and the first is the one intersected with it, each with its
    // own pick. With mOption, every point that the job returns for the pair is marked, otherwise
    // at most one.
    std::vector<InxPt> InxPoints(TrimJob::Choice choice = {}) const
    {
        const TGObjectSpec object = mFirst.TheObjS(), edge = mSecond.TheObjS();
        // The pointer may still be on the first object. Comparing a long curve with itself takes seconds.
        if (mOption && object == edge)
            return {};
        TrimJob job(mDB, edge, mSecondPt);
        // The choice must be set before the job is asked for a point. By default it is empty, as
        // in DrawResult.
        job.ChooseBy(std::move(choice));
        std::vector<InxPt> crossings;
        if (mOption) {
            for (const TGPoint& point : job.AllInxPoints(object, mFirstPt))
                crossings.emplace_back(point, object, edge);
        } else if (const std::optional<TGPoint> point = job.InxPoint(object, mFirstPt)) {
            crossings.emplace_back(*point, object, edge);
        }
        return crossings;
    }
    void DrawResult(TGStrokeworks* env) override { ShowInxPts(env, InxPoints()); }
    bool Join() override
    {
        // The chooser is passed here but not in DrawResult, so the user is asked to choose when
        // the drag is finished, not while the feedback is drawn.
        if (!mCommand)
            return PlaceInxPts(mDB, InxPoints());
        return PlaceInxPts(
            mDB, InxPoints([this](const std::vector<TGPoint>& points) { return ChoosePoint(points); }));
    }
};

bool DoInxPtsTool(TGPtr<TGDB> db, TGPoint click)
{
    // The modifiers must be exactly Option. Together with another key, the press starts an
    // ordinary drag between two objects. The stroke gets the unsnapped click, the other drag the
    // click as it came.
    if (GetModKeys() == kOptionOnly)
        return InxPtsStroke(db).ToolDraw(UnsnappedClick(db, click));
    return IntersectionPointsDraw(db).ToolDraw(click);
}

const ProceduralTool kInxPtsTool({
    .id = fwIntersectionPointsToolID,
    .name = "Intersection Points",
    .tip = "Drag from one object to another to mark where they cross; release with Alt held to mark all "
           "intersections, with Ctrl held to choose one. For several objects, Alt-drag across them, or press "
           "beside them, pause, and drag.",
    .row = ToolRow::points,
    .place = 3,
    .image = ":/TessagramProTools/Tools/IntersectionPoints.svg",
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .mode = &gInxPtsToolMode,
    .press = DoInxPtsTool,
    .style = &gPointStyleToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Uses the same test as TakesFirst, so what lights up is what a press would accept.
            // With Option held, a press starts a stroke instead, and no first object is needed.
            if (!OptionKeyIsDown())
                HiliteAtPointer(db, env, IsTrimEdge);
        },
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kPointsOrDots, ToolModeStd(gInxPtsToolMode)),
                               ToolDock::Segments(kDotSize, gInxPtSize).EnabledWhen([] {
                                   return gInxPtsToolMode.TheMode() == 1;
                               })};
        },
    .options =
        [](FWDialog& dialog) {
            ToolModeRec& mode = dialog.Edit(gInxPtsToolMode);
            dialog.Segments("Mark with:", kPointsOrDots, ToolModeStd(mode));
            // The condition reads the mode that the dialog is editing, so the size follows the
            // choice made in the dialog. The dock above reads the global mode instead.
            dialog.Segments("Size:", kDotSize, dialog.Edit(gInxPtSize)).EnabledWhen([&mode] {
                return mode.TheMode() == 1;
            });
        },
    .help =
        {.purpose = "Marks where objects cross, or would cross if extended.",
         .picture = DrawInxPtsHelp,
         .steps = {"Press on the first object.",
                   "Drag to the second object, and release near the intersection to mark."},
         .keys = {"Hold Alt when you release to mark all intersections, or Ctrl to click the one to mark.",
                  "For several objects, Alt-drag across them, or press beside them, pause, and drag. Then "
                  "click the object that they all cross.",
                  "Guide lines count, too, while they are shown."}},
});

} // namespace
