#pragma once

#include <span>

/// The shades of a molding, made from a single color.
enum class MouldingTone : char { kBase, kLight, kDark1, kDark2, kDark3, kDark4, kDark5, kBlack };

/// The profile of a molding, and the lines around it. Positions run from 0 at the outer edge to 1 at the
/// inner edge.
struct Moulding
{
    struct Stop
    {
        MouldingTone tone;
        double place;
    };
    struct Stripe
    {
        double inner, outer;
    };

    double innerLine; ///< how much darker the line around the picture is
    Stripe first;
    double firstLine; ///< position of a thin white line; 0: none
    Stripe second;
    double secondLine;
    std::span<const Stop> stops;
};

/// Numbers run from 0 to 12.
const Moulding& GetMoulding(int number);
