/*
 * Lays out the strip of tool settings as a grid: title, options and prompt side by side, or the
 * prompt in a second row below them. The options report their own width and scroll when they get
 * less, while the prompt asks for no width and adapts its letters to what is left.
 * ownLinesOfPrompt() makes the choice from the window's width, and both sizeHint() and
 * resizeEvent() use it, so that height and layout agree. The limits are measured in letters and so
 * follow the font.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"

#include "Kitextras/Strings.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGCoordinateEntryViewController.h"

#include <QApplication>
#include <QGridLayout>
#include <QPainter>
#include <QScrollBar>
#include <QTextLayout>
#include <QWheelEvent>

namespace {

constexpr int kIndent = 8;
constexpr int kFewestLetters = 15;
constexpr int kNarrowest = 80; // percent; narrower letters would be hard to read

/// Slightly smaller if necessary. Empty if it would be hard to read.
std::optional<QFont> FontForTwoLines(const QFont& font, int height)
{
    constexpr double kLeastShare = 0.8;
    // With a line spacing of 16, a height of 30 gives 30 / 32 = 0.94, so 12 points become 11.25. A
    // height of 24 gives 0.75, which is too small. The limit of 1 keeps letters from growing in a
    // high strip.
    const double share = std::min(1.0, height / (2 * QFontMetricsF(font).lineSpacing()));
    if (share < kLeastShare)
        return std::nullopt;
    QFont small = font;
    // QFontInfo knows the size in points even if the font was set in pixels, where QFont itself
    // returns -1.
    small.setPointSizeF(share * QFontInfo(font).pointSizeF());
    return small;
}

void DrawTwoLines(QPainter& painter, const QRect& room, const QString& text)
{
    QTextLayout layout(text, painter.font());
    layout.beginLayout();
    QTextLine first = layout.createLine();
    first.setLineWidth(room.width());
    layout.endLayout();

    const QFontMetrics metrics = painter.fontMetrics();
    const QString rest = text.mid(first.textLength());
    // The first line ends at the middle of the room and the second starts there. With a height of
    // 30, a descent of 4 and a line spacing of 15, the baselines are at 11 and 26.
    const int baseline = room.center().y() + 1 - metrics.descent();
    painter.drawText(room.left(), baseline, text.left(first.textLength()));
    painter.drawText(room.left(), baseline + metrics.lineSpacing(),
                     metrics.elidedText(rest, Qt::ElideRight, room.width()));
}

} // namespace

TGToolSettingsViewController::TGToolSettingsViewController()
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    setFixedHeight(Form::StripHeight());
    // Maximum lets the strip shrink below its size hint, but never take more width than the
    // options need.
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
}

QSize TGToolSettingsViewController::sizeHint() const
{
    return {widget() ? widget()->sizeHint().width() : 0, Form::StripHeight()};
}

bool TGToolSettingsViewController::eventFilter(QObject* watched, QEvent* event)
{
    // QScrollArea filters the events of its widget. This one comes when the options change their
    // layout, and the grid must then ask for the width again.
    if (watched == widget() && event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::eventFilter(watched, event);
}

void TGToolSettingsViewController::addToolSettingsView(std::unique_ptr<QWidget> view)
{
    // Done while the old controls are still inside this view, where the focus can be found.
    TakeKeyboardOutOf(*this);
    // Deleted later, since one of its own controls may have caused the change.
    if (QWidget* const before = takeWidget()) {
        // takeWidget() leaves the view without a parent. With one, it is deleted even if the event
        // loop doesn't run again.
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
    // An ordinary vertical wheel thus scrolls sideways. The cast is needed because event() is
    // public only in QObject.
    static_cast<QObject*>(horizontalScrollBar())->event(event);
}

void TGToolSettingsViewController::keyPressEvent(QKeyEvent* event)
{
    // The scroll area would otherwise use the arrow keys for scrolling.
    event->ignore();
}

PromptLabel::PromptLabel(const QString& outlet)
{
    setObjectName(outlet);
    setTextFormat(Qt::PlainText);
    // The length of the text must not influence the layout, or each new prompt could change the
    // width of the window.
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
}

void PromptLabel::setPrompt(const QString& text)
{
    if (text == this->text())
        return;
    setText(text);
    // The tool tip has the whole text, since painting may shorten or hide it.
    setToolTip(LiteralText(text));
}

void PromptLabel::paintEvent(QPaintEvent*)
{
    const QRect line = contentsRect();
    if (line.width() < kFewestLetters * fontMetrics().averageCharWidth())
        return;
    QPainter painter(this);
    const std::optional<QFont> small = FontForTwoLines(font(), line.height());
    const int textWidth = fontMetrics().horizontalAdvance(text());
    if (small && textWidth > line.width()) {
        painter.setFont(*small);
        DrawTwoLines(painter, line, text());
    } else {
        QFont narrow = font();
        // For a text 400 wide, a room of 360 gives a stretch of 90. A room of 300 would give 75,
        // so 80 is used and the end is cut off.
        if (textWidth > line.width())
            narrow.setStretch(std::max(kNarrowest, 100 * line.width() / textWidth));
        painter.setFont(narrow);
        painter.drawText(line, Qt::AlignVCenter,
                         painter.fontMetrics().elidedText(text(), Qt::ElideRight, line.width()));
    }
}

TGHorizontalInspectorView::TGHorizontalInspectorView()
    : mGrid(new QGridLayout(this)), mInspectorTitle(NewBarTitle(u"inspectorTitle"_qs)),
      mBodyView(new TGToolSettingsViewController), mPrompt(new PromptLabel(u"toolPrompt"_qs))
{
    setObjectName(TGAssignedUUID::toolSettingsID);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    // The bottom margin leaves room for the dividing line, and sizeHint() adds 1 for it.
    mGrid->setContentsMargins(kIndent, 0, kIndent, 1);
    mGrid->setSpacing(0);
    mGrid->setColumnMinimumWidth(2, kIndent);
    mGrid->setColumnStretch(3, 1);
    mGrid->addWidget(mInspectorTitle, 0, 0);
    mGrid->addWidget(mBodyView, 0, 1);
    mGrid->addWidget(mPrompt, 0, 3);
}

int TGHorizontalInspectorView::ownLinesOfPrompt() const
{
    constexpr int kLettersOfOptions = 135, kLettersOfPrompt = 50;
    constexpr double kAlphabetsOfLongPrompt = 8.8; // almost all prompts are shorter, in any font
    const int width = window()->width();
    if (width >= (kLettersOfOptions + kLettersOfPrompt) * fontMetrics().averageCharWidth())
        return 0;
    const int alphabet = fontMetrics().horizontalAdvance(u"abcdefghijklmnopqrstuvwxyz"_qs);
    // With an average letter of 7 and an alphabet of 180, the prompt stays beside the options from
    // 1295 on. Below that it gets one line, and below 8.8 * 180 * 0.8 = 1267 two, since even the
    // narrowest letters may not fit into one.
    return width < kAlphabetsOfLongPrompt * alphabet * kNarrowest / 100 ? 2 : 1;
}

QSize TGHorizontalInspectorView::sizeHint() const
{
    const int ownHeight = ownLinesOfPrompt() * fontMetrics().lineSpacing();
    return {QWidget::sizeHint().width(), Form::StripHeight() + ownHeight + 1};
}

void TGHorizontalInspectorView::resizeEvent(QResizeEvent*)
{
    const int ownLines = ownLinesOfPrompt();
    // Without a change nothing is laid out again, so updateGeometry() can't cause endless
    // resizing. The initial 0 matches the constructor, which puts the prompt into the first row.
    if (std::exchange(mOwnLinesOfPrompt, ownLines) == ownLines)
        return;
    // Adding a widget that the grid already contains moves it.
    ownLines > 0 ? mGrid->addWidget(mPrompt, 1, 0, 1, 4) : mGrid->addWidget(mPrompt, 0, 3);
    updateGeometry();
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
    // The coordinate entry chooses its field itself.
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
