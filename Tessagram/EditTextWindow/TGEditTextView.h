#pragma once

#include "Platform/Color.h"
#include "Platform/Text/RichText.h"
#include "QuorCommon/TGRect.h"

#include <QTextCursor>
#include <QTimer>
#include <QWidget>

class EditedText;
class TGDrawingCanvas;

/// Shows a text that is edited, and takes pointer and keys for it. It is a clear sheet over the whole canvas,
/// so it follows every scroll and zoom, and a click beside the text is its own too.
class TGEditTextView : public QWidget
{
    Q_OBJECT

public:
    /// The text outlives it. Without a background colour the drawing shows through.
    TGEditTextView(TGDrawingCanvas& canvas, EditedText& text, const Platform::Color& background);

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

signals:
    void commitEditing();
    /// This ends the edit too.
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
    bool focusNextPrevChild(bool) override { return false; } // Tab is typed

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
    /// From what the last press selected.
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
    /// What an input method is still putting together. It stands in the text, underlined.
    Platform::TextRange mComposed;
    QList<Platform::TextRange> mMisspelled;
    /// What the last press selected; a drag goes on from there.
    Platform::TextRange mPressed;
    bool mIsSelecting = false;
};
