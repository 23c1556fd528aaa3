#include "Tessagram/Documents/Printing/PageBoxes.h"

#include "Tessagramdb/DB/TGPrinting.h"

#include <QComboBox>
#include <QDoubleSpinBox>
#include <QIdentityProxyModel>
#include <QRadioButton>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>

using Platform::PrintInfo;

namespace {

/// The system knows papers in whole points.
bool AreAlike(const QSizeF& one, const QSizeF& other)
{
    const QSizeF off = one - other;
    return std::abs(off.width()) < 1 && std::abs(off.height()) < 1;
}

/// But for what a change of units has rounded away.
bool AreAlike(const QMarginsF& one, const QMarginsF& other)
{
    constexpr double kRounding = 0.4; // the boxes may count in hundredths of an inch
    const QMarginsF off = one - other;
    return std::max({std::abs(off.left()), std::abs(off.top()), std::abs(off.right()),
                     std::abs(off.bottom())}) < kRounding;
}

QSizeF SizeOf(const QVariant& paper)
{
    return paper.value<QPageSize>().size(QPageSize::Point);
}

/// When a name is typed the toolkit takes the next one that begins so, which may be "A3 Extra" for "A3". A
/// paper of several names has them in one, such as "Letter / ANSI A".
class ExactNameFirst : public QIdentityProxyModel
{
public:
    explicit ExactNameFirst(QComboBox& list) : QIdentityProxyModel(&list)
    {
        list.model()->setParent(this); // the list would delete it
        setSourceModel(list.model());
    }

    QModelIndexList match(const QModelIndex& start, int role, const QVariant& value, int hits,
                          Qt::MatchFlags flags) const override
    {
        const auto find = [&](const QVariant& text, Qt::MatchFlags how) {
            return QIdentityProxyModel::match(start, role, text, hits, how);
        };
        const bool isTyped = (flags & Qt::MatchTypeMask) == Qt::MatchStartsWith;
        const QString isAName = u"^%1( / .*)?$"_qs.arg(QRegularExpression::escape(value.toString()));
        const QModelIndexList exact =
            isTyped ? find(isAName, Qt::MatchRegularExpression | Qt::MatchWrap) : QModelIndexList();
        return exact.isEmpty() ? find(value, flags) : exact;
    }
};

void FindExactNames(QComboBox& list)
{
    const QSignalBlocker nothingIsChosen(list);
    const int current = list.currentIndex();
    list.setModel(new ExactNameFirst(list));
    list.setCurrentIndex(current);
}

void ShowPaper(QComboBox& papers, const QSizeF& size)
{
    if (AreAlike(SizeOf(papers.currentData()), size))
        return;
    int place = 0;
    while (place < papers.count() && !AreAlike(SizeOf(papers.itemData(place)), size))
        ++place;
    if (place == papers.count()) {
        const QPageSize paper(size * 25.4 / 72, QPageSize::Millimeter); // which gives it a name that tells
        papers.addItem(paper.name(), QVariant::fromValue(paper));
    }
    papers.setCurrentIndex(place);
}

} // namespace

PageBoxes::PageBoxes(const QWidget& dialog, const PrintInfo& job) : mDialog(dialog)
{
    if (auto* const papers = dialog.findChild<QComboBox*>(u"pageSizeCombo"_qs)) {
        FindExactNames(*papers);
        ShowPaper(*papers, job.format.paperSize);
    }
    mKnown = Page();
}

void PageBoxes::ReadChanges(PrintInfo& job)
{
    PrintInfo before, now;
    before.ReadFrom(mKnown);
    mKnown = Page();
    now.ReadFrom(mKnown);
    if (!AreAlike(before.format.paperSize, now.format.paperSize)) {
        job.format.paperSize = now.format.paperSize;
        job.format.paperName = now.format.paperName;
    }
    if (before.format.orientation != now.format.orientation)
        job.format.orientation = now.format.orientation;
    if (!AreAlike(before.margins, now.margins)) {
        job.margins = now.margins;
        TGPrinting::SetUsePrinterMargins(job.dictionary, false);
    }
}

QPageLayout PageBoxes::Page() const
{
    const auto* const units = mDialog.findChild<QComboBox*>(u"unitCombo"_qs);
    const auto* const papers = mDialog.findChild<QComboBox*>(u"pageSizeCombo"_qs);
    const auto* const landscape = mDialog.findChild<QRadioButton*>(u"landscape"_qs);
    if (!units || !papers || !landscape)
        return {};
    const auto unit = units->currentData().value<QPageLayout::Unit>();
    const auto length = [this](const QString& field) {
        const auto* const box = mDialog.findChild<QDoubleSpinBox*>(field);
        return box ? box->value() : 0;
    };
    auto paper = papers->currentData().value<QPageSize>();
    if (!paper.isValid()) { // its size is typed, as it lies
        const QSizeF size(length(u"pageWidth"_qs), length(u"pageHeight"_qs));
        paper = QPageSize(landscape->isChecked() ? size.transposed() : size, QPageSize::Unit(unit));
    }
    QPageLayout page(paper, landscape->isChecked() ? QPageLayout::Landscape : QPageLayout::Portrait, {},
                     unit);
    page.setMode(QPageLayout::FullPageMode); // takes any margins
    page.setMargins({length(u"leftMargin"_qs), length(u"topMargin"_qs), length(u"rightMargin"_qs),
                     length(u"bottomMargin"_qs)});
    return page;
}
