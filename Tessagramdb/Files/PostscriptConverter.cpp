/*
 * Pipes PostScript through the gs program and returns the PDF that it prints. A preview table
 * around the code is removed first, and data that does not start with "%!" never reaches the
 * interpreter. A failure on the way gives a null array.
 */
#include "Tessagramdb/Files/PostscriptConverter.h"

#include "QuorCommon/TGLog.h"

#include <QProcess>
#include <QProcessEnvironment>
#include <QTemporaryDir>
#include <QtEndian>

namespace {

constexpr int kTimeLimit = 30'000; // milliseconds
constexpr int kLongestReport = 500;

/// Some files start with a table that contains the position of the PostScript code.
QByteArray WithoutPreview(const QByteArray& file)
{
    constexpr int kHeaderSize = 30;
    if (!file.startsWith("\xC5\xD0\xD3\xC6") || file.size() < kHeaderSize)
        return file;
    // The code's position is at byte 4 and its length at byte 8, both little-endian; the size test
    // above keeps these reads inside the file.
    const auto field = [&file](int place) { return qFromLittleEndian<quint32>(file.constData() + place); };
    return file.mid(qsizetype(field(4)), qsizetype(field(8)));
}

} // namespace

QByteArray PostscriptToPDF(const QByteArray& file)
{
    const QByteArray postscript = WithoutPreview(file);
    if (!postscript.startsWith("%!"))
        return {};

    // The safe mode allows a file to read, change and delete what is in the folder for temporary files.
    const QTemporaryDir folder;
    if (!folder.isValid())
        return {};
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const QString& name : {QStringLiteral("TMPDIR"), QStringLiteral("TEMP")})
        environment.insert(name, folder.path());

    QProcess interpreter;
    interpreter.setProcessEnvironment(environment);
    QByteArray report;
    // Only the last 500 bytes are kept, so a talkative program cannot fill the memory.
    QObject::connect(&interpreter, &QProcess::readyReadStandardError, &interpreter,
                     [&] { report = (report + interpreter.readAllStandardError()).right(kLongestReport); });
    // What the program prints goes to the error channel, because the PDF itself uses standard
    // output.
    interpreter.start(QStringLiteral("gs"),
                      {QStringLiteral("-dSAFER"), QStringLiteral("-dBATCH"), QStringLiteral("-dNOPAUSE"),
                       QStringLiteral("-dEPSCrop"), QStringLiteral("-dAutoRotatePages=/None"),
                       QStringLiteral("-q"), QStringLiteral("-sDEVICE=pdfwrite"),
                       QStringLiteral("-sstdout=%stderr"), QStringLiteral("-sOutputFile=-"),
                       QStringLiteral("-")});
    interpreter.write(postscript);
    // Marks the end of the input, which the interpreter reads from the pipe.
    interpreter.closeWriteChannel();
    // Also true if gs could not be started. The process is then killed and waited for, so that it
    // is not running when the folder is removed.
    if (!interpreter.waitForFinished(kTimeLimit) || interpreter.exitStatus() != QProcess::NormalExit ||
        interpreter.exitCode() != 0) {
        TGLogError("PostScript could not be converted: %s", report.constData());
        interpreter.kill();
        interpreter.waitForFinished();
        return {};
    }
    const QByteArray pdf = interpreter.readAllStandardOutput();
    return pdf.startsWith("%PDF") ? pdf : QByteArray();
}
