#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QString>
#include <QVariantMap>

#include <memory>

class DictionaryAdapter;
class TGColor;
class TGDB;
class TGStreamBase;

/// A list of objects, and how they are shown, printed, snapped to and protected. A drawing keeps its layers
/// in order; the first one is drawn first.
///
/// Setters post no notifications and repaint nothing; they only note that the drawing has changed.
class TGLayer
{
public:
    /// Creates a layer for the drawing, without adding it to the drawing's layers.
    static std::shared_ptr<TGLayer> Create(TGPtr<TGDB> db);
    static std::shared_ptr<TGLayer> Create(DictionaryAdapter* adapter, const QVariantMap& dictionary);

    const TGUUID& LayerID() const { return mID; }
    void SetLayerID(const TGUUID& id) { Set(mID, id); }
    const QString& Name() const { return mName; }
    void SetName(const QString& name) { Set(mName, name); }
    /// Returns a list that shares the layer's objects.
    TGObjectList LayerList() const { return mList; }
    void SetLayerList(TGObjectList list);
    TGPtr<TGDB> Owner() const { return mOwner; }

    bool Visible() const { return mVisible; }
    bool Gray() const { return mGray; }
    bool Transparent() const { return mTransparent; }
    bool Locked() const { return mLocked; }
    bool Printable() const { return mPrintable; }
    bool Snapable() const { return mSnapable; }
    void SetVisible(bool on) { Set(mVisible, on); }
    void SetGray(bool on) { Set(mGray, on); }
    void SetTransparent(bool on) { Set(mTransparent, on); }
    void SetLocked(bool on) { Set(mLocked, on); }
    void SetPrintable(bool on) { Set(mPrintable, on); }
    void SetSnapable(bool on) { Set(mSnapable, on); }

    /// Opacity, 0 to 1.
    double Alpha() const { return mAlpha; }
    void SetAlpha(double alpha) { Set(mAlpha, alpha); }

    /// The layer's own color; null if it has none. Setting a null color removes it.
    const TGSharedResource<TGColor>& Color() const { return mColor; }
    void SetColor(const TGSharedResource<TGColor>& color) { SetLayerColor(color != nullptr, color); }
    void SetLayerColor(bool on, const TGSharedResource<TGColor>& color);
    bool LayerHasCustomColor() const { return mHasColor && mColor; }

    /// The layer's own scale, or the drawing's default scale.
    double EffectiveScale() const;
    /// Setting the drawing's default scale removes the layer's own scale.
    void SetEffectiveScale(double scale);
    bool HasCustomScale() const;
    void SetCustomScale(double scale);
    QString ScaleString() const;
    void SetScaleString(const QString& text) { Set(mScaleString, text); }

    void Compact() { mList.Compact(); }

    void Put(TGObjectTest test, TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

    /// The state that ShowHideAllLayers restores. Not saved.
    struct KeptState
    {
        bool kept = false;
        bool visible = false;
        bool gray = false;
    };
    KeptState& Kept() { return mKept; }

private:
    TGLayer() = default;

    template <typename T>
    void Set(T& field, const T& value)
    {
        field = value;
        NoteChange();
    }
    void NoteChange();
    void ScaleChanged(double before);

    TGUUID mID;
    TGPtr<TGDB> mOwner;
    QString mName;
    TGObjectList mList;
    bool mVisible = true;
    bool mPrintable = true;
    bool mSnapable = true;
    bool mGray = false;
    bool mTransparent = false;
    bool mLocked = false;
    bool mHasColor = false;
    bool mHasScale = false;
    double mAlpha = 1;
    double mScale = 0;
    TGSharedResource<TGColor> mColor;
    QString mScaleString = QStringLiteral("");
    KeptState mKept;
};
