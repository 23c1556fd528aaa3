/*
 * Reads and writes a gradient library as a property list, and supplies the factory gradients from
 * the program's resources. Both sources go through the same parser, which takes one gradient from
 * each byte array. Load() falls back to the factory gradients if the file doesn't hold a map, and
 * moves such a file away before it saves. Whether that worked decides if Save() writes at all.
 */
#include "Tessagram/Controls/Gradients/GradientFile.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Bundle.h"
#include "Platform/PropertyList.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/LocalizedText.h"

#include <QFile>

#include <set>

namespace {

constexpr const char* kGradientsKey = "Gradients";

Gradients GradientsIn(const QVariant& root)
{
    Gradients gradients;
    const QVariantList records = root.toMap().value(kGradientsKey).toList();
    // The index counts skipped records too: a nameless gradient in the fourth place becomes
    // "Gradient 3", whatever comes before it.
    for (qsizetype index = 0; index < records.size(); ++index) {
        if (records[index].typeId() != QMetaType::QByteArray)
            continue;
        TGSimpleStream stream(records[index].toByteArray(), TGStreamBase::kWithHeader);
        TGGradient gradient;
        gradient.Get(stream);
        if (gradient.Name().isEmpty())
            gradient.SetName(u"Gradient %1"_qs.arg(index));
        gradients.emplace_back(gradient);
    }
    return gradients;
}

quint64 LookOf(const GradientRef& gradient)
{
    return gradient->GetGradientData().Hash();
}

} // namespace

Gradients FactoryGradients()
{
    const QByteArray file = Platform::Bundle(u":/Tessagram"_qs).Data(u"DefaultGradient.plist"_qs);
    return GradientsIn(Platform::PropertyList::Read(file));
}

Gradients GradientFile::Load()
{
    const QVariant root = Platform::PropertyList::ReadFile(mPath);
    // A map without gradients counts as readable and gives an empty library, not the factory one.
    const bool isReadable = root.typeId() == QMetaType::QVariantMap;
    const Gradients factory = FactoryGradients();
    Gradients library = isReadable ? GradientsIn(root) : factory;
    RemoveDuplicateFactoryGradients(library, factory);
    if (isReadable)
        return library;

    // This must come before Save(), which would otherwise overwrite the damaged file. A missing
    // file is replaced without a message.
    if (QFile::exists(mPath))
        SetDamagedFileAside();
    Save(library);
    return library;
}

void GradientFile::SetDamagedFileAside()
{
    QString aside = mPath + u".damaged"_qs;
    // Takes the first free name: ".damaged", then ".damaged2", ".damaged3" and so on, so earlier
    // copies are kept.
    for (int number = 2; QFile::exists(aside); ++number)
        aside = mPath + u".damaged"_qs + QString::number(number);
    // If the renaming fails, Save() does nothing from then on, and the user's file stays where it
    // is.
    mMayReplace = QFile::rename(mPath, aside);
    Error(LocalizedText(u"Your saved gradients could not be read."_qs),
          LocalizedText(u"The standard gradients are used instead. Your file has been kept as %1."_qs)
              .arg(mMayReplace ? aside : mPath));
}

void GradientFile::Save(const Gradients& gradients) const
{
    if (!mMayReplace)
        return;
    QVariantList records;
    for (const GradientRef& gradient : gradients) {
        TGSimpleStream stream(TGStreamBase::kWithHeader);
        gradient->Put(stream);
        records.append(stream.StreamData());
    }
    Platform::Error error;
    if (!Platform::PropertyList::WriteFile(mPath, QVariantMap{{kGradientsKey, records}}, &error))
        TGLogError("error: %s", qUtf8Printable(error.text));
}

void RemoveDuplicateFactoryGradients(Gradients& library, const Gradients& factory)
{
    // Suppose the factory gradients A and B look the same. A is seen first and stays; B is removed
    // if the library still has A or another gradient with that look. If B is the only one left, it
    // stays.
    std::set<quint64> seen;
    for (const GradientRef& gradient : factory) {
        const auto isTwin = [&](const GradientRef& other) {
            return other != gradient && LookOf(other) == LookOf(gradient);
        };
        if (!seen.insert(LookOf(gradient)).second && std::ranges::any_of(library, isTwin))
            std::erase(library, gradient);
    }
}
