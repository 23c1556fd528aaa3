// Extends a line or curve with an arc.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Corners/CornerPictures.h"
#include "TessagramPro/Tools/Corners/ExtendDraw.h"
#include "TessagramPro/Tools/Corners/ExtensionArcs.h"
#include "TessagramPro/Tools/Corners/RadiusFromCircle.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// 0: the radius in the settings. 1: the arc ends at the pointer.
ToolModeRec g2DExtArcTMode;
const StoredSetting kStored("ExtArcSets", g2DExtArcSetting);
FirstValues gFirst("ExtArcSets",
                   {InUnits(g2DExtArcSetting.TheRadius, 25), InUnits(g2DExtArcSetting.OnPaperRad, 25)});
const StoredSetting kStoredMode("ExtArcTMode", g2DExtArcTMode, 1);

// Gives the radius in local units of the drawing. TheRadius is a scaled length and has to be
// converted first, while OnPaperRad is used as it stands.
double FixedRadius(TGPtr<TGDB> db)
{
    const aExtArcSetting& set = g2DExtArcSetting;
    return set.ToScale ? ScaleToLocal(db, set.TheRadius) : set.OnPaperRad;
}

// Supplies the steps for one press that adds a single arc, so mArcs holds one arc or none. Each
// press constructs a new object, and the choice to join the arc as one path is therefore fixed for
// the whole drag.
class ExtensionArcDraw : public ExtendDraw
{
public:
    explicit ExtensionArcDraw(TGPtr<TGDB> db)
        : ExtendDraw(db, g2DExtArcTMode, g2DExtArcSetting.AppendAsBez), mEdit(db)
    {
    }

private:
    void FollowPointer() override;
    // FollowPointer reads both mShift and mPointer, so they have to be refreshed before it runs.
    void NextPoint() override { mLoop.NewTGMouseS(mShift, mPointer); }
    void SetUpEdit() override
    {
        mEdit.SetUpRadArcAngCLgth(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs));
    }
    void ShowValues() override
    {
        // mArcs is empty while the pointer is in line with the object, and then there is no arc to
        // read values from.
        if (!mArcs.empty())
            ShowExtensionArcInfo(mEdit, mArcs[0]);
    }
    bool EditValues() override;

    FernExtArcEdit mEdit;
    bool mShift = false;
};

void ExtensionArcDraw::FollowPointer()
{
    TGPoint centre;
    double radius = 0;
    // Only true circles are kept as targets, because SetArcToCircle takes the radius from the
    // width of the rectangle. The centre and radius filled in here aren't used further.
    if (!IsElliptic(mTarget) || !IsCircle(mTarget.UnRtRect(), centre, radius))
        mTarget = {};
    const bool isFixed = mMode.Constrains(mShift);
    TGObject arc = NewArc();
    // A target circle takes precedence over the mode: the touching point then determines the
    // radius, so neither Shift nor the fixed radius matters. Without a target, nullopt lets the
    // arc run through the pointer.
    const bool fits =
        mTarget.NotEmptyObject()
            ? SetArcToCircle(mFrom, mDB->UnsnappedPt(), mTarget.UnRtRect(), arc)
            : SetExtensionArc(mFrom, mPointer, isFixed ? std::optional(FixedRadius(mDB)) : std::nullopt, arc);
    mArcs = fits ? std::vector{arc} : std::vector<TGObject>();
}

/// Keeps the start of the arc, and the side to which it bends.
bool ExtensionArcDraw::EditValues()
{
    // A pointer in line with the object doesn't say to which side the arc bends: use the left.
    if (mArcs.empty()) {
        mArcs = {NewArc()};
        const double fixed = FixedRadius(mDB);
        SetExtensionArc(mFrom, RadialPt(mFrom.EndPt(), mFrom.Direction() + 45, fixed), fixed, mArcs[0]);
    }
    TGObject& arc = mArcs[0];
    // The dialog gets the size of the sweep without its sign. The sign stays in the arc and is put
    // back when the arc is set again below.
    double radius = arc.UnRtRect().Width() / 2, sweep = std::abs(GetArcAngle(arc));
    double length = CalcChordLength(2 * radius, sweep);
    if (!mEdit.EditRadArcAngCLgth(radius, sweep, length))
        return false;
    // A negative radius counts as its absolute value. A zero radius or sweep leaves no arc, but
    // the edit still succeeds, so the caller sees true with mArcs empty.
    radius = std::abs(radius);
    if (radius == 0 || sweep == 0) {
        mArcs.clear();
        return true;
    }
    const double start = GetStartAngle(arc);
    // Arc angles run clockwise from the top, so 90 - start is the direction from the centre to the
    // start of the arc, and adding 180 leads back from there. For a start angle of 30, the centre
    // is in direction 240 from the end. Placing it this way keeps the arc attached to the object
    // when the radius changes.
    const TGPoint centre = RadialPt(mFrom.EndPt(), 90 - start + 180, radius);
    SetArcSangArcAngRectR(start, std::copysign(sweep, GetArcAngle(arc)), {centre, radius, radius}, arc);
    return true;
}

bool DoExtensionArcTool(TGPtr<TGDB> db, TGPoint click)
{
    return OptionKeyIsDown() ? TakeRadiusFromCircle(db, g2DExtArcSetting.TheRadius,
                                                    g2DExtArcSetting.OnPaperRad, &g2DExtArcTMode)
                             : ExtensionArcDraw(db).ToolDraw(click);
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // This has to test the same key as DoExtensionArcTool and the cursor, or the feedback would
    // announce a different action from the one that a click performs.
    if (OptionKeyIsDown()) // a click copies the radius of a circle
        return;
    ShowExtendable(db, env);
    // Only the fixed radius is known before the press. FixedRadius returns a local length, so it
    // is scaled back for the tip.
    if (g2DExtArcTMode.TheMode() == 0)
        ShowTipsLength(db, env->Context(), nullptr, ScaleToGlobal(db, FixedRadius(db)), db->UnsnappedPt());
}

const ProceduralTool kTool({
    .id = fwExtensionArcToolID,
    .name = "Extension Arc",
    .tip = "Press near the end of a line or curve, and drag to extend it with an arc. Shift while dragging "
           "switches between a fixed radius and following the pointer; Alt-click uses a circle's radius.",
    .row = ToolRow::corners,
    .place = 3,
    .icon = DrawExtensionArcIcon,
    .needs = ToolNeeds::object,
    .mode = &g2DExtArcTMode,
    .press = DoExtensionArcTool,
    .preview = Preview,
    .cursor = [] { OptionKeyIsDown() ? Platform::SetCursor(Fernworks::pickleFork()) : SetExtendCursor(); },
    .dock = [] { return std::vector{ToolDock::Segments(kInteractiveFixed, ToolMode(g2DExtArcTMode))}; },
    .options =
        [](FWDialog& dialog) {
            aExtArcSetting& set = dialog.Edit(g2DExtArcSetting);
            dialog.InteractiveOrFixed(g2DExtArcTMode);
            dialog.ScaledLength("Radius:", set.ToScale, set.TheRadius, set.OnPaperRad, set.SizeUnit);
            // Takes effect at the next press, when ExtensionArcDraw passes the setting to its base
            // class.
            dialog.check({"mOnePathBtn", "Join to the object as one path"}, set.AppendAsBez);
        },
    .help = {.purpose = "Extends a line or curve with an arc, without a kink.",
             .picture = PictureExtensionArc,
             .steps = {"Press on the object, near the end to extend.",
                       "Drag to the end of the arc, or click there."},
             .keys = {"Hold T over a circle to end where the arc touches it.",
                      "Press Tab to type the radius, the angle or the length.",
                      "Alt-click a circle to use its radius."}},
});

} // namespace
