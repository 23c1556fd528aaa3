#include "Tessagram/EditTextWindow/EditTextWindow.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/MainWindow.h"
#include "Platform/Text/RtfWriter.h"
#include "Platform/UndoManager.h"
#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/EditTextWindow/EditorCommands.h"
#include "Tessagram/EditTextWindow/TGEditTextView.h"
#include "Tessagram/EditTextWindow/TGTextInspectorController.h"
#include "Tessagram/Tools/Draw/TextTools.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/ModalEdit.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QApplication>
#include <QMenuBar>
#include <QScrollBar>
#include <QToolBar>

const QString EditTextWindow::kChangedNotification = QStringLiteral("TGEditedTextChangedNotification");

namespace {

EditTextWindow* gRunning = nullptr;
/// The text with which the next edit continues.
std::shared_ptr<EditedText> gInterrupted;
bool gTakesTextBack = false;

const QString kHowToEnd =
    QStringLiteral("Ctrl+Return or a click beside the text keeps it, Escape discards it");

[[maybe_unused]] const bool kIsRegistered = [] {
    TGTextEditor::Registry().Register(TGTextEditor::kName, [] { return std::make_unique<EditTextWindow>(); });
    return true;
}();

TGDrawingCanvas* CanvasOf(TGPtr<TGDB> db)
{
    const TGPtr<TGDBDocument> document = TGDB::FindDrawingDocument(db);
    return document ? dynamic_cast<TGDrawingCanvas*>(document->DrawingCanvas().Get()) : nullptr;
}

/// Holding Shift hides a busy drawing behind the text.
Platform::Color BackgroundFor(const TGTextEditor::Text& text)
{
    return text.backColor.IsNull() && BMU::KeyIsDown(BMU::kShiftKey) ? Platform::Colors::White
                                                                     : text.backColor;
}

bool IsInMenuOrDialog()
{
    return QApplication::activePopupWidget() || QApplication::activeModalWidget();
}

/// Whether clicking this widget lets the edit continue.
bool ServesEdit(const QWidget* widget)
{
    if (const auto* const button = dynamic_cast<const TGAttributeButton*>(widget))
        return button->attributeType() == kPenColorAttr;
    for (; widget; widget = widget->parentWidget()) {
        if (qobject_cast<const TGDrawingCanvas*>(widget) || qobject_cast<const QMenuBar*>(widget) ||
            qobject_cast<const QToolBar*>(widget) || qobject_cast<const QScrollBar*>(widget) ||
            dynamic_cast<const TGTextInspectorController*>(widget))
            return true;
    }
    return false;
}

/// Starts editing the text at the point, if there is one, so that a plan's labels can be renamed with one
/// click each.
void EditTextUnder(TGPtr<TGDB> db, const TGPoint& point)
{
    if (!db)
        return;
    const StPickAtPoint atPoint;
    if (TGObjectSpec text, group; !TextPicked(db, point, text, group)) {
        if (CurrentTool()->ToolID() == advancedTextToolID)
            SayUntilNextPress(u"Click again to start the next text"_qs);
        return;
    }
    db->InvalSelection();
    db->UnselectAll();
    EditTextAt(db, point);
}

/// Continues the edit of a text whose characters were all deleted. The last step has removed it from the
/// drawing. Restores it for editing, and removes it again if it stays empty.
void GoOnWithEmptied(TGPtr<TGDB> db, const TGRect& bounds, const EditedText& text)
{
    db->UndoManager()->Undo();
    GoOnWithText(db, bounds);
    if (db && text.Text().IsEmpty())
        db->UndoManager()->Redo();
}

void PostChange()
{
    Platform::NotificationCenter::Default().Post(EditTextWindow::kChangedNotification);
}

} // namespace

EditTextWindow::EditTextWindow() = default;
EditTextWindow::~EditTextWindow() = default;

EditTextWindow* EditTextWindow::runningController()
{
    return gRunning;
}

void EditTextWindow::completeTextEditing(std::function<void()> afterwards)
{
    if (!gRunning)
        return;
    if (afterwards)
        gRunning->mAfterwards = std::move(afterwards);
    gRunning->end(Outcome::keep);
}

void EditTextWindow::interruptTextEditing(const std::function<void()>& meanwhile)
{
    if (!gRunning)
        return;
    completeTextEditing([=, db = gRunning->mDB, text = gRunning->mText, before = gRunning->mBefore,
                         bounds = gRunning->boundsInDrawing(),
                         place = gRunning->mDB->UndoManager()->Place()] {
        const bool wasInDrawing = !before.rtf.isEmpty();
        const bool isEmptied =
            db && wasInDrawing && text->Text().IsEmpty() && db->UndoManager()->Place() != place;
        meanwhile();
        if (const TGDrawingCanvas* const canvas = CanvasOf(db); !canvas || !canvas->isVisible())
            return;
        gInterrupted = text;
        if (isEmptied)
            GoOnWithEmptied(db, before.bounds, *text);
        else if (text->Text().IsEmpty())
            WriteText(db, bounds, before.isCaption);
        else
            GoOnWithText(db, bounds);
        gInterrupted.reset(); // still set if the text is gone from the drawing
    });
}

void EditTextWindow::cancelTextEditing()
{
    if (gRunning)
        gRunning->end(Outcome::takeBack);
}

bool EditTextWindow::takesTextBack()
{
    return gTakesTextBack;
}

/// The bounds in the drawing after the text is kept. A rotated text is edited without its rotation.
TGRect EditTextWindow::boundsInDrawing() const
{
    return mText->IsChanged() ? CalcFlowedRotationBounds(mBefore.rotation, mBefore.bounds, mText->Bounds())
                              : mBefore.bounds;
}

/// Only the first call counts: deleting a view also takes its keyboard focus, which would end the edit again.
void EditTextWindow::end(Outcome outcome)
{
    if (mOutcome != Outcome::open)
        return;
    mOutcome = outcome;
    mLoop.quit();
}

void EditTextWindow::takeBackOnceStored()
{
    mAfterwards = [db = mDB, place = mDB->UndoManager()->Place(), isNew = mBefore.rtf.isEmpty()] {
        if (!db || db->UndoManager()->Place() == place)
            return;
        db->UndoManager()->Undo();
        SayUntilNextPress(isNew ? u"The text was discarded. To restore it, choose Redo"_qs
                                : u"The changes were discarded. To restore them, choose Redo"_qs);
    };
}

bool EditTextWindow::RunEditor(TGPtr<TGDB> db, const Text& text)
{
    const QPointer<TGDrawingCanvas> canvas = CanvasOf(db);
    if (!canvas || gRunning)
        return false;
    mDB = db;
    mBefore = text;
    const bool isNew = text.rtf.isEmpty();
    const bool wasEmptied = !isNew && gInterrupted && gInterrupted->Text().IsEmpty();
    if (gInterrupted) {
        mText = std::exchange(gInterrupted, nullptr);
        mText->WasStored(text.bounds);
    } else {
        mText = std::make_shared<EditedText>(text.rtf, text.bounds, text.isCaption,
                                             GetToolTextAttributes(db, CurrentTool()).GetAttributes());
        mText->Select(text.selection.start, text.selection.End());
    }
    connect(mText.get(), &EditedText::changed, this, PostChange);

    canvas->snapView().setCrosshairVisible(false);
    mTextView = new TGEditTextView(*canvas, *mText, BackgroundFor(text));
    mTextView->show();
    canvas->setFocusProxy(mTextView); // returning the focus to the canvas gives it to the text
    canvas->setFocus();
    emit mText->showsSelection(); // a command may start an edit outside the visible part

    EditorCommands commands(*mText, db);
    TGCommandTarget::SetTextEditor(&commands);
    gRunning = this;
    PostChange();
    SayInStrip(kHowToEnd);
    {
        const auto observers = observeEnds();
        qApp->installEventFilter(this);
        mLoop.exec();
        qApp->removeEventFilter(this);
    }
    end(Outcome::keep); // if the program itself has left the event loop
    gRunning = nullptr;
    SayUntilNextPress(kHowToEnd, false);

    if (canvas)
        canvas->setFocusProxy(nullptr);
    if (mTextView && canvas->window()->focusWidget() == mTextView)
        canvas->setFocus();
    delete mTextView;
    PostChange();
    if (wasEmptied && mOutcome != Outcome::keep) // the drawing has the empty text
        mText->Text() = {};
    const bool staysEmpty = (isNew || wasEmptied) && mText->Text().IsEmpty();
    const bool isStored = db && mOutcome != Outcome::drop && mText->IsChanged() && !staysEmpty;
    gTakesTextBack = isStored && mOutcome == Outcome::takeBack;
    if (gTakesTextBack)
        takeBackOnceStored();
    if (mAfterwards)
        QTimer::singleShot(0, qApp, mAfterwards);
    return isStored;
}

std::vector<Platform::NotificationObserver> EditTextWindow::observeEnds()
{
    connect(mTextView, &TGEditTextView::commitEditing, this, [this] { end(Outcome::keep); });
    connect(mTextView, &TGEditTextView::clickedBeside, this, [db = mDB](const TGPoint& point) {
        completeTextEditing([db, point] { EditTextUnder(db, point); });
    });
    connect(mTextView, &TGEditTextView::discardEditing, this, cancelTextEditing);
    connect(mTextView, &QObject::destroyed, this, [this] { end(Outcome::drop); });
    connect(qApp, &QApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state != Qt::ApplicationActive && !IsInMenuOrDialog())
            end(Outcome::keep);
    });

    std::vector<Platform::NotificationObserver> observers;
    auto& center = Platform::NotificationCenter::Default();
    const auto keep = [this](const Platform::Notification&) { end(Outcome::keep); };
    observers.push_back(center.Observe(kToolDidChangeNotification, keep));
    observers.push_back(center.Observe(Platform::MainWindow::kDidResignMainNotification, keep));
    observers.push_back(center.Observe(QStringLiteral("TGDBWillDeleteNotification"), mDB->DBValue(),
                                       [this](const Platform::Notification&) { end(Outcome::drop); }));
    return observers;
}

/// Many controls never take the keyboard focus. This ends the edit when one is pressed, before the control
/// acts. Any press ends what an input method is composing.
bool EditTextWindow::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != QEvent::MouseButtonPress || !watched->isWidgetType())
        return false;
    if (mTextView)
        mTextView->finishComposing();
    if (!IsInMenuOrDialog() && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton) {
        // Ignored presses are passed on to the parent widgets. Only the widget where the press began matters.
        const auto* const widget = static_cast<QWidget*>(watched);
        const QWidget* const child = widget->childAt(static_cast<QMouseEvent*>(event)->position().toPoint());
        if (!ServesEdit(child ? child : widget))
            end(Outcome::keep);
    }
    return false;
}

QByteArray EditTextWindow::RTFData() const
{
    return Platform::WriteRtf(mText->Text());
}

QSizeF EditTextWindow::FinalTextSize() const
{
    return {mText->Bounds().Width(), mText->Bounds().Height()};
}
