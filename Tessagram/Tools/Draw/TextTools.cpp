// The tools that open the text editor: texts and leaders.

#include "Tessagram/Tools/Draw/TextTools.h"

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Edit/ModalEdit.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/TGSnapState.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "Tessagramdb/Text/TGText.h"

#include <cmath>

namespace {

using Platform::TextAlignment;

/// An empty text.
TGObject NewText(const TGRect& bounds, bool isCaption)
{
    // The bounds may be empty: typeLeader passes a rectangle without size at the place where its
    // caption starts.
    TGObject object(TGObjectType::kAdvText);
    ApplyToolAttributesToObject(object);
    TGText& text = *object.TextData();
    text.SetIsCaption(isCaption);
    text.SetBounds(bounds, false);
    return object;
}

// Stores the object inside one gesture. The drawing is used without a test, so callers that come
// here after typing must first check that it still exists.
void Store(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& object)
{
    const TGGesture step(db);
    SetObject(db, list, object);
    db->InvalSelection();
}

/// Ends the entry before typing begins. Otherwise, whatever cancels an entry, such as another tool or window,
/// would also discard the typed text.
class TypingToolDelegate : public TGBuiltInToolDelegate
{
protected:
    void endEntryAndType(const std::function<void(TGPtr<TGDB>)>& type)
    {
        // These three are read while the entry still exists. cancelEditing ends it, and the code
        // after typing needs the answers that were true before.
        const TGPtr<TGDB> drawing = db();
        const bool wasLent = isLent();
        const bool beganTyped = isPlaceTyped();
        tool()->cancelEditing();
        // The user may close the drawing while typing, so everything below tests the drawing or
        // looks up its window again.
        type(drawing);
        if (beganTyped && WindowOf(drawing))
            WindowOf(drawing)->leadTab(TGDrawingWindowController::TabLeadsTo::nextPlace);
        // The tool is only put down if the drawing still exists and the same tool is still
        // current, so a tool chosen during typing stays chosen. A lent tool goes back even if the
        // preference is off or Option is held. Any other tool needs the preference on and Option
        // up.
        const bool fallsOut = TGUserDefaults::ToolsFallOut() && !optionDown();
        if (drawing && CurrentTool()->ToolID() == tool()->toolID() && (wasLent || fallsOut))
            ResetPalette(false);
    }

    /// Whether the tool was started by a double-click with the Selection Tool, which has selected the text to
    /// edit.
    bool isLent() const { return tool()->initiatingEvent().clickCount > 1; }

    /// Call this again after typing, since the window may have been closed.
    static TGDrawingWindowController* WindowOf(TGPtr<TGDB> db)
    {
        // The cast gives null for a tool window of another kind, so each use tests the result.
        return dynamic_cast<TGDrawingWindowController*>(TGToolWindow::Of(db));
    }

    // Describes the current entry, so it has to be asked before cancelEditing. Without a drawing
    // window the answer is false.
    bool isPlaceTyped() const { return WindowOf(db()) && WindowOf(db())->entryBeganTyped(); }

    TGTextStyleRecord textStyle() const { return GetToolTextAttributes(db(), CurrentTool()); }
};

// A single click or drag completes the entry. While tracking, a marquee is shown; at insertion,
// editAtClick edits the clicked text or writes a new one. createObjects then returns nothing,
// because the new text is stored by WriteText and not by the tool.
class TGTextToolDelegate : public TypingToolDelegate
{
public:
    bool isDone() override { return placed() > 0; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::tracking)
            return listOf({createMarqueeObject()});
        if (phase == TGDrawingPhase::insertion && placed() > 0)
            editAtClick();
        return {};
    }

private:
    TGObject createMarqueeObject() const
    {
        // Divided by the zoom below, so that the line looks equally thin at any zoom: at zoom 2
        // its width in the drawing is 0.375.
        constexpr double kWidthOnScreen = 0.75;
        // Before the pointer has moved there is no frame to show, so a plain click draws no
        // marquee.
        if (point(0) == point(1))
            return {};
        db()->SetIDCursor(kPointingHandCursor);
        TGObject box(TGObjectType::rect);
        box.SetDataRect(TGRect(point(0), point(1)));
        ApplyToolAttributesToObject(box);
        box.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::GuidelineColor())));
        box.SetPenAlpha(0.5);
        box.SetLineWidth(kWidthOnScreen / db()->Zoom());
        return box;
    }

    // Collects what depends on the entry, then ends it and picks one of three actions: edit the
    // double-clicked text, edit the text under the pointer, or write a new text in the box.
    void editAtClick()
    {
        const TGPoint pointer = tool()->rawPointAtIndex(0); // a snapped point would miss the clicked letter
        // A typed place is not a click on a letter, so it makes a new text even where another text
        // lies.
        const bool mayGoOn = !isPlaceTyped();
        const auto [box, isCaption] = newBox();
        // Stays empty unless the tool is lent, and so also tells the function below whether there
        // was a double-click.
        TGObjectSpec clickedTwice;
        if (isLent())
            db()->FirstSelectedObj(clickedTwice);
        endEntryAndType([&](TGPtr<TGDB> db) {
            if (clickedTwice)
                return EditTextOf(db, clickedTwice, pointer);
            // Only check this after the entry has ended. Then a text on a locked layer can't be edited, and a
            // new text can be placed above it.
            if (mayGoOn && IsOverText(db, pointer))
                return EditTextAt(db, pointer);
            WriteText(db, box, isCaption);
        });
    }

    static bool IsOverText(TGPtr<TGDB> db, const TGPoint& pointer)
    {
        // Has to live until TextPicked returns. The text and group found are not used, only
        // whether there is one.
        const StPickAtPoint atPoint;
        TGObjectSpec text, group;
        return TextPicked(db, pointer, text, group);
    }

    /// Dragging defines the frame of a paragraph. A click defines where the first baseline of a caption
    /// begins.
    std::pair<TGRect, bool> newBox() const
    {
        // This is 21.6 in units of the drawing, whatever the zoom. A drag 20 wide still makes a
        // caption, and one 22 wide makes a paragraph.
        constexpr double kNarrowestBox = 0.3 * 72;
        // A drag may run to the left or upward, so the corners are put in order before the width
        // is compared.
        TGRect box(point(0), point(1));
        box.Rectify();
        const bool isCaption = box.Width() <= kNarrowestBox;
        // Moves the top up by the ascent, so that the baseline is at the click. With an ascent of
        // 9 and a click at v = 100, the top is at 91.
        if (isCaption)
            box.top -= textStyle().Font().Ascent();
        return {box, isCaption};
    }
};

// Takes three places: the arrow, the elbow and the end of the shoulder. createLeaderLine makes the
// line both for tracking and for insertion, so the user gets what was shown. typeLeader then adds
// the text and stores the result itself.
class TGLeaderToolDelegate : public TypingToolDelegate
{
public:
    void toolBeginEditing() override { mFirstRestricted = mElbowIsTyped = false; }
    // Normally ends at the third place. It ends early if the second place equals the first: the
    // first segment then has no length, and successful() is false.
    bool isDone() override { return placed() > 2 || !successful(); }
    bool successful() override { return placed() < 2 || point(0) != point(1); }
    bool setsPlaces() const override { return true; }
    /// Two clicks at the elbow make a leader without text.
    bool toolHandlesMultipleClicks() override { return placed() == 2; }
    /// Shift only affects the first segment.
    bool shouldConstrainTrackingPoint() override { return false; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::tracking)
            return listOf({createLeaderLine()});
        if (phase != TGDrawingPhase::insertion || placed() < 3)
            return {};
        // Built before typeLeader ends the entry, since it needs the entry's points and handler.
        const TGObject line = createLeaderLine();
        // Elbow and end coincide after two clicks at the elbow. The tool inserts this line,
        // without opening the editor.
        if (line.PolyPoints(1) == line.PolyPoints(2))
            return listOf({line});
        typeLeader(line);
        return {};
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        // The second segment stands for true, which makes createLeaderLine use a smooth curve in
        // place of a polygon.
        auto strip = std::make_unique<FormPane>(u"TGLeaderToolOptionsController"_qs, Form::Strip);
        strip->segments({"leaderShapeControl", "Shape:"}, {"Straight", "Smooth"},
                        PREFERRED(LeaderDimSmoothEnabled));
        return strip;
    }

private:
    static bool isSnappedToObject() { return gPerpTanSnap.PerpendicularSnap() || gPerpTanSnap.TangentSnap(); }

    // Adjusts arrow and elbow in place. A perpendicular or tangent snap takes precedence over
    // Shift, since both would set the direction of the segment.
    void shapeFirstSegment(TGPoint& arrow, TGPoint& elbow, bool restricts) const
    {
        TGObject tangent(TGObjectType::line);
        if (gPerpTanSnap.PerpendicularSnap())
            MakePerpendicular(arrow, elbow, gPerpTanSnap.PerpObj());
        else if (gPerpTanSnap.TangentSnap())
            SetTangentLine(arrow, elbow, gPerpTanSnap.TanObj(), tangent);
        else if (restricts)
            db()->Restrict(arrow, elbow);
    }

    /// Makes the shoulder horizontal. If the first segment is constrained, the elbow moves along it, to the
    /// side of the shoulder's end. A typed elbow stays in place.
    void levelShoulder(const TGPoint& arrow, TGPoint& elbow, TGPoint& end, bool isRestricted) const
    {
        // The tolerance is relative to the length of the segment. It catches a first segment that
        // is practically horizontal, for which the division by slope.v below would fail or throw
        // the elbow far away.
        constexpr double kLevel = 1e-9;
        // For example, take an arrow at (0, 0), a constrained elbow at (50, 50) and an end at
        // (120, 30). The slope's ratio is 1, so the elbow moves to h = 30, and then to v = 30. The
        // first segment keeps its 45 degrees and the shoulder runs from 30 to 120.
        const TGPoint slope = elbow - arrow;
        if (isSnappedToObject() || mElbowIsTyped ||
            (isRestricted && std::abs(slope.v) <= kLevel * std::abs(slope.h)))
            end.v = elbow.v;
        else if (isRestricted)
            elbow.h = arrow.h + std::abs((end.v - arrow.v) * slope.h / slope.v) * (arrow.h < end.h ? 1 : -1);
        // Changes nothing in the first case above, where the end has already taken the elbow's
        // height. A free elbow keeps its h and only moves up or down.
        elbow.v = end.v;
    }

    TGObject createLeaderLine()
    {
        const bool shiftIsDown = BMU::KeyIsDown(BMU::kShiftKey);
        // Both flags are updated as long as the elbow is being placed, and then keep their last
        // values. Releasing Shift while placing the shoulder therefore doesn't loosen the first
        // segment.
        if (placed() == 1) {
            const auto handler = tool()->editHandler();
            mFirstRestricted = shiftIsDown;
            mElbowIsTyped = handler && handler->IsEditLocked();
        }
        TGPoint arrow = point(0), elbow = point(1), end = point(2);
        // Shift pressed later, during the shoulder, still constrains the first segment, except
        // when the elbow was typed.
        const bool restricts = mFirstRestricted || (shiftIsDown && !mElbowIsTyped);
        shapeFirstSegment(arrow, elbow, restricts);
        // Until the elbow is placed, the third point lies on it, so the line has three points even
        // then.
        if (placed() == 1)
            end = elbow;
        else
            levelShoulder(arrow, elbow, end, restricts);
        TGObject line(TGUserDefaults::LeaderDimSmoothEnabled() ? TGObjectType::smooth : TGObjectType::poly);
        line.SetPolygonRef(TGPolygonRef(std::vector{arrow, elbow, end}));
        ApplyToolAttributesToObject(line);
        line.SetChanged();
        return line;
    }

    void typeLeader(const TGObject& line)
    {
        const TGPoint end = line.PolyPoints(2);
        const bool runsLeft = line.PolyPoints(1).h > end.h;
        const double offset = db()->DimSetup().LeaderTextOffset();
        // The text starts beyond the end, away from the shoulder, and half an ascent higher. With
        // an end at (120, 30), an offset of 4 and an ascent of 10, it starts at (124, 25), or at
        // (116, 25) if the shoulder runs left.
        const TGPoint place = end + TGPoint(runsLeft ? -offset : offset, -textStyle().Font().Ascent() / 2);
        TGObject text = NewText(TGRect(place, place), true);

        endEntryAndType([&](TGPtr<TGDB> db) {
            TGObjectList list = db->CurrentList();
            // The line is only in the list so that it can be seen during typing. Discarding this
            // gesture takes it out again, before anything is stored for good.
            TGGesture shownMeanwhile(db);
            db->InvalObject(list.Append(db, line));
            // Right alignment for a shoulder that runs left makes the text grow away from the
            // line.
            const bool hasText = editAligned(db, text, runsLeft ? TextAlignment::Right : TextAlignment::Left);
            shownMeanwhile.Discard();
            if (!db)
                return;
            // If the editor takes text back on undo, the line is stored first, in a step of its
            // own. Undoing the next step then leaves the line in the drawing. Without any text,
            // this line is all that remains.
            const bool losesText = hasText && EditTextWindow::takesTextBack();
            if (!hasText || losesText)
                Store(db, list, line);
            if (!hasText)
                return;
            const TGGesture step(db);
            // The last object is the line stored just above, so nothing else may be added to the
            // list in between.
            if (losesText) // in the step that is undone
                list.LastObject()->VirtualDelete(db);
            Store(db, list, leaderOf(db, line, text));
        });
    }

    /// The editor takes the style of a new text from the tool, so this changes the tool's alignment for that
    /// time.
    static bool editAligned(TGPtr<TGDB> db, TGObject& text, TextAlignment alignment)
    {
        // The item is kept, since another tool may be current after typing, and the old style has
        // to go back to the item it came from.
        const TGPickboardItemRef item = CurrentTool();
        const TGToolAttr attributes = item->ToolAttributes();
        const TGTextStyleRecord usual = GetToolTextAttributes(db, item);
        TGTextStyleRecord aligned = usual;
        aligned.SetAlignment(alignment);
        SetToolTextAttributes(db, item, aligned);
        const bool hasText = EditAdvancedText(db, &text, 0, 0);
        SetToolTextAttributes(db, item, usual);
        item->SetToolAttributes(attributes);
        return hasText;
    }

    static TGObject leaderOf(TGPtr<TGDB> db, TGObject line, const TGObject& text)
    {
        // The line is a copy, so selecting it here doesn't affect the caller's object.
        TGObject leader(TGObjectType::grp);
        line.Select();
        leader.GroupList().Append(db, line);
        leader.GroupList().Append(db, text);
        leader.SetSpecialGroupKind(TGGroupType::leaderDim);
        leader.SetChanged();
        return leader;
    }

    // Whether Shift was down when the elbow was last tracked.
    bool mFirstRestricted = false;
    // Whether the edit handler was locked when the elbow was last tracked. Such an elbow is not
    // moved by Shift or by the shoulder.
    bool mElbowIsTyped = false;
};

using TGTextTool = TGToolWith<TGTextToolDelegate>;
using TGLeaderTool = TGToolWith<TGLeaderToolDelegate>;

constexpr quint32 kTextAttributes = 0x85C2;
const BuiltInTool kText(advancedTextToolID, kTextAttributes, TGTextTool::tool);
const BuiltInTool kLeader(leaderTextToolID, kAllAttributes, TGLeaderTool::tool);

} // namespace

void WriteText(TGPtr<TGDB> db, const TGRect& bounds, bool isCaption)
{
    // Taken before typing, so the text goes to the list that was current when the editor opened.
    // The drawing is tested after the editor returns, because it may be closed by then.
    const TGObjectList list = db->CurrentList();
    TGObject text = NewText(bounds, isCaption);
    if (EditAdvancedText(db, &text, 0, 0) && db)
        Store(db, list, text);
}
