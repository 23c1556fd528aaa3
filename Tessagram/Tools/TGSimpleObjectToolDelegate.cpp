#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"

#include "Tessagramdb/Operations/StoreObjects.h"

#include <QWidget>

std::shared_ptr<TGDrawingToolBase> SimpleTool::operator()() const
{
    return std::make_shared<TGDrawingTool>(std::make_shared<TGSimpleObjectToolDelegate>(*this));
}

TGObjectList TGSimpleObjectToolDelegate::createObjects(TGDrawingPhase phase)
{
    if (phase == TGDrawingPhase::beforeEditing)
        showPreEdit();
    if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
        return {};
    TGObject object = createObject();
    if (!object.NotEmptyObject())
        return {};
    ApplyToolAttributesToObject(object);
    return listOf({object});
}

std::shared_ptr<TGToolDelegateEditHandler> TGSimpleObjectToolDelegate::createEditHandler()
{
    return mDescription.editHandler ? mDescription.editHandler(*this)
                                    : TGBuiltInToolDelegate::createEditHandler();
}

std::unique_ptr<QWidget> TGSimpleObjectToolDelegate::toolSettingsViewController()
{
    return mDescription.options ? mDescription.options() : nullptr;
}
