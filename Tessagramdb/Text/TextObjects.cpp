#include "Tessagramdb/Text/TextObjects.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

TGTextDataRef TGObject::TextData() const
{
    const auto* text = RecordAs<TGTextDataRef>();
    return text ? *text : TGTextDataRef::None();
}

void TGObject::SetTextData(const TGTextDataRef& data)
{
    ReplaceRecord(data);
}

double MapTextAngle(double angle, const TGRect&, const TGRect& from, const TGRect& to)
{
    return MapTurnedAngle(angle, from, to);
}

namespace {

bool ReadsLeftToRight(const TGText& text)
{
    // Rounding must not decide about an upright text: it counts as left to right when it runs downwards.
    constexpr double kUpright = 1e-9;
    const double cosine = std::cos(text.Angle());
    return std::abs(cosine) < kUpright ? std::sin(text.Angle()) > 0 : cosine > 0;
}

} // namespace

void InitTextReadingDirection(const TGObjectSpec& object, std::vector<TGObjectSpec>& texts,
                              std::vector<bool>& leftToRight, std::vector<double>& angles)
{
    const TGText* text = object->TextData();
    if (!text)
        return;
    texts.push_back(object);
    leftToRight.push_back(ReadsLeftToRight(*text));
    angles.push_back(text->Angle());
}

void PreserveTextReadingDirection(std::vector<TGObjectSpec>& texts, std::vector<bool>& leftToRight,
                                  std::vector<double>&)
{
    for (std::size_t i = 0; i < texts.size() && i < leftToRight.size(); ++i) {
        TGText* text = texts[i]->TextData();
        if (!text || text->TrueFlip() || ReadsLeftToRight(*text) == leftToRight[i])
            continue;
        double angle = text->Angle() + std::numbers::pi;
        MakeAnglePositive(angle);
        texts[i]->SetRotationAngle(angle);
    }
}
