#pragma once

#include <QFlags>
#include <QPointF>
#include <QString>

class QEvent;

namespace Platform {

/// One thing that the user did. A plain record: code can make one by hand.
struct Event
{
    /// The numbers appear in logs, and a mask holds one bit for each.
    enum class Type {
        None = 0,
        LeftMouseDown = 1,
        LeftMouseUp = 2,
        RightMouseDown = 3,
        RightMouseUp = 4,
        MouseMoved = 5,
        LeftMouseDragged = 6,
        RightMouseDragged = 7,
        MouseEntered = 8,
        MouseExited = 9,
        KeyDown = 10,
        KeyUp = 11,
        ModifiersChanged = 12,
        ScrollWheel = 22,
        TabletPoint = 23,
        TabletProximity = 24,
        OtherMouseDown = 25,
        OtherMouseUp = 26,
        OtherMouseDragged = 27,
    };

    /// The bits are part of the files that keep key commands. Desktops keep either Alt or Meta with a mouse
    /// button or the wheel for themselves, so pointer events report both as Alt.
    enum Modifier {
        Shift = 1 << 17,
        Meta = 1 << 18,
        Alt = 1 << 19,
        Ctrl = 1 << 20,
        Keypad = 1 << 21, // set for the arrow keys too
    };
    using Modifiers = QFlags<Modifier>;

    enum class Pointer { Mouse, Pen, Eraser };

    static constexpr quint16 kNoKey = 0xFFFF;

    Type type = Type::None;
    double time = 0; // as Platform::Time
    int clickCount = 0;
    Qt::MouseButton button = Qt::NoButton;
    QPointF devicePoint;  // on the desktop, in logical pixels, y downwards
    QPointF drawingPoint; // filled in by the canvas that receives the event
    QPointF wheel;        // in lines; a turn away from the user is positive y
    Modifiers modifiers;

    quint16 key = kNoKey; // virtual key code, see InputState
    QString text;         // what the key types
    QString plainText;    // what it types without modifiers; U+F700 and up for arrows and function keys
    bool repeat = false;

    double pressure = 1;    // 0 to 1; what tells none presses fully
    bool tellsTilt = false; // both ways
    QPointF tilt;           // degrees from upright
    Pointer pointer = Pointer::Mouse;

    bool IsMouse() const;
    /// The modifiers as they count while the pointer works, whatever the type of the event.
    Modifiers PointerModifiers() const
    {
        return modifiers & Meta ? (modifiers & ~Modifiers(Meta)) | Alt : modifiers;
    }
    bool IsKey() const { return type == Type::KeyDown || type == Type::KeyUp; }
};

Q_DECLARE_OPERATORS_FOR_FLAGS(Event::Modifiers)

using EventMask = quint32;

template <typename... Types>
constexpr EventMask MaskOf(Types... types)
{
    return (EventMask(0) | ... | (EventMask(1) << static_cast<int>(types)));
}

inline constexpr EventMask kMouseEvents =
    MaskOf(Event::Type::LeftMouseDown, Event::Type::LeftMouseUp, Event::Type::RightMouseDown,
           Event::Type::RightMouseUp, Event::Type::MouseMoved, Event::Type::LeftMouseDragged,
           Event::Type::RightMouseDragged, Event::Type::OtherMouseDown, Event::Type::OtherMouseUp,
           Event::Type::OtherMouseDragged);
inline constexpr EventMask kKeyEvents =
    MaskOf(Event::Type::KeyDown, Event::Type::KeyUp, Event::Type::ModifiersChanged);

inline bool Event::IsMouse() const
{
    return kMouseEvents & MaskOf(type);
}

/// The record of an event that a widget received. Type None for what is not input, and for the release that
/// Qt reports between two repeats of a held key.
Event EventFrom(const QEvent& event);

} // namespace Platform
