/*
 * Checks that people who stand in a place for the story are not also its visitors. One test brings
 * the story to a given point, builds the group of guests and asks each character whether it is at
 * the location. The other opens the shop and compares the first visitor's position with that of
 * the waiting figure she replaces.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the days on which several people of the story stand together at a place.</summary>
public sealed class GatheringTests : IDisposable
{
    readonly GameHost game = new() { HasStory = true };

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("EightiethGuests", "MarketSquare", "Tobias_Glue")]
    [InlineData("FirstNightGuests", "OldTheatre", "Barnaby_Playbill Tobias_Eighty")]
    [InlineData("EightyFirstGuests", "Wrenfold", "Tobias_Cat Isolde_Unfold")]
    public void Whoever_is_among_the_guests_does_not_visit_the_shop_as_well(string guests, string place, string story)
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        // The four fixed scenes come first and those of the case follow, so EightyFirstGuests
        // marks six in all.
        foreach (string node in $"Pim_Hop Odile_Tape Ada_Mooring Barnaby_Salt {story}".Split(' '))
            CMSManager.Get<DialogSnippet>($"snippet_{node}").SetOccured();
        if (place == "Wrenfold") TestCrowd.OpenWrenfold();
        Date.Today.SetDate(23, (int)Date.SeasonEnum.Autumn, 0);
        game.GoTo(place);

        var model = CMSManager.Get<SceneObjectContentAtom>($"sceneObject_{guests}");
        // If the guests were not there on this day, the check of their visits would prove nothing.
        Assert.True(model.conditional.Evaluate());
        var mood = ModelLibrary.Moods.CreateMood("noon", "autumn", "clear");
        var people = ModelLibrary.Recipes.BuildInhabitants(guests, mood);
        Assert.NotEmpty(people);
        // A figure's name becomes a character's by its first letter: tobias gives char_Tobias.
        Assert.All(people, static person => Assert.False(
            CMSManager.Get<Character>($"char_{char.ToUpperInvariant(person.Name[0])}{person.Name[1..]}")
                .IsCharacterAtLocation(Location.Template!)));
    }

    [Fact]
    public void The_first_visitor_of_all_walks_in_from_where_she_has_waited()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        CMSManager.Get<DialogSnippet>("snippet_Isolde_Open").priority = -1;
        game.GoTo("MarketSquare").UntilPhase(LocationStateType.OpeningPhase);
        // The position is read before the shop opens, because the waiting figure is gone once the
        // visitor exists.
        var spot = GetWaiting()!.Object.Position;

        game.OpenShop().Until(static () => World.GetAll<Visitor>().Count > 0);
        Assert.Null(GetWaiting());
        // Until stops as soon as there is a visitor, so she has hardly moved from her starting
        // point.
        Assert.True(Vector3.Distance(spot, World.GetAll<Visitor>().Single().Object.Position) < 0.2f);

        static CharacterSceneVisualization? GetWaiting() =>
            World.GetAll<CharacterSceneVisualization>().Find(static one => one.Object.Name == "isolde-waiting");
    }
}
