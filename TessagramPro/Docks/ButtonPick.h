#pragma once

#include <QtGlobal>

class ToolModeRec;
enum aOffsetType : qint32;

/// The button and the segment under a point. The Get functions return the new value of a setting. They play
/// one sound if the setting already has this value, and another if it changes.
struct ButtonPick
{
    short button = -1;  ///< from 0
    short segment = -1; ///< from 1; -1 for a plain button

    bool NoButtonPicked() const { return button == -1; }

    /// The left segment stands for false, or 0.
    bool GetBoolValue(bool current) const;
    short GetSelectedMode(short current) const;
    /// The left segment is mode 1, but mode 0 in the Std function.
    void GetToolModeValue(ToolModeRec& mode) const;
    void GetToolModeValueStd(ToolModeRec& mode) const;
    void GetOffsetValue(aOffsetType& type) const;

    friend bool operator==(const ButtonPick&, const ButtonPick&) = default;
};
