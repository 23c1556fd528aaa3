#include "Tessagram/Controls/RowKeys.h"

#include "Tessagram/Window/TGDrawingCanvas.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QKeyEvent>

namespace {

/// Filters the keys of the application from a click on a row until the pointer leaves the list, or until the
/// next press.
class RowKeys : public QObject
{
public:
    explicit RowKeys(QAbstractItemView& list) : QObject(&list), mList(list)
    {
        const auto begin = [this] { qApp->installEventFilter(this); };
        connect(&list, &QAbstractItemView::clicked, this, begin);
        connect(&list, &QAbstractItemView::doubleClicked, this, begin); // for after renaming
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() == QEvent::MouseButtonPress ||
            (event->type() == QEvent::Leave && watched == &mList))
            qApp->removeEventFilter(this);
        return event->type() == QEvent::KeyPress && HasKeyboard() && Use(static_cast<QKeyEvent&>(*event));
    }

private:
    /// Whether nobody is typing, and the keys are for the window of the list. A floating pane leaves them to
    /// the drawing.
    bool HasKeyboard() const
    {
        const QWidget* const focus = QApplication::focusWidget();
        const QWidget* const window = mList.window();
        return focus == window || (qobject_cast<const TGDrawingCanvas*>(focus) &&
                                   (focus->window() == window || window->windowType() == Qt::Tool));
    }

    bool Use(QKeyEvent& event)
    {
        const int key = event.key();
        const bool isForRows = (key >= Qt::Key_Left && key <= Qt::Key_Down) || key == Qt::Key_F2;
        if (event.modifiers() & ~Qt::KeypadModifier ||
            !(isForRows || key == Qt::Key_Delete || key == Qt::Key_Backspace))
            return false;
        if (key == Qt::Key_F2)
            mList.activateWindow();
        if (isForRows)
            static_cast<QObject&>(mList).event(&event); // sendEvent would offer it to the parents, too
        return true;
    }

    QAbstractItemView& mList;
};

} // namespace

void LetKeysChooseRows(QAbstractItemView& list)
{
    new RowKeys(list);
}
