using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the player reaches visitors who are looking for a book.</summary>
public sealed class BrowsingVisitorTests
{
    [Theory]
    [InlineData(PlayerDevice.Mouse, true)]
    [InlineData(PlayerDevice.Touch, true)]
    [InlineData(PlayerDevice.Gamepad, false)]
    public void Whoever_is_in_the_shop_answers_a_pointer_and_never_has_the_focus(PlayerDevice device, bool isHeard)
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo("MarketSquare");
        using var player = Player.Create(device, game);
        player.OpenDoors();
        game.Until(static () => FindBrowsing() is not null).Play(1);

        player.Greet(FindBrowsing()!);
        game.Play(0.1f);
        Assert.Equal(isHeard, VisitorGreetingPlayerBubble.IsShowing);

        static Visitor? FindBrowsing() => World.GetAll<Visitor>().Find(static visitor => visitor.IsInShop);
    }
}
