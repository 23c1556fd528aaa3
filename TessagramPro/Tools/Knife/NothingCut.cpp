/*
 * Explains a cut that did nothing: it collects the objects that the path crosses and gives the
 * reason for the last of them, or says that nothing was crossed. A straight knife passes its two
 * ends as the path.
 */
#include "TessagramPro/Tools/Knife/NothingCut.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

bool HasOutline(const TGObject& object)
{
    return IsStraight(object) || IsShape(object) || object.ObjectType() == T::bits;
}

} // namespace

void SayWhyNothingIsCut(TGPtr<TGDB> db, const std::vector<TGPoint>& path, bool (*cuts)(const TGObject&),
                        const QString& taken)
{
    const CaughtObjects met = CrossedObjects(db, path, AllVisNonRefObjs, VisibleLayers);
    if (met.empty())
        return SayUntilNextPress(kNothingCrossed);
    const TGObjectSpec& front = met.back();
    // `taken` is passed on only if the kind of object is the reason. For objects with members, and
    // for kinds that `cuts` accepts, SayWhyNotTaken has to find another one.
    SayWhyNotTaken(db, front, HasMembers(*front) || cuts(*front) ? QString() : taken);
}

void SayWhyNothingIsCut(TGPtr<TGDB> db, const TGLine& line)
{
    SayWhyNothingIsCut(db, {line.p1, line.p2}, HasOutline, u"Cuts lines, shapes, curves and pictures"_qs);
}
