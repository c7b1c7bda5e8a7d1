#include "engine/render/Look.h"
#include "engine/assets/AssetResolver.h"
#include "engine/json/Json.h"
#include "support/TestApp.h"

namespace engine {
namespace {

class LookTest : public test::AppTest { };

TEST_F(LookTest, ComesAsDataAndIsCopiedForOneGraphic)
{
    AssetResolver resolver({});
    const Json data = Json::Parse(R"({ "type": "Look", "kind": "GrayPicture", "values": { "_Slider": [5] } })");
    const auto asset = DataAsset::Read(data, resolver, "gray");
    const Look& look = dynamic_cast<const Look&>(*asset);
    EXPECT_EQ(look.GetFloat("_Slider"), 5);
    EXPECT_EQ(look.GetFloat("_Gray"), 1); // full colour until told otherwise
    const Ref<Look> copy = look.Copy();
    copy->SetFloat("_Gray", 0);
    EXPECT_EQ(copy->GetFloat("_Slider"), 5);
    EXPECT_EQ(look.GetFloat("_Gray"), 1);
}

} // namespace
} // namespace engine
