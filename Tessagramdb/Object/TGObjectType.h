#pragma once

#include <cstdint>

/// The kind of an object. Drawings store these numbers.
enum class TGObjectType : std::int16_t {
    empty = 0, ///< a leftover that compaction removes
    oldText = 1,
    line = 2,
    dimLine = 3,
    rect = 4,
    rtRect = 5,
    rrect = 6,
    rtArc = 7,
    arc = 8,
    oval = 9,
    rOval = 10,
    poly = 11,
    smooth = 12,
    rgn = 13,
    bits = 14,
    user = 15, ///< an instance of a symbol
    grp = 16,
    unknown = 17,
    regPoly = 18,
    point = 19,
    bez = 20,
    dimArc = 21,
    vector = 23,  ///< hatch lines
    xtnlGrp = 24, ///< a kind that a plug-in defines
    xtnlData = 25,
    data = 26,
    pict = 27,
    obsoleteEPS = 28,
    guideLine = 29,
    subscriber = 30,
    publisher = 31,
    pdf = 32,
    kPath = 41,
    viewport = 42,
    kAdvText = 43,
    kRef = 44,        ///< a reference to another drawing
    placeholder = 99, ///< removed by compaction too
    toolText = 666,   ///< tools test for it like for kAdvText, but no object has it
};

/// Codes from 0 to this one have method tables.
constexpr int kLastObjectType = 44;

/// What a group represents. Unknown numbers in a drawing are kept.
enum class TGGroupType : std::int16_t {
    plain = 0,
    linearDim = 1,
    angDim = 2,
    radDim = 3,
    diamDim = 4,
    leaderDim = 5,
    attach = 6,
    wall = 7,
    simpleText = 8,
    compoundText = 9,
};

/// How a point object is drawn.
using TGPointStyle = std::int32_t;
