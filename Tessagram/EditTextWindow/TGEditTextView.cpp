/*
 * Edits text in place, as a transparent widget that covers the canvas. Keys, input methods and the
 * mouse change the EditedText; its changed signal comes back to textDidChange, which has the
 * canvas redrawn and renews the spelling marks, and its showsSelection signal scrolls to the
 * caret. Painting and hit testing convert between text, drawing and widget coordinates through
 * fromText and toText. The view doesn't end the edit itself: it emits commitEditing,
 * discardEditing or clickedBeside. Text that an input method is still composing is already part of
 * the edited text, and mComposed holds its range.
 */
#include "Tessagram/EditTextWindow/TGEditTextView.h"

#include "Platform/Appearance.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Input/InputState.h"
#include "Platform/Text/SpellChecker.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/EditTextWindow/Spelling.h"
#include "Tessagram/EditTextWindow/TextLinks.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/TGShortcut.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TextLists.h"
#include "Tessagramdb/Text/TextOnSheet.h"
#include "Tessagramdb/Text/TextTables.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QPainter>

using Platform::TextRange;

namespace {

constexpr double kFrameGap = 3; // logical pixels around the text
constexpr int kSelectionAlpha = 90;

bool IsSheetDark()
{
    return Platform::IsDarkMode() && TGUserDefaults::InDarkModeUseDarkBackground();
}

struct MoveKey
{
    QKeySequence::StandardKey moves;
    QKeySequence::StandardKey selects;
    QTextCursor::MoveOperation move;
};

using Key = QKeySequence;
// The text has no pages of its own here, so the page keys go to its start and end.
constexpr MoveKey kMoveKeys[] = {
    {Key::MoveToPreviousChar, Key::SelectPreviousChar, QTextCursor::Left},
    {Key::MoveToNextChar, Key::SelectNextChar, QTextCursor::Right},
    {Key::MoveToPreviousWord, Key::SelectPreviousWord, QTextCursor::WordLeft},
    {Key::MoveToNextWord, Key::SelectNextWord, QTextCursor::WordRight},
    {Key::MoveToPreviousLine, Key::SelectPreviousLine, QTextCursor::Up},
    {Key::MoveToNextLine, Key::SelectNextLine, QTextCursor::Down},
    {Key::MoveToStartOfLine, Key::SelectStartOfLine, QTextCursor::StartOfLine},
    {Key::MoveToEndOfLine, Key::SelectEndOfLine, QTextCursor::EndOfLine},
    {Key::MoveToStartOfDocument, Key::SelectStartOfDocument, QTextCursor::Start},
    {Key::MoveToEndOfDocument, Key::SelectEndOfDocument, QTextCursor::End},
    {Key::MoveToPreviousPage, Key::SelectPreviousPage, QTextCursor::Start},
    {Key::MoveToNextPage, Key::SelectNextPage, QTextCursor::End},
};

/// All other keys belong to the text, even if they are key commands.
bool MayBeCommand(const QKeyEvent& event)
{
    // Keys with Ctrl, Alt or Meta and the function keys count as commands; Shift alone doesn't,
    // because it also types capitals.
    return event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier) ||
           (event.key() >= Qt::Key_F1 && event.key() <= Qt::Key_F35);
}

} // namespace

// The canvas and the text are held by reference and must outlive the view. The view has the
// canvas's size and lies at its origin, so the canvas's coordinates serve as widget coordinates
// without an offset. The event filter keeps this true when the canvas is resized.
TGEditTextView::TGEditTextView(TGDrawingCanvas& canvas, EditedText& text, const Platform::Color& background)
    : QWidget(&canvas), mCanvas(canvas), mText(text), mBackground(background)
{
    setAttribute(Qt::WA_InputMethodEnabled);
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setCursor(Qt::IBeamCursor);
    setGeometry(canvas.rect());
    canvas.installEventFilter(this);
    connect(&text, &EditedText::changed, this, &TGEditTextView::textDidChange);
    connect(&text, &EditedText::showsSelection, this, &TGEditTextView::scrollCaretIntoView);
    connect(&mBlink, &QTimer::timeout, this, [this] {
        mShowsCaret = !mShowsCaret;
        update(caretRect().toAlignedRect());
    });
    textDidChange();
}

bool TGEditTextView::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::Resize)
        setGeometry(mCanvas.rect());
    // The canvas must still handle its own events, so none is filtered out.
    return false;
}

void TGEditTextView::textDidChange()
{
    constexpr double kShadowReach = 10; // logical pixels
    // Letters may extend beyond their line, by less than its height.
    double highest = 0;
    for (const Platform::TextLine& line : mText.Text().Lines())
        highest = std::max(highest, line.rect.height());
    // The margin is in drawing units, so the shadow's 10 pixels are divided by the zoom: at zoom 2
    // they are 5 units. Both the area drawn last time and the new one are redrawn; otherwise
    // remains of deleted text would stay beside a text that has shrunk.
    TGRect drawn = mText.Bounds();
    drawn.Outset(highest + kShadowReach / mCanvas.zoom());
    mCanvas.setNeedsDisplayInRect(std::exchange(mLastDrawn, drawn));
    mCanvas.setNeedsDisplayInRect(drawn);

    mMisspelled.clear();
    if (IsSpellCheckContinuous())
        mMisspelled = Platform::SpellChecker::MisspelledWords(mText.Text().PlainText());
    // Each change shows the caret and restarts the timer, so the caret stays visible while typing.
    // The flash time covers on and off together: 1000 ms gives a timer of 500 ms. A time of 0
    // means that the caret shouldn't blink.
    mShowsCaret = true;
    if (const int period = QApplication::cursorFlashTime(); period > 0)
        mBlink.start(period / 2);
    updateMicroFocus();
}

void TGEditTextView::scrollCaretIntoView()
{
    const QRectF caret = caretRect(), room = QRectF(rect()).adjusted(kFrameGap, 0, -kFrameGap, 0);
    // Gives how far the caret lies outside the room, negative to the left or top. In a view 800
    // wide, the room goes from 3 to 797: a caret that starts at -12 gives -15, one that ends at
    // 805 gives 8, and one inside gives 0. If it sticks out on both sides, the left or top wins.
    const auto beyond = [](double before, double after) {
        return before < 0 ? before : std::max(after, 0.0);
    };
    const QPointF distance(beyond(caret.left() - room.left(), caret.right() - room.right()),
                           beyond(caret.top() - room.top(), caret.bottom() - room.bottom()));
    if (!distance.isNull())
        emit mCanvas.scrollWanted(distance);
}

// Coordinates

QRectF TGEditTextView::fromText(const QRectF& rect) const
{
    // Text coordinates start at the top left of the text's bounds. Only the size is multiplied by
    // the zoom here, since fromDrawing converts the position.
    return {mCanvas.fromDrawing(mText.Bounds().TopLeft() + TGPoint(rect.topLeft())),
            rect.size() * mCanvas.zoom()};
}

QRectF TGEditTextView::textFrame() const
{
    return fromText({0, 0, mText.Bounds().Width(), mText.Bounds().Height()})
        .adjusted(-kFrameGap, -kFrameGap, kFrameGap, kFrameGap);
}

QRectF TGEditTextView::caretRect() const
{
    const QRectF cursor = fromText(mText.Text().CursorRect(mText.Caret()));
    // Rounding down and a fixed width of 1 keep the caret a thin line at every zoom.
    return {std::floor(cursor.left()), cursor.top(), 1, cursor.height()};
}

QList<QRectF> TGEditTextView::rectsOf(TextRange range) const
{
    QList<QRectF> rects;
    for (const QRectF& rect : mText.Text().RectsOf(range)) {
        const double room = rect.width() > 0 ? 0 : kFrameGap; // makes a selected empty line visible
        rects.append(fromText(rect).adjusted(0, 0, room, 0));
    }
    return rects;
}

/// Selected cells are highlighted from border to border.
QList<QRectF> TGEditTextView::selectedRects() const
{
    // Several parts mean selected table cells. Then whole lines are taken if they start in one of
    // the cells; the comparison includes the cell's end, so an empty cell, whose start and end are
    // equal, is highlighted too.
    const QList<TextRange> parts = mText.SelectedParts();
    if (parts.size() == 1)
        return rectsOf(parts.first());
    QList<QRectF> rects;
    for (const Platform::TextLine& line : mText.Text().Lines())
        if (std::ranges::any_of(parts, [place = line.range.start](TextRange cell) {
                return cell.start <= place && place <= cell.End();
            }))
            rects.append(fromText(line.rect));
    return rects;
}

QPointF TGEditTextView::toText(const QPointF& point) const
{
    return mCanvas.toDrawing(point) - mText.Bounds().TopLeft();
}

int TGEditTextView::positionAt(const QPointF& point) const
{
    return mText.Text().PositionAt(toText(point));
}

// Painting

void TGEditTextView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    // The active colour is used even if the window is inactive, so the frame and the selection
    // don't change their look when a dialog opens.
    QColor accent = palette().color(QPalette::Active, QPalette::Highlight);
    if (!mBackground.IsNull())
        painter.fillRect(textFrame(), TGColor(mBackground).CurrentModeTGDBColor().ToQColor());
    painter.setPen(QPen(accent, 0, Qt::DotLine));
    painter.drawRect(textFrame().toRect());

    // The order matters: the letters cover the background, and the marks and the caret cover the
    // letters. The selection comes last because it is translucent and lets all of them show
    // through. Its alpha is set only then, which keeps the frame, the underline and the caret
    // opaque.
    drawLetters(painter);

    painter.setPen(QPen(Qt::red, 2, Qt::DotLine));
    for (const TextRange word : mMisspelled) {
        for (const QRectF& rect : rectsOf(word))
            painter.drawLine(rect.bottomLeft(), rect.bottomRight());
    }
    for (const QRectF& rect : rectsOf(mComposed))
        painter.fillRect(QRectF(rect.left(), rect.bottom() - 1, rect.width(), 1), accent);
    if (mShowsCaret && mText.Selection().length == 0)
        painter.fillRect(caretRect(), IsSheetDark() ? accent.lighter() : accent.darker());
    accent.setAlpha(kSelectionAlpha);
    for (const QRectF& rect : selectedRects())
        painter.fillRect(rect, accent);
}

void TGEditTextView::drawLetters(QPainter& painter) const
{
    painter.save();
    {
        // The inner block destroys the geometry, the surface and the context before restore() is
        // called. The painter must get its old state back, because paintEvent goes on drawing in
        // widget coordinates.
        Platform::GraphicsContext context(&painter);
        const auto env = mCanvas.surfaceOn(context, mCanvas.view().Origin());
        const StGeometryCTM geometry(env.get());
        DrawTextOnSheet(env.get(), mText.Text(), mText.Bounds().TopLeft());
    }
    painter.restore();
}

// Keys

bool TGEditTextView::event(QEvent* event)
{
    // Accepting a ShortcutOverride makes Qt deliver the key as a normal key press. Without this,
    // typing a letter that is also a menu shortcut would run the command.
    if (event->type() != QEvent::ShortcutOverride || MayBeCommand(*static_cast<QKeyEvent*>(event)))
        return QWidget::event(event);
    event->accept();
    return true;
}

void TGEditTextView::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    const QString typed = event->text();
    if (key == Qt::Key_Escape)
        return emit discardEditing();
    if (key == Qt::Key_Enter || (key == Qt::Key_Return && event->modifiers() & Qt::ControlModifier))
        return emit commitEditing();

    constexpr TGShortcut kUnderline{Platform::Event::Ctrl, u'u'}; // outside texts, this key ungroups
    if (ShortcutFromEvent(Platform::EventFrom(*event)) == kUnderline) {
        PerformCommand(cmdUnderline);
        return;
    }
    // This comes before the test for commands, because keys such as Ctrl+Left or Ctrl+Backspace
    // would otherwise be ignored here and passed on to the parent.
    if (moveOrDelete(*event))
        return scrollCaretIntoView();
    if (MayBeCommand(*event))
        return event->ignore();
    const bool isBackwards =
        key == Qt::Key_Backtab || (key == Qt::Key_Tab && event->modifiers() & Qt::ShiftModifier);
    if (key == Qt::Key_Return)
        beginParagraph();
    else if (const auto cell = isBackwards ? PreviousCell(mText.Text(), mText.Caret()) : std::nullopt)
        mText.Select(*cell, *cell);
    else if (key == Qt::Key_Tab && NextCell(mText.Text(), mText.Caret()))
        goToNextCell();
    else if (key == Qt::Key_Tab)
        mText.Type(u"\t"_qs);
    else if (!typed.isEmpty() && typed.front().category() != QChar::Other_Control)
        mText.Type(typed);
    else
        return;
    scrollCaretIntoView();
}

/// Continues a list, or ends it if the current item is empty.
void TGEditTextView::beginParagraph()
{
    const int place = mText.Selection().start;
    mText.Change([&] {
        Platform::RichText& text = mText.Text();
        if (IsItemWithoutWords(text, place))
            return endList();
        const QString marker = ListMarkerAt(text, place);
        // The first place after the marker and the tab behind it: a paragraph that starts at 20
        // with a marker of 2 characters gives 23. A caret at 20 to 22 is moved there before the
        // break is inserted.
        const int words = text.ParagraphsAt({place, 0}).start + int(marker.size()) + 1;
        if (!marker.isEmpty() && mText.Selection().length == 0 && place < words)
            mText.Select(words, words); // Home moves before the marker, which must stay whole
        mText.Type({}, EditedText::Step::single);
        if (marker.isEmpty()) // a list after plain text keeps its numbers
            return mText.Type(u"\n"_qs, EditedText::Step::single);
        // The numbers are read after the selection is deleted but before the new item is typed, so
        // that Renew can compare the list with its earlier state.
        const ListNumbers numbers(text, mText.Selection());
        mText.Type(u'\n' + marker + u'\t', EditedText::Step::single);
        numbers.Renew(text, text.ParagraphsAt({mText.Caret(), 0}), true);
    });
}

void TGEditTextView::endList()
{
    mText.Change([&] {
        const int plain = EndList(mText.Text(), mText.Selection().start);
        mText.Select(plain, plain);
    });
}

void TGEditTextView::deleteBackwards(QTextCursor::MoveOperation move)
{
    if (mText.Selection().length == 0 && IsBesideMarker(mText.Text(), mText.Caret()))
        endList();
    else
        mText.Delete(move);
}

/// When an item is joined to the line before it, its marker is deleted.
void TGEditTextView::deleteForwards(QTextCursor::MoveOperation move)
{
    // The caret is at the end of a paragraph if the next place starts another one: in "ab", a
    // break and an item, the caret at 2 gives 3, where the item starts. EndList takes the marker
    // away there, and then just the break is deleted, even with Ctrl, so no word of the item is
    // lost.
    const Platform::RichText& text = mText.Text();
    const int next = mText.Caret() + 1;
    const bool joinsItem = mText.Selection().length == 0 && text.ParagraphsAt({next, 0}).start == next &&
                           IsBesideMarker(text, next);
    if (!joinsItem)
        return mText.Delete(move);
    mText.Change([&] {
        EndList(mText.Text(), next);
        mText.Delete(QTextCursor::NextCharacter);
    });
}

bool TGEditTextView::moveOrDelete(const QKeyEvent& event)
{
    if (event.key() == Qt::Key_Backspace || event.key() == Qt::Key_Delete) {
        // Rows are tested first; otherwise the key would only delete characters, and the empty
        // rows would remain.
        if (HoldsEmptyRows(mText.Text(), mText.Selection())) {
            removeRows(event.key() == Qt::Key_Backspace);
            return true;
        }
        const bool isWord = event.modifiers() & Qt::ControlModifier;
        if (event.key() == Qt::Key_Backspace)
            deleteBackwards(isWord ? QTextCursor::PreviousWord : QTextCursor::PreviousCharacter);
        else
            deleteForwards(isWord ? QTextCursor::NextWord : QTextCursor::NextCharacter);
        return true;
    }
    for (const auto& [moves, selects, move] : kMoveKeys) {
        if (event.matches(moves) || event.matches(selects)) {
            mText.Move(move, event.matches(selects) ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor);
            return true;
        }
    }
    return false;
}

/// Adds a row after the last cell.
void TGEditTextView::goToNextCell()
{
    // The caller must have checked that NextCell finds a cell from the caret, as the result is
    // used unchecked. It is looked up again after the insertion, because the new row can change
    // the answer.
    const int caret = mText.Caret();
    if (!NextCell(mText.Text(), *NextCell(mText.Text(), caret)))
        mText.Change([&] { InsertRows(mText.Text(), caret, 1); });
    const int next = *NextCell(mText.Text(), caret);
    mText.Select(next, next);
}

void TGEditTextView::removeRows(bool isBackwards)
{
    RowsBeside beside{};
    // Change must have run the function when it returns, since the places beside the removed rows
    // are used right after it. Backspace continues above them, Delete below.
    mText.Change([&] { beside = RemoveRows(mText.Text(), mText.Selection()); });
    const int caret = isBackwards ? beside.endAbove : beside.startBelow;
    mText.Select(caret, caret);
}

void TGEditTextView::inputMethodEvent(QInputMethodEvent* event)
{
    const QString committed = event->commitString(), composed = event->preeditString();
    if (committed.isEmpty() && composed.isEmpty() && mComposed.length == 0 && event->replacementLength() == 0)
        return;
    // finishComposing left the composed characters in the text. If the input method now commits
    // the same ones, they would appear twice, so that event is dropped. Clearing mKept limits this
    // to one event; an empty event has already returned above and doesn't use it up.
    if (const QString kept = std::exchange(mKept, {});
        !kept.isEmpty() && committed == kept && composed.isEmpty())
        return;
    const auto replace = [this](TextRange range, const QString& characters) {
        mText.Select(range.start, range.End());
        mText.Type(characters);
    };
    mText.Change(
        [&] {
            // The old composition, or else the selection, is removed first, because the
            // replacement range counts from the caret that remains. If "ka" is composed at 5, the
            // next event with "kan" removes 5 to 7 and sets mComposed to start 5, length 3. The
            // start must be read before the new characters are typed, since typing moves the
            // caret.
            replace(mComposed.length > 0 ? mComposed : mText.Selection(), {});
            replace({mText.Caret() + event->replacementStart(), event->replacementLength()}, committed);
            mComposed = {mText.Caret(), int(composed.size())};
            mText.Type(composed);
        },
        EditedText::Step::typing);
    scrollCaretIntoView();
}

/// When they are reset, some input methods insert at once what they were composing, some a moment later, and
/// some drop it.
void TGEditTextView::finishComposing()
{
    if (mComposed.length == 0)
        return;
    // If the input method commits during reset(), inputMethodEvent has already emptied mComposed,
    // and mKept becomes empty too. Otherwise the characters stay as ordinary text, and mKept
    // remembers them for a late commit.
    QGuiApplication::inputMethod()->reset();
    mKept = mText.Text().PlainText().mid(mComposed.start, mComposed.length);
    mComposed = {};
}

QVariant TGEditTextView::inputMethodQuery(Qt::InputMethodQuery query) const
{
    // Input methods expect the surrounding text without the composition. With "abkacd" and "ka"
    // being composed, they get "abcd" and the caret at 2.
    const bool isComposing = mComposed.length > 0;
    switch (query) {
    case Qt::ImCursorRectangle:
        return caretRect();
    case Qt::ImSurroundingText:
        return mText.Text().PlainText().remove(mComposed.start, mComposed.length);
    case Qt::ImCursorPosition:
        return isComposing ? mComposed.start : mText.Caret();
    case Qt::ImAnchorPosition:
        return isComposing ? mComposed.start : mText.Anchor();
    case Qt::ImHints:
        return int(Qt::ImhMultiLine);
    default:
        return QWidget::inputMethodQuery(query);
    }
}

/// Menus and dialogs take the keyboard focus only for a moment, and don't end the edit.
void TGEditTextView::focusOutEvent(QFocusEvent* event)
{
    const Qt::FocusReason reason = event->reason();
    if (reason != Qt::PopupFocusReason && reason != Qt::MenuBarFocusReason &&
        reason != Qt::ActiveWindowFocusReason)
        emit commitEditing();
}

// Mouse

void TGEditTextView::mousePressEvent(QMouseEvent* event)
{
    // A press that doesn't start a selection must also stop the last one, or later moves would
    // extend it.
    mIsSelecting = false;
    if (event->button() != Qt::LeftButton)
        return event->setAccepted(event->button() == Qt::RightButton); // the middle button scrolls
    if (!textFrame().contains(event->position()))
        return emit clickedBeside(mCanvas.toDrawing(event->position()));

    const int position = positionAt(event->position());
    const int clicks = Platform::InputState::CurrentEvent().clickCount;
    mIsSelecting = true;
    mSelectsBy.reset();
    if (clicks > 1) {
        mSelectsBy = clicks == 2 ? QTextCursor::WordUnderCursor : QTextCursor::BlockUnderCursor;
        mPressed = mText.UnitAt(position, *mSelectsBy);
        return mText.Select(mPressed.start, mPressed.End());
    }
    // With Shift, the selection keeps its anchor and only its other end moves to the click.
    // Otherwise both ends start at the click.
    mPressed = {event->modifiers() & Qt::ShiftModifier ? mText.Anchor() : position, 0};
    selectUpTo(event->position());
}

void TGEditTextView::mouseMoveEvent(QMouseEvent* event)
{
    if (event->buttons() & Qt::MiddleButton)
        return event->ignore();
    if (!mIsSelecting || !(event->buttons() & Qt::LeftButton))
        return setCursor(textFrame().contains(event->position()) ? Qt::IBeamCursor : Qt::ArrowCursor);
    selectUpTo(event->position());
    scrollCaretIntoView();
}

void TGEditTextView::selectUpTo(const QPointF& point)
{
    const int end = EndOfSelection(mText.Text(), mPressed.start, toText(point));
    const TextRange reached = mSelectsBy ? mText.UnitAt(end, *mSelectsBy) : TextRange{end, 0};
    // The pressed word or paragraph stays selected in both directions. After a double click on a
    // word from 10 to 15, dragging back into a word from 3 to 7 selects from 15 to 3, and dragging
    // on into one from 18 to 22 selects from 10 to 22.
    if (end < mPressed.start)
        mText.Select(mPressed.End(), reached.start);
    else
        mText.Select(mPressed.start, std::max(reached.End(), mPressed.End()));
}

void TGEditTextView::contextMenuEvent(QContextMenuEvent* event)
{
    // popup() returns while the menu is still open, so the menu can't be a local object; it
    // deletes itself when it closes.
    auto* const menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    AddLinkItem(*menu, mText, positionAt(event->pos()));
    AddSpellingItems(*menu, mText, positionAt(event->pos()));
    menu->addSeparator();
    for (const qint64 command : {cmdCut, cmdCopy, cmdPaste, cmdSelectAll}) {
        if (TGMenuItem* const item = CurrentMenuItem(command))
            menu->addAction(item);
    }
    menu->popup(event->globalPos());
}
