/*
 * Lets the user draw a section line with a live preview, convert an existing line to one, and set
 * the options for both. A press ends up either in SectionLineDraw or in SectionOf, and both hand a
 * plain line and the settings to SectionLineJob, which builds the finished group or leaves it
 * empty if the line is too short. Drawing works on its own copy of gStdSectChoices, while
 * conversion, the sample and the options use the shared settings. The tool description at the end
 * ties these functions together, and its start function installs the methods that section lines
 * need.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "TessagramPro/Tools/Marks/SectionLineJob.h"
#include "TessagramPro/Tools/Marks/SectionLineKind.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QScopedValueRollback>

namespace {

QString Label(const char* key)
{
    return GetTessagramProLocalizedCStr255(QString::fromUtf8(key));
}

/// Shows the whole section line while drawing. Labels that are typed meanwhile are for this line only.
class SectionLineDraw : public LineDraw
{
public:
    using LineDraw::LineDraw;

    /// A user who types the labels has finished the line, so it stays if typing is interrupted.
    bool KeepFinishedWork() override
    {
        // Applies just to an interruption during typing, with a line that is long enough. The
        // section is built again first, because the text typed so far is in mSet but not yet in
        // mSection. As the section isn't empty, PlaceOurObject places it at once and doesn't start
        // tracking the mouse.
        if (mTypesLabels && mWorking && mDB && mSection.NotEmptyObject()) {
            AddExtraObjs();
            PlaceOurObject();
        }
        return !mWorking;
    }

private:
    void DoInitialPicks(TGPoint) override {}
    short ToolMode() const override { return 0; }
    void SetOurObject(TGPoint) override
    {
        // The line comes first, since the section is derived from mLine.
        SetOurLineObject();
        AddExtraObjs();
    }
    void AddExtraObjs() override
    {
        // mSection still holds the result of the previous step. While it is empty, the side
        // follows the direction of the line; after that it is left alone, so a switch with Alt
        // lasts and the legs don't jump when the line is swung around. If the line gets too short
        // again, the side is chosen anew.
        if (mSection.EmptyObject())
            mSide = UpperSide(mStartPt, mEndPt, mSide);
        SectionLineJob(mSet).LineToSectionLine(mDB, mLine, mSide, mSection);
    }
    void DrawOurObject() override
    {
        // While the line is too short for a section line, the plain line is shown as a guide.
        mSection.EmptyObject() ? DrawObj(mDB, mBuffer, mLine, kGuidelineDraw)
                               : DrawObj(mDB, mBuffer, mSection, kStrongDraw);
    }
    void PlaceOurObject() override
    {
        // The end is tracked again only if labels were typed and there is no section yet. If that
        // is cancelled, nothing is placed and mWorking stays as it was.
        if (!mHasLabels || mSection.NotEmptyObject() || TrackEnd())
            mWorking = !PlaceDrawnObject(mDB, mSection, mUnselected);
    }
    /// Tracks the end point if the labels were typed first. The click at the end point may have ended the
    /// typing. Or the button is still held, and its release sets the end point.
    bool TrackEnd()
    {
        // Starts from where the mouse is now, as it may have moved during typing. If that already
        // makes the line long enough, the loop below doesn't run at all.
        mLoop.GetTGMouse(mEndPt);
        SetOurObject(mStartPt);
        mLoop.CountRelease();
        FernTwoPtEdit edit(mDB);
        SetUpOurEditWindow(edit);
        auto ending = Ending::pointed;
        // A click that leaves the line too short doesn't end the loop, so the typed labels aren't
        // lost by clicking too near the start.
        while (mSection.EmptyObject() && ending != Ending::cancelled)
            ending =
                TrackNextPoint([&] { return Step(Phase::betweenClicks, mStartPt, SetCurCursor(), edit); });
        return ending != Ending::cancelled;
    }

    /// While dragging, each press of Alt switches the side.
    void NewLineDrawMouse1() override
    {
        // Without anything on one side, Alt has nothing to switch, and the mouse is read as for an
        // ordinary line.
        if (!HasSides())
            return LineDraw::NewLineDrawMouse1();
        bool otherSide = false;
        mLoop.NewTGMouseOS(otherSide, mShift, mEndPt);
        if (otherSide)
            mSide = mSide == SectionSide::left ? SectionSide::right : SectionSide::left;
    }
    // Calls the base version by name, which bypasses the override above: here Alt doesn't switch
    // the side.
    void NewLineDrawMouse2() override { LineDraw::NewLineDrawMouse1(); }
    // Tail types above 1 are the hook and the flag, and pointer type 0 is none, as in the lists in
    // ShowOptions. So a bubble with a plain tail and no pointer looks the same on both sides.
    bool HasSides() const { return IsMechanical(mSet.SectType) || mSet.TailType > 1 || mSet.ArrType != 0; }

    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override
    {
        // The three functions from here on must agree on the number of fields for each style, and
        // on their order: number, taken, shown.
        const QString title = Label("Edit - Section"), number = Label("Number:"), shown = Label("Shown:");
        if (mSet.SectType == kSectThreeLabelBubble)
            edit.SetUpThreeStrs(title, number, Label("Taken:"), shown);
        else if (mSet.SectType == kSectTwoLabelBubble)
            edit.SetUpTwoStrs(title, number, shown);
        else
            edit.SetUpOneStr(title, number);
    }
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override
    {
        if (mSet.SectType == kSectThreeLabelBubble)
            edit.ShowThreeStrs(mSet.DetStr, mSet.ShtTakenStr, mSet.ShtStr);
        else if (mSet.SectType == kSectTwoLabelBubble)
            edit.ShowTwoStrs(mSet.DetStr, mSet.ShtStr);
        else
            edit.ShowOneStr(mSet.DetStr);
    }
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint&) override
    {
        // KeepFinishedWork checks this flag to see whether typing was interrupted. The rollback
        // resets it on every way out, including an exception.
        const QScopedValueRollback labelling(mTypesLabels, true);
        // The fields write straight into mSet, so the next preview shows the typed text.
        return mHasLabels = mSet.SectType == kSectThreeLabelBubble
                                ? edit.EditThreeStrs(mSet.DetStr, mSet.ShtTakenStr, mSet.ShtStr)
                            : mSet.SectType == kSectTwoLabelBubble
                                ? edit.EditTwoStrs(mSet.DetStr, mSet.ShtStr)
                                : edit.EditOneStr(mSet.DetStr);
    }

    // A copy made for each press, so typed labels disappear with this object and the shared
    // settings keep theirs.
    aStdSectRec mSet = gStdSectChoices;
    TGObject mSection; ///< empty while the line is too short
    // Also the result for a line that is vertical from the start, because UpperSide then returns
    // the side it was given.
    SectionSide mSide = SectionSide::left;
    bool mTypesLabels = false; ///< true while the user types the labels
    bool mHasLabels = false;   ///< whether the labels were typed
};

/// The legs of a converted line point down, but those of a drawn section line point up.
TGObject SectionOf(const TGObject& line)
{
    TGObject section;
    // An empty result means that the object can't be converted.
    if (line.ObjectType() != TGObjectType::line)
        return section;
    const auto [from, to] = line.Line();
    // A line from h 10 to h 90 runs to the right, so its right side is the lower one. From 90 to
    // 10 it is the left side. A vertical line has equal h and takes the right side.
    const SectionSide side = from.h <= to.h ? SectionSide::right : SectionSide::left;
    SectionLineJob(gStdSectChoices).LineToSectionLine(ActiveDrawingWindow(), line, side, section);
    return section;
}

bool DoPlaceSectionLine(TGPtr<TGDB> db, TGPoint click)
{
    // Drawing starts at the given point, but conversion looks for a line at the unsnapped point,
    // where the user really clicked, and not at a place the click has snapped to.
    return DrawOrConvert([&] { return SectionLineDraw(db).ToolDraw(click); },
                         [&] { return DoConvertObject(db, db->UnsnappedPt(), SectionOf); });
}

// Options

void DrawSample(Platform::GraphicsContext&, const QRectF& bounds)
{
    // Leaves room for labels or a bubble at the ends. In a sample 320 wide, the line is 320 - 2 *
    // 50 = 220 long.
    constexpr double kMargin = 50;
    TGObject line(TGObjectType::line), section;
    line.SetLinePts({bounds.left() + kMargin, bounds.center().y()},
                    {bounds.right() - kMargin, bounds.center().y()});
    // The line runs from left to right, so the left side makes the legs point up, as in a line
    // that is drawn. If it is too short, the sample stays blank.
    if (SectionLineJob(gStdSectChoices)
            .LineToSectionLine(ActiveDrawingWindow(), line, SectionSide::left, section))
        NSDrawItem(section);
}

double& Diameter(aStdSectRec& set)
{
    // Each bubble style has its own diameter. Returning a reference lets the options both read and
    // set the one that belongs to the current style.
    return set.SectType == kSectThreeLabelBubble ? set.B3Dia
           : set.SectType == kSectTwoLabelBubble ? set.B2Dia
                                                 : set.B1Dia;
}

void AddFontRows(FWDialog& dialog, const QString& name, double& size, bool& bold, bool& italic)
{
    // The name becomes part of the control names, such as mArchFont and mArchSize, so each call
    // needs a different one.
    dialog.line({"m" + name + "Font", "Text size:"}, [&] {
        dialog.number({"m" + name + "Size", {}}, size).Accepts([](double typed) { return typed > 0; }).Live();
        dialog.check({"m" + name + "Bold", "Bold"}, bold);
        dialog.check({"m" + name + "Italic", "Italic"}, italic);
    });
}

void ShowOptions(FWDialog& dialog)
{
    aStdSectRec& set = dialog.Edit(gStdSectChoices);
    // The conditions capture the settings and not the current style, so they give the right answer
    // after the style has changed, too.
    const auto isMechanical = [&set] { return IsMechanical(set.SectType); };
    const auto isBubble = [&set] { return !IsMechanical(set.SectType); };

    dialog.Sample({320, 120}, DrawSample);
    // The texts must stay in the order of the SectType values. The condition for the sheet below
    // also relies on that order, with the bubbles that name a sheet at the end.
    dialog.choice({"mStyleBtn", "Style:"},
                  {"Labels at the ends", "Labels at the arrows", "Bubble with a number",
                   "Bubble with number and sheet", "Bubble with number and two sheets"},
                  set.SectType);
    dialog.TextLine("Number:", set.DetStr);
    dialog.TextLine("Shown on sheet:", set.ShtStr).EnabledWhen([&set] {
        return set.SectType >= kSectTwoLabelBubble;
    });
    dialog.TextLine("Taken on sheet:", set.ShtTakenStr).EnabledWhen([&set] {
        return set.SectType == kSectThreeLabelBubble;
    });
    dialog
        .group({"mBubble", "Bubble"},
               [&] {
                   // HasSides depends on the positions in this list and the next: hook and flag
                   // come after position 1, and no pointer is position 0.
                   dialog.choice({"mTailBtn", "Tail:"}, {"Plain", "Dashed", "Hook", "Flag"}, set.TailType);
                   dialog.choice({"mPointerBtn", "Pointer:"}, {"None", "Narrow", "Wide"}, set.ArrType);
                   dialog.line({"mDiameterLine", "Diameter:"}, [&] {
                       // Uses a getter and a setter because the style decides which diameter is
                       // meant. A plain reference would stay with the style that was set when the
                       // options opened.
                       dialog.PaperLength(
                           {"mDiameterText", {}},
                           {[&set] { return Diameter(set); }, [&set](double size) { Diameter(set) = size; }},
                           set.SizeUnit);
                       dialog.SizeUnitChoice({"mUnitBtn", {}}, set.SizeUnit);
                   });
                   AddFontRows(dialog, "Arch", set.ArchFontSize, set.ArchFontBold, set.ArchFontItal);
                   dialog.check({"mReversedBtn", "White text on a filled bubble"}, set.ReversedText);
               })
        .EnabledWhen(isBubble);
    // The condition is the opposite of the one for the bubble group, so exactly one of the two
    // groups is enabled.
    dialog
        .group({"mMechanical", "Labels without a bubble"},
               [&] { AddFontRows(dialog, "Mech", set.MechFontSize, set.MechFontBold, set.MechFontItal); })
        .EnabledWhen(isMechanical);
}

const StoredSetting kStored("SectLnSets", gStdSectChoices);

const ProceduralTool kSectionLineTool({
    .id = fwSectionLineToolID,
    .name = "Section Line",
    .tip = "Drag along the cut, and press Tab before you release to type its number; Shift frees the angle, "
           "Alt flips the arrows, Alt+Shift-click converts a line to a section line.",
    .row = ToolRow::lines,
    .place = 5,
    .icon = DrawSectionLineIcon,
    .properties = kToolKeepsShiftClicks,
    .look =
        [](TGPickboardItem& item) {
            // Without a style for the tool, the item keeps the look it has.
            if (gSectionLinToolNum)
                item.SetAttributes(gSectionLinToolNum->Attributes());
        },
    .capabilities = kControlsOfALine,
    .start = InstallSectionLineMethods,
    .press = DoPlaceSectionLine,
    .style = &gSectionLinToolNum,
    .givesStyleBack = true,
    .cursor = SetDrawOrConvertCursor,
    .options = ShowOptions,
    .help = {.purpose = "Marks where a section is cut, with its number and its sheets.",
             .steps = {"Press where the section line starts.",
                       "Drag to the other end. If the line has a bubble, it goes there."},
             .keys = {"Hold Shift to free the angle.",
                      "Tap Alt while dragging to flip the arrows to the other side.",
                      "Press Tab to type labels for this line only. The next line uses the labels in the "
                      "options again.",
                      "Alt+Shift-click a line to convert it to a section line."}},
});

} // namespace
