#include "TessagramPro/Operations/AreaPicking.h"

#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// A shape is hit all over, and also when it has no fill.
class PickFromWithin : public PickInfoRec
{
public:
    /// Shapes round the second box are only hit as usual.
    PickFromWithin(TGPtr<TGDB> db, AreaTest canFill, std::optional<TGRect> behind)
        : PickInfoRec(db), mCanFill(canFill), mBehind(behind)
    {
    }

    using PickInfoRec::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return PickInfoRec::PickOneObject(where, object) || Surrounds(*object, where);
    }

private:
    bool Surrounds(const TGObject& object, TGPoint where) const
    {
        if (object.Deleted() || !object.Bounds().Contains(where))
            return false;
        if (object.ObjectType() == TGObjectType::grp)
            return std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
                return member.VisibleObjectTest() && Surrounds(member, where);
            });
        return mCanFill(object) && !(mBehind && object.Bounds().Contains(*mBehind)) &&
               ClosedOutlineOf(object).Contains(where);
    }

    const AreaTest mCanFill;
    const std::optional<TGRect> mBehind;
};

bool IsHitOnOutline(const PickInfoRec& pick, TGPoint where)
{
    TGObject bare = *pick.TheObjS();
    bare.SetFillPattern(kNonePat());
    return pick.PickOneObject(where, &bare);
}

} // namespace

TGObjectSpec PickArea(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickInfoRec hit(db);
    if (!hit.PickAllObjDeep(where))
        return {};
    if (!canFill(*hit.TheObjS()) || IsHitOnOutline(hit, where))
        return hit.TheObjS();
    PickFromWithin front(db, canFill, hit.TheObjS()->Bounds());
    front.PickAllObjDeep(where);
    return front.TheObjS();
}

TGObjectSpec PickShapeAround(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickFromWithin pick(db, canFill, {});
    return pick.PickAllObjDeep(where) ? pick.TheObjS() : TGObjectSpec();
}

TGPolygonRef ClosedOutlineOf(const TGObject& shape)
{
    TGPolygonRef outline = BuildObjectPoly(&shape, kOutlineTolerance).Copy();
    std::vector<TGPoint>& points = outline.Points();
    if (!points.empty() && points.front() != points.back())
        points.push_back(points.front());
    return outline;
}
