#pragma once

#include <QtGlobal>

#include <algorithm>
#include <concepts>
#include <functional>
#include <vector>

class ToolModeRec;
enum aOffsetType : qint32;

/// Ties a row of segments, counted from 0, to a setting in both directions. The setting has to outlive it.
class SegmentBinding
{
public:
    SegmentBinding(std::function<short()> selected, std::function<void(short)> select)
        : mSelected(std::move(selected)), mSelect(std::move(select))
    {
    }
    /// A flag, number or enumeration that is the segment's number.
    template <typename Setting>
    requires std::integral<Setting> || std::is_enum_v<Setting> SegmentBinding(Setting& setting)
        : SegmentBinding([&setting] { return short(setting); },
                         [&setting](short segment) { setting = Setting(segment); })
    {
    }
    /// Right, centred, left.
    SegmentBinding(aOffsetType& type);

    /// May be none of the segments, after a damaged file.
    short Selected() const { return mSelected(); }
    /// Leaves the setting untouched when it shows this segment already.
    void Select(short segment) const
    {
        if (segment != Selected())
            mSelect(segment);
    }

private:
    std::function<short()> mSelected;
    std::function<void(short)> mSelect;
};

/// The setting's value for each segment: `Values(set.Clipping, {0, 4})`.
template <typename Setting>
SegmentBinding Values(Setting& setting, std::vector<std::type_identity_t<Setting>> values)
{
    return {[&setting, values] { return short(std::ranges::find(values, setting) - values.begin()); },
            [&setting, values](short segment) {
                if (segment >= 0 && segment < std::ssize(values))
                    setting = values[segment];
            }};
}

/// A flag whose left segment is true.
inline SegmentBinding TrueFirst(bool& flag)
{
    return Values(flag, {true, false});
}

/// The left segment is mode 1; in the standard form it is mode 0.
SegmentBinding ToolMode(ToolModeRec& mode);
SegmentBinding ToolModeStd(ToolModeRec& mode);
