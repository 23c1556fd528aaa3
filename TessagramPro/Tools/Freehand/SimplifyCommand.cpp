/*
 * Thins out the selected, unlocked polygons and shows which points went. Each polygon is
 * simplified as a copy and compared with the original, and only those that lost points are
 * collected. The replacements are then made together, after the iteration, and the marks appear
 * only if that succeeds.
 */
#include "TessagramPro/Tools/Freehand/SimplifyCommand.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <QCoreApplication>
#include <QTimer>

namespace {

/// Returns the points that are missing in the simplified polygon.
std::vector<TGPoint> DroppedPoints(const TGPolygonRef& before, const TGPolygonRef& after)
{
    // Walks both polygons in step, which works because kept points have the same order and
    // coordinates as before. With A, B, C, D before and A, C, D after, B is the one that doesn't
    // match.
    std::vector<TGPoint> dropped;
    int kept = 0;
    for (const TGPoint& point : before.Points()) {
        if (kept < after.size() && after.GetPoint(kept) == point)
            ++kept;
        else
            dropped.push_back(point);
    }
    return dropped;
}

void ShowForAMoment(TGPtr<TGDB> db, const std::vector<TGPoint>& points)
{
    constexpr int kMoment = 700;
    // The timer's function shares ownership of the buffer, which keeps the marks alive after this
    // function returns.
    const auto marks = std::make_shared<FernBuffer>(db);
    marks->Show([&](TGStrokeworks* env) { ExplodePts({db, env}, points); });
    QTimer::singleShot(kMoment, qApp, [marks] { marks->Clear(); });
}

} // namespace

void HandleSimplify(TGPtr<TGDB> db)
{
    std::vector<Successors> simpler;
    std::vector<TGPoint> dropped;
    for (TGObjectIterator each(db, false, SelectedUnlockedObjects, RequestedLayers); each.Next();) {
        if (each.Object()->ObjectType() != TGObjectType::poly)
            continue;
        // The original must stay as it is, because it is compared with the result below.
        TGObject polygon = each.Object()->Copy();
        SimplifySquigglePoly(1, polygon);
        const std::vector<TGPoint> gone = DroppedPoints(each.Object()->PolygonRef(), polygon.PolygonRef());
        if (gone.empty())
            continue;
        dropped.insert(dropped.end(), gone.begin(), gone.end());
        simpler.push_back({each.Spec(), {polygon}});
    }
    // Starts before the replacement and lasts until the function returns.
    const TGGesture step(db);
    if (!ReplaceObjects(db, std::move(simpler), OtherSelection::stays))
        return BMU::TGSysBeep();
    PlaySnipSnd();
    ShowForAMoment(db, dropped);
}
