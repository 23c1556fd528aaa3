// The current symbol follows the pointer, and is placed where the button is released.

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// Keeps no state of its own: each call to createObjects builds the symbol anew from the tracked
// position.
class TGSymbolToolDelegate : public TGBuiltInToolDelegate
{
public:
    void becomeActive() override
    {
        if (!HasCurrentSymbol())
            SayWhereSymbolsAre();
    }

    // No further points are needed, so the tool never waits for a second click.
    bool isDone() override { return true; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::cancellation)
            return {};
        // Checked again here because the current symbol may have changed since the tool became
        // active. This only tells the user; MakeSymbol is still called.
        if (!HasCurrentSymbol())
            SayWhereSymbolsAre();
        // The last argument is true only in the insertion phase, which separates placing from the
        // other phases.
        return listOf({MakeSymbol(db(), tool()->trackPt(), phase == TGDrawingPhase::insertion)});
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGSymbolToolOptionsController"_qs, Form::Strip);
        strip->check({"scaleSymbolsButton", "Scale symbols to the drawing"}, PREFERRED(ScaleSymbols));
        return strip;
    }
};

using TGSymbolTool = TGToolWith<TGSymbolToolDelegate>;

const BuiltInTool kSymbol(symbolToolID, kNoAttributes, TGSymbolTool::tool);

} // namespace
