#pragma once

#include "Platform/Color.h"

#include <QPainterPath>

class FernQuartzEnv;

/// The colors and outlines of all docks and rows of favorites.
namespace DockLook {

constexpr Platform::Color Rgb(int red, int green, int blue)
{
    return {red / 255.0, green / 255.0, blue / 255.0};
}

struct Shades
{
    Platform::InterfaceColor frame;
    Platform::InterfaceColor top;
    Platform::InterfaceColor bottom;
};

inline constexpr Platform::Color kBlue = Rgb(29, 132, 251);

inline constexpr Shades kPlain{{Rgb(172, 172, 172), Rgb(128, 128, 128)},
                               {Rgb(250, 250, 250), Rgb(66, 66, 66)},
                               {Rgb(245, 245, 245), Rgb(58, 58, 58)}};
/// The unselected segments of the button under the pointer.
inline constexpr Shades kHot{{Rgb(79, 163, 246), Rgb(79, 163, 246)},
                             {Rgb(232, 242, 254), Rgb(70, 84, 102)},
                             {Rgb(216, 233, 253), Rgb(60, 74, 94)}};
inline constexpr Shades kSelected{{Rgb(79, 163, 246), Rgb(79, 163, 246)},
                                  {Rgb(109, 179, 238), Rgb(48, 128, 220)},
                                  {kBlue, Rgb(16, 96, 200)}};
/// Dark enough, also in light windows, to contrast with the accent color of a picture.
inline constexpr Shades kSelectedSegment{kSelected.frame,
                                         {kSelected.top.dark, kSelected.top.dark},
                                         {kSelected.bottom.dark, kSelected.bottom.dark}};

inline constexpr Platform::InterfaceColor kShelf{Rgb(212, 212, 212), Rgb(92, 92, 92)};
/// How much narrower the shelf is at its top, on each side.
inline constexpr double kShelfSlant = 5.2;

QPainterPath ButtonOutline(const QRectF& rect);
/// Fills the outline with a gradient from the top to the bottom of `body`, and frames it with the fine pen.
void PaintButton(FernQuartzEnv env, const QPainterPath& outline, const QRectF& body, const Shades& shades);

} // namespace DockLook
