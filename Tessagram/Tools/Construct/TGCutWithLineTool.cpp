// Draws a line that cuts the objects it crosses, and is not kept.

#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "TessagramPro/Tools/Knife/NothingCut.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Operations/CutWithLine.h"

namespace {

// Called in each phase of the entry. Before the insertion it returns the line as a preview; in the
// insertion it cuts and returns an empty object.
TGObject CuttingLine(TGSimpleObjectToolDelegate& entry)
{
    TGPoint first = entry.point(0);
    TGPoint second = entry.point(1);
    TGObject line(TGObjectType::line);
    SetLineObj(entry.db(), entry.tool()->toolID(), first, second, line, entry.optionDown());
    if (entry.tool()->phase() != TGDrawingPhase::insertion)
        return line;
    // A line without length neither cuts nor causes a message. Otherwise the explanation appears
    // only if CutWithLine() reports that nothing was cut.
    if (first != second && !CutWithLine(entry.db(), line.Line()))
        SayWhyNothingIsCut(entry.db(), line.Line());
    return {};
}

const BuiltInTool kCutWithLine(cutWithLineID, kNoAttributes,
                               SimpleTool{2, CuttingLine,
                                          TypedAs<TGFromMiddle<TGLineEditHandler>>("Edit - Line")});

} // namespace
