/*
 * Derives from the drawing's units and the zoom how far apart the labels and the small ticks of
 * the rulers are on screen. UpdateRulerRec recalculates the small divisions and ends with
 * Validate, which recalculates the labeled ones, while the constructor and SetScale run only
 * Validate. Both widen steps that are too narrow on screen and raise the label step by the same
 * factor, so that the two keep matching.
 */
#include "Tessagramdb/Drawing/RulerRec.h"

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

#include <algorithm>

namespace {

constexpr double kInch = 72;
constexpr double kCentimetre = kInch / 2.54;
constexpr double kLeastDivision = 4; ///< on screen
constexpr double kLeastUnit = 36;
constexpr int kMostDivisions = 200;

/// Returns the largest proper divisor of the count for which the divisions are far enough apart, or 2 if
/// there is none.
int ThinnedDivisions(int count, double unitSize)
{
    // The smallest number of parts gives the largest divisor, so the first hit is the answer. For
    // 32 divisions of a 72 pixel unit, 2 parts leave 16 divisions of 4.5 pixels. A count of 0
    // skips the loop.
    for (int parts = 2; parts <= count / 2; ++parts) {
        const int divisions = count / parts;
        if (count % parts == 0 && divisions >= 2 && unitSize / divisions >= kLeastDivision)
            return divisions;
    }
    return 2;
}

} // namespace

RulerRec::RulerRec(TGUnitRecord* units) : mUnits(units)
{
    units->SetZeroPt({});
    Validate();
}

double RulerRec::Zoom() const
{
    const double zoom = mDB ? mDB->Zoom() : 1;
    if (zoom > 0)
        return zoom;
    TGLogError("ruler zoom is inconsistent.  zoom: %f", zoom);
    return 1;
}

void RulerRec::Validate() const
{
    mUnitIncrease = mUnits->Scale();
    if (!(mUnitIncrease > 0)) {
        TGLogError("Ruler is inconsistent.  ruler->mUnitIncrease: %f", mUnitIncrease);
        mUnitIncrease = 1;
    }
    const double onPaper = mUnitIncrease;
    mUnitIncrease = NextRoundNumber(LabelUnits(), onPaper);
    mMajorDivSize = mUnits->UnitLength() * Zoom() * (mUnitIncrease / onPaper);
    const double least = mUnits->IsInches() ? kLeastUnit : kCentimetre;
    // An inch that is 10 pixels wide here grows to 20 and then 40, and a label step of 1 becomes
    // 4.
    while (mMajorDivSize < least) {
        mMajorDivSize *= 2;
        mUnitIncrease *= 2;
    }
}

double RulerRec::Scale() const
{
    return mUnits->Scale();
}

void RulerRec::SetScale(double scale)
{
    mUnits->SetScale(scale);
    Validate();
}

TGPoint RulerRec::ZeroPt() const
{
    return mUnits->ZeroPt();
}

void RulerRec::SetZeroPt(const TGPoint& point)
{
    if (!mDB)
        return mUnits->SetZeroPt(point);
    // With a database, the new zero point goes through a copy of its default units and not
    // directly into mUnits.
    TGUnitRecord units = mDB->DefaultUnits();
    units.SetZeroPt(point);
    mDB->SetDefaultUnits(units);
}

TGPoint RulerRec::GridSize() const
{
    return mUnits->GridSize();
}

void UpdateRulerRec(RulerRec& ruler)
{
    const double unit = ruler.mUnits->UnitLength();
    const int divisions = ruler.mDivisions;
    ruler.mLabelScale = ruler.mUnits->Scale();
    ruler.mUnitSize = unit * ruler.Zoom();
    ruler.mUnitLength = unit;
    ruler.mSubDivLength = divisions != 0 ? unit / divisions : 1;

    int drawn = divisions;
    // Without divisions, the size of 1 is below kLeastDivision. This leads into the branch below,
    // where the count of 0 is replaced before anything is divided by it.
    ruler.mRawDivisionSize = ruler.mDivisionSize = divisions != 0 ? ruler.mUnitSize / divisions : 1;
    if (ruler.mDivisionSize < kLeastDivision) {
        if (ruler.mUnitSize < kLeastUnit) {
            const int size = int(ruler.mUnitSize);
            // A unit of 10 pixels is tripled to 30, and one of 20 is doubled to 40. The count
            // grows by the same factor, so the spacing only changes when it is thinned afterwards.
            const int grow = std::max(size > 0 ? int(kLeastUnit) / size : 1, 2);
            ruler.mUnitSize *= grow;
            ruler.mLabelScale *= grow;
            drawn *= grow;
        }
        if (drawn == 0 || ruler.mUnitSize / drawn < kLeastDivision)
            drawn = ThinnedDivisions(drawn, ruler.mUnitSize);
    }
    drawn = std::min(drawn, kMostDivisions);
    ruler.mDivisionSize = ruler.mUnitSize / drawn;
    ruler.mDrawnDivisions = qint16(drawn);
    ruler.Validate();
}

bool ToggleRulers(TGPtr<TGDB> db)
{
    const bool wasOn = db->RulerOn();
    db->SetRulerOn(!wasOn);
    return wasOn;
}
