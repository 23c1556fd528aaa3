// Draws the symbol that shows where a long part is broken off.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/Breaks/AcrossDraw.h"
#include "TessagramProTools/Breaks/BreakLineJob.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

namespace {

// Draws one or two break symbols across a part, or converts an existing line to one. The line and
// the second position are tracked by AcrossDraw, and BreakLineJob builds the symbols from the
// settings here. The options, the sample and both ways of working share these settings, while the
// help picture uses the defaults.
aBreakLnRec gBreakLnSet;
const StoredSetting kStored("BreakLnSet", gBreakLnSet);

class BreakLineDraw : public AcrossDraw
{
public:
    using AcrossDraw::AcrossDraw;

private:
    // Replaces the whole list, so it holds a single symbol afterwards. That symbol is empty if the
    // line is too short.
    void AddExtraObjs() override { mSymbols = {mJob.LineToBrkLine(mLine)}; }

    void PlaceOurObject() override
    {
        // Kept apart from `mSymbols`, which `follow` replaces each time the pointer moves.
        const TGObject first = mSymbols[0];
        if (first.EmptyObject()) {
            // The message is for a line that was really drawn. One with no visible length ends
            // without a word.
            if (!EmptyObject(mLine, mDB->Zoom()))
                SayUntilNextPress(u"Too short for this symbol: choose a smaller symbol in the options"_qs);
            return;
        }
        const auto follow = [&] {
            // As long as the second line lies on the first, only the single break is shown.
            // Accepting it there places one break without a mask.
            const bool isBeside = mOffset.distance > kCollapsed;
            mSymbols = {isBeside ? BreakLineJob::DoubleBreak(first, mJob.LineToBrkLine(PushedLine()))
                                 : first};
        };
        // With one break, the symbol is placed at once and nothing more is tracked. If the second
        // position is canceled, nothing is placed here.
        if (!gBreakLnSet.DoubleBreak || PushSideways(follow))
            PlaceSymbols();
    }

    // Copies the settings when the tool object is created. It can use `mDB` because the base class
    // is initialized first.
    const BreakLineJob mJob{mDB, gBreakLnSet};
};

TGObject BreakLineOf(const TGObject& line)
{
    // An empty result means that there is nothing to convert to, as for a line that is too short.
    if (line.ObjectType() != TGObjectType::line)
        return {};
    TGObject symbol = BreakLineJob(ActiveDrawingWindow(), gBreakLnSet).LineToBrkLine(line);
    if (symbol.NotEmptyObject()) {
        // LineToBrkLine applies the attributes of the tool. A converted line keeps its own color,
        // pattern and width instead.
        symbol.SetPenColor(line.PenColor());
        symbol.SetPenPattern(line.PenPattern());
        symbol.SetLineWidth(line.PenSize());
    }
    return symbol;
}

void HiliteEdge(TGPtr<TGDB> db, TGStrokeworks* env)
{
    TGObject edge(TGObjectType::line);
    TGPoint from, to;
    // With Alt down, no edge is highlighted, since the click may be meant to convert a line.
    if (OptionKeyIsDown() || !PickInfoRec(db).PickAllLinePtsDeep(db->UnsnappedPt(), from, to))
        return;
    edge.SetLinePts(from, to);
    DrawObj(db, env, edge, kHiliteDraw);
}

void DrawSample(Platform::GraphicsContext&, const QRectF& bounds)
{
    constexpr double kMargin = 30;
    const BreakLineJob job(ActiveDrawingWindow(), gBreakLnSet);
    // Taken from the medium size, whichever size is chosen. At the default of 22, the two symbols
    // are 44 apart, and a single one lies in the middle.
    const double apart = gBreakLnSet.DoubleBreak ? gBreakLnSet.MdSize : 0;
    const auto symbolAt = [&](double v) {
        TGObject line(TGObjectType::line);
        line.SetLinePts({bounds.left() + kMargin, v}, {bounds.right() - kMargin, v});
        return job.LineToBrkLine(line);
    };
    NSDrawItem(symbolAt(bounds.center().y() - apart));
    if (gBreakLnSet.DoubleBreak)
        NSDrawItem(symbolAt(bounds.center().y() + apart));
}

void DrawHelp(HelpPicture& picture)
{
    constexpr double kTop = 60, kBottom = 130, kBeyond = 25, kFirst = 170, kSecond = 260;
    for (const double edge : {kTop, kBottom}) {
        picture.Line({40, edge}, {kFirst, edge}, HelpPicture::original);
        picture.Line({kSecond, edge}, {400, edge}, HelpPicture::original);
    }
    // Uses default settings, so the picture stays the same whatever the user has chosen.
    const BreakLineJob job(ActiveDrawingWindow(), aBreakLnRec());
    for (const double h : {kFirst, kSecond}) {
        TGObject line(TGObjectType::line);
        line.SetLinePts({h, kTop - kBeyond}, {h, kBottom + kBeyond});
        picture.Object(job.LineToBrkLine(line), HelpPicture::result);
    }
    picture.Click({kFirst, kBottom + kBeyond}, 1);
    picture.Click({kSecond, kTop - kBeyond}, 2);
}

const ProceduralTool kBreakLineTool({
    .id = fwBreakLineToolID,
    .name = "Break Line",
    .tip = "Click [one edge of the part], [the other edge] and, for two breaks, [where the second break "
           "goes]; Shift constrains the angle, Alt+Shift-click converts a line to a break.",
    .row = ToolRow::scissors,
    .place = 2,
    .image = ":/TessagramProTools/Tools/BreakLine.svg",
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Drawing takes the click as it was passed. Conversion takes the unsnapped point, so
            // that the grid can't move it off the line to be converted.
            return DrawOrConvert([&] { return BreakLineDraw(db).ToolDraw(click); },
                                 [&] { return DoConvertObject(db, db->UnsnappedPt(), BreakLineOf); });
        },
    .preview = HiliteEdge,
    .cursor = SetDrawOrConvertCursor,
    .options =
        [](FWDialog& dialog) {
            aBreakLnRec& set = dialog.Edit(gBreakLnSet);
            dialog.Sample({280, 130}, DrawSample);
            // The names must stay in the order of BreakSymbol, because the choice is stored as its
            // value.
            dialog.choice({"mBreakStyleBtn", "Symbol:"},
                          {"Zigzag", "Tooth", "Long slant", "Curve", "Loop", "Wave", "Scribble"}, set.LnType);
            dialog.radio({"mSingleDualBtn", "Breaks:"},
                         {{"One", false}, {"Two, with the part between hidden", true}}, set.DoubleBreak);
            dialog.choice({"mSizeBtn", "Size:"}, {"Small", "Medium", "Large"}, set.BrkSize);
            dialog
                .line({"mSizeLine", "Height:"},
                      [&] {
                          // Reads and writes through Size() each time, so the field follows the
                          // size chosen above. A plain reference would stay with the size that was
                          // chosen when the dialog opened.
                          dialog.PaperLength(
                              {"mSizeText", {}},
                              {[&set] { return set.Size(); }, [&set](double size) { set.Size() = size; }},
                              set.SizeUnit);
                          dialog.SizeUnitChoice({"mSizeUnitBtn", {}}, set.SizeUnit);
                      })
                .EnabledWhen([&set] { return set.HasHeight(); });
        },
    .help = {.purpose = "Shows that a long part is drawn shorter than it is.",
             .picture = DrawHelp,
             .steps = {"Drag across the part. A break that starts on an edge stays perpendicular to it.",
                       "For two breaks, click where the second one goes. The part between is hidden."},
             .keys = {"Hold Shift to leave the edge and constrain the angle.",
                      "Press Tab to type the length and the angle, or the distance between the breaks.",
                      "Alt+Shift-click a line to convert it to a break."}},
});

} // namespace
