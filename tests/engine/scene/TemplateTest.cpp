#include "support/TestApp.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleWriter.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

class Part : public Component {
public:
    static void Describe(Type<Part>& type)
    {
        type.Base<Component>();
        type.Field("number", &Part::number);
        type.Field("text", &Part::text);
        type.Field("color", &Part::color);
        type.Field("other", &Part::other);
        type.Field("part", &Part::part);
        type.Field("parts", &Part::parts);
        type.Field("onClick", &Part::onClick);
        type.Operation("Press", &Part::Press);
    }
    void Press() { ++presses; }
    void OnCreate() override { numberOfOther = part ? part->number : -1; }

    int number = 7;
    std::string text;
    Color color;
    Ref<Object> other;
    Ref<Part> part;
    std::vector<Ref<Part>> parts;
    Actions onClick;
    int presses = 0;
    int numberOfOther = 0;
};

class HalfWritten : public Component {
public:
    static void Describe(Type<HalfWritten>& type) { type.Base<Component>(); }
    virtual std::string Name() const = 0;
};

class TemplateTest : public test::AppTest {
protected:
    TemplateTest()
    {
        TypeRegistry::Register<Part>();
        TypeRegistry::Register<HalfWritten>();
    }

    /// Puts the templates into a bundle and copies the one named "Main".
    Ref<Object> Make(std::initializer_list<std::pair<const char*, const char*>> templates)
    {
        BundleWriter writer("test");
        for (const auto& [name, text] : templates) {
            writer.AddText(AssetType::Template, name, text);
        }
        const Ref<Bundle> bundle = Bundle::FromMemory(writer.Finish(), "test");
        return Instantiate(bundle->Find<Template>("Main"));
    }
    std::string Complaints()
    {
        std::string all;
        for (const std::string& line : TakeComplaints()) {
            all += line + "\n";
        }
        return all;
    }
};

constexpr const char* Button = R"({
    "name": "Button",
    "rect": { "size": [100, 40] },
    "components": [ { "type": "Part", "number": 1, "part": "Label" } ],
    "children": [ { "name": "Label", "components": [ { "type": "Part", "number": 2, "text": "plain" } ] } ]
})";

TEST_F(TemplateTest, FillsEverythingBeforeAnyCodeRuns)
{
    const Ref<Object> made = Make({ { "Main", R"({
        "name": "View", "tag": "views",
        "components": [ { "type": "Part", "other": "Box/Inner", "part": "Inner", "parts": [ "Inner", "." ],
                          "color": "#FF000080", "onClick": [ "Inner:Press" ] } ],
        "children": [ { "name": "Box", "active": false, "children": [
            { "name": "Inner", "components": [ { "type": "Part", "number": 3 } ] } ] } ]
    })" } });
    EXPECT_EQ(made->Name(), "View(Clone)");
    EXPECT_EQ(made->Tag(), "views");
    const Ref<Part> part = made->GetComponent<Part>();
    const Ref<Object> inner = made->Find("Box/Inner");
    EXPECT_EQ(part->number, 7);
    EXPECT_EQ(part->numberOfOther, 3);
    EXPECT_EQ(part->other, inner);
    EXPECT_EQ(part->parts, (std::vector<Ref<Part>> { inner->GetComponent<Part>(), part }));
    EXPECT_EQ(part->color, Color(1, 0, 0, 128 / 255.0f));
    part->onClick();
    EXPECT_EQ(inner->GetComponent<Part>()->presses, 1);
    EXPECT_FALSE(made->Find("Box")->IsActive());
}

TEST_F(TemplateTest, IncludedTemplatesAreChangedPlaceByPlace)
{
    const Ref<Object> made = Make({ { "Button", Button }, { "Main", R"({
        "name": "Dialog",
        "components": [ { "type": "Part", "part": "Yes/Label" } ],
        "children": [
            { "include": "Button", "name": "Yes", "rect": { "position": [0, 80] },
              "components": [ { "type": "Part", "number": 5 } ],
              "children": [ { "name": "Icon" } ],
              "set": { "Label": { "Part": { "text": "Yes!" }, "active": false, "children": [ { "include": "Button" } ] }, "": { "rect": { "size": [200, 40] } } } },
            { "include": "Button", "name": "No" }
        ]
    })" } });
    const Ref<Object> yes = made->Find("Yes"), no = made->Find("No");
    EXPECT_EQ(yes->Find("Label")->GetComponent<Part>()->text, "Yes!");
    EXPECT_EQ(no->Find("Label")->GetComponent<Part>()->text, "plain");
    EXPECT_FALSE(yes->Find("Label")->IsActive());
    EXPECT_TRUE(yes->Find("Icon"));
    EXPECT_TRUE(yes->Find("Label/Button/Label"));
    EXPECT_EQ(RectTransform::Of(yes)->SizeDelta(), Vector2(200, 40));
    EXPECT_EQ(RectTransform::Of(yes)->AnchoredPosition(), Vector2(0, 80));
    EXPECT_EQ(RectTransform::Of(no)->SizeDelta(), Vector2(100, 40));

    // Each button means its own label, although both labels have the same name.
    EXPECT_EQ(no->GetComponent<Part>()->part, no->Find("Label")->GetComponent<Part>());
    EXPECT_EQ(made->GetComponent<Part>()->part, yes->Find("Label")->GetComponent<Part>());
    EXPECT_EQ(yes->Components().size(), 2);
}

/// Whatever is wrong costs one line that says where it stands, and the rest loads.
TEST_F(TemplateTest, MistakesAreNamedWithTheirLine)
{
    const std::pair<const char*, const char*> cases[] = {
        { R"("components": [ { "type": "Prat" } ])", "Main.json:2: there is no component 'Prat'" },
        { R"("components": [ { "type": "HalfWritten" } ])", "Main.json:2: the component 'HalfWritten' is abstract" },
        { R"("components": [ { "type": "Part",
             "numbr": 3 } ])",
            "Main.json:3: Part: there is no member 'numbr'" },
        { R"("components": [ { "type": "Part", "number": "many" } ])",
            "Main.json:2: Part: number: A number is expected" },
        { R"("components": [ { "type": "Part", "part": "Nobody" } ])",
            "Main.json:2: Part: there is nothing fitting named 'Nobody'" },
        { R"("components": [ { "type": "Part", "onClick": [ ".:Jump" ] } ])",
            "Main.json:2: Part: there is no operation '.:Jump'" },
        { R"("components": [ { "type": "Part", "color": "mud" } ])",
            "Main.json:2: Part: color: There is no colour 'mud'" },
        { R"("rect": { "anchor": "middle" })", "Main.json:2: rect: there is no anchor 'middle'" },
        { R"("rect": { "widht": 3 })", "Main.json:2: a rect has no 'widht'" },
        { R"("children": [ { "include": "Button",
             "rect": { "position": [0, 80],
                       "anchor": "middle" } } ])",
            "Main.json:4: rect: there is no anchor 'middle'" },
        { R"("childs": [])", "Main.json:2: an object has no 'childs'" },
        { R"("children": [ { "include": "Lost" } ])", "Main.json:2: there is no template 'Lost' to include" },
        { R"("children": [ { "include": "Button", "set": { "Lable": { "active": false } } } ])",
            "Main.json:2: 'set' changes the object 'Lable', which 'Button' does not have" },
        { R"("children": [ { "include": "Button", "set": { "Label": { "Image": {} } } } ])",
            "Main.json:2: 'set' changes the component 'Image', which 'Label' does not have" },
        { R"("children": [ { "include": "Main" } ])", "Main.json:1: the template 'Main' includes itself" },
        { R"("active": "perhaps")", "Main.json:2: active: A number is expected" },
    };
    for (const auto& [mistake, complaint] : cases) {
        const std::string text =
            std::string("{ \"name\": \"View\",\n") + mistake + ",\n\"transform\": { \"position\": [ 5, 0 ] } }";
        const Ref<Object> made = Make({ { "Button", Button }, { "Main", text.c_str() } });
        EXPECT_EQ(Complaints(), "Template/" + std::string(complaint) + "\n");
        EXPECT_EQ(made->Name(), "View(Clone)");
    }
}

TEST_F(TemplateTest, AFewLinesCannotMakeMillionsOfObjects)
{
    BundleWriter writer("flood");
    std::string name = "Drop";
    writer.AddText(AssetType::Template, name, "{}");
    for (int level = 0; level < 10; ++level) {
        std::string text = "{ \"children\": [ {}";
        for (int i = 0; i < 10; ++i) {
            text += ", { \"include\": \"" + name + "\" }";
        }
        name += "s";
        writer.AddText(AssetType::Template, name, text + " ] }");
    }
    const Ref<Bundle> bundle = Bundle::FromMemory(writer.Finish(), "flood");
    const Ref<Object> made = Instantiate(bundle->Find<Template>(name));
    int count = 0;
    made->VisitAll([&](Object&) { ++count; });
    EXPECT_LT(count, 10000);
    EXPECT_NE(Complaints().find("more than 5000 objects are included"), std::string::npos);
}

} // namespace
} // namespace engine
