#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariant>

#include <string>
#include <vector>

class TGStreamBase;

/// The pattern of a dashed line: the lengths of a dash, a gap, a dash and so on, in drawing units. Drawing
/// files hold at most 22 lengths.
class TGDashedLine : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("dash");

    TGDashedLine() = default;
    TGDashedLine(double centered, double offset, std::vector<double> dashes);
    explicit TGDashedLine(const QVariant& dictionary);

    // Only stored, for other programs. They have no effect on how dashes are drawn.
    double Offset() const { return mOffset; }
    void SetOffset(double offset);
    double Centered() const { return mCentered; }
    void SetCentered(double centered);

    const std::vector<double>& Dashes() const { return mDashes; }
    void SetDashes(std::vector<double> dashes);
    /// Returns 10 if the index is out of range.
    double Dash(unsigned long index) const;
    /// Does nothing if the index is out of range.
    void SetDash(unsigned long index, double length);
    /// The index of the last length that a drawing file can hold. An empty pattern, which draws a solid line,
    /// also returns 0.
    unsigned short LastIndex() const;
    void SetLastIndex(unsigned short last);

    /// The length of one repeat of the pattern.
    double Length() const;
    TGDashedLine& operator*=(double factor);
    /// The scale below which the gaps are too small to be visible.
    double DashThreshold() const;

    /// Whether both look equal. Only patterns with equal hashes are the same shared value.
    bool operator==(const TGDashedLine& other) const;

    /// The text "Dash ", followed by offset, centering, last index and lengths.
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
