#pragma once

#include "BMUtilities/CHashBase.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <QString>
#include <QVariantMap>

#include <array>

/// A named set of attributes, with switches for those that the style applies to objects.
class TGAttributeStyle : public CHashBase
{
public:
    /// A thin black line, with all switches on.
    TGAttributeStyle();

    const QString& Name() const { return mName; }
    void SetName(const QString& name) { Set(mName, name); }
    const TGSharedResource<TGAttributeRec>& Attributes() const { return mAttributes; }
    void SetAttributes(const TGAttributeRec& attributes)
    {
        Set(mAttributes, TGSharedResource<TGAttributeRec>(attributes));
    }

    bool PenColorOn() const { return mOn[kPenColor]; }
    void SetPenColorOn(bool on) { Set(mOn[kPenColor], on); }
    bool PenPatternOn() const { return mOn[kPenPattern]; }
    void SetPenPatternOn(bool on) { Set(mOn[kPenPattern], on); }
    bool LineWtOn() const { return mOn[kLineWeight]; }
    void SetLineWtOn(bool on) { Set(mOn[kLineWeight], on); }
    bool ArrowsOn() const { return mOn[kArrows]; }
    void SetArrowsOn(bool on) { Set(mOn[kArrows], on); }
    bool DashesOn() const { return mOn[kDashes]; }
    void SetDashesOn(bool on) { Set(mOn[kDashes], on); }
    bool PenAlphaOn() const { return mOn[kPenAlpha]; }
    void SetPenAlphaOn(bool on) { Set(mOn[kPenAlpha], on); }
    bool FillColorOn() const { return mOn[kFillColor]; }
    void SetFillColorOn(bool on) { Set(mOn[kFillColor], on); }
    bool FillPatternOn() const { return mOn[kFillPattern]; }
    void SetFillPatternOn(bool on) { Set(mOn[kFillPattern], on); }
    bool HatchesOn() const { return mOn[kHatches]; }
    void SetHatchesOn(bool on) { Set(mOn[kHatches], on); }
    bool FillAlphaOn() const { return mOn[kFillAlpha]; }
    void SetFillAlphaOn(bool on) { Set(mOn[kFillAlpha], on); }
    bool Valid() const { return true; }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    /// In the order of the drawing file.
    enum Switch {
        kPenColor,
        kPenPattern,
        kLineWeight,
        kArrows,
        kDashes,
        kPenAlpha,
        kFillColor,
        kFillPattern,
        kHatches,
        kFillAlpha,
        kSwitchCount
    };

    TGSharedResource<TGAttributeRec> mAttributes; // never null
    QString mName;
    std::array<bool, kSwitchCount> mOn;
};

/// Converts to and from an entry of the table of styles. Reading throws std::runtime_error if the entry is
/// not a style.
QVariantMap CreateDictionaryFromElement(const TGAttributeStyle& style);
void CreateElementFromDictionary(const QVariantMap& dictionary, TGAttributeStyle& style);
