#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Settings/ToolSettings.h"

#include <optional>

class TGObject;

// A section line is a special kind of group. Its members are, in this order:
//
//   mechanical       cutting line, two legs, two labels
//   architectural    tail (one or two members), pointer if it has one, circle, dividers, labels

constexpr bool IsMechanical(aSectType type)
{
    return type <= kSectLabelsAtArrows;
}

/// The tails of architectural section lines.
enum SectionTail : qint32 { kPlainTail, kDashedTail, kHook, kFlag };

/// The data stored with the group.
struct SectionInfo
{
    aSectType type = kSectTwoLabelBubble;
    qint32 tail = kPlainTail;
    bool isOld = false; ///< its pointer can't be flipped separately
};
/// Returns nothing if the object isn't a section line, or if it is damaged. It is then a plain group.
std::optional<SectionInfo> GetSectionInfo(const TGObject& section);
void StuffSectionInfo(const SectionInfo& info, TGObject& section);

/// The points of a section line that its handles and reshaping need.
struct aModSectInfo
{
    SectionInfo info;
    TGPoint start;   ///< the start of the tail, or of the cutting line
    TGPoint centre;  ///< the center of the bubble, or the other end of the cutting line
    TGPoint pointer; ///< the tip of the bubble's pointer, or of the second leg
    TGPoint tailEnd; ///< the free end of the hook, the flag's corner on the tail, or the tip of the first leg
    std::optional<size_t> pointerIndex;
    size_t circleIndex = 0; ///< from here on all members belong to the bubble
    double radius = 0;
};
/// Also returns nothing if members are missing, or not of the kind expected in their place.
std::optional<aModSectInfo> GetModSectInfo(const TGObject& section);
