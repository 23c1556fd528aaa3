#include "TessagramProTools/Lines/SetLength.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

TGPoint aOffsetSetRec::EndFrom(TGPtr<TGDB> db, TGPoint anchor) const
{
    return RadialPt(anchor, Ang, ScaleToLocal(db, OneWay ? Lgth : Lgth / 2));
}

std::vector<ToolDock::Row> SetLengthDock(aOffsetSetRec& set)
{
    return {ToolDock::Segments(kOneOrTwoWay, TrueFirst(set.OneWay))};
}

void AddSetLengthRows(FWDialog& dialog, aOffsetSetRec& set)
{
    dialog.GlobalLength({"mLengthText", "Length:"}, set.Lgth, LengthSign::aboveZero);
    dialog.Angle({"mAngleText", "Angle:"}, set.Ang);
    dialog.Segments("Direction:", OneOrTwoWayBtn, TrueFirst(set.OneWay));
}

void ShowSetLength(TGPtr<TGDB> db, TGStrokeworks* env, const aOffsetSetRec& set)
{
    ShowTipsLengthAngle(db, env->Context(), nullptr, set.Lgth, set.Ang, db->UnsnappedPt());
}
