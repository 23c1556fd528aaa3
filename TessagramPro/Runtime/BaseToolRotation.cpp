// The parts of the gesture that all rotating tools share.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"

BaseTool::Ending BaseTool::TrackRay(TGPoint click, FernEdit& edit, TGPoint& apex, TGPoint& end, bool& shift)
{
    // SetUpTool clears the flag that it receives, here `shift`, so the ray starts unrestricted,
    // with both points on the snapped click.
    SetUpTool(mDB, click, apex, end, shift);
    edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs), FernAngle::direction,
                    "Start angle:");
    return TrackTwoPhases(click, apex, end, [&](Phase) {
        mLoop.Scroll();
        Platform::SetCursor(Fernworks::smallPlusCsr());
        mBuffer.Show([&](TGStrokeworks* env) { DrawAGuideline(env, apex, end); });
        ShowAngleOnly(edit, edit.DirectionOf(apex, end));
        mLoop.NewTGMouseS(shift, end);
        // Restricts the new mouse point before typing is handled, so that an edit starts from the
        // restricted direction.
        if (shift && mDB)
            mDB->Restrict(apex, end);
        return TypeOnTab([&] {
            constexpr double kAnyLength = 100;
            // While both points coincide, there is no ray to edit, so a provisional end is put 100
            // units away. Only its direction matters to the caller.
            if (end == apex)
                end = RadialPt(apex, edit.DirectionOf(apex, end), kAnyLength);
            return EditAnglePts(edit, apex, end, end);
        });
    });
}

bool BaseTool::PickCircularArc(TGPoint click, aDrawFlavor highlight, TGPoint& centre, TGObject& arc)
{
    PickInfoRec pick(mDB);
    const auto isCircularArc = [](const TGObject& object) {
        return object.ObjectType() == TGObjectType::arc && IsCircular(object);
    };
    if (!pick.PickAllObjDeep(click, isCircularArc))
        return false;
    arc = pick.TheObjS()->Copy();
    centre = arc.UnRtRect().MidPt();
    PlayPickSound();
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawObj(mDB, env, arc, highlight);
        PaintHandlesFW(env, pick.TheObjS());
    });
    // Keeps the highlight visible until the release, and for at least 6 ticks (0.1 s) after a fast
    // click.
    DelayTillMouseUp();
    // The drawing can be gone after the wait. The result is then false although `centre` and `arc`
    // are already set, so callers must test it before using them.
    return bool(mDB);
}
