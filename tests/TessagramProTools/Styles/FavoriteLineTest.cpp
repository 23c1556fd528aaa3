/*
 * Plays mouse and key input against a family of eight line tools: an Alt-click takes up the look
 * of an object, and a plain drag then draws a line with it. The first two tests use the tool
 * behind kThird, the third derives the ids of the other tools from it. Look and name sit on the
 * tools and not on the objects of a test, so the first two tests put back what they found and the
 * third ends by clearing the names.
 */
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "TessagramPro/DialogAnswers.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/FernworksDRec.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QPainter>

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
    // The undo place is noted after the tool is chosen, so that the later comparison covers the
    // Alt-click alone: taking up a look must not become an undo step.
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

TEST_F(FavoriteLine, IsShownInThePaletteInItsColor)
{
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(kThird);
    const TGSharedResource<TGColor> before = item->PenColor();
    // Two colors are tried, because a cell painted in one fixed color could pass with either of
    // them alone.
    for (const TGSharedResource<TGColor>& color : {kRedColor(), kGreenColor()}) {
        item->SetPenColor(color);
        QImage cell(50, 30, QImage::Format_RGB32);
        cell.fill(Qt::white);
        QPainter painter(&cell);
        PlotPaletteItemContext(painter, item, false, cell.rect());
        painter.end();
        const QColor own = color->Color().ToQColor();
        // Counts the pixels of column 15 that have the hue of the color. Comparing hues lets paler
        // pixels at a smoothed edge count too, while the white ground has no hue (-1 in Qt) and
        // does not.
        int shown = 0;
        for (int y = 0; y < cell.height(); ++y)
            shown += cell.pixelColor(15, y).hue() == own.hue();
        EXPECT_GT(shown, 0) << qPrintable(own.name());
    }
    item->SetPenColor(before);
}

TEST_F(FavoriteLine, AllEightKeepTheirNamesAndLooksOverARestart)
{
    constexpr int kLines = 8;
    const auto tool = [](int line) {
        return TGUUID(kThird.UUIDString().chopped(1) + QString::number(line + 1));
    };
    const auto name = [this](const QString& text, bool accept = true) {
        // The answer has to be set up before the dialog is opened below. It captures by value, and
        // the name is read from the tool afterwards, so a cancelled dialog returns the old name.
        Answer([=](FWDialog& dialog) {
            auto& field = *dialog.findChild<QLineEdit*>();
            field.selectAll();
            text.isEmpty() ? field.del() : field.insert(text);
            accept ? dialog.OKPressed() : dialog.CancelPressed();
        });
        FindToolCard(Chosen())->dialog(db);
        return TGPickboard::GetToolByToolID(Chosen())->ToolDisplayName();
    };
    const auto takeUp = [this](double v) {
        player->KeyDown(Qt::Key_Alt);
        Clicking({200, v}).KeyUp(Qt::Key_Alt).Run();
    };
    const auto height = [](int line) { return 50.0 + 25 * line; };
    const auto sewer = [](int line) { return u"Sewer %1"_qs.arg(line); };
    std::vector<TGObject> models;
    for (int line = 0; line < kLines; ++line) {
        models.push_back(LineShape({100, height(line)}, {500, height(line)}));
        models.back().SetLineWidth(1 + line);
    }
    Given(models);
    for (int line = 0; line < kLines; ++line) {
        Choose(tool(line));
        takeUp(height(line));
        EXPECT_EQ(name(sewer(line)), sewer(line));
        EXPECT_EQ(name(u"Fence"_qs, false), sewer(line));
    }

    QVariantMap file;
    FernworksDRec().Write(file);
    TGPickboard::SaveToolSettings();
    for (int line = 0; line < kLines; ++line) {
        Choose(tool(line));
        takeUp(height(0));
        EXPECT_EQ(name({}), u"Favorite Line %1"_qs.arg(line + 1));
    }
    FernworksDRec().Read(file);
    TGPickboard::RestoreToolSettings();
    for (int line = 0; line < kLines; ++line) {
        FindToolCard(tool(line))->start();
        Choose(tool(line));
        EXPECT_EQ(TGPickboard::GetToolByToolID(tool(line))->ToolDisplayName(), sewer(line));
        Drag({100, 300}, {500, 300});
        EXPECT_EQ(Objects().back().PenSize(), 1 + line);
        name({});
    }
}
