/*
 * Connects the edit bar of a drawing with the object or tool whose values it shows. A change of
 * selection goes through ShowInEditBar(), which resets the drawing's handler, sets the scale and
 * lets the handler fill in the values. Labels, fields and locks belong together by index, and a
 * locked field has a bold label. The controls are fetched from the drawing at each use, so without
 * a drawing there are simply none.
 */
#include "Tessagramdb/Edit/EditHandler.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/LocalizedText.h"

#include <QLabel>

#include <algorithm>
#include <numbers>

namespace {

template <typename Control>
std::vector<Control*> ControlsAmong(const std::vector<QWidget*>& widgets)
{
    // Widgets of another class, and null pointers, are left out, so an index counts only the
    // controls of the wanted class.
    std::vector<Control*> controls;
    controls.reserve(widgets.size());
    for (QWidget* widget : widgets)
        if (auto* control = qobject_cast<Control*>(widget))
            controls.push_back(control);
    return controls;
}

template <typename Control>
Control* ControlAt(const std::vector<Control*>& controls, unsigned long index)
{
    return index < controls.size() ? controls[index] : nullptr;
}

} // namespace

QString EditBarText(const QString& key)
{
    // An empty text hides a field in SetFieldLabel(), so it must stay empty and is not looked up.
    return key.isEmpty() ? key : LocalizedText(key, u"TGEditViewController"_qs);
}

// What is edited

void EditHandler::Reset()
{
    mTarget.Reset();
    mEditKind = {};
    mScale = 1;
    mToolHeld = false;
    mPreferredField = 0;
    ClearLocks();
    UpdateLocks();
}

void EditHandler::Reset(const TGObject&, std::shared_ptr<TGLayer> layer)
{
    // The plain Reset() clears both the flag and the locks. They are saved first, so that a held
    // tool keeps its locked fields.
    const bool held = mToolHeld;
    const auto locks = mLocks;
    Reset();
    if (held) {
        mToolHeld = true;
        mLocks = locks;
        UpdateLocks();
    }
    // The scale of the layer takes precedence over that of the drawing. With neither, it stays 1.
    if (layer || mDB)
        mScale = layer ? layer->EffectiveScale() : mDB->EffectiveScale();
}

void EditHandler::Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer)
{
    const TGObjectSpec target = object; // `object` may be mTarget, which Reset clears
    const TGObject copy = target.Valid() ? static_cast<TGObject&>(target) : TGObject();
    // This also clears mTarget, so the target and its copy are stored only afterwards.
    Reset(copy, layer);
    mTarget = target;
    mObject = copy;
    // With nothing to edit, empty labels hide all fields.
    if (!target.Valid())
        for (unsigned long field = 0, count = EditFields().size(); field < count; ++field)
            SetFieldLabel(field, {});
}

void EditHandler::CommenceEditing()
{
    if (mDB)
        mDB->InvalSelectionInfo();
}

void EditHandler::EditToObject(TGObjectSpec object)
{
    mTarget = object;
    mObject = object.Valid() ? static_cast<TGObject&>(object) : TGObject();
}

// Locks

void EditHandler::StoreLock(unsigned long field, bool locked)
{
    if (field < kLockCount)
        mLocks[field] = locked;
}

void EditHandler::SetLock(unsigned long field, bool locked)
{
    // The lock is stored first because SetLockSelf() may read it and release other fields. The
    // labels are updated last, to show the outcome.
    StoreLock(field, locked);
    SetLockSelf(field);
    UpdateLocks();
}

void EditHandler::UpdateLocks()
{
    unsigned long field = 0;
    for (QLabel* label : Labels()) {
        const bool locked = Locked(field++);
        // The font is set only if its weight really changes.
        if (QFont font = label->font(); font.bold() != locked) {
            font.setBold(locked);
            label->setFont(font);
        }
    }
}

// Controls

std::vector<QLabel*> EditHandler::Labels() const
{
    return mDB ? ControlsAmong<QLabel>(mDB->EditViewLabels()) : std::vector<QLabel*>();
}

std::vector<TGUnitTextField*> EditHandler::EditFields() const
{
    return mDB ? ControlsAmong<TGUnitTextField>(mDB->EditViewEditFields()) : std::vector<TGUnitTextField*>();
}

QLabel* EditHandler::Label(unsigned long field) const
{
    return ControlAt(Labels(), field);
}

TGUnitTextField* EditHandler::Field(unsigned long field) const
{
    return ControlAt(EditFields(), field);
}

TGUnitTextField* EditHandler::WritableField(unsigned long field) const
{
    TGUnitTextField* control = Field(field);
    // Returns nullptr while the user is typing in the field, so that an update does not overwrite
    // the entry. Callers must check for this.
    return control && control->hasFocus() && control->isEdited() ? nullptr : control;
}

QLabel* EditHandler::EditTitleField() const
{
    return mDB ? mDB->EditTitleField() : nullptr;
}

void EditHandler::SetEditTitle(const QString& title)
{
    if (mDB)
        mDB->SetEditTitle(title);
}

void EditHandler::SetLabels()
{
    SetEditTitle(u"SetTitleAndLabels override"_qs);
    for (QLabel* label : Labels())
        label->clear();
    for (TGUnitTextField* field : EditFields())
        field->clear();
}

void EditHandler::SetFieldLabel(unsigned long field, const QString& text)
{
    // Setting a label also removes the mark of a typed-over value and empties the field, even if
    // the text is the same. KeepFieldLabel() avoids this.
    if (QLabel* label = Label(field)) {
        label->setText(text);
        MarkTypedOver(*label, false);
        label->setHidden(text.isEmpty());
    }
    if (TGUnitTextField* control = Field(field)) {
        control->setInitialStringValue({}); // the field is cleared, but not edited
        control->setText({});
        control->setHidden(text.isEmpty());
    }
}

void EditHandler::MarkTypedOver(QLabel& label, bool isTypedOver)
{
    // A new palette sets no colors of its own, so without the red the label returns to the
    // inherited ones. The font starts from the label's own, which preserves the bold type of a
    // lock.
    QPalette colors;
    if (isTypedOver)
        colors.setColor(QPalette::WindowText, Qt::red);
    label.setPalette(colors);
    QFont font = label.font();
    font.setUnderline(isTypedOver);
    label.setFont(font);
}

void EditHandler::KeepFieldLabel(unsigned long field, const QString& text)
{
    // The same text leaves the field and its content alone. An empty text is passed on regardless,
    // since the field may still need to be hidden.
    if (const QLabel* label = Label(field); label && (text.isEmpty() || label->text() != text))
        SetFieldLabel(field, text);
}

bool EditHandler::SaysItsSide(const TGUnitTextField& field) const
{
    // If the entry began by typing, each value counts as stating its side.
    if (const TGToolWindow* const window = TGToolWindow::Of(mDB); window && window->entryBeganTyped())
        return true;
    const double shown = field.unitValue();
    if (shown < 0 || field.text().trimmed().startsWith(u'+'))
        return true;
    // Without a sign, a length or an offset leaves the side open.
    if (field.unitType() != kAngleUnit)
        return false;
    constexpr double kRounding = 1e-9;
    const EAUnits kind = field.units().AngleUnits();
    const auto namesQuarter = [](QChar c) { return QStringView(u"NSEWA").contains(c.toUpper()); };
    const bool isOfCompass =
        kind == kAzimuth || kind == kBearing || std::ranges::any_of(field.text(), namesQuarter);
    // An angle beyond a quarter turn already names its direction: 120° does, 45° does not. The
    // tolerance keeps 90° itself among the open ones.
    return isOfCompass || shown > std::numbers::pi / 2 + kRounding;
}

// The keyboard

unsigned long EditHandler::NumEditFields()
{
    return std::ranges::count_if(EditFields(), [](const auto* field) { return field->text().isEmpty(); });
}

void EditHandler::SelectField(unsigned long field)
{
    if (NumEditFields() < field)
        for (field = 0; field < kLockCount && !CanEditField(field);)
            ++field;
    if (TGUnitTextField* control = Field(field))
        control->setFocus(Qt::TabFocusReason);
}

void EditHandler::SelectPreferredField()
{
    // Index 0 counts as no preference here and leads on to the focused field.
    if (const unsigned long wanted = ClickedField() != kNoField ? ClickedField() : PreferredField())
        return SelectField(wanted);
    const std::vector<TGUnitTextField*> fields = EditFields();
    // A window remembers its focus widget even while it is inactive, so the field used last is
    // found again. If it is the third, the index is 2; if there is none, field 1 is chosen.
    const auto focused = std::ranges::find_if(
        fields, [](const QWidget* field) { return field == field->window()->focusWidget(); });
    SelectField(focused != fields.end() ? focused - fields.begin() : 1);
}

// Following the selection

namespace {

// The object is taken by value, since the reset clears the handler's own target, which a reference
// could name.
void ShowInEditBar(TGPtr<TGDB> db, const TGObjectSpec object, std::shared_ptr<TGLayer> layer)
{
    const std::shared_ptr<EditHandler> handler = db->EditHandler();
    if (!handler)
        return;
    // Otherwise the reset would carry the locks of a held tool over to the object.
    handler->SetToolHeld(false);
    if (!object.Valid())
        return handler->Reset(object, layer);

    if (unsigned long index; !layer && db->FindMatchingLayer(object.List(), index))
        layer = db->GetLayer(index);
    // The bounds are calculated before the handler reads the object. ValuesToDialog() comes last,
    // when the old state is cleared and the scale is set.
    object->CalculateBounds(db);
    handler->Reset(object, layer);
    handler->SetScale(layer ? layer->EffectiveScale() : db->EffectiveScale());
    handler->ValuesToDialog();
}

} // namespace

void SetEditObj(TGPtr<TGDB> db, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer)
{
    ShowInEditBar(db, object, std::move(layer));
    // Without an object, the attributes follow the current tool.
    if (object.Valid())
        SetCurrentAttributesForObject(db, object);
    else
        SetCurrentAttributesForTool(db, CurrentTool());
}

void ShowSelectionInEditBar(TGPtr<TGDB> db)
{
    // The bar is updated even while it is hidden, so the search stops at the second selected object.
    TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    TGObjectSpec first;
    // The layer is read before the second Next(), which moves the iterator on. With no selected
    // object it is null, and no second search takes place.
    const auto layer = selected.Next(first) ? selected.CurrentIterationLayer() : nullptr;
    if (layer && !selected.Next())
        ShowInEditBar(db, first, layer);
    else
        ShowInEditBar(db, {}, nullptr);
}

void FindAndSetEditObj(TGPtr<TGDB> db)
{
    // The functions called below use the drawing without checking it.
    if (!db) {
        TGTrace("db == nullptr");
        return;
    }
    ShowSelectionInEditBar(db);
    db->UpdateSelectionPresentation();
}
