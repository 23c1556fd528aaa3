/*
 * Checks that settings survive the way to the settings file and back, and that tool dialogs show
 * what was chosen in them. FernworksDRec moves values between global variables and the file
 * through ReadIn and WriteOut, or a map through Read and Write. The tests therefore change the
 * globals between writing and reading, to see which side a value came from. Damaged and unwritable
 * files are made on purpose, with AlertAnswers replying to the alerts and counting them.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/ShownValues.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/FernworksDRec.h"
#include "scenarios/EveryTool.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>

namespace {

const QString kFile = u"TessagramPro.plist"_qs;

TEST(SettingsStore, CarriesSettingsBothWaysAndKeepsWhatItDoesNotKnow)
{
    // One entry is unknown to the store, one has text where a flag belongs, and one is nested in a
    // map.
    WriteSettingsFile(kFile, {{"OfAnotherVersion", 7},
                              {"UseOpenClip", "no flag"},
                              {"PrimaryTools", QVariantMap{{"OffLnTool", true}}}});
    FernworksDRec store;
    store.ReadIn();
    EXPECT_TRUE(GetMuteSounds());
    EXPECT_TRUE(gUseOpenClip);
    EXPECT_TRUE(gPrimaryTools.OffLnTool);

    SetMuteSounds(false);
    gUseMouseShaker = false;
    store.WriteOut();
    EXPECT_EQ(ReadSettingsFile(kFile).value("OfAnotherVersion"), 7);
    // Set to the opposite of what was written, so the false below can only come from reading the
    // file.
    gUseMouseShaker = true;
    FernworksDRec().ReadIn();
    EXPECT_FALSE(GetMuteSounds());
    EXPECT_FALSE(gUseMouseShaker);
}

TEST(SettingsStore, KeepsADamagedFileBesideTheNewOneAndSaysSo)
{
    WriteSettingsFile(kFile, {{"MuteSounds", false}});
    const QString path = UserLibraryPreferencesPath(kFile);
    // Cutting the file short leaves a property list that can't be parsed.
    ASSERT_TRUE(QFile::resize(path, 100));
    const AlertAnswers alerts({"OK"});
    FernworksDRec store;
    store.ReadIn();
    store.WriteOut();
    EXPECT_EQ(QFile(path + ".damaged").size(), 100);
    // The false from the damaged file is lost, so the new file holds true.
    EXPECT_EQ(ReadSettingsFile(kFile).value("MuteSounds"), true);
    EXPECT_EQ(alerts.Texts().size(), 1);
}

TEST(SettingsStore, AFailedWriteIsNotReportedUntilSomethingHasChanged)
{
    const QString path = UserLibraryPreferencesPath(kFile);
    QFile::remove(path);
    FernworksDRec store;
    store.ReadIn();
    // A directory under the file's name makes the write fail.
    ASSERT_TRUE(QDir().mkpath(path)); // can't be replaced
    const AlertAnswers alerts({"OK"});
    store.WriteOut();
    EXPECT_TRUE(alerts.Texts().isEmpty());
    SetMuteSounds(!GetMuteSounds());
    store.WriteOut();
    EXPECT_EQ(alerts.Texts().size(), 1);
    // Removed so that later tests can write their settings file again.
    QDir(path).removeRecursively();
}

using ToolOptions = EveryTool;

/// First the changes are canceled, and read from what was stored, as after a start. That is done twice, since
/// some values hide others. The last changes are accepted.
TEST_F(ToolOptions, ShowWhatWasChosenThere)
{
    const QStringList keepOtherThings{"People", "Count", "Picture Frame"};
    window->setUpdatesEnabled(false); // saves time
    int compared = 0;
    for (const TGPickboardItemRef& tool : BoundTools()) {
        if (!DrawingToolOf(tool)->hasLegacyToolSettings() || keepOtherThings.contains(tool->ToolName()))
            continue;
        SetCurrentTool(tool);
        const auto open = [&](const std::function<void(QDialog&)>& work) {
            // The work is handed over before the dialog opens, since it has to happen while the
            // dialog is up.
            dismissal.visit = work;
            player->Do([this] { CallCurrentToolDialog(db); }).Run();
        };
        for (const bool isAccepted : {false, false, true}) {
            std::map<QString, QVariant> chosen;
            QVariantMap stored;
            open([&](QDialog& options) {
                ChangeValues(options);
                chosen = ShownValues(options);
                // In the cancelled rounds the settings are copied while the dialog is still open,
                // because cancelling takes the changes back. Reading the copy afterwards stands in
                // for a restart.
                isAccepted ? options.accept() : FernworksDRec().Write(stored);
            });
            if (!isAccepted)
                FernworksDRec().Read(stored);
            open([&](const QDialog& options) {
                std::map<QString, QVariant> shown = ShownValues(options);
                for (const auto& [name, value] : chosen)
                    EXPECT_EQ(shown[name], value) << qPrintable(tool->ToolName() + u": "_qs + name);
                compared += int(chosen.size());
            });
        }
    }
    // Guards against a pass in which tools were skipped or dialogs had nothing to compare.
    EXPECT_GT(compared, 1000);
}

} // namespace
