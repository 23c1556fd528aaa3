/*
 * Reads and changes the geometry, text and dimension values of a drawing object through one set of
 * accessors, whatever its kind. Two stores lie behind them: the rectangle mDataRect, with the
 * flags mH1 and mV1 for lines, and mRecord, which holds one kind-specific record at a time. An
 * accessor asks RecordAs() for the record type it needs and gets null when the object holds
 * another one. Getters then fall back to a neutral value such as 0, or to the rectangle, while
 * setters usually log the call. Changes end in SetChanged(), directly or through a shared setter
 * such as ReplaceRecord() or SetDataRect().
 */
#include "Tessagramdb/Object/TGObject.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Text/TGText.h"

#include <numbers>

// Logs a call to a setter for something that the object's kind doesn't have.
#define TG_LOG_FOREIGN_SETTER() TGLogInfo("%s on a %s", __func__, qUtf8Printable(ObjectName()))

namespace {

using T = TGObjectType;

// The kinds whose direction is kept in mH1 and mV1. A dimension line is left out because its end
// points are in its own record.
bool IsLine(T type)
{
    return type == T::line || type == T::guideLine;
}

} // namespace

void TGObject::ReplaceRecord(TGKindRecord record)
{
    // The record type has to keep matching the object's kind, so a record of another type is
    // refused and the old one stays. A polygon given to a point object, for example, only leads to
    // a log entry.
    if (record.index() != mRecord.index()) {
        TGLogInfo("The record of another kind for a %s", qUtf8Printable(ObjectName()));
        return;
    }
    mRecord = std::move(record);
    SetChanged();
}

// The data rectangle, points

void TGObject::SetDataRect(const TGRect& rect)
{
    mDataRect = rect;
    SetChanged();
}

// For a point object the rectangle has no size, so its middle is the point itself. Other kinds get
// the center of their rectangle.
TGPoint TGObject::DataPoint() const
{
    return mDataRect.MidPt();
}

void TGObject::SetDataPoint(const TGPoint& point)
{
    if (mType != T::point) {
        TG_LOG_FOREIGN_SETTER();
        return;
    }
    // Both corners are the same point, which is what lets DataPoint() return it unchanged.
    SetDataRect(TGRect(point.h, point.v, point.h, point.v));
}

TGPointStyle TGObject::PointStyle() const
{
    const auto* data = RecordAs<TGPointData>();
    return data ? data->style : 0;
}

void TGObject::SetPointStyle(TGPointStyle style)
{
    // The record is written as a whole, so the present size is passed along with the new style.
    // SetPointData() also reports the change.
    if (auto* data = RecordAs<TGPointData>())
        SetPointData({style, data->size});
    else
        TG_LOG_FOREIGN_SETTER();
}

long TGObject::PointSize() const
{
    const auto* data = RecordAs<TGPointData>();
    return data ? data->size : 0;
}

void TGObject::SetPointSize(long size)
{
    if (auto* data = RecordAs<TGPointData>())
        SetPointData({data->style, size});
    else
        TG_LOG_FOREIGN_SETTER();
}

void TGObject::SetPointData(const TGPointData& data)
{
    if (auto* own = RecordAs<TGPointData>()) {
        *own = data;
        SetChanged();
    } else {
        TG_LOG_FOREIGN_SETTER();
    }
}

// Lines: stored as a rectangle and the corner where they start

void TGObject::GetLinePts(TGPoint& start, TGPoint& end) const
{
    const TGLine line = Line();
    start = line.p1;
    end = line.p2;
}

TGLine TGObject::Line() const
{
    // A dimension line has its real end points in the record, so the rectangle and the flags are
    // not used for it.
    if (const auto* dimension = RecordAs<TGDimensionDataRef>())
        return dimension->Line();
    // The flags tell at which corner the line starts: mH1 for the right edge, mV1 for the bottom.
    // With left 10, right 30, top 5 and bottom 20, mH1 set and mV1 clear, the line runs from (30,
    // 5) to (10, 20).
    const TGRect& r = mDataRect;
    return {TGPoint(mH1 ? r.right : r.left, mV1 ? r.bottom : r.top),
            TGPoint(mH1 ? r.left : r.right, mV1 ? r.top : r.bottom)};
}

void TGObject::SetLinePts(const TGPoint& start, const TGPoint& end)
{
    if (auto* dimension = RecordAs<TGDimensionDataRef>()) {
        dimension->SetLine({start, end});
        SetChanged();
    } else if (IsLine(mType)) {
        // The direction is noted apart from the rectangle, which can't express it. From (30, 5) to
        // (10, 20) mH1 becomes true and mV1 false. If both ends have the same coordinate the flag
        // is false, which does no harm, since the two edges coincide. The flags are set first so
        // that SetChanged(), called by SetDataRect(), runs when flags and rectangle agree.
        mH1 = start.h > end.h;
        mV1 = start.v > end.v;
        SetDataRect(TGRect(start, end));
    } else {
        TG_LOG_FOREIGN_SETTER();
    }
}

void TGObject::SetLine(const TGLine& line)
{
    SetLinePts(line.p1, line.p2);
}

void TGObject::SetLine(const TGLine& line, double minimum)
{
    // A line that is exactly as long as the minimum is rejected too. The object then keeps its old
    // line, and nothing is logged or marked as changed.
    if (line.Length() > minimum)
        SetLine(line);
}

bool TGObject::H1() const
{
    const TGLine line = Line();
    // For a dimension line the answer is worked out from the end points in its record, since
    // SetLinePts() doesn't update mH1 for that kind.
    return mType == T::dimLine ? line.p1.h > line.p2.h : mH1;
}

void TGObject::SetH1(bool right)
{
    if (!IsLine(mType)) {
        TG_LOG_FOREIGN_SETTER();
        return;
    }
    // Only the starting corner moves to the other side. The rectangle stays, so the line is
    // mirrored within it.
    mH1 = right;
    SetChanged();
}

bool TGObject::V1() const
{
    const TGLine line = Line();
    return mType == T::dimLine ? line.p1.v > line.p2.v : mV1;
}

void TGObject::SetV1(bool bottom)
{
    if (!IsLine(mType)) {
        TG_LOG_FOREIGN_SETTER();
        return;
    }
    mV1 = bottom;
    SetChanged();
}

// Rotated objects and arcs

TGRect TGObject::UnRtRect() const
{
    if (const auto* rotation = RecordAs<TGRotationDataRef>())
        return rotation->UnRtRect();
    if (const auto* roundRect = RecordAs<TGRoundRectDataRef>())
        return roundRect->UnRtRect();
    // A text record can hold a null pointer, hence the second test. Such an object gets its data
    // rectangle, as do images, pictures and PDFs, which have an angle but no branch here.
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->Bounds();
    return mDataRect;
}

// Tests the record types in the order of UnRtRect(). A text is handed to SetTextRect(), which
// decides between moving and resizing and calls SetChanged() itself, so that branch returns early.
void TGObject::SetUnRtRect(const TGRect& rect)
{
    if (auto* rotation = RecordAs<TGRotationDataRef>())
        rotation->SetUnRtRect(rect);
    else if (auto* roundRect = RecordAs<TGRoundRectDataRef>())
        roundRect->SetUnRtRect(rect);
    else if (RecordAs<TGTextDataRef>())
        return SetTextRect(rect);
    else
        mDataRect = rect;
    SetChanged();
}

double TGObject::RotationAngle() const
{
    if (const auto* rotation = RecordAs<TGRotationDataRef>())
        return rotation->RotationAngle();
    if (const auto* roundRect = RecordAs<TGRoundRectDataRef>())
        return roundRect->RotationAngle();
    if (const auto* image = RecordAs<TGImageDataRef>())
        return image->RotationAngle();
    if (const auto* picture = RecordAs<TGPICTDataRef>())
        return picture->RotationAngle();
    if (const auto* pdf = RecordAs<TGPDFDataRef>())
        return pdf->RotationAngle();
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->Angle();
    return 0;
}

// The branches mirror those of RotationAngle(). A new record type with an angle needs one in both
// methods, or the angle could be read but not set.
void TGObject::SetRotationAngle(double angle)
{
    if (auto* rotation = RecordAs<TGRotationDataRef>())
        rotation->SetRotationAngle(angle);
    else if (auto* roundRect = RecordAs<TGRoundRectDataRef>())
        roundRect->SetRotationAngle(angle);
    else if (auto* image = RecordAs<TGImageDataRef>())
        image->SetRotationAngle(angle);
    else if (auto* picture = RecordAs<TGPICTDataRef>())
        picture->SetRotationAngle(angle);
    else if (auto* pdf = RecordAs<TGPDFDataRef>())
        pdf->SetRotationAngle(angle);
    else if (auto* text = RecordAs<TGTextDataRef>(); text && *text)
        (*text)->SetAngle(angle);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

TGRotationDataRef TGObject::RotationData() const
{
    const auto* rotation = RecordAs<TGRotationDataRef>();
    return rotation ? *rotation : TGRotationDataRef();
}

/// Works on any kind, since objects get the record before they change to a rotated kind.
void TGObject::SetRotationData(const TGRotationDataRef& data)
{
    // The assignment bypasses the check in ReplaceRecord(), which would refuse this record while
    // the object still holds that of its former kind. Until the caller changes the kind too, mType
    // and the record don't match.
    mRecord = data;
    SetChanged();
}

double TGObject::StartAngle() const
{
    const auto* rotation = RecordAs<TGRotationDataRef>();
    return rotation ? rotation->StartAngle() : 0;
}

void TGObject::SetStartAngle(double angle)
{
    if (auto* rotation = RecordAs<TGRotationDataRef>())
        rotation->SetStartAngle(angle);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

double TGObject::ArcAngle() const
{
    const auto* rotation = RecordAs<TGRotationDataRef>();
    return rotation ? rotation->ArcAngle() : 0;
}

void TGObject::SetArcAngle(double angle)
{
    if (auto* rotation = RecordAs<TGRotationDataRef>())
        rotation->SetArcAngle(angle);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

void TGObject::GetArcPoints(TGPoint& start, TGPoint& end) const
{
    // Both points are cleared first, so that callers get defined values for objects without a
    // rotation record.
    start = end = TGPoint();
    if (const auto* rotation = RecordAs<TGRotationDataRef>()) {
        // GetArcPt() is given angles that are a quarter turn less than the stored ones. A start
        // angle of 0 and an arc angle of pi / 2 lead to calls with -pi / 2 and 0. The rotation of
        // the whole object is passed separately.
        const double first = rotation->StartAngle() - std::numbers::pi / 2;
        start = GetArcPt(rotation->UnRtRect(), first, rotation->RotationAngle());
        end = GetArcPt(rotation->UnRtRect(), first + rotation->ArcAngle(), rotation->RotationAngle());
    }
}

void TGObject::ReverseArc()
{
    if (auto* rotation = RecordAs<TGRotationDataRef>()) {
        // The old end becomes the start, and the arc runs back from there: start 0.5 and arc 1
        // become start 1.5 and arc -1, which ends at 0.5 again. The start has to be set first,
        // because it needs the arc angle with its old sign. In the other order it would become
        // -0.5.
        rotation->SetStartAngle(rotation->StartAngle() + rotation->ArcAngle());
        rotation->SetArcAngle(-rotation->ArcAngle());
        SetChanged();
    }
}

double TGObject::OvalRad() const
{
    const auto* roundRect = RecordAs<TGRoundRectDataRef>();
    return roundRect ? roundRect->CornerSize() : 0;
}

void TGObject::SetOvalRad(double diameter)
{
    if (auto* roundRect = RecordAs<TGRoundRectDataRef>())
        roundRect->SetCornerSize(diameter);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

void TGObject::SetRoundRectData(const TGRoundRectDataRef& data)
{
    ReplaceRecord(data);
}

// Polygons and hatch lines

TGPolygonRef TGObject::PolygonRef() const
{
    if (const auto* polygon = RecordAs<TGPolygonRef>())
        return *polygon;
    TGLogInfo("PolygonRef of a %s", qUtf8Printable(ObjectName()));
    return TGPolygonRef();
}

void TGObject::SetPolygonRef(const TGPolygonRef& polygon)
{
    ReplaceRecord(polygon);
}

TGPoint TGObject::PolyPoints(unsigned long index) const
{
    const auto* polygon = RecordAs<TGPolygonRef>();
    // The index is compared as an unsigned number before it is narrowed to int, so a huge index
    // can't turn into a valid one. Beyond the end the result is a default point.
    return polygon && index < (unsigned long)polygon->size() ? polygon->GetPoint(int(index)) : TGPoint();
}

void TGObject::SetPolyPoints(unsigned long index, TGPoint point)
{
    if (auto* polygon = RecordAs<TGPolygonRef>()) {
        // An index beyond the end leaves the points alone without a log entry, but the object
        // still counts as changed.
        if (index < (unsigned long)polygon->size())
            polygon->SetPoint(int(index), point);
        SetChanged();
    } else {
        TG_LOG_FOREIGN_SETTER();
    }
}

TGRect TGObject::PolyBBox() const
{
    const auto* polygon = RecordAs<TGPolygonRef>();
    return polygon ? polygon->Bounds() : TGRect();
}

bool TGObject::Closed() const
{
    const auto* polygon = RecordAs<TGPolygonRef>();
    return polygon && polygon->Closed();
}

void TGObject::SetClosed(bool closed)
{
    if (auto* polygon = RecordAs<TGPolygonRef>())
        polygon->SetClosed(closed);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

unsigned long TGObject::HatchPointsSize() const
{
    const auto* vectors = RecordAs<TGVectorDataRef>();
    return vectors ? vectors->Points().size() : 0;
}

TGPoint TGObject::GetHatchPt(unsigned long index) const
{
    // HatchPointsSize() is 0 for other kinds, so the index test also guarantees that RecordAs()
    // doesn't return null here. SetHatchPt() relies on the same test.
    return index < HatchPointsSize() ? RecordAs<TGVectorDataRef>()->Points()[index] : TGPoint();
}

void TGObject::SetHatchPt(unsigned long index, const TGPoint& point)
{
    if (index < HatchPointsSize())
        RecordAs<TGVectorDataRef>()->Points()[index] = point;
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

TGVectorDataRef TGObject::VectorData() const
{
    const auto* vectors = RecordAs<TGVectorDataRef>();
    return vectors ? *vectors : TGVectorDataRef();
}

void TGObject::SetVectorData(const TGVectorDataRef& data)
{
    ReplaceRecord(data);
}

// Dimensions. A dimension arc keeps its record inside the rotation record.

TGDimensionDataRef TGObject::DimData() const
{
    // A dimension line holds the record directly, a dimension arc inside its rotation record.
    // Callers can therefore treat both kinds alike. For other kinds the result is a default
    // handle.
    if (const auto* dimension = RecordAs<TGDimensionDataRef>())
        return *dimension;
    if (const auto* rotation = RecordAs<TGRotationDataRef>())
        return rotation->DimData();
    return TGDimensionDataRef();
}

void TGObject::SetDimData(const TGDimensionDataRef& data)
{
    auto* rotation = RecordAs<TGRotationDataRef>();
    // Only a dimension arc puts the data into its rotation record, where DimData() looks for it,
    // and so keeps its angles. In other cases the data has to replace the whole record, and
    // ReplaceRecord() checks that it fits.
    if (!rotation || mType != T::dimArc)
        return ReplaceRecord(data);
    rotation->SetDimData(data);
    SetChanged();
}

// Defines a getter and a setter that pass a value on to the dimension record. The getter gives a
// zero or an empty string for other kinds. The setter works on the temporary handle from
// DimData(), so it depends on that handle referring to the object's own record and not to a copy.
// In the log, __func__ is the name of the generated setter.
#define TG_DIMENSION_VALUE(Type, Argument, Getter, Setter)                                                   \
    Type TGObject::Getter() const                                                                            \
    {                                                                                                        \
        return WhatObjInSet(T::dimLine, T::dimArc) ? Type(DimData().Getter()) : Type();                      \
    }                                                                                                        \
    void TGObject::Setter(Argument value)                                                                    \
    {                                                                                                        \
        if (WhatObjInSet(T::dimLine, T::dimArc))                                                             \
            DimData().Setter(value);                                                                         \
        else                                                                                                 \
            TG_LOG_FOREIGN_SETTER();                                                                         \
        SetChanged();                                                                                        \
    }

// The first argument is the type returned and the second the type of the setter's parameter. They
// differ only for the text, which is passed by reference.
TG_DIMENSION_VALUE(quint16, quint16, DimFlags, SetDimFlags)
TG_DIMENSION_VALUE(QString, const QString&, DimText, SetDimText)
TG_DIMENSION_VALUE(int, int, Units, SetUnits)
TG_DIMENSION_VALUE(int, int, Accuracy, SetAccuracy)
TG_DIMENSION_VALUE(int, int, SecondaryUnits, SetSecondaryUnits)
TG_DIMENSION_VALUE(int, int, SecondaryAccuracy, SetSecondaryAccuracy)
TG_DIMENSION_VALUE(int, int, NumTolerances, SetNumTolerances)
TG_DIMENSION_VALUE(double, double, Tolerance1, SetTolerance1)
TG_DIMENSION_VALUE(double, double, Tolerance2, SetTolerance2)
TG_DIMENSION_VALUE(int, int, TextJustification, SetTextJustification)

bool TGObject::DimFlag(short bit) const
{
    // The shift binds tighter than the bitwise and. With flags 5 and bit 2 this is (5 >> 2) & 1,
    // which is 1.
    return DimFlags() >> bit & 1;
}

void TGObject::SetDimFlag(short bit, bool on)
{
    // The flags are read, changed in one bit and written back, so the others survive. Clearing bit
    // 0 of 5 gives 5 & ~1, which is 4.
    const int mask = 1 << bit;
    SetDimFlags((unsigned short)(on ? DimFlags() | mask : DimFlags() & ~mask));
}

// Text, of dimensions and of text objects

TGRect TGObject::TextRect() const
{
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->Bounds();
    return WhatObjInSet(T::dimLine, T::dimArc) ? DimData().TextRect() : TGRect();
}

void TGObject::SetTextRect(const TGRect& rect)
{
    if (auto* text = RecordAs<TGTextDataRef>(); text && *text) {
        // SetBounds() converts a caption to a paragraph when the width changes. Rounding errors of a move or
        // a rotation must not do that.
        constexpr double kRounding = 1e-6;
        const TGRect old = (*text)->Bounds();
        // Both sizes have to match for a plain move. A width that goes from 50 to 50.0000001
        // counts as unchanged, so the text is only offset by the distance between the top left
        // corners. A width of 51 goes to SetBounds().
        if (std::abs(old.Width() - rect.Width()) <= kRounding &&
            std::abs(old.Height() - rect.Height()) <= kRounding)
            (*text)->Offset(TGPoint(rect.left - old.left, rect.top - old.top));
        else
            (*text)->SetBounds(rect);
    } else if (WhatObjInSet(T::dimLine, T::dimArc)) {
        DimData().SetTextRect(rect);
    } else {
        TG_LOG_FOREIGN_SETTER();
    }
    SetChanged();
}

void TGObject::SetTextCenterPt(const TGPoint& center)
{
    TGRect rect = TextRect();
    // The rectangle keeps its size, so SetTextRect() treats this as a move of a text object. A
    // rectangle from (0, 0) to (40, 10) has its middle at (20, 5). For the center (100, 50) it is
    // moved by (80, 45).
    rect.Offset(center - rect.MidPt());
    SetTextRect(rect);
}

Platform::Font TGObject::TextFont() const
{
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->TextFont();
    return DimData().TextFont();
}

void TGObject::SetTextFont(const Platform::Font& font)
{
    // A text record with a null pointer is handled like an object without text, here and in the
    // size and style setters below.
    if (auto* text = RecordAs<TGTextDataRef>(); text && *text)
        (*text)->SetTextFont(font);
    else if (WhatObjInSet(T::dimLine, T::dimArc))
        DimData().SetTextFont(font);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

double TGObject::TextSize() const
{
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->TextSize();
    return WhatObjInSet(T::dimLine, T::dimArc) ? DimData().TextSize() : 0;
}

void TGObject::SetTextSize(double size)
{
    if (auto* text = RecordAs<TGTextDataRef>(); text && *text)
        (*text)->SetTextSize(size);
    else if (WhatObjInSet(T::dimLine, T::dimArc))
        DimData().SetTextSize(size);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}

unsigned long TGObject::TextStyle() const
{
    if (const auto* text = RecordAs<TGTextDataRef>(); text && *text)
        return (*text)->TextFace();
    return WhatObjInSet(T::dimLine, T::dimArc) ? DimData().TextTraits() : 0;
}

void TGObject::SetTextStyle(unsigned long traits)
{
    if (auto* text = RecordAs<TGTextDataRef>(); text && *text)
        (*text)->SetFontTraits(traits);
    else if (WhatObjInSet(T::dimLine, T::dimArc))
        DimData().SetTextTraits(traits);
    else
        TG_LOG_FOREIGN_SETTER();
    SetChanged();
}
