#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Text/EditAdvancedText.h"

#include <QEventLoop>
#include <QPointer>

#include <functional>
#include <memory>

class EditedText;
class TGEditTextView;

/// One edit of a text on the canvas. Its caller waits while the rest of the program lives on; whatever else
/// the user turns to ends the edit and keeps the text. Only Escape drops it, and Redo brings it back then.
class EditTextWindow : public QObject, public TGTextEditor
{
public:
    /// The text, its selection or its typing attributes are others, or an edit has begun or ended.
    static const QString kChangedNotification;

    EditTextWindow();
    ~EditTextWindow() override;

    /// Null while no text is edited.
    static EditTextWindow* runningController();
    /// The edit ends once the program is back in its loop. `afterwards` is called when the drawing has the
    /// text.
    static void completeTextEditing(std::function<void()> afterwards = {});
    /// The same, and then the edit goes on as it was, unless the drawing has been closed.
    static void interruptTextEditing(const std::function<void()>& meanwhile);
    static void cancelTextEditing();
    /// Whether the last edit was cancelled: the step that stores its text will be undone at once.
    static bool takesTextBack();

    /// Only while it runs.
    EditedText& text() const { return *mText; }
    TGPtr<TGDB> db() const { return mDB; }

    bool RunEditor(TGPtr<TGDB> db, const Text& text) override;
    QByteArray RTFData() const override;
    QSizeF FinalTextSize() const override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    /// What is taken back is kept at first, and undone at once: so Redo has it.
    enum class Outcome { open, keep, takeBack, drop };

    std::vector<Platform::NotificationObserver> observeEnds();
    TGRect boundsInDrawing() const;
    void end(Outcome outcome);
    void takeBackOnceStored();

    TGPtr<TGDB> mDB;
    Text mBefore;
    std::shared_ptr<EditedText> mText;  ///< shared with the edit that goes on after an interruption
    QPointer<TGEditTextView> mTextView; ///< goes with its canvas
    QEventLoop mLoop;
    Outcome mOutcome = Outcome::open;
    std::function<void()> mAfterwards;
};
