/*
 * Converts points to dictionaries, text and streams, reads them back from dictionaries and
 * streams, and zeroes coordinates that no drawing can hold.
 */
#include "QuorCommon/TGPoint.h"

#include "QuorCommon/PutNumbers.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"

#include <QVariantMap>

#include <istream>

// A missing key reads as 0. The short form drops the fraction toward zero, so 3.9 becomes 3 and
// -3.9 becomes -3.
template <typename T>
TGTPoint<T>::TGTPoint(const QVariantMap& dictionary)
    : TGTPoint(Truncated(dictionary.value(xKey).toDouble()), Truncated(dictionary.value(yKey).toDouble()))
{
}

template <typename T>
TGTPoint<T>::TGTPoint(std::istream& in)
{
    in >> h >> v;
}

template <typename T>
QVariantMap TGTPoint<T>::Dictionary() const
{
    return {{xKey, h}, {yKey, v}};
}

template <typename T>
QString TGTPoint<T>::Description() const
{
    return QStringLiteral("{%1, %2}").arg(QVariant(h).toString(), QVariant(v).toString());
}

template <typename T>
std::ostream& TGTPoint<T>::PutTo(std::ostream& out) const
{
    return PutNumbers(out, {double(h), double(v)});
}

// The templates above are defined in this file, so a point with another coordinate type needs its
// own line here to link.
template class TGTPoint<double>;
template class TGTPoint<short>;

template <typename Float>
bool ZeroIfNaNOrInf(Float& x)
{
    if (std::isfinite(x))
        return false;
    if (std::isnan(x))
        TGLogInfo("NaN encountered - zeroing.  value: %f", double(x));
    else
        TGLogInfo("Inf encountered - zeroing.  value: %f", double(x));
    x = 0;
    return true;
}

template <typename Float>
bool ZeroIfOutOfRange(Float& x)
{
    // NaN fails this comparison and passes through unchanged, which is why ValidateFloat calls
    // ZeroIfNaNOrInf first.
    if (!(std::abs(x) > Float(kMaxCoordinate)))
        return false;
    TGLogInfo("RangeErr encountered - zeroing.  value: %f", double(x));
    x = 0;
    return true;
}

template bool ZeroIfNaNOrInf(float&);
template bool ZeroIfNaNOrInf(double&);
template bool ZeroIfOutOfRange(float&);
template bool ZeroIfOutOfRange(double&);
