// A tool that consists only of a card in its own file.

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Pickboard/FurtherPalettes.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "TessagramPro/LinePlugIn/LinePlugIn.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/External/PlugIns.h"

#include <QDialogButtonBox>
#include <QPainter>
#include <QUrl>

namespace {

// Loads the plug-in once for all tests here and gives them its dot and the palette it stands in.
// The size of the dot is kept by the plug-in and not by the fixture, so a change made by one test
// is still there in the next.
class ToolCards : public ProceduralScenario
{
protected:
    ToolCards()
    {
        if (TGPickboard::GetToolByToolID(kProceduralDotID))
            return;
        // The settings must be on disk before the plug-in is loaded. The first dot drawn below has
        // to be 30 points wide to show that they were read.
        WriteSettingsFile(u"LinePlugIn.plist"_qs, {{"DotSize", 30.0}}); // as saved by an earlier run
        loadXTNLWithURL(QUrl::fromLocalFile(QCoreApplication::applicationDirPath() + "/LinePlugIn.so"));
        OpenFurtherPalettes();
    }

    static TGPickboardController& Palette() { return *GetPaletteControllerFromToolID(kProceduralDotID); }
    static TGPickboardItemRef Dot() { return TGPickboard::GetToolByToolID(kProceduralDotID); }
    static TGObject DotAt(TGPoint centre, double size)
    {
        // The rectangle is made from its center and half its width and height.
        return BoxShape(TGObjectType::oval, TGRect(centre, size / 2, size / 2));
    }
};

TEST_F(ToolCards, StandInTheirRowsOfAPaletteThatIsClosedAtFirst)
{
    // The list in the preferences names the open palettes by the identifiers of their windows. It
    // has to follow each toggle at once.
    const auto isOpenNextTime = [] {
        return Platform::Defaults::Standard()
            .Value(u"TX10.OpenPalettes"_qs)
            .toStringList()
            .contains(Palette().window()->uuid());
    };
    EXPECT_TRUE(Palette().window()->isHidden());
    EXPECT_TRUE(PerformCommand(kTogglePalette));
    EXPECT_TRUE(isOpenNextTime());
    const auto& tools = *Palette().toolView();
    const auto dot = tools.locationOfTool(Dot());
    const auto line = tools.locationOfTool(TGPickboard::GetToolByToolID(kProceduralLineID));
    ASSERT_TRUE(dot && line);
    // The two tools have to stand in different rows, the dot above the line.
    EXPECT_LT(dot->row, line->row);
    EXPECT_TRUE(PerformCommand(kTogglePalette));
    EXPECT_FALSE(isOpenNextTime());
}

TEST_F(ToolCards, TheirPaletteOpensBesideAnotherOneAndDrawingsMakeRoom)
{
    QWidget &first = *TGToolWindow()->window(), &palette = *Palette().window();
    first.show();
    const QPoint place = first.pos();
    // Puts the other palette exactly where this one would open, so that it has to find a free
    // place beside it.
    first.move(palette.pos());
    // The drawing's window begins at the left edge of the room beside the first palette. It has to
    // move right for the second one, and return to precisely this geometry when that closes.
    window->move(RoomBesidePalette(first.screen()->availableGeometry()).topLeft());
    const QRect beside = window->geometry();
    EXPECT_TRUE(PerformCommand(kTogglePalette));
    EXPECT_FALSE(palette.geometry().intersects(first.geometry()));
    EXPECT_GT(window->geometry().left(), palette.geometry().right());
    EXPECT_TRUE(PerformCommand(kTogglePalette));
    EXPECT_EQ(window->geometry(), beside);
    // The tool window is shared with other tests, so it goes back to where it was.
    first.move(place);
}

TEST_F(ToolCards, AreTakenByTheirKeyWhileThePaletteIsClosed)
{
    // The key has to find the tool without its palette ever being shown.
    ASSERT_TRUE(Palette().window()->isHidden());
    const TGKeyCommand command(kProceduralDotID, Dot()->ToolName());
    command.AddShortcut({Platform::Event::Ctrl, u'j'});
    AddCommand(TGKeyCommandRef(command));
    player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_J).KeyUp(Qt::Key_J).KeyUp(Qt::Key_Control).Run();
    EXPECT_EQ(CurrentTool(), Dot());
}

TEST_F(ToolCards, HaveAPictureATipAndAttributesThatShow)
{
    QImage cell(44, 32, QImage::Format_RGB32);
    cell.fill(Qt::white);
    const QImage empty = cell.copy();
    QPainter painter(&cell);
    PlotPaletteItemContext(painter, Dot(), false, cell.rect());
    painter.end();
    // Any painted pixel will do here; how the picture looks is not checked.
    EXPECT_NE(cell, empty);
    EXPECT_FALSE(Dot()->ToolTip().isEmpty());
    EXPECT_GT(Dot()->PenSize(), 0);
}

TEST_F(ToolCards, RememberTheirSettingsAndOfferThemWithHelp)
{
    Expect({}, kProceduralDotID, [&] { Clicking({200, 200}).Run(); }, {DotAt({200, 200}, 30)});

    // Offsets that tell the dock's two buttons apart.
    constexpr double kGear = -14, kHelp = 14;
    const auto inDialog = [&](double button, const std::function<void(QDialog&)>& work) {
        // The callback is queued behind the click, so it runs while the dialog is open. It has to
        // close the dialog itself, or Run would not come to an end.
        Clicking(OnDock(button)).Do([work] { work(OpenDialog()); });
        player->Run();
    };
    inDialog(kHelp, [](QDialog& help) {
        EXPECT_EQ(help.windowTitle(), "Dot");
        help.reject();
    });
    inDialog(kGear, [](QDialog& options) {
        EXPECT_TRUE(options.findChild<QDialogButtonBox*>()->button(QDialogButtonBox::Help));
        auto* const field = options.findChild<QLineEdit*>();
        field->setText("1\"");
        // QLineEdit sends textEdited only for changes made by the user and not for setText, so the
        // signal is sent by hand.
        emit field->textEdited("1\"");
        options.accept();
    });
    // The inch entered in the dialog is 72 points, and the next dot uses it without the tool being
    // chosen again.
    Expect({}, kProceduralDotID, [&] { Clicking({200, 200}).Run(); }, {DotAt({200, 200}, 72)});
}

TEST_F(ToolCards, DropAnObjectOfItsRealSizeWhereTheButtonIsReleasedUnlessEscapeIsPressed)
{
    Choose(kProceduralDotID);
    // The dot has a real size, so at scale 2 it takes half the width on paper that it has at scale
    // 1.
    for (const double scale : {1, 2}) {
        db->SetEffectiveScale(scale);
        Drag({100, 100}, {200, 200});
    }
    ASSERT_EQ(Objects().size(), 2u);
    const TGRect &whole = Objects()[0].Bounds(), &half = Objects()[1].Bounds();
    EXPECT_EQ(half.MidPt(), TGPoint(200, 200));
    EXPECT_DOUBLE_EQ(half.Width() * 2, whole.Width());

    // Escape comes between press and release. The release then has nothing to drop, and the count
    // stays at two.
    Pressing({100, 100});
    Tapping(Qt::Key_Escape);
    Releasing({300, 200}).Run();
    EXPECT_EQ(Objects().size(), 2u);
}

} // namespace
