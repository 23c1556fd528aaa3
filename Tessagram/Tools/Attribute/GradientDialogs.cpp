/*
 * Changes the library of saved gradients through two modal dialogs, one that names a copy of the
 * current gradient and one that deletes the selected entries. Neither function touches the library
 * unless its dialog is accepted. Both finish with SetCurrentGradient, so that the views that show
 * the library follow.
 */
#include "Tessagram/Tools/Attribute/GradientDialogs.h"

#include "BMUtilities/Alerts.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

#include <QDialogButtonBox>
#include <QListWidget>
#include <QPushButton>

namespace {

class TGGradientDeleteDialog : public BMDialogBase
{
public:
    TGGradientDeleteDialog() : BMDialogBase(u"TGGradientDeleteDialog"_qs, u"Delete Gradients"_qs)
    {
        QPushButton* const deleteButton = Buttons()->button(QDialogButtonBox::Ok);
        deleteButton->setObjectName("deleteButton");
        deleteButton->setText(Text("Delete"));
        mTable->setSelectionMode(QAbstractItemView::ExtendedSelection);
        for (const GradientRef& gradient : mLibrary)
            mTable->addItem(GradientTitle(gradient));
        // Runs again at each Refresh, which the connection below requests when the selection
        // changes, so Delete is enabled only while something is selected.
        custom("gradientTable", mTable, [this, deleteButton] {
            deleteButton->setEnabled(!selected().empty());
        }).Tip("Saved Gradients");
        connect(mTable, &QListWidget::itemSelectionChanged, this, [this] { Refresh(); });
    }
    // The table can outlive this class's part of the dialog. Without this, a selection change
    // signalled during destruction would call Refresh on a partly destroyed object.
    ~TGGradientDeleteDialog() override { mTable->disconnect(this); }

    Gradients selected() const
    {
        // The table was filled in the order of mLibrary, which is const, so a row is also an index
        // into it.
        Gradients gradients;
        for (const QListWidgetItem* item : mTable->selectedItems())
            gradients.push_back(mLibrary[mTable->row(item)]);
        return gradients;
    }

private:
    bool ValidateValues() override
    {
        constexpr short kInforms = 2;
        return TGStandardAlert2(kInforms, Text("ConfirmDeletion"), Text("CannotUndo"),
                                Text("DeleteGradients"), Text("Cancel"));
    }

    const Gradients mLibrary = GradientList();
    QListWidget* const mTable = new QListWidget;
};

} // namespace

void SaveCurrentGradientAs()
{
    // A copy, so cancelling leaves the current gradient and its name as they were.
    TGGradient gradient = *CurrentGradient();
    QString name = gradient.Name();
    BMDialogBase dialog(u"TGGradientNameDialog"_qs, u"Save Gradient"_qs);
    dialog.text({"nameField", "Name:"}, name).Width(24);
    if (dialog.runModal() != BMDialogBase::kAccepted)
        return;
    gradient.SetName(name);
    const GradientRef saved(gradient);
    AddGradient(saved);
    SetCurrentGradient(saved);
}

void DeleteSavedGradients()
{
    TGGradientDeleteDialog dialog;
    if (dialog.runModal() != BMDialogBase::kAccepted)
        return;
    for (const GradientRef& gradient : dialog.selected())
        DeleteGradient(gradient);
    SetCurrentGradient(CurrentGradient()); // also updates everything that shows the library
}
