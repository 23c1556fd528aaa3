#pragma once

#include <QCursor>

#include <array>
#include <optional>

namespace Platform {
struct Event;
}

/// Shared by all tool modes: when Shift was last pressed and released, in the time of Platform::Time.
class BaseToolModeRec
{
public:
    /// The adapter and the tool loop must call this for every event that they receive.
    static void NoteShiftKey(const Platform::Event& event);

    static bool mShiftIsDn;
    static double mLastShiftDnTicks;
    static double mLastShiftUpTicks;
};

/// Gives a tool two modes. A short tap on Shift, without any other key, switches between them. The mode stays
/// the same from one use of the tool to the next.
class ToolModeRec : public BaseToolModeRec
{
public:
    static constexpr short kNoModes = -1;

    void SetUp(short mode, const QCursor& mode0Cursor, const QCursor& mode1Cursor);
    /// Returns 1 for a tool without modes.
    short TheMode() const { return mMode == kNoModes ? 1 : mMode; }
    void SetMode(short mode) { mMode = mode; }
    /// Whether the angle or the size is constrained: in mode 0 without Shift, in mode 1 with it.
    bool Constrains(bool shift) const { return TheMode() == (shift ? 1 : 0); }

    /// To be called at each step of hovering and tracking. Switches the mode once after a tap on Shift.
    void Update();
    /// If Shift is held for longer than a tap, shows the cursor for a click that returns to the Selection
    /// Tool.
    void ConsiderFallOutID() const;

private:
    short mMode = kNoModes;
    std::array<std::optional<QCursor>, 2> mCursors; // empty at first, since cursors cannot be created before
                                                    // the application object
};

/// Makes sure that no earlier tap on Shift switches a mode.
void ResetAllToolModes();
/// For a tool's activate procedure.
void ActivateAToolModeTool(bool activating);
