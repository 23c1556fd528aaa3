// The look of live area labels: those of the selection, and new ones.

#include "Tessagram/Dialogs/DrawingSetup/UnitChoices.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// Adds the object and the members of its group that have labels.
void AddLabelled(TGObject& object, std::vector<TGObject*>& objects)
{
    if (object.LiveArea())
        objects.push_back(&object);
    if (!object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        return;
    object.SetChanged(); // computes the bounds again, since the label may grow
    for (TGListIterator members(object.GroupList(), false, &TGObject::VisibleObjectTest); members.Next();)
        AddLabelled(*members.Object(), objects);
}

std::vector<TGObject*> LabelledObjects(TGPtr<TGDB> db)
{
    std::vector<TGObject*> objects;
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();)
        AddLabelled(*each.Object(), objects);
    return objects;
}

/// Includes the label's own font family, which may not be installed on this computer.
QStringList FamiliesWith(const QString& own)
{
    QStringList families = Platform::Font::Families();
    if (!families.contains(own))
        families.prepend(own);
    return families;
}

void EditLabels(TGPtr<TGDB> db)
{
    const std::vector<TGObject*> selected = LabelledObjects(db);
    const TGLiveArea label = selected.empty() ? NewLiveArea(*db) : *selected.front()->LiveArea();
    Platform::Color color = label.Color()->Color();
    double size = label.TextSize();
    const QString font = label.TextFont().FamilyName();
    const QStringList families = FamiliesWith(font);
    int family = int(families.indexOf(font));
    int areaUnits = label.AreaUnits(), accuracy = label.AreaAccuracy();

    BMDialogBase dialog(u"LiveArea"_qs, u"Area Labels"_qs);
    dialog.setDb(db);
    dialog.choice({"fontControl", "Font:"}, FormChoices(families.begin(), families.end()), family);
    dialog.number({"sizeField", "Size:"}, size).Range(1, 1000).Decimals(1).Suffix(u"pt"_qs);
    dialog.colorWell({"colorWell", "Color:"}, color);
    if (!selected.empty()) { // new labels use the drawing's units
        dialog.choice({"unitsControl", "Units:"}, AreaUnits(), areaUnits);
        dialog.choice({"accuracyControl", "Decimals:"}, DecimalAccuracies(), accuracy);
    }
    if (dialog.runModal() != BMDialogBase::kAccepted || !db)
        return;

    const Platform::Font chosen(families[family], size);
    const TGSharedResource<TGColor> chosenColor{TGColor(color)};
    TGUserDefaults::SetLiveAreaFont(chosen);
    TGUserDefaults::SetLiveAreaTextSize(size);
    TGUserDefaults::SetLiveAreaColor(color);
    if (selected.empty())
        return;
    ChangeSelectionOrTools(db, [&] {
        for (TGObject* const object : LabelledObjects(db)) {
            // The dialog starts with the look of the first label. Change only what the user has changed
            // there, so that the other labels keep the rest.
            TGLiveArea changed = *object->LiveArea();
            if (size != label.TextSize())
                changed.SetTextSize(size);
            if (families[family] != font)
                changed.SetTextFont(chosen);
            if (color != label.Color()->Color())
                changed.SetColor(chosenColor);
            if (areaUnits != label.AreaUnits())
                changed.SetAreaUnits(EAreaUnits(areaUnits));
            if (accuracy != label.AreaAccuracy())
                changed.SetAreaAccuracy(accuracy);
            object->SetLiveArea(TGSharedResource<TGLiveArea>(changed));
        }
    });
}

const Commands kCommands{{cmdLiveAreaSubMenu, OnDrawing<EditLabels>}};

} // namespace
