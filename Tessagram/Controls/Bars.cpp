#include "Tessagram/Controls/Bars.h"

#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/LocalizedText.h"

#include <QLabel>
#include <QPainter>
#include <QToolButton>

QString WindowText(const char* key)
{
    return LocalizedText(QString::fromUtf8(key), u"TGDrawingWindowController"_qs);
}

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
    auto* const window = qobject_cast<TGDrawingWindowController*>(part.window());
    if (window && part.isAncestorOf(window->focusWidget()))
        window->makeCanvasFirstResponder();
}
