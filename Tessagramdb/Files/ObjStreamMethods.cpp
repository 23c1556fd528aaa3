/*
 * Converts the fields that are particular to each kind of object to and from the file. Each kind
 * has a writing and a reading function, and the constants after them enter these pairs in the
 * method table by object type. Fields carry no names or tags, so both functions of a pair must
 * agree on order and width, and the stream version alone tells which fields are there. Rounded
 * rectangles, PDFs, pictures and PostScript have records that read themselves; their functions
 * follow at the end and use the same version constants.
 */
#include "Kitextras/Strings.h"
#include "QuorCommon/TGLog.h"
#include "Shimlayer/QDFonts.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Files/CFontMapper.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/OldObjectStreams.h"
#include "Tessagramdb/Object/CStickyNote.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QBuffer>
#include <QImageWriter>

#include <cmath>
#include <stdexcept>

// What each kind of object writes after its envelope. Kinds that only need their data rectangle write
// nothing.

using T = TGObjectType;

namespace {

/// The stream versions in which these fields were added.
enum Since : qint64 {
    // A field exists from its version on: with 2 here, a stream of version 2 has the angle and one
    // of version 1 does not.
    kPictureAngle = 2,
    kPointMark = 4,
    kPictureCrop = 6,
    kPDF = 7,
    kDimensionTextStyle = 12,
    kPointStyle = 29,
    kText = 42,
    kSecondaryUnits = 53,
    kEncodedImage = 54,
    kImageCrop = 56,
    kImagePen = 57,
    kRoundRectRecord = 60,
    kStickyNotes = 66,
    kCurrentForms = 70, ///< fonts and texts by name, external kinds by identifier
};

// Lines

void PutLineStream(const TGObject* object, TGStreamBase& stream)
{
    stream.PutSInt8(object->H1());
    stream.PutSInt8(object->V1());
}

void GetLineStream(TGObject* object, TGStreamBase& stream)
{
    // Both bytes are read before the object is touched, so a read that throws leaves its direction
    // as it was.
    const bool right = stream.GetSInt8() != 0;
    const bool bottom = stream.GetSInt8() != 0;
    object->SetH1(right);
    object->SetV1(bottom);
}

// Dimensions

constexpr QChar kOldToleranceMarker = u'\x02C7'; // byte 0xFF of Mac OS Roman
constexpr qint16 kOldFontNumber = 22;

/// The field for the text size contains whole points; the font has the exact size. In older files, the two
/// sizes can differ.
double SizeWithFraction(qint16 stored, const Platform::Font& font)
{
    // A stored 12 with a font of 12.5 points gives 12.5, since the whole part agrees. With a font
    // of 10 points it gives 12, so the field wins.
    return std::trunc(font.Size()) == stored ? font.Size() : stored;
}

void PutDimData(const TGDimensionDataRef& dimension, bool withLine, TGStreamBase& stream)
{
    if (withLine) {
        stream.PutTGPoint(dimension.Line().p1);
        stream.PutTGPoint(dimension.Line().p2);
    }
    stream.PutTGRect(dimension.TextRect());
    // The conversion cuts off the fraction: 12.7 is stored as 12. From version 70 the font below
    // carries the exact size, and SizeWithFraction finds it again; before that the fraction is
    // lost.
    stream.PutSInt16(qint16(dimension.TextSize()));
    // Earlier versions have only a number here. The same one is written for every font, so writing
    // version 69 does not keep the font.
    if (stream.streamVersion >= kCurrentForms)
        stream.PutFont(dimension.TextFont().WithSize(dimension.TextSize()));
    else
        stream.PutSInt16(kOldFontNumber);
    if (stream.streamVersion >= kDimensionTextStyle)
        stream.PutSInt16(qint16(dimension.TextTraits()));
    stream.PutSInt8(qint8(dimension.TextJustification()));
    stream.PutSInt8(qint8(dimension.Accuracy()));
    stream.PutSInt8(qint8(dimension.Units()));
    stream.PutSInt8(qint8(dimension.NumTolerances()));
    // A tolerance takes up space only if the number of tolerances calls for it. The reader
    // therefore needs that number first, and sets a tolerance that was not stored to 0.
    if (dimension.NumTolerances() >= kOneTolerance)
        stream.PutDouble(dimension.Tolerance1());
    if (dimension.NumTolerances() >= kTwoTolerances)
        stream.PutDouble(dimension.Tolerance2());
    stream.PutUInt16(dimension.DimFlags());
    if (stream.streamVersion >= kCurrentForms) {
        stream.PutQString(dimension.DimText());
    } else {
        QString text = dimension.DimText();
        // Has to come before the conversion to bytes, so that the marker becomes the byte 0xFF
        // that old files use. GetDimData does the reverse: it decodes first and then replaces.
        text.replace(dimensionToleranceMarker, kOldToleranceMarker);
        stream.PutString(MacRomanBytes(text).toStdString());
    }
    if (stream.streamVersion >= kSecondaryUnits) {
        stream.PutSInt8(qint8(dimension.SecondaryUnits()));
        stream.PutSInt8(qint8(dimension.SecondaryAccuracy()));
    }
}

/// Old drawings identify fonts by number.
Platform::Font GetTextFont(TGStreamBase& stream, double size)
{
    if (stream.streamVersion >= kCurrentForms)
        return stream.GetFont();
    const qint16 number = stream.GetSInt16();
    // Numbers are those of the file, and the map translates them. A stream without a map uses them
    // as they are.
    CFontMapper* const mapper = stream.FontMap();
    return QD::LegacyFontIDToFont(mapper ? mapper->GetFontIdentity(number) : number, size, 0);
}

TGDimensionDataRef GetDimData(bool withLine, TGStreamBase& stream)
{
    TGDimensionDataRef dimension;
    if (withLine) {
        // The two declarators are evaluated from left to right, so the start is read first. As
        // arguments of one call, the reads would have no fixed order.
        const TGPoint start = stream.GetTGPoint(), end = stream.GetTGPoint();
        dimension.SetLine({start, end});
    }
    dimension.SetTextRect(stream.GetTGRect());
    const qint16 size = stream.GetSInt16();
    // The size comes before the font in the file and is needed to make a font from an old number.
    // The final size can only be set afterwards, because it is compared with that of the font.
    dimension.SetTextFont(GetTextFont(stream, size));
    dimension.SetTextSize(SizeWithFraction(size, dimension.TextFont()));
    // Read as unsigned although written as signed, so that the highest bit is not extended: 0x8000
    // becomes 32768, not -32768.
    if (stream.streamVersion >= kDimensionTextStyle)
        dimension.SetTextTraits((unsigned long)stream.GetUInt16());
    dimension.SetTextJustification(stream.GetSInt8());
    dimension.SetAccuracy(stream.GetSInt8());
    dimension.SetUnits(stream.GetSInt8());
    dimension.SetNumTolerances(stream.GetSInt8());
    dimension.SetTolerance1(dimension.NumTolerances() >= kOneTolerance ? stream.GetDouble() : 0);
    dimension.SetTolerance2(dimension.NumTolerances() >= kTwoTolerances ? stream.GetDouble() : 0);
    dimension.SetDimFlags(stream.GetUInt16());
    if (stream.streamVersion >= kCurrentForms) {
        dimension.SetDimText(stream.GetQString());
    } else {
        QString text = StringWithMacRoman(QByteArray::fromStdString(stream.GetString()));
        text.replace(kOldToleranceMarker, dimensionToleranceMarker);
        dimension.SetDimText(text);
    }
    if (stream.streamVersion >= kSecondaryUnits) {
        dimension.SetSecondaryUnits(stream.GetSInt8());
        dimension.SetSecondaryAccuracy(stream.GetSInt8());
    }
    return dimension;
}

void PutDimLineStream(const TGObject* object, TGStreamBase& stream)
{
    PutLineStream(object, stream);
    PutDimData(object->DimData(), true, stream);
}

void GetDimLineStream(TGObject* object, TGStreamBase& stream)
{
    // Passes over both direction bytes of PutLineStream with a single 16-bit read.
    stream.GetSInt16(); // the line itself has this direction
    object->SetDimData(GetDimData(true, stream));
}

// Rotated objects

void PutArcStream(const TGObject* object, TGStreamBase& stream)
{
    stream.PutTGRect(object->UnRtRect());
    stream.PutDouble(object->StartAngle());
    stream.PutDouble(object->ArcAngle());
}

void GetArcStream(TGObject* object, TGStreamBase& stream)
{
    object->SetUnRtRect(stream.GetTGRect());
    object->SetStartAngle(stream.GetDouble());
    object->SetArcAngle(stream.GetDouble());
}

void PutRtArcStream(const TGObject* object, TGStreamBase& stream)
{
    PutArcStream(object, stream);
    stream.PutDouble(object->RotationAngle());
}

void GetRtArcStream(TGObject* object, TGStreamBase& stream)
{
    GetArcStream(object, stream);
    object->SetRotationAngle(stream.GetDouble());
}

void PutDimArcStream(const TGObject* object, TGStreamBase& stream)
{
    PutRtArcStream(object, stream);
    // The flag must be the same as in GetDimArcStream. With true, the two points of a line would
    // be added, and all later fields would be read from the wrong place.
    PutDimData(object->DimData(), false, stream);
}

void GetDimArcStream(TGObject* object, TGStreamBase& stream)
{
    GetRtArcStream(object, stream);
    object->SetDimData(GetDimData(false, stream));
}

void PutRtRectStream(const TGObject* object, TGStreamBase& stream)
{
    stream.PutTGRect(object->UnRtRect());
    stream.PutDouble(object->RotationAngle());
}

void GetRtRectStream(TGObject* object, TGStreamBase& stream)
{
    object->SetUnRtRect(stream.GetTGRect());
    object->SetRotationAngle(stream.GetDouble());
}

void PutRoundRectStream(const TGObject* object, TGStreamBase& stream)
{
    // The corner size is in every version. With the two later fields, the order is that of
    // TGRoundRectDataRef::Get, with the angle before the rectangle, unlike in PutRtRectStream.
    stream.PutDouble(object->OvalRad());
    if (stream.streamVersion >= kRoundRectRecord) {
        stream.PutDouble(object->RotationAngle());
        stream.PutTGRect(object->UnRtRect());
    }
}

void GetRoundRectStream(TGObject* object, TGStreamBase& stream)
{
    TGRoundRectDataRef record;
    if (stream.streamVersion >= kRoundRectRecord) {
        record.Get(stream);
    } else {
        record.SetCornerSize(stream.GetDouble());
        // Before version 60 only the corner size was stored. The rectangle is taken from the
        // object, so its data rectangle must have been read already.
        record.SetUnRtRect(object->DataRect());
    }
    object->SetRoundRectData(record);
}

// Points and curves

void PutPolyStream(const TGObject* object, TGStreamBase& stream)
{
    PutPoly(object->PolygonRef(), stream);
}

void GetPolyStream(TGObject* object, TGStreamBase& stream)
{
    object->SetPolygonRef(GetPoly(stream));
}

void PutPointStream(const TGObject* object, TGStreamBase& stream)
{
    // Fills a field that GetPointStream reads and ignores.
    stream.PutSInt16(0);
    if (stream.streamVersion >= kPointStyle) {
        stream.PutSInt16(qint16(object->PointStyle()));
        stream.PutSInt16(qint16(object->PointSize()));
    }
}

void GetPointStream(TGObject* object, TGStreamBase& stream)
{
    // Versions before 4 have nothing here, and versions 4 to 28 only the ignored number. In both
    // cases the object keeps the style and size it has.
    if (stream.streamVersion >= kPointMark)
        stream.GetSInt16();
    if (stream.streamVersion >= kPointStyle) {
        object->SetPointStyle(stream.GetSInt16());
        object->SetPointSize(stream.GetSInt16());
    }
}

// Goes to CheckCount together with a number of points, so that a damaged count is refused before
// memory for it is reserved.
constexpr qint64 kPointBytes = 16;

void PutHatchStream(const TGObject* object, TGStreamBase& stream)
{
    const TGVectorDataRef vectors = object->VectorData();
    stream.PutUInt32(quint32(vectors.Points().size()));
    for (const TGPoint& point : vectors.Points())
        stream.PutTGPoint(point);
}

void GetHatchStream(TGObject* object, TGStreamBase& stream)
{
    const quint32 count = stream.GetUInt32();
    if (!stream.CheckCount(count, kPointBytes))
        throw std::runtime_error("corrupt hatch");
    // Fills the points in place. No setter follows, so this relies on VectorData returning a
    // handle that shares its data with the object.
    std::vector<TGPoint>& points = object->VectorData().Points();
    points.resize(count);
    for (TGPoint& point : points)
        point = stream.GetTGPoint();
}

/// The values in the file, where each element is one byte.
enum PathElement : quint8 { kMove, kLine, kCurve, kClose };

// Elements and points are stored as two arrays, each after its count, so both are collected before
// anything is written. A path of move, curve and close becomes the count 3, the bytes 0, 2 and 3,
// the count 4 and four points.
void PutPathStream(const TGObject* object, TGStreamBase& stream)
{
    std::vector<quint8> elements;
    std::vector<TGPoint> points;
    object->Path().ForAll(
        [&](const TGPoint& point) {
            elements.push_back(kMove);
            points.push_back(point);
        },
        [&](const TGPoint& point) {
            elements.push_back(kLine);
            points.push_back(point);
        },
        [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
            elements.push_back(kCurve);
            points.insert(points.end(), {control1, control2, end});
        },
        [&] { elements.push_back(kClose); });
    stream.PutUInt32(quint32(elements.size()));
    for (const quint8 element : elements)
        stream.PutUInt8(element);
    stream.PutUInt32(quint32(points.size()));
    for (const TGPoint& point : points)
        stream.PutTGPoint(point);
}

void GetPathStream(TGObject* object, TGStreamBase& stream)
{
    const quint32 elementCount = stream.GetUInt32();
    if (!stream.CheckCount(elementCount))
        throw std::runtime_error("corrupt path");
    std::vector<quint8> elements(elementCount);
    for (quint8& element : elements)
        element = stream.GetUInt8();
    const quint32 pointCount = stream.GetUInt32();
    if (!stream.CheckCount(pointCount, kPointBytes))
        throw std::runtime_error("corrupt path");
    std::vector<TGPoint> points(pointCount);
    for (TGPoint& point : points)
        point = stream.GetTGPoint();

    TGPath path;
    std::size_t next = 0;
    for (const quint8 element : elements) {
        // A curve takes three points, closing takes none. Unknown values count as 1 here, but the
        // next test refuses them.
        const std::size_t needed = element == kCurve ? 3 : element == kClose ? 0 : 1;
        // Must come before the points are used. With the elements move and curve but only three
        // points, the curve starts at 1 and needs 3, and 1 + 3 > 3 is refused. Points left over at
        // the end are ignored.
        if (element > kClose || next + needed > points.size())
            throw std::runtime_error("corrupt path");
        // For a closing element at the end this points just past the last point, which is allowed
        // as long as it is not read.
        const TGPoint* point = points.data() + next;
        next += needed;
        switch (element) {
        case kMove:
            path.MoveTo(*point);
            break;
        case kLine:
            path.LineTo(*point);
            break;
        case kCurve:
            path.CurveTo(point[0], point[1], point[2]);
            break;
        case kClose:
            path.ClosePath();
            break;
        }
    }
    // Set only when all elements were valid, so damaged data does not leave half a path in the
    // object.
    object->SetPath(path);
}

// Groups

void PutGroupStream(const TGObject* object, TGStreamBase& stream)
{
    const TGGroupDataRef group = object->GroupData();
    stream.PutData(group.Data());
    PutList(group.List(), stream);
    if (stream.streamVersion >= kCurrentForms)
        group.ExternalKind().Put(stream);
}

/// In old drawings, leaders could be filled, and had an arrow at the text.
void RepairLeader(const TGObject& group)
{
    // The members are used by index without a check, so GroupStructureValid must have accepted the
    // group before. Nothing is set back: the changes reach the group because the list shares its
    // objects.
    TGObjectList members = group.GroupList();
    TGObject* leader = nullptr;
    switch (group.SpecialGroupKind()) {
    case TGGroupType::radDim:
    case TGGroupType::diamDim:
        // In these two kinds the second member is not necessarily a leader; only a polygon is
        // treated as one.
        leader = members[1].ObjectType() == T::poly ? &members[1] : nullptr;
        break;
    case TGGroupType::leaderDim:
        leader = &members[0];
        break;
    default:
        break;
    }
    if (leader) {
        leader->SetFillPattern(kNonePat());
        leader->SetArrowAtEnd(false);
    }
}

void GetGroupStream(TGObject* object, TGStreamBase& stream)
{
    TGGroupDataRef group;
    group.SetData(stream.GetData());
    GetList(group.List(), stream);
    if (stream.streamVersion >= kCurrentForms) {
        TGUUID kind;
        kind.Get(stream);
        group.SetExternalKind(kind);
    }
    // The group must be in the object before the test, which looks at the object. If the members
    // do not fit the special kind, the group becomes a plain one and keeps them.
    object->SetGroupData(group);
    if (GroupStructureValid(*object))
        RepairLeader(*object);
    else
        object->SetSpecialGroupKind(TGGroupType::plain);
}

void PutXTNLStream(const TGObject* object, TGStreamBase& stream)
{
    // Before version 70 the kind is a number in front of the group. From 70 on, PutGroupStream
    // writes it as an identifier behind the members, and nothing is added here.
    if (stream.streamVersion < kCurrentForms)
        stream.PutSInt16(XTNLObjectUUIDToLegacyID(object->XTNLObjectUUID()));
    PutGroupStream(object, stream);
}

void GetXTNLStream(TGObject* object, TGStreamBase& stream)
{
    const bool numbered = stream.streamVersion < kCurrentForms;
    const short number = numbered ? stream.GetSInt16() : short(0);
    GetGroupStream(object, stream);
    // The number was read before the group but is applied after it, because GetGroupStream gives
    // the object new group data, and the kind is part of that data.
    if (numbered)
        object->SetXTNLObjectUUID(LegacyXTNLObjectIDToUUID(number));
}

// Pictures

QByteArray PackImage(const QImage& image)
{
    QByteArray bytes;
    for (const char* format : {"tiff", "png"}) { // systems without one format have the other
        // Each attempt has its own buffer, which QImageWriter opens itself and writes from the
        // start.
        QBuffer buffer(&bytes);
        QImageWriter writer(&buffer, format);
        writer.setCompression(1); // LZW
        if (writer.write(image))
            return bytes;
        // A failed attempt can leave the beginning of a file behind, which must not precede the
        // next format.
        bytes.clear();
    }
    // Saving fails as a whole here; the picture is not left out silently.
    throw std::runtime_error("A picture cannot be saved.");
}

void PutBitsStream(const TGObject* object, TGStreamBase& stream)
{
    if (stream.streamVersion < kEncodedImage)
        return;
    const QByteArray bytes = object->ImageData().Picture().Packed(PackImage);
    stream.PutUInt32(quint32(bytes.size()));
    stream.PutChars(bytes.constData(), std::size_t(bytes.size()));
    stream.PutTGRect(object->DestRect());
    if (stream.streamVersion >= kImageCrop)
        stream.PutTGRect(object->CropRect());
    stream.PutDouble(object->RotationAngle());
}

void GetBitsStream(TGObject* object, TGStreamBase& stream)
{
    // Before version 54 the data has an entirely different form. GetOldBitmap reads all of it, so
    // nothing below applies, including the change of the pen.
    if (stream.streamVersion < kEncodedImage) {
        GetOldBitmap(object, stream);
        return;
    }
    const quint32 size = stream.GetUInt32();
    // Tested before the array is allocated, since a damaged size could ask for up to 4 GB.
    if (!stream.CheckCount(size))
        throw std::runtime_error("corrupt bitmap");
    QByteArray bytes(qsizetype(size), Qt::Uninitialized);
    stream.GetChars(bytes.data(), size);

    TGImageDataRef record;
    record.SetEncoded(bytes);
    record.SetDestRect(stream.GetTGRect());
    // Without a stored crop, the crop rectangle equals the destination, so this must follow
    // SetDestRect.
    record.SetCropRect(stream.streamVersion >= kImageCrop ? stream.GetTGRect() : record.DestRect());
    record.SetRotationAngle(stream.GetDouble());
    object->SetImageData(record);
    // The pen of a picture counts from version 57. In versions 54 to 56 the object can have a
    // pattern that was not meant to be drawn, so it is cleared.
    if (stream.streamVersion < kImagePen)
        object->SetPenPattern(kNonePat());
}

void PutPDFStream(const TGObject* object, TGStreamBase& stream)
{
    if (stream.streamVersion >= kPDF)
        object->PDFData().Put(stream);
}

void GetPDFStream(TGObject* object, TGStreamBase& stream)
{
    // Read into a record of its own, so that the object keeps its data if reading throws.
    // GetPICTStream and GetEPSStreamIntoPDF begin in the same way.
    TGPDFDataRef record;
    record.Get(stream);
    object->SetPDFData(record);
}

void PutPICTStream(const TGObject* object, TGStreamBase& stream)
{
    object->PICTData().Put(stream);
}

void GetPICTStream(TGObject* object, TGStreamBase& stream)
{
    TGPICTDataRef record;
    record.Get(stream);
    object->SetPICTData(record);
}

/// PostScript that could not be converted to a PDF is written in the format in which it is read.
void PutEPSStream(const TGObject* object, TGStreamBase& stream)
{
    // Data, bounds and preview are in the order that TGPostscriptDataRef::Get expects from version
    // 6 on.
    const TGPostscriptDataRef record = object->PostscriptData();
    stream.PutData(record.POSTData());
    stream.PutTGRect(record.Bounds());
    record.PreviewPICTData().Put(stream);
}

void GetEPSStreamIntoPDF(TGObject* object, TGStreamBase& stream)
{
    TGPostscriptDataRef record;
    record.Get(stream);
    object->SetPostscriptData(record);
    // CreatePDF gets only the PostScript and the object, so the placement is taken over from the
    // preview afterwards. If the conversion fails, the object keeps the PostScript record set
    // above, and PutEPSStream can write it again.
    if (CreatePDF(record.POSTData(), *object)) {
        object->SetDestRect(record.PreviewPICTData().DestRect());
        object->SetCropRect(record.PreviewPICTData().CropRect());
    }
}

// Texts and references

void PutTextStream(const TGObject* object, TGStreamBase& stream)
{
    const TGTextDataRef text = object->TextData();
    // The flag comes before the text because GetTextStream has to create the right class of text
    // before that can read itself.
    if (stream.streamVersion >= kStickyNotes)
        stream.PutBool(IsStickyNote(text));
    if (stream.streamVersion >= kText)
        text->Put(stream);
}

void GetTextStream(TGObject* object, TGStreamBase& stream)
{
    TGTextDataRef text;
    // The version is tested first, so no byte is taken from a stream older than 66. Without a
    // note, the text that a new TGTextDataRef contains does the reading.
    if (stream.streamVersion >= kStickyNotes && stream.GetBool())
        text.SetTGTextPtr(new CStickyNote);
    if (stream.streamVersion >= kText)
        text->Get(stream);
    object->SetTextData(text);
}

const QDateTime& FileEpoch()
{
    // Times are stored as seconds from the start of 2001 in UTC, with the milliseconds as the
    // fraction: 1500 ms after it is 1.5.
    static const QDateTime epoch(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC);
    return epoch;
}

void PutReferenceStream(const TGObject* object, TGStreamBase& stream)
{
    const TGReferenceDataRef reference = object->ReferenceData();
    stream.PutQString(reference.CopyDisplayName());
    stream.PutData(reference.Source().toEncoded());
    // For an invalid time msecsTo returns 0, which is how a reference that was never loaded gets
    // this value. GetReferenceStream then leaves the time unset.
    stream.PutDouble(double(FileEpoch().msecsTo(reference.LastLoadTime())) / 1000); // 0: never
    stream.PutDouble(reference.Scale());
    stream.PutDouble(reference.RotAngle());
    PutPoly(reference.ClipMask(), stream);

    const TGObjectList content = reference.ObjList();
    // Names and contents are separate lists, and only complete pairs are written: three names with
    // two groups give two layers.
    const std::size_t layers = std::min<std::size_t>(reference.LayerNames().size(), content.size());
    stream.PutSInt32(qint32(layers));
    for (std::size_t i = 0; i < layers; ++i) {
        stream.PutQString(reference.LayerNames()[i]);
        PutList(content[i].GroupList(), stream);
    }
}

void GetReferenceStream(TGObject* object, TGStreamBase& stream)
{
    constexpr qint64 kSmallestLayer = 12;
    TGReferenceDataRef reference;
    reference.SetDisplayName(stream.GetQString());
    reference.SetSource(QUrl::fromEncoded(stream.GetData()));
    if (const double seconds = stream.GetDouble(); seconds != 0)
        reference.SetLastLoadTime(FileEpoch().addMSecs(qint64(seconds * 1000)));
    reference.SetScale(stream.GetDouble());
    reference.SetRotAngle(stream.GetDouble());
    reference.SetClipMask(GetPoly(stream));

    const qint32 layers = stream.GetSInt32();
    if (!stream.CheckCount(layers, kSmallestLayer))
        throw std::runtime_error("corrupt reference");
    std::vector<QString> names;
    TGObjectList content;
    for (qint32 i = 0; i < layers; ++i) {
        names.push_back(stream.GetQString());
        // The file has only the members of each layer. They are put into a new group, because the
        // content list consists of groups; PutReferenceStream takes them out again with GroupList.
        TGObject layer(T::grp);
        GetList(layer.GroupList(), stream);
        content.Append(nullptr, layer);
    }
    reference.SetLayerNames(names);
    reference.SetObjList(content);
    object->SetReferenceData(reference);
}

// The pair is given as template arguments, so every pair makes a plain function of its own that
// TGMethods can take. It sets these two entries and leaves the rest of the table alone.
template <auto put, auto get>
void Streamed(TGMethodTable& table)
{
    table.Put = put;
    table.Get = get;
}

// These constants are not used by name; constructing them is what enters the functions. A new kind
// with fields of its own needs a line here, or its fields are not stored.
const TGMethods lines({T::line, T::guideLine}, Streamed<PutLineStream, GetLineStream>);
const TGMethods dimLines({T::dimLine}, Streamed<PutDimLineStream, GetDimLineStream>);
const TGMethods turned({T::rtRect, T::rOval}, Streamed<PutRtRectStream, GetRtRectStream>);
const TGMethods roundRects({T::rrect}, Streamed<PutRoundRectStream, GetRoundRectStream>);
const TGMethods turnedArcs({T::rtArc}, Streamed<PutRtArcStream, GetRtArcStream>);
const TGMethods arcs({T::arc}, Streamed<PutArcStream, GetArcStream>);
const TGMethods polygons({T::poly, T::smooth, T::bez}, Streamed<PutPolyStream, GetPolyStream>);
const TGMethods bitmaps({T::bits}, Streamed<PutBitsStream, GetBitsStream>);
const TGMethods groups({T::grp}, Streamed<PutGroupStream, GetGroupStream>);
const TGMethods points({T::point}, Streamed<PutPointStream, GetPointStream>);
const TGMethods dimArcs({T::dimArc}, Streamed<PutDimArcStream, GetDimArcStream>);
const TGMethods hatches({T::vector}, Streamed<PutHatchStream, GetHatchStream>);
const TGMethods externals({T::xtnlGrp}, Streamed<PutXTNLStream, GetXTNLStream>);
const TGMethods pictures({T::pict}, Streamed<PutPICTStream, GetPICTStream>);
// The only pair here whose reader tries to turn the object into another kind, so the writer serves
// just the objects for which that failed.
const TGMethods postscripts({T::obsoleteEPS}, Streamed<PutEPSStream, GetEPSStreamIntoPDF>);
const TGMethods pages({T::pdf}, Streamed<PutPDFStream, GetPDFStream>);
const TGMethods paths({T::kPath}, Streamed<PutPathStream, GetPathStream>);
const TGMethods texts({T::kAdvText}, Streamed<PutTextStream, GetTextStream>);
const TGMethods references({T::kRef}, Streamed<PutReferenceStream, GetReferenceStream>);

// Counts the picture records that were read to the end, including the previews of PostScript
// objects, but not those of versions 3 to 5, which do not pass through TGPICTDataRef::Get.
long gPICTReadCount = 0;

} // namespace

// Records with their own format

void TGRoundRectDataRef::Put(TGStreamBase& stream) const
{
    // PutRoundRectStream writes the same fields directly from the object, so a change of order
    // affects both and the reader below.
    stream.PutDouble(CornerSize());
    stream.PutDouble(RotationAngle());
    stream.PutTGRect(UnRtRect());
}

void TGRoundRectDataRef::Get(TGStreamBase& stream)
{
    SetCornerSize(stream.GetDouble());
    SetRotationAngle(stream.GetDouble());
    SetUnRtRect(stream.GetTGRect());
}

void TGPDFDataRef::Put(TGStreamBase& stream) const
{
    stream.PutData(PDFData());
    stream.PutTGRect(DestRect());
    stream.PutTGRect(CropRect());
    stream.PutDouble(RotationAngle());
}

void TGPDFDataRef::Get(TGStreamBase& stream)
{
    SetPDFData(stream.GetData());
    SetDestRect(stream.GetTGRect());
    SetCropRect(stream.GetTGRect());
    SetRotationAngle(stream.GetDouble());
}

void TGPICTDataRef::Put(TGStreamBase& stream) const
{
    stream.PutData(PictureData());
    stream.PutTGRect(DestRect());
    if (stream.streamVersion >= kPictureCrop)
        stream.PutTGRect(CropRect());
    if (stream.streamVersion >= kPictureAngle)
        stream.PutDouble(RotationAngle());
}

void TGPICTDataRef::Get(TGStreamBase& stream)
{
    SetPictureData(stream.GetData());
    SetDestRect(stream.GetTGRect());
    // Needs the destination from the line before, which serves as the crop up to version 5.
    SetCropRect(stream.streamVersion >= kPictureCrop ? stream.GetTGRect() : DestRect());
    SetRotationAngle(stream.streamVersion >= kPictureAngle ? stream.GetDouble() : 0);
    ++gPICTReadCount;
}

long TGPICTDataRef::PICTReadCount()
{
    return gPICTReadCount;
}

void TGPostscriptDataRef::Get(TGStreamBase& stream)
{
    // In versions 3 to 5 a number precedes the preview and no angle follows it. TGPICTDataRef::Get
    // would expect an angle from version 2 on and read too far, so these previews are read field
    // by field.
    const bool oldPreview = stream.streamVersion >= 3 && stream.streamVersion <= 5;
    mData->postscript = stream.GetData();
    mData->bounds = stream.GetTGRect();
    if (!oldPreview) {
        mData->preview.Get(stream);
        return;
    }
    // Passed over only to reach the picture data; the preview does not use it.
    stream.GetDouble();
    mData->preview.SetPictureData(stream.GetData());
    mData->preview.SetDestRect(stream.GetTGRect());
    mData->preview.SetCropRect(mData->preview.DestRect());
}
