using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when the player is asked to sign in to the account service.</summary>
public sealed class AccountTests : GameTest
{
    sealed class Service(bool knowsPlayer, bool playerAgrees) : TestAccount
    {
        public bool HasAsked { get; private set; }
        public override bool IsSignedIn => false;
        public override Task<bool> SignInSilently() => Task.FromResult(knowsPlayer);

        public override Task<bool> SignInInteractive()
        {
            HasAsked = true;
            return Task.FromResult(playerAgrees);
        }
    }

    readonly IGameService usual = GameAccount.Service;

    public override void Dispose()
    {
        GameAccount.Service = usual;
        base.Dispose();
    }

    [Fact]
    public async Task A_player_who_declined_is_not_asked_again_until_a_silent_sign_in_has_worked()
    {
        Assert.True(await IsAsked(knowsPlayer: false, playerAgrees: false));
        Assert.False(await IsAsked(knowsPlayer: false, playerAgrees: true));
        Assert.False(await IsAsked(knowsPlayer: true, playerAgrees: false));
        Assert.True(await IsAsked(knowsPlayer: false, playerAgrees: true));
    }

    static async Task<bool> IsAsked(bool knowsPlayer, bool playerAgrees)
    {
        var service = new Service(knowsPlayer, playerAgrees);
        GameAccount.Service = service;
        await GameAccount.SignIn();
        return service.HasAsked;
    }
}
