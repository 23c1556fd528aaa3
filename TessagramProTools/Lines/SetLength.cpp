/*
 * Provides the controls and feedback for a length, an angle and a choice of one or two directions.
 * The dock and the dialog rows both change the record passed in, while EndFrom and ShowSetLength
 * only read it. Callers keep the record and pass the same one to each function.
 */
#include "TessagramProTools/Lines/SetLength.h"

#include "QuorCommon/TGAngles.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

SegmentedFace QuarterTurns()
{
    SegmentedFace face(kBlankButton);
    for (const auto& [arrow, tip] : {std::pair("→", "To the right"), std::pair("↑", "Upward"),
                                     std::pair("←", "To the left"), std::pair("↓", "Downward")}) {
        // Segments and labels are parallel lists, so both grow once per turn.
        face.segments.push_back({QString::fromUtf8(tip), {}, {}});
        face.labels.append(QString::fromUtf8(arrow));
    }
    return face;
}

} // namespace

TGPoint aOffsetSetRec::EndFrom(TGPtr<TGDB> db, TGPoint anchor) const
{
    // Halves the length before scaling it to the layer: 54 in both directions ends 27 away.
    return RadialPt(anchor, Ang, ScaleToLocal(db, OneWay ? Lgth : Lgth / 2));
}

std::vector<ToolDock::Row> SetLengthDock(aOffsetSetRec& set)
{
    return {ToolDock::Segments(kOneOrTwoWay, TrueFirst(set.OneWay))};
}

void AddSetLengthRows(FWDialog& dialog, aOffsetSetRec& set)
{
    dialog.GlobalLength({"mLengthText", "Length:"}, set.Lgth, LengthSign::aboveZero);
    // The setters hold a reference to `set`, so it must outlive the dialog. fmod keeps the angle
    // within the range that Keys accepts: 450 becomes 90, and -30 stays.
    dialog
        .Angle({"mAngleText", "Angle:"},
               {[&set] { return set.Ang; }, [&set](double angle) { set.Ang = std::fmod(angle, 360); }})
        .Step(DegToRad(5));
    dialog.line({"mTurnLine", {}}, [&] {
        // The angles must be in the order of QuarterTurns: the second segment, the upward arrow,
        // stands for 90.
        dialog.Segments({"mQuarterBtn", {}}, QuarterTurns(), Values(set.Ang, {0, 90, 180, 270}));
        dialog.button({"mFlipHorzBtn", "Mirror"}, [&set] { set.Ang = FlipAngleAboutVertAxis(set.Ang); });
    });
    dialog.Segments("Direction:", OneOrTwoWayBtn, TrueFirst(set.OneWay));
}

void ShowSetLength(TGPtr<TGDB> db, TGStrokeworks* env, const aOffsetSetRec& set)
{
    ShowTipsLengthAngle(db, env->Context(), nullptr, set.Lgth, set.Ang, db->UnsnappedPt());
}
