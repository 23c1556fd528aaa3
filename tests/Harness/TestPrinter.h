#pragma once

#include <QByteArray>
#include <QMargins>
#include <QPageSize>
#include <QSize>

#include <vector>

/// The one printer that the program finds as long as this exists, whatever the machine has.
class TestPrinter
{
public:
    /// Its usual paper comes first. In points, of the upright paper. It may take any size up to a largest
    /// one.
    TestPrinter(const std::vector<QPageSize::PageSizeId>& papers, const QMargins& margins,
                const QSize& largest = {});
    ~TestPrinter();
    TestPrinter(const TestPrinter&) = delete;

    /// The last print, as a PDF file.
    QByteArray printed;
};
