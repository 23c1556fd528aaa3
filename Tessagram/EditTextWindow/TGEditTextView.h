#pragma once

#include "Platform/Color.h"
#include "Platform/Text/RichText.h"
#include "QuorCommon/TGRect.h"

#include <QTextCursor>
#include <QTimer>
#include <QWidget>

#include <optional>

class EditedText;
class TGDrawingCanvas;

/// Shows the text that is being edited, and handles its mouse and keyboard events. This transparent widget
/// covers the whole canvas, so it follows scrolling and zooming, and also receives clicks beside the text.
class TGEditTextView : public QWidget
{
    Q_OBJECT

public:
    /// `text` must outlive the view. If `background` is null, the drawing is visible behind the text.
    TGEditTextView(TGDrawingCanvas& canvas, EditedText& text, const Platform::Color& background);

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
    /// Keeps what an input method is composing. Otherwise it would insert the same characters again later.
    void finishComposing();

signals:
    void commitEditing();
    /// Also ends the edit.
    void clickedBeside(const TGPoint& point);
    void discardEditing();

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* canvas, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool) override { return false; } // Tab types a tab

private:
    void textDidChange();
    void scrollCaretIntoView();
    void beginParagraph();
    void endList();
    bool moveOrDelete(const QKeyEvent& event);
    void deleteBackwards(QTextCursor::MoveOperation move);
    void deleteForwards(QTextCursor::MoveOperation move);
    void goToNextCell();
    void removeRows(bool isBackwards);
    /// Extends the selection from what the last press selected.
    void selectUpTo(const QPointF& point);
    int positionAt(const QPointF& point) const;
    QPointF toText(const QPointF& point) const;

    // In the widget's own coordinates.
    QRectF fromText(const QRectF& rect) const;
    QRectF textFrame() const;
    QRectF caretRect() const;
    QList<QRectF> rectsOf(Platform::TextRange range) const;
    QList<QRectF> selectedRects() const;
    void drawLetters(QPainter& painter) const;

    TGDrawingCanvas& mCanvas;
    EditedText& mText;
    const Platform::Color mBackground;
    TGRect mLastDrawn;
    QTimer mBlink;
    bool mShowsCaret = true;
    /// The text that an input method is composing. It is part of the text, and underlined.
    Platform::TextRange mComposed;
    /// What finishComposing() has kept, until the next event of the input method, which may insert it again.
    QString mKept;
    QList<Platform::TextRange> mMisspelled;
    /// What the last press selected. Dragging extends it.
    Platform::TextRange mPressed;
    /// After a double or triple click, dragging selects whole words or paragraphs.
    std::optional<QTextCursor::SelectionType> mSelectsBy;
    bool mIsSelecting = false;
};
