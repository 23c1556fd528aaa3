#include "Platform/Color.h"

#include "Platform/Appearance.h"

#include <QRgba64>

#include <algorithm>
#include <cmath>

namespace Platform {

Color::Color(const QColor& color)
{
    if (!color.isValid())
        return;
    const QRgba64 rgba = color.rgba64();
    *this =
        Color(rgba.red() / 65535.0, rgba.green() / 65535.0, rgba.blue() / 65535.0, rgba.alpha() / 65535.0);
}

QColor Color::ToQColor() const
{
    if (mIsNull)
        return {};
    // A component that is not a number becomes 0, since converting it to an integer is undefined.
    const auto component = [](double value) {
        return quint16(std::lround(std::clamp(std::isnan(value) ? 0 : value, 0.0, 1.0) * 65535));
    };
    return QColor::fromRgba64(component(mRed), component(mGreen), component(mBlue), component(mAlpha));
}

Color InterfaceColor::Current() const
{
    return IsDarkMode() ? dark : light;
}

} // namespace Platform
