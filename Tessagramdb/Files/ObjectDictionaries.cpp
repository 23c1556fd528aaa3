/*
 * Turns the data of a drawing object into a QVariantMap and back. FieldsOf gives a record's list
 * of keys with getters and setters; PutFields and GetFields walk that one list in both directions,
 * so a field added there is both written and read. ToDictionary and FromDictionary convert a
 * single value, choosing the form by its C++ type, and hand fonts, lists and symbols to the
 * DictionaryAdapter. InRecord and With put a pair of functions into a method table, and the
 * TGMethods constants connect those pairs to object kinds. TGObject calls them through that table,
 * after it has handled the data common to all kinds.
 */
#include "Platform/Values.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Object/CStickyNote.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>

#include <algorithm>
#include <functional>
#include <tuple>

// What each kind of object adds to its dictionary: the named fields of its record. If a key is missing, the
// field keeps the value of a new record.

using T = TGObjectType;

namespace {

/// One field of a record: its key, getter and setter.
template <typename Getter, typename Setter>
struct Field
{
    // The key is part of the stored format. GetFields skips a key it does not find, so a renamed
    // key makes older dictionaries lose the field without an error.
    const char* key;
    // Called through std::invoke, so it can be a member function or a free function that takes the
    // record, such as ImageBytes.
    Getter get;
    Setter set;
};
// Lets Field{...} deduce its types from the getter and setter, which differ from field to field.
template <typename Getter, typename Setter>
Field(const char*, Getter, Setter) -> Field<Getter, Setter>;

template <typename Record>
QVariantMap PutFields(DictionaryAdapter* adapter, const Record& record);
template <typename Record>
void GetFields(DictionaryAdapter* adapter, const QVariantMap& dictionary, Record& record);

/// Texts in property lists cannot contain control characters, but dimension texts use one as a marker. Such
/// texts are stored as bytes, and are read as texts again.
QVariant TextValue(const QString& text)
{
    // Tab and newline stay text, but a carriage return counts as a control character. So "a\tb" is
    // stored as a string, while "a" followed by U+0001 becomes the bytes 61 01.
    const auto isControl = [](QChar c) { return c < u' ' && c != u'\t' && c != u'\n'; };
    return std::ranges::any_of(text, isControl) ? QVariant(text.toUtf8()) : QVariant(text);
}

/// Returns the dictionary form of a value; invalid for an empty value.
template <typename Value>
QVariant ToDictionary(DictionaryAdapter* adapter, const Value& value)
{
    // The first branch that fits is taken at compile time, so exact types must stand before the
    // general tests. QString, for example, also has isNull() and would miss TextValue if that test
    // came first.
    if constexpr (std::is_same_v<Value, Platform::Font>) {
        return adapter->PutFont(value);
    } else if constexpr (std::is_same_v<Value, TGObjectList>) {
        return adapter->PutList(value);
    } else if constexpr (std::is_same_v<Value, TGSymbolDataRef>) {
        return adapter->PutSymbolData(value);
    } else if constexpr (std::is_same_v<Value, TGUUID>) {
        return value.UUIDString();
    } else if constexpr (std::is_same_v<Value, QUrl>) {
        return value.toString(QUrl::FullyEncoded);
    } else if constexpr (std::is_same_v<Value, QString>) {
        // A null text gives an invalid variant, which PutFields leaves out. An empty text that is
        // not null is written, so the two remain distinct.
        return value.isNull() ? QVariant() : TextValue(value);
    } else if constexpr (std::is_same_v<Value, std::vector<QString>>) {
        return QVariantList(value.begin(), value.end());
    } else if constexpr (std::is_integral_v<Value> && !std::is_same_v<Value, bool>) {
        // Integers of different widths get one variant type. bool is an integral type too, and is
        // excluded here so that it stays a boolean in the dictionary.
        return qlonglong(value);
    } else if constexpr (requires { value.Dictionary(); }) {
        // Chosen for types that can describe themselves; FromDictionary rebuilds them through a
        // constructor that takes a QVariantMap.
        return value.Dictionary();
    } else if constexpr (requires { value.isNull(); }) {
        return value.isNull() ? QVariant() : QVariant(value);
    } else {
        return value;
    }
}

// The reverse of ToDictionary. Value is the type that the field's getter returns, not the type
// found in the variant, so the branches here must accept what the same type's branch there
// produced.
template <typename Value>
Value FromDictionary(DictionaryAdapter* adapter, const QVariant& value)
{
    if constexpr (std::is_same_v<Value, Platform::Font>) {
        // For fonts, lists and symbols the dictionary holds a string, which the adapter resolves
        // to the value.
        return adapter->GetFont(value.toString());
    } else if constexpr (std::is_same_v<Value, TGObjectList>) {
        return adapter->GetList(value.toString());
    } else if constexpr (std::is_same_v<Value, TGSymbolDataRef>) {
        return adapter->GetSymbolData(value.toString());
    } else if constexpr (std::is_same_v<Value, TGUUID>) {
        return TGUUID(value.toString());
    } else if constexpr (std::is_same_v<Value, QUrl>) {
        return QUrl(value.toString());
    } else if constexpr (std::is_same_v<Value, std::vector<QString>>) {
        const QStringList texts = value.toStringList();
        return Value(texts.begin(), texts.end());
    } else if constexpr (std::is_integral_v<Value> && !std::is_same_v<Value, bool>) {
        // The cast narrows to the field's own width after the integer has been read at full width.
        return Value(Platform::ToInteger(value));
    } else if constexpr (std::is_constructible_v<Value, const QVariantMap&>) {
        return Value(value.toMap());
    } else {
        // Also the way back for texts that TextValue stored as bytes: QVariant converts a byte
        // array to a QString as UTF-8. If no conversion exists, the result is a
        // default-constructed value, and the setter still receives it.
        return value.value<Value>();
    }
}

// The fields of each record

constexpr auto FieldsOf(const TGDimensionDataRef*)
{
    using R = TGDimensionDataRef;
    // The pointer parameter only selects the overload and is not dereferenced. Keys and accessors
    // do not match by name everywhere: "toleranceKind" holds NumTolerances, and "flags" holds
    // DimFlags.
    return std::tuple(
        Field{"line", &R::Line, &R::SetLine}, //
        Field{"textRectangle", &R::TextRect, &R::SetTextRect},
        Field{"textSize", &R::TextSize, &R::SetTextSize}, Field{"textFont", &R::TextFont, &R::SetTextFont},
        Field{"textTraits", &R::TextTraits, &R::SetTextTraits},
        Field{"textJustification", &R::TextJustification, &R::SetTextJustification},
        Field{"accuracy", &R::Accuracy, &R::SetAccuracy}, Field{"units", &R::Units, &R::SetUnits},
        Field{"toleranceKind", &R::NumTolerances, &R::SetNumTolerances},
        Field{"tolerance1", &R::Tolerance1, &R::SetTolerance1},
        Field{"tolerance2", &R::Tolerance2, &R::SetTolerance2}, Field{"flags", &R::DimFlags, &R::SetDimFlags},
        Field{"text", &R::DimText, &R::SetDimText},
        Field{"secondaryUnits", &R::SecondaryUnits, &R::SetSecondaryUnits},
        Field{"secondaryAccuracy", &R::SecondaryAccuracy, &R::SetSecondaryAccuracy});
}

constexpr auto FieldsOf(const TGRotationDataRef*)
{
    using R = TGRotationDataRef;
    // The dimension that this record can carry is not listed. PutDimArc and GetDimArc handle it
    // separately, under a key of its own.
    return std::tuple(Field{"unrotatedRectangle", &R::UnRtRect, &R::SetUnRtRect},
                      Field{"rotationAngle", &R::RotationAngle, &R::SetRotationAngle},
                      Field{"startAngle", &R::StartAngle, &R::SetStartAngle},
                      Field{"arcAngle", &R::ArcAngle, &R::SetArcAngle});
}

constexpr auto FieldsOf(const TGRoundRectDataRef*)
{
    using R = TGRoundRectDataRef;
    // These fields are filled from single properties of the object in PutRoundRect, and go back as
    // one record in GetRoundRect.
    return std::tuple(Field{"cornerSize", &R::CornerSize, &R::SetCornerSize},
                      Field{"rotationAngle", &R::RotationAngle, &R::SetRotationAngle},
                      Field{"unrotatedRectangle", &R::UnRtRect, &R::SetUnRtRect});
}

// The placement fields shared by images, PICT data and PDF data. The key of the angle is a
// parameter because PICT records store it as "angle".
template <typename R>
constexpr auto PlacedFields(const char* angleKey = "rotationAngle")
{
    return std::tuple(Field{"destinationRectangle", &R::DestRect, &R::SetDestRect},
                      Field{"cropRectangle", &R::CropRect, &R::SetCropRect},
                      Field{angleKey, &R::RotationAngle, &R::SetRotationAngle});
}

/// Returns the image as PNG. Data that this system cannot decode is returned unchanged.
QByteArray ImageBytes(const TGImageDataRef& image)
{
    if (image.Image().isNull())
        return image.Encoded();
    QByteArray bytes;
    // The buffer writes into bytes through a pointer, so bytes must be declared first in order to
    // outlive it.
    QBuffer buffer(&bytes);
    image.Image().save(&buffer, "png");
    return bytes;
}

constexpr auto FieldsOf(const TGImageDataRef*)
{
    using R = TGImageDataRef;
    // The getter is not the counterpart of the setter here: ImageBytes can encode anew, while
    // SetEncoded takes the bytes as they are. A decodable image in another format therefore comes
    // back as PNG.
    return std::tuple_cat(
        std::tuple(Field{"image", &ImageBytes, &R::SetEncoded}, Field{"mode", &R::Mode, &R::SetMode}),
        PlacedFields<R>());
}

constexpr auto FieldsOf(const TGPICTDataRef*)
{
    using R = TGPICTDataRef;
    // The key "angle" must stay as it is, or the rotation of stored pictures would be skipped on
    // reading.
    return std::tuple_cat(std::tuple(Field{"pictureBytes", &R::PictureData, &R::SetPictureData}),
                          PlacedFields<R>("angle"));
}

constexpr auto FieldsOf(const TGPDFDataRef*)
{
    using R = TGPDFDataRef;
    return std::tuple_cat(std::tuple(Field{"pdfBytes", &R::PDFData, &R::SetPDFData}), PlacedFields<R>());
}

constexpr auto FieldsOf(const TGUserDataRef*)
{
    using R = TGUserDataRef;
    return std::tuple(
        Field{"location", &R::Location, &R::SetLocation}, Field{"horizontalScale", &R::HScale, &R::SetHScale},
        Field{"verticalScale", &R::VScale, &R::SetVScale}, Field{"angle", &R::Angle, &R::SetAngle},
        Field{"symbolDataID", &R::SymbolData, &R::SetSymbolData});
}

constexpr auto FieldsOf(const TGSymbolDataRef*)
{
    using R = TGSymbolDataRef;
    // Used by the two TGSymbolDataRef members at the end of the namespace's users, not by a method
    // table, since symbols are stored through the adapter.
    return std::tuple(Field{"identifier", &R::ID, &R::SetID}, Field{"name", &R::Name, &R::SetName},
                      Field{"origin", &R::Origin, &R::SetOrigin}, Field{"scale", &R::Scale, &R::SetScale},
                      Field{"savedData", &R::Data, &R::SetData}, Field{"listID", &R::List, &R::SetList});
}

constexpr auto FieldsOf(const TGGroupDataRef*)
{
    using R = TGGroupDataRef;
    return std::tuple(Field{"savedData", &R::Data, &R::SetData}, Field{"listID", &R::List, &R::SetList},
                      Field{"externalKind", &R::ExternalKind, &R::SetExternalKind});
}

constexpr auto FieldsOf(const TGReferenceDataRef*)
{
    using R = TGReferenceDataRef;
    return std::tuple(
        Field{"listID", &R::ObjList, &R::SetObjList}, Field{"layerNames", &R::LayerNames, &R::SetLayerNames},
        Field{"clipMask", &R::ClipMask, &R::SetClipMask}, Field{"scale", &R::Scale, &R::SetScale},
        Field{"rotationAngle", &R::RotAngle, &R::SetRotAngle},
        Field{"displayName", &R::CopyDisplayName, &R::SetDisplayName},
        Field{"lastLoadTime", &R::LastLoadTime, &R::SetLastLoadTime},
        Field{"sourceFile", &R::Source, &R::SetSource});
}

template <typename Record>
QVariantMap PutFields(DictionaryAdapter* adapter, const Record& record)
{
    QVariantMap dictionary;
    const auto put = [&](const auto& field) {
        // An invalid variant means that there is nothing to store. Its key is left out, and on
        // reading the field then keeps its default.
        if (const QVariant value = ToDictionary(adapter, std::invoke(field.get, record)); value.isValid())
            dictionary.insert(field.key, value);
    };
    // The fold over the comma operator calls put for the fields in the order of the tuple. The
    // type of &record picks the FieldsOf overload.
    std::apply([&put](const auto&... fields) { (put(fields), ...); }, FieldsOf(&record));
    return dictionary;
}

template <typename Record>
void GetFields(DictionaryAdapter* adapter, const QVariantMap& dictionary, Record& record)
{
    const auto get = [&](const auto& field) {
        using Value = std::decay_t<decltype(std::invoke(field.get, record))>;
        // The setter is not called for a missing key, so the record must already hold sensible
        // values when GetFields starts.
        if (const QVariant value = dictionary.value(field.key); value.isValid())
            std::invoke(field.set, record, FromDictionary<Value>(adapter, value));
    };
    std::apply([&get](const auto&... fields) { (get(fields), ...); }, FieldsOf(&record));
}

/// For a kind whose data is in a single record.
template <auto get, auto set>
void InRecord(TGMethodTable& table)
{
    // The accessors are template arguments, so the lambdas need no captures and each pair of
    // accessors gets its own functions.
    table.PutDictionary = [](const TGObject* object, DictionaryAdapter* adapter) {
        return PutFields(adapter, (object->*get)());
    };
    table.GetDictionary = [](TGObject* object, DictionaryAdapter* adapter, const QVariantMap& dictionary) {
        // The current record is changed and then set as a whole. Fields without a key thus keep
        // what the object had, which for an object just built from its kind is the default.
        auto record = (object->*get)();
        GetFields(adapter, dictionary, record);
        (object->*set)(record);
    };
}

// Kinds with data outside a record, or without a record

QVariantMap PutLine(const TGObject* object, DictionaryAdapter*)
{
    return {{"h1", object->H1()}, {"v1", object->V1()}};
}

void GetLine(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    // Unlike fields in a record, a missing key here sets false, since an invalid variant converts
    // to false.
    object->SetH1(dictionary.value("h1").toBool());
    object->SetV1(dictionary.value("v1").toBool());
}

QVariantMap PutDimArc(const TGObject* object, DictionaryAdapter* adapter)
{
    QVariantMap dictionary = PutFields(adapter, object->RotationData());
    // The rotation fields lie at the top level and the dimension fields one level below, in a
    // dictionary of their own.
    dictionary.insert("dimensionRecord", PutFields(adapter, object->DimData()));
    return dictionary;
}

void GetDimArc(TGObject* object, DictionaryAdapter* adapter, const QVariantMap& dictionary)
{
    TGRotationDataRef rotation;
    TGDimensionDataRef dimension;
    GetFields(adapter, dictionary, rotation);
    GetFields(adapter, dictionary.value("dimensionRecord").toMap(), dimension);
    // The dimension travels inside the rotation record, so it must be added before the record is
    // given to the object; SetRotationData is the one call that changes the object.
    rotation.SetDimData(dimension);
    object->SetRotationData(rotation);
}

QVariantMap PutRoundRect(const TGObject* object, DictionaryAdapter* adapter)
{
    // A temporary record lets PutFields use the keys that GetRoundRect reads, although the values
    // come from separate getters.
    TGRoundRectDataRef record;
    record.SetCornerSize(object->OvalRad());
    record.SetRotationAngle(object->RotationAngle());
    record.SetUnRtRect(object->UnRtRect());
    return PutFields(adapter, record);
}

void GetRoundRect(TGObject* object, DictionaryAdapter* adapter, const QVariantMap& dictionary)
{
    TGRoundRectDataRef record;
    GetFields(adapter, dictionary, record);
    object->SetRoundRectData(record);
}

QVariantMap PutPolygon(const TGObject* object, DictionaryAdapter*)
{
    // The polygon's own dictionary serves as the data of the object, without an extra key around
    // it. GetPolygon passes the whole dictionary back accordingly.
    return object->PolygonRef().Dictionary();
}

void GetPolygon(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    object->SetPolygonRef(TGPolygonRef(dictionary));
}

QVariantMap PutPath(const TGObject* object, DictionaryAdapter*)
{
    return object->Path().Dictionary();
}

void GetPath(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    object->SetPath(TGPath(dictionary));
}

QVariantMap PutPoint(const TGObject* object, DictionaryAdapter*)
{
    return {{"style", object->PointStyle()}, {"size", qlonglong(object->PointSize())}};
}

void GetPoint(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    // Starts from a default point and sets style and size together at the end.
    TGPointData point;
    GetDictionaryValueIf(dictionary.value("style"), point.style);
    GetDictionaryValueIf(dictionary.value("size"), point.size);
    object->SetPointData(point);
}

QVariantMap PutHatchLines(const TGObject* object, DictionaryAdapter*)
{
    // The order of the list is the order of the points, and GetHatchLines depends on it.
    QVariantList points;
    for (const TGPoint& point : object->VectorData().Points())
        points.append(point.Dictionary());
    return {{"points", points}};
}

void GetHatchLines(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    // Points are appended, not replaced. An object that already had two points would have five
    // after reading three, so this belongs on a newly built object.
    for (const QVariant& point : dictionary.value("points").toList())
        object->VectorData().Points().emplace_back(point.toMap());
}

QVariantMap PutText(const TGObject* object, DictionaryAdapter*)
{
    const TGTextDataRef text = object->TextData();
    // The flag records which class the text has, so that GetText can create the same one.
    return {{"text", QVariantMap(*text)}, {"stickyNote", IsStickyNote(text)}};
}

void GetText(TGObject* object, DictionaryAdapter*, const QVariantMap& dictionary)
{
    const QVariantMap text = dictionary.value("text").toMap();
    TGTextDataRef record;
    // Without the flag, toBool() gives false and a plain TGText is created.
    record.SetTGTextPtr(dictionary.value("stickyNote").toBool() ? new CStickyNote(text) : new TGText(text));
    object->SetTextData(record);
}

void GetGroup(TGObject* object, DictionaryAdapter* adapter, const QVariantMap& dictionary)
{
    TGGroupDataRef group;
    GetFields(adapter, dictionary, group);
    object->SetGroupData(group);
    // The test needs the group data, so it follows SetGroupData. It can also rely on the group
    // kind, which the TGObject constructor reads before it calls this function. A group whose
    // members do not fit its special kind becomes a plain group instead of being rejected.
    if (!GroupStructureValid(*object))
        object->SetSpecialGroupKind(TGGroupType::plain);
}

template <auto put, auto get>
void With(TGMethodTable& table)
{
    table.PutDictionary = put;
    table.GetDictionary = get;
}

using O = TGObject;
// From here on, kinds are tied to their functions. For a kind whose table has no PutDictionary,
// TGObject writes no "data" key.
const TGMethods lines({T::line, T::guideLine}, With<PutLine, GetLine>);
const TGMethods dimensions({T::dimLine}, InRecord<&O::DimData, &O::SetDimData>);
const TGMethods dimArcs({T::dimArc}, With<PutDimArc, GetDimArc>);
// These kinds share one record. dimArc uses the same record but is registered apart, because its
// dimension must be stored as well.
const TGMethods turned({T::rtRect, T::rtArc, T::arc, T::rOval},
                       InRecord<&O::RotationData, &O::SetRotationData>);
const TGMethods roundRects({T::rrect}, With<PutRoundRect, GetRoundRect>);
const TGMethods polygons({T::poly, T::smooth, T::bez}, With<PutPolygon, GetPolygon>);
const TGMethods paths({T::kPath}, With<PutPath, GetPath>);
const TGMethods points({T::point}, With<PutPoint, GetPoint>);
const TGMethods hatchLines({T::vector}, With<PutHatchLines, GetHatchLines>);
const TGMethods bitmaps({T::bits}, InRecord<&O::ImageData, &O::SetImageData>);
const TGMethods pictures({T::pict}, InRecord<&O::PICTData, &O::SetPICTData>);
const TGMethods pages({T::pdf}, InRecord<&O::PDFData, &O::SetPDFData>);
const TGMethods symbols({T::user}, InRecord<&O::UserData, &O::SetUserData>);
// InRecord fills both entries, then the reading one is replaced so that GroupStructureValid is
// checked. The order matters: the other way round, InRecord would overwrite GetGroup.
const TGMethods groups({T::grp, T::xtnlGrp}, [](TGMethodTable& table) {
    InRecord<&O::GroupData, &O::SetGroupData>(table);
    table.GetDictionary = GetGroup;
});
const TGMethods texts({T::kAdvText}, With<PutText, GetText>);
const TGMethods references({T::kRef}, InRecord<&O::ReferenceData, &O::SetReferenceData>);

} // namespace

QVariantMap TGSymbolDataRef::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    return PutFields(adapter, *this);
}

// The members have their default values when GetFields runs, so keys that are missing leave those
// defaults in place.
TGSymbolDataRef::TGSymbolDataRef(DictionaryAdapter* adapter, const QVariantMap& dictionary)
{
    GetFields(adapter, dictionary, *this);
}
