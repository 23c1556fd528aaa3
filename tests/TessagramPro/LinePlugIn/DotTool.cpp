/*
 * Defines a tool that puts an oval of fixed size where the user clicks. kDotTool hands its texts
 * and functions to ProceduralTool. The options dialog edits gSize, kSize ties it to a stored
 * setting, and DotAt reads it for each dot, so a new size applies from the next one.
 */
#include "LinePlugIn.h"

#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

double gSize = 10;
const StoredSetting kSize("DotSize", gSize, 1);

TGObject DotAt(TGPtr<TGDB> db, TGPoint centre)
{
    // The size is a diameter, while the rectangle below is built from a centre and two radii, so
    // 10 gives 5 before scaling.
    const double radius = ScaleToLocal(db, gSize / 2); // gSize is a size in reality
    TGObject dot(TGObjectType::oval);
    ApplyToolAttributesToObject(dot);
    dot.SetUnRtRect(TGRect(centre, radius, radius));
    return dot;
}

const ProceduralTool kDotTool({
    .id = kProceduralDotID,
    .name = "Dot",
    .tip = "Click where the dot goes.",
    .row = ToolRow::points,
    .place = 1,
    .icon = DrawMarkerToolIcon,
    .capabilities = kControlsOfAShape,
    .drop = DotAt,
    .options =
        [](FWDialog& dialog) { dialog.GlobalLength("Size:", dialog.Edit(gSize), LengthSign::aboveZero); },
    .help = {.purpose = "Sets a dot of a fixed size.", .steps = {"Click where the dot goes."}},
});

} // namespace
