#pragma once

#include "Tessagramdb/Text/TGText.h"

#include <QObject>
#include <QTextCursor>

#include <functional>

/// A text while it is edited: its selection, the attributes of what will be typed, and an undo history of its
/// own. It is laid out by the same code as a text of the drawing, so that no letter moves when an edit begins
/// or ends. When an edit is interrupted, the next one goes on with it.
class EditedText : public QObject
{
    Q_OBJECT

public:
    /// Keys of one kind that follow each other are undone together.
    enum class Step { single, typing, deleting };

    /// `style` is for a text without characters.
    EditedText(const QByteArray& rtf, const TGRect& bounds, bool isCaption,
               const Platform::TextAttributes& style);
    /// The drawing has taken it, as it is, and keeps it there.
    void WasStored(const TGRect& bounds);

    /// To be changed only within Change.
    Platform::RichText& Text() const { return mText.GetWorkingView(); }
    /// Where it lies in the drawing now.
    const TGRect& Bounds() const { return mBounds; }
    /// Whether the drawing may have it otherwise than it was at first.
    bool IsChanged() const { return mWasStored || CanUndo(); }

    /// From its first character to its last.
    Platform::TextRange Selection() const;
    /// All that is selected: one range, or the cells of a block where it reaches from one to another.
    QList<Platform::TextRange> SelectedParts() const;
    int Anchor() const { return mCursor.anchor(); }
    int Caret() const { return mCursor.position(); }
    void Select(int anchor, int caret);
    /// For what was searched, and may be out of sight.
    void SelectAndShow(Platform::TextRange range);
    /// The word or the paragraph at the position.
    Platform::TextRange UnitAt(int position, QTextCursor::SelectionType unit) const;
    void Move(QTextCursor::MoveOperation move, QTextCursor::MoveMode mode);

    /// With the style of the paragraph that the selection begins in.
    Platform::TextAttributes typingAttributes() const;
    /// Those of characters; they hold until the selection changes.
    void setTypingAttributes(Platform::TextAttributes attributes);

    /// One undo step, together with the changes that it makes through this class.
    void Change(const std::function<void()>& change, Step step = Step::single);
    // Each takes the place of the selection.
    void Type(const QString& characters, Step step = Step::typing);
    void Insert(const Platform::RichText& text);
    /// Each with the look of what it replaces, whatever the case of its letters. False when there is none.
    bool ReplaceAll(const QString& sought, const QString& replacement);
    /// The selection, or else what lies between the caret and the end of this move.
    void Delete(QTextCursor::MoveOperation move);
    /// Each selected part by itself. The function gives its range afterwards, which stays selected.
    void ChangeParts(const std::function<Platform::TextRange(Platform::RichText&, Platform::TextRange)>&);
    /// Of several cells a table.
    Platform::RichText SelectedText() const;
    /// Of several cells the words with tabs between them.
    QString SelectedWords() const;

    bool CanUndo() const { return !mUndo.empty(); }
    bool CanRedo() const { return !mRedo.empty(); }
    void Undo() { Travel(mUndo, mRedo); }
    void Redo() { Travel(mRedo, mUndo); }

signals:
    /// Of the text, the selection or the typing attributes.
    void changed();
    void showsSelection();

private:
    struct State
    {
        Platform::RichText text;
        int anchor = 0;
        int caret = 0;
    };

    void Travel(std::vector<State>& from, std::vector<State>& to);
    void PlaceCursor(int anchor, int caret);
    void SelectionDidChange();
    bool IsWithinLink(int position) const;
    void LayOut();

    TGText mText;
    TGRect mBoundsInDrawing;
    bool mWasStored = false;
    TGRect mBounds;
    QTextCursor mCursor;
    Platform::TextAttributes mTyping;
    std::vector<State> mUndo;
    std::vector<State> mRedo;
    Step mLastStep = Step::single;
    bool mIsChanging = false;
};
