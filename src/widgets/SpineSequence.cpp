#include "widgets/SpineSequence.h"

#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"

namespace vistoro {

void SpineItem::Describe(engine::Type<SpineItem>& type)
{
    type.Field("AnimName", &SpineItem::AnimName);
    type.Field("IsLoop", &SpineItem::IsLoop);
    type.Field("CallBack", &SpineItem::CallBack);
}

void SpineSequence::Describe(engine::Type<SpineSequence>& type)
{
    type.Base<Component>();
    type.Field("Skin", &SpineSequence::Skin);
    type.Field("IsFlipX", &SpineSequence::IsFlipX);
    type.Field("IsFlipY", &SpineSequence::IsFlipY);
    type.Field("SpineGraphic", &SpineSequence::SpineGraphic);
    type.Field("SequenceAnimList", &SpineSequence::SequenceAnimList);
}

void SpineSequence::Init(const std::string& skin)
{
    if (!skin.empty()) {
        Skin = skin;
    }
    SpineGraphic->SetInitialSkin(Skin);
    SpineGraphic->SetInitialFlip(IsFlipX, IsFlipY);
    SpineGraphic->Initialize();
    currentIndex = 0;
    playing.reset();
}

void SpineSequence::PlaySequence()
{
    const SpineItem& item = SequenceAnimList.at(currentIndex);
    playing = SpineGraphic->Play(0, item.AnimName, item.IsLoop);
    playing->ended.Add({ this, &SpineSequence::OnItemEnded });
}

void SpineSequence::OnItemEnded()
{
    const auto ended = playing;
    ended->ended.Clear(); // a looping one goes on, but has been told of
    SequenceAnimList.at(currentIndex).CallBack();
    const bool isReplaced = playing != ended; // by what was just called
    if (!isReplaced && currentIndex + 1 < SequenceAnimList.size()) {
        ++currentIndex;
        PlaySequence();
    }
}

void SpineSequence::ResetToSetupPos()
{
    SpineGraphic->ClearTracks();
}

} // namespace vistoro
