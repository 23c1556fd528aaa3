/*
 * Builds the small widgets of bars and headers with their common settings, and handles the
 * keyboard focus around them. A pop-up button refills its menu at each opening; the menu then goes
 * to the current item and searches its items as the user types. Fields made informative give up
 * the focus, so the search for the first key view passes over them.
 */
#include "Tessagram/Controls/Bars.h"

#include "Tessagram/Window/TGDrawingWindowController.h"

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPainter>
#include <QToolButton>

#include <algorithm>

namespace {

/// The menu of a button. It opens at the current item, and typing goes to the first item that begins with
/// what is typed. A number must be typed in full, so that Return never chooses another one.
class BarMenu : public QMenu
{
public:
    explicit BarMenu(QToolButton& button) : QMenu(&button), mButton(button) {}

protected:
    // The menu emits aboutToShow before it is shown, so the function that NewBarPopup() connects
    // has refilled it by now, and the search sees the new items.
    void showEvent(QShowEvent* event) override
    {
        QMenu::showEvent(event);
        mTyped.clear();
        GoToFirst(
            [this](const QAction* item) { return item->isChecked() || item->text() == mButton.text(); });
    }

    void keyPressEvent(QKeyEvent* event) override
    {
        constexpr int kPause = 1000; // milliseconds
        // If nothing has matched, the menu would go to its first item, and choose that the next time.
        if (!mTyped.isEmpty() && !activeAction() &&
            (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter))
            return;
        const QString typed = event->text();
        if (mSinceKey.isValid() && mSinceKey.elapsed() > kPause)
            mTyped.clear();
        // Arrow keys have no text and Return has no printable one, so both keep their usual effect
        // in the menu.
        if (typed.isEmpty() || !typed.front().isPrint() || (mTyped.isEmpty() && typed.front().isSpace()))
            return QMenu::keyPressEvent(event); // a space alone chooses the item
        mSinceKey.start();
        // A space within the text adds nothing but restarts the pause. mTyped can't be empty after
        // this, which back() below relies on.
        mTyped += typed.trimmed();
        GoToFirst([this](const QAction* item) { // "1:50" finds "1 : 50"
            const QString text = item->text().remove(u' ');
            // After "5", the item "50%" is passed over because another digit follows, while "50"
            // finds it. After "1:", the last character is no digit, so "1:50" matches.
            const bool isOtherNumber =
                mTyped.back().isDigit() &&
                std::ranges::any_of(text.mid(mTyped.size()), [](QChar each) { return each.isDigit(); });
            return text.startsWith(mTyped, Qt::CaseInsensitive) && !isOtherNumber;
        });
    }

private:
    void GoToFirst(const std::function<bool(const QAction*)>& isMeant)
    {
        const QList<QAction*> items = actions();
        const auto found = std::ranges::find_if(
            items, [&](const QAction* item) { return !item->isSeparator() && isMeant(item); });
        // Without a match the current item is cleared, and keyPressEvent() then ignores Return.
        QAction* const item = found == items.end() ? nullptr : *found;
        if (item != activeAction())
            setActiveAction(item); // also scrolls
    }

    const QToolButton& mButton;
    QString mTyped;
    QElapsedTimer mSinceKey;
};

} // namespace

QBoxLayout* NewTightLayout(QBoxLayout::Direction direction, QWidget* parent)
{
    auto* const layout = new QBoxLayout(direction, parent);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    return layout;
}

QToolButton* NewBarButton(const QString& outlet)
{
    auto* const button = new QToolButton;
    button->setObjectName(outlet);
    button->setAutoRaise(true);
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

QToolButton* NewBarPopup(const QString& outlet, const QString& widest, std::function<void(QMenu&)> fill)
{
    QToolButton* const button = NewBarButton(outlet);
    auto* const menu = new BarMenu(*button);
    // clear() deletes the actions that the menu owns, so `fill` must add them all again, and
    // pointers to them must not be kept from one opening to the next.
    QObject::connect(menu, &QMenu::aboutToShow, menu, [menu, fill] {
        menu->clear();
        fill(*menu);
    });
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    button->setToolButtonStyle(Qt::ToolButtonTextOnly);
    button->setText(widest);
    // Measured while the widest text is set and then fixed, so later texts don't change the width.
    // A hint of 60 and a font height of 16 give 76.
    button->setFixedWidth(button->sizeHint().width() + button->fontMetrics().height());
    return button;
}

QLabel* NewBarTitle(const QString& outlet)
{
    auto* const title = new QLabel;
    title->setObjectName(outlet);
    title->setTextFormat(Qt::PlainText);
    QFont bold;
    bold.setBold(true);
    title->setFont(bold);
    return title;
}

void MakeInformative(QLineEdit& field)
{
    field.setReadOnly(true);
    field.setFocusPolicy(Qt::NoFocus);
    field.setFrame(false);
    field.setStyleSheet(u"QLineEdit { background: transparent }"_qs);
}

void Describe(QWidget& control, const QString& text)
{
    control.setToolTip(text);
    control.setAccessibleName(text);
}

void DrawDividingLine(QPainter& painter, const QWidget& widget, Qt::Edge edge)
{
    constexpr double kOpacity = 0.16;
    painter.setOpacity(kOpacity);
    painter.fillRect(0, edge == Qt::TopEdge ? 0 : widget.height() - 1, widget.width(), 1,
                     widget.palette().windowText());
}

void TakeKeyboardOutOf(const QWidget& part)
{
    // Null for a window of another class, and then nothing happens. focusWidget() also tells which
    // field would get the focus once an inactive window is activated.
    auto* const window = qobject_cast<TGDrawingWindowController*>(part.window());
    if (window && part.isAncestorOf(window->focusWidget()))
        window->makeCanvasFirstResponder();
}

QWidget* FirstKeyView(const QWidget& view)
{
    QWidget* first = nullptr;
    // Searches all levels below the view. isVisible() is false while a parent is hidden, so
    // nothing is found before the window is shown.
    for (QWidget* control : view.findChildren<QWidget*>()) {
        if (!(control->focusPolicy() & Qt::TabFocus) || !control->isEnabled() || !control->isVisible())
            continue;
        if (qobject_cast<QLineEdit*>(control))
            return control;
        first = first ? first : control;
    }
    return first;
}
