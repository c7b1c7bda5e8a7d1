/*
 * Describes figures for reading and turns the names in them into indexes. AfterRead resolves
 * parents, slots and tracks once, so that SkeletonGraphic need not search for them in every pose.
 * What does not fit is logged and gets -1, which the graphic treats as a root bone or skips. Skins
 * stay keyed by name and are searched through FindPart.
 */
#include "engine/anim/SkeletonData.h"

#include "engine/app/Log.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

void Bone::Describe(Type<Bone>& type)
{
    type.Field("name", &Bone::name);
    type.Field("parent", &Bone::parent);
    type.Field("position", &Bone::position);
    type.Field("rotation", &Bone::rotation);
    type.Field("scale", &Bone::scale);
}

void SkinPart::Describe(Type<SkinPart>& type)
{
    type.Field("sprite", &SkinPart::sprite);
    type.Field("position", &SkinPart::position);
    type.Field("rotation", &SkinPart::rotation);
    type.Field("scale", &SkinPart::scale);
}

void Slot::Describe(Type<Slot>& type)
{
    type.Field("name", &Slot::name);
    type.Field("bone", &Slot::bone);
    type.Field("color", &Slot::color);
}

void PoseTrack::Describe(Type<PoseTrack>& type)
{
    type.Base<KeyTrack>();
    type.Field("of", &PoseTrack::of);
    type.Field("value", &PoseTrack::value);
}

void SkeletonAnimation::Describe(Type<SkeletonAnimation>& type)
{
    type.Field("length", &SkeletonAnimation::length);
    type.Field("tracks", &SkeletonAnimation::tracks);
}

void SkeletonData::Describe(Type<SkeletonData>& type)
{
    type.Base<DataAsset>();
    type.Field("bones", &SkeletonData::bones);
    type.Field("slots", &SkeletonData::slots);
    type.Field("skins", &SkeletonData::skins);
    type.Field("animations", &SkeletonData::animations);
}

namespace {

template <class Part> int IndexOf(const std::vector<Part>& parts, const std::string& name)
{
    // Of several parts with one name the first is found.
    const auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& part) { return part.name == name; });
    return found == parts.end() ? -1 : static_cast<int>(found - parts.begin());
}

} // namespace

void SkeletonData::AfterRead()
{
    const auto complain = [this](const std::string& what) { Log::Error(Name() + ": " + what); };
    for (std::size_t i = 0; i < bones.size(); ++i) {
        Bone& bone = bones[i];
        bone.parentIndex = BoneIndex(bone.parent);
        // A pose builds bones in list order from their parents' finished places, so bone 2 may
        // hang on 0 or 1 only. One that breaks this becomes a root.
        if (!bone.parent.empty() && (bone.parentIndex < 0 || std::size_t(bone.parentIndex) >= i)) {
            complain("the bone '" + bone.name + "' must come after its parent");
            bone.parentIndex = -1;
        }
    }
    for (Slot& slot : slots) {
        slot.boneIndex = BoneIndex(slot.bone);
        if (slot.boneIndex < 0) {
            complain("the slot '" + slot.name + "' hangs on no bone");
        }
    }
    for (auto& [name, animation] : animations) {
        float lastKey = 0;
        for (PoseTrack& track : animation.tracks) {
            // The kind of value decides which list is searched, since a slot and a bone may share
            // a name such as "body".
            const bool isOfSlot = track.value == PoseValue::Color || track.value == PoseValue::Alpha;
            track.index = isOfSlot ? IndexOf(slots, track.of) : BoneIndex(track.of);
            if (track.index < 0) {
                complain("the animation '" + name + "' moves '" + track.of + "', which is not there");
            }
            // Tracks whose target is missing count for the length too.
            lastKey = std::max(lastKey, track.Length());
        }
        if (animation.length <= 0) {
            animation.length = lastKey;
        }
    }
}

int SkeletonData::BoneIndex(const std::string& name) const
{
    return IndexOf(bones, name);
}

const SkinPart* SkeletonData::FindPart(const std::string& skin, const std::string& slot) const
{
    // The skin itself goes before "default". An entry without a sprite counts as found, so a skin
    // can leave a slot blank that "default" fills.
    for (const std::string& name : { skin, std::string("default") }) {
        if (const auto* parts = skins.Find(name)) {
            if (const SkinPart* part = parts->Find(slot)) {
                return part;
            }
        }
    }
    return nullptr;
}

} // namespace engine
