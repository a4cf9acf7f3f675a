/*
 * Runs small object trees through the engine and compares what happened with a shared journal of
 * strings. Probe components write a line for each hook or action, and the coroutines further down
 * write their progress to the same list. Tests build objects from template text, advance frames
 * and then read the journal, often emptying it first so that only the latest stretch counts.
 * Errors raised inside a frame are collected from Errors instead.
 */
#include "engine/routines/AsyncLock.h"
#include "engine/routines/Workers.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Global because components, coroutines and event handlers all write to it without knowing the
// test.
List<std::string> journal;

// Leaves the list empty, so the next check sees only what was added since.
List<std::string> TakeJournal() {
    return std::exchange(journal, {});
}

class Probe : public Component {
public:
    void Note(std::string what) { journal.push_back(gameObject().name() + " " + what); }
    void Ring() { Note("ring"); }

    // These names serve as attributes of Probe in the templates below.
    FIELDS(friends, spare, onPoke, failing)

    List<Ref<Probe>> friends;
    Ref<GameObject> spare;
    ActionList onPoke;
    bool failing = false;

private:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    // With failing set and spare left empty, reaching for the name throws, which gives a hook that
    // fails in every frame.
    void OnUpdate() override { Note(failing ? spare->name() : "update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};

// Registration lets templates write Probe as an element, and Note and Ring as actions.
REGISTER_COMPONENT(Probe)
REGISTER_ACTIONS(Probe, Note, Ring)

class Objects : public EngineTest {
    // The list outlives a test, so entries from the one before have to go.
    void SetUp() override { journal.clear(); }
};

TEST_F(Objects, HooksRunInOrder) {
    const auto a = Build(R"(<Object name="a"><Probe/><Object name="b"><Probe/></Object>
                            <Object name="hidden" active="false"><Probe/></Object></Object>)");
    Engine::Step();
    // Each object is created and enabled before its child. All starts come before the first
    // update, and all updates before the first late update. The inactive object gets no hook.
    EXPECT_THAT(TakeJournal(), ElementsAre("a create", "a enable", "b create", "b enable", "a start", "b start",
                                           "a update", "b update", "a late", "b late"));
    a->Find("b")->SetActive(false);
    // Destroy takes effect at the end of the next step: a still updates once more. The child b was
    // disabled already, so it gets destroy without a second disable.
    Destroy(a);
    EXPECT_TRUE(a);
    Engine::Step();
    EXPECT_THAT(TakeJournal(), ElementsAre("b disable", "a update", "a late", "a disable", "a destroy", "b destroy"));
}

TEST_F(Objects, HandlesEmptyOnDestructionAndRespawn) {
    const auto probe = Spawn<Probe>();
    const SpawnRef<Probe> firstLife = probe;
    EXPECT_TRUE(firstLife);
    // A new spawn ends the life a SpawnRef stands for, while the plain Ref still reaches the
    // object.
    probe->gameObject().BeginNewSpawn();
    EXPECT_FALSE(firstLife);

    DestroyImmediate(&probe->gameObject());
    // A Probe spawned afterwards must not bring the old handle back to life.
    Spawn<Probe>();
    EXPECT_EQ(probe, nullptr);
    EXPECT_THROW(probe->Ring(), GameError);
}

TEST_F(Objects, AFailingHookIsReportedAndTheFrameGoesOn) {
    Build(
        R"(<Object name="a"><Object name="bad"><Probe failing="true"/></Object><Object name="b"><Probe/></Object></Object>)");
    Engine::Step();
    // The report holds the path of the failing object, and b still gets its update in the same
    // step.
    EXPECT_THAT(Errors::Take(), ElementsAre(HasSubstr("a/bad")));
    EXPECT_TRUE(journal.Contains("b update"));
}

TEST_F(Objects, ACopyRefersToItsOwnParts) {
    Assets::Provide("templates/Bell.xml",
                    R"x(<Template word="ding"><Object><Probe onPoke="Note($(word))"/></Object></Template>)x");
    const auto original = Build(R"x(<Object name="tower"><Probe friends="Bells/*" spare="@Bell" onPoke="Bell1:Ring"/>
        <Object name="Bells"><Repeat count="2"><Use template="Bell" name="Bell$(i)" word="dong"/></Repeat></Object></Object>)x");
    const auto copy = Instantiate(original->GetComponent<Probe>());
    // With the original gone, any reference still pointing into it would be empty, so the checks
    // below show that the copy uses its own bells.
    DestroyImmediate(original);
    journal.clear();

    ASSERT_EQ(copy->friends.count(), 2);
    copy->onPoke();
    copy->friends[0]->onPoke();
    // The copied action rings the copy's Bell1. Bell0 says dong because the word given at the use
    // replaces the template's default, ding.
    EXPECT_THAT(journal, ElementsAre("Bell1 ring", "Bell0 dong"));
    // A reference to a template is not part of the copied tree, so it stays as it was.
    EXPECT_EQ(copy->spare, Templates::Load("Bell"));
}

TEST_F(Objects, ABrokenTemplateNamesFileAndLine) {
    for (const char* fault :
         {"<Nonesuch/>", "<Probe frends=''/>", "<Probe spare='Nobody'/>", "<Probe onPoke='Nothing'/>",
          "<Use template='Missing'/>", "<Rect anchor='middle'/>", "<Object name='$(unset)'/>"}) {
        EXPECT_THAT([&] { Build(fmt::format("<Object>\n{}</Object>", fault)); },
                    testing::ThrowsMessage<DataError>(HasSubstr(".xml:2:")))
            << fault;
    }
}

TEST_F(Objects, AFaultInATemplateNamesWhoUsesIt) {
    Assets::Provide("templates/Sign.xml", "<Template size='1 1'><Rect>\n<Rect size='$(size)'/></Rect></Template>");
    Assets::Provide("templates/Door.xml", "<Template><Rect>\n\n<Use template='Sign' size='huge'/></Rect></Template>");
    EXPECT_THAT([&] { Build("<Rect>\n\n\n<Use template='Door'/></Rect>"); },
                testing::ThrowsMessage<DataError>(testing::ContainsRegex(
                    ":4: assets/templates/Door.xml:3: assets/templates/Sign.xml:2: .*size: .*huge")));
}

TEST_F(Objects, RectanglesFollowTheirParentAndReparentingKeepsThePlace) {
    const auto panel = Build(R"(<Rect size="400 200" pos="10 0" scale="-2 2">
        <Rect name="Bar" anchor="top-edge" size="0 50" inset="20 0 60 0" pos="0 -10"/></Rect>)");
    RectTransform& bar = panel->Find("Bar")->rectTransform();
    panel->rectTransform().SetWidth(600);
    // The bar spans its parent's width less the insets: 600 - 20 - 60 = 520. Its first corner lies
    // at x = -300 + 20 = -280 and y = 100 - 10 - 50 = 40 in the panel. Scaled by -2 and 2 and
    // moved by 10, that is 570 and 80.
    EXPECT_EQ(bar.size(), Vec2(520, 50));
    EXPECT_EQ(bar.WorldCorners()[0], Vec3(570, 80, 0));

    const Vec3 place = bar.position();
    bar.gameObject().SetParent(nullptr, true);
    EXPECT_EQ(bar.position(), place);
}

TEST_F(Objects, ScenesHoldTheirActivationAndSpareKeptObjects) {
    Assets::Provide("scenes/Yard.xml",
                    R"(<Scene><Object name="Gate"><Probe spare="Shed"/></Object><Object name="Shed"/></Scene>)");
    const auto kept = GameObject::Create("Kept");
    const auto lost = GameObject::Create("Lost");
    kept->KeepAcrossScenes();
    const auto load = Scenes::Load("Yard");
    load->allowActivation = false;
    Engine::RunFrames(3);
    // While activation is held back, progress stops at 0.9 and the objects of the old scene live
    // on.
    EXPECT_EQ(load->progress, 0.9f);
    EXPECT_TRUE(lost);

    load->allowActivation = true;
    Engine::Step();
    EXPECT_TRUE(load->IsDone() && kept && !lost);
    // Gate names Shed before Shed appears in the scene, so references are resolved once the whole
    // tree is there.
    EXPECT_EQ(Scenes::FindFirst<Probe>()->spare, Scenes::Find("Shed"));
}

TEST_F(Objects, DispatchSurvivesHandlersThatRemoveAndDestroy) {
    Event<> event;
    const auto first = Spawn<Probe>();
    const auto second = Spawn<Probe>();
    // The clearing comes last, to drop the notes that the destruction itself adds.
    event.Add([&] {
        event.Remove(first, &Probe::Ring);
        DestroyImmediate(&second->gameObject());
        journal.clear();
    });
    event.Add(first, &Probe::Ring);
    event.Add(second, &Probe::Ring);
    event();
    // The handler removed during the dispatch is still called in this round, while the one whose
    // object was destroyed is skipped. Afterwards only the lambda remains.
    EXPECT_THAT(journal, ElementsAre("(anonymous namespace)::Probe ring"));
    EXPECT_EQ(event.count(), 1);
}

// A local of this type shows when a coroutine's frame is released, whether it finished, failed or
// was stopped.
struct NoteOnExit {
    ~NoteOnExit() { journal.push_back("freed"); }
};

Task<int> Doubled(int value) {
    co_await Seconds(0.5);
    // Thrown after the wait, so the error has to travel through the awaiting routine and not
    // through the call that started it.
    if (value < 0) throw GameError("negative");
    co_return value * 2;
}

Routine Chore(int value) {
    const NoteOnExit note;
    journal.push_back("begun");
    co_await EndOfFrame();
    journal.push_back(std::to_string(co_await Doubled(value)));
}

Routine StopsItself(Component* owner) {
    const NoteOnExit note;
    co_await NextFrame();
    owner->StopAllRoutines();
    // Stopping does not cut off the code that is running: this line is still reached, but the wait
    // below never begins Chore.
    journal.push_back("stopped");
    co_await Chore(1);
}

// The guard lives in the coroutine's frame, so finishing or stopping the routine releases the
// lock. The name is taken by value because the frame outlives the caller's temporary.
Routine UnderLock(AsyncLock* lock, std::string name) {
    const auto turn = co_await lock->Acquire();
    journal.push_back(name);
    co_await Seconds(1);
}

Routine AwaitsWorker() {
    journal.push_back(co_await Workers::Run([] { return std::string("worked"); }));
}

class Routines : public Objects {
protected:
    Ref<Component> host = Spawn<Component>();
};

TEST_F(Routines, WaitInScaledTimeAndPassResultsAndErrorsUp) {
    Time::SetScale(0.5f);
    host->StartRoutine(Chore(21));
    host->StartRoutine(Chore(-1));
    // Half a scaled second at half speed is one real second, or 60 frames, counted from the end of
    // the first frame. The results therefore come in frame 61.
    Engine::RunFrames(60);
    EXPECT_THAT(TakeJournal(), ElementsAre("begun", "begun"));
    Engine::Step();
    EXPECT_THAT(journal, ElementsAre("42", "freed", "freed"));
    EXPECT_THAT(Errors::Take(), ElementsAre(HasSubstr("negative")));
}

TEST_F(Routines, OneThatStopsItselfEndsAtItsNextWait) {
    const RoutineHandle handle = host->StartRoutine(StopsItself(host));
    Engine::RunFor(1);
    EXPECT_THAT(journal, ElementsAre("stopped", "freed"));
    EXPECT_FALSE(handle.running());
}

TEST_F(Routines, DeactivationStopsRoutinesAndDestructionDropsTasks) {
    host->StartRoutine(Chore(1));
    // A task, unlike a routine, carries on while its object is inactive. Only destruction cancels
    // it, and then asking for the result throws.
    const Future<int> finished = host->StartTask(Doubled(4));
    host->gameObject().SetActive(false);
    Engine::RunFor(1);
    EXPECT_THAT(journal, ElementsAre("begun", "freed"));
    EXPECT_EQ(finished.result(), 8);

    const Future<int> dropped = host->StartTask(Doubled(4));
    Destroy(host->gameObject());
    Engine::RunFor(1);
    EXPECT_THROW(dropped.result(), TaskCancelled);
}

TEST_F(Routines, TheLockServesInOrderAndForgetsStoppedRoutines) {
    AsyncLock lock;
    const RoutineHandle holder = host->StartRoutine(UnderLock(&lock, "a"));
    const RoutineHandle waiter = host->StartRoutine(UnderLock(&lock, "b"));
    host->StartRoutine(UnderLock(&lock, "c"));
    host->StartRoutine(UnderLock(&lock, "d"));
    // The waiter goes first, so when the holder is stopped the lock must pass over b to c.
    waiter.Stop();
    holder.Stop();
    Engine::RunFor(0.5);
    EXPECT_THAT(journal, ElementsAre("a", "c"));
    // The routines c and d each hold the lock for a second, so 2.5 seconds in all are enough for
    // both.
    Engine::RunFor(2);
    EXPECT_FALSE(lock.held());
}

TEST_F(Routines, WorkerResultsArriveOnTheMainThread) {
    host->StartRoutine(AwaitsWorker());
    Workers::Settle();
    // The work is done by now, but the routine resumes only in the next engine step.
    EXPECT_TRUE(journal.empty());
    Engine::Step();
    EXPECT_THAT(journal, ElementsAre("worked"));
}

}  // namespace
