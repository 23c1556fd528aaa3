/*
 * Lets the user save, apply, edit and delete named attribute styles, which are kept in the table
 * that GAttrStylesTable() returns. The menu is filled with four callbacks: saving and applying
 * have their drawing bound in advance, while editing and deleting take only an index. Whatever
 * changes the table works on a copy and hands the whole copy to ReplaceEntries() at the end, so a
 * cancelled dialog leaves the table as it was. An index from the menu is checked against the table
 * before it is used.
 */
#include "Tessagram/Inspectors/AttributeStyles.h"

#include "Tessagram/Dialogs/Managers/TableEntries.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Inspectors/AttributePane.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/StringTable.h"

namespace {

using Style = TGAttributeStyle;
using Styles = SharedResourceTable<Style>;

// Each row ties a check box to the getter and setter of one switch, so that RunEditor() can create
// the check boxes in a loop. They are added in the order of the rows.
constexpr struct
{
    const char* outlet;
    const char* label;
    bool (Style::*isOn)() const;
    void (Style::*set)(bool);
} kSwitches[] = {
    {"penColorOn", "Pen color", &Style::PenColorOn, &Style::SetPenColorOn},
    {"penPatternOn", "Pen pattern", &Style::PenPatternOn, &Style::SetPenPatternOn},
    {"penAlphaOn", "Pen opacity", &Style::PenAlphaOn, &Style::SetPenAlphaOn},
    {"lineWtOn", "Line weight", &Style::LineWtOn, &Style::SetLineWtOn},
    {"dashesOn", "Dash", &Style::DashesOn, &Style::SetDashesOn},
    {"arrowsOn", "Arrows", &Style::ArrowsOn, &Style::SetArrowsOn},
    {"fillColorOn", "Fill color", &Style::FillColorOn, &Style::SetFillColorOn},
    {"fillPatternOn", "Fill pattern", &Style::FillPatternOn, &Style::SetFillPatternOn},
    {"fillAlphaOn", "Fill opacity", &Style::FillAlphaOn, &Style::SetFillAlphaOn},
    {"hatchesOn", "Hatch", &Style::HatchesOn, &Style::SetHatchesOn},
};

/// Returns false if the user cancels.
bool RunEditor(Style& style)
{
    // The callbacks write straight into `style`. Callers therefore pass a style of their own, and
    // drop it if the result is false.
    BMDialogBase dialog("TGAttributeStyleEditor", "Attribute Style");
    dialog.text(
        {"styleName", "Name:"}, [&] { return style.Name(); },
        [&](const QString& name) {
            // A name that consists only of spaces is ignored, and the style keeps its previous
            // one. "  Thin " becomes "Thin".
            if (!name.trimmed().isEmpty())
                style.SetName(name.trimmed());
        });
    dialog.group({"switches", "The style sets"}, [&] {
        // `each` must stay a reference: the callbacks refer to it and run after the loop has
        // ended. As a reference it denotes an element of the static array; a copy would be gone by
        // then.
        for (const auto& each : kSwitches)
            dialog.check(
                {each.outlet, each.label}, [&] { return (style.*each.isOn)(); },
                [&](bool on) { (style.*each.set)(on); });
    });
    return dialog.runModal() == BMDialogBase::kAccepted;
}

// The new style starts with the attributes in view and a numbered name, which the user can change
// in the dialog. If the table has 4 styles, the suggestion is "Style 5".
void Save(TGPtr<TGDB> db)
{
    Styles styles = *GAttrStylesTable();
    Style style;
    style.SetAttributes(AttributesInView(db).First());
    style.SetName(AttributeText(u"Style %1"_qs).arg(styles.size() + 1));
    if (!RunEditor(style))
        return;
    styles.emplace_back(style);
    ReplaceEntries(*GAttrStylesTable(), std::move(styles));
}

void Apply(TGPtr<TGDB> db, size_t index)
{
    FinishTyping();
    // An index past the end does nothing. The inner function refers to the local `table` and
    // `index`, so it is valid only during this call.
    if (const auto table = GAttrStylesTable(); index < table->size())
        ChangeSelectionOrTools(db, [&] { DoAttrStyle(db, *(*table)[index]); });
}

void Edit(size_t index)
{
    Styles styles = *GAttrStylesTable();
    if (index >= styles.size())
        return;
    Style style = *styles[index];
    if (!RunEditor(style))
        return;
    // Puts the edited copy at the same index, so the style keeps its position in the table.
    styles[index] = TGSharedResource<Style>(style);
    ReplaceEntries(*GAttrStylesTable(), std::move(styles));
}

void Delete(size_t index)
{
    Styles styles = *GAttrStylesTable();
    if (index >= styles.size())
        return;
    // The entries behind the deleted one move down: after deleting index 2 of 5, the former 3 and
    // 4 are at 2 and 3.
    styles.erase(styles.begin() + std::ptrdiff_t(index));
    ReplaceEntries(*GAttrStylesTable(), std::move(styles));
}

const Commands kCommands{
    {.number = cmdAttrStyleSubMenu,
     .fill = [](TGDrawingDocument& d, QMenu& menu) { FillAttributeStylesMenu(d.DB(), menu); },
     .items = {cmdNewAttrStyle, cmdLastAttrStyleEdit}},
};

} // namespace

// The bound callbacks contain their own copy of `db`, so they don't depend on the parameter after
// this function has returned.
void FillAttributeStylesMenu(TGPtr<TGDB> db, QMenu& menu)
{
    UpdateAttributeStylesMenu(&menu, {.save = std::bind_front(Save, db),
                                      .select = std::bind_front(Apply, db),
                                      .edit = Edit,
                                      .remove = Delete});
}
