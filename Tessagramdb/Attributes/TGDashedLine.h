#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariant>

#include <string>
#include <vector>

class TGStreamBase;

/// The pattern of a dashed line: lengths in drawing units, a dash, a gap, a dash and so on. Drawings hold at
/// most 22 of them.
class TGDashedLine : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("dash");

    TGDashedLine() = default;
    TGDashedLine(double centered, double offset, std::vector<double> dashes);
    explicit TGDashedLine(const QVariant& dictionary);

    // Kept for other programs' sake: dashes are laid out without them.
    double Offset() const { return mOffset; }
    void SetOffset(double offset);
    double Centered() const { return mCentered; }
    void SetCentered(double centered);

    const std::vector<double>& Dashes() const { return mDashes; }
    void SetDashes(std::vector<double> dashes);
    /// 10 beyond the last one.
    double Dash(unsigned long index) const;
    /// Nothing beyond the last one.
    void SetDash(unsigned long index, double length);
    /// Of the lengths that a drawing holds; 0 for an empty pattern too, which draws as a solid line.
    unsigned short LastIndex() const;
    void SetLastIndex(unsigned short last);

    /// Of one repeat.
    double Length() const;
    TGDashedLine& operator*=(double factor);
    /// The scale below which the gaps close up.
    double DashThreshold() const;

    /// Equal to the eye. Only equal hashes make it the same value.
    bool operator==(const TGDashedLine& other) const;

    /// As text: "Dash ", then offset, centring, last index and lengths.
    std::string Flatten() const;
    void Unflatten(const std::string& text);
    operator QVariantMap() const;
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    double mOffset = 0;
    double mCentered = 0;
    std::vector<double> mDashes;
};
