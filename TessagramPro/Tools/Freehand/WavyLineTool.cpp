/*
 * Draws wavy lines, adds a wave along an existing line or rectangle, and converts lines to waves.
 * The modifier keys at the press choose among the three, and the cursor shows the same choice
 * beforehand. All of them, and the buttons in the dialog, get their shape from WaveLineJob, so the
 * pictures on the buttons match what is drawn. The settings are shared through g2DWaveSet, which
 * the dialog edits and which a filled rectangle also changes.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ObjectOutlines.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Freehand/WaveLineJob.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

using T = TGObjectType;

namespace {

const StoredSetting kStored("WaveSet", g2DWaveSet);
// Each size is listed for the real world and for paper with the same number, so that either choice
// of ToScale starts with a usable set.
FirstValues gFirst("WaveSet", {InUnits(g2DWaveSet.WaveLgt, 50), InUnits(g2DWaveSet.OnPWaveL, 50),
                               InUnits(g2DWaveSet.WaveAmp, 15), InUnits(g2DWaveSet.OnPWaveA, 15),
                               InUnits(g2DWaveSet.TopLength, 35), InUnits(g2DWaveSet.OnPTopL, 35),
                               InUnits(g2DWaveSet.BotLength, 10), InUnits(g2DWaveSet.OnPBotL, 10)});

// Lets LineDraw handle the line and puts the wave in its place through Result(). The wave is
// computed anew from the current line and side each time, so nothing has to be kept in step.
class WavyLineDraw : public LineDraw
{
public:
    WavyLineDraw(TGPtr<TGDB> db, const aWaveSet& settings) : LineDraw(db), mSet(settings) {}

private:
    TGObject Result() const override
    {
        TGObject wave = WaveLineJob(mDB, mSet).ConvertLineToWave(mLine, mFlip);
        MapObject(wave);
        return wave;
    }
    void PlaceOurObject() override;
    void NewLineDrawMouse1() override
    {
        // Forms that stand on the line read the Option key together with the pointer, to choose
        // the side. The wave and the zigzag look the same with either side, so they keep the
        // normal handling of a line.
        if (StandsOnLine(mSet.TheWave))
            mLoop.NewTGMouseOS(mFlip, mShift, mEndPt);
        else
            LineDraw::NewLineDrawMouse1();
    }

    // A copy, so the settings stay the same during one drag.
    const aWaveSet mSet;
    bool mFlip = false;
};

void WavyLineDraw::PlaceOurObject()
{
    // If the tool is still working after this call, nothing was stored. The beep is kept for a
    // line that is long enough at the present zoom, so a mere click stays silent.
    LineDraw::PlaceOurObject();
    if (mWorking && !EmptyObject(mLine, mDB->Zoom()))
        BMU::TGSysBeep(); // the waves have no length
}

/// Returns the line along which a wave fills the rectangle, and sets the height of the wave to fit.
TGObject LineToFill(TGPtr<TGDB> db, const TGObject& rectangle, aWaveSet& set)
{
    TGPoint centre;
    double halfWidth, halfHeight;
    CDRectCenter(rectangle.UnRtRect(), centre, halfWidth, halfHeight);
    // The wave runs along the longer side. A square counts as upright.
    const bool isLevel = halfWidth > halfHeight;
    // The shorter side becomes the full height. Both versions of the height are set, so the result
    // is the same whether ToScale is on or off.
    set.OnPWaveA = 2 * std::min(halfWidth, halfHeight);
    set.WaveAmp = ScaleToGlobal(db, set.OnPWaveA);

    // Forms that swing run through the middle, while the others start at an edge and fill the
    // rectangle from there. In a level rectangle of 200 by 40 the height is 40, and a rack's line
    // lies 20 below the centre, so its teeth reach 20 above it.
    const double aside = StandsOnLine(set.TheWave) ? set.OnPWaveA / 2 : 0;
    // An upright line runs from bottom to top, starting at the right edge for forms that stand on
    // it. The rectangle is then on the line's left, where these forms go without `flip`.
    TGPoint from = centre + (isLevel ? TGPoint(-halfWidth, aside) : TGPoint(aside, halfHeight));
    TGPoint to = centre + (isLevel ? TGPoint(halfWidth, aside) : TGPoint(aside, -halfHeight));
    // The points were computed for the unrotated rectangle, so they turn with it around its
    // centre.
    for (TGPoint* end : {&from, &to})
        RotatePtAbout(*end, -GetRotAngle(rectangle), centre);
    TGObject line = NewEdgeLike(rectangle, T::line);
    line.SetLinePts(from, to);
    return line;
}

bool AddWaveTo(TGPtr<TGDB> db, TGPoint where)
{
    TGObjectSpec picked;
    if (!PickOneObjS(db, where, picked))
        return MissedPick(db, where);
    const TGObjectList target = ListForResult(db, db->CurrentList(), picked);
    // Not read again, but it needs a name so that it lasts to the end of the function, through the
    // conversion and the storing.
    const StLayerOfList layer(db, target);
    // LineToFill() changes the height in this copy. The shared settings get it only after the wave
    // has succeeded.
    aWaveSet set = g2DWaveSet;
    TGObject line;
    if (picked->WhatObjInSet(T::rect, T::rtRect))
        line = LineToFill(db, picked, set);
    else if (picked->ObjectType() == T::line)
        line = picked;
    // A picked object that is neither a line nor a rectangle leaves `line` empty, which leads to
    // the beep below.
    TGObject wave = line.EmptyObject() ? line : WaveLineJob(db, set).ConvertLineToWave(line, false);
    if (wave.EmptyObject()) {
        BMU::TGSysBeep();
        return false;
    }
    RemoveLabels(wave); // the original object keeps them
    PlayPickSound();
    g2DWaveSet = set;
    db->UnselectAll();
    // Every refusal has returned by now, so a press that fails doesn't open an undo step.
    db->SetUndo();
    SetObjectInList(wave, db, target);
    return true;
}

TGObject WaveInPlaceOf(TGPtr<TGDB> db, const TGObject& object)
{
    // An empty result stands for an object that can't be converted.
    return object.ObjectType() == T::line ? WaveLineJob(db, g2DWaveSet).ConvertLineToWave(object, false)
                                          : TGObject();
}

bool DoWavyLineTool(TGPtr<TGDB> db, TGPoint click)
{
    // Drawing starts at the click as given, but the two cases that pick an object use the
    // unsnapped point, since snapping could move it off the object.
    switch (KeysOfPress()) {
    case kNoModKeys:
    case kCommandOnly:
        return WavyLineDraw(db, g2DWaveSet).ToolDraw(click);
    case kOptionOnly:
        return AddWaveTo(db, db->UnsnappedPt());
    case kShiftOption:
        return DoConvertObject(db, db->UnsnappedPt(),
                               [db](const TGObject& object) { return WaveInPlaceOf(db, object); });
    case kShiftOnly:
    case kShiftCommand:
        return FallOutOnShiftClick();
    default:
        return false;
    }
}

void Set2DWavyLineToolCursor()
{
    const ModKeys keys = GetModKeys();
    // These key combinations must match those in DoWavyLineTool().
    if (keys == kOptionOnly)
        Platform::SetCursor(Fernworks::pickleFork());
    else if (keys == kShiftOption)
        Platform::SetCursor(Fernworks::yinYang());
    else
        SetBasicDrawingToolCursor();
}

/// Shows each form as it will be drawn.
ButtonFace WaveFormBtns()
{
    // The index of a name is also the value of its WaveForm, so both must keep the same order, and
    // a new form needs a name here.
    constexpr const char* kNames[] = {"Wave",          "Zigzag", "Rack",    "Frieze",
                                      "Breaking wave", "Tiles",  "Scallops"};
    constexpr double kWidth = 34;
    std::vector<ButtonSegment> segments;
    for (int form = 0; form < int(std::size(kNames)); ++form) {
        // Holds the number by value, because the painter runs after the loop has ended.
        const auto paint = [form](FernQuartzEnv env, const QRectF& cell) {
            aWaveSet set;
            set.TheWave = WaveForm(form);
            // The job gets no drawing here, so it must use the sizes on paper, which need no
            // scale.
            set.ToScale = false;
            set.OnPWaveL = cell.width() / 2;
            set.OnPWaveA = cell.height() * 0.4;
            // A quarter of the wave each for top and gap leaves a quarter for each flank of the
            // tooth.
            set.OnPTopL = set.OnPBotL = set.OnPWaveL / 4;
            // Moves the line down by half the height for forms that stand on it, so that they are
            // centred. In a cell 20 high the wave is 8 high: its line is 4 below the middle and
            // its top 4 above.
            const double v = cell.center().y() + (StandsOnLine(set.TheWave) ? set.OnPWaveA / 2 : 0);
            TGObject line(T::line);
            line.SetLinePts({cell.left() + 3, v}, {cell.right() - 3, v});
            env.AddPath(OutlinePath(WaveLineJob(nullptr, set).ConvertLineToWave(line, false), 1));
            env.Stroke();
        };
        segments.push_back({.tip = QString::fromLatin1(kNames[form]), .painter = paint});
    }
    return {segments, kWidth};
}

void AddSizes(FWDialog& dialog, aWaveSet& set)
{
    const auto isRack = [&set] { return set.TheWave == WaveForm::rack; };
    // Returns a reference, as the rows for the rack are then changed further; all rows share one
    // choice of scale and one unit.
    const auto row = [&](const char* label, double& global, double& onPaper, LengthSign sign) -> FormRow& {
        return dialog.ScaledLength(label, set.ToScale, global, onPaper, set.SizeUnit, sign);
    };
    // Without a wave length there is no wave at all, whereas a height of zero still gives a plain
    // line.
    row("Wave length:", set.WaveLgt, set.OnPWaveL, LengthSign::aboveZero);
    row("Height:", set.WaveAmp, set.OnPWaveA, LengthSign::dropped);
    row("Top of each tooth:", set.TopLength, set.OnPTopL, LengthSign::dropped).EnabledWhen(isRack);
    row("Between teeth:", set.BotLength, set.OnPBotL, LengthSign::dropped).EnabledWhen(isRack);
}

const ProceduralTool kWavyLineTool({
    .id = fwWavyLineToolID,
    .name = "Wavy Line",
    .tip = "Drag to draw a wavy line. Alt-click a line or rectangle to add a wave along it, Alt+Shift-click "
           "a line to convert it to a wave.",
    .row = ToolRow::lines,
    .place = 4,
    .icon = DrawWavyLineToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DoWavyLineTool,
    .style = &gNormalLineToolNum,
    .cursor = Set2DWavyLineToolCursor,
    .options =
        [](FWDialog& dialog) {
            aWaveSet& set = dialog.Edit(g2DWaveSet);
            dialog.Segments({"mWaveBtns", "Form:"}, WaveFormBtns(), set.TheWave);
            AddSizes(dialog, set);
            dialog.check({"mAccordianBtn", "Stretch to a whole number of waves"}, set.Accordian);
        },
    .help =
        {.purpose = "Draws corrugated sheet, tiles, springs and racks.",
         .steps = {"Choose the form and the sizes in the options.", "Drag from one end to the other."},
         .keys = {"Press Alt while dragging to put teeth, tiles or scallops on the other side.",
                  "Alt-click a rectangle to fill it with a wave of its height.",
                  "Alt-click a line to add a wave along it. Alt+Shift-click a line to convert it to a wave.",
                  "Press Tab to type the length and the angle."}},
});

} // namespace
