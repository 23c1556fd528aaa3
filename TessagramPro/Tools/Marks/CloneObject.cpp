/*
 * Keeps one copied object for the whole program and makes further copies of it. AdoptCloneObject
 * fills the shared holder, and while that is empty, the placing functions do nothing or return an
 * empty object. They build on one another: CloneObjectIn copies, remeasures and moves,
 * CloneObjectFor also prepares the drawing and applies the layer color, and StampCloneObject
 * stores the result.
 */
#include "TessagramPro/Tools/Marks/CloneObject.h"

#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

namespace {

struct Clone
{
    TGObject object; ///< for a dual dimension, a group of its two parts
    TGPoint place;
    MeasuringBase measured; ///< the scale and zero point at which its dimensions were measured
    bool isPair = false;
};

TGObject GroupOfCopies(const TGObjectSpec& behind, const TGObjectSpec& inFront)
{
    TGObject group(TGObjectType::grp);
    for (const TGObjectSpec& half : {behind, inFront})
        SelectAppendObj(half->Copy(), group.GroupList());
    return group;
}

/// Never destroyed, since the drawings release their resources first when the program ends.
std::optional<Clone>& Held()
{
    static auto& held = *new std::optional<Clone>;
    return held;
}

} // namespace

bool AdoptCloneObject(TGPtr<TGDB> db, TGPoint point)
{
    const TGPoint snapped = db->SnapOrGridPt(point);
    db->SetLastClick(snapped);
    Held().reset();
    TGObjectSpec picked;
    if (!PickOneObjS(db, point, picked))
        return false;
    PlayPickSound();
    CountTakenUp();
    const TGObjectSpec half = OtherOfPair(picked.List(), *picked);
    // The part with the lower index goes behind. If the picked part has index 7 and its partner
    // index 4, the partner becomes the first part of the group.
    Held() = {.object = !half                           ? picked->Copy()
                        : half.Index() < picked.Index() ? GroupOfCopies(half, picked)
                                                        : GroupOfCopies(picked, half),
              .place = snapped,
              .measured = MeasuringBaseOf(picked.List()),
              .isPair = bool(half)};
    return true;
}

bool CanGetCloneObject()
{
    return Held().has_value();
}

void GetCloneObject(TGPoint place, TGObject& object)
{
    if (!Held())
        return;
    CloneItem(&Held()->object, object);
    // Moves by the difference of the two positions: an object picked up at (10, 10) and placed at
    // (25, 40) moves by (15, 30).
    object.Offset(nullptr, place - Held()->place);
}

TGObject CloneObjectIn(TGPtr<TGDB> db, TGPoint place)
{
    TGObject clone;
    if (!Held())
        return clone;
    CloneItem(&Held()->object, clone);
    // Goes from the base at the pickup to that of this drawing. The new copy is changed, not the
    // held object, so the recorded base stays valid for the next copy.
    RemeasureDimensions(db, clone, Held()->measured, {db->EffectiveScale(), db->EffectiveUnits().ZeroPt()});
    clone.Offset(db, place - Held()->place);
    return clone;
}

TGObject CloneObjectFor(TGPtr<TGDB> db, TGPoint place)
{
    if (!Held())
        return {};
    const StAddSymbolsToList symbols(db);
    // Runs on the held object before CloneObjectIn copies it, so that a change made to it here is
    // also in the copy.
    TGAttributeMapper(db).AddAttr(Held()->object);
    TGObject stamped = CloneObjectIn(db, place);
    if (RGBColor color; UseLayerColor(db, db->CurrentLayerIndex(), color))
        SetObjectPenColor(color, stamped);
    return stamped;
}

void StampCloneObject(TGPtr<TGDB> db, TGPoint place)
{
    if (!Held())
        return;
    SayUntilNextPress(kLengthsHaveChanged,
                      LengthsChange(Held()->object, Held()->measured.scale, db->EffectiveScale()));
    const TGObject stamped = CloneObjectFor(db, place);
    // The group served to hold the two parts together. They are stored as separate objects, in the
    // order of the group.
    if (!Held()->isPair)
        return SetTheObject(db, stamped);
    for (const TGObject& half : stamped.GroupList())
        SetTheObject(db, half.Copy());
}
