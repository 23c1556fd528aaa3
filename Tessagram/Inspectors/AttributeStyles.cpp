#include "Tessagram/Inspectors/AttributeStyles.h"

#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Inspectors/AttributePane.h"
#include "Tessagramdb/Attributes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/SharedResourceTable.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGAttributeTables.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/LocalizedText.h"

namespace {

using Style = TGAttributeStyle;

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

/// False when the user cancels.
bool RunEditor(Style& style)
{
    BMDialogBase dialog("TGAttributeStyleEditor", "Attribute Style");
    dialog.text(
        {"styleName", "Name:"}, [&] { return style.Name(); },
        [&](const QString& name) {
            if (!name.trimmed().isEmpty())
                style.SetName(name.trimmed());
        });
    dialog.group({"switches", "The style sets"}, [&] {
        for (const auto& each : kSwitches)
            dialog.check(
                {each.outlet, each.label}, [&] { return (style.*each.isOn)(); },
                [&](bool on) { (style.*each.set)(on); });
    });
    return dialog.runModal() == BMDialogBase::kAccepted;
}

void NoteChange(TGPtr<TGDB> db)
{
    if (db && db->AttrStylesTable() == GAttrStylesTable())
        db->NoteChange();
}

void Save(TGPtr<TGDB> db)
{
    const auto table = GAttrStylesTable();
    Style style;
    style.SetAttributes(AttributesInView(db).First());
    style.SetName(LocalizedText(u"Style %1"_qs, u"TGAttributesView"_qs).arg(table->size() + 1));
    if (!RunEditor(style))
        return;
    table->emplace_back(style);
    NoteChange(db);
}

void Apply(TGPtr<TGDB> db, size_t index)
{
    if (const auto table = GAttrStylesTable(); index < table->size())
        ChangeSelectionOrTools(db, [&] { DoAttrStyle(db, *(*table)[index]); });
}

void Edit(TGPtr<TGDB> db, size_t index)
{
    const auto table = GAttrStylesTable();
    if (index >= table->size())
        return;
    Style style = *(*table)[index];
    if (!RunEditor(style))
        return;
    (*table)[index] = TGSharedResource<Style>(style);
    NoteChange(db);
}

void Delete(TGPtr<TGDB> db, size_t index)
{
    const auto table = GAttrStylesTable();
    if (index >= table->size())
        return;
    table->erase(table->begin() + std::ptrdiff_t(index));
    NoteChange(db);
}

const Commands kCommands{
    {.number = cmdAttrStyleSubMenu,
     .fill = [](TGDrawingDocument& d, QMenu& menu) { FillAttributeStylesMenu(d.DB(), menu); }},
};

} // namespace

void FillAttributeStylesMenu(TGPtr<TGDB> db, QMenu& menu)
{
    UpdateAttributeStylesMenu(&menu, {.save = std::bind_front(Save, db),
                                      .select = std::bind_front(Apply, db),
                                      .edit = std::bind_front(Edit, db),
                                      .remove = std::bind_front(Delete, db)});
}
