// The tools whose entry leads into the text editor: texts and leaders.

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

#include <QScopeGuard>

#include <cmath>

namespace {

using Platform::TextAlignment;

/// Without characters.
TGObject NewText(const TGRect& bounds, bool isCaption)
{
    TGObject object(TGObjectType::kAdvText);
    ApplyToolAttributesToObject(object);
    TGText& text = *object.TextData();
    text.SetIsCaption(isCaption);
    text.SetBounds(bounds, false);
    return object;
}

void Store(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& object)
{
    const TGGesture step(db);
    SetObject(db, list, object);
    db->InvalSelection();
}

/// The entry ends before the typing begins. So whatever cancels an entry (another tool, another window)
/// cannot take the typed text with it.
class TypingToolDelegate : public TGBuiltInToolDelegate
{
protected:
    void endEntryAndType(const std::function<void(TGPtr<TGDB>)>& type)
    {
        const TGPtr<TGDB> drawing = db();
        const bool wasLent = isLent();
        const bool beganTyped = isPlaceTyped();
        tool()->cancelEditing();
        type(drawing);
        if (beganTyped && WindowOf(drawing))
            WindowOf(drawing)->leadTab(TGDrawingWindowController::TabLeadsTo::nextPlace);
        const bool fallsOut = TGUserDefaults::ToolsFallOut() && !optionDown();
        if (drawing && CurrentTool()->ToolID() == tool()->toolID() && (wasLent || fallsOut))
            ResetPalette(false);
    }

    /// By a double click with the arrow, which has selected what is to be edited.
    bool isLent() const { return tool()->initiatingEvent().clickCount > 1; }

    /// It may close while somebody types.
    static TGDrawingWindowController* WindowOf(TGPtr<TGDB> db)
    {
        return dynamic_cast<TGDrawingWindowController*>(TGToolWindow::Of(db));
    }

    bool isPlaceTyped() const { return WindowOf(db()) && WindowOf(db())->entryBeganTyped(); }

    TGTextStyleRecord textStyle() const { return GetToolTextAttributes(db(), CurrentTool()); }
};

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
        constexpr double kWidthOnScreen = 0.75;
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

    void editAtClick()
    {
        const TGPoint pointer = tool()->rawPointAtIndex(0); // a snap would miss the letter that is meant
        const bool mayGoOn = !isPlaceTyped();
        const auto [box, isCaption] = newBox();
        TGObjectSpec clickedTwice;
        if (isLent())
            db()->FirstSelectedObj(clickedTwice);
        endEntryAndType([&](TGPtr<TGDB> db) {
            if (clickedTwice)
                return EditTextOf(db, clickedTwice, pointer);
            // Not before the entry has ended: a text on a locked layer is out of reach then, and one that is
            // to stand over it is a new one.
            if (mayGoOn && IsOverText(db, pointer))
                return EditTextAt(db, pointer);
            WriteText(db, box, isCaption);
        });
    }

    static bool IsOverText(TGPtr<TGDB> db, const TGPoint& pointer)
    {
        SetSnapPickOn(false); // what lies only under a snapped point is not meant
        const auto onAgain = qScopeGuard([] { SetSnapPickOn(true); });
        TGObjectSpec text, group;
        return TextPicked(db, pointer, text, group);
    }

    /// A drag frames a paragraph; a click is where a caption's first baseline begins.
    std::pair<TGRect, bool> newBox() const
    {
        constexpr double kNarrowestBox = 0.3 * 72;
        TGRect box(point(0), point(1));
        box.Rectify();
        const bool isCaption = box.Width() <= kNarrowestBox;
        if (isCaption)
            box.top -= textStyle().Font().Ascent();
        return {box, isCaption};
    }
};

class TGLeaderToolDelegate : public TypingToolDelegate
{
public:
    void toolBeginEditing() override { mFirstRestricted = mElbowIsTyped = false; }
    bool isDone() override { return placed() > 2 || !successful(); }
    bool successful() override { return placed() < 2 || point(0) != point(1); }
    bool setsPlaces() const override { return true; }
    /// Two clicks at the elbow leave the text out.
    bool toolHandlesMultipleClicks() override { return placed() == 2; }
    /// Shift is for the first segment alone.
    bool shouldConstrainTrackingPoint() override { return false; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::tracking)
            return listOf({createLeaderLine()});
        if (phase != TGDrawingPhase::insertion || placed() < 3)
            return {};
        const TGObject line = createLeaderLine();
        if (line.PolyPoints(1) == line.PolyPoints(2))
            return listOf({line});
        typeLeader(line);
        return {};
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGLeaderToolOptionsController"_qs, Form::Strip);
        strip->segments({"leaderShapeControl", "Shape:"}, {"Straight", "Smooth"},
                        PREFERRED(LeaderDimSmoothEnabled));
        return strip;
    }

private:
    static bool isSnappedToObject() { return gPerpTanSnap.PerpendicularSnap() || gPerpTanSnap.TangentSnap(); }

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

    /// A constrained elbow keeps its slope, to the side of the shoulder's end; a typed one stays.
    void levelShoulder(const TGPoint& arrow, TGPoint& elbow, TGPoint& end) const
    {
        constexpr double kLevel = 1e-9;
        const TGPoint slope = elbow - arrow;
        if (isSnappedToObject() || mElbowIsTyped ||
            (mFirstRestricted && std::abs(slope.v) <= kLevel * std::abs(slope.h)))
            end.v = elbow.v;
        else if (mFirstRestricted)
            elbow.h = arrow.h + std::abs((end.v - arrow.v) * slope.h / slope.v) * (arrow.h < end.h ? 1 : -1);
        elbow.v = end.v;
    }

    TGObject createLeaderLine()
    {
        const bool shiftIsDown = BMU::KeyIsDown(BMU::kShiftKey);
        if (placed() == 1) {
            const auto handler = tool()->editHandler();
            mFirstRestricted = shiftIsDown;
            mElbowIsTyped = handler && handler->IsEditLocked();
        }
        TGPoint arrow = point(0), elbow = point(1), end = point(2);
        shapeFirstSegment(arrow, elbow, mFirstRestricted);
        if (placed() == 1) {
            end = elbow;
        } else {
            levelShoulder(arrow, elbow, end);
            shapeFirstSegment(arrow, elbow, shiftIsDown && !mFirstRestricted);
        }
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
        const TGPoint place = end + TGPoint(runsLeft ? -offset : offset, -textStyle().Font().Ascent() / 2);
        TGObject text = NewText(TGRect(place, place), true);

        endEntryAndType([&](TGPtr<TGDB> db) {
            TGObjectList list = db->CurrentList();
            TGGesture shownMeanwhile(db);
            db->InvalObject(list.Append(db, line));
            const bool hasText = editAligned(db, text, runsLeft ? TextAlignment::Right : TextAlignment::Left);
            shownMeanwhile.Discard();
            if (!db)
                return;
            const bool losesText = hasText && EditTextWindow::takesTextBack();
            if (!hasText || losesText)
                Store(db, list, line);
            if (!hasText)
                return;
            const TGGesture step(db);
            if (losesText) // in the step that is undone
                list.LastObject()->VirtualDelete(db);
            Store(db, list, leaderOf(db, line, text));
        });
    }

    /// The editor takes the style of a new text from the tool.
    static bool editAligned(TGPtr<TGDB> db, TGObject& text, TextAlignment alignment)
    {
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
        TGObject leader(TGObjectType::grp);
        line.Select();
        leader.GroupList().Append(db, line);
        leader.GroupList().Append(db, text);
        leader.SetSpecialGroupKind(TGGroupType::leaderDim);
        leader.SetChanged();
        return leader;
    }

    bool mFirstRestricted = false;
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
    const TGObjectList list = db->CurrentList();
    TGObject text = NewText(bounds, isCaption);
    if (EditAdvancedText(db, &text, 0, 0) && db)
        Store(db, list, text);
}
