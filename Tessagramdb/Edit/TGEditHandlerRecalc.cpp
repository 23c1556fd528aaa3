/*
 * Brings typed numbers into the record. Recalc picks a function by record type; it reads the
 * edited fields through ReadField and derives the values that depend on them. Where two fields
 * describe the same quantity, the one read later wins, so the order of the reads is part of the
 * behaviour. Field numbers count from 0 and must match the order of ValuesOf. The object is not
 * touched here; mObjectValues only serves to tell which sides have changed.
 */
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Text/TGText.h"

// Copies typed values from the fields to the record. Other fields are not read, since their values are
// rounded.

using K = TGEditKind;

/// Returns false, and keeps the value, unless the field contains a typed number that is possible in a
/// drawing.
bool TGEditHandler::ReadField(unsigned long field, double& value) const
{
    const TGUnitTextField* control = Field(field);
    if (!control || !control->isEdited() || !control->isReadable())
        return false;
    const double typed = control->unitValue();
    // Written as a negation so that NaN is refused as well.
    if (!(std::abs(typed) <= kMaxCoordinate))
        return false;
    value = typed;
    return true;
}

bool TGEditHandler::FieldsToCoordinate(unsigned long xField, unsigned long yField, TGPoint& point) const
{
    // Both are read before they are combined. Inside the "or", a typed X would keep Y from being
    // read.
    const bool x = ReadField(xField, point.h), y = ReadField(yField, point.v);
    return x || y;
}

void TGEditHandler::Recalc(unsigned long)
{
    // The field number passed in is not needed, since each function asks the fields themselves
    // whether they were edited.
    switch (Record()) {
    case TGEditRecord::circle:
        return RecalCircleEdit();
    case TGEditRecord::ellipse:
        return RecalOvalEdit();
    case TGEditRecord::rect:
        return ShowsMiddle(mEditKind) ? RecalcRtRectEdit() : RecalRectEdit();
    case TGEditRecord::line:
        return RecalLineEdit();
    case TGEditRecord::point:
        FieldsToCoordinate(0, 1, mRecords.point);
        return;
    case TGEditRecord::group:
        return mEditKind == K::reference ? RecalRefEditRec() : RecalGroupEditRec(mRecords.group);
    case TGEditRecord::symbol:
        return RecalGroupEditRec(mRecords.symbol);
    case TGEditRecord::context:
        return RecalContextEdit();
    case TGEditRecord::none:
        return;
    }
}

// Round shapes

void TGEditHandler::RecalCircleEdit()
{
    CircleEditRec& circle = mRecords.circle;
    FieldsToCoordinate(0, 1, circle.centre);
    ReadField(2, circle.radius);
    // Read after the radius, so a typed diameter wins if both were edited.
    if (double diameter; ReadField(3, diameter))
        circle.radius = diameter / 2;
    circle.radius = std::abs(circle.radius);
    RecalArcEdit(circle.start, circle.arc);
}

void TGEditHandler::RecalOvalEdit()
{
    EllipseEditRec& ellipse = mRecords.ellipse;
    FieldsToCoordinate(0, 1, ellipse.centre);
    // Starts from the current radii, so that typing one leaves the other as it is.
    if (TGPoint radii(ellipse.radiusX, ellipse.radiusY); FieldsToCoordinate(2, 3, radii)) {
        ellipse.radiusX = std::abs(radii.h);
        ellipse.radiusY = std::abs(radii.v);
    }
    // Field 4 holds the angle here but the start direction for arcs, hence the early return.
    if (mEditKind == K::rotatedEllipse) {
        ReadField(4, ellipse.angle);
        return;
    }
    RecalArcEdit(ellipse.start, ellipse.arc);
    ReadField(6, ellipse.angle);
}

/// Typed angles are measured counterclockwise from the right, those of an arc clockwise from the top.
void TGEditHandler::RecalArcEdit(double& start, double& arc)
{
    if (double direction; ReadField(4, direction)) {
        // The reverse of ShownValues::Arc: a typed 90° becomes 0, and 180° becomes -90° and then
        // 270°.
        start = std::numbers::pi / 2 - direction;
        MakeAnglePositive(start);
    }
    if (double sweep; ReadField(5, sweep)) {
        PinRAngle(sweep);
        // The signs are opposite: a typed sweep of -90° is stored as an arc of 90°.
        arc = -sweep;
    }
}

// Rectangles

void TGEditHandler::RecalRectEdit()
{
    RectEditRec& rect = mRecords.rect;
    FieldsToCoordinate(0, 1, rect.topLeft);
    FieldsToCoordinate(2, 3, rect.bottomRight);
    // The height of a text depends on its lines, and so does the width of a caption. A typed side moves the
    // text.
    const bool isText = mEditKind == K::text;
    const bool isCaption = isText && mObject.TextData() && mObject.TextData()->IsCaption();
    // A typed right side moves the caption instead of widening it. From 100 to 150 with width 50,
    // a right side of 180 gives a left side of 130; the next step then arrives at 130 + 50 = 180
    // again.
    if (isCaption && rect.bottomRight.h != mObjectValues.rect.bottomRight.h)
        rect.topLeft.h = rect.bottomRight.h - rect.width;
    if (ReadField(4, rect.width) || (isCaption && rect.topLeft.h != mObjectValues.rect.topLeft.h))
        rect.bottomRight.h = rect.topLeft.h + rect.width;
    // For text, a typed bottom moves the top, otherwise a typed top moves the bottom. The height
    // field is not read, so the height stays.
    if (isText && rect.bottomRight.v != mObjectValues.rect.bottomRight.v)
        rect.topLeft.v = rect.bottomRight.v - rect.height;
    else if (isText ? rect.topLeft.v != mObjectValues.rect.topLeft.v : ReadField(5, rect.height))
        rect.bottomRight.v = rect.topLeft.v + rect.height;
    if (isText)
        SayWhyTextKeepsHeight(5);
    CalcRectFields();

    // Field 6 is the angle, except for a round rectangle, where the corner radius comes first.
    if (mEditKind != K::roundRectangle) {
        ReadField(6, rect.angle);
        return;
    }
    ReadField(6, rect.cornerRadius);
    ReadField(7, rect.angle);
    LimitCornerRadius();
}

void TGEditHandler::LimitCornerRadius()
{
    RectEditRec& rect = mRecords.rect;
    // An unchanged record is left alone, since trimming its radius would look like an edit.
    // Otherwise a 40 by 20 rectangle limits a radius of 15 to 10. Width and height must be up to
    // date, so callers run CalcRectFields first.
    if (rect != mObjectValues.rect)
        rect.cornerRadius =
            std::min({std::abs(rect.cornerRadius), std::abs(rect.width) / 2, std::abs(rect.height) / 2});
}

void TGEditHandler::SayWhyTextKeepsHeight(unsigned long heightField) const
{
    double typed;
    SayUntilNextPress(u"The height of text depends on its lines: change the text size or the line spacing"_qs,
                      ReadField(heightField, typed));
}

void TGEditHandler::RecalcRtRectEdit()
{
    const auto recalAxis = [this](unsigned long centreField, unsigned long sizeField, double& low,
                                  double& high) {
        double centre = (low + high) / 2, size = high - low;
        const bool moved = ReadField(centreField, centre), resized = ReadField(sizeField, size);
        // Sides that nobody typed keep their exact values instead of being rebuilt with rounding.
        // With sides at 40 and 60, a typed size of 30 gives 35 and 65, as the centre stays at 50.
        if (moved || resized) {
            low = centre - size / 2;
            high = centre + size / 2;
        }
    };
    RectEditRec& rect = mRecords.rect;
    recalAxis(0, 2, rect.topLeft.h, rect.bottomRight.h);
    const bool isText = mEditKind == K::rotatedText; // its height depends on its lines
    // For text, kFieldCount stands in for the size field so that no typed height is used.
    recalAxis(1, isText ? kFieldCount : 3, rect.topLeft.v, rect.bottomRight.v);
    if (isText)
        SayWhyTextKeepsHeight(3);
    const bool isRound = mEditKind == K::rotatedRoundRectangle;
    ReadField(isRound ? 5 : 4, rect.angle);
    CalcRectFields();
    if (isRound) {
        ReadField(4, rect.cornerRadius);
        LimitCornerRadius();
    }
}

// Lines

void TGEditHandler::RecalLineEdit()
{
    LineEditRec& line = mRecords.line;
    // Kept whole, so that a refused rotation can take back all typed values at once.
    const LineEditRec old = line;
    const TGLine before(line.first, line.second);
    FieldsToCoordinate(0, 1, line.first);
    FieldsToCoordinate(2, 3, line.second);
    if (mEditKind == K::dimension && CanMoveSideways(mObject)) {
        // The part of a move that is perpendicular to the old line goes to the other end too, so
        // the dimension shifts parallel to itself. On a line from (0, 0) to (10, 0), a first end
        // typed as (0, 5) takes the second to (10, 5). Both parts are computed before either end
        // changes.
        const auto sideways = [&before](const TGPoint& end) { return end - before.PerpendicularPt(end); };
        const TGPoint first = sideways(line.first), second = sideways(line.second);
        line.first += second;
        line.second += first;
    }
    const double length = LineLength(line.first, line.second);
    if (ReadField(4, line.dx))
        line.second.h = line.first.h + line.dx;
    // The field counts in the direction of the rulers, so the value is converted back for the
    // record.
    if (double shown; ReadField(5, shown))
        line.second.v = line.first.v + AsRulersCount(shown);
    if (ReadField(6, line.length))
        RestrictLineLen(line.first, line.second, line.length);
    // Read after the length, so that a length typed together with it is used. Typed directions run
    // opposite to the angles DirectionOfAngle takes, hence the minus.
    if (double direction; ReadField(7, direction))
        line.second = line.first + DirectionOfAngle(-direction) * line.length;
    if (mEditKind == K::dimension) {
        SayUntilNextPress(u"Only the dimension has changed, not what it measures"_qs,
                          !NearlyEqual(LineLength(line.first, line.second), length, kCoincidence));
        const bool isHeld = WouldTurn(before, line.second - line.first) && !CanTurn(mObject);
        SayUntilNextPress(u"This dimension can't be rotated: type its length instead"_qs, isHeld);
        if (isHeld)
            line = old;
    }
    // Comes last, so the dependent values match the final ends, also after a refusal.
    CalcLineFields();
}

// Groups, symbols, references

void TGEditHandler::RecalGroupEditRec(GroupEditRec& record)
{
    // A size or scale of 0 is ignored, since nothing can be enlarged from it. Which scale gives a group its
    // size depends on its members.
    const bool isSymbol = mEditKind == K::symbol;
    const auto recalAxis = [this, isSymbol](unsigned long scaleField, unsigned long sizeField, double& scale,
                                            double& size) {
        // The size follows the ratio of the scales: 40 at scale 1 becomes 80 for a scale of 2, and
        // also for -2, since only the scale keeps the sign. An old scale of 0 has no ratio and
        // gives size 0, for which the next step ignores a typed size.
        if (double typed; ReadField(scaleField, typed) && typed != 0) {
            size *= scale != 0 ? std::abs(typed / scale) : 0;
            scale = typed;
        }
        if (double typed; ReadField(sizeField, typed) && typed != 0 && size != 0) {
            // For a symbol of width 40 at scale 1, a typed 60 gives scale 1.5 and -60 gives -1.5,
            // while the stored width is 60 both times. The scale must be computed before the old
            // size is overwritten.
            if (isSymbol)
                scale *= typed / size;
            size = isSymbol ? std::abs(typed) : typed;
        }
    };
    FieldsToCoordinate(0, 1, record.centre);
    recalAxis(2, 4, record.scaleX, record.width);
    recalAxis(3, 5, record.scaleY, record.height);
    ReadField(6, record.angle);
}

void TGEditHandler::RecalRefEditRec()
{
    GroupEditRec& reference = mRecords.group;
    FieldsToCoordinate(0, 1, reference.centre);
    // The single scale is kept in scaleX, without a sign: -2 is stored as 2, and 0 is ignored.
    if (double scale; ReadField(2, scale) && scale != 0)
        reference.scaleX = std::abs(scale);
    ReadField(3, reference.angle);
}

// Operations

void TGEditHandler::RecalContextEdit()
{
    ContextRec& context = mRecords.context;
    // Rotation and offset have a single field; only a fillet has two that depend on each other.
    if (mEditKind != K::fillet) {
        ReadField(0, mEditKind == K::rotation ? context.rotation : context.offset);
        return;
    }
    ReadField(0, context.filletRadius);
    // The diameter wins if both were typed. Both are then made positive and consistent: a radius
    // of -3 becomes 3 with a diameter of 6.
    if (ReadField(1, context.filletDiameter))
        context.filletRadius = context.filletDiameter / 2;
    context.filletRadius = std::abs(context.filletRadius);
    context.filletDiameter = 2 * context.filletRadius;
}
