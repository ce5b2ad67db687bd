using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Ends the game around every letter, stamp and clue, and accounts for what comes with them.</summary>
public sealed class InterruptedGiftTests : IDisposable
{
    // Whatever a letter or a stamp brings: marks, Travel books, and what the player has or sees from then on.
    static readonly Dictionary<string, (int Marks, int Books, string? Thing)> gifts = new()
    {
        ["letter_Isolde1"] = (20, 0, null),
        ["letter_HarbourMaster1"] = (0, 0, "wagonObject_Feather"),
        ["letter_Isolde2"] = (0, 20, null),
        ["letter_Tobias1"] = (0, 0, "item_CuckooClock"),
        ["letter_Isolde3"] = (0, 0, null),
        ["letter_Fogg1"] = (0, 10, null),
        ["letter_Parish1"] = (0, 0, null),
        ["letter_AdaOdile1"] = (0, 15, null),
        ["challenge_SomethingForEveryone"] = (0, 0, "item_DeskBell"),
        ["challenge_PearQuestion"] = (100, 0, null),
        ["challenge_SquareBelow"] = (0, 0, "item_Barometer"),
        ["challenge_TenMinutes"] = (0, 0, "item_Globe"),
        ["challenge_AudienceWithTheGoose"] = (0, 0, "effect_GooseNod"),
        ["challenge_ClearedForSea"] = (0, 0, "item_SeaChest"),
        ["challenge_DoNotFeedTheLibrarians"] = (0, 0, "item_RockingSheep"),
        ["challenge_SecondPiece"] = (0, 0, "item_PaperBirds"),
        ["challenge_AColdReader"] = (0, 0, "item_MoonOnAString"),
        ["challenge_RequiredReading"] = (0, 0, "item_CardIndex"),
        ["challenge_PeerReview"] = (0, 0, "item_PaperPlanets"),
        ["challenge_QuietPlease"] = (0, 0, "item_LibraryGreen"),
        ["challenge_FullHouse"] = (0, 0, "item_PosterPillar"),
        ["challenge_GhostLight"] = (0, 0, "item_PlumDark"),
        ["challenge_Encore"] = (0, 0, "item_GiltMirror"),
        ["challenge_EveryoneAsked"] = (0, 0, "item_Armchair"),
        ["challenge_FortyOneBreakfasts"] = (0, 0, "item_StringOfOnions"),
        ["challenge_Home"] = (0, 0, "wagonObject_Nest"),
    };

    // How the game ends over each letter, in the order in which they come, and whether the letter is saved by then.
    static readonly (string Letter, Moment Moment, GameEnding Ending, bool IsKept)[] interruptions =
    [
        ("letter_Fogg1", Moment.MapLeft, GameEnding.Killed, true),
        ("letter_Isolde1", Moment.Arriving, GameEnding.Killed, false),
        ("letter_HarbourMaster1", Moment.Unfolding, GameEnding.LeftForMenu, true),
        ("letter_Isolde2", Moment.Arriving, GameEnding.WindowClosed, false),
        ("letter_Tobias1", Moment.Read, GameEnding.WindowClosed, true),
        ("letter_Isolde3", Moment.Unfolding, GameEnding.Killed, false),
        ("letter_Parish1", Moment.Read, GameEnding.Killed, false),
        ("letter_AdaOdile1", Moment.MapLeft, GameEnding.WindowClosed, true),
    ];

    // The scenes after which letters are written.
    static readonly string[] scenes = ["Isolde_Ferry", "Tobias_Eighty", "Odile_Fogg", "Isolde_Unfold", "Ada_Onward"];

    readonly GameHost game = new();
    readonly int marks, books;

    /// <summary>Begins a run late in the year, in which all letters are due.</summary>
    public InterruptedGiftTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
        GameState.SetBool("Tutorial", false);           // nothing is saved while one of its steps shows
        foreach (string scene in scenes) CMSManager.Get<DialogSnippet>($"snippet_{scene}").SetOccured();
        for (int day = 0; day < 5; day++)
            CMSManager.Get<LocationTemplate>("location_Harbour").SetOccured(LocationTemplate.OC_VISITED);

        var saving = GameState.SetDateTo(new Date(Date.Today).Add(80));
        game.Until(() => saving.IsCompleted);
        marks = Inventory.Instance.money;
        books = TravelBooks;
    }

    /// <summary>When the game ends: as a letter comes, and on the way to its gift and to the next scene.</summary>
    enum Moment { Arriving, Unfolding, Read, MapLeft }

    static int TravelBooks => Inventory.Instance.storage[(int)Genre.Travel];
    static Letter[] Letters => [.. CMSManager.GetAtomsOfType<Letter>()];
    static Challenge[] Challenges => [.. CMSManager.GetAtomsOfType<Challenge>()];
    static Clue[] Clues => [.. CMSManager.GetAtomsOfType<Clue>()];

    /// <summary>Returns whether the player has something that a letter or a stamp brings.</summary>
    static bool IsHere(string thing) => CMSManager.AllAssets.Single(asset => asset.name == thing) switch
    {
        EquipableItem item => item.IsOwned,
        WagonObject sight => sight.conditional.Evaluate(),
        ContentGameplayEffect effect => effect.IsAvailable,
        var other => throw new ArgumentException($"{other.name} is no gift"),
    };

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_letter_comes_until_it_is_saved_and_brings_its_gift_once()
    {
        foreach (var (name, moment, ending, isKept) in interruptions)
        {
            _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE);
            game.Until(() => CMSManager.Get<Letter>(name).Received);
            PlayUntil(moment);
            Audit();

            game.Restart(ending);
            Assert.Equal((name, isKept), (name, CMSManager.Get<Letter>(name).Received));
            Audit();
            if (!isKept) game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
        }

        Assert.All(Letters, static letter => Assert.True(letter.Received));
        Audit();
    }

    [Theory]
    [InlineData(LocationStateType.VisitorPhase, GameEnding.WindowClosed, false)]
    [InlineData(LocationStateType.ClosingPhase, GameEnding.Killed, false)]
    [InlineData(LocationStateType.ClosingPhase, GameEnding.LeftForMenu, true)]
    public void What_a_day_earns_is_saved_or_lost_with_the_day(LocationStateType phase, GameEnding ending, bool isKept)
    {
        Earn();
        game.Restart(ending);
        Assert.Equal(isKept, Challenges.All(static challenge => challenge.WasStampCollected));
        Audit();

        if (!isKept) Earn();
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        Audit();

        void Earn()
        {
            TestShop.Stock();                   // nothing is sold
            TestCrowd.Invite(1);
            game.GoTo(TestCrowd.BusiestPlace);
            if (!Location.Current!.IsTradeOver) game.OpenShop();        // otherwise the player is back in the evening
            game.FrameSeconds = 0.05f;
            game.UntilPhase(phase);
            foreach (var challenge in Challenges) challenge.SetCompleted();
            foreach (var clue in Clues) clue.Receive();
            game.Play(0.1f);
            Audit();
        }
    }

    void PlayUntil(Moment moment)
    {
        if (moment is Moment.Arriving) return;

        game.UntilIn(SceneLoader.MAP_SCENE);
        if (moment is Moment.Unfolding) game.Play(0.1f).Press(Key.Enter);
        else if (moment is Moment.Read) game.Play(1).Press(Key.Enter).Play(0.1f);
        else game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    /// <summary>Compares what the player has with the letters, stamps and clues that have come.</summary>
    void Audit()
    {
        Asset[] received =
        [
            .. Letters.Where(static letter => letter.Received),
            .. Challenges.Where(static challenge => challenge.WasStampCollected),
        ];
        Assert.Equal(marks + received.Sum(static source => gifts[source.name].Marks), Inventory.Instance.money.Value);
        Assert.Equal(books + received.Sum(static source => gifts[source.name].Books), TravelBooks);
        Assert.Equal(
            received.Select(static source => gifts[source.name].Thing).OfType<string>().Order(),
            gifts.Values.Select(static gift => gift.Thing).OfType<string>().Where(IsHere).Order());
        Assert.Equal(Array.Exists(Clues, static clue => clue.Found), IsHere("item_CaseFile"));
    }
}
