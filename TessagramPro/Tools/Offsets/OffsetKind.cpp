/*
 * Gives linked offset objects, which are groups of a base followed by its parallel copies, their
 * own handles, mapping and attribute changes. Besides its members, such an object stores an
 * OffstInfo for each copy, with side, distance and look. Code that changes the members has to
 * bring these infos up to date and store them, or the next rebuild from the base would undo the
 * change. InstallParallelObjectMethods enters the functions in a method table and registers it for
 * this kind of object.
 */
#include "TessagramPro/Tools/Offsets/OffsetKind.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Offsets/StretchLinked.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

/// Whether copies are on the left or right of the base. Those of a region with holes are inside or outside.
bool IsPath(const TGObject& base)
{
    const TGObject& path = JoinablePath(base);
    return path.ObjectType() == TGObjectType::line ||
           (HasPointList(path) && PathsWithoutCuts(path).size() == 1);
}

/// Returns an object of the kind whose handles the base has: in reshape mode, an arc for a rotated arc.
TGObject HandleKind(const TGObject& base)
{
    return base.Reshaping() && base.ObjectType() == TGObjectType::rtArc ? TGObject(TGObjectType::arc) : base;
}

long FindParOffsetHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGObject base = HandledPart(*object);
    return base.EmptyObject() ? FindGroupHandle(db, point, object)
                              : HandleKind(base).FindHndlProc()(db, point, &base);
}

// Chooses the part and kind as FindParOffsetHandles does, so that handles are found where they are
// painted.
void PaintParOffsetHandles(TGStrokeworks* env, const TGObject* object)
{
    if (const TGObject base = HandledPart(*object); base.NotEmptyObject())
        HandleKind(base).PaintHndlsProc()(env, &base);
    else
        PntGrpHndls(env, object);
}

/// Whether the axis is invisible, as in a duct, which shows only its edges.
bool HasUnseenAxis(const TGObjectList& members)
{
    const auto hasPen = [](const TGObject& member) { return member.PenPattern() != kNonePat(); };
    return !hasPen(members[0]) && std::ranges::any_of(members, hasPen);
}

/// Perpendicular to a horizontal or vertical line, only the distance of its copies can scale.
double GrowthOfKeptDistance(const TGRect& base, const TGPoint& growth)
{
    // For a horizontal base and a growth of (2, 3), the base gets twice as long and the distance
    // grows by 3. A base that is neither horizontal nor vertical keeps its distances, hence the 1.
    if (NearlyEqual(base.Height(), 0, kCoincidence))
        return std::abs(growth.v);
    return NearlyEqual(base.Width(), 0, kCoincidence) ? std::abs(growth.h) : 1;
}

} // namespace

void MapParOffset(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    constexpr double kAlike = 1e-6;
    TGPoint growth(1, 1);
    // Transforms a vector rather than a position, so the move drops out and only the scale in each
    // direction remains. A mirrored direction gives a negative value.
    growth.DTransform(TGMatrix3x3().Map(from, to));

    // Null unless distances are to be kept. After the members are mapped, base serves only as a
    // flag.
    const TGObject* const base = KeepsCopyDistances() ? LinkedBase(*object) : nullptr;
    const double distanceGrowth = base ? GrowthOfKeptDistance(base->Bounds(db), growth) : std::abs(growth.h);
    for (TGObject& member : object->GroupList())
        member.Map(db, from, to);
    // Signs are ignored, so mirroring alone doesn't break the link. Growths of 2 and 3 do: the
    // infos are cleared and a plain group remains.
    if (!base && !NearlyEqual(std::abs(growth.h), std::abs(growth.v), kAlike * std::abs(growth.h))) {
        object->GroupData().SetData({});
        object->SetObjectType(TGObjectType::grp);
        return;
    }
    std::vector<OffstInfo> infos = OffstInfosOf(*object);
    for (OffstInfo& info : infos) {
        info.spec.distance *= distanceGrowth;
        // Mirroring in one direction swaps left and right. Mirroring in both is a half turn, which
        // doesn't, and its product is positive.
        if (growth.h * growth.v < 0 && IsPath(BaseOf(*object)))
            info.spec.Reverse();
    }
    StoreOffstInfos(infos, *object);
    // The mapped copies may not lie at the kept distances, so they are made again from the base.
    // This needs the infos stored above.
    if (base)
        RebuildParaOffsetObj(*object);
}

bool ChangeParOffsetAttr(short code, TGObject* object, TGAttributeRec& values)
{
    const bool isKnown = (code >= kChangePenSize && code <= kChangeFillAlpha) ||
                         (code >= kChangeArrows && code <= kChangeDash);
    const TGObjectList members = object->GroupList();
    if (!isKnown || members.empty())
        return false;
    // Has to be read before the loop, which may give the axis a pen. The pattern is taken away
    // again afterward, so a hidden axis stays hidden.
    const bool axisIsUnseen = HasUnseenAxis(members);
    for (TGObject& member : members)
        ChangeAttrRec(code, &member, values);
    if (axisIsUnseen)
        members[0].SetPenPattern(kNonePat());
    std::vector<OffstInfo> infos = OffstInfosOf(*object);
    // Member 0 is the base, so info i belongs to member i + 1: with three members, infos 0 and 1
    // take the looks of members 1 and 2. The loop ends at the shorter of the two lists.
    for (std::size_t i = 0; i < infos.size() && i + 1 < members.size(); ++i)
        infos[i].look.Set(members[i + 1].Attributes());
    StoreOffstInfos(infos, *object);
    if (code == kChangeFillPattern)
        UncoverMembers(*object);
    object->SetChanged();
    return true;
}

void InstallParallelObjectMethods()
{
    // Static, because the method table keeps a pointer to it after this function returns.
    static constexpr TGOwnPoints kPoints{.leadingPart = LinkedBase, .followIt = RebuildParaOffsetObj};
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindParOffsetHandles;
    methods->PaintHndls = PaintParOffsetHandles;
    methods->ObjectAttr = ChangeParOffsetAttr;
    methods->Map = MapParOffset;
    methods->OwnPoints = &kPoints;
    methods->StretchHandler = StretchLinkedHandler;
    AddXTNLObject(XTNLObjectUUID::ParOffsetObjID, TGExternal::currentExternal(), methods);
}
