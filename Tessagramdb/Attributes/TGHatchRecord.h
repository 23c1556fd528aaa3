#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariantMap>

class DictionaryAdapter;
class QByteArray;
class TGColor;
class TGObject;
class TGStreamBase;

/// Codes as they stand in drawings.
enum class TGHatchType : qint32 { unknown = 0, vector = 1, hatch = 2 };

/// What an area is hatched with: a group of lines, and how they are scaled, turned, coloured and placed.
class TGHatchRecord : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("hatc");

    TGHatchRecord();
    explicit TGHatchRecord(const TGObject& object);
    TGHatchRecord(DictionaryAdapter* adapter, const QVariant& dictionary);

    /// Never changed in place, since copies of the record share it.
    const TGObject& HatchObject() const { return *mObject; }
    /// Keeps a copy of the object.
    void SetHatchObject(const TGObject& object);
    QByteArray FlattenHatchObject() const;
    /// Broken data leaves the object as it was.
    void UnflattenHatchObject(const QByteArray& data);

    double AbsoluteScale() const { return mAbsoluteScale; }
    void SetAbsoluteScale(double scale) { Set(mAbsoluteScale, scale); }
    double HatchScale() const { return mHatchScale; }
    void SetHatchScale(double scale) { Set(mHatchScale, scale); }
    double HatchAngle() const { return mHatchAngle; }
    void SetHatchAngle(double angle) { Set(mHatchAngle, angle); }
    bool ScaleHatch() const { return mScaleHatch; }
    void SetScaleHatch(bool on) { Set(mScaleHatch, on); }
    bool UseHatchScale() const { return mUseHatchScale; }
    void SetUseHatchScale(bool on) { Set(mUseHatchScale, on); }
    short HatchOrigin() const { return mHatchOrigin; }
    void SetHatchOrigin(short origin) { Set(mHatchOrigin, origin); }

    // A colour and a line weight of its own count only while they are switched on.
    bool HatchHasColor() const { return mHasColor; }
    void SetHatchHasColor(bool on) { Set(mHasColor, on); }
    const TGSharedResource<TGColor>& HatchColor() const { return mHatchColor; }
    void SetHatchColor(const TGSharedResource<TGColor>& color) { Set(mHatchColor, color); }
    bool HatchHasLineWeight() const { return mHasLineWeight; }
    void SetHatchHasLineWeight(bool on) { Set(mHasLineWeight, on); }
    double HatchLineWeight() const { return mHatchLineWeight; }
    void SetHatchLineWeight(double weight) { Set(mHatchLineWeight, weight); }

    /// Of the object's own pens: those of a pattern grow with it. The line weight above does not.
    double PenScale() const { return HatchType() == TGHatchType::vector ? mAbsoluteScale : 1; }

    /// As set, or else as the object tells it.
    TGHatchType HatchType() const;
    /// Marks the object too.
    void SetHatchType(TGHatchType type);
    bool Valid() const { return true; }

    /// Drawing files hold neither the hatch scale nor the two scale switches.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Without the line weight.
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

protected:
    quint64 SelfHashID() const override;

private:
    template <typename Change>
    void ChangeObject(Change change);
    TGHatchType FindHatchTypeFromHatchObject() const;

    std::shared_ptr<const TGObject> mObject;
    TGSharedResource<TGColor> mHatchColor;
    double mAbsoluteScale = 1;
    double mHatchScale = 48;
    double mHatchAngle = 0;
    double mHatchLineWeight = 1;
    qint16 mHatchOrigin = 0;
    bool mScaleHatch = true;
    bool mUseHatchScale = true;
    bool mHasColor = false;
    bool mHasLineWeight = false;
    TGHatchType mHatchType = TGHatchType::unknown;
};
