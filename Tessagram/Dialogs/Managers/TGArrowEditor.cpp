/*
 * Builds the dialog for one line end, with the view and the controls all working on mEnd. The view
 * paints a sample line with that end and turns mouse positions into shape points relative to the
 * start of the line. The length and angle fields read and write the same point in polar form, so a
 * drag and a typed value change the same data.
 */
#include "Tessagram/Dialogs/Managers/TGArrowEditor.h"

#include "QuorCommon/TGLine.h"
#include "Tessagram/Controls/Heuristic.h"
#include "Tessagram/Controls/PaperSample.h"
#include "Tessagramdb/Forms/PaperUnits.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

constexpr double kLongestEnd = 720;

/// Shows a line with the end on both sides. Dragging anywhere moves the shape point.
class TGArrowEditView : public PaperSample
{
public:
    using Dragged = std::function<void(const TGPoint& location)>;

    // PaperSample receives the sampling function before mEnd is bound, so it must not call it
    // while being constructed.
    TGArrowEditView(const TGLineEndType& end, Dragged dragged)
        : PaperSample([this](const TGRect&) { return Sample(); }), mEnd(end), mDragged(std::move(dragged))
    {
        setMinimumSize(300, 101);
    }

protected:
    void paintEvent(QPaintEvent* event) override
    {
        constexpr double kHalfHandle = 2;
        PaperSample::paintEvent(event);
        QPainter painter(this);
        painter.setPen(Qt::black);
        painter.setBrush(Qt::white);
        const auto paintHandle = [&](const TGPoint& at) {
            painter.drawRect(
                QRectF(at.h - kHalfHandle, at.v - kHalfHandle, 2 * kHalfHandle, 2 * kHalfHandle));
        };
        const TGPoint& shape = mEnd.Location();
        // Flips v, which points up in the shape point but down on the screen. A point below the
        // line is also mirrored through the start, so the handle is never drawn below the line:
        // (10, 5) gives the offset (10, -5), and (10, -5) gives (-10, -5).
        const TGPoint offset = shape.v >= 0 ? TGPoint(shape.h, -shape.v) : TGPoint(-shape.h, shape.v);
        paintHandle(theLine().p1 + offset);
        if (mEnd.EndType() == TGArrowType::slash)
            paintHandle(theLine().p1 - offset);
    }

    void mousePressEvent(QMouseEvent*) override {} // otherwise the dialog gets the mouse moves
    void mouseMoveEvent(QMouseEvent* event) override
    {
        // With the start at a height of 50.5, a mouse position of 40 gives a v of 10.5, which is
        // above the line.
        const TGPoint start = theLine().p1;
        if (event->buttons() & Qt::LeftButton)
            mDragged({event->position().x() - start.h, start.v - event->position().y()});
    }

private:
    // The sample, the handles and the mouse handling share this line, so they stay aligned when
    // the view is resized.
    TGLine theLine() const
    {
        const double middle = height() / 2.0, inset = 2 * Heuristic::MenuInsetFromEdge();
        return {{inset, middle}, {width() - inset, middle}};
    }

    TGObject Sample() const
    {
        const TGSharedResource<TGLineEndType> end(mEnd);
        TGObject line(TGObjectType::line);
        line.SetLine(theLine());
        line.SetArrowAtStart(true);
        line.SetArrowAtEnd(true);
        line.SetArrow1(end);
        line.SetArrow2(end);
        return line;
    }

    // Refers to the dialog's own copy, so a repaint is enough to show an edit.
    const TGLineEndType& mEnd;
    Dragged mDragged;
};

} // namespace

TGArrowEditor::TGArrowEditor(const TGLineEndType& end)
    : BMDialogBase(u"TGArrowEditor"_qs, u"Arrow"_qs), mEnd(end)
{
    auto* const view = new TGArrowEditView(
        mEnd, [this](const TGPoint& location) { Act([&] { mEnd.SetLocation(location); }); });
    custom("editView", view, [view] { view->update(); }).Tip(u"Drag to shape the end"_qs);
    segments(
        {"endType", "End:"},
        {{"Arrow", int(TGArrowType::arrow)},
         {"Ball", int(TGArrowType::ball)},
         {"Slash", int(TGArrowType::slash)}},
        [this] { return mEnd.EndType(); }, [this](TGArrowType type) { mEnd.SetEndType(type); });
    AddStyles();
    AddShapePoint();
}

void TGArrowEditor::AddStyles()
{
    using End = TGLineEndType;
    const auto style = [this](const FormName& name, bool (End::*get)() const,
                              void (End::*set)(bool)) -> FormRow& {
        // The row calls these functions after AddStyles() has returned, so they hold the member
        // pointers by value.
        return check(
            name, [this, get] { return (mEnd.*get)(); }, [this, set](bool on) { (mEnd.*set)(on); });
    };
    line({"styles", "Style:"}, [&] {
        style({"filledButton", "Filled"}, &End::IsFilled, &End::SetFilled).EnabledWhen([this] {
            return mEnd.EndType() != TGArrowType::slash;
        });
        style({"heavyButton", "Heavy"}, &End::IsThick, &End::SetThick);
        style({"curvedButton", "Curved"}, &End::IsCurved, &End::SetCurved).EnabledWhen([this] {
            return mEnd.EndType() == TGArrowType::arrow;
        });
    });
}

void TGArrowEditor::AddShapePoint()
{
    // A typed length keeps the current angle, and a typed angle keeps the current length. Zero is
    // refused because a point at the start of the line has no direction left to keep.
    length(
        {"lengthField", "Length:"}, [this] { return mEnd.Location().Length(); },
        [this](double length) { SetShapePoint(length, mEnd.Location().Angle()); })
        .InUnits(PaperUnits) // line ends are not affected by the drawing's scale
        .Accepts([](double length) { return length > 0 && length <= kLongestEnd; })
        .Tip(u"Balls and slashes are twice as long"_qs);
    angle(
        {"angleField", "Angle:"}, [this] { return mEnd.Location().Angle(); },
        [this](double angle) { SetShapePoint(mEnd.Location().Length(), angle); })
        .InUnits(PaperUnits);
}

// Starts with a point on the horizontal axis and turns it, so an angle of 0 gives (length, 0).
// Rotate() must count angles as Angle() does, or typing a length would also turn the point.
void TGArrowEditor::SetShapePoint(double length, double angle)
{
    TGPoint location(length, 0);
    location.Rotate(angle);
    mEnd.SetLocation(location);
}
