/*
 * Checks the buttons of a tool dock from their look to the settings they change. AllButtons puts
 * every kind of button on one sheet, which is compared with a picture for a light and a dark
 * window. The other tests turn a point into a ButtonPick, and picks into modes, flags and offsets,
 * while an observer collects the sounds that this causes. The last one draws the dock's background
 * and small symbols.
 */
#include "../Sheet.h"
#include "Harness/Pictures.h"
#include "Platform/NotificationCenter.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Docks/DockPainting.h"
#include "TessagramPro/Docks/EditFieldIcons.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/ToolSettings.h"

#include <QGuiApplication>
#include <QPalette>
#include <QScopeGuard>

namespace {

constexpr int kLastStyle = 80;

/// Draws each style with its first segment selected and, below it, highlighted with its last segment
/// selected.
QImage AllButtons(QColor window)
{
    // The palette belongs to the whole application, so it is put back on return. The guard copies
    // the old one before the new one is set.
    const auto restore =
        qScopeGuard([before = QGuiApplication::palette()] { QGuiApplication::setPalette(before); });
    QPalette palette(window);
    palette.setColor(QPalette::HighlightedText, Qt::white);
    QGuiApplication::setPalette(palette);

    std::vector<FernButton> buttons;
    for (const auto style : {kBlankButton, kGearButton, kHelpButton})
        buttons.emplace_back(style, QSizeF(24, 24));
    for (const short number : {6, 1500, -1})
        buttons.emplace_back(kNumberButton, QSizeF(24, 24)).SetFlag(number);
    buttons.emplace_back(ButtonFace(kByFlats), 24).SetEnabled(false);
    const auto oval = [](FernQuartzEnv env, const QRectF& cell) {
        env.PaintOval(cell.adjusted(5, 8, -5, -8));
    };
    buttons.emplace_back(ButtonFace({{.painter = oval}, {.painter = oval}}), 24);
    // Numbers without segments are skipped, so gaps between the styles leave no gaps on the sheet.
    for (int style = 0; style <= kLastStyle; ++style)
        if (const ButtonFace face{aFernBtnStyle(style)}; !face.segments.empty())
            buttons.emplace_back(face, 24);

    Sheet sheet({640, 348}, window);
    QPointF corner(4, 4);
    for (FernButton& button : buttons) {
        // A button takes 50 in height, two drawings of 24 with the second 26 below the first, so a
        // step of 58 leaves 8 between the lines.
        if (corner.x() + button.Width() > sheet.image.width())
            corner = {4, corner.y() + 58};
        const QRectF rect(corner, QSizeF(button.Width(), 24));
        button.Draw(sheet.env, rect, nullptr, false);
        // A point 1 inside the right edge lies in the last segment. The picked number is one
        // higher than the index that is selected.
        button.SetSelectedSegment(short(button.PickedSegment(rect, rect.topRight() - QPointF(1, 0)) - 1));
        button.Draw(sheet.env, rect.translated(0, 26), nullptr, true);
        corner.rx() += button.Width() + 6;
    }
    // The copy has pixels of its own and doesn't depend on the sheet, which ends with this
    // function.
    return sheet.image.copy();
}

} // namespace

TEST(DockButtons, LookRightInLightAndDark)
{
    EXPECT_TRUE(MatchesPicture(AllButtons(Qt::white), u"ButtonsLight"_qs, kEveryStroke));
    EXPECT_TRUE(MatchesPicture(AllButtons(QColor(36, 36, 36)), u"ButtonsDark"_qs, kEveryStroke));
}

TEST(DockButtons, EverySegmentHasATipAndAPictureOfItsOwn)
{
    for (int style = 0; style <= kLastStyle; ++style) {
        // The list starts empty for each style: two styles may share a picture, two segments of
        // one style may not.
        QList<QImage> pictures;
        for (const ButtonSegment& segment : ButtonFace(aFernBtnStyle(style)).segments) {
            const QImage picture = segment.Icon().pixmap(24).toImage();
            EXPECT_FALSE(segment.tip.isEmpty() || picture.isNull() || pictures.contains(picture))
                << qPrintable(segment.picture);
            pictures << picture;
        }
    }
}

TEST(DockButtons, ArePickedWhereTheyLie)
{
    bool flag = false;
    // The dock is 4 + 50 + 28 wide, and centered at 200. The segments start at 163 and 186, the help button
    // at 213.
    ToolDock dock({ToolDock::Gear(), ToolDock::Segments(kByFlats, flag), ToolDock::Help({})});
    dock.SetButton(0); // no tool is chosen, so there is no options button
    // The points lie on both sides of each edge. The two segments are 23 wide, so the second one
    // ends at 186 + 23 = 209, where nothing is picked any more. A button without segments gives -1
    // as its segment, and a miss leaves the pick at its default.
    const std::pair<TGPoint, ButtonPick> cases[] = {
        {{162.9, 20}, {}}, {{163, 13}, {1, 1}},  {{185.9, 37}, {1, 1}}, {{186, 20}, {1, 2}}, {{209, 20}, {}},
        {{211, 20}, {}},   {{213, 20}, {2, -1}}, {{220, 12}, {}},       {{220, 38}, {}},     {{238, 20}, {}},
    };
    for (const auto& [point, expected] : cases) {
        ButtonPick pick;
        dock.PickButton({0, 0, 400, 300}, point, pick);
        EXPECT_EQ(pick, expected) << point.h << ' ' << point.v;
    }
}

TEST(DockButtons, APickSetsItsSettingAndSoundsAChange)
{
    QStringList sounds;
    const auto listening = Platform::NotificationCenter::Default().Observe(
        kToolSoundNotification, [&](const auto& sound) { sounds << sound.info[u"name"_qs].toString(); });
    const ButtonPick left{0, 1}, second{0, 2}, third{0, 3};

    ToolModeRec mode;
    left.GetToolModeValue(mode);
    third.GetToolModeValue(mode);
    EXPECT_EQ(mode.TheMode(), 1);
    second.GetToolModeValue(mode);
    EXPECT_EQ(mode.TheMode(), 0);
    // The same segment gives mode 0 in the call above and mode 1 here, so the two readings must
    // not be exchanged.
    second.GetToolModeValueStd(mode);
    EXPECT_EQ(mode.TheMode(), 1);
    EXPECT_TRUE(third.GetBoolValue(false));
    // Five calls make three sounds, in this order. The offsets come after this check, so their
    // sounds are not covered.
    EXPECT_EQ(sounds.join(u' '), u"IsOkaySnd ClosePolySnd ClosePolySnd"_qs);

    aOffsetType side = kOffsetLeft;
    for (const auto& [pick, expected] : {std::pair{left, 1}, {second, 2}, {third, 0}}) {
        pick.GetOffsetValue(side);
        EXPECT_EQ(side, expected);
    }
}

TEST(DockButtons, ShelvesAndSymbolsLookRight)
{
    Sheet sheet({300, 70});
    // NSDrawButtonDock gets no surface and relies on the current context, so the sheet's context
    // must be current before it is called.
    const StCurrentContext current(&sheet.context);
    const auto env = TGStrokeworks::Create(&sheet.context, 1, true, 0.1);
    DrawButtonDock({0, 0, 150, 66}, env.get(), 60);
    NSDrawButtonDock({150, 0, 300, 66}, 60);
    DrawButtonBackground(env.get(), false, {63, 30, 87, 54});
    DrawMiniGear(env.get(), {75, 42});
    TGPoint start(5, 20);
    for (void (*draw)(FernQuartzEnv, TGPoint) : std::initializer_list<void (*)(FernQuartzEnv, TGPoint)>{
             DrawLengthIcon, DrawAngleIcon, DrawXLocIcon, DrawYLocIcon, DrawNbrIcon}) {
        draw(sheet.env, start);
        start.h += 25;
    }
    EXPECT_TRUE(MatchesPicture(sheet.image, u"ShelvesAndSymbols"_qs, kEveryStroke));
}
