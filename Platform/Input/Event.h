#pragma once

#include <QFlags>
#include <QPointF>
#include <QString>

class QEvent;

namespace Platform {

/// One input event. A plain struct, so code can also create one itself.
struct Event
{
    /// The numbers appear in logs. Each is also the position of a bit in an EventMask.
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

    /// The values are stored in key command files. Desktops reserve either Alt or Meta for mouse buttons and
    /// the wheel, so pointer events report both as Alt.
    enum Modifier {
        Shift = 1 << 17,
        Meta = 1 << 18,
        Alt = 1 << 19,
        Ctrl = 1 << 20,
        Keypad = 1 << 21, // also set for the arrow keys
    };
    using Modifiers = QFlags<Modifier>;

    enum class Pointer { Mouse, Pen, Eraser };

    static constexpr quint16 kNoKey = 0xFFFF;

    Type type = Type::None;
    double time = 0; // in seconds, like Platform::Time
    int clickCount = 0;
    Qt::MouseButton button = Qt::NoButton;
    QPointF devicePoint;  // on the desktop, in logical pixels, y downward
    QPointF drawingPoint; // set by the canvas that receives the event
    QPointF wheel;        // in lines; positive y for a turn away from the user
    Modifiers modifiers;

    quint16 key = kNoKey; // virtual key code, see InputState
    QString text;         // what the key types with the modifiers
    QString plainText;    // the same without modifiers; U+F700 and above for arrow and function keys
    bool repeat = false;

    double pressure = 1;    // 0 to 1; always 1 for devices that don't measure it
    bool tellsTilt = false; // whether the device measures tilt in both directions
    QPointF tilt;           // degrees from vertical
    Pointer pointer = Pointer::Mouse;

    bool IsMouse() const;
    /// The modifiers with Meta reported as Alt, as in pointer events, whatever the type of this event.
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

/// Converts an event that a widget received. The type is None for events that are not input, and for the
/// release that Qt reports between two repeats of a held key.
Event EventFrom(const QEvent& event);

} // namespace Platform
