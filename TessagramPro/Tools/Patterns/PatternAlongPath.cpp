/*
 * Lays copies of a seed along a path, previews them cheaply and puts a finished pattern into the
 * drawing. A job takes its settings and seed in the constructor; its const methods hand them to
 * Repeat, which picks a routine for lines, circular arcs or polygons and returns a new group.
 * IsTooMuch and PreviewAlong first run Repeat with the seed's box, to learn the count before
 * copying a heavy seed. Place takes a group such as Along returns, finishes it as the settings
 * ask, inserts it and selects it.
 */
#include "TessagramPro/Tools/Patterns/PatternAlongPath.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/PatternFinishing.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Tools/Patterns/LinearPattern.h"
#include "TessagramPro/Tools/Patterns/PatternSeed.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/ObjectWeight.h"

using T = TGObjectType;

namespace {

/// Limits, counted in lines: what one frame of feedback can draw, and what takes about a gigabyte of memory.
constexpr double kMostShown = 5000;
constexpr double kMostPlaced = 4e6;

TGObject Repeat(const TGPtr<TGDB>& db, const aLinePatRec& set, const TGObject& seed, const TGObject& path,
                std::optional<TGPoint> start, bool mirror)
{
    // The pattern writes into this group's own list, so the group stays empty if no branch below
    // lays copies, as for an outline with fewer than two points.
    TGObject copies(T::grp);
    LinearPattern pattern(LinearPatSpec(db, set), copies.GroupList());
    pattern.SetMirrorIt(mirror);
    TGPoint centre;
    double radius = 0;
    if (path.ObjectType() == T::line) {
        pattern.HandleLine(seed, path, start ? pattern.GetLineStartLength(path, *start) : 0);
    } else if (IsElliptic(path) && IsCircle(path.UnRtRect(), centre, radius)) {
        double angle = 0;
        const double length = pattern.GetArcStartLength(path, centre, radius, start.value_or(centre), angle);
        pattern.HandleArc(seed, path, length, angle, centre, radius);
    } else {
        const TGObject outline = PenPath(JoinablePath(path));
        if (outline.ObjectType() == T::poly && outline.PolygonRef().size() > 1)
            pattern.HandlePoly(seed, outline, start ? pattern.GetPolyStartLength(db, outline, *start) : 0);
    }
    return copies;
}

} // namespace

PatternJob::PatternJob(TGPtr<TGDB> db, const aLinePatRec& settings)
    : db(db), set(settings), seed(GetSeedObj(db, settings))
{
    if (set.PatMode != PatternSeed::crossPoint)
        return;
    set.DoRibbon = false;
    if (set.SpacingMode == PatternSpacing::endToEnd)
        set.SpacingMode = PatternSpacing::fixed;
}

bool PatternJob::IsUsable() const
{
    if (set.SpacingMode == PatternSpacing::fixed)
        return (set.ToScale ? set.TheSpacing : set.OnPSpacing) > 0;
    // Without width, an end-to-end step would be 0. A ribbon passes, since GetOurSpacing gives
    // such a seed a width.
    return set.SpacingMode != PatternSpacing::endToEnd || set.DoRibbon || seed.Bounds().Width() > 0;
}

bool PatternJob::IsTooMuch(const TGObject& path, std::optional<TGPoint> start) const
{
    const double count = Repeat(db, set, BoxOf(seed), path, start, false).GroupList().size();
    // Bounded stops calculated counts at 32767, so exactly that many may mean that the path has
    // room for more. Distribution takes its count from the settings, where the number can be
    // genuine.
    const bool isCutShort =
        set.SpacingMode <= PatternSpacing::fixed && count == std::numeric_limits<short>::max();
    return isCutShort || count * ObjectWeight(seed) > kMostPlaced;
}

TGObject PatternJob::Along(const TGObject& path, std::optional<TGPoint> start, bool mirror) const
{
    return IsUsable() ? Repeat(db, set, seed, path, start, mirror) : TGObject(T::grp);
}

TGObject PatternJob::PreviewAlong(const TGObject& path, std::optional<TGPoint> start, bool mirror) const
{
    if (!IsUsable())
        return TGObject(T::grp);
    aLinePatRec rigid = set;
    rigid.DoRibbon = false;
    const TGObject boxes = Repeat(db, rigid, BoxOf(seed), path, start, mirror);
    const double count = boxes.GroupList().size();
    if (count * ObjectWeight(seed) <= kMostShown)
        return Along(path, start, mirror);
    TGObject some(T::grp);
    // 12000 copies give step 3 and leave 4000 boxes. A heavy seed with few copies gets step 1, so
    // all its boxes stay. The count can't be 0 here, as the test above has then returned.
    const auto step = (unsigned long)std::ceil(count / kMostShown);
    for (unsigned long i = 0; i < boxes.GroupList().size(); i += step)
        some.GroupList().Append(nullptr, boxes.GroupList()[i]);
    return some;
}

void PatternJob::Place(TGObject pattern, const TGObjectList& list, const TGObjectSpec& behind) const
{
    aCursorInfo progress;
    if (set.DoRibbon && set.DoHatch) {
        ObjsToHatch(pattern, progress);
    } else if (set.DoRibbon) {
        if (set.CurvedLine)
            RepairBeziers(pattern, progress);
        AttachEndToEnd(pattern, progress);
    } else if (set.OmitPts && set.PatMode != PatternSeed::crossPoint) {
        // A cross point pattern doesn't get here, since stripping its points would leave nothing.
        StripOutPts(pattern, progress);
    }

    const bool isGroup = pattern.ObjectType() == T::grp;
    std::vector<TGObject*> pieces;
    if (isGroup && (!set.PlaceGroup || pattern.GroupList().size() == 1)) {
        // The pieces point into the pattern, which must stay unchanged until InsertCopies is done.
        for (TGObject& copy : pattern.GroupList())
            pieces.push_back(&copy);
    } else if (!isGroup || !pattern.GroupList().empty()) {
        pieces.push_back(&pattern);
    }
    // Taken before the insertion, which makes the list longer. The loop below relies on the pieces
    // landing side by side from this index on.
    const auto place = behind ? (unsigned long)behind.Index() : list.size();
    TGObjectList(list).InsertCopies(db, std::vector(pieces.size(), place), pieces);
    for (size_t i = 0; i < pieces.size(); ++i)
        SelectCheckInval(db, &list[place + i]);
    db->InvalSelectionInfo();
}
