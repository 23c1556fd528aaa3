#pragma once

#include <QtGlobal>

#include <algorithm>
#include <concepts>
#include <functional>
#include <vector>

class ToolModeRec;
enum aOffsetType : qint32;

/// Connects a row of segments, counted from 0, with a setting, in both directions. The setting must outlive
/// the binding.
class SegmentBinding
{
public:
    SegmentBinding(std::function<short()> selected, std::function<void(short)> select)
        : mSelected(std::move(selected)), mSelect(std::move(select))
    {
    }
    /// For a flag, number or enumeration whose value is the number of the segment.
    template <typename Setting>
    requires std::integral<Setting> || std::is_enum_v<Setting> SegmentBinding(Setting& setting)
        : SegmentBinding([&setting] { return short(setting); },
                         [&setting](short segment) { setting = Setting(segment); })
    {
    }
    /// For the segments right, centered, left.
    SegmentBinding(aOffsetType& type);

    /// Returns a number that is no segment if the setting was read from a damaged file.
    short Selected() const { return mSelected(); }
    /// Does not change the setting if it already shows this segment.
    void Select(short segment) const
    {
        if (segment != Selected())
            mSelect(segment);
    }

private:
    std::function<short()> mSelected;
    std::function<void(short)> mSelect;
};

/// Binds the segments to these values of the setting: `Values(set.Clipping, {0, 4})`.
template <typename Setting>
SegmentBinding Values(Setting& setting, std::vector<std::type_identity_t<Setting>> values)
{
    return {[&setting, values] { return short(std::ranges::find(values, setting) - values.begin()); },
            [&setting, values](short segment) {
                if (segment >= 0 && segment < std::ssize(values))
                    setting = values[segment];
            }};
}

/// For a flag whose left segment stands for true.
inline SegmentBinding TrueFirst(bool& flag)
{
    return Values(flag, {true, false});
}

/// The left segment is mode 1, but mode 0 in the Std function.
SegmentBinding ToolMode(ToolModeRec& mode);
SegmentBinding ToolModeStd(ToolModeRec& mode);
