#include "LinePlugIn.h"

#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

double gSize = 10;
const StoredSetting kSize("DotSize", gSize, 1);

TGObject DotAt(TGPoint centre)
{
    TGObject dot(TGObjectType::oval);
    ApplyToolAttributesToObject(dot);
    dot.SetUnRtRect(TGRect(centre, gSize / 2, gSize / 2));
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
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            SetObject(db, DotAt(click));
            return true;
        },
    .options = [](FWDialog& dialog) { dialog.GlobalLength("Size:", dialog.Edit(gSize), LengthSign::aboveZero); },
    .help = {.purpose = "Sets a dot of a fixed size.", .steps = {"Click where the dot goes."}},
});

} // namespace
