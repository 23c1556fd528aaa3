/*
 * Checks the texts of alerts and the numbers they answer with. An AlertAnswers object clicks the
 * buttons and also counts: an alert too many fails the test when it is shown, an answer left over
 * when the object is destroyed. Parameters and disk errors outlive an alert, so the tests that set
 * them clear them at the end.
 */
#include "BMUtilities/Alerts.h"

#include "Harness/AlertAnswers.h"

#include <gmock/gmock.h>

#include <QApplication>
#include <QMenu>
#include <QTimer>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Alerts, AnswerWithTheNumberOfTheButtonShown)
{
    // An empty title gives no button and takes no number. Cancel is the third title but the second
    // button, so it answers 2; with all three shown, Later answers 3.
    AlertAnswers user({"Save", "Cancel", "Later"});
    EXPECT_EQ(TGStandardAlert3(0, "Save changes?", "Or lose them.", "Save", "", "Cancel"), 1);
    EXPECT_EQ(TGStandardAlert3(0, "Save changes?", "", "Save", "", "Cancel"), 2);
    EXPECT_EQ(TGStandardAlert3(2, "Save changes?", "", "Save", "Cancel", "Later"), 3);
    EXPECT_EQ(user.Texts().first(), "Save changes?\nOr lose them.");
}

TEST(Alerts, StayWhenAMenuThatHasClosedIsDeleted)
{
    QWidget window;
    window.show();
    auto* const menu = new QMenu(&window);
    QApplication::setActiveWindow(menu);
    // Fires once the alert runs its event loop, so the active window is deleted while the alert is
    // open.
    QTimer::singleShot(0, menu, [menu] { delete menu; });
    AlertAnswers user({"OK"});
    EXPECT_EQ(Warning("Not found."), 1);
}

TEST(Alerts, LoadNothingThatANameNames)
{
    AlertAnswers user({"OK"});
    // A message box can show rich text. Unescaped, the tag would be taken for an image to load,
    // here from a file that never ends.
    Error("Cannot be read:", "<img src='/dev/zero'>");
    EXPECT_TRUE(user.Texts().first().contains("&lt;img"));
}

TEST(Alerts, ConfirmIsTrueForOKOnly)
{
    AlertAnswers user({"OK", "Cancel"});
    EXPECT_TRUE(Confirm("Delete?"));
    EXPECT_FALSE(Confirm("Delete?"));
}

TEST(Alerts, FillInTheParametersThatAreThere)
{
    // The empty second parameter leaves ^1 as it is. Inserted text isn't searched again, so the ^0
    // within the third one stays, as does the single ^ at the end.
    TGParamText("Plan", {}, "costs ^0");
    EXPECT_EQ(FillInParams("Delete ^0 and ^1? It ^2.^"), "Delete Plan and ^1? It costs ^0.^");
    AlertAnswers user({"OK"});
    Warning("^0 is locked.");
    EXPECT_THAT(user.Texts(), ElementsAre(QString("Plan is locked.")));
    TGParamText({});
}

TEST(Alerts, ReportOldErrorCodesInWords)
{
    // Two answers for three reports, because 0 means no error and shows nothing.
    AlertAnswers user({"OK", "OK"});
    ReportSysError(-43);
    ReportSysError(-9999);
    ReportSysError(0);
    EXPECT_THAT(user.Texts(), ElementsAre(QString("File not found(-43)."),
                                          QString("Tessagram encountered an error.\tID =   (-9999)")));
}

TEST(Alerts, ARunOfDiskErrorsShowsOne)
{
    ClearDiskError();
    {
        AlertAnswers user({"OK"});
        SetDiskError(0);
        EXPECT_FALSE(DiskErrorSet());
        SetDiskError(-34);
        // No answer is left for this one, so an alert would fail the test. The error before it is
        // still set and keeps it silent.
        SetDiskError(-36);
        EXPECT_TRUE(DiskErrorSet());
    }
    ClearDiskError();
    AlertAnswers user({"OK"});
    SetDiskError(-36);
    EXPECT_THAT(user.Texts(), ElementsAre(QString("This disk appears to be damaged(-36).")));
    ClearDiskError();
}
