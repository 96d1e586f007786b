#include "engine/scene/Template.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

static Texts* events;

// Notes its handlers, and does in each what the test asks for.
class Actor : public Component {
public:
    std::string label;
    std::function<void(const std::string& handler)> during = [](const std::string&) {};

protected:
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("physics"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const std::string& handler) {
        events->push_back(label + " " + handler);
        during(handler);
    }
};

class SceneObjectTest : public testing::Test {
protected:
    SceneObjectTest() { events = &log; }

    Texts TakeLog() { return std::exchange(log, {}); }

    Texts log;
    TestWorld world;
    SceneObject& scene = ActiveScene();
};

static Template<Actor> ActorTemplate(std::string label) {
    return Template<Actor>("Actor", [label](SceneObject& object) -> Actor& {
        return object.Add<Actor>([&](Actor& actor) { actor.label = label; });
    });
}

TEST_F(SceneObjectTest, CreationComesBeforeStartAndStartBeforeTheFirstFrame) {
    const Template<Actor> pair("Pair", [](SceneObject& object) -> Actor& {
        Actor& parent = ActorTemplate("parent").Instantiate(object);
        ActorTemplate("child").Instantiate(parent.object());
        return parent;
    });
    Actor& parent = pair.Instantiate(scene);
    EXPECT_EQ(TakeLog(), (Texts {"parent created", "child created", "parent enabled", "child enabled"}));

    parent.label = "renamed";
    world.Step(0.02f);
    EXPECT_EQ(TakeLog(),
        (Texts {"renamed start", "child start", "renamed physics", "child physics", "renamed frame",
            "child frame", "renamed late", "child late"}));

    parent.object().Destroy();
    parent.object().Destroy();
    world.Step(0);
    EXPECT_EQ(TakeLog(),
        (Texts {"renamed frame", "child frame", "renamed late", "child late", "renamed disabled",
            "child disabled", "renamed destroyed", "child destroyed"}));
}

TEST_F(SceneObjectTest, InactiveObjectIsCreatedAtItsFirstActivation) {
    SceneObject& panel = scene.Add("Panel", [](SceneObject& object) {
        object.SetActive(false);
        ActorTemplate("view").Instantiate(object);
    });
    world.Step(0);
    EXPECT_EQ(TakeLog(), Texts());
    EXPECT_FALSE(scene.FindInChildren<Actor>());
    const Ref<Actor> view = scene.FindInChildren<Actor>(Search::InactiveToo);

    panel.SetActive(true);
    view->SetEnabled(false);
    world.Step(0);
    view->SetEnabled(true);
    panel.SetActive(false);
    panel.SetActive(true);
    world.Step(0);
    EXPECT_EQ(TakeLog(),
        (Texts {"view created", "view enabled", "view disabled", "view enabled", "view disabled",
            "view enabled", "view start", "view frame", "view late"}));
}

// Whatever a handler does to its own object, the others go on and nothing is used after its end.
TEST_F(SceneObjectTest, ObjectsMayEndInEveryHandler) {
    for (const std::string handler :
        {"created", "enabled", "start", "physics", "frame", "late", "disabled", "destroyed"})
        for (const bool atOnce : {false, true}) {
            const Template<Actor> mortal("Mortal", [&](SceneObject& object) -> Actor& {
                return object.Add<Actor>([&](Actor& actor) {
                    actor.label = "mortal";
                    actor.during = [&actor, handler, atOnce](const std::string& current) {
                        if (current == handler)
                            atOnce ? actor.object().DestroyNow() : actor.object().Destroy();
                    };
                });
            });
            const Ref<Actor> actor = mortal.Instantiate(scene);
            Actor& witness = ActorTemplate("witness").Instantiate(scene);
            world.Step(0.02f);
            if (actor)
                actor->object().Destroy();
            witness.object().Destroy();
            world.Step(0);
            EXPECT_FALSE(actor);
            const Texts all = TakeLog();
            const auto count = [&](const std::string& event) {
                return std::count(all.begin(), all.end(), event);
            };
            const bool starts = handler != "created" && handler != "enabled";
            EXPECT_EQ(count("mortal start"), starts) << handler;
            EXPECT_LE(count("mortal frame"), 2 * starts) << handler;
            EXPECT_EQ(count("mortal destroyed"), 1) << handler;
            EXPECT_EQ(count("witness late"), 2) << handler;
        }
}

TEST_F(SceneObjectTest, ErrorsStopOneHandlerOnly) {
    Actor& broken = ActorTemplate("broken").Instantiate(scene);
    broken.during = [missing = Ref<Actor>()](const std::string&) { missing->label = "?"; };
    ActorTemplate("sound").Instantiate(scene);
    world.Step(0);
    EXPECT_EQ(world.TakeErrors().size(), 3u);
    EXPECT_EQ(log.back(), "sound late");
    EXPECT_THROW(
        scene.Add<Actor>([](Actor&) { throw std::runtime_error("scene data"); }), std::runtime_error);
    EXPECT_FALSE(scene.Find<Actor>());
    broken.object().DestroyNow();
    EXPECT_EQ(world.TakeErrors().size(), 2u);
}

TEST_F(SceneObjectTest, TemplateCanBeReadAndChanged) {
    Template<Actor> actorTemplate = ActorTemplate("first");
    EXPECT_EQ(actorTemplate.prototype().label, "first");
    actorTemplate.Change([](Actor& actor) { actor.label = "second"; });
    EXPECT_EQ(actorTemplate.prototype().label, "second");
    EXPECT_EQ(TakeLog(), Texts());
    const Actor& actor = actorTemplate.InstantiateAt({1, 2, 0});
    EXPECT_EQ(actor.transform().position(), glm::vec3(1, 2, 0));
    EXPECT_EQ(TakeLog(), (Texts {"second created", "second enabled"}));
}

TEST_F(SceneObjectTest, CallsCanBeCancelledByNameEvenInTheFrameInWhichTheyAreDue) {
    Actor& actor = ActorTemplate("").Instantiate(scene);
    TakeLog();
    actor.SetEnabled(false);
    actor.CallAfter(1, [&] {
        log.push_back("first");
        actor.CancelCalls("bonus");
    });
    actor.CallAfter(
        0.5f, [&] { log.push_back("bonus"); }, "bonus");
    actor.CallEvery(
        0.5f, [&] { log.push_back("tick"); }, "tick");
    actor.CallAfter(1, [&] { log.push_back("last"); });
    world.Step(1);
    actor.CancelCalls("tick");
    world.Step(1);
    EXPECT_EQ(TakeLog(), (Texts {" disabled", "first", "tick", "last"}));
}

TEST_F(SceneObjectTest, RepeatedCallsKeepTheirRhythm) {
    int count = 0;
    ActorTemplate("").Instantiate(scene).CallEvery(0.1f, [&] { ++count; });
    for (int frame = 0; frame < 600; ++frame)
        world.Step(1 / 60.f);
    EXPECT_NEAR(count, 100, 1);
}

TEST_F(SceneObjectTest, OneComponentMayGoAlone) {
    SceneObject& object = scene.Add("Pair");
    const auto add = [&](std::string label) {
        return Ref<Actor>(object.Add<Actor>([&](Actor& actor) { actor.label = label; }));
    };
    const Ref<Actor> first = add("first"), second = add("second"), unborn = add("unborn");
    unborn->Destroy();
    world.Step(0);
    TakeLog();
    first->Destroy();
    first->Destroy();
    world.Step(0);
    world.Step(0);
    EXPECT_FALSE(first || unborn);
    EXPECT_EQ(&*object.Find<Actor>(), &*second);
    EXPECT_EQ(TakeLog(),
        (Texts {"first frame", "second frame", "first late", "second late", "first disabled",
            "first destroyed", "second frame", "second late"}));
}

class Sign : public Component {
public:
    std::string text;

protected:
    void CopyTo(SceneObject& copy) const override {
        copy.Add<Sign>([this](Sign& sign) { sign.text = text; });
    }
};

TEST_F(SceneObjectTest, LiveObjectsCanBeCopied) {
    SceneObject& post = scene.Add("Post", [](SceneObject& object) {
        object.tag = "Street";
        object.Add("Sign").Add<Sign>([](Sign& sign) { sign.text = "Main Road"; });
    });
    post.transform().SetLocalPosition({1, 2, 3});
    post.FindInChildren<Sign>()->text = "High Street";
    post.FindInChildren<Sign>()->SetEnabled(false);

    SceneObject& copy = post.Copy(scene);
    EXPECT_EQ(copy.tag, "Street");
    EXPECT_EQ(copy.transform().localPosition(), glm::vec3(1, 2, 3));
    EXPECT_NE(copy.id(), post.id());
    const Ref<Sign> sign = copy.FindInChildren<Sign>();
    EXPECT_EQ(sign->text, "High Street");
    EXPECT_FALSE(sign->IsEnabled());

    post.Add<Actor>();
    EXPECT_THROW(post.Copy(scene), std::logic_error);
    EXPECT_EQ(scene.children().size(), 2u);
}

class Breakable {
public:
    virtual ~Breakable() = default;
    int hits = 0;
};
class Vase : public Component, public Breakable {};

TEST_F(SceneObjectTest, FindsByTypeInterfaceNameAndTag) {
    SceneObject& table = scene.Add("Table", [](SceneObject& object) {
        object.tag = "Furniture";
        object.Add("Left").Add<Vase>();
        object.Add("Right").Add<Vase>();
    });
    const Ref<Breakable> breakable = table.FindInChildren<Breakable>();
    ++breakable->hits;
    EXPECT_EQ(table.children()[0]->Find<Vase>()->hits, 1);
    EXPECT_EQ(world.scenes.root().FindAllInChildren<Vase>().size(), 2u);
    EXPECT_EQ(&*world.scenes.root().FindTagged("Furniture"), &table);

    const Ref<SceneObject> left = table.FindNamed("Left");
    left->SetParent(scene);
    EXPECT_FALSE(table.FindNamed("Left"));
    left->DestroyNow();
    EXPECT_FALSE(breakable);
    EXPECT_THROW(++breakable->hits, std::runtime_error);
}

class Ticker : public Component {
public:
    int ticks = 0;

protected:
    void OnFrame() override { ++ticks; }
};
class QuietTicker : public Ticker {};
class FinalTicker final : public Ticker {};
class HiddenTicker : public Ticker {
    void OnFrame() override { ticks += 10; }
};

TEST_F(SceneObjectTest, FramesStopAtOnceAndGoOnLater) {
    Actor& master = ActorTemplate("master").Instantiate(scene);
    Ticker& ticker = scene.Add<Ticker>();
    master.during = [&](const std::string& handler) {
        const std::uint64_t frame = Now().frameNumber();
        if (handler == "frame" && frame % 2 == 0)
            ticker.SetEnabled(frame == 4);
    };
    for (const int expected : {1, 1, 1, 1, 2}) {
        world.Step(0);
        EXPECT_EQ(ticker.ticks, expected);
    }
}

TEST_F(SceneObjectTest, HandlersAreCalledWhereverTheyAreOverridden) {
    Ticker& inherited = scene.Add<QuietTicker>();
    Ticker& final = scene.Add<FinalTicker>();
    Ticker& hidden = scene.Add<HiddenTicker>();
    world.Step(0);
    EXPECT_EQ(inherited.ticks + final.ticks + hidden.ticks, 12);
    static_assert(
        !FindFrameHandlers<QuietTicker>().lateFrame && !FindFrameHandlers<QuietTicker>().physicsStep);
}

TEST(SiblingIndex, MovesAChildAmongTheOthers) {
    TestWorld world;
    SceneObject& parent = ActiveScene().Add("Parent");
    SceneObject& first = parent.Add("First");
    SceneObject& second = parent.Add("Second");
    SceneObject& third = parent.Add("Third");
    first.SetSiblingIndex(99);
    third.SetSiblingIndex(0);
    EXPECT_EQ(third.siblingIndex(), 0u);
    EXPECT_EQ(second.siblingIndex(), 1u);
    EXPECT_EQ(parent.children().back().get(), &first);
}
