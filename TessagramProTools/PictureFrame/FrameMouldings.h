#pragma once

#include <span>

/// The tones of a moulding, made of its one colour.
enum class MouldingTone : char { kBase, kLight, kDark1, kDark2, kDark3, kDark4, kDark5, kBlack };

/// The profile of a moulding, and where lines run round it. Places count from 0 at the outer edge to 1 at the
/// inner one.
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

    double innerLine; ///< how much darker the line round the picture is
    Stripe first;
    double firstLine; ///< a thin white one; 0 for none
    Stripe second;
    double secondLine;
    std::span<const Stop> stops;
};

/// Counted from 0, thirteen of them.
const Moulding& GetMoulding(int number);
