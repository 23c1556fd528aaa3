/*
 * Follows objects that meet end to end, starting from one object, and selects or highlights what
 * it finds. Chain does the whole search in its constructor: it collects the candidates, files
 * their ends in an index, and then walks away from each end of the start object until no candidate
 * is left there. SelectAdjoining and AddAdjoiningSpec only use the finished list of links.
 */
#include "Tessagramdb/Selection/SelectAdjoining.h"

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <vector>

// Set anew for each step of the walk and read by the test within that step. It keeps the last area
// when the search is over.
TGRect gPtRect;

void GetObjEndPts(const TGObject& object, TGPoint& first, TGPoint& second)
{
    switch (object.ObjectType()) {
    case TGObjectType::line:
        object.GetLinePts(first, second);
        break;
    case TGObjectType::arc:
        object.GetArcPoints(first, second);
        break;
    case TGObjectType::poly:
    case TGObjectType::smooth:
    case TGObjectType::bez: {
        // The outermost points of a Bezier are the handles of its end nodes.
        const TGPolygonRef points = object.PolygonRef();
        // With a last index of 9, a Bezier yields points 1 and 8, the other kinds points 0 and 9.
        const int end = object.ObjectType() == TGObjectType::bez ? 1 : 0;
        first = points.GetPoint(end);
        second = points.GetPoint(points.LastIndex() - end);
        break;
    }
    default:
        break;
    }
}

namespace {

constexpr long kCrosshairCursor = 5;

/// The objects that are connected to one object: first those at its first end, then those at its second end.
class Chain
{
public:
    Chain(TGPtr<TGDB> db, const TGObject& start) : mTolerance(TGUserDefaults::SelectAdjoinTol())
    {
        TGObjectIterator objects(db, false, &TGObject::HasEndPointsTest, RequestedLayers);
        while (objects.Prev()) {
            // The start object is left out, as the walk would otherwise find it at its own ends.
            if (!objects.Object()->Hidden() && objects.Object() != &start)
                Add(objects.Spec());
        }
        TGPoint first, second;
        GetObjEndPts(start, first, second);
        // The loop works on a copy of each end, which AddObjectAt moves along the chain. The
        // second walk finds only what the first has left: in a closed ring without branches, the
        // first one already takes every other object.
        for (TGPoint end : {first, second})
            while (AddObjectAt(end)) {
            }
    }

    const std::vector<TGObjectSpec>& Links() const { return mLinks; }

private:
    struct Candidate
    {
        TGObjectSpec object;
        TGPoint first, second;
    };

    void Add(const TGObjectSpec& object)
    {
        Candidate candidate{object, {}, {}};
        GetObjEndPts(object, candidate.first, candidate.second);
        // Both ends are filed under the number that the candidate is about to get, so this must
        // happen before push_back. The third candidate is filed twice under 2.
        for (const TGPoint& end : {candidate.first, candidate.second})
            mEnds.Add(end, mCandidates.size());
        mCandidates.push_back(candidate);
    }

    /// Adds the next object of the chain at `end`, and moves `end` to the object's other end.
    bool AddObjectAt(TGPoint& end)
    {
        gPtRect = TGRect(end, mTolerance, mTolerance);
        // The index proposes candidates near the end, and the test decides. One end within the
        // area is enough, whichever it is.
        const auto next = mEnds.First({end}, [this](std::size_t number) {
            const auto& [object, first, second] = mCandidates[number];
            return object->CanAdjoinTest() && (gPtRect.Contains(first) || gPtRect.Contains(second));
        });
        if (!next)
            return false;
        const auto& [object, first, second] = mCandidates[*next];
        mLinks.push_back(object);
        // The object must leave the index at both ends. Otherwise the next step, which starts at
        // its other end, would find the same object again and the walk would never finish.
        mEnds.Remove(first, *next);
        mEnds.Remove(second, *next);
        // With a tolerance of 2 and the walk at (0, 0), a line from (1, 0) to (50, 0) moves it to
        // (50, 0). If both ends lie in the area, it goes on from the second.
        end = gPtRect.Contains(first) ? second : first;
        return true;
    }

    double mTolerance;
    std::vector<Candidate> mCandidates; ///< from front to back
    EndPointIndex mEnds{mTolerance};
    std::vector<TGObjectSpec> mLinks;
};

void Notify(const QString& message)
{
    BMU::SoftNotify(LocalizedText(message, QStringLiteral("TGSelectAdjoiningOptionsWindow")));
}

} // namespace

void SelectAdjoining(TGPtr<TGDB> db)
{
    if (!db)
        return;
    TGObjectSpec start;
    // The order of these tests matters: `start` refers to an object only after FirstSelectedObj
    // has succeeded.
    if (db->CalcSelectNum() != 1 || !db->FirstSelectedObj(start) || !start->HasEndPointsTest())
        return Notify(QStringLiteral("Select adjoining operates on at least one selected item."));

    const Chain chain(db, start);
    for (const TGObjectSpec& link : chain.Links())
        link->Select();
    SetIDCursor(kCrosshairCursor);
    ShowNewSelection(db);
    if (chain.Links().empty())
        Notify(QStringLiteral("Select adjoining found no adjoining items."));
}

void AddAdjoiningSpec(TGPtr<TGDB> db, TGStrokeworks* env, TGObjectSpec object)
{
    if (!db || !object->HasEndPointsTest())
        return;
    const Chain chain(db, object);
    for (const TGObjectSpec& link : chain.Links())
        DrawHilightItem(env, link);
}

void DrawHilightItem(TGStrokeworks* env, TGObjectSpec object)
{
    // The highlight colors and the wider line go to a copy, so the object in the drawing is not
    // changed. A group is drawn with its own attributes.
    TGObject copy = object->Copy();
    const TGRect bounds = copy.Bounds();
    if (copy.ObjectType() != TGObjectType::grp) {
        copy.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::HiliteColor())));
        copy.SetPenAlpha(1);
        copy.SetLineWidth(copy.PenSize() + 1);
    }
    DrawItem(env, &copy, &bounds);
}
