#include "TessagramPro/Tools/Knife/NothingCut.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

void SayWhyNothingIsCut(TGPtr<TGDB> db, const std::vector<TGPoint>& path, bool (*cuts)(const TGObject&),
                        const QString& taken)
{
    const CaughtObjects met = CrossedObjects(db, path, AllVisNonRefObjs, VisibleLayers);
    if (met.empty())
        return SayUntilNextPress(kNothingCrossed);
    const TGObjectSpec& front = met.back();
    SayWhyNotTaken(db, front, HasMembers(*front) || cuts(*front) ? QString() : taken);
}
