#include "Tessagramdb/Selection/SelectAdjoining.h"

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGSelectionInfo.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <unordered_set>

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
        // A Bezier's outermost points are the handles of its end nodes.
        const TGPolygonRef points = object.PolygonRef();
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

/// The objects that are joined to one object, from its first end on and then from its second.
class Chain
{
public:
    Chain(TGPtr<TGDB> db, const TGObject& start) : mDB(db), mMet{&start}
    {
        TGPoint first, second;
        GetObjEndPts(start, first, second);
        for (TGPoint end : {first, second})
            while (AddObjectAt(end)) {
            }
    }

    const std::vector<TGObjectSpec>& Links() const { return mLinks; }

private:
    /// The point moves on to the object's other end.
    bool AddObjectAt(TGPoint& end)
    {
        const double tolerance = TGUserDefaults::SelectAdjoinTol();
        gPtRect = TGRect(end, tolerance, tolerance);
        TGObjectIterator objects(mDB, false, &TGObject::CanAdjoinTest, RequestedLayers);
        objects.Within(gPtRect);
        while (objects.Prev()) {
            const TGObject& object = *objects.Object();
            TGPoint first, second;
            GetObjEndPts(object, first, second);
            const bool atFirst = gPtRect.Contains(first);
            if (object.Hidden() || !(atFirst || gPtRect.Contains(second)) || !mMet.insert(&object).second)
                continue;
            mLinks.push_back(objects.Spec());
            end = atFirst ? second : first;
            return true;
        }
        return false;
    }

    TGPtr<TGDB> mDB;
    std::unordered_set<const TGObject*> mMet;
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
    TGObject copy = object->Copy();
    const TGRect bounds = copy.Bounds();
    if (copy.ObjectType() != TGObjectType::grp) {
        copy.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::HiliteColor())));
        copy.SetPenAlpha(1);
        copy.SetLineWidth(copy.PenSize() + 1);
    }
    DrawItem(env, &copy, &bounds);
}
