/*
 * Runs the edit bar, whose labelled fields show and change the values of a selected object or of a
 * drawing tool's entry. The drawing's EditHandler decides which of the two it is, and most steps
 * branch on its kind. Typing locks a value in controlTextDidChange; leaving the field recalculates
 * it in controlTextDidEndEditing and, for an object, writes it through applyToObject. In the other
 * direction, notifications lead through showValuesSoon to showValuesAgain. mEditInitiated keeps
 * that refresh from replacing an object's values during an edit, until endEdit clears it.
 */
#include "Tessagram/Inspectors/TGEditViewController.h"

#include "Platform/Input/Event.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScopedValueRollback>
#include <QStyle>

#include <algorithm>

namespace {

// Fields below this index take typed values. Those from it on only inform, and observeField is not
// called for them.
constexpr unsigned long kValueFields = EditHandler::kLayerField;

std::shared_ptr<TGToolDelegateEditHandler> OfTool(const std::shared_ptr<EditHandler>& handler)
{
    return std::dynamic_pointer_cast<TGToolDelegateEditHandler>(handler);
}

// Callers treat each handler for which this returns null as a tool's entry, even if OfTool returns
// null too. So they check the result of OfTool separately.
std::shared_ptr<TGEditHandler> OfObject(const std::shared_ptr<EditHandler>& handler)
{
    return std::dynamic_pointer_cast<TGEditHandler>(handler);
}

/// The control keeps its position and width, whatever its text is, and even while it is hidden.
void KeepRoomFor(QWidget* control, int width, QSizePolicy::Policy growth)
{
    QSizePolicy policy(growth, QSizePolicy::Fixed);
    policy.setRetainSizeWhenHidden(true);
    control->setSizePolicy(policy);
    control->setMinimumWidth(width);
}

/// Uses narrower letters if the text doesn't fit: if the last letter were missing, millimeters would look
/// like meters.
class FittingField : public TGUnitTextField
{
public:
    // textChanged also reports text set by the program, which textEdited would not.
    FittingField() { connect(this, &QLineEdit::textChanged, this, &FittingField::FitText); }

protected:
    void resizeEvent(QResizeEvent* event) override
    {
        TGUnitTextField::resizeEvent(event);
        FitText();
    }
    /// For a tool's entry, Tab goes through the other values and comes back here, before the tool takes the
    /// point.
    bool focusNextPrevChild(bool next) override
    {
        // The cast relies on buildFields, whose grid makes the controller the parent of each
        // field.
        const TGPtr<TGDB> db = static_cast<const TGEditViewController*>(parentWidget())->db();
        const bool comesBack = db && !OfObject(db->EditHandler());
        // The version of QLineEdit is that of QWidget, which asks the parent. So the call ends in
        // TGEditViewController::focusNextPrevChild and bypasses TGUnitTextField.
        return comesBack ? QLineEdit::focusNextPrevChild(next) : TGUnitTextField::focusNextPrevChild(next);
    }

private:
    void FitText()
    {
        constexpr int kNarrowest = 70, kStep = 10; // percent
        constexpr int kAroundText = 8;
        QFont fitting = font();
        // Starts from full width each time, so the letters widen again when the text gets shorter.
        // The steps are 100, 90, 80 and 70 percent; at 70 the loop ends even if the text still
        // doesn't fit.
        fitting.setStretch(QFont::Unstretched);
        while (fitting.stretch() > kNarrowest &&
               QFontMetrics(fitting).horizontalAdvance(text()) > width() - kAroundText)
            fitting.setStretch(fitting.stretch() - kStep);
        if (fitting.stretch() != font().stretch())
            setFont(fitting);
    }
};

/// The same for a label.
class FittingLabel : public QLabel
{
protected:
    void paintEvent(QPaintEvent* event) override
    {
        const int wanted = fontMetrics().horizontalAdvance(text());
        if (wanted <= width())
            return QLabel::paintEvent(event);
        QPainter painter(this);
        // A text that wants 120 pixels in a label of 90 is drawn into a rectangle of 120 at scale
        // 0.75, which fills the label exactly. Unlike the field, the label has no narrowest limit.
        painter.scale(double(width()) / wanted, 1);
        style()->drawItemText(&painter, {0, 0, wanted, height()}, int(alignment()), palette(), isEnabled(),
                              text(), foregroundRole());
    }
};

bool IsClick(const QEvent& event)
{
    // Qt sends a double click in place of the second press, so both types count. The type is
    // tested first, because the cast is valid only for mouse events.
    return (event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick) &&
           static_cast<const QMouseEvent&>(event).button() == Qt::LeftButton;
}

/// The label of a field depends on the kind of object.
QString TipFor(const QString& label)
{
    constexpr const char* kEdges[] = {"Left:", "Top:", "Right:", "Bottom:"};
    // Compares translated texts, so the tip follows what the label shows at the moment and not the
    // index of the field.
    const bool isEdge =
        std::ranges::any_of(kEdges, [&](const char* edge) { return label == EditBarText(edge); });
    return isEdge ? EditBarText("Moves only this edge. To move the object, use the Move pane") : QString();
}

const Inspector<TGEditViewController> kEditBar(TGAssignedUUID::editViewID);

} // namespace

TGEditViewController::TGEditViewController(TGPtr<TGDB> db) : mEditTitle(new QLabel(EditBarText(u"Edit"_qs)))
{
    setObjectName(u"TGEditViewController"_qs);
    buildFields();
    setDb(db);
}

// Controls

/// Related values are side by side. Below them, layer, area and perimeter have a row each, since they can be
/// long.
void TGEditViewController::buildFields()
{
    QFont bold = font();
    bold.setBold(true);
    const int labelWidth = QFontMetrics(bold).horizontalAdvance(EditBarText(u"Arc angle:"_qs));
    const int fieldWidth = fontMetrics().horizontalAdvance(u"00000.00 mm"_qs);

    auto* const grid = new QGridLayout(this);
    grid->setSpacing(fontMetrics().height() / 4);
    grid->setColumnStretch(1, 1);
    grid->setColumnStretch(3, 1);
    mEditTitle->setObjectName(u"editTitle"_qs);
    mEditTitle->setFont(bold);
    mEditTitle->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    grid->addWidget(mEditTitle, 0, 0, 1, 4);

    for (unsigned long index = 0; index < EditHandler::kFieldCount; ++index) {
        auto* const label = new FittingLabel;
        auto* const field = new FittingField;
        label->setObjectName(u"label%1"_qs.arg(index));
        label->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        label->setBuddy(field);
        field->setObjectName(u"field%1"_qs.arg(index));
        KeepRoomFor(label, labelWidth, QSizePolicy::Fixed);
        label->setFixedWidth(labelWidth);
        KeepRoomFor(field, fieldWidth, QSizePolicy::Ignored);

        const bool isValue = index < kValueFields;
        // Values fill the grid in pairs, and the other fields get every second place, which is a
        // row each. If kValueFields were 8, index 3 would be in row 2, column 2, while indexes 8
        // and 9 would get places 8 and 10, so rows 5 and 6, column 0. kValueFields must be even,
        // or these rows would start in column 2.
        const int place = int(isValue ? index : 2 * index - kValueFields);
        const int row = 1 + place / 2, column = place % 2 * 2;
        grid->addWidget(label, row, column);
        grid->addWidget(field, row, column + 1, 1, isValue ? 1 : 3);
        // The hidden flags of the labels are more than looks: editWindowHasEditableFields and
        // paintEvent read from them whether there are values.
        label->hide();
        field->hide();
        label->installEventFilter(this);
        mLabels.push_back(label);
        mEditFields.push_back(field);
        isValue ? observeField(field) : MakeInformative(*field);
    }
    // The empty row after the last takes the spare height, so the fields stay together at the top.
    grid->setRowStretch(grid->rowCount(), 1);
}

void TGEditViewController::observeField(TGUnitTextField* field)
{
    auto& center = Platform::NotificationCenter::Default();
    mFieldObservers.push_back(
        center.Observe(VTFBecomeFirstResponderNotification, field, [this, field](const auto&) {
            // Set as soon as a field gets the focus, not at the first letter, so that an object's
            // values don't change under the user's cursor.
            mEditInitiated = true;
            if (const QString tip = tipOf(*field); !tip.isEmpty())
                SayInStrip(tip); // Tab shows no tool tip
        }));
    mFieldObservers.push_back(
        center.Observe(VTFResignFirstResponderNotification, field, [this, field](const auto&) {
            SayUntilNextPress(tipOf(*field), false);
            // Must come before endEdit, which forgets the undo step and shows the object's values
            // again, over the typed text.
            controlTextDidEndEditing(field);
            // Going to another field of the bar continues the edit. Without any focus widget,
            // isAncestorOf gets null and returns false, so the edit ends.
            if (!isAncestorOf(QApplication::focusWidget()))
                endEdit();
        }));
    mFieldObservers.push_back(
        center.Observe(kTextWasRefusedNotification, field, [this, field](const auto& heard) {
            keepRefused(field, heard.info.value(u"text"_qs).toString());
        }));
    // textEdited stays silent on setText, so values that the program writes into a field don't
    // lock it.
    connect(field, &QLineEdit::textEdited, this, [this, field] { controlTextDidChange(field); });
    field->installEventFilter(this);
}

TGUnitTextField* TGEditViewController::field(unsigned long index) const
{
    // An index of -1 from editFieldNumber becomes a huge unsigned number here and gives null,
    // which escape() relies on.
    return index < mEditFields.size() ? static_cast<TGUnitTextField*>(mEditFields[index]) : nullptr;
}

long TGEditViewController::editFieldNumber(const void* field) const
{
    const auto found = std::ranges::find(mEditFields, field);
    return found != mEditFields.end() ? found - mEditFields.begin() : -1;
}

bool TGEditViewController::editWindowHasEditableFields() const
{
    // Needs at least seven labels. isHidden tests the label's own flag, so the answer doesn't
    // depend on whether the bar itself is on the screen.
    return !std::all_of(mLabels.begin(), mLabels.begin() + 7, std::mem_fn(&QWidget::isHidden));
}

// The drawing

TGEditViewController* TGEditViewController::current()
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const std::vector<QWidget*> fields = db ? db->EditViewEditFields() : EditViewEditFields();
    // The registered fields lead to their bar, because it is their parent. The result is null if
    // the parent is another kind of widget.
    return fields.empty() ? nullptr : qobject_cast<TGEditViewController*>(fields.front()->parent());
}

std::shared_ptr<EditHandler> TGEditViewController::handler() const
{
    return mDB ? mDB->EditHandler() : nullptr;
}

void TGEditViewController::setDb(TGPtr<TGDB> db)
{
    // A value that is being typed belongs to the previous drawing.
    if (QWidget* const typedIn = focusWidget(); typedIn && mDB && mDB != db)
        typedIn->clearFocus();
    // Assigned only after clearFocus, so that a value whose editing ends there still finds the
    // previous drawing.
    mDB = db;
    // Comes before the null test, so a bar without a drawing no longer hears of the previous one.
    mDrawingObservers.clear();
    if (!db)
        return;
    auto& center = Platform::NotificationCenter::Default();
    const auto showSoon = [this](const Platform::Notification&) { showValuesSoon(); };
    for (const QString& name : {u"TGDBUnitsChangedNotification"_qs, u"TGDBLayerStateChangedNotification"_qs,
                                u"TGDBSelectionInfoInvalidNotification"_qs})
        mDrawingObservers.push_back(center.Observe(name, db->DBValue(), showSoon));
    // This notification isn't observed for one drawing, so its info has to tell whether it
    // concerns this one.
    mDrawingObservers.push_back(
        center.Observe(u"TGDBActiveDrawingWindowDidChangeNotification"_qs, [this](const auto& heard) {
            if (heard.info.value(u"TGDB"_qs).template value<TGPtr<TGDB>>() == mDB)
                showValuesSoon();
        }));
    // After Undo, the next step gets the same number, but is not part of this edit.
    mDrawingObservers.push_back(center.Observe(kHistoryDidMoveNotification, db->DBValue(),
                                               [this](const auto&) { mOwnStep.reset(); }));
    // Preferences concern each drawing, so these are observed without a sender.
    for (const QLatin1String name : {TGUserDefaults::_ExtraAccuracy_ChangeNotification,
                                     TGUserDefaults::_ColorizeUnits_ChangeNotification,
                                     TGUserDefaults::_ShowThousandsSeperators_ChangeNotification})
        mDrawingObservers.push_back(center.Observe(name, showSoon));
    mDrawingObservers.push_back(
        center.Observe(kToolDidChangeNotification, [this](const auto&) { update(); }));
    showValuesSoon();
}

void TGEditViewController::setFloating(bool floating)
{
    TGObjectInspectorView::setFloating(floating);
    // The old bar and title are looked up first, because the setters below change what current()
    // finds.
    const TGEditViewController* const before = current();
    const QLabel* const title = mDB ? mDB->EditTitleField() : nullptr;
    SetUseEmbeddedEditView(!floating);
    SetEditTitleField(floating ? mEditTitle : nullptr);
    SetEditViewLabels(floating ? mLabels : std::vector<QWidget*>());
    SetEditViewEditFields(floating ? mEditFields : std::vector<QWidget*>());
    // title is non-null only if there is a drawing, so mDB can be used inside.
    if (TGEditViewController* const now = current(); now && before && title) {
        mDB->SetEditTitle(title->text());
        now->takeOverFrom(*before);
    }
}

// Registers the bar's widgets with the drawing, so current() finds them there. Needs a drawing.
// The given label serves as the title, so the bar's own is hidden.
void TGEditViewController::didDock(QLabel& title)
{
    mEditTitle->hide();
    mDB->SetEditTitleField(&title);
    mDB->SetEditViewLabels(mLabels);
    mDB->SetEditViewEditFields(mEditFields);
}

/// A tool's handler sets the labels only once, when its entry begins.
void TGEditViewController::takeOverFrom(const TGEditViewController& other)
{
    // Both bars got their fields from buildFields, so equal indexes mean the same value.
    for (size_t index = 0; index < mLabels.size(); ++index) {
        const auto* const label = static_cast<QLabel*>(other.mLabels[index]);
        static_cast<QLabel*>(mLabels[index])->setText(label->text());
        mLabels[index]->setFont(label->font());
        mLabels[index]->setHidden(label->isHidden());
        field(index)->setText(other.field(index)->text());
        field(index)->setHidden(other.field(index)->isHidden());
    }
    showValuesAgain();
}

/// Notifications come in bursts, and some come before the change. A timer would fire after the next repaint.
void TGEditViewController::showValuesSoon()
{
    const auto show = [this] {
        // Cleared before the values are shown, so a notification that arrives meanwhile queues
        // another round.
        mShowsSoon = false;
        showValuesAgain();
    };
    // Of ten notifications in a burst, only the first finds the flag false and queues a call. It
    // runs once control is back in the event loop, and is dropped if the bar is deleted first.
    if (!std::exchange(mShowsSoon, true))
        QMetaObject::invokeMethod(this, show, Qt::QueuedConnection);
}

/// Commands change the selected object without telling the handler, which must not keep the old values.
void TGEditViewController::showValuesAgain()
{
    update(); // the hint depends on the selection
    const std::shared_ptr<EditHandler> current = handler();
    // Nothing is shown while applyToObject writes a value, since its own change also causes
    // notifications. If the bar isn't embedded, it shows only the active drawing.
    if (!current || mIsApplying || (!UseEmbeddedEditView() && mDB != ActiveDrawingWindow()))
        return;
    // A tool's entry keeps its values in the handler, so they only need the current scale and a
    // new display.
    if (!OfObject(current)) {
        current->SetScale(mDB->EffectiveScale());
        current->Flush();
    } else if (const TGDrawingToolBase* const entry = TGDrawingToolBase::toolInSession();
               !mEditInitiated && (!entry || entry->toolID() == selectionToolID)) {
        ShowSelectionInEditBar(mDB);
    }
}

void TGEditViewController::clearEditValues()
{
    if (mDB)
        SetEditObj(mDB, {}, nullptr);
}

void TGEditViewController::initializeWithEditHandler(EditHandler& handler)
{
    handler.SetLabels();
}

// Typing

bool TGEditViewController::activateEdit()
{
    // Returns false, with the focus unchanged, if there is no handler, no field at the preferred
    // index, no editable value or no visible bar.
    const std::shared_ptr<EditHandler> current = handler();
    TGUnitTextField* const preferred = current ? field(current->PreferredField()) : nullptr;
    if (!preferred || !editWindowHasEditableFields() || !isVisible())
        return false;
    activateWindow();
    TGUnitTextField* const first = preferred->isHidden() ? field(0) : preferred;
    first->setFocus(Qt::TabFocusReason);
    first->selectAll(); // a floating bar gets the focus later, and not by Tab
    return true;
}

void TGEditViewController::controlTextDidChange(TGUnitTextField* field)
{
    // New typing replaces the refused text, which must not come back later.
    if (mRefused.field == field)
        mRefused = {};
    const std::shared_ptr<EditHandler> current = handler();
    if (!current)
        return;
    // Remembers whom the text is meant for. If another handler has taken over when the field ends,
    // controlTextDidEndEditing drops the text instead of giving it to the wrong one.
    mTypedFor = current;
    if (!OfObject(current) && field->text().isEmpty() && field->unitType() != kTextUnit) {
        field->setInitialStringValue({}); // clearing a value unlocks it, so it follows the pointer
        return setLock(editFieldNumber(field), false);
    }
    current->SetLock(editFieldNumber(field));
    // If the user types the same digits that the pointer gave, they are exact, not the rounded value.
    if (!OfObject(current) && !field->isEdited())
        field->setInitialStringValue({});
    if (const auto tool = OfTool(current))
        tool->ControlTextDidChange(editFieldNumber(field));
}

void TGEditViewController::controlTextDidEndEditing(TGUnitTextField* field)
{
    // Emptied at once, so leaving the field again without new typing does nothing. lock() gives
    // null if the handler no longer exists.
    const std::shared_ptr<EditHandler> typedFor = std::exchange(mTypedFor, {}).lock();
    if (!typedFor || typedFor != handler())
        return;
    const auto tool = OfTool(typedFor);
    if (field->isEdited()) {
        const unsigned long index = editFieldNumber(field);
        if (tool)
            tool->ControlTextDidChange(index);
        typedFor->Recalc(index);
        if (const auto editor = OfObject(typedFor))
            applyToObject(*editor, index);
    }
    typedFor->Flush();
    if (tool)
        tool->cycleToolLoop(); // updates its feedback
}

void TGEditViewController::keepRefused(TGUnitTextField* field, const QString& text)
{
    const std::shared_ptr<EditHandler> current = handler();
    TGToolWindow* const window = TGToolWindow::Of(mDB);
    const bool stillHasValue = field->isReadable(); // letters alone don't replace it
    if (!current || OfObject(current) || !window || stillHasValue)
        return;
    // The handler is held weakly, so the refused text lapses together with the tool's entry.
    mRefused = {current, field, text};
    // Repeated calls don't add up: Qt moves a filter that is already installed to the front.
    window->toolCanvas().installEventFilter(this); // to get the next press before the canvas
}

/// Returns false if no text was refused, or if the other typed values define the point without it.
bool TGEditViewController::returnToRefusedText()
{
    // Emptied whatever the outcome, so a text whose entry has ended doesn't come back at a later
    // press.
    const RefusedText refused = std::exchange(mRefused, {});
    const std::shared_ptr<EditHandler> current = handler();
    if (!current || refused.handler.lock() != current || !refused.field->isVisible() ||
        (current->EditFull() && !current->Locked(editFieldNumber(refused.field))))
        return false;
    refused.field->setFocus(Qt::OtherFocusReason);
    refused.field->selectAll();
    refused.field->insert(refused.text); // makes it count as typed
    // insert() leaves the cursor behind the text. With all of it selected, the next letter
    // replaces it.
    refused.field->selectAll();
    // Relies on the numbering of the unit types: those from kXCoordinateUnit on are treated like
    // lengths.
    const qint32 type = refused.field->unitType();
    SayRefused(*refused.field, refused.text, type == kLengthUnit || type >= kXCoordinateUnit);
    return true;
}

/// If a press returns the keyboard focus to a refused text, keeps it from the canvas, with all events until
/// its release.
bool TGEditViewController::keepFromSheet(const QEvent& event)
{
    const bool isRelease = event.type() == QEvent::MouseButtonRelease;
    if (IsClick(event))
        mKeepsPress = returnToRefusedText();
    else if (event.type() != QEvent::MouseMove && !isRelease)
        return false;
    // A kept press sets the flag, the moves after it return true, and the release returns true
    // once more and clears it. Later moves then reach the canvas again.
    return isRelease ? std::exchange(mKeepsPress, false) : mKeepsPress;
}

void TGEditViewController::applyToObject(TGEditHandler& editor, unsigned long field)
{
    // Restores the flag on each way out, including the early returns. If it stayed set,
    // showValuesAgain would show nothing more.
    const QScopedValueRollback applying(mIsApplying, true);
    if (!editor.ChangesTarget())
        return editor.DropUnusableValue(field);
    if (editor.Target()->Locked() && !mDB->UnlockedOrModifyPermissionGranted())
        return editor.DropTypedValues();
    // Other commands may have made steps since the previous field.
    const TGUndoRecord& undo = mDB->UndoRec();
    // Successive fields of one edit share an undo step. If the first field leaves undo.current at
    // 41, mOwnStep becomes 41; while the current step and the target's CreateNum are both still
    // 41, the next field records nothing new.
    if (mOwnStep != undo.current || editor.Target()->CreateNum() != undo.current) {
        mDB->SetObjectUndo(editor.Target());
        // undo is a reference, so this reads the number after SetObjectUndo.
        mOwnStep = undo.current;
    }
    editor.EditToObject(editor.Target());
    mDB->NoteChange();
}

void TGEditViewController::setLock(unsigned long index, bool locked)
{
    const std::shared_ptr<EditHandler> current = handler();
    if (!current)
        return;
    current->SetLock(index, locked);
    if (const auto tool = OfTool(current)) {
        tool->KeepLock(index, locked);
        tool->Recalc(index);
        tool->cycleToolLoop();
    }
}

void TGEditViewController::paintEvent(QPaintEvent*)
{
    const bool hasValues = !std::ranges::all_of(mLabels, &QWidget::isHidden);
    // The hint needs three things: no label shown, the selection tool, and nothing selected. A
    // missing drawing counts as nothing selected.
    if (hasValues || !CurrentTool() || CurrentTool()->ToolID() != selectionToolID)
        return;
    if (TGObjectSpec selected; mDB && mDB->FirstSelectedObj(selected))
        return; // several objects without common values
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::PlaceholderText));
    painter.drawText(contentsRect(), Qt::AlignCenter | Qt::TextWordWrap,
                     EditBarText(u"Choose a tool, or select an object"_qs));
}

// Keys

/// The tip of a field or its label. Text has none, since most of its edge fields move it as a whole.
QString TGEditViewController::tipOf(const QWidget& control) const
{
    if (handler() && handler()->EditKind() == TGEditKind::text)
        return {};
    const auto place = std::ranges::find(mLabels, &control);
    // The control must be a label or a field of this bar, since the index is used without a check.
    const size_t index = place != mLabels.end() ? place - mLabels.begin() : editFieldNumber(&control);
    return TipFor(static_cast<QLabel*>(mLabels[index])->text());
}

/// The fields would use letters themselves. After a refused text, clicks must not reach the canvas.
bool TGEditViewController::eventFilter(QObject* watched, QEvent* event)
{
    // The canvas is the only watched widget outside the bar; labels and fields are inside.
    if (!isAncestorOf(static_cast<QWidget*>(watched)))
        return keepFromSheet(*event);
    if (event->type() == QEvent::ShowToParent || event->type() == QEvent::HideToParent)
        update(); // shows or hides the hint
    if (event->type() == QEvent::ToolTip)
        static_cast<QWidget*>(watched)->setToolTip(tipOf(static_cast<QWidget&>(*watched)));
    const auto* const key = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event) : nullptr;
    const QString letter = key ? Platform::EventFrom(*key).plainText : QString();
    // For other events the letter is empty, so the first half is true and key, which is null then,
    // isn't used. Shift is allowed; other modifiers leave the key to the field.
    if ((letter != u"l" && letter != u"u") || key->modifiers() & ~Qt::ShiftModifier)
        return false;
    if (static_cast<TGUnitTextField*>(watched)->unitType() == kTextUnit)
        return false;
    // L locks the value and U unlocks it. Returning true keeps the letter out of the field.
    setLock(editFieldNumber(watched), letter == u"l");
    return true;
}

void TGEditViewController::keyPressEvent(QKeyEvent* event)
{
    // Return and Enter accept the edit, and Escape cancels it. Ignored keys go on to the parent.
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter || event->key() == Qt::Key_Escape)
        finalizeEdit(event->key() != Qt::Key_Escape);
    else
        event->ignore();
}

/// Tab cycles through the editable values.
bool TGEditViewController::focusNextPrevChild(bool next)
{
    const long from = editFieldNumber(focusWidget());
    for (unsigned long step = 1; from >= 0 && step <= kValueFields; ++step) {
        // Going back adds kValueFields - step, so the sum can't become negative: with 8 values,
        // one step back from 0 gives 7. The last step leads to the starting field itself.
        if (QWidget* const to = mEditFields[(from + (next ? step : kValueFields - step)) % kValueFields];
            to->isVisible() && !static_cast<TGUnitTextField*>(to)->isReadOnly()) {
            to->setFocus(next ? Qt::TabFocusReason : Qt::BacktabFocusReason);
            static_cast<TGUnitTextField*>(to)->selectAll(); // the only field keeps the focus
            return true;
        }
    }
    // Reached if the focus is in none of the fields, or none can be edited. Returning true keeps
    // Qt from moving the focus itself.
    returnControlToCanvas();
    return true;
}

// The end of an edit

void TGEditViewController::finalizeEdit(bool accept)
{
    // enter() returns false when it has put a refused text back into its field, so the edit stays
    // open.
    if (mEditInitiated && accept && !enter())
        return;
    if (mEditInitiated && !accept)
        escape();
    endEdit();
    returnControlToCanvas();
}

bool TGEditViewController::enter()
{
    // Ends the typing first, so the value is recalculated, and for an object also applied, before
    // Enter() below.
    if (QWidget* const typedIn = focusWidget())
        typedIn->clearFocus();
    if (returnToRefusedText())
        return false;
    const std::shared_ptr<EditHandler> current = handler();
    // An object has already received its value when the field lost the focus.
    if (current && !OfObject(current))
        current->Enter();
    if (const auto tool = OfTool(current))
        tool->cycleToolLoop();
    return true;
}

void TGEditViewController::escape()
{
    mRefused = {};
    if (TGUnitTextField* const typedIn = field(editFieldNumber(focusWidget()))) {
        // Restored before clearFocus, so the end of editing finds the initial text and not the
        // typed one.
        typedIn->setText(typedIn->initialStringValue());
        typedIn->clearFocus();
    }
    if (const std::shared_ptr<EditHandler> current = handler())
        current->Escape();
}

void TGEditViewController::endEdit()
{
    // Cleared before showValuesAgain, which would otherwise skip the values of an object.
    mEditInitiated = false;
    // The next edit gets an undo step of its own.
    mOwnStep.reset();
    showValuesAgain();
}

void TGEditViewController::returnControlToCanvas()
{
    ReturnKeyboardToCanvas();
}

bool EditWindowActive()
{
    const TGEditViewController* const bar = TGEditViewController::current();
    // True only during an edit in the current bar; a bar that is merely visible doesn't count.
    return bar && bar->editInitiated();
}

bool DoEditDraw()
{
    TGUnimplemented();
    return true;
}
