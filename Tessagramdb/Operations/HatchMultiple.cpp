/*
 * Merges the outlines of all selected objects into one region and adds it to the drawing as a
 * single hatched polygon. JoinedSelection() makes copies with connected chains, the copies are
 * checked for open shapes and combined, and only then is the drawing changed. So if the user
 * declines or the region is empty, the drawing stays as it was.
 */
#include "Tessagramdb/Operations/HatchMultiple.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// Returns the first member of an attach group, which is its outline, or else the object itself.
const TGObject& StripAttachGroup(const TGObject& object)
{
    const bool attached = object.ObjectType() == T::grp && object.SpecialGroupKind() == TGGroupType::attach;
    return attached ? object.GroupList()[0] : object;
}

/// The selection with joined chains of lines and arcs. Joins copies, so the drawing doesn't change.
std::vector<TGObject> JoinedSelection(const TGPtr<TGDB>& db)
{
    std::vector<TGObject> joined;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        // Each layer gets its own scratch list, so ends that meet on different layers aren't
        // joined.
        TGObjectList scratch;
        for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
            scratch.Append(db, StripAttachGroup(*selected.Object()))->Select();
        AttachObjsInList(db, scratch);
        // What is no longer selected after attaching is left out, and a new attach group is again
        // reduced to its outline.
        for (const TGObject& object : scratch)
            if (object.Selected())
                joined.push_back(StripAttachGroup(object));
    }
    return joined;
}

// A polygon whose ends lie within kChainDistance counts as closed, even without its closed flag.
// Kinds other than polygons and Béziers are never reported as open.
bool IsOpen(const TGObject& object)
{
    return object.WhatObjInSet(T::poly, T::bez) && !object.Closed() &&
           !BuildObjectPoly(&object, kOutlineTolerance).KindOfClosed(kChainDistance);
}

bool IsGroupOfShapes(const TGObject& object)
{
    return object.WhatObjInSet(T::grp, T::xtnlGrp) && !DimensionOrLeaderGrp(object);
}

} // namespace

void HatchMultiple(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch)
{
    constexpr double kSidesOfCurves = 0.005; // fine, since the area is measured too
    TGPolygonRef region;
    const std::vector<TGObject> objects = JoinedSelection(db);
    if (std::ranges::any_of(objects, IsOpen) &&
        !Confirm(LocalizedText(u"The current selection contains open objects which may hatch incorrectly."_qs,
                               u"TGHatchManager"_qs)))
        return;
    for (const TGObject& object : objects)
        CombinePolys(region, BuildObjectPoly(&object, kSidesOfCurves));
    // Said before the test for an empty region, so that it also appears if groups were all that
    // was selected.
    SayUntilNextPress(u"Groups are not included: undo, and ungroup them first"_qs,
                      std::ranges::any_of(objects, IsGroupOfShapes));
    if (region.size() == 0)
        return BMU::TGSysBeep();

    TGObject hatched(T::poly);
    hatched.SetPolygonRef(region);
    hatched.SetClosed(true);
    hatched.SetHatch(hatch);
    hatched.SetPenPattern(kNonePat());
    hatched.SetFillPattern(kNonePat());
    // The last selected object helps to choose the list for the result.
    const TGObjectSpec source = db->GetSelectionInfo()->LastObject();
    SetObject(db, ListForResult(db, db->CurrentList(), source), hatched);
    db->InvalSelection();
}
