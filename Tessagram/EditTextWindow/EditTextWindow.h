#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Text/EditAdvancedText.h"

#include <QEventLoop>
#include <QPointer>

#include <functional>
#include <memory>

class EditedText;
class TGEditTextView;

/// One edit of a text on the canvas. RunEditor() waits in an event loop, while the rest of the program
/// continues. Anything else that the user turns to ends the edit and keeps the text. Only Escape discards it,
/// and Redo then restores it.
class EditTextWindow : public QObject, public TGTextEditor
{
public:
    /// Posted when the text, its selection or its typing attributes change, and when an edit begins or ends.
    static const QString kChangedNotification;

    EditTextWindow();
    ~EditTextWindow() override;

    /// Null while no text is edited.
    static EditTextWindow* runningController();
    /// Ends the edit when the program returns to its event loop. `afterwards` is called when the drawing
    /// contains the text.
    static void completeTextEditing(std::function<void()> afterwards = {});
    /// Ends the edit, calls `meanwhile`, and then continues the edit as it was, unless the drawing has been
    /// closed.
    static void interruptTextEditing(const std::function<void()>& meanwhile);
    static void cancelTextEditing();
    /// Whether the last edit was canceled. The step that stores its text will then be undone at once.
    static bool takesTextBack();

    /// Only valid while the edit runs.
    EditedText& text() const { return *mText; }
    TGPtr<TGDB> db() const { return mDB; }

    bool RunEditor(TGPtr<TGDB> db, const Text& text) override;
    QByteArray RTFData() const override;
    QSizeF FinalTextSize() const override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    /// takeBack stores the text first and undoes that at once, so that Redo can restore it.
    enum class Outcome { open, keep, takeBack, drop };

    std::vector<Platform::NotificationObserver> observeEnds();
    TGRect boundsInDrawing() const;
    void end(Outcome outcome);
    void takeBackOnceStored();

    TGPtr<TGDB> mDB;
    Text mBefore;
    std::shared_ptr<EditedText> mText;  ///< shared with the edit that continues after an interruption
    QPointer<TGEditTextView> mTextView; ///< deleted with its canvas
    QEventLoop mLoop;
    Outcome mOutcome = Outcome::open;
    std::function<void()> mAfterwards;
};
