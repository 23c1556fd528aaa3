/*
 * Holds one text during an edit, with its selection, typing attributes and undo history. Edits run
 * through Change(), which saves the state when a new undo step begins, runs the edit, lays out the
 * text and reports the change. Selecting and moving go through SelectionDidChange(), which takes
 * typing attributes from the text and ends a run of keys. Several edits count positions from the
 * end of the text, because the part behind an edit keeps its length.
 */
#include "Tessagram/EditTextWindow/EditedText.h"

#include "Platform/Text/TextLink.h"
#include "Tessagramdb/Text/TextLists.h"
#include "Tessagramdb/Text/TextTables.h"

#include <QRegularExpression>
#include <QTextBlock>
#include <QTextDocumentFragment>
#include <QTextTable>

using Platform::RichText;
using Platform::TextAttributes;
using Platform::TextRange;
namespace TextAttribute = Platform::TextAttribute;

namespace {

// Two positions outside tables also count as sharing a cell: both tables are null, and no cells
// are compared.
bool ShareCell(const QTextCursor& one, const QTextCursor& other)
{
    const QTextTable* const table = one.currentTable();
    return table == other.currentTable() && (!table || table->cellAt(one) == table->cellAt(other));
}

/// The width of the frame or table cell that contains the position, without indents.
double WidthOfLineAt(const RichText& text, int position)
{
    double width = text.Width();
    // The last line that starts at or before the position wins. With lines that start at 0, 10 and
    // 20, position 12 gets the width of the second.
    for (const Platform::TextLine& line : text.Lines())
        if (line.range.start <= position)
            width = line.rect.width();
    return width;
}

RichText WithPicturesWithin(RichText text, double width)
{
    for (const auto& run : text.Runs(TextAttribute::kPicture, text.All())) {
        auto picture = run.value.value<Platform::TextPicture>();
        if (width <= 0 || picture.size.width() <= width)
            continue;
        // Keeps the proportions: a picture of 400 by 200 in a width of 100 is multiplied by 0.25
        // and becomes 100 by 50.
        picture.size *= width / picture.size.width();
        text.SetAttribute(TextAttribute::kPicture, QVariant::fromValue(picture), run.range);
    }
    return text;
}

} // namespace

EditedText::EditedText(const QByteArray& rtf, const TGRect& bounds, bool isCaption,
                       const TextAttributes& style)
    : mText(bounds, isCaption), mBoundsInDrawing(bounds)
{
    mText.SetRTFData(rtf, false);
    if (Text().IsEmpty())
        Text().SetAttributes(style, {});
    mExtraAscentInDrawing = mText.ExtraAscent();
    LayOut();
    Select(0, 0);
}

void EditedText::WasStored(const TGRect& bounds)
{
    // Once true, this stays true even if all steps are undone, because the drawing then holds a
    // changed text.
    mWasStored = IsChanged();
    mText.Offset(bounds.TopLeft() - mText.Bounds().TopLeft());
    mBoundsInDrawing = bounds;
    mExtraAscentInDrawing = mText.ExtraAscent();
    LayOut();
}

void EditedText::LayOut()
{
    constexpr double kRoomForCaret = 1;
    mText.RecalcBounds();
    if (mText.IsCaption() && Text().IsEmpty())
        Text().SetWidth(kRoomForCaret);
    mBounds = mText.Bounds();
    mBounds.bottom = mBounds.top + Text().Height();

    const auto paragraph = Text().Attribute(TextAttribute::kParagraph, 0).value<Platform::ParagraphStyle>();
    // A changed caption is placed by its alignment within the bounds in the drawing. It also moves
    // against the change in extra ascent: if that grows from 2 to 5, the offset is 2 - 5 = -3,
    // which is 3 upwards.
    if (IsChanged() && mText.IsCaption()) {
        const double left = LeftOfCaption(mBoundsInDrawing, mBounds.Width(), paragraph.alignment);
        mBounds.Offset(TGPoint(left - mBounds.left, mExtraAscentInDrawing - mText.ExtraAscent()));
    }
}

// The selection

TextRange EditedText::Selection() const
{
    // The result reaches from the first part to the end of the last, so CellsWithin() must return
    // at least one part, even for a bare caret.
    const TextRange range{mCursor.selectionStart(), mCursor.selectionEnd() - mCursor.selectionStart()};
    const QList<TextRange> parts = CellsWithin(Text(), range);
    return {parts.first().start, parts.last().End() - parts.first().start};
}

QList<TextRange> EditedText::SelectedParts() const
{
    return CellsWithin(Text(), Selection());
}

// Unlike Select(), this leaves the typing attributes and the current run of keys alone, so Type()
// can use it after each key. The cursor is made anew because Travel() may have replaced the text.
void EditedText::PlaceCursor(int anchor, int caret)
{
    mCursor = QTextCursor(&Text().Document());
    mCursor.setPosition(std::clamp(anchor, 0, Text().Length()));
    mCursor.setPosition(std::clamp(caret, 0, Text().Length()), QTextCursor::KeepAnchor);
}

void EditedText::Select(int anchor, int caret)
{
    PlaceCursor(anchor, caret);
    // Within Change() only the cursor moves, since Change() reports the result at its end.
    if (!mIsChanging)
        SelectionDidChange();
}

void EditedText::SelectAndShow(TextRange range)
{
    Select(range.start, range.End());
    emit showsSelection();
}

TextRange EditedText::UnitAt(int position, QTextCursor::SelectionType unit) const
{
    if (unit == QTextCursor::BlockUnderCursor)
        return Text().ParagraphsAt({position, 0});
    const QTextDocument& document = Text().Document();
    const auto at = [&](int place) {
        QTextCursor cursor(&Text().Document());
        cursor.setPosition(place);
        cursor.select(unit);
        return std::pair(cursor.selectionStart(), cursor.selectionEnd());
    };
    // The mark must stand between two digits, so the comma in "1, 2" still separates words.
    const auto isDecimalMark = [&](int place) {
        const QChar mark = document.characterAt(place);
        return place > 0 && (mark == u'.' || mark == u',') && document.characterAt(place - 1).isDigit() &&
               document.characterAt(place + 1).isDigit();
    };
    // In "3.14", position 1 is the point, so the lookup starts at 2 and finds "14". The first loop
    // sees the point at 1, looks up position 0 and moves the start there, which gives start 0 and
    // length 4.
    auto [start, end] = at(isDecimalMark(position) ? position + 1 : position);
    while (isDecimalMark(start - 1)) // a number is one word
        start = at(start - 2).first;
    while (isDecimalMark(end))
        end = at(end + 1).second;
    return {start, end - start};
}

void EditedText::Move(QTextCursor::MoveOperation move, QTextCursor::MoveMode mode)
{
    // Left and Right without extension go to the edge of the selection instead of one character
    // past it.
    const bool leavesSelection = mCursor.hasSelection() && mode == QTextCursor::MoveAnchor;
    if (leavesSelection && (move == QTextCursor::Left || move == QTextCursor::Right))
        mCursor.setPosition(move == QTextCursor::Left ? mCursor.selectionStart() : mCursor.selectionEnd());
    else
        mCursor.movePosition(move, mode);
    SelectionDidChange();
}

/// Typed text takes the attributes of the first character that it replaces or, without a selection, of the
/// previous character.
void EditedText::SelectionDidChange()
{
    const int start = Selection().start;
    mLastStep = Step::single;
    // At the start of a paragraph, the previous character belongs to another paragraph, so the
    // next one is used. This also keeps `start - 1` from becoming negative.
    TextAttributes attributes =
        Text().Attributes(mCursor.hasSelection() || mCursor.atBlockStart() ? start : start - 1);
    if (!mCursor.hasSelection() && !IsWithinLink(start))
        attributes.remove(TextAttribute::kLink);
    setTypingAttributes(std::move(attributes));
}

/// Returns false at the ends of a link, where people continue with text outside it.
bool EditedText::IsWithinLink(int position) const
{
    const QVariant link = Text().Attribute(TextAttribute::kLink, position);
    return position > 0 && link.isValid() && link == Text().Attribute(TextAttribute::kLink, position - 1);
}

TextAttributes EditedText::typingAttributes() const
{
    TextAttributes attributes = mTyping;
    attributes.insert(TextAttribute::kParagraph,
                      Text().Attribute(TextAttribute::kParagraph, Selection().start));
    return attributes;
}

void EditedText::setTypingAttributes(TextAttributes attributes)
{
    attributes.remove(TextAttribute::kParagraph);
    attributes.remove(TextAttribute::kPicture);
    mTyping = std::move(attributes);
    // Change() calls this again when it has finished, and listeners are told then.
    if (mIsChanging)
        return;
    if (Text().IsEmpty()) { // gives the caret the height of the text to be typed
        Text().SetAttributes(mTyping, {});
        LayOut();
    }
    emit changed();
}

// Changes

void EditedText::Change(const std::function<void()>& change, Step step)
{
    // A nested call joins the outer undo step, and its own `step` has no effect.
    if (mIsChanging)
        return change();
    State before;
    // Typing "abc" saves a state before "a" only, because "b" and "c" find their own step in
    // mLastStep. One undo removes all three.
    const bool isNewStep = step == Step::single || step != mLastStep;
    if (isNewStep)
        before = {Text(), Anchor(), Caret(), mTyping};

    mIsChanging = true;
    change();
    mIsChanging = false;

    // A change that leaves the text equal adds no undo step and keeps the redo steps. Later keys
    // of a run need not clear them, since the first one did.
    if (isNewStep && before.text != Text()) {
        mUndo.push_back(std::move(before));
        mRedo.clear();
        mLastStep = step;
    } else if (step == Step::single) {
        mLastStep = step; // text typed in another style is undone separately
    }
    LayOut();
    setTypingAttributes(mTyping);
}

void EditedText::Type(const QString& characters, Step step)
{
    Change(
        [&] {
            // The first cell takes the characters and the others are emptied, from the last one
            // back, so that the remaining ranges stay valid.
            const QList<TextRange> cells = SelectedParts();
            for (qsizetype cell = cells.size() - 1; cell > 0; --cell)
                Text().Replace(cells[cell], {});
            const TextRange replaced = cells.first();
            // Counted after the other cells are emptied, since they lie behind. If 3 of 10
            // characters are replaced at 2, 5 lie behind; with "ab" the length becomes 9 and the
            // caret goes to 9 - 5 = 4.
            const int behind = Text().Length() - replaced.End();
            const QVariant paragraph = Text().Attribute(TextAttribute::kParagraph, replaced.start);
            const bool isAnew = replaced.length > 0 && replaced == Text().All();
            std::optional<ListNumbers> numbers; // to renumber the list when paragraphs are removed
            // The numbers must be read while the paragraphs to be removed are still there.
            if (replaced.length > 0 &&
                Text().PlainText().mid(replaced.start, replaced.length).contains(u'\n'))
                numbers.emplace(Text(), replaced);
            Text().Replace(replaced, characters, mTyping);
            if (isAnew) // keeps tab stops and alignment, like the font
                Text().SetAttribute(TextAttribute::kParagraph, paragraph, Text().All());
            const int caret = Text().Length() - behind;
            if (numbers)
                numbers->Renew(Text(), {caret, 0}, false);
            PlaceCursor(caret, caret);
        },
        step);
}

void EditedText::Insert(const RichText& text)
{
    Change([&] {
        Type({});
        const int place = Caret(), behind = Text().Length() - place;
        // Words take the style of an empty line. List items, columns and whole lines keep their own style.
        static const QRegularExpression beyondWords(u"^[^\t\n]+[\t\n]"_qs);
        // Must be checked before the insertion: a block of length 1 holds nothing but its end, so
        // the line is empty.
        const bool bringsStyle =
            Text().Document().findBlock(place).length() == 1 && text.PlainText().contains(beyondWords);
        Text().Insert(place,
                      mText.IsCaption() ? text : WithPicturesWithin(text, WidthOfLineAt(Text(), place)));
        if (bringsStyle)
            Text().SetAttribute(TextAttribute::kParagraph, text.Attribute(TextAttribute::kParagraph, 0),
                                {place, 1});
        PlaceCursor(Text().Length() - behind, Text().Length() - behind);
    });
    // Change() keeps the old typing attributes, so they are taken here from the text around the
    // new caret.
    SelectionDidChange();
}

void EditedText::ChangeParts(const std::function<TextRange(RichText&, TextRange)>& change)
{
    Change([&] {
        // Going from the last part to the first keeps positions valid and leaves the new range of
        // the first part in `changed`. With several parts, the end of the selection is counted
        // from the end of the text.
        const QList<TextRange> parts = SelectedParts();
        const int behind = Text().Length() - parts.last().End();
        const bool hasSelection = Selection().length > 0;
        TextRange changed;
        for (auto part = parts.rbegin(); part != parts.rend(); ++part)
            changed = change(Text(), *part);
        if (hasSelection) // without one, the caret stays where it is
            Select(changed.start, parts.size() > 1 ? Text().Length() - behind : changed.End());
    });
}

bool EditedText::ReplaceAll(const QString& sought, const QString& replacement)
{
    const QString characters = Text().PlainText();
    QList<int> places; // from the end, so that earlier positions stay valid
    // Matches do not overlap: "aa" is found in "aaaa" at 0 and 2. `sought` must not be empty,
    // since the search advances by its length.
    for (qsizetype next = 0; (next = characters.indexOf(sought, next, Qt::CaseInsensitive)) >= 0;
         next += sought.size())
        places.prepend(int(next));
    if (places.isEmpty())
        return false;
    Change([&] {
        for (const int place : places) {
            PlaceCursor(place, place + int(sought.size()));
            setTypingAttributes(Text().Attributes(place));
            Type(replacement, Step::single);
        }
    });
    return true;
}

void EditedText::Delete(QTextCursor::MoveOperation move)
{
    Change(
        [&] {
            // The move is tried on a copy, so that the caret stays in place if the move would
            // leave its cell.
            QTextCursor end = mCursor;
            end.movePosition(move);
            if (!mCursor.hasSelection() && ShareCell(mCursor, end)) // keeps the borders of tables
                mCursor.movePosition(move, QTextCursor::KeepAnchor);
            // What is typed next looks like the first deleted character.
            if (mCursor.hasSelection())
                setTypingAttributes(Text().Attributes(Selection().start));
            const QList<TextRange> cells = SelectedParts();
            const int behind = Text().Length() - cells.last().End();
            Type({});
            if (cells.size() > 1) // stay selected, so that the rows can be deleted next
                PlaceCursor(Text().Length() - behind, Caret());
            if (!IsWithinLink(Caret()))
                mTyping.remove(TextAttribute::kLink);
        },
        Step::deleting);
}

RichText EditedText::SelectedText() const
{
    if (mCursor.currentTable())
        return RichText(
            [this](QTextDocument& copy) { QTextCursor(&copy).insertFragment(mCursor.selection()); });
    // The end is cut off first, so that the start of the selection is still valid in the copy.
    RichText part = Text();
    part.Replace({Selection().End(), part.Length()}, {});
    part.Replace({0, Selection().start}, {});
    return part;
}

QString EditedText::SelectedWords() const
{
    const QTextTable* const table = mCursor.currentTable();
    const QString characters = Text().PlainText();
    QString words;
    int row = -1;
    for (const TextRange part : SelectedParts()) {
        // The row starts at -1, so nothing precedes the first part. Two rows of two cells give A,
        // tab, B, line break, C, tab, D.
        const int before = std::exchange(row, table ? table->cellAt(part.start).row() : 0);
        if (before >= 0)
            words += row == before ? u'\t' : u'\n';
        words += characters.mid(part.start, part.length);
    }
    return words;
}

void EditedText::Travel(std::vector<State>& from, std::vector<State>& to)
{
    if (from.empty())
        return;
    to.push_back({Text(), Anchor(), Caret(), mTyping});
    State state = std::move(from.back());
    // Must precede LayOut(), which asks IsChanged() and so depends on whether undo steps are left.
    from.pop_back();
    Text() = std::move(state.text);
    LayOut();
    // Select() makes a cursor for the restored text but also resets the typing attributes, so the
    // saved ones must be set after it.
    Select(state.anchor, state.caret);
    setTypingAttributes(std::move(state.typing)); // the user may have chosen them before typing
}
