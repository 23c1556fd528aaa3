#pragma once

#include "Tessagramdb/Text/TGText.h"

#include <QObject>
#include <QTextCursor>

#include <functional>

/// A text while it is edited, with its selection, the typing attributes and its own undo history. The layout
/// code is the same as for texts in the drawing, so that no letter moves when an edit begins or ends. After
/// an interruption, the next edit continues with this object.
class EditedText : public QObject
{
    Q_OBJECT

public:
    /// Consecutive keys of the same kind are undone together.
    enum class Step { single, typing, deleting };

    /// `style` is used if the text has no characters.
    EditedText(const QByteArray& rtf, const TGRect& bounds, bool isCaption,
               const Platform::TextAttributes& style);
    /// Call this after the drawing has stored the text at these bounds.
    void WasStored(const TGRect& bounds);

    /// Only change it within Change().
    Platform::RichText& Text() const { return mText.GetWorkingView(); }
    /// The current bounds in the drawing.
    const TGRect& Bounds() const { return mBounds; }
    /// Whether the text may differ from the one in the drawing at the start of the edit.
    bool IsChanged() const { return mWasStored || CanUndo(); }

    /// From the first to the last selected character.
    Platform::TextRange Selection() const;
    /// All selected ranges: one, or a block of table cells if the selection extends over several.
    QList<Platform::TextRange> SelectedParts() const;
    int Anchor() const { return mCursor.anchor(); }
    int Caret() const { return mCursor.position(); }
    void Select(int anchor, int caret);
    /// Also scrolls to the range. For search results, which may not be visible.
    void SelectAndShow(Platform::TextRange range);
    /// The word or the paragraph at the position.
    Platform::TextRange UnitAt(int position, QTextCursor::SelectionType unit) const;
    void Move(QTextCursor::MoveOperation move, QTextCursor::MoveMode mode);

    /// Includes the style of the paragraph in which the selection begins.
    Platform::TextAttributes typingAttributes() const;
    /// The character attributes for typing. They are reset when the selection changes.
    void setTypingAttributes(Platform::TextAttributes attributes);

    /// Runs `change` as one undo step, with all changes that it makes through this class.
    void Change(const std::function<void()>& change, Step step = Step::single);
    // These replace the selection.
    void Type(const QString& characters, Step step = Step::typing);
    void Insert(const Platform::RichText& text);
    /// Ignores case. Each replacement takes the attributes of the text that it replaces. Returns false if
    /// nothing was found.
    bool ReplaceAll(const QString& sought, const QString& replacement);
    /// Deletes the selection or, without one, the text between the caret and the end of this move.
    void Delete(QTextCursor::MoveOperation move);
    /// Changes each selected range separately. The function must return the new position of the range, which
    /// stays selected.
    void ChangeParts(const std::function<Platform::TextRange(Platform::RichText&, Platform::TextRange)>&);
    /// A table if several cells are selected.
    Platform::RichText SelectedText() const;
    /// The selected characters, with tabs between cells and line breaks between rows.
    QString SelectedWords() const;

    bool CanUndo() const { return !mUndo.empty(); }
    bool CanRedo() const { return !mRedo.empty(); }
    void Undo() { Travel(mUndo, mRedo); }
    void Redo() { Travel(mRedo, mUndo); }

signals:
    /// Emitted when the text, the selection or the typing attributes change.
    void changed();
    void showsSelection();

private:
    struct State
    {
        Platform::RichText text;
        int anchor = 0;
        int caret = 0;
        Platform::TextAttributes typing;
    };

    void Travel(std::vector<State>& from, std::vector<State>& to);
    void PlaceCursor(int anchor, int caret);
    void SelectionDidChange();
    bool IsWithinLink(int position) const;
    void LayOut();

    TGText mText;
    TGRect mBoundsInDrawing;
    double mExtraAscentInDrawing = 0;
    bool mWasStored = false;
    TGRect mBounds;
    QTextCursor mCursor;
    Platform::TextAttributes mTyping;
    std::vector<State> mUndo;
    std::vector<State> mRedo;
    Step mLastStep = Step::single;
    bool mIsChanging = false;
};
