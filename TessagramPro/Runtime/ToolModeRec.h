#pragma once

#include <QCursor>

#include <array>
#include <optional>

namespace Platform {
struct Event;
}

/// What all tool modes share: when Shift was last pressed and released, as Platform::Time.
class BaseToolModeRec
{
public:
    /// The adapter and the tool loop tell of every event that they get.
    static void NoteShiftKey(const Platform::Event& event);

    static bool mShiftIsDn;
    static double mLastShiftDnTicks;
    static double mLastShiftUpTicks;
};

/// Gives a tool two modes, between which a short tap on Shift alone switches. The tool keeps it between its
/// uses.
class ToolModeRec : public BaseToolModeRec
{
public:
    static constexpr short kNoModes = -1;

    void SetUp(short mode, const QCursor& mode0Cursor, const QCursor& mode1Cursor);
    /// 1 for a tool without modes.
    short TheMode() const { return mMode == kNoModes ? 1 : mMode; }
    void SetMode(short mode) { mMode = mode; }

    /// At each step of hovering and tracking: switches once for a tap that has just ended.
    void Update();
    /// Once Shift is held for longer than a tap, the cursor says that a click would leave the tool.
    void ConsiderFallOutID() const;

private:
    short mMode = kNoModes;
    std::array<std::optional<QCursor>, 2> mCursors; // none can be made before the application
};

/// No tap on Shift that is past can switch a mode any more.
void ResetAllToolModes();
/// For a tool's activate procedure.
void ActivateAToolModeTool(bool activating);
