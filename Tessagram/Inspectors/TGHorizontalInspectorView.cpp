#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGCoordinateEntryViewController.h"

#include <QApplication>
#include <QLineEdit>
#include <QPainter>
#include <QScrollBar>
#include <QWheelEvent>

namespace {

constexpr int kIndent = 8;
constexpr int kFewestLetters = 15;

/// Its first field or, when it has none, its first control; null when nothing in it takes the keyboard.
QWidget* FirstKeyView(const QWidget& view)
{
    QWidget* first = nullptr;
    for (QWidget* control : view.findChildren<QWidget*>()) {
        if (!(control->focusPolicy() & Qt::TabFocus) || !control->isEnabled() || !control->isVisible())
            continue;
        if (qobject_cast<QLineEdit*>(control))
            return control;
        first = first ? first : control;
    }
    return first;
}

} // namespace

TGToolSettingsViewController::TGToolSettingsViewController()
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    setFixedHeight(Form::kStripHeight);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
}

QSize TGToolSettingsViewController::sizeHint() const
{
    return {widget() ? widget()->sizeHint().width() : 0, Form::kStripHeight};
}

bool TGToolSettingsViewController::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == widget() && event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::eventFilter(watched, event);
}

void TGToolSettingsViewController::addToolSettingsView(std::unique_ptr<QWidget> view)
{
    TakeKeyboardOutOf(*this);
    // One of its own controls may be the cause of the change.
    if (QWidget* const before = takeWidget()) {
        before->setParent(this);
        before->hide();
        before->deleteLater();
    }
    if (view)
        setWidget(view.release());
    updateGeometry();
}

void TGToolSettingsViewController::wheelEvent(QWheelEvent* event)
{
    static_cast<QObject*>(horizontalScrollBar())->event(event);
}

void TGToolSettingsViewController::keyPressEvent(QKeyEvent* event)
{
    event->ignore();
}

PromptLabel::PromptLabel(const QString& outlet)
{
    setObjectName(outlet);
    setTextFormat(Qt::PlainText);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
}

void PromptLabel::setPrompt(const QString& text)
{
    if (text == this->text())
        return;
    setText(text);
    setToolTip(text);
}

void PromptLabel::paintEvent(QPaintEvent*)
{
    const QRect line = contentsRect();
    if (line.width() < kFewestLetters * fontMetrics().averageCharWidth())
        return;
    QPainter painter(this);
    painter.drawText(line, Qt::AlignVCenter, fontMetrics().elidedText(text(), Qt::ElideRight, line.width()));
}

TGHorizontalInspectorView::TGHorizontalInspectorView()
    : mInspectorTitle(NewBarTitle(u"inspectorTitle"_qs)), mBodyView(new TGToolSettingsViewController),
      mPrompt(new PromptLabel(u"toolPrompt"_qs))
{
    setObjectName(TGAssignedUUID::toolSettingsID);
    setFixedHeight(Form::kStripHeight + 1);
    QBoxLayout* const line = NewTightLayout(QBoxLayout::LeftToRight, this);
    line->setContentsMargins(kIndent, 0, 0, 1);
    line->addWidget(mInspectorTitle);
    line->addWidget(mBodyView);
    line->addSpacing(kIndent);
    line->addWidget(mPrompt, 1);
    line->addSpacing(kIndent);
}

QString TGHorizontalInspectorView::name() const
{
    return mInspectorTitle->text();
}

void TGHorizontalInspectorView::setName(const QString& name)
{
    mInspectorTitle->setText(name);
}

bool TGHorizontalInspectorView::becomeKeyResponder()
{
    QWidget* const view = controllerForContainedView();
    if (auto* const coordinates = dynamic_cast<TGCoordinateEntryViewController*>(view))
        return coordinates->becomeKeyResponder();
    QWidget* const first = view ? FirstKeyView(*view) : nullptr;
    if (first)
        first->setFocus(Qt::TabFocusReason);
    return first;
}

void TGHorizontalInspectorView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    DrawDividingLine(painter, *this, Qt::BottomEdge);
}
