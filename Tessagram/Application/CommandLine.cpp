#include "Tessagram/Application/CommandLine.h"

#include "Tessagram/Application/TGApplication.h"
#include "Tessagramdb/BuildNumber.h"

#include <QCommandLineParser>

#include <cstdio>
#include <span>
#include <string_view>

namespace {

constexpr const char* kHelp = R"(Usage: tessagram [OPTION]... [FILE]...
Draws plans, elevations, details and parts at a scale, in real units.

Opens the given drawings and symbol libraries, or a new drawing. If the program
is already running, they open there.

  -h, --help     show this text and exit
  -v, --version  show the version and exit

Qt's own options, such as -platform and -style, work too.
Only errors are printed; QT_LOGGING_RULES=TX10=true adds routine lines and traces.
)";

} // namespace

bool AnswerCommandLine(int argc, char** argv)
{
    for (const std::string_view argument : std::span(argv, argc).subspan(argc > 0)) {
        if (argument == "--")
            break;
        if (argument == "--help" || argument == "-h") {
            std::fputs(kHelp, stdout);
            return true;
        }
        if (argument == "--version" || argument == "-v") {
            std::printf("%s %s (%ld)\n", TGApplication::kName, TGApplication::kVersion,
                        GetTessagramBuildNum());
            return true;
        }
    }
    return false;
}

CommandLine::CommandLine()
{
    QCommandLineParser parser;
    if (!parser.parse(QCoreApplication::arguments()))
        problem = parser.errorText();
    files = parser.positionalArguments();
}
