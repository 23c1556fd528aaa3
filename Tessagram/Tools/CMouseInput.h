// Nothing in the program calls this.

#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPtr.h"

#include <QPoint>

class TGDB;
class TGObject;

/// For a tool that needs a fixed number of points. Each is entered with a click, or a press enters one and
/// its release the next. The tool must forward its events and override the hooks. This class counts the
/// points.
class CMouseInput
{
public:
    using Event = Platform::Event;

    enum ClickMode : short {
        kSmart = 0, ///< depends on what the user does after the first press
        kClickClick = 1,
        kClickDrag = 2,
    };

    /// A press counts as a drag if it moves farther than the tolerance on the screen.
    CMouseInput(short ptsNeeded, ClickMode mode, double tolerance);
    virtual ~CMouseInput() = default;

    void mouseDown(const Event& event);
    void mouseUp(const Event& event);
    void mouseMoved(const Event& event);
    void mouseDragged(const Event& event);

    /// Ends the action, which takes no further points.
    void Abort();
    bool Aborted() const { return mAborted; }
    /// The number of points handled in this action.
    short CurrentPtNum() const { return mPtsHandledCount; }
    virtual bool Done() const { return mAborted || mPtsHandledCount >= mPtsNeeded; }
    virtual ClickMode Mode() const { return mMode; }

protected:
    /// Called at the first press of an action.
    virtual void InitializeClickMode(const Event&) { mMode = mDefaultMode; }
    /// The number starts at 1.
    virtual void HandleInput(const Event&, short /*number*/) {}
    virtual void HandleTrack(const Event&) {}
    virtual void HandleToggleMode() {}
    // Called once for each action.
    virtual void HandleBeginAction() {}
    virtual void HandleEndAction() {}
    virtual void HandleAbort() {}

private:
    void FigureSmartMode(const Event& event);
    void ProcessMouseEvent(const Event& event);
    void EndAction();

    const short mPtsNeeded;
    const ClickMode mDefaultMode;
    const double mTolerance;

    bool mActionStarted = false;
    bool mAborted = false;
    ClickMode mMode;
    short mPtsHandledCount = 0;
    Event mFirstPress;
};

/// An event in the form that tools of earlier versions use.
struct EventRecord
{
    quint16 what = 0;
    quint32 message = 0;
    quint32 when = 0;
    QPoint where;
    quint16 modifiers = 0;
};

/// Whether the event comes from the operating system, and is not just a mouse move.
bool ClickInSystem(const EventRecord& event);
/// Does nothing. Only for tools of earlier versions that call it.
inline void FirstRefMaskClick(TGPtr<TGDB>, TGObject&, EventRecord&, long) {}
