using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the player sees when start-up fails.</summary>
public sealed class StartFailureTests : IDisposable
{
    sealed class BrokenService : TestAccount
    {
        public override bool IsSignedIn => throw new InvalidOperationException("on purpose");
    }

    readonly IGameService usual = GameAccount.Service;

    public void Dispose() => GameAccount.Service = usual;

    [Fact]
    public void A_step_that_fails_is_named_in_an_alert_from_which_the_player_can_quit()
    {
        GameAccount.Service = new BrokenService();
        using var game = new GameHost();
        game.Until(() => Alert.IsOpen).Play(1);
        Assert.Contains(World.GetAll<Label>(activeOnly: true),
            static label => label.ShownText == "GameAccount: on purpose");
        Assert.Equal((true, false), (GameInitializerManaged.initializing, GameInitializerManaged.initialized));
        game.Click("Quit").Until(static () => GameLoop.IsQuitting);
    }

    [Fact]
    public void A_start_that_fails_before_it_comes_to_the_texts_blames_none_of_them()
    {
        using var game = new GameHost();
        Assert.Empty(GameDefinition.Current.FindMistakesInTexts());
    }
}
