using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests event and toggle assets, and the occurrences that they record.</summary>
public class EventAssetTests : GameTest
{
    readonly ScriptableEvent sold = new() { name = "event_OnCrimeSold", logOccurrence = true };
    readonly ScriptableToggle journal = new() { name = "toggle_Journal", logOccurrence = true };
    readonly ScriptableToggle map = new() { name = "toggle_Map" };

    [Theory]
    [InlineData("A", null, 778)]
    [InlineData("AB", "", 24184)]
    [InlineData("ab", "c", 781547)]
    [InlineData("a", "bc", 781547)]
    [InlineData(null, null, 23)]
    public void Occurrence_keys_keep_their_saved_values(string? name, string? action, int key) =>
        Assert.Equal(key, name.ToHash(action));

    [Fact]
    public void An_event_calls_all_listeners_despite_an_exception_and_is_recorded()
    {
        int calls = 0, once = 0;
        sold.AddListener(() => throw new InvalidOperationException("on purpose"));
        sold.AddListener(() => calls++);
        sold.AddOneTimeListener(() => once++);
        Assert.Contains("event_OnCrimeSold", CaptureLog(sold.Invoke));
        CaptureLog(sold.Invoke);
        Assert.Equal((2, 1), (calls, once));
        Assert.True(sold.TryGetOccurence(ScriptableEvent.OC_OCCURED, out var occurence));
        Assert.Equal((28, 2), (occurence.date, occurence.occurenceCount));
    }

    [Fact]
    public void An_event_that_happens_before_a_run_is_loaded_is_not_recorded()
    {
        GameSave.Instance = null;
        Assert.Null(Record.Exception(sold.Invoke));
    }

    [Fact]
    public async Task Only_persistent_occurrences_that_happened_are_saved()
    {
        sold.SetOccured("Met");
        sold.SetOccuredNonPersistent("Seen");
        sold.SetOccured("Lost");
        sold.ResetOccured("Lost");
        journal.SetState(true);
        OccurrenceManager.Instance.SubscribeOccurence(1, () => { });
        Assert.True(sold.HasOccured("Seen"));
        Assert.True(await SaveJson.Read<GameSave>(GameSave.Instance!.Capture().ToText())!.TryDeserialize());
        Assert.Equal(
            [sold.GetOccuredHash("Met"), journal.GetOccuredHash("True")],
            OccurrenceManager.Instance.occurenceHashDictionary.Keys);
        Assert.Equal((true, false), (sold.HasOccured("Met"), sold.HasOccured("Seen")));
    }

    [Fact]
    public void A_developer_can_look_at_one_occurrence_and_remove_it()
    {
        var manager = OccurrenceManager.Instance;
        manager.occurenceReference = new() { _asset = sold, occurrenceAction = "Met" };
        manager.Add();
        manager.UpdateDisplayedOccurence();
        Assert.Equal(-1, manager._occurence!.date);

        sold.SetOccured("Met");
        Assert.Equal(28, manager._occurence.date);
        manager.Remove();
        manager.UpdateDisplayedOccurence();
        Assert.Equal((null, false), (manager._occurence, sold.HasOccured("Met")));
    }

    [Theory]
    [InlineData(100f, 1)]
    [InlineData(100.00005f, 1)]
    [InlineData(100.001f, 2)]
    public void A_guarded_event_is_skipped_at_the_same_real_time_but_not_later_in_the_frame(float later, int expected)
    {
        int calls = 0;
        var full = new ScriptableEvent { onlyInvokeOncePerFrame = true };
        full.AddListener(() => calls++);

        ScriptableEvent.GetRealTime = () => 100;
        full.Invoke();
        ScriptableEvent.GetRealTime = () => later;
        full.Invoke();

        Assert.Equal(expected, calls);
    }

    [Fact]
    public void A_guarded_event_reads_the_real_clock_and_not_the_frame()
    {
        int calls = 0;
        var full = new ScriptableEvent { onlyInvokeOncePerFrame = true };
        full.AddListener(() => calls++);

        full.Invoke();
        Thread.Sleep(10);
        full.Invoke();

        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_toggle_raises_its_change_events_before_its_on_or_off_event()
    {
        List<string> heard = [];
        map.onOn += () => heard.Add("on");
        map.onOff += () => heard.Add("off");
        map.onStateChangedNoParameter += () => heard.Add("changed");
        map.OnStateChanged += state => heard.Add($"{state}");

        map.SetState(true);
        map.SetState(true);
        map.SetState(false);

        Assert.Equal(["True", "changed", "on", "False", "changed", "off"], heard);
    }

    [Fact]
    public void Exclusive_toggles_switch_each_other_off_and_a_blocked_toggle_stays_off()
    {
        var hint = new ScriptableToggle { blockingToggles = [map] };
        journal.notToggles = [map];
        map.notToggles = [journal];

        journal.SetState(true);
        map.SetState(true);
        hint.SetState(true);
        Assert.Equal((false, true, false), (journal.on, map.on, hint.on));
        map.SetState(false);
        hint.SetState(true);
        Assert.True(hint.on);
        Assert.True(journal.HasOccured(ScriptableToggle.OC_TRUE));
        Assert.False(journal.HasOccured(ScriptableToggle.OC_WHILE_TRUE));
    }

    [Fact]
    public void A_toggle_that_a_listener_switches_off_at_once_is_not_recorded_as_on()
    {
        journal.OnStateChanged += _ => journal.SetState(false);
        journal.SetState(true);
        Assert.False(journal.on);
        Assert.True(journal.HasOccured(ScriptableToggle.OC_TRUE));
        Assert.False(journal.HasOccured(ScriptableToggle.OC_WHILE_TRUE));
    }

    [Fact]
    public void Disabled_and_removed_event_listeners_are_not_called()
    {
        int calls = 0;
        void Count() => calls++;
        var bell = World.Add(new SceneObject("bell"));
        var noon = WrittenComponents.Attach<ScriptableEventListener>(
            bell, """ "scriptableEvent": "noon", "response": "bell.Tag struck" """,
            """ { "kind": "ScriptableEvent", "name": "noon" }, """).scriptableEvent;
        noon.Invoke();
        Assert.Equal("struck", bell.Tag);

        (bell.Active, bell.Tag) = (false, "");
        noon.AddOneTimeListener(Count);
        noon.RemoveOneTimeListener(Count);
        noon.Invoke();
        Assert.Equal(("", 0), (bell.Tag, calls));
    }

    [Fact]
    public void A_panel_fades_with_a_combination_of_toggles_and_heeds_a_switch_in_mid_fade()
    {
        ScriptableToggle[] toggles = [journal, map];
        var panel = World.Add(new SolidRectangle
        {
            Components = [new ToggleListenerGroupCanvasGroup(toggles, CombinationType.Or)],
        });
        Play(0.2f);
        Assert.False(panel.Active);

        map.SetState(true);
        Play(0.05f);
        Assert.InRange(panel.Alpha, 0.1f, 0.9f);
        map.SetState(false);
        journal.SetState(true);
        Play(0.2f);
        Assert.Equal((true, false, 1), (panel.Active, panel.IsLeaving, panel.Alpha));

        journal.SetState(false);
        Play(0.2f);
        Assert.False(panel.Active);
    }

    [Fact]
    public void A_listener_of_one_toggle_fades_another_element_which_may_stay_active()
    {
        int switches = 0;
        var veil = new SolidRectangle();
        var panel = World.Add(new SolidRectangle
        {
            Children = [veil],
            Components = [new ToggleListenerCanvasGroup(map)
            {
                canvasGroup = veil, turnOffAfter = false, onOff = () => switches++, onOn = () => switches += 10,
            }],
        });
        Play(0.2f);
        Assert.Equal((true, true, 0), (panel.Active, veil.Active, veil.Alpha));
        map.SetState(true);
        panel.Destroy();
        map.SetState(false);
        Assert.Equal(11, switches);
    }

    [Fact]
    public void A_switch_takes_over_a_condition_only_when_it_is_enabled()
    {
        var box = World.Add(new PaperToggle());
        journal.SetState(true);
        var synchronizer = WrittenComponents.Attach<ToggleSynchronizer>(box, """ "condition": true """);
        Assert.True(box.IsOn);

        synchronizer.condition = new ScriptableToggleCondition { scriptableToggle = journal };
        journal.SetState(false);
        Assert.True(box.IsOn);
        box.Active = false;
        box.Active = true;
        Assert.False(box.IsOn);
    }

    [Fact]
    public void A_subscriber_that_asks_for_it_hears_the_current_state_of_a_toggle_at_once()
    {
        var heard = new List<bool>();
        map.SetState(true);
        map.SubscribeAndFire(heard.Add);
        map.SetState(false);
        Assert.Equal([true, false], heard);
    }
}
