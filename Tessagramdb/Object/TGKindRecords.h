#pragma once

#include "Platform/Graphics/Picture.h"
#include "Platform/Text/Font.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <QByteArray>
#include <QDateTime>
#include <QImage>
#include <QString>
#include <QUrl>
#include <QVariantMap>

#include <memory>
#include <optional>
#include <variant>
#include <vector>

class TGDB;
class TGStreamBase;
class TGText;

// Data that only some kinds of objects have. Each record is a handle to shared data: copies of an object
// share it, and setters change it for all of them. TGObject::Copy() makes an object with its own records.

/// The base class of the handles. A default-constructed handle has its own data.
template <typename Data>
class TGRecordRef
{
public:
    bool operator==(const TGRecordRef&) const = default;

protected:
    TGRecordRef() : mData(std::make_shared<Data>()) {}
    explicit TGRecordRef(const Data& data) : mData(std::make_shared<Data>(data)) {}

    std::shared_ptr<Data> mData;
};

struct TGDimensionData
{
    TGDimensionData();

    TGLine line;
    TGRect textRect;
    double textSize = 12;
    Platform::Font textFont;
    unsigned long textTraits = 0;
    int justification = 1;
    int accuracy;
    int units; ///< negative to hide the unit
    int toleranceKind = 0;
    double tolerance1 = 0;
    double tolerance2 = 0;
    unsigned short flags = 0;
    QString text = QStringLiteral("^^");
    int secondaryUnits = 13;
    int secondaryAccuracy = 3;
};

/// The record of dimension lines. Dimension arcs have one inside their rotation record.
class TGDimensionDataRef : public TGRecordRef<TGDimensionData>
{
public:
    /// Bits of the flag word.
    enum Flag : short {
        arrowsInside = 0,
        horizontalFractionBar = 1,
        rotatedText = 8,
        literalTolerances = 9,
        baseline = 10,
        leaderOnLeft = 11,
        textInArc = 12,   ///< rotated text interrupts the arc, instead of standing inside it
        ownDecimals = 13, ///< keeps its decimals when those of the drawing change
    };

    TGDimensionDataRef() = default;
    TGDimensionDataRef Copy() const { return TGDimensionDataRef(*mData); }

    const TGLine& Line() const { return mData->line; }
    void SetLine(const TGLine& line) { mData->line = line; }
    const TGRect& TextRect() const { return mData->textRect; }
    void SetTextRect(const TGRect& rect) { mData->textRect = rect; }
    void SetTextCenterPt(const TGPoint& center);
    double TextSize() const { return mData->textSize; }
    void SetTextSize(double size) { mData->textSize = size; }
    const Platform::Font& TextFont() const { return mData->textFont; }
    void SetTextFont(const Platform::Font& font) { mData->textFont = font; }
    unsigned long TextTraits() const { return mData->textTraits; }
    void SetTextTraits(unsigned long traits) { mData->textTraits = traits; }
    int TextJustification() const { return mData->justification; }
    void SetTextJustification(int placement) { mData->justification = placement; }
    int Accuracy() const { return mData->accuracy; }
    void SetAccuracy(int accuracy) { mData->accuracy = accuracy; }
    int Units() const { return mData->units; }
    void SetUnits(int units) { mData->units = units; }
    int SecondaryAccuracy() const { return mData->secondaryAccuracy; }
    void SetSecondaryAccuracy(int accuracy) { mData->secondaryAccuracy = accuracy; }
    int SecondaryUnits() const { return mData->secondaryUnits; }
    void SetSecondaryUnits(int units) { mData->secondaryUnits = units; }
    int NumTolerances() const { return mData->toleranceKind; }
    void SetNumTolerances(int kind) { mData->toleranceKind = kind; }
    double Tolerance1() const { return mData->tolerance1; }
    void SetTolerance1(double tolerance) { mData->tolerance1 = tolerance; }
    double Tolerance2() const { return mData->tolerance2; }
    void SetTolerance2(double tolerance) { mData->tolerance2 = tolerance; }
    unsigned short DimFlags() const { return mData->flags; }
    void SetDimFlags(unsigned short flags) { mData->flags = flags; }
    bool DimFlag(short bit) const { return mData->flags >> bit & 1; }
    void SetDimFlag(short bit, bool on);
    const QString& DimText() const { return mData->text; }
    void SetDimText(const QString& text) { mData->text = text; }

private:
    using TGRecordRef::TGRecordRef;
};

struct TGRotationData
{
    TGRect unrotatedRect;
    double rotationAngle = 0;
    double startAngle = 0;
    double arcAngle = 0;                         ///< signed sweep
    std::optional<TGDimensionDataRef> dimension; ///< of dimension arcs only
};

/// The record of rotated rectangles and ovals, arcs, and dimension arcs.
class TGRotationDataRef : public TGRecordRef<TGRotationData>
{
public:
    TGRotationDataRef() = default;
    TGRotationDataRef Copy() const;

    const TGRect& UnRtRect() const { return mData->unrotatedRect; }
    void SetUnRtRect(const TGRect& rect) { mData->unrotatedRect = rect; }
    double RotationAngle() const { return mData->rotationAngle; }
    void SetRotationAngle(double angle) { mData->rotationAngle = angle; }
    double StartAngle() const { return mData->startAngle; }
    void SetStartAngle(double angle) { mData->startAngle = angle; }
    double ArcAngle() const { return mData->arcAngle; }
    void SetArcAngle(double angle) { mData->arcAngle = angle; }
    bool HasDimData() const { return mData->dimension.has_value(); }
    /// Returns a new record if there is none.
    TGDimensionDataRef DimData() const { return mData->dimension.value_or(TGDimensionDataRef()); }
    void SetDimData(const TGDimensionDataRef& dimension) { mData->dimension = dimension; }

private:
    using TGRecordRef::TGRecordRef;
};

struct TGRoundRectData
{
    double cornerSize = 0; ///< diameter of the corner circle
    double rotationAngle = 0;
    TGRect unrotatedRect;
};

class TGRoundRectDataRef : public TGRecordRef<TGRoundRectData>
{
public:
    TGRoundRectDataRef() = default;
    TGRoundRectDataRef Copy() const { return TGRoundRectDataRef(*mData); }

    double CornerSize() const { return mData->cornerSize; }
    void SetCornerSize(double diameter) { mData->cornerSize = diameter; }
    double RotationAngle() const { return mData->rotationAngle; }
    void SetRotationAngle(double angle) { mData->rotationAngle = angle; }
    const TGRect& UnRtRect() const { return mData->unrotatedRect; }
    void SetUnRtRect(const TGRect& rect) { mData->unrotatedRect = rect; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    using TGRecordRef::TGRecordRef;
};

/// The position, visible part and rotation of a bitmap, picture or PDF page.
struct TGPlacedData
{
    TGRect destRect;
    TGRect cropRect;
    double rotationAngle = 0;
};

template <typename Data>
class TGPlacedDataRef : public TGRecordRef<Data>
{
public:
    const TGRect& DestRect() const { return this->mData->destRect; }
    void SetDestRect(const TGRect& rect) { this->mData->destRect = rect; }
    const TGRect& CropRect() const { return this->mData->cropRect; }
    void SetCropRect(const TGRect& rect) { this->mData->cropRect = rect; }
    double RotationAngle() const { return this->mData->rotationAngle; }
    void SetRotationAngle(double angle) { this->mData->rotationAngle = angle; }
    double Angle() const { return RotationAngle(); }

protected:
    using TGRecordRef<Data>::TGRecordRef;
};

struct TGImageData : TGPlacedData
{
    Platform::Picture picture;
    int mode = 0; ///< from old drawings; stored, but not used
};

class TGImageDataRef : public TGPlacedDataRef<TGImageData>
{
public:
    TGImageDataRef() = default;
    TGImageDataRef Copy() const { return TGImageDataRef(*mData); }

    const Platform::Picture& Picture() const { return mData->picture; }
    QImage Image() const { return mData->picture.Image(); }
    void SetImage(const QImage& image) { mData->picture = image; }
    /// The bytes as they were read, until the image changes. Saving these keeps images that can't be decoded.
    const QByteArray& Encoded() const { return mData->picture.File(); }
    /// Stores the bytes, and shows the image if it can be decoded.
    void SetEncoded(const QByteArray& bytes) { mData->picture = Platform::Picture(bytes); }
    int Mode() const { return mData->mode; }
    void SetMode(int mode) { mData->mode = mode; }

private:
    using TGPlacedDataRef::TGPlacedDataRef;
};

struct TGPICTData : TGPlacedData
{
    QByteArray picture;
};

class TGPICTDataRef : public TGPlacedDataRef<TGPICTData>
{
public:
    TGPICTDataRef() = default;
    TGPICTDataRef Copy() const { return TGPICTDataRef(*mData); }

    const QByteArray& PictureData() const { return mData->picture; }
    void SetPictureData(const QByteArray& bytes) { mData->picture = bytes; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// How many records were read since the program started.
    static long PICTReadCount();

private:
    using TGPlacedDataRef::TGPlacedDataRef;
};

struct TGPostscriptData
{
    QByteArray postscript;
    TGRect bounds;
    TGPICTDataRef preview;
};

class TGPostscriptDataRef : public TGRecordRef<TGPostscriptData>
{
public:
    TGPostscriptDataRef() = default;
    TGPostscriptDataRef Copy() const;

    const QByteArray& POSTData() const { return mData->postscript; }
    const TGRect& Bounds() const { return mData->bounds; }
    const TGPICTDataRef& PreviewPICTData() const { return mData->preview; }

    void Get(TGStreamBase& stream);

private:
    using TGRecordRef::TGRecordRef;
};

struct TGPDFData : TGPlacedData
{
    QByteArray pdf;
};

class TGPDFDataRef : public TGPlacedDataRef<TGPDFData>
{
public:
    TGPDFDataRef() = default;
    TGPDFDataRef Copy() const { return TGPDFDataRef(*mData); }

    const QByteArray& PDFData() const { return mData->pdf; }
    void SetPDFData(const QByteArray& bytes) { mData->pdf = bytes; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    using TGPlacedDataRef::TGPlacedDataRef;
};

struct TGSymbolData
{
    TGUUID id;
    QString name = QStringLiteral("");
    TGPoint origin;
    double scale = 1; ///< the drawing scale it was made at
    QByteArray data;
    TGObjectList objects;
    bool written = false;
};

/// The definition of a symbol, shared by its instances.
class TGSymbolDataRef : public TGRecordRef<TGSymbolData>
{
public:
    TGSymbolDataRef() = default;
    /// Also copies the objects, but keeps the identifier.
    TGSymbolDataRef Copy() const;
    TGSymbolDataRef(class DictionaryAdapter* adapter, const QVariantMap& dictionary);

    const TGUUID& ID() const { return mData->id; }
    void SetID(const TGUUID& id) { mData->id = id; }
    const QString& Name() const { return mData->name; }
    void SetName(const QString& name) { mData->name = name; }
    const TGPoint& Origin() const { return mData->origin; }
    void SetOrigin(const TGPoint& origin) { mData->origin = origin; }
    double Scale() const { return mData->scale; }
    void SetScale(double scale) { mData->scale = scale; }
    const QByteArray& Data() const { return mData->data; }
    void SetData(const QByteArray& data) { mData->data = data; }
    /// The objects, in the coordinates of the definition.
    TGObjectList List() const { return mData->objects; }
    void SetList(TGObjectList objects) { mData->objects = std::move(objects); }
    bool Written() const { return mData->written; }
    void SetWritten(bool written) { mData->written = written; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(class DictionaryAdapter* adapter) const;

private:
    using TGRecordRef::TGRecordRef;
};

struct TGUserData
{
    TGPoint location;
    double hScale = 1; ///< negative if flipped
    double vScale = 1;
    double angle = 0;
    TGSymbolDataRef symbol;
};

/// An instance of a symbol.
class TGUserDataRef : public TGRecordRef<TGUserData>
{
public:
    TGUserDataRef() = default;
    /// Shares the definition.
    TGUserDataRef Copy() const { return TGUserDataRef(*mData); }

    const TGPoint& Location() const { return mData->location; }
    void SetLocation(const TGPoint& location) { mData->location = location; }
    double HScale() const { return mData->hScale; }
    void SetHScale(double scale) { mData->hScale = scale; }
    double VScale() const { return mData->vScale; }
    void SetVScale(double scale) { mData->vScale = scale; }
    double Angle() const { return mData->angle; }
    void SetAngle(double angle) { mData->angle = angle; }
    const TGSymbolDataRef& SymbolData() const { return mData->symbol; }
    void SetSymbolData(const TGSymbolDataRef& symbol) { mData->symbol = symbol; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    using TGRecordRef::TGRecordRef;
};

struct TGGroupData
{
    QByteArray data;
    TGObjectList members;
    TGUUID externalKind = TGUUID::Zero();
};

/// The record of groups, including those whose kind a plug-in defines.
class TGGroupDataRef : public TGRecordRef<TGGroupData>
{
public:
    TGGroupDataRef() = default;
    /// Also copies the members, with their flags and their order.
    TGGroupDataRef Copy() const;

    TGObjectList List() const { return mData->members; }
    void SetList(TGObjectList members) { mData->members = std::move(members); }
    /// Null when there is none.
    const QByteArray& Data() const { return mData->data; }
    void SetData(const QByteArray& data) { mData->data = data; }
    const TGUUID& ExternalKind() const { return mData->externalKind; }
    void SetExternalKind(const TGUUID& kind) { mData->externalKind = kind; }

private:
    using TGRecordRef::TGRecordRef;
};

/// The record of points, which is stored by value.
struct TGPointData
{
    TGPointStyle style = 1;
    long size = 4;

    bool operator==(const TGPointData&) const = default;
};

struct TGVectorData
{
    std::vector<TGPoint> points;
};

/// Hatch lines: their end points, in pairs.
class TGVectorDataRef : public TGRecordRef<TGVectorData>
{
public:
    TGVectorDataRef() = default;
    TGVectorDataRef Copy() const { return TGVectorDataRef(*mData); }

    std::vector<TGPoint>& Points() const { return mData->points; }

private:
    using TGRecordRef::TGRecordRef;
};

class TGPathDataRef : public TGRecordRef<TGPath>
{
public:
    TGPathDataRef() = default;
    explicit TGPathDataRef(const TGPath& path) : TGRecordRef(path) {}
    TGPathDataRef Copy() const { return TGPathDataRef(*mData); }

    TGPath& Path() const { return *mData; }
};

struct TGTextData
{
    std::unique_ptr<TGText> text;

    TGTextData();
    ~TGTextData();
};

/// The record of text objects (kAdvText).
class TGTextDataRef : public TGRecordRef<TGTextData>
{
public:
    TGTextDataRef() = default;
    /// A record without a text, which other kinds of objects return.
    static TGTextDataRef None();
    TGTextDataRef Copy() const;

    TGText* operator->() const { return mData->text.get(); }
    operator TGText*() const { return mData->text.get(); }
    /// Takes ownership of the text.
    void SetTGTextPtr(TGText* text) const;
};

struct TGReferenceData
{
    TGObjectList content;            ///< a group for each layer shown, in the coordinates of this drawing
    std::vector<QString> layerNames; ///< layers of this drawing, in the order of the groups
    TGPolygonRef clipMask;
    double scale = 1;
    double rotationAngle = 0;
    QString displayName = QStringLiteral("");
    QDateTime lastLoadTime;
    QUrl source;
};

/// A reference to another drawing.
class TGReferenceDataRef : public TGRecordRef<TGReferenceData>
{
public:
    TGReferenceDataRef() = default;
    TGReferenceDataRef Copy() const;

    TGObjectList ObjList() const { return mData->content; }
    void SetObjList(TGObjectList content) { mData->content = std::move(content); }
    const std::vector<QString>& LayerNames() const { return mData->layerNames; }
    void SetLayerNames(const std::vector<QString>& names) { mData->layerNames = names; }
    TGPolygonRef ClipMask() const { return mData->clipMask; }
    void SetClipMask(const TGPolygonRef& mask) { mData->clipMask = mask; }
    double Scale() const { return mData->scale; }
    void SetScale(double scale) { mData->scale = scale; }
    double RotAngle() const { return mData->rotationAngle; }
    void SetRotAngle(double angle) { mData->rotationAngle = angle; }
    QString CopyDisplayName() const { return mData->displayName; }
    void SetDisplayName(const QString& name) { mData->displayName = name; }
    const QDateTime& LastLoadTime() const { return mData->lastLoadTime; }
    void SetLastLoadTime(const QDateTime& time) { mData->lastLoadTime = time; }
    const QUrl& Source() const { return mData->source; }
    void SetSource(const QUrl& source) { mData->source = source; }

private:
    using TGRecordRef::TGRecordRef;
};

/// The record of an object. Kinds that only need a rectangle have none.
using TGKindRecord =
    std::variant<std::monostate, TGPointData, TGDimensionDataRef, TGRotationDataRef, TGRoundRectDataRef,
                 TGPolygonRef, TGImageDataRef, TGUserDataRef, TGGroupDataRef, TGVectorDataRef, TGPICTDataRef,
                 TGPostscriptDataRef, TGPDFDataRef, TGPathDataRef, TGTextDataRef, TGReferenceDataRef>;

/// The record that a new object of the kind starts with.
TGKindRecord FreshRecord(TGObjectType type);
