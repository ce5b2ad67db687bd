/*
 * Checks when each find lies in its place, and how the game announces and keeps it once it is
 * tapped. GetDays evaluates a find's condition over a whole year, and the tests set today's date
 * to the first day it returns before they travel. Keep then clicks the one handle in the place.
 * The notice at the foot of the screen and the card on the map are checked against each other.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Finds what lies about in a place, one thing in each season, and keeps it.</summary>
public sealed class FindTests : IDisposable
{
    const int Years = 4;

    readonly GameHost game = new() { FrameSeconds = 1 / 20f };

    public FindTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        CMSManager.Get<DialogSnippet>("snippet_Snowman_Lend").SetOccured();
    }

    /// <summary>The text of the notice at the foot of the screen, or null if there is none.</summary>
    static string? ShownNotice =>
        World.Get<PopUpUIManager>() is { Active: true } notice ? notice.GetInChildren<BodyText>()!.ShownText : null;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("FindHat", Date.SeasonEnum.Spring)]
    [InlineData("FindFloat", Date.SeasonEnum.Summer)]
    [InlineData("FindAmpersand", Date.SeasonEnum.Autumn)]
    [InlineData("FindSledge", Date.SeasonEnum.Winter)]
    public void A_find_lies_there_on_some_days_of_its_season_in_every_year(string name, Date.SeasonEnum season)
    {
        var find = GetFind(name);
        for (int year = 1; year <= Years; year++)
        {
            var days = GetDays(find, year);
            Assert.InRange(days.Length, 3, 26);
            // GetDays also tries day 0, so a find that lay there on the first day of its season
            // would fail here.
            Assert.All(days, day => Assert.True(day.SeasonAsEnum == season && day.day > 0));
        }
    }

    [Theory]
    [InlineData("FindHat", "SnowmansHat")]
    [InlineData("FindFloat", "GlassFloat")]
    [InlineData("FindAmpersand", "Ampersand")]
    [InlineData("FindSledge", "Sledge")]
    public void A_find_is_announced_and_kept_and_does_not_come_back(string name, string item)
    {
        string place = GetFind(name).sceneName!.Value.Address;
        var day = GetDays(GetFind(name), year: 1)[0];
        Date.Today.SetDate(day);
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);

        Keep().Play(0.5f);
        Assert.True(GetItem().IsOwned);
        Assert.StartsWith(GetItem().GetTooltipData().H1, ShownNotice);
        Assert.Empty(GetHandles());

        _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE);
        // The map is left only after the card has been shown and confirmed.
        game.UntilIn(SceneLoader.MAP_SCENE).Until(static () => World.Get<ItemPopUpDisplay>()!.Active).ConfirmPopUps();
        game.Restart(GameEnding.LeftForMenu).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Assert.True(GetItem().IsOwned);

        // The same day is set again, so the find is missing because it was kept and not because
        // its condition fails on another date.
        Date.Today.SetDate(day);
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);
        Assert.Empty(GetHandles());

        // Looks the item up anew at each call, so that no check after the restart relies on an
        // object from before it.
        EquipableItem GetItem() => CMSManager.Get<EquipableItem>($"item_{item}");
    }

    [Fact]
    public void A_find_that_the_player_has_read_about_is_not_announced_again_in_the_morning()
    {
        Date.Today.SetDate(GetDays(GetFind("FindFloat"), year: 1)[0]);
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        // Half a second after the tap the other test still sees the notice. Here it has time to go
        // away, and then no card follows on the map.
        Keep().Play(6);
        Assert.Null(ShownNotice);

        _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE);
        game.UntilIn(SceneLoader.MAP_SCENE).Play(1);
        Assert.False(World.Get<ItemPopUpDisplay>()!.Active);
    }

    [Fact]
    public void What_somebody_gives_the_player_is_announced_by_its_card_alone()
    {
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        // The item is given while the dialogue runs, not picked up in the place, so the card is
        // expected and the notice is not.
        CMSManager.Get<EquipableItem>("item_GlassFloat").AddToOwned();
        game.Play(1);
        Assert.True(World.Get<ItemPopUpDisplay>()!.Active);
        Assert.Null(ShownNotice);
    }

    static SceneObjectContentAtom GetFind(string name) =>
        CMSManager.Get<SceneObjectContentAtom>($"sceneObject_{name}");

    /// <summary>Returns the days of a year on which something lies in its place.</summary>
    static Date[] GetDays(SceneObjectContentAtom find, int year)
    {
        // Seasons form the outer loop and days the inner one, so the result is in calendar order
        // and its first element is the earliest day.
        var days = from season in Enumerable.Range(0, 4)
                   from day in Enumerable.Range(0, Date.DAYS_PER_SEASON)
                   select new Date(day, season, year);
        return [.. days.Where(day => find.conditional.condition.Evaluate(day))];
    }

    /// <summary>Taps what lies about in the place.</summary>
    GameHost Keep()
    {
        // Single throws unless exactly one find lies there. The viewport point is a fraction of
        // the screen: (0.5, 0.5) on a screen of 1280 by 720 becomes (640, 360).
        var centre = GetHandles().Single().Object.Get<BoxCollider>()!.Bounds.Centre;
        return game.Click(MainCamera.camera!.ToViewport(centre).AsVector2() * Screen.Size);
    }

    static List<InteractableObject> GetHandles() => World.GetAll<InteractableObject>(activeOnly: true)
        .FindAll(static one => one.CollectibleItem is not null && one.ParentObject.Active);
}
