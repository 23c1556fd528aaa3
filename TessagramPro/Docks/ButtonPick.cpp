/*
 * Turns a picked segment, counted from 1, into a value counted from 0, with a sound that tells
 * whether it changed. The functions that set a mode or an offset share Choose, which reads and
 * writes the setting through a SegmentBinding.
 */
#include "TessagramPro/Docks/ButtonPick.h"

#include "TessagramPro/Docks/SegmentBinding.h"
#include "TessagramPro/Runtime/ToolSounds.h"

namespace {

/// Ignores segments that the binding does not have.
void Choose(const ButtonPick& pick, short segmentCount, const SegmentBinding& setting)
{
    // The -1 of a plain button would otherwise select mode -2.
    if (pick.segment >= 1 && pick.segment <= segmentCount)
        setting.Select(pick.GetSelectedMode(setting.Selected()));
}

} // namespace

short ButtonPick::GetSelectedMode(short current) const
{
    const short picked = short(segment - 1);
    picked == current ? PlayIsOkaySnd() : PlayClosePolySnd();
    return picked;
}

bool ButtonPick::GetBoolValue(bool current) const
{
    // Segment 2 gives mode 1, so true. Outside 1 and 2 no sound plays.
    return segment == 1 || segment == 2 ? GetSelectedMode(current) : true;
}

void ButtonPick::GetToolModeValue(ToolModeRec& mode) const
{
    Choose(*this, 2, ToolMode(mode));
}

void ButtonPick::GetToolModeValueStd(ToolModeRec& mode) const
{
    Choose(*this, 2, ToolModeStd(mode));
}

void ButtonPick::GetOffsetValue(aOffsetType& type) const
{
    Choose(*this, 3, type);
}
