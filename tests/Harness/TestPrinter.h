#pragma once

#include <QByteArrayList>
#include <QMargins>
#include <QPageSize>
#include <QSize>

#include <vector>

/// Replaces the machine's printers with a single one during the lifetime of this object. Unless told
/// otherwise, it prints on both sides of the paper.
class TestPrinter
{
public:
    /// The first paper is the default. Each one also exists as "(Full Bleed)", without margins. All sizes are
    /// in points, in portrait orientation. With a largest size, the printer also accepts custom sizes up to
    /// it.
    TestPrinter(const std::vector<QPageSize::PageSizeId>& papers, const QMargins& margins,
                const QSize& largest = {});
    ~TestPrinter();
    TestPrinter(const TestPrinter&) = delete;

    /// The last print job, as a PDF file, and its options in the form "name=value".
    QByteArray printed;
    QByteArrayList options;
    /// The reason why it refuses all jobs. Empty if it accepts them.
    QByteArray refusal;
};
