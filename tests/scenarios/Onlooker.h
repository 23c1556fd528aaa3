#pragma once

#include "Scenario.h"
#include "Tessagramdb/Forms/Form.h"

#include <QAccessible>
#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QDir>
#include <QFileDialog>
#include <QFontDialog>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QStyleOptionComboBox>
#include <QTabWidget>
#include <QTimer>
#include <QToolButton>

inline constexpr QSize kSmallScreen(1366, 768);

inline QPalette DarkPalette()
{
    QPalette palette(QColor(60, 60, 60), QColor(48, 48, 48));
    palette.setColor(QPalette::Base, QColor(30, 30, 30));
    palette.setColor(QPalette::AlternateBase, QColor(40, 40, 40));
    palette.setColor(QPalette::PlaceholderText, Qt::gray);
    for (const QPalette::ColorRole role : {QPalette::Text, QPalette::WindowText, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, Qt::gray);
    return palette;
}

inline QFont LargeFont()
{
    QFont font = QApplication::font();
    font.setPointSize(14);
    return font;
}

/// The width that a field or a pop-up menu has for its text.
inline int RoomForText(const QWidget& widget)
{
    constexpr int kFrameOfField = 8;
    const auto* const popUp = qobject_cast<const QComboBox*>(&widget);
    if (!popUp)
        return widget.width() - kFrameOfField;
    QStyleOptionComboBox option;
    option.initFrom(popUp);
    return popUp->style()
        ->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, popUp)
        .width();
}

/// Returns the text of the widget if it doesn't fit, otherwise an empty text. File paths may be longer, since
/// their fields scroll.
inline QString CutText(const QWidget& widget)
{
    if (!widget.isVisible())
        return {};
    const bool isLabelled =
        qobject_cast<const QLabel*>(&widget) || qobject_cast<const QPushButton*>(&widget) ||
        qobject_cast<const QCheckBox*>(&widget) || qobject_cast<const QRadioButton*>(&widget) ||
        (qobject_cast<const QToolButton*>(&widget) && !widget.property("text").toString().isEmpty());
    const QString shown =
        widget.property(qobject_cast<const QComboBox*>(&widget) ? "currentText" : "text").toString();
    bool fits = true;
    if (isLabelled)
        fits = widget.property("wordWrap").toBool() ? widget.heightForWidth(widget.width()) <= widget.height()
                                                    : widget.minimumSizeHint().width() <= widget.width();
    else if (qobject_cast<const QLineEdit*>(&widget) || qobject_cast<const QComboBox*>(&widget))
        fits = QDir::isAbsolutePath(shown) ||
               widget.fontMetrics().horizontalAdvance(shown) <= RoomForText(widget);
    return fits ? QString() : shown;
}

/// Whether the widget shows its internal name, such as "mResetBtn".
inline bool ShowsOutletName(const QWidget& widget)
{
    const QString shown = widget.isVisible() ? widget.property("text").toString() : QString();
    return shown.size() > 2 && shown[0] == u'm' && shown[1].isUpper() && !shown.contains(u' ');
}

inline bool IsControl(const QObject& object)
{
    constexpr const char* kKinds[] = {"QAbstractButton", "QAbstractItemView", "QAbstractSpinBox",
                                      "QComboBox",       "QLineEdit",         "QSlider",
                                      "QTabBar",         "TGDrawingCanvas"};
    return std::ranges::any_of(kKinds, [&](const char* kind) { return object.inherits(kind); });
}

/// Whether a screen reader would find no name for this control. Controls inside another control don't need
/// one.
inline bool IsNameless(QWidget& widget)
{
    if (!widget.isVisible() || !IsControl(widget))
        return false;
    for (const QWidget* outer = widget.parentWidget(); outer; outer = outer->parentWidget()) {
        if (IsControl(*outer))
            return false;
    }
    if (widget.inherits("QTabBar")) // its tabs have their own names
        return false;
    // On Linux, the name of a pop-up menu is its value. A description or a label says what it is for.
    const auto name = qobject_cast<QComboBox*>(&widget) ? QAccessible::Description : QAccessible::Name;
    const QAccessibleInterface& control = *QAccessible::queryAccessibleInterface(&widget);
    return control.text(name).isEmpty() && control.relations(QAccessible::Label).isEmpty();
}

/// Whether the first field has the keyboard focus, and typing replaces its text.
inline bool BeginsInFirstField(const QDialog& dialog)
{
    const auto fields = dialog.findChildren<QLineEdit*>();
    const auto first = std::ranges::find_if(
        fields, [](const QLineEdit* field) { return field->isVisible() && field->isEnabled(); });
    if (first == fields.end() || dialog.findChild<QTabBar*>())
        return true;
    return dialog.focusWidget() == *first && (*first)->selectedText() == (*first)->text();
}

/// In each round of events, a size change reaches one more level of nested widgets.
inline void LetLayoutsSettle()
{
    constexpr int kDeepest = 12;
    for (int level = 0; level < kDeepest; ++level)
        QCoreApplication::processEvents();
}

/// Checks every window that opens, follows its buttons to further windows, and closes it.
class Onlooker : public QObject
{
public:
    explicit Onlooker(const QString& theme) : mTheme(theme) { qApp->installEventFilter(this); }

    int Windows() const { return mWindows; }

    void LookAt(QWidget& window)
    {
        ++mWindows;
        auto* const tabs = window.findChild<QTabWidget*>();
        for (int tab = 0; tab < (tabs ? tabs->count() : 1); ++tab) {
            if (tabs)
                tabs->setCurrentIndex(tab);
            LetLayoutsSettle();
            LookAtPage(window, window.windowTitle() + (tabs ? u' ' + tabs->tabText(tab) : QString()));
        }
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        auto* const window = qobject_cast<QDialog*>(watched);
        if (window && event->type() == QEvent::Show) {
            QTimer::singleShot(0, window, [this, window] {
                LookAt(*window);
                FollowButtons(*window);
                window->close();
            });
        }
        return false;
    }

private:
    static void FollowButtons(QDialog& window)
    {
        for (QPushButton* const button : window.findChildren<QPushButton*>()) {
            if (button->isVisible() && button->text().endsWith(u'…'))
                button->click();
        }
    }

    void LookAtPage(QWidget& window, const QString& name)
    {
        if (qobject_cast<QFileDialog*>(&window) || qobject_cast<QFontDialog*>(&window)) // standard dialogs
            return;
        EXPECT_EQ(window.size().boundedTo(kSmallScreen), window.size()) << qPrintable(name);
        if (const auto* const dialog = qobject_cast<QDialog*>(&window);
            dialog && dynamic_cast<Form*>(&window))
            EXPECT_TRUE(BeginsInFirstField(*dialog)) << qPrintable(name);
        for (QWidget* const widget : window.findChildren<QWidget*>()) {
            EXPECT_EQ(CutText(*widget).toStdString(), "") << qPrintable(name);
            EXPECT_FALSE(ShowsOutletName(*widget))
                << widget->property("text").toString().toStdString() << " in " << qPrintable(name);
            EXPECT_FALSE(IsNameless(*widget))
                << widget->metaObject()->className() << ' ' << qPrintable(widget->objectName()) << " in "
                << qPrintable(name);
        }
        if (const QString folder = qEnvironmentVariable("TESSAGRAM_WINDOW_PICTURES"); !folder.isEmpty())
            window.grab().save(
                QDir(folder).filePath(u"%1 %2 %3.png"_qs.arg(mTheme).arg(100 + mWindows).arg(name)));
    }

    QString mTheme;
    int mWindows = 0;
};

/// Runs the program in a theme: "light", "dark" or "large", which is a large font.
struct ThemedScenario : Scenario, testing::WithParamInterface<const char*>
{
    ThemedScenario()
    {
        if (theme == u"dark")
            QApplication::setPalette(DarkPalette());
        if (theme == u"large") {
            QApplication::setFont(LargeFont());
            Show(NewDocument()); // existing windows keep their sizes
        }
    }
    ~ThemedScenario() override
    {
        QApplication::setPalette(before);
        QApplication::setFont(fontBefore);
    }

    const QString theme = QString::fromLatin1(GetParam());
    const QPalette before = QApplication::palette();
    const QFont fontBefore = QApplication::font();
};
