/*
 * Converts rectangles to and from dictionaries and streams, and to text, for both side types.
 */
#include "QuorCommon/TGRect.h"

#include "QuorCommon/PutNumbers.h"
#include "QuorCommon/TGMatrix3x3.h"

#include <QVariantMap>

#include <istream>

template <typename T>
TGTRect<T>::TGTRect(const QVariantMap& dictionary)
{
    // A missing key reads as 0, so an empty dictionary gives the null rectangle.
    const auto side = [&](const char* key) { return Point::Truncated(dictionary.value(key).toDouble()); };
    *this = {side(leftKey), side(topKey), side(rightKey), side(bottomKey)};
}

// Reads the sides in the order in which PutTo writes them, which isn't the order of the fields.
template <typename T>
TGTRect<T>::TGTRect(std::istream& in)
{
    in >> left >> top >> right >> bottom;
}

template <typename T>
QVariantMap TGTRect<T>::Dictionary() const
{
    return {{topKey, top}, {leftKey, left}, {bottomKey, bottom}, {rightKey, right}};
}

template <typename T>
QString TGTRect<T>::Description() const
{
    const auto text = [](T side) { return QVariant(side).toString(); };
    return QStringLiteral("{%1, %2, %3, %4}").arg(text(left), text(top), text(right), text(bottom));
}

template <typename T>
std::ostream& TGTRect<T>::PutTo(std::ostream& out) const
{
    return PutNumbers(out, {double(left), double(top), double(right), double(bottom)});
}

// The template bodies are only visible here, so any other side type would fail to link.
template class TGTRect<double>;
template class TGTRect<short>;
