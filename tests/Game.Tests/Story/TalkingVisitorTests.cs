using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the visits of story characters who come to speak, however their dialogue ends.</summary>
public sealed class TalkingVisitorTests : VisitorDayTest
{
    readonly StoryPlayer player;

    public TalkingVisitorTests()
    {
        Arrive("Harbour");
        player = new(Host, new MousePlayer(Host), new(3));
    }

    static VisitorSpawner Spawner => Location.Current!.VisitorSpawnerInstance!;
    static DialogManager Dialogues => DialogManager.Instance!;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_character_speaks_and_then_browses_only_if_the_dialogue_says_so(bool shopAfter)
    {
        var snippet = Plan("Ada_Name", shopAfter: shopAfter);
        var visitor = Invite(snippet);
        bool hasBrowsed = false;
        visitor.OnVisitorBeganBrowsing += () => hasBrowsed = true;

        Host.Until(() => Dialogues.IsPlaying(snippet));
        Assert.True(snippet.character!.HasOccured(Character.OC_MET));
        Step(20);
        Assert.Equal((true, false), (Dialogues.IsPlaying(snippet), visitor.HasLeftShop));

        FinishDay();
        Assert.Equal((shopAfter, true), (hasBrowsed, snippet.HasOccured));
        Assert.True(snippet.character!.HasOccured(Character.OC_TALKED_TO_TODAY));
    }

    [Fact]
    public void The_ships_bell_is_heard_when_it_cuts_somebody_off()
    {
        var snippet = Plan("Barnaby_Minutes", shopAfter: false);
        Invite(snippet);
        Host.Until(() =>
        {
            if (Dialogues.IsPlaying(snippet)) player.ReadOn();
            return World.Find("sound_ShipsBell") is not null;
        });
        Assert.True(Dialogues.IsPlaying(snippet));
        FinishDay();
    }

    [Fact]
    public void The_view_finds_a_speaker_who_faces_it_and_returns_to_the_shop()
    {
        var snippet = Plan("Ada_Name", shopAfter: false);
        var visitor = Invite(snippet);
        var camera = MainCamera.camera!.Object;
        Step(1);
        var shopView = camera.Position;

        Host.Until(() => Dialogues.IsPlaying(snippet));
        var positions = new List<Vector3> { camera.Position };
        Host.OnFrame += () => positions.Add(camera.Position);
        Host.Play(2);
        var feet = MainCamera.camera.ToViewport(visitor.Object.Position);
        Assert.InRange(feet.Y, 1 - 760 / 1080f, 0.5f);
        Assert.InRange(feet.X, 0.3f, 0.7f);
        var toViewer = Vector3.Normalize((camera.Position - visitor.Object.Position) with { Y = 0 });
        Assert.True(Vector3.Dot(visitor.Object.Forward, toViewer) > 0.99f);

        Dialogues.dialogueRunner.Stop();
        Host.Play(2);
        Assert.True(Vector3.Distance(shopView, camera.Position) < 0.05f);
        float longestStep = positions.Zip(positions.Skip(1), Vector3.Distance).Max();
        Assert.True(longestStep < 0.2f, $"the view jumps by {longestStep} m");
        FinishDay();
    }

    [Fact]
    public void Ordinary_visitors_come_when_the_first_visitor_has_spoken()
    {
        var snippet = Plan("Ada_Name");
        Start(3);
        Host.Until(() => Dialogues.IsPlaying(snippet));
        Step(60);
        Assert.Equal(1, Location.VisitorsSpawnedToday);

        FinishDay();
        Assert.Equal(4, Location.VisitorsSpawnedToday);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("#local #advance_20", 20)]
    public void A_line_takes_no_time_of_the_day_unless_it_is_spoken_over_a_head(string tags, float expectedSeconds)
    {
        PlayScript($"node Ada_Name\nAda: Hello. {tags}");
        var snippet = Plan("Ada_Name");
        Start(3);
        Host.Until(() => Dialogues.IsPlaying(snippet));

        var clock = Location.Current!.locationTime;
        float startSeconds = clock.PassedSeconds, startLight = GameWorldTimeManager.CurrentTimeNormalized;
        Step(20);
        Assert.Equal(expectedSeconds, clock.PassedSeconds - startSeconds, 0.1f);
        float passedLight = GameWorldTimeManager.CurrentTimeNormalized - startLight;
        Assert.Equal(expectedSeconds, passedLight * clock.EstimatedDuration, 0.1f);

        FinishDay();
        Assert.Equal(4, Location.VisitorsSpawnedToday);
    }

    [Fact]
    public void A_speaker_can_stand_on_the_steps_and_walk_away_before_the_dialogue_is_over()
    {
        PlayScript("node Ada_Name\nWalkToSteps\nAda: Hello.\nWalkAway\n: She has gone.");
        var snippet = Plan("Ada_Name");
        var visitor = Invite(snippet);
        Host.Until(() => visitor.IsPausingOnSteps);
        Step(5);
        Assert.True(visitor.IsPausingOnSteps && Dialogues.IsPlaying(snippet));
        Assert.InRange(visitor.Object.Position.Y, 0.1f, 0.5f);

        player.ReadOn();
        Host.Until(() => !visitor.Exists());
        Assert.True(Dialogues.IsPlaying(snippet));
        FinishDay();
        Assert.True(snippet.HasOccured);
    }

    [Fact]
    public void A_character_waits_while_somebody_else_speaks_or_visitors_are_to_be_silent()
    {
        var snippet = Plan("Ada_Name");
        var other = CMSManager.Get<DialogSnippet>("snippet_Goose_Greet");
        Invite(snippet);
        DialogManager.StartDialog(other);
        Host.Until(static () => Location.VisitorsInShopToday == 1);
        Step(10);
        Assert.True(Dialogues.IsPlaying(other));

        Dialogues.dialogueRunner.Stop();
        DialogueCommands.DisableInteraction();
        Step(5);
        Assert.False(DialogManager.IsDialogRunning);

        DialogueCommands.EnableInteraction();
        Host.Until(() => Dialogues.IsPlaying(snippet));
        FinishDay();
    }

    [Fact]
    public void A_dialogue_can_be_for_the_first_meeting()
    {
        var snippet = Plan("Ada_Name");
        var meeting = new OccurrenceReference { _asset = snippet.character!, occurrenceAction = Character.OC_MET };
        snippet.appearCondition = new ObjectOccuredCondition { occurenceReference = meeting, Not = true };
        Invite(snippet);
        Host.Until(() => Dialogues.IsPlaying(snippet));
        FinishDay();
    }

    [Fact]
    public void The_box_shows_a_dialogue_that_begins_the_moment_another_one_ends()
    {
        var snippet = Plan("Ada_Name");
        Invite(snippet);
        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_Goose_Greet"));
        Host.Until(static () => Location.VisitorsInShopToday == 1);
        Step(10);

        FinishDay();
        Assert.True(snippet.HasOccured);
    }

    [Fact]
    public void The_day_goes_on_if_a_dialogue_is_stopped_or_its_speaker_is_sent_away()
    {
        var snippet = Plan("Ada_Name");
        var visitor = Invite(snippet);
        Host.Until(() => Dialogues.IsPlaying(snippet));
        Dialogues.dialogueRunner.Stop();
        Host.Until(() => visitor.HasLeftShop);

        Invite(snippet);
        Host.Until(() => Dialogues.IsPlaying(snippet));
        Spawner.DespawnAllVisitors();
        Assert.True(Spawner.IsFinished);
        FinishDay();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_request_for_a_book_in_a_dialogue_can_be_met_or_refused(bool isMet)
    {
        var snippet = Plan("Ada_AskSea");
        var visitor = Invite(snippet);
        Host.Until(() =>
        {
            if (Dialogues.IsPlaying(snippet)) player.ReadOn();
            return TestAdvice.Manager.IsAwaitingAnswer;
        });
        Assert.Same(visitor, TestAdvice.Manager.source);

        if (isMet) TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit);
        if (isMet) TestAdvice.Manager.Recommend();
        else TestAdvice.Manager.Abort();
        TestAdvice.Manager.Close();

        FinishDay();
        Assert.Equal((true, isMet), (visitor.recommended, RecommendationCommands.IsSuccessFullRecommendation()));
    }

    [Fact]
    public void A_request_for_a_book_can_be_answered_although_the_script_has_turned_the_screen_black()
    {
        PlayScript("node Ada_Name\nFadeOut\nRequestRecommendation");
        Invite(Plan("Ada_Name"));
        Host.Until(static () => TestAdvice.Manager.IsAwaitingAnswer).Play(1);

        Host.Click(TestAdvice.ShownBooks.First()).Click("Advice_Recommend").Play(1).Click("Advice_Close");
        FinishDay();
    }

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Keyboard)]
    [InlineData(PlayerDevice.Gamepad)]
    [InlineData(PlayerDevice.Touch)]
    public void Something_can_be_bought_with_any_device_from_whoever_speaks_and_can_be_seen_meanwhile(PlayerDevice device)
    {
        using var hands = Player.Create(device, Host);
        var reader = new StoryPlayer(Host, hands, new(3));
        var shop = DialogShopManager.dialogShopManager!;
        Arrive("Park");
        MoneyCommands.AddMoney(100);
        var snippet = Plan("Pim_Stall");
        var seller = Invite(snippet);
        while (!shop.IsOpen) reader.ReadOn();

        Host.Play(1);
        int money = Inventory.Instance.money;
        var wares = World.GetAll<PurchaseSlot>(activeOnly: true);
        Assert.Equal(3, wares.DistinctBy(static slot => slot.myPurchasableObjectInstance!.GetTemplate()).Count());
        var face = MainCamera.camera!.ToViewport(seller.Object.Position + Vector3.UnitY);
        Assert.All(wares, ware => Assert.False(ware.GetViewportBounds().Contains(new(face.X, face.Y))));
        hands.Press(wares[1]);
        Assert.Equal(money - wares[1].myPurchasableObjectInstance!.currentCost, (int)Inventory.Instance.money);

        Host.Play(3);
        while (World.GetAll<PurchaseWindowUIHandler>(activeOnly: true).Count > 0)
        {
            hands.Press("Continue");
            Host.Play(1);
        }
        hands.Press("Dialogue_Leave_Shop");
        FinishDay();
        Assert.True(snippet.HasOccured);
    }

    [Theory]
    [InlineData(30, false, 20, true, new[] { "Ada_Name" })]
    [InlineData(30, true, 20, true, new[] { "Ada_Name", "Barnaby_Gull" })]
    [InlineData(30, true, 20, false, new[] { "Ada_Name" })]
    [InlineData(20, true, 30, false, new[] { "Barnaby_Gull" })]
    public void The_most_important_dialogue_decides_who_speaks(
        int ada, bool isAdaSociable, int barnaby, bool isBarnabySociable, string[] expected)
    {
        Plan("Ada_Name", ada, isAdaSociable);
        Plan("Barnaby_Gull", barnaby, isBarnabySociable);

        var plan = new SpecialVisitorManager(Location.Template!);
        string?[] speaking = [.. CMSManager.GetAtomsOfType<SpecialVisitorTemplate>()
            .Select(visitor => plan.GetDialogSnippet(visitor)?.nodeName)
            .Where(static node => node is not null)
            .Order()];
        Assert.Equal(expected, speaking);
        Assert.Equal(2, plan.VisitorCount);
    }

    [Fact]
    public void A_dialogue_can_bring_its_character_by_a_path_of_its_own()
    {
        var snippet = Plan("Ada_Name");
        (snippet.specialPathType, snippet.specialPathIn) = (SpecialPathType.In, "right");
        var visitor = CMSManager.Get<SpecialVisitorTemplate>("visitor_Ada");

        for (int i = 0; i < 4; i++) Assert.Equal("right", visitor.GetInPath(snippet, allowSteps: true)!.Object.Name);
    }

    /// <summary>Replaces all dialogue scripts.</summary>
    static void PlayScript(string text)
    {
        var script = DialogueCompiler.Compile([("script.txt", text)], new(GameDefinition.Current.Assemblies));
        Dialogues.dialogueRunner.Project = script;
        Dialogues.dialogueRunner.LineProvider = script;
    }

    /// <summary>Makes a dialogue available that all the others are not, and returns it.</summary>
    static DialogSnippet Plan(string node, int priority = 30, bool playWithOthers = false, bool shopAfter = true)
    {
        var snippet = CMSManager.Get<DialogSnippet>($"snippet_{node}");
        snippet.priority = priority;
        snippet.playWithOthers = playWithOthers;
        snippet.shopAfter = shopAfter;
        snippet.occursOnce = false;
        snippet.appearTime = AppearTime.First;
        snippet.appearCondition = new();
        return snippet;
    }

    /// <summary>Starts a day to which only the character of a dialogue comes, and returns that visitor.</summary>
    static Visitor Invite(DialogSnippet snippet) =>
        Start(0).Object.GetAll<Visitor>().Last(visitor => visitor.dialogSnippet == snippet);

    /// <summary>Reads on until every visitor has left.</summary>
    void FinishDay()
    {
        Host.Until(() =>
        {
            if (DialogManager.IsDialogRunning) player.ReadOn();
            return Spawner.IsFinished && !DialogManager.IsDialogRunning;
        });
        Assert.Empty(Errors);
    }
}
