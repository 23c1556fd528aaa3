/*
 * Checks the loading of plug-ins with real shared libraries, which Build compiles during the test
 * from the one source in kPlugIn. Macros choose what each library exports and which version and
 * identifiers it returns. Loaded libraries add their calls to PLUG_INS, so one string shows which
 * of them were called and in what order. The list from TGExternal::All() outlives a test, so the
 * tests compare its size with the size before.
 */
#include "Tessagramdb/External/PlugIns.h"

#include "Harness/AlertAnswers.h"
#include "Tessagramdb/External/TGExternal.h"

#include <gmock/gmock.h>

#include <QDir>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <QUrl>

#include <cstdlib>
#include <string>

using testing::ElementsAre;

namespace {

// The plug-in reports its calls in an environment variable, since it is not linked with the program.
const char* const kPlugIn = R"(
#include <cstdlib>
#include <string>
class TGExternal;
static void Report(std::string word)
{
    const char* before = getenv("PLUG_INS");
    setenv("PLUG_INS", ((before ? before : "") + word + NAME + " ").c_str(), 1);
}
#ifndef NO_VERSION
int XTNLVersion() { return VERSION; }
#endif
std::string XTNLIdentifier() { return ID; }
std::string XTNLVendorID() { return VENDOR; }
#ifdef OLD
long XTNLInitialize() { Report("old "); return 0; }
#elif !defined(NO_INITIALIZE)
long XTNLInitializeParam(TGExternal* external) { Report(external ? "starts " : "has no external "); return 0; }
long XTNLDidFinishLaunchingNotification() { Report("hears "); return 0; }
#endif
)";

class PlugIns : public testing::Test
{
protected:
    // The environment belongs to the whole process and Report appends to it, so calls from an
    // earlier test would otherwise still be in the string.
    PlugIns() { unsetenv("PLUG_INS"); }

    QString Build(const QString& name, QStringList definitions = {})
    {
        QFile source(folder.filePath("plugin.cpp"));
        EXPECT_TRUE(source.open(QFile::WriteOnly) && source.write(kPlugIn) > 0);
        source.close();
        const QString path = folder.filePath(name + ".so");
        QDir().mkpath(QFileInfo(path).path());
        // The quotes are part of the macro, which has to expand to a string literal. QProcess
        // starts the compiler without a shell, so they arrive unchanged.
        const QString uuid = "\"8fa3f504-9bcb-11ec-b4e7-787b8abf1d03\"";
        QStringList arguments{"-std=c++20",
                              "-shared",
                              "-fPIC",
                              "-o",
                              path,
                              source.fileName(),
                              "-DNAME=\"" + QFileInfo(path).baseName() + '"'};
        for (const auto& [key, value] :
             {std::pair{"VERSION", QString("1")}, {"ID", uuid}, {"VENDOR", uuid}}) {
            // A default is left out when the test defines the same macro, since the compiler would
            // otherwise get two values for it. With -DVERSION=2, only ID and VENDOR are added.
            if (definitions.filter(QString("-D%1=").arg(key)).isEmpty())
                arguments.append(QString("-D%1=%2").arg(key, value));
        }
        QProcess compiler;
        compiler.start("c++", arguments + definitions);
        EXPECT_TRUE(compiler.waitForFinished(-1) && compiler.exitCode() == 0)
            << compiler.readAllStandardError().constData();
        return path;
    }

    QTemporaryDir folder;
};

} // namespace

TEST_F(PlugIns, AreLoadedInTheOrderOfTheirNamesAndHearOfTheLaunch)
{
    const auto before = TGExternal::All().size();
    Build("two");
    // This one is first by name and has an unusable identifier, so it also shows that a failure
    // does not keep the later ones from loading.
    Build("one", {"-DID=\"no uuid\""});
    Build("inner/four");
    Build("three");
    LoadPlugIns(folder.path(), false);
    LoadPlugIns(folder.filePath("inner"), true);
    TellPlugInsOfLaunch();
    // The launch is announced in the order of loading, not of names: four comes last because its
    // folder was loaded second.
    EXPECT_STREQ(getenv("PLUG_INS"), "starts three starts two starts four hears three hears two hears four ");
    ASSERT_EQ(TGExternal::All().size(), before + 3);
    EXPECT_EQ(TGExternal::All().back()->userFacingName(), "four");
    EXPECT_EQ(TGExternal::All().back()->vendorName(), "Unknown");
}

TEST_F(PlugIns, SayWhatIsWrongWithThem)
{
    const struct
    {
        QString definition;
        const char* problem;
    } cases[] = {
        {"-DNO_VERSION", "XTNL doesn't have a visible XTNLVersion()"},
        {"-DVERSION=2", "XTNL version should be kXTNLNSBundleVersion_v1_0."},
        {"-DID=\"\"", "Can't get XTNLIdentifier."},
        {"-DVENDOR=\"nobody\"", "Can't load XTNL vendor ID.  Vendor ID is not a valid UUID."},
        {"-DNO_INITIALIZE", "Couldn't find XTNLInitialize() or XTNLInitializeParam(TGExternal*)"},
    };
    const auto before = TGExternal::All().size();
    int number = 0;
    for (const auto& [definition, problem] : cases) {
        // Each library gets a path of its own, as the system may hand back a library already
        // loaded from the same path.
        const QUrl file = QUrl::fromLocalFile(Build(QString("wrong%1").arg(number++), {definition}));
        EXPECT_THAT([&] { loadXTNLWithURL(file); }, testing::ThrowsMessage<std::invalid_argument>(problem));
    }
    EXPECT_THROW(loadXTNLWithURL(QUrl::fromLocalFile(folder.filePath("plugin.cpp"))), std::invalid_argument);
    EXPECT_EQ(TGExternal::All().size(), before);
    // Most of these libraries have an initializer that would report its call. The variable is
    // still unset, so version, identifier and vendor are checked before anything is started.
    EXPECT_EQ(getenv("PLUG_INS"), nullptr);
}

TEST_F(PlugIns, OfTheOlderFormAreLoadedWithAWarning)
{
    // The answer has to be ready before loading, which shows the alert.
    const AlertAnswers answers({"OK"});
    const QString path = Build("older", {"-DOLD"});
    loadXTNLWithURL(QUrl::fromLocalFile(path));
    EXPECT_STREQ(getenv("PLUG_INS"), "old older ");
    ASSERT_EQ(answers.Texts().size(), 1);
    EXPECT_TRUE(answers.Texts().front().contains("The plugin older must be updated"));
    EXPECT_TRUE(answers.Texts().front().endsWith("Plugin path: " + path));
}
