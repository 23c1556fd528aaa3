#pragma once

#include <QColor>

namespace Platform {

/// An sRGB color of four doubles. Drawings compare and store colors to the last digit, which the 16 bits of a
/// QColor can't hold; convert only to paint. A default-constructed color is null, which means no color, not
/// black.
class Color
{
public:
    constexpr Color() = default;
    constexpr Color(double red, double green, double blue, double alpha = 1)
        : mRed(red), mGreen(green), mBlue(blue), mAlpha(alpha), mIsNull(false)
    {
    }
    static constexpr Color Gray(double white, double alpha = 1) { return {white, white, white, alpha}; }

    explicit Color(const QColor& color);
    QColor ToQColor() const;

    constexpr bool IsNull() const { return mIsNull; }
    constexpr double Red() const { return mRed; }
    constexpr double Green() const { return mGreen; }
    constexpr double Blue() const { return mBlue; }
    constexpr double Alpha() const { return mAlpha; }

    /// The same color with another alpha. A null color stays null.
    constexpr Color WithAlpha(double alpha) const
    {
        return mIsNull ? Color() : Color(mRed, mGreen, mBlue, alpha);
    }

    friend constexpr bool operator==(const Color&, const Color&) = default;

private:
    double mRed = 0;
    double mGreen = 0;
    double mBlue = 0;
    double mAlpha = 0;
    bool mIsNull = true;
};

/// A color of the user interface, with one value for light windows and one for dark windows.
struct InterfaceColor
{
    Color light;
    Color dark;

    /// The color that suits the current theme.
    Color Current() const;
    operator Color() const { return Current(); }
};

/// Named colors: `Colors::Red`, `Colors::Text`.
namespace Colors {

inline constexpr Color Clear{0, 0, 0, 0};
inline constexpr Color Black{0, 0, 0};
inline constexpr Color DarkGray = Color::Gray(1.0 / 3);
inline constexpr Color Gray = Color::Gray(0.5);
inline constexpr Color LightGray = Color::Gray(2.0 / 3);
inline constexpr Color White{1, 1, 1};
inline constexpr Color Red{1, 0, 0};
inline constexpr Color Green{0, 1, 0};
inline constexpr Color Blue{0, 0, 1};
inline constexpr Color Cyan{0, 1, 1};
inline constexpr Color Magenta{1, 0, 1};
inline constexpr Color Yellow{1, 1, 0};
inline constexpr Color Orange{1, 0.5, 0};
inline constexpr Color Purple{0.5, 0, 0.5};
inline constexpr Color Brown{0.6, 0.4, 0.2};

inline constexpr InterfaceColor Text{Black, White};
inline constexpr InterfaceColor Separator{{0, 0, 0, 0.1}, {1, 1, 1, 0.1}};
inline constexpr InterfaceColor Selection{{0, 0.39, 0.88}, {0, 0.35, 0.82}};
inline constexpr InterfaceColor SelectedText{White, White};

} // namespace Colors

} // namespace Platform
