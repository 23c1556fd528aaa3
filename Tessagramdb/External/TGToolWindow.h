#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <vector>

class QWidget;
class TGDB;

/// The window of a drawing, for tools that run their own event loop. Do not keep the pointer while waiting
/// for events, since the window may close.
class TGToolWindow
{
public:
    /// Returns null for a drawing without a window.
    static TGToolWindow* Of(TGPtr<TGDB> db);

    virtual QWidget& toolCanvas() const = 0;
    /// Returns the position of the event in the drawing, snapped. Updates the snap marks and the displayed
    /// position.
    virtual TGPoint snapPointer(const Platform::Event& event) = 0;
    /// Tells the canvas not to wait for the release of the current press: the tool has handled it, or it will
    /// not come.
    virtual void forgetPress() = 0;
    /// Performs the command of a key event that the tool has received. This may end the entry or close the
    /// window.
    virtual void performKeyCommand(const Platform::Event& key) = 0;

    virtual void showView(const TGPoint& topLeft, double zoom) = 0;
    /// Zooms so that the point `fixed` of the drawing keeps its position on the screen.
    virtual void zoomAbout(const TGPoint& fixed, double zoom) = 0;
    /// Whether this turn of the wheel zooms or scrolls, depending on the held keys and the user's preference.
    virtual bool wheelZooms(const Platform::Event& turn) const = 0;
    virtual void scrollWithWheel(const Platform::Event& turn) = 0;

    /// Shows the edit bar and gives it the keyboard focus, unless it has it. Returns false if there is no
    /// field.
    virtual bool beginTyping() = 0;
    virtual bool isTyping() const = 0;
    /// Ends typing like Return or Escape, and returns the keyboard focus to the canvas.
    virtual void endTyping(bool accept) = 0;
    /// Whether the current entry started at typed coordinates. Values typed after them are used as they are,
    /// wherever the pointer is.
    virtual bool entryBeganTyped() const = 0;

    struct Reading
    {
        QString symbol;
        QString text;
    };
    /// Shows one or two readings in place of the position, until the pointer is reported again.
    virtual void showReadings(const std::vector<Reading>& readings) = 0;

protected:
    ~TGToolWindow() = default;
};
