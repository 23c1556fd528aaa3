/*
 * Flips objects at an axis, either one object by index or the whole selection. Both entry points
 * check the axis first, then build a Mirror, which holds the axis as an angle and as a matrix and
 * picks a way for each kind of object: transform its points, go through its members, or rotate,
 * flip and rotate back. Pixels and pages, which Map() can't flip, are turned over separately by
 * TurnContentOver(), which FlipContentBeforeMap() also uses for callers that map objects
 * themselves.
 */
#include "Tessagramdb/Operations/Mirror.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ShearObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TextObjects.h"

using T = TGObjectType;

namespace {

/// Returns false and beeps if the points are too close to define an axis.
bool SpanAnAxis(const TGPoint& p1, const TGPoint& p2)
{
    constexpr double kShortest = 1;
    if (LineLength(p1, p2) >= kShortest)
        return true;
    BMU::TGSysBeep(1);
    return false;
}

// An external group without its own procedures for mapping and rotating is treated like a plain
// group. If it has either one, its members aren't reflected one by one.
bool IsLeftToItsMembers(const TGObject& object)
{
    return object.ObjectType() == T::xtnlGrp && !ExternalProcedure(&object, &TGMethodTable::Map) &&
           !ExternalProcedure(&object, &TGMethodTable::RotateObj);
}

class Mirror
{
public:
    Mirror(TGPtr<TGDB> db, const TGPoint& p1, const TGPoint& p2) : mDB(std::move(db)), mPivot(p1)
    {
        // With a vertical or horizontal axis, one coordinate must stay exactly the same.
        if (std::abs(p1.h - p2.h) < kCoincidence) {
            mAngle = -std::numbers::pi / 2;
            // For example, with the axis at h = 50, a point at h = 30 moves to 2 · 50 - 30 = 70,
            // and v stays as it is.
            mMatrix = {-1, 0, 0, 1, 2 * p1.h, 0};
        } else if (std::abs(p1.v - p2.v) < kCoincidence) {
            mMatrix = {1, 0, 0, -1, 0, 2 * p1.v};
        } else {
            mAngle = ArcTan(p2, p1);
            mMatrix.Reflect(p1, p2);
        }
    }

    void Reflect(const TGObjectSpec& spec) const
    {
        TGObject& object = spec;
        if (object.WhatObjInSet(T::line, T::guideLine, T::poly, T::smooth, T::bez, T::point, T::vector)) {
            ShearObject(&object, mMatrix);
            ReflectGradient(object, mAngle);
        } else if (object.ObjectType() == T::grp || IsLeftToItsMembers(object)) {
            Reflect(object.GroupList());
            NoteCircleLeaderSide(object);
            LetLeaderTextGrowAway(object);
            SettleMirrored(object);
        } else if (object.ObjectType() == T::kRef) {
            const StKeptNumbers ofItsFile;
            Reflect(object.ReferenceData().ObjList());
            // The mask isn't one of the members, so it needs the same matrix, or it would clip the
            // mirrored content at the old place.
            object.ReferenceData().ClipMask().Transform(mMatrix);
            CoverChangedContent(mDB, object);
        } else if (object.ObjectType() == T::kAdvText) {
            ReflectText(spec);
        } else if (object.ObjectType() == T::user) {
            ReflectSymbol(object);
        } else if (object.WhatObjInSet(T::bits, T::pdf) && TurnContentOver(object)) {
            // The condition has already flipped the content itself, so only the frame is left to
            // be mirrored.
            TurnFlipAndTurnBack(object);
        } else if (object.WhatObjInSet(T::pict, T::pdf) || !object.RotateObjProc()) {
            MoveToImage(object);
        } else {
            TurnFlipAndTurnBack(object);
        }
        object.SetChanged();
    }

private:
    void Reflect(const TGObjectList& members) const
    {
        for (unsigned long index = 0; index < members.size(); ++index)
            Reflect(TGObjectSpec(index, members));
    }

    /// Every kind can be flipped vertically, so the object is rotated to make the axis horizontal, flipped,
    /// and rotated back.
    void TurnFlipAndTurnBack(TGObject& object) const
    {
        // Swapping top and bottom maps each v to top + bottom - v, a vertical flip that keeps the
        // size.
        const TGRect from(mPivot, 100, 100);
        const TGRect to(from.left, from.bottom, from.right, from.top);
        RotateObj(mDB, &object, -mAngle, mPivot);
        object.Map(mDB, from, to);
        AdjustAdvancedTextReadingAngle(&object, from, to, mAngle);
        RotateObj(mDB, &object, mAngle, mPivot);
        ReflectGradient(object, mAngle);
    }

    void ReflectText(const TGObjectSpec& text) const
    {
        std::vector<TGObjectSpec> texts;
        std::vector<bool> leftToRight;
        std::vector<double> angles;
        InitTextReadingDirection(text, texts, leftToRight, angles);
        TurnFlipAndTurnBack(text);
        PreserveTextReadingDirection(texts, leftToRight, angles);
    }

    /// Flipping horizontally is the same as flipping vertically and rotating by 180°, except for the symbol's
    /// texts: their reading direction follows from the symbol's angle before it is scaled. So that direction
    /// must not change.
    void ReflectSymbol(TGObject& symbol) const
    {
        const bool readLeftToRight = ReadsLeftToRight(symbol.SymbolAngle());
        TurnFlipAndTurnBack(symbol);
        if (ReadsLeftToRight(symbol.SymbolAngle()) == readLeftToRight)
            return;
        // Negating both scales is a half turn, which the change of the angle by 180° cancels. The
        // symbol looks the same, but its angle reads in the same direction as before. For example,
        // 270° becomes 90°, so the angle stays within one full turn.
        symbol.SetSymHScale(-symbol.SymHScale());
        symbol.SetSymVScale(-symbol.SymVScale());
        const double angle = symbol.SymbolAngle();
        symbol.SetSymbolAngle(angle < std::numbers::pi ? angle + std::numbers::pi : angle - std::numbers::pi);
    }

    /// For content that can't be flipped: moves the frame to where the flipped content would be. Of the two
    /// possible angles, uses the one closer to the angle before.
    void MoveToImage(TGObject& object) const
    {
        if (!object.RotateObjProc()) {
            // Without a way to rotate, only the center is mirrored, and the object keeps its
            // orientation.
            const TGPoint middle = object.Bounds().MidPt();
            object.Offset(mDB, ShearTmpPoint(middle, mMatrix) - middle);
            return;
        }
        const double before = object.RotationAngle();
        TurnFlipAndTurnBack(object);
        // The cosine is negative if the angles differ by more than 90°. With 10° before and 170°
        // after the flip, the difference is 160°, so a half turn gives 350°, only 20° away.
        // Rotating around the middle of the frame leaves it in the same place.
        if (std::cos(object.RotationAngle() - before) < 0)
            RotateObj(mDB, &object, std::numbers::pi, object.CropRect().MidPt());
    }

    TGPtr<TGDB> mDB;
    TGPoint mPivot;
    // Stays 0 for a horizontal axis, where the constructor sets only the matrix.
    double mAngle = 0;
    TGMatrix3x3 mMatrix;
};

bool StaysReadable(const TGObject& object)
{
    return object.ObjectType() == T::kAdvText && object.TextData() && !object.TextData()->TrueFlip();
}

/// The text keeps its reading direction, unless it is set to be flipped.
void FlipAngle(TGObject& text, const TGRect& from, const TGRect& to)
{
    const double before = text.RotationAngle();
    double angle = MapTurnedAngle(before, from, to);
    if (StaysReadable(text) && ReadsLeftToRight(angle) != ReadsLeftToRight(before))
        angle += std::numbers::pi;
    // The half turn can go beyond a full turn: 300° + 180° = 480° becomes 120°.
    MakeAnglePositive(angle);
    if (angle != before)
        text.SetRotationAngle(angle);
}

/// Inserts each copy before its source, and selects the copies instead of the sources.
void CopySelected(const TGPtr<TGDB>& db, TGObjectList& list, bool keepSources)
{
    std::vector<unsigned long> places;
    std::vector<TGObject*> sources;
    for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();) {
        places.push_back((unsigned long)selected.Spec().Index());
        sources.push_back(selected.Object());
    }
    if (keepSources)
        list.InsertCopies(db, places, sources);
    else
        list.MakeUndoCopies(db, places);
    // Only now, because the copies take over the selected state from their sources.
    for (TGObject* source : sources)
        source->Deselect();
}

} // namespace

bool TurnContentOver(TGObject& placed)
{
    if (placed.ObjectType() == T::pdf) {
        const Platform::PdfPage* const page = FirstPage(placed.PDFData().PDFData());
        const QByteArray mirrored = page ? page->TurnedOver() : QByteArray();
        // Nothing has been changed yet if this fails, so the caller can still move the frame
        // instead.
        if (mirrored.isEmpty())
            return false;
        placed.PDFData().SetPDFData(mirrored);
    } else if (placed.Image().isNull()) {
        return false;
    } else {
        ChangePixels(placed.ImageData(), placed.Image().mirrored());
    }
    // The content may reach beyond the crop frame, so its rectangle is mirrored at the middle of
    // the frame. With a frame from 0 to 100 and content from -20 to 150, the content then runs
    // from -50 to 120, and the same part stays visible.
    TGRect whole = placed.DestRect();
    whole.Transform(TGMatrix3x3().Scale(1, -1, placed.CropRect().MidPt()));
    placed.SetDestRect(whole);
    return true;
}

void FlipContentBeforeMap(TGPtr<TGDB> db, TGObject& object, const TGRect& from, const TGRect& to)
{
    if (object.WhatObjInSet(T::grp, T::kRef) || IsLeftToItsMembers(object))
        for (TGObject& member : object.GroupList())
            FlipContentBeforeMap(db, member, from, to);
    const bool isFlippedAcross = from.Width() * to.Width() < 0;
    const bool isFlippedDown = from.Height() * to.Height() < 0;
    if (isFlippedAcross != isFlippedDown && object.ObjectType() == T::kAdvText)
        FlipAngle(object, from, to);
    // A flip in both directions equals a half turn, so the content isn't turned over then, only
    // rotated below.
    if (!object.WhatObjInSet(T::bits, T::pdf) ||
        (isFlippedAcross != isFlippedDown && !TurnContentOver(object)))
        return;
    if (isFlippedAcross) // which is the same as flipping it vertically and rotating it by 180°
        RotateObj(db, &object, std::numbers::pi, object.CropRect().MidPt());
}

void AdjustAdvancedTextReadingAngle(TGObject* object, const TGRect& from, const TGRect& to, double axisAngle)
{
    if (object->ObjectType() != T::kAdvText)
        return;
    const TGText* text = object->TextData();
    if (!text)
        return;
    // With a horizontal axis, whose angle is 0, or for a text that is set to be flipped, the
    // mapped angle is used as it is.
    const double halfTurn = !text->TrueFlip() && axisAngle != 0 ? std::numbers::pi : 0;
    object->SetRotationAngle(MapTextAngle(text->Angle(), text->Bounds(), from, to) + halfTurn);
}

void MirrorObject(TGPtr<TGDB> db, long index, TGObjectList list, TGPoint p1, TGPoint p2, bool copy)
{
    const TGObjectSpec object((unsigned long)index, list);
    if (!SpanAnAxis(p1, p2) || !object)
        return;
    // The spec stands for a place in the list. After the insertion, the copy is at that place, so
    // the copy is flipped and the source stays unchanged at index + 1.
    if (copy)
        list.Insert(db, (unsigned long)index, object->Copy());
    const StLayerOfList layer(db, list);
    Mirror(db, p1, p2).Reflect(object);
}

void MirrorSelection(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, bool keepSources)
{
    // Tested before SetUndo(), so that a rejected axis leaves no empty undo step.
    if (!SpanAnAxis(p1, p2))
        return;
    db->SetUndo();
    db->InvalSelection();
    SelectOtherHalves(db);
    const Mirror mirror(db, p1, p2);
    bool haveTextsStayed = false;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        CopySelected(db, list, keepSources);
        const StLayerOfList layer(db, list);
        for (TGListIterator copies(list, false, &TGObject::SelectedObjectTest); copies.Next();) {
            mirror.Reflect(copies.Spec());
            // A copy of a locked object starts unlocked, while the source keeps its lock.
            if (keepSources)
                copies.Object()->SetLocked(false);
            haveTextsStayed |= StaysReadable(*copies.Object());
        }
    }
    PartSelectedValues(db);
    db->InvalSelectionInfo();
    db->InvalSelection();
    SayUntilNextPress(
        u"Text stays readable. To mirror it, undo, and choose Object ▸ Convert ▸ Text to Outlines first"_qs,
        haveTextsStayed);
}
