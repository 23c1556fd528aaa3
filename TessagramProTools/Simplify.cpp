// Removes points from the selected polygons. Each use of the command removes more.

#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Tools/Freehand/SimplifyCommand.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/MenuCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Whether simplifying would remove any points.
bool CanSimplify(const TGObject* object)
{
    if (!SelectedUnlockedNonRefObjs(object) || object->ObjectType() != TGObjectType::poly)
        return false;
    TGObject copy = object->Copy();
    SimplifySquigglePoly(1, copy);
    return copy.PolygonRef().size() != object->PolygonRef().size();
}

const MenuCommand kSimplify({
    .place = 8,
    .title = "Simplify",
    .run = HandleSimplify,
    .isOfUse =
        [](TGPtr<TGDB> db) { return TGObjectIterator(db, false, CanSimplify, RequestedLayers).Next(); },
    .isOffered = &gOptionalCmds.Simplify,
});

} // namespace
