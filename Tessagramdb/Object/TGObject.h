#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Object/TGKindRecords.h"
#include "Tessagramdb/Object/TGMethodTable.h"

#include <memory>
#include <optional>

class TGCollection;
class TGDB;
class TGExternal;
class TGObjectSequence;

/// An object of a drawing, of any kind. What differs between kinds is in a kind record (see TGKindRecords.h)
/// and in the functions of the kind's method table.
///
/// Objects are values: tools create them on the stack, and lists store copies. Copy construction and
/// assignment copy everything, even the identifier, but share the kind record and the object data with the
/// source. Copy() makes an object that shares nothing and has its own identifier. Bounds and extents are
/// calculated on demand.
class TGObject
{
public:
    TGObject() : TGObject(TGObjectType::empty) {}
    explicit TGObject(TGObjectType type);
    /// A group of a kind that a plug-in defines.
    TGObject(TGObjectType type, const TGUUID& externalKind);
    TGObject(DictionaryAdapter* adapter, const QVariantMap& dictionary);
    TGObject(const TGObject& other);
    TGObject& operator=(const TGObject& other);
    TGObject& operator=(TGObject&& other);
    ~TGObject();
    static void* operator new(std::size_t size);
    static void operator delete(void* object);

    void Obsolete_ITGObject(TGObjectType type) { *this = TGObject(type); }

    TGObject Copy() const;
    TGObject CopyPreservingIdentity() const;
    /// Gives the object a kind record that no other object shares.
    void UnshareRecord();
    /// Returns a copy with the look that objects have while the user drags them.
    TGObject CopyWithTrackingAttributes(double zoom = 1) const;

    const TGUUID& UUID() const { return mID; }
    void AssignNewUUID() { mID = TGUUID(); }
    /// A four-character identifier kept in the object data; 0 when there is none.
    int LegacyObjectID() const;
    void SetLegacyObjectID(int id);

    // Kind

    TGObjectType ObjectType() const { return mType; }
    /// Keeps the kind record if it fits the new kind, so polygons keep their points and arcs their angles.
    void SetObjectType(TGObjectType type);
    QString ObjectName() const;
    bool EmptyObject() const { return mType == TGObjectType::empty; }
    bool NotEmptyObject() const { return mType != TGObjectType::empty; }
    bool Placeholder() const { return mType == TGObjectType::placeholder; }
    template <typename... Types>
    bool WhatObjInSet(Types... types) const
    {
        return ((mType == types) || ...);
    }
    /// Which attribute controls apply to a kind; bit 0x10 is arrows.
    static std::uint32_t Capabilities(TGObjectType type);

    // Flags

    enum Flag : std::uint32_t {
        kSelected = 0x1,
        kLocked = 0x2,
        kHandlesStale = 0x4, ///< selected or deselected since its handles were painted
        kHidden = 0x8,
        kBoundsValid = 0x10,
        kExtentsValid = 0x20,
        kReshaping = 0x40,
        kDeleted = 0x200,
        kMarked = 0x400, ///< some of its points are selected
    };
    static constexpr std::uint32_t kSelectionMask = kSelected | kHidden | kDeleted;

    std::uint32_t Flags() const { return mFlags; }
    void SetFlags(std::uint32_t flags)
    {
        if (flags != mFlags)
            WriteFlags(flags);
    }

    /// Selected, and neither hidden nor deleted.
    bool Selected() const { return (mFlags & kSelectionMask) == kSelected; }
    void Select();
    void Deselect();
    void SetSelected(bool on) { on ? Select() : Deselect(); }
    void Select(bool on) { SetSelected(on); }
    bool Locked() const { return mFlags & kLocked; }
    void SetLocked(bool on) { SetFlag(kLocked, on); }
    bool Hidden() const { return mFlags & kHidden; }
    void SetHidden(bool on) { SetFlag(kHidden, on); }
    bool Visible() const { return !Hidden(); }
    /// Whether the object or any of its members is hidden.
    bool HoldsHidden() const;
    bool Deleted() const { return mFlags & kDeleted; }
    void SetDeleted(bool on) { SetFlag(kDeleted, on); }
    bool Marked() const { return mFlags & kMarked; }
    void SetMarked(bool on) { SetFlag(kMarked, on); }
    /// Whether the undo step of this object only copied it. Redo doesn't select it then.
    bool OnlyCopied() const { return mExtras && mExtras->onlyCopied; }
    void SetOnlyCopied(bool on);
    bool Reshaping() const { return mFlags & kReshaping; }
    void SetReshaping(bool on) { SetFlag(kReshaping, on); }
    bool BoundsValid() const { return mFlags & kBoundsValid; }
    bool ExtentsValid() const { return mFlags & kExtentsValid; }
    /// Invalidates the cached bounds and extents. Call it after changing shared data of the object directly.
    void SetChanged() { SetFlags(mFlags & ~(kBoundsValid | kExtentsValid)); }

    /// Whether the user can select the object with the current settings.
    bool CanSelect() const;

    // Undo

    long CreateNum() const { return mCreateNum; }
    void SetCreateNum(long number) { SetNumbers(number, mDeleteNum); }
    long DeleteNum() const { return mDeleteNum; }
    void SetDeleteNum(long number) { SetNumbers(mCreateNum, number); }
    void SetNumbers(long createNum, long deleteNum);
    /// Deletes the object in the drawing's current undo step, so that Undo can restore it. Uses the active
    /// drawing if db is null.
    void VirtualDelete(TGPtr<TGDB> db);
    void VirtualDelete(long step);

    // Tests for iterators. They must not be inline: iterators recognize them by their address, which must be
    // the same in all libraries.

    bool AllObjectTest() const;
    bool VisibleObjectTest() const;
    bool NotDeletedObjectTest() const;
    bool InlineVisibleObjectTest() const;
    bool VisibleUnlockedObjectTest() const;
    bool SelectedObjectTest() const;
    bool SelectedLockedObjectTest() const;
    bool SelectedTextTest() const;
    /// Whether the object is selected and not a reference. Shows an alert for the first reference that it
    /// skips.
    bool SelectedObjectsSkipRefsTest() const;
    bool LineObjectTest() const;
    bool GuidelineObjectTest() const;
    bool GroupObjectTest() const;
    bool MaskObjectTest() const;
    bool UnpaintedHandlesTest() const;
    bool HasEndPointsTest() const;
    bool CanAdjoinTest() const;
    bool OpenBezierTest() const;
    bool LinesArcOpenPolyOpenSmooth() const;

    // Attributes. Objects share their attribute records, but a setter changes only this object.

    const TGAttributeRec& Attributes() const { return *mAttributes; }
    void SetAttributes(const TGAttributeRec& attributes);
    const TGSharedResource<TGAttributeRec>& AttributeRef() const { return mAttributes; }
    void SetAttributeRef(const TGSharedResource<TGAttributeRec>& attributes);

    double PenSize() const { return mAttributes->PenSize(); }
    double HalfPenSize() const { return mAttributes->HalfPenSize(); }
    double PenAlpha() const { return mAttributes->PenAlpha(); }
    double FillAlpha() const { return mAttributes->FillAlpha(); }
    TGLineCap EndCaps() const { return mAttributes->EndCaps(); }
    TGLineJoin LineJoin() const { return mAttributes->LineJoin(); }
    const TGSharedResource<TGColor>& PenColor() const { return mAttributes->PenColor(); }
    const TGSharedResource<TGColor>& FillColor() const { return mAttributes->FillColor(); }
    const TGSharedResource<TGPattern>& PenPattern() const { return mAttributes->PenPattern(); }
    const TGSharedResource<TGPattern>& FillPattern() const { return mAttributes->FillPattern(); }
    const TGSharedResource<TGLineEndType>& Arrow1() const { return mAttributes->Arrow1(); }
    const TGSharedResource<TGLineEndType>& Arrow2() const { return mAttributes->Arrow2(); }
    bool ArrowAtStart() const { return mAttributes->ArrowAtStart(); }
    bool ArrowAtEnd() const { return mAttributes->ArrowAtEnd(); }
    const TGSharedResource<TGDashedLine>& Dash() const { return mAttributes->Dash(); }
    bool Dashed() const { return mAttributes->Dashed(); }
    const TGSharedResource<TGHatchRecord>& Hatch() const { return mAttributes->Hatch(); }
    long long HatchOrigin() const { return mAttributes->HatchOrigin(); }
    const TGSharedResource<TGShadow>& Shadow() const { return mAttributes->Shadow(); }
    const TGSharedResource<TGGradient>& Gradient() const { return mAttributes->Gradient(); }
    const TGSharedResource<TGLiveArea>& LiveArea() const { return mAttributes->LiveArea(); }
    const TGSharedResource<TGTextOnPath>& TextOnPath() const { return mAttributes->TextOnPath(); }
    double ScreenPenSize(double minimumThinLine, double zoom, bool wysiwyg) const
    {
        return mAttributes->ScreenPenSize(minimumThinLine, zoom, wysiwyg);
    }
    /// Has a fill pattern or a hatch.
    bool Filled() const;

    void SetLineWidth(double size);
    void SetPenAlpha(double alpha);
    void SetFillAlpha(double alpha);
    void SetEndCaps(TGLineCap cap);
    void SetLineJoin(TGLineJoin join);
    void SetPenColor(const TGSharedResource<TGColor>& color);
    void SetFillColor(const TGSharedResource<TGColor>& color);
    void SetPenPattern(const TGSharedResource<TGPattern>& pattern);
    void SetFillPattern(const TGSharedResource<TGPattern>& pattern);
    void SetArrow1(const TGSharedResource<TGLineEndType>& arrow);
    void SetArrow2(const TGSharedResource<TGLineEndType>& arrow);
    void SetArrowAtStart(bool on);
    void SetArrowAtEnd(bool on);
    void SetDash(const TGSharedResource<TGDashedLine>& dash);
    void SetHatch(const TGSharedResource<TGHatchRecord>& hatch);
    void SetHatchOrigin(long long origin);
    void SetShadow(const TGSharedResource<TGShadow>& shadow);
    void SetGradient(const TGSharedResource<TGGradient>& gradient);
    void SetLiveArea(const TGSharedResource<TGLiveArea>& liveArea);

    // The bounds are the box of the geometry, the extents the area that is covered when drawn. db may be
    // null.

    TGRect Bounds(TGPtr<TGDB> db = nullptr) const;
    TGRect Extents(TGPtr<TGDB> db = nullptr) const;
    void CalculateBounds(TGPtr<TGDB> db = nullptr) const;
    void CalculateExtents(TGPtr<TGDB> db = nullptr) const;
    /// The area to repaint when the object changes: the extents with room for handles, pen and shadow.
    TGRect PixelBounds(double zoom) const;
    TGRect PixelBounds(TGStrokeworks* env) const;
    /// Whether the object is large enough to be drawn.
    bool CanSeeObj(TGStrokeworks* env) const;
    /// Whether the polygon contains the whole object or, if `whole` is false, any part of it. Always false
    /// for objects that the user can't select.
    bool IsContainedInPoly(const TGPolygonRef& polygon, bool whole) const;

    // Switches that the drawing code sets.
    static double kMinDrawSize;
    static bool gLGray;
    static bool gLayerForceGrayPat;
    static bool gEnableLayerGrayPatForTrans;
    static bool kRenderingHatch;
    static bool kOverrideHiddenHatchSetting;

    // Geometry. For values that the kind doesn't have, getters return a default, and setters log a message
    // and change nothing.

    const TGRect& DataRect() const { return mDataRect; }
    void SetDataRect(const TGRect& rect);
    TGPoint DataPoint() const;
    void SetDataPoint(const TGPoint& point);
    TGPointStyle PointStyle() const;
    void SetPointStyle(TGPointStyle style);
    long PointSize() const;
    void SetPointSize(long size);
    void SetPointData(const TGPointData& data);

    void GetLinePts(TGPoint& start, TGPoint& end) const;
    void SetLinePts(const TGPoint& start, const TGPoint& end);
    TGLine Line() const;
    void SetLine(const TGLine& line);
    /// Does nothing unless the line is longer than `minimum`.
    void SetLine(const TGLine& line, double minimum);
    /// Where a line starts in its rectangle: at the right if H1 is set, at the bottom if V1 is set.
    bool H1() const;
    void SetH1(bool right);
    bool V1() const;
    void SetV1(bool bottom);

    /// The rectangle before rotation. For arcs, that of the whole ellipse.
    TGRect UnRtRect() const;
    void SetUnRtRect(const TGRect& rect);
    double RotationAngle() const;
    void SetRotationAngle(double angle);
    TGRotationDataRef RotationData() const;
    void SetRotationData(const TGRotationDataRef& data);
    /// Angles of arcs, in radians: 0 is up, and they grow clockwise.
    double StartAngle() const;
    void SetStartAngle(double angle);
    double ArcAngle() const;
    void SetArcAngle(double angle);
    void GetArcPoints(TGPoint& start, TGPoint& end) const;
    void ReverseArc();
    /// Diameter of the corner circle.
    double OvalRad() const;
    void SetOvalRad(double diameter);
    void SetRoundRectData(const TGRoundRectDataRef& data);

    /// Returns the shared points. Call SetChanged() after changing them.
    TGPolygonRef PolygonRef() const;
    void SetPolygonRef(const TGPolygonRef& polygon);
    TGPoint PolyPoints(unsigned long index) const;
    void SetPolyPoints(unsigned long index, TGPoint point);
    TGRect PolyBBox() const;
    bool Closed() const;
    void SetClosed(bool closed);
    unsigned long HatchPointsSize() const;
    TGPoint GetHatchPt(unsigned long index) const;
    void SetHatchPt(unsigned long index, const TGPoint& point);
    TGVectorDataRef VectorData() const;
    void SetVectorData(const TGVectorDataRef& data);

    // Dimensions

    TGDimensionDataRef DimData() const;
    void SetDimData(const TGDimensionDataRef& data);
    unsigned short DimFlags() const;
    void SetDimFlags(unsigned short flags);
    bool DimFlag(short bit) const;
    void SetDimFlag(short bit, bool on);
    QString DimText() const;
    void SetDimText(const QString& text);
    int Units() const;
    void SetUnits(int units);
    int Accuracy() const;
    void SetAccuracy(int accuracy);
    int SecondaryUnits() const;
    void SetSecondaryUnits(int units);
    int SecondaryAccuracy() const;
    void SetSecondaryAccuracy(int accuracy);
    int NumTolerances() const;
    void SetNumTolerances(int kind);
    double Tolerance1() const;
    void SetTolerance1(double tolerance);
    double Tolerance2() const;
    void SetTolerance2(double tolerance);
    int TextJustification() const;
    void SetTextJustification(int placement);
    TGRect TextRect() const;
    void SetTextRect(const TGRect& rect);
    void SetTextCenterPt(const TGPoint& center);
    Platform::Font TextFont() const;
    void SetTextFont(const Platform::Font& font);
    double TextSize() const;
    void SetTextSize(double size);
    unsigned long TextStyle() const;
    void SetTextStyle(unsigned long traits);

    // Moving

    void Offset(TGPtr<TGDB> db, TGPoint offset);
    void Map(TGPtr<TGDB> db, TGRect from, TGRect to);
    void Rotate(TGPtr<TGDB> db, double angle, TGPoint center);

    // Groups

    /// Returns the shared list of members: objects appended to it are added to the group.
    TGObjectList GroupList() const;
    TGGroupDataRef GroupData() const;
    void SetGroupData(const TGGroupDataRef& data);
    TGGroupType SpecialGroupKind() const;
    void SetSpecialGroupKind(TGGroupType kind);
    TGUUID XTNLObjectUUID() const;
    void SetXTNLObjectUUID(const TGUUID& kind);
    /// Null if no plug-in registered the kind.
    const TGMethodTable* MethodTableForXTNLObject() const;
    std::shared_ptr<TGExternal> OwningExternalForXTNLObject() const;

    // Symbols

    TGUserDataRef UserData() const;
    void SetUserData(const TGUserDataRef& data);
    TGPoint SymbolPt() const;
    void SetSymbolPt(TGPoint point);
    double SymbolAngle() const;
    void SetSymbolAngle(double angle);
    double SymHScale() const;
    void SetSymHScale(double scale);
    double SymVScale() const;
    void SetSymVScale(double scale);
    TGSymbolDataRef SymbolData() const;
    TGObjectList SymList() const;
    TGPoint SymOrigin() const;
    double SymScale() const;
    QString SymbolName() const;
    TGRect SymBBox() const;

    // Text, pictures, paths, references

    TGTextDataRef TextData() const;
    void SetTextData(const TGTextDataRef& data);
    TGRect DestRect() const;
    void SetDestRect(const TGRect& rect);
    TGRect CropRect() const;
    void SetCropRect(const TGRect& rect);
    /// The rectangle of the content in its own size, from (0, 0).
    TGRect SrcRect() const;
    QImage Image() const;
    void SetImage(const QImage& image);
    TGImageDataRef ImageData() const;
    void SetImageData(const TGImageDataRef& data);
    TGPICTDataRef PICTData() const;
    void SetPICTData(const TGPICTDataRef& data);
    TGPostscriptDataRef PostscriptData() const;
    void SetPostscriptData(const TGPostscriptDataRef& data);
    TGPDFDataRef PDFData() const;
    void SetPDFData(const TGPDFDataRef& data);
    TGPath Path() const;
    void SetPath(const TGPath& path);
    TGReferenceDataRef ReferenceData() const;
    void SetReferenceData(const TGReferenceDataRef& data);

    // The functions of the kind, null where it has none

    auto FrameProc() const { return Methods().Frame; }
    auto DrawProc() const { return Methods().Draw; }
    auto FindHndlProc() const { return Methods().FindHndl; }
    auto PaintHndlsProc() const { return Methods().PaintHndls; }
    auto PickProc() const { return Methods().Pick; }
    auto ObjectAttrProc() const { return Methods().ObjectAttr; }
    auto AreaProc() const { return Methods().Area; }
    auto PerimeterProc() const { return Methods().Perimeter; }
    auto AlignObjProc() const { return Methods().AlignObj; }
    auto BuildPolyProc() const { return Methods().BuildPoly; }
    auto NewObjToPolyProc() const { return Methods().ObjToPoly; }
    auto SnapProc() const { return Methods().Snap; }
    auto CenterSnapProc() const { return Methods().CenterSnap; }
    auto ObjCenterProc() const { return Methods().ObjCenter; }
    auto SurfaceSnapProc() const { return Methods().SurfaceSnap; }
    auto PercentSnapProc() const { return Methods().PercentSnap; }
    auto EndPtSnapProc() const { return Methods().EndPtSnap; }
    auto RotateObjProc() const { return Methods().RotateObj; }
    auto PickFaceProc() const { return Methods().PickFace; }
    auto DistSnapProc() const { return Methods().DistSnap; }
    auto OffsetSnapProc() const { return Methods().OffsetSnap; }
    auto CanChangeAttrProc() const { return Methods().CanChangeAttr; }
    TGStretchHandlerBase* DragHandler() const;
    TGStretchHandlerBase* StretchHandler() const;
    void Draw(TGStrokeworks* env) const;

    // Object data: bytes that tools keep with an object

    std::shared_ptr<TGCollection> ObjectData() const { return mExtras ? mExtras->data : nullptr; }
    void SetObjectData(std::shared_ptr<TGCollection> data);
    void SetCollectionData(unsigned tag, int id, unsigned size, const void* data);
    /// Returns 0 if the item exists and has exactly this size. Otherwise leaves the buffer unchanged.
    int GetCollectionData(unsigned tag, int id, unsigned size, void* data) const;

    // Saving

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    static std::unique_ptr<TGObject> FromStream(TGStreamBase& stream);
    QByteArray Flatten() const;
    /// Leaves the object unchanged if the data is damaged.
    void Unflatten(const QByteArray& bytes);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

private:
    friend class TGObjectSequence;

    const TGMethodTable& Methods() const { return MethodTable(mType); }
    void SetFlag(std::uint32_t flag, bool on) { SetFlags(on ? mFlags | flag : mFlags & ~flag); }
    /// Stores the flags and notifies the list.
    void WriteFlags(std::uint32_t flags) const;
    /// Changes a copy of the attributes, and stores it if it differs.
    template <typename Change>
    void ChangeAttributes(Change change);
    /// Does nothing unless the new record has the same type.
    void ReplaceRecord(TGKindRecord record);
    /// The record of that type, or null.
    template <typename Record>
    Record* RecordAs() const
    {
        return std::get_if<Record>(&mRecord);
    }

    /// Data that only few objects have.
    struct Extras
    {
        std::optional<TGRect> extents; ///< only if they don't follow from the bounds and the pen
        std::shared_ptr<TGCollection> data;
        bool onlyCopied = false;
    };
    Extras& OwnExtras() const;

    // Drawings hold millions of objects, so every byte counts: the order of the members avoids padding.

    TGUUID mID;
    mutable TGRect mDataRect; ///< also the cached bounds
    TGSharedResource<TGAttributeRec> mAttributes;
    mutable TGKindRecord mRecord;
    mutable std::unique_ptr<Extras> mExtras;
    mutable std::uint32_t mFlags = 0;
    TGObjectType mType;
    TGGroupType mGroupType = TGGroupType::plain;
    std::int32_t mCreateNum = 0;
    std::int32_t mDeleteNum = -1;
    bool mH1 = false;
    bool mV1 = false;

    // The position in a list. Copying and assigning objects doesn't change it.
    std::uint32_t mSlot = 0;
    TGObjectSequence* mSequence = nullptr;
};

/// The record that new objects start with.
const TGSharedResource<TGAttributeRec>& GetDefaultAttributes();
