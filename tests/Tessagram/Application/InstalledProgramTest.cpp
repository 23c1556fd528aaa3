/*
 * Installs and packs the finished build as a user would get it, then checks the result from
 * outside, through processes and files. The first test installs into a temporary folder, moves the
 * tree and runs the program there; it also compares the installed files with the build folder and
 * the MIME types with the file translators. The second builds a package and reads the permissions
 * in its listing. Both use Execute, which waits without a time limit.
 */
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/LibraryStart.h"

#include <gmock/gmock.h>

#include <QCoreApplication>
#include <QDir>
#include <QProcess>
#include <QTemporaryDir>

using testing::AllOf;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;
using testing::StartsWith;

namespace {

struct Outcome
{
    int code;
    std::string output;
};

// Standard output and errors arrive in one string. The code is −1 if the program crashed, since an
// exit code means nothing then.
Outcome Execute(const QString& program, const QStringList& arguments, const QString& platform = "offscreen")
{
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_QPA_PLATFORM", platform);
    QProcess process;
    process.setProcessEnvironment(environment);
    process.setProcessChannelMode(QProcess::MergedChannels);
    process.start(program, arguments);
    EXPECT_TRUE(process.waitForFinished(-1));
    return {process.exitStatus() == QProcess::NormalExit ? process.exitCode() : -1,
            process.readAll().toStdString()};
}

QDir BuildFolder()
{
    return QDir(QCoreApplication::applicationDirPath() + "/..");
}

} // namespace

TEST(InstalledProgram, RunsFromWhereverItsTreeIsMovedAndNamesItsFileTypes)
{
    const QTemporaryDir folder;
    // The space in the name tests the quoting: Exec needs quotation marks around the path, while
    // TryExec takes it plain.
    const QString first = folder.filePath("first place");
    ASSERT_EQ(Execute("cmake", {"--install", BuildFolder().path(), "--prefix", first}).code, 0);
    QFile entry(first + "/share/applications/tessagram.desktop");
    ASSERT_TRUE(entry.open(QFile::ReadOnly));
    const QStringList lines = QString::fromUtf8(entry.readAll()).split('\n');
    EXPECT_TRUE(lines.contains("Exec=\"" + first + "/bin/tessagram\" %F"));
    EXPECT_TRUE(lines.contains("TryExec=" + first + "/bin/tessagram"));

    // From here on, the path written at installation no longer exists, so the program has to find
    // its files from its own place.
    ASSERT_TRUE(QDir().rename(first, folder.filePath("moved")));
    const QDir tree(folder.filePath("moved"));
    const QString program = tree.filePath("bin/tessagram");

    // There is no Qt platform of this name. Version and help have to be answered before a
    // graphical application is created.
    const Outcome version = Execute(program, {"--version"}, "no display");
    EXPECT_EQ(version.code, 0);
    EXPECT_THAT(version.output, MatchesRegex("Tessagram 10\\.0 \\([0-9]{6}\\)\n"));
    EXPECT_THAT(Execute(program, {"plan.tx10", "--help"}, "no display").output,
                StartsWith("Usage: tessagram"));
    const Outcome wrong = Execute(program, {"--colour"});
    EXPECT_EQ(wrong.code, 2);
    EXPECT_THAT(wrong.output, HasSubstr("colour"));

    EXPECT_EQ(QDir(tree.filePath("lib/tessagram/PlugIns")).entryList({"*.so"}),
              QDir(BuildFolder().filePath("PlugIns")).entryList({"*.so"}));
    EXPECT_EQ(QDir(tree.filePath("lib/tessagram/docs")).entryList({"drawing.md", "room-*.png"}),
              QDir(BuildFolder().filePath("docs")).entryList({"drawing.md", "room-*.png"}));

    QFile types(tree.filePath("share/mime/packages/tessagram.xml"));
    ASSERT_TRUE(types.open(QFile::ReadOnly));
    const QString described = types.readAll();
    ITGApplication();
    int count = 0;
    for (const auto& translator : FileTranslators()) {
        if (!translator->Name().startsWith("Tessagram"))
            continue;
        ++count;
        EXPECT_TRUE(described.contains("\"*." + translator->Extensions().first() + '"'));
    }
    // With one glob for each translator counted above, the file describes no further types.
    EXPECT_EQ(described.count("<glob "), count);
    EXPECT_EQ(described.count("<generic-icon "), described.count("<icon ")) << "a blank sheet in GNOME";
}

TEST(InstalledProgram, IsOpenToEveryUserWhateverTheUmaskOfItsPackage)
{
    const QTemporaryDir folder;
    // The shell takes the first argument after the script as $0, the build folder, and the second
    // as $1, where the package goes.
    const QString pack = R"(umask 077; cpack -G TGZ --config "$0/CPackConfig.cmake" -B "$1" \
                            -D "CPACK_INSTALL_CMAKE_PROJECTS=$0/desktop;Desktop;ALL;/"; tar -tvf "$1"/*.tar.gz)";
    const std::string listing = Execute("sh", {"-c", pack, BuildFolder().path(), folder.path()}).output;
    // A folder made under umask 077 would be drwx------, unless the installation sets its
    // permissions itself.
    EXPECT_THAT(listing, AllOf(HasSubstr("drwxr-xr-x"), Not(HasSubstr("drwx------"))));
}
