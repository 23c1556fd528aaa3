// The current symbol follows the pointer, and stays where the button is released.

#include "BMUtilities/Alerts.h"
#include "Tessagram/Pickboard/ToolWindowView.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

const QString kTable = QStringLiteral("TGSymbolToolOptionsController");

class TGSymbolToolDelegate : public TGBuiltInToolDelegate
{
public:
    void becomeActive() override
    {
        static bool alertGiven = false;
        if (HasCurrentSymbol())
            return;
        SayWhereSymbolsAre();
        if (!ToolWindowView::tracking() && !std::exchange(alertGiven, true))
            Error(LocalizedText(u"Select a symbol before using the symbol tool."_qs, kTable));
    }

    bool isDone() override { return true; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::cancellation)
            return {};
        if (!HasCurrentSymbol())
            SayWhereSymbolsAre();
        return listOf({MakeSymbol(db(), tool()->trackPt(), phase == TGDrawingPhase::insertion)});
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(kTable, Form::Strip);
        strip->check({"scaleSymbolsButton", "Scale symbols to the drawing"}, PREFERRED(ScaleSymbols));
        return strip;
    }
};

using TGSymbolTool = TGToolWith<TGSymbolToolDelegate>;

const BuiltInTool kSymbol(symbolToolID, kNoAttributes, TGSymbolTool::tool);

} // namespace
