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

/// The codes that drawing files use.
enum class TGHatchType : qint32 { unknown = 0, vector = 1, hatch = 2 };

/// The hatch of an area: a group of lines, and how they are scaled, rotated, colored and placed.
class TGHatchRecord : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("hatc");

    TGHatchRecord();
    explicit TGHatchRecord(const TGObject& object);
    TGHatchRecord(DictionaryAdapter* adapter, const QVariant& dictionary);

    /// Copies of the record share this object, so it must never be changed in place.
    const TGObject& HatchObject() const { return *mObject; }
    /// Stores a copy of the object.
    void SetHatchObject(const TGObject& object);
    QByteArray FlattenHatchObject() const;
    /// Keeps the current object if the data is damaged.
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

    // The hatch's own color and line weight are used only while these switches are on.
    bool HatchHasColor() const { return mHasColor; }
    void SetHatchHasColor(bool on) { Set(mHasColor, on); }
    const TGSharedResource<TGColor>& HatchColor() const { return mHatchColor; }
    void SetHatchColor(const TGSharedResource<TGColor>& color) { Set(mHatchColor, color); }
    bool HatchHasLineWeight() const { return mHasLineWeight; }
    void SetHatchHasLineWeight(bool on) { Set(mHasLineWeight, on); }
    double HatchLineWeight() const { return mHatchLineWeight; }
    void SetHatchLineWeight(double weight) { Set(mHatchLineWeight, weight); }

    /// The factor for the pens of the hatch object: a pattern's pens are scaled with it. HatchLineWeight() is
    /// not scaled.
    double PenScale() const { return HatchType() == TGHatchType::vector ? mAbsoluteScale : 1; }

    /// The type that was set or, if none was, the type found from the hatch object.
    TGHatchType HatchType() const;
    /// Also marks the hatch object with the type.
    void SetHatchType(TGHatchType type);
    bool Valid() const { return true; }

    /// Drawing files store neither the hatch scale nor the two scale switches.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Does not contain the line weight.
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
