/*
 * Tests the dialog that edits the options of a tool. A test binds variables to fields, opens the
 * dialog and has its steps run inside the dialog's own event loop, where keys and clicks are sent
 * straight to the widgets. The bound variables follow each key while the dialog is open. Closing
 * it then either keeps them or puts the earlier values back, and RunDialog tells which. Much of
 * the rest is about numbers: how a stored size in points is shown in the user's unit, and which
 * entries are refused.
 */
#include "TessagramPro/Dialogs/FWDialog.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "Tessagramdb/DB/TGDB.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QKeyEvent>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTimer>
#include <QToolButton>

namespace {

// The defaults are what a cancelled dialog must restore. 36 points are half an inch or 12.7 mm,
// which does not come out even in whole millimetres.
struct WallTrim
{
    bool Radiused = true;
    bool ToScale = false;
    double Radius = 36;
    double OnPRadius = 36;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    bool operator==(const WallTrim&) const = default;
};

void Key(QWidget* widget, int key, const QString& text = {})
{
    QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier, text);
    // Delivered directly and at once, so the widget needs no focus and the effect can be checked
    // on the next line.
    QApplication::sendEvent(widget, &press);
}

class ToolDialog : public testing::Test
{
protected:
    ToolDialog()
    {
        // Lengths are shown in inches with two decimals kept and no unit, and h counts from 72. At
        // a scale of 48, h = 144 is 72 points on paper from the zero point, which reads as 48.00.
        TGUnitRecord units(kInches, 2);
        units.SetShowUnits(false);
        units.SetZeroPt({72, 0});
        db->SetEffectiveUnits__(units);
        db->SetEffectiveScale(48);
        db->SetStripTrailingZeros(false);
    }

    void AddWallTrim()
    {
        // The fields work on trim itself through this reference, so tests can read trim while the
        // dialog is open.
        WallTrim& set = dialog.Edit(trim);
        dialog.Segments(kWallCorners, set.Radiused);
        dialog.ScaledLength({"radius", "Radius:"}, set.ToScale, set.Radius, set.OnPRadius, set.SizeUnit)
            .EnabledWhen([&] { return set.Radiused; });
    }

    /// The steps must close the dialog.
    bool Run(const std::function<void()>& steps)
    {
        // RunDialog blocks, so the steps are queued first and run once its event loop has started.
        // The final hide lets it return even if the steps left the dialog open, and the failure is
        // then reported instead of hanging.
        QTimer::singleShot(0, &dialog, [&] {
            steps();
            EXPECT_FALSE(dialog.isVisible());
            dialog.hide();
        });
        return dialog.RunDialog();
    }

    template <typename Widget = QLineEdit>
    Widget* Find(const char* outlet)
    {
        return dialog.findChild<Widget*>(outlet);
    }

    void Type(const char* outlet, const QString& text)
    {
        // The first key replaces the selected text. The field sees every shorter text on the way:
        // typing 254 passes through 2 and 25.
        Find(outlet)->selectAll();
        for (const QChar each : text)
            Key(Find(outlet), 0, each);
    }

    // Stands before the dialog, which takes the pointer when it is built and is destroyed first.
    // It is a pointer so that a test can close the drawing while the dialog is still open.
    std::unique_ptr<TGDB> db = std::make_unique<TGDB>();
    WallTrim trim;
    FWDialog dialog{db.get(), "Wall Trim Tool"};
};

} // namespace

TEST_F(ToolDialog, OKAloneChangesNothing)
{
    AddWallTrim();
    EXPECT_TRUE(Run([&] {
        EXPECT_EQ(dialog.focusWidget(), Find("radiusOnPaper"));
        EXPECT_EQ(Find("radiusOnPaper")->text(), "13");
        EXPECT_EQ(Find("radiusOnPaper")->palette().text().color(), NSMetricMeasureColor().ToQColor());
        Key(Find("radiusOnPaper"), Qt::Key_Return);
    }));
    // The field shows 13 for 12.7 mm. Reading that text back on OK would change the radius to
    // about 36.85 points.
    EXPECT_EQ(trim, WallTrim());
}

TEST_F(ToolDialog, SettingsFollowEachKeyAndCancelPutsThemBack)
{
    AddWallTrim();
    EXPECT_FALSE(Run([&] {
        // The sign is dropped, giving 2.5 mm. The 0 that follows is refused, and its text stays in
        // the field only until EndEdits shows the stored value again.
        Type("radiusOnPaper", "-2.5");
        EXPECT_DOUBLE_EQ(trim.OnPRadius, 2.5 * 72 / 25.4);
        Type("radiusOnPaper", "0");
        EXPECT_DOUBLE_EQ(trim.OnPRadius, 2.5 * 72 / 25.4);
        dialog.EndEdits();
        EXPECT_EQ(Find("radiusOnPaper")->text(), "2.5");
        Key(Find<QComboBox>("radiusUnit"), Qt::Key_Down);
        EXPECT_EQ(Find("radiusOnPaper")->text(), "0.098");

        const QSize size = dialog.size();
        Find<QCheckBox>("radiusToScale")->click();
        // Lets a layout that the click has queued take place before the size is compared.
        QApplication::sendPostedEvents();
        EXPECT_EQ(dialog.size(), size);
        EXPECT_TRUE(Find("radiusGlobal")->isVisible() && !Find("radiusOnPaper")->isVisible());
        EXPECT_EQ(Find("radiusGlobal")->text(), "0.50");
        Type("radiusGlobal", "0");
        EXPECT_EQ(trim.Radius, 36);
        // The first key alone means 2 inches; with the foot mark it becomes 24 inches of 72
        // points.
        Type("radiusGlobal", "2'");
        EXPECT_DOUBLE_EQ(trim.Radius, 24 * 72);

        Find<QToolButton>("segments0_0")->click();
        EXPECT_FALSE(trim.Radiused || Find("radiusGlobal")->isEnabled());
        Key(&dialog, Qt::Key_Escape);
    }));
    EXPECT_EQ(trim, WallTrim());
}

TEST_F(ToolDialog, WhatWasTypedOnPaperReadsTheSameWhenTheOptionsAreOpenedAgain)
{
    const struct
    {
        aFWSizeUnit unit;
        double points;
        const char* shown;
    } cases[] = {
        {kSizeInMillimetres, 2.5 * 72 / 25.4, "2.5"},
        {kSizeInMillimetres, 9, "3"}, // the default size of a tool
        {kSizeInMillimetres, 28.3464, "10"},
        {kSizeInInches, 72 / 16., "0.0625"},
        {kSizeInPoints, 2.5, "2.5"},
    };
    for (const auto& [unit, points, shown] : cases) {
        trim = {.OnPRadius = points, .SizeUnit = unit};
        FWDialog reopened(db.get(), "Wall Trim Tool");
        reopened.PaperLength("size", trim.OnPRadius, trim.SizeUnit);
        reopened.Refresh();
        EXPECT_EQ(reopened.findChild<QLineEdit*>("size")->text(), shown);
    }
}

TEST_F(ToolDialog, WhatWasTypedOnPaperIsKnownFromAFirstSizeThoughBothAreEqual)
{
    AddWallTrim();
    EXPECT_TRUE(Run([&] {
        EXPECT_EQ(Find("radiusOnPaper")->text(), "13");
        Type("radiusOnPaper", "6.35");
        Key(Find("radiusOnPaper"), Qt::Key_Return);
    }));
    QVariantMap stored;
    SettingKeys writing(SettingKeys::Writing, stored), reading(SettingKeys::Reading, stored);
    // Written after 6.35 was accepted but before 12.7 is typed, so the reading at the end knows 18
    // points with two decimals and nothing about 36.
    LibraryTools().Keys(writing);
    EXPECT_EQ(trim.OnPRadius, 18);
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 18), 2);
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 36), 0);
    EXPECT_FALSE(Run([&] {
        Type("radiusOnPaper", "12.7");
        // 12.7 mm is the same 36 points that showed as 13 before, so only the typing can have
        // changed the decimals. Cancelling has to forget it again.
        EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 36), 1);
        Key(&dialog, Qt::Key_Escape);
    }));
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 36), 0);
    NoteTypedSize(kSizeInMillimetres, 36);
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 36), 1);

    LibraryTools().Keys(reading); // simulates a restart
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 18), 2);
    EXPECT_EQ(DecimalsOf(kSizeInMillimetres, 36), 0);
}

TEST_F(ToolDialog, ASingleTextIsTheLabel)
{
    bool isFlat = false;
    // One text serves as both the name to find the widget by and its label. Elsewhere the two are
    // given as a pair.
    dialog.check("Flat side up", isFlat);
    dialog.button("Reset", [] {});
    EXPECT_EQ(Find<QCheckBox>("Flat side up")->text(), "Flat side up");
    EXPECT_EQ(Find<QPushButton>("Reset")->text(), "Reset");
}

TEST_F(ToolDialog, WhoTypesAFixedLengthMeansIt)
{
    ToolModeRec mode;
    double radius = 36;
    dialog.InteractiveOrFixed(mode);
    dialog.GlobalLength("radius", radius);
    for (const bool keeps : {true, false}) {
        // Set again on each pass, since the first one ends with the mode at 0.
        mode.SetMode(1);
        Run([&] {
            Find("radius")->setFocus();
            // Moving into the field must not change the mode; only typing does.
            EXPECT_EQ(mode.TheMode(), 1);
            Type("radius", "5");
            EXPECT_EQ(mode.TheMode(), 0);
            EXPECT_TRUE(Find<QToolButton>("segments0_1")->isChecked());
            keeps ? dialog.OKPressed() : dialog.CancelPressed();
        });
        EXPECT_EQ(mode.TheMode(), keeps ? 0 : 1);
    }
}

TEST_F(ToolDialog, TheCloseButtonKeepsChangesUnlessItIsToCancel)
{
    AddWallTrim();
    const auto changeAndClose = [&] {
        Type("radiusOnPaper", "254");
        dialog.close();
    };
    EXPECT_TRUE(Run(changeAndClose));
    EXPECT_DOUBLE_EQ(trim.OnPRadius, 720);
    dialog.CloseButtonCancels();
    EXPECT_FALSE(Run(changeAndClose));
    // Cancelling gives back what trim held when AddWallTrim bound it, 36 points, and not the 720
    // that the first run kept.
    EXPECT_EQ(trim, WallTrim());
}

TEST_F(ToolDialog, EscapeOnlyClosesAWindowWithoutCancel)
{
    dialog.label({"help", "Click a wall."});
    dialog.WithoutCancel();
    EXPECT_TRUE(Run([&] { Key(&dialog, Qt::Key_Escape); }));
}

TEST_F(ToolDialog, AnOpeningIsNoDirection)
{
    TGUnitRecord units = db->EffectiveUnits();
    units.SetAngleUnits(kAzimuth);
    units.SetAngleAccuracy(1);
    db->SetEffectiveUnits__(units);
    double direction = 60, opening = 45;
    dialog.Angle("direction", direction);
    dialog.Opening("opening", opening);
    Run([&] {
        // Azimuths count clockwise from the vertical, so 60 is shown as 90 - 60 = 30, and typing
        // 20 stores 70. An opening is a size and is neither turned when shown nor when typed.
        EXPECT_EQ(Find("direction")->text(), "30°");
        EXPECT_EQ(Find("opening")->text(), "45°");
        Type("direction", "20");
        Type("opening", "20");
        Key(Find("opening"), Qt::Key_Return);
    });
    EXPECT_EQ(direction, 70);
    EXPECT_EQ(opening, 20);
}

TEST_F(ToolDialog, FieldsReadWhatIsTypedAndRefuseWhatCannotBe)
{
    short sides = 6;
    double angle = 5, factor = 0.125, x = 144;
    QString note = "one\rtwo";
    dialog.Whole("sides", sides, 3);
    dialog.Angle("angle", angle);
    dialog.Real("factor", factor);
    dialog.XCoordinate("x", x);
    dialog.TextLines("note", note);
    Run([&] {
        EXPECT_EQ(Find("factor")->text(), "0.125");
        EXPECT_EQ(Find("x")->text(), "48.00");
        // 3 is the least allowed, and 40000 does not fit a short. On the way to it 4, 40, 400 and
        // 4000 are all acceptable, yet the value must return to the 8 from before the edit.
        for (const auto& [typed, stored] :
             {std::pair("12", 12), {"2", 12}, {"-5", 12}, {"4*2", 8}, {"40000", 8}}) {
            Type("sides", typed);
            dialog.EndEdits();
            EXPECT_EQ(sides, stored) << typed;
            EXPECT_EQ(Find("sides")->text().toInt(), stored);
        }
        // Deleting both digits passes through 5, which would be allowed, and ends with an empty
        // field. That is refused, so the 8 comes back.
        Type("sides", "50");
        for (int digit = 0; digit < 2; ++digit)
            Key(Find("sides"), Qt::Key_Backspace);
        dialog.EndEdits();
        EXPECT_EQ(sides, 8) << "not the 5 on the way";
        // Unlike the count of sides, an angle may be zero, negative or more than a full turn.
        for (const double degrees : {30.0, -7.5, 400.0, 0.0}) {
            Type("angle", QString::number(degrees));
            dialog.EndEdits();
            EXPECT_EQ(angle, degrees);
        }
        Type("x", "96");
        EXPECT_DOUBLE_EQ(x, 216);
        Key(Find<QPlainTextEdit>("note"), Qt::Key_Return, "\r");
        EXPECT_EQ(note, "one\rtwo\r");
        dialog.OKPressed();
    });
}

TEST_F(ToolDialog, CoordinatesCountAsTheRulersDo)
{
    double y = 144;
    db->SetVerticalAxisFlipped(true);
    dialog.YCoordinate("y", y);
    Run([&] {
        // 144 points are 96 inches at this scale, with a minus because the axis is flipped. Typing
        // -48 turns the sign back and stores 72.
        EXPECT_EQ(Find("y")->text(), "-96.00");
        Type("y", "-48");
        EXPECT_DOUBLE_EQ(y, 72);
        dialog.OKPressed();
    });
}

TEST_F(ToolDialog, SegmentsShowTheirSettingAndLeaveOneThatIsNoneOfThem)
{
    ToolModeRec mode;
    mode.SetUp(1, {}, {});
    int style = 99;
    dialog.Segments("mode", InteractiveFixedBtn, ToolMode(mode));
    dialog.Segments("style", PointStyleBtn, CountedFromOne(style));
    Run([&] {
        // The segments run opposite to the mode's numbers: segment 0 stands for mode 1 and segment
        // 1 for mode 0.
        EXPECT_TRUE(Find<QToolButton>("mode0")->isChecked());
        EXPECT_FALSE(Find<QToolButton>("mode0")->icon().isNull());
        Find<QToolButton>("mode1")->click();
        EXPECT_EQ(mode.TheMode(), 0);
        // 99 matches no segment and must survive a click in another group. Segment 6 then stores
        // 7, as this setting counts from one.
        EXPECT_EQ(style, 99);
        Find<QToolButton>("style6")->click();
        EXPECT_EQ(style, 7);
        dialog.OKPressed();
    });
}

TEST_F(ToolDialog, ASampleIsNotDrawnOnceItsDrawingHasClosed)
{
    AddWallTrim();
    QWidget* const view = dialog
                              .Sample({60, 40},
                                      [](Platform::GraphicsContext& context, const QRectF& bounds) {
                                          context.AddEllipse(bounds);
                                          context.DrawPath(Platform::PathMode::Fill);
                                      })
                              .Control();
    const auto middle = [view] { return view->grab().toImage().pixelColor(view->rect().center()); };
    Run([&] {
        EXPECT_EQ(middle(), Qt::black);
        // The dialog was given a plain pointer to this drawing, so it has to notice the closing by
        // itself. The typing that follows makes it refresh, and the sample must then stay blank.
        db.reset();
        Type("radiusOnPaper", "5");
        EXPECT_EQ(middle(), Qt::white);
        dialog.OKPressed();
    });
}
