#include "TessagramPro/DialogAnswers.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/FernworksDRec.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

const TGToolID kThird = TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a03");

class FavoriteLine : public ProceduralScenario
{
};

} // namespace

TEST_F(FavoriteLine, TakesUpALookAndDrawsWithIt)
{
    TGObject sewer = LineShape({100, 100}, {300, 100});
    sewer.SetPenColor(kRedColor());
    sewer.SetLineWidth(3);
    Given({sewer});
    Choose(kThird);
    const TGAttributeRec before = CurrentTool()->Attributes();
    const quint64 place = UndoPlace();
    player->KeyDown(Qt::Key_Alt);
    Clicking({200, 100}).KeyUp(Qt::Key_Alt).Run();
    EXPECT_EQ(UndoPlace(), place);
    Drag({100, 200}, {300, 250});
    const TGObject drawn = Objects().back();
    EXPECT_TRUE(SameShape(drawn, LineShape({100, 200}, {300, 250})));
    EXPECT_EQ(drawn.PenColor(), kRedColor());
    EXPECT_EQ(drawn.PenSize(), 3);
    CurrentTool()->SetAttributes(before);
}

TEST_F(FavoriteLine, KeepsItsNameOverARestart)
{
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(kThird);
    EXPECT_EQ(item->ToolDisplayName(), "Favorite Line 3");
    const auto name = [&](const QString& text, bool accept) {
        Answer([=](FWDialog& dialog) {
            auto& field = *dialog.findChild<QLineEdit*>();
            field.selectAll();
            text.isEmpty() ? field.del() : field.insert(text);
            accept ? dialog.OKPressed() : dialog.CancelPressed();
        });
        FindToolCard(kThird)->dialog(db);
    };
    name(u"Sewer"_qs, true);
    EXPECT_EQ(item->ToolDisplayName(), "Sewer");
    name(u"Fence"_qs, false);
    EXPECT_EQ(item->ToolDisplayName(), "Sewer");

    QVariantMap file;
    FernworksDRec().Write(file);
    name({}, true);
    EXPECT_EQ(item->ToolDisplayName(), "Favorite Line 3");
    FernworksDRec().Read(file);
    FindToolCard(kThird)->start();
    EXPECT_EQ(item->ToolDisplayName(), "Sewer");
    name({}, true);
}
