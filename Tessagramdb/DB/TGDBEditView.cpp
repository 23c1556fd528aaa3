/*
 * Keeps track of which handler supplies the values of the edit bar and which widgets show them.
 * The fields come either from the drawing's own window or, if no embedded bar is used, from
 * functions shared by the application. Widgets are held by guarded pointers, because their windows
 * may delete them at any time. Setting a title goes through the same lookup and then tells
 * observers.
 */
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Edit/EditHandler.h"

#include <QLabel>

// The edit bar for numbers: the handler whose values it shows, and the fields in this drawing's window.

std::shared_ptr<::EditHandler> TGDB::EditHandler() const
{
    return ValidScribble() ? mImpl->editHandler : nullptr;
}

std::shared_ptr<::EditHandler> TGDB::TGEditHandler() const
{
    return ValidScribble() ? mImpl->defaultEditHandler : nullptr;
}

void TGDB::SetEditHandler(std::shared_ptr<::EditHandler> handler)
{
    if (!ValidScribble() || handler == mImpl->editHandler)
        return;
    // The outgoing, the default and the incoming handler are all reset, so none carries old values
    // into its next use. The list holds copies of the shared pointers, which keep the handlers
    // alive during the loop. A handler that appears twice is reset twice.
    for (const auto& reset : {mImpl->editHandler, mImpl->defaultEditHandler, handler})
        if (reset)
            reset->Reset();
    // A null handler is only traced. It is stored all the same, and EditHandler() returns null
    // until another one is set or the default is restored.
    if (!handler)
        TGTrace("null handler");
    mImpl->editHandler = std::move(handler);
}

void TGDB::RestoreDefaultEditHandler()
{
    // Unlike SetEditHandler(), this resets no handler.
    if (ValidScribble())
        mImpl->editHandler = mImpl->defaultEditHandler;
}

// Fields

namespace {

// Leaves out widgets that were deleted since they were set. The result can be shorter than the
// list that was stored, so positions in it may shift.
std::vector<QWidget*> Living(const std::vector<QPointer<QWidget>>& widgets)
{
    std::vector<QWidget*> living;
    for (const QPointer<QWidget>& widget : widgets)
        if (widget)
            living.push_back(widget);
    return living;
}

} // namespace

QLabel* TGDB::EditTitleField() const
{
    if (!UseEmbeddedEditView())
        return ::EditTitleField();
    // The field is stored as a plain QWidget, hence the cast. It gives null if the label has been
    // deleted.
    return ValidScribble() ? qobject_cast<QLabel*>(mImpl->editTitleField) : nullptr;
}

void TGDB::SetEditTitleField(QLabel* field)
{
    if (ValidScribble())
        mImpl->editTitleField = field;
}

std::vector<QWidget*> TGDB::EditViewLabels() const
{
    if (!UseEmbeddedEditView())
        return ::EditViewLabels();
    return ValidScribble() ? Living(mImpl->editViewLabels) : std::vector<QWidget*>();
}

void TGDB::SetEditViewLabels(const std::vector<QWidget*>& labels)
{
    if (ValidScribble())
        mImpl->editViewLabels.assign(labels.begin(), labels.end());
}

std::vector<QWidget*> TGDB::EditViewEditFields() const
{
    if (!UseEmbeddedEditView())
        return ::EditViewEditFields();
    return ValidScribble() ? Living(mImpl->editViewEditFields) : std::vector<QWidget*>();
}

void TGDB::SetEditViewEditFields(const std::vector<QWidget*>& fields)
{
    if (ValidScribble())
        mImpl->editViewEditFields.assign(fields.begin(), fields.end());
}

void TGDB::SetEditTitle(const QString& title)
{
    // The last edit field serves to find the window of the bar. Without fields there is no window
    // title to set, but the label and the notification are still handled.
    const std::vector<QWidget*> fields = EditViewEditFields();
    QWidget* bar = fields.empty() ? nullptr : fields.back()->window();
    if (bar && bar != Window())
        bar->setWindowTitle(title); // the edit bar has its own window
    if (QLabel* field = EditTitleField())
        field->setText(title);
    PostEditTitleChangeNotification(title);
}

void TGDB::PostEditTitleChangeNotification(const QString& title)
{
    // Posted directly and not as a state change, so it also goes out while a state change is being
    // announced.
    if (ValidScribble())
        Platform::NotificationCenter::Default().Post(
            QStringLiteral("TGDBDocumentSetEditTitleNotification"), DBValue(),
            {{QStringLiteral("EditTitle"), title},
             {QStringLiteral("TGDB"), QVariant::fromValue(TGPtr<TGDB>(this))}});
}
