#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <vector>

class QWidget;
class TGDB;

/// What a tool that runs a loop of its own asks of the window of its drawing. Never keep one over a wait:
/// the window may close.
class TGToolWindow
{
public:
    /// Null for a drawing that has no window.
    static TGToolWindow* Of(TGPtr<TGDB> db);

    virtual QWidget& toolCanvas() const = 0;
    /// The event's place in the drawing, snapped. Snap marks and position read-out follow.
    virtual TGPoint snapPointer(const Platform::Event& event) = 0;
    /// The release of the present press has been taken, or will not come: the canvas does not wait for it.
    virtual void forgetPress() = 0;
    /// Carries out the command of a key that the tool has taken. That may end the entry, or close the window.
    virtual void performKeyCommand(const Platform::Event& key) = 0;

    virtual void showView(const TGPoint& topLeft, double zoom) = 0;
    /// That point of the drawing stays where it is on the screen.
    virtual void zoomAbout(const TGPoint& fixed, double zoom) = 0;
    /// Whether, by the keys held and the user's preference, this turn of the wheel zooms or scrolls.
    virtual bool wheelZooms(const Platform::Event& turn) const = 0;
    virtual void scrollWithWheel(const Platform::Event& turn) = 0;

    /// Brings the edit bar into view and gives it the keyboard, unless it has it. False without a field.
    virtual bool beginTyping() = 0;
    virtual bool isTyping() const = 0;
    /// As Return does, or Escape. The canvas has the keyboard again.
    virtual void endTyping(bool accept) = 0;
    /// Whether the present entry began at typed coordinates. What is typed after them is meant as it stands,
    /// wherever the pointer is.
    virtual bool entryBeganTyped() const = 0;

    struct Reading
    {
        QString symbol;
        QString text;
    };
    /// One or two, in the position read-out, until the pointer is next reported.
    virtual void showReadings(const std::vector<Reading>& readings) = 0;

protected:
    ~TGToolWindow() = default;
};
