/*
 * Translates old command numbers and tool names through two constant tables. Both lookups go
 * through their table from the top and take the first row that fits. What no row covers is
 * returned as it came, so a caller cannot tell from the result whether something was translated.
 * Numbers are matched by range, names by their exact text.
 */
#include "Tessagramdb/Commands/LegacyCommandNames.h"

#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGLog.h"

namespace {

/// Maps `count` consecutive numbers, starting at `old`, to those starting at `now`.
struct Renumbering
{
    // First number of the old range. Old ranges should not overlap, because the earlier row would
    // win and hide the later one.
    qint64 old;
    // The new number for `old`; the rest of the range keeps its distance from it. {109, 115, 2}
    // turns 109 into 115 and 110 into 116.
    qint64 now;
    // With the default of 1, a row covers a single number: {27000, 34001} converts 27000, while
    // 27001 has no row and is passed through.
    int count = 1;
};

// clang-format off
constexpr Renumbering kMenuCommands[] = {
    {FourCharCode("new "), 10}, {FourCharCode("open"), 20}, {FourCharCode("save"), 22},
    {FourCharCode("clos"), 23}, {FourCharCode("svas"), 24}, {FourCharCode("rvrt"), 35},
    {FourCharCode("quit"), 37}, {37, 38}, {39, 41}, {35, 42}, {FourCharCode("undo"), 101},
    {FourCharCode("redo"), 103}, {FourCharCode("cut "), 105}, {FourCharCode("copy"), 106},
    {FourCharCode("past"), 107}, {FourCharCode("clea"), 108}, {108, 111}, {107, 112}, {109, 115, 2},
    {FourCharCode("sall"), 117}, {112, 120, 3}, {115, 130, 10}, {130, 150, 3}, {FourCharCode("page"), 175},
    {FourCharCode("prnt"), 177, 2}, {178, 179}, {243, 242}, {242, 243}, {334, 360}, {335, 362, 4},
    {350, 366}, {500, 520, 2}, {505, 527}, {511, 530}, {515, 532, 4}, {520, 536, 2}, {525, 538, 3},
    {24001, 560}, {20601, 563}, {528, 570, 2}, {FourCharCode(" 550"), 580, 3}, {553, 583}, {884, 800},
    {891, 991, 5}, {FourCharCode("ahlp"), 1000}, {901, 1001, 7}, {FourCharCode(" 920"), 1020, 10},
    {940, 1040, 6}, {950, 1050, 5}, {987, 1087}, {990, 1090}, {20301, 1663, 5}, {21301, 1670}, {1899, 1799},
    {2099, 2098, 3}, {2103, 2101, 19}, {2305, 2400, 10}, {5000, 5001}, {6000, 6001}, {7000, 7001},
    {8000, 8001}, {9000, 9001}, {9499, 9999}, {33000, 10100}, {FourCharCode(" 450"), 10301, 8},
    {FourCharCode(" 458"), 10352, 2}, {FourCharCode(" 460"), 10354, 5}, {FourCharCode(" 410"), 10400, 4},
    {420, 10480, 3}, {416, 10502}, {439, 10510, 4}, {9500, 11000, 2}, {10500, 11003}, {9503, 11100},
    {9699, 11299}, {9502, 11300}, {11000, 12000}, {15999, 16999, 2}, {19999, 21999}, {38, 22600},
    {FourCharCode("mini"), 23001}, {363, 23080, 2}, {FourCharCode(" 470"), 23100}, {360, 23152},
    {20501, 23400}, {20507, 23401}, {20502, 23402}, {20505, 23403}, {20503, 23404}, {20508, 23406},
    {20000, 24000}, {20100, 24100}, {20201, 24200}, {20300, 24300}, {20400, 24400}, {20500, 24500},
    {20600, 24600}, {20700, 24700}, {20800, 24800}, {20900, 24900}, {21000, 25000}, {21100, 25100},
    {21200, 25200}, {21300, 25300}, {21400, 25400}, {21600, 28600}, {21699, 28700}, {21700, 28800},
    {21799, 28900}, {24000, 30000}, {25000, 31000}, {26000, 32000}, {27000, 34001}, {27999, 34999},
    {28000, 36001}, {28998, 36999}, {29000, 39000, 3}, {29010, 39010, 12}, {29030, 39030, 10},
    {29050, 39050, 4}, {29060, 39060, 8}, {29080, 39080, 13}, {29100, 39100, 11}, {29120, 39120, 10},
    {29140, 39140, 13}, {30000, 40000}, {30050, 40100}, {30051, 40200, 2}, {30053, 40300}, {30498, 40399},
    {30499, 40500}, {30998, 40900}, {30999, 40903}, {31000, 41001}, {31999, 41999, 2}, {32999, 42500},
    {35000, 45000}, {35500, 45500}, {37000, 47000}, {408, 47001}, {40000, 60000}, {40100, 60100},
    {40200, 60200},

    // Unchanged numbers
    {1, 1, 2}, {11, 11}, {21, 21}, {33, 33, 2}, {104, 104}, {180, 180, 2}, {200, 200}, {205, 205},
    {210, 210}, {215, 215}, {219, 219}, {230, 230, 2}, {240, 240, 2}, {260, 260}, {265, 265, 8},
    {280, 280, 6}, {290, 290, 2}, {295, 295, 4}, {300, 300, 2}, {305, 305}, {310, 310}, {315, 315},
    {320, 320, 3}, {324, 324, 9}, {600, 600}, {605, 605}, {610, 610}, {615, 615}, {620, 620}, {625, 625},
    {630, 630, 11}, {650, 650, 3}, {700, 700, 7}, {1601, 1601, 57}, {1699, 1699, 2}, {1900, 1900},
    {2299, 2299, 5}, {2499, 2499}, {3700, 3700}, {3999, 3999, 3}, {4003, 4003}, {4499, 4499, 2},
    {4999, 4999}, {5999, 5999}, {6999, 6999}, {7999, 7999}, {8999, 8999},
};
// clang-format on

constexpr std::pair<const char*, const char*> fwToTXToolName[] = {
    {"Arc by Chord Tool", "Arc, Chord"},
    {"Chain Dimension Tool", "Dimension, Chain"},
    {"Chamfer Tool", "Chanfer"},
    {"Circle by Diameter Tool", "Circle, Diameter"},
    {"Extension Dimension Tool", "Dimension, Line with Witness"},
    {"Face Dimension Tool", "Face Dimension"},
    {"Fillet Tool", "Fillet"},
    {"Line Tool", "Line"},
    {"Linear Duplicate Tool", "Linear Duplicate"},
    {"Linear Move Tool", "Linear Move"},
    {"Move Points Tool", "Move Points"},
    {"Offset Line Tool", "Offset Line"},
    {"Parallel Offset Tool", "Parallel Offset"},
    {"Parallel Polygon Tool", "Line, Parallel"},
    {"Rectangle Tool", "Rectangle"},
    {"Rotated Rectangle Tool", "Rotated Rectangle"},
    {"Fernworks Selection Arrow Tool", "Selection Tool"},
};

} // namespace

// Converts in a single step and never looks up its own result. This matters because many new
// numbers are also old ones: 37 becomes 38 and must not go on to 22600, and 242 and 243 simply
// trade places. For the same reason, a number must not be converted twice.
qint64 TX9ToTX10MenuCommand(qint64 command)
{
    for (const Renumbering& row : kMenuCommands) {
        // The end is exclusive. For {515, 532, 4}, the numbers 515 to 518 fit and 517 becomes 532
        // + 2 = 534, whereas 519 does not fit.
        if (command >= row.old && command < row.old + row.count)
            return row.now + (command - row.old);
    }
    // Numbers that stay the same have rows of their own, such as {200, 200}. They give the same
    // result as passing through, but without this message, which is thereby reserved for numbers
    // the table does not know.
    TGTrace("Unmapped command number; passing through.  tx9Command: %lld", command);
    return command;
}

// Current names can be passed in as well: "Fillet" matches no old name and comes back as "Fillet",
// just as "Fillet Tool" does after conversion.
QString TX9ToTX10ToolName(const QString& name)
{
    for (const auto& [old, now] : fwToTXToolName) {
        // The whole name must match, including case, so "line tool" is not converted. Callers have
        // to trim surrounding blanks first.
        if (name == QLatin1String(old))
            return QString::fromLatin1(now);
    }
    return name;
}
