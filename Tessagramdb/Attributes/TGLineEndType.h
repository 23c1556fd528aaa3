#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGPoint.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QPainterPath>
#include <QVariant>

class TGStreamBase;

/// The codes that drawing files use.
enum class TGArrowType : std::int32_t { arrow = 1, ball = 2, slash = 3 };

/// The mark at an end of a line. In its outline the end of the line is at the origin, and the line runs along
/// positive x. Location() is the end of its first barb: h is measured back along the line, v to the side.
class TGLineEndType : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("arow");

    TGLineEndType() = default;
    TGLineEndType(const TGPoint& location, TGArrowType type, short traits);
    explicit TGLineEndType(const QVariant& dictionary);

    TGArrowType EndType() const { return mEndType; }
    void SetEndType(TGArrowType type) { Set(mEndType, type); }
    const TGPoint& Location() const { return mLocation; }
    void SetLocation(const TGPoint& location) { Set(mLocation, location); }
    /// The switches below, as bits.
    short Traits() const { return mTraits; }
    void SetTraits(short traits) { Set(mTraits, traits); }
    bool IsFilled() const { return mTraits & kFilled; }
    void SetFilled(bool on) { SetTrait(kFilled, on); }
    /// Thick marks are stroked one unit wider.
    bool IsThick() const { return mTraits & kThick; }
    void SetThick(bool on) { SetTrait(kThick, on); }
    bool IsCurved() const { return mTraits & kCurved; }
    void SetCurved(bool on) { SetTrait(kCurved, on); }

    QPainterPath GetPath() const { return MakeOutline().path; }
    /// Where the line's own stroke ends, so that it does not show beside the tip of a filled arrow.
    TGPoint FillAnchorPt() const { return MakeOutline().fillAnchor; }
    /// The length along the line.
    double Length() const;

    bool operator==(const TGLineEndType& other) const;

    operator QVariantMap() const;
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    enum Trait : short { kFilled = 1, kThick = 2, kCurved = 4 };

    struct Outline
    {
        QPainterPath path;
        TGPoint fillAnchor;
    };

    void SetTrait(Trait trait, bool on) { SetTraits(short(on ? mTraits | trait : mTraits & ~trait)); }

    Outline MakeOutline() const;
    Outline MakeArrowPath() const;
    Outline MakeCurvedArrowPath() const;

    TGArrowType mEndType = TGArrowType::arrow;
    short mTraits = 0;
    TGPoint mLocation;
};
