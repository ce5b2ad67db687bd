using Xunit;

namespace Game.Tests;

/// <summary>The player is asked to sign in when that may help, and not again after a no.</summary>
public sealed class AccountTests : GameTest
{
    sealed class Service(bool knowsPlayer, bool playerAgrees) : IGameService
    {
        public bool HasAsked { get; private set; }
        public bool IsSignedIn => false;
        public string PlayerId => "7";
        public string PlayerName => "Pim";
        public Task<bool> SignInSilently() => Task.FromResult(knowsPlayer);
        public Task<bool> SignInInteractive()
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
    public async Task Whoever_says_no_is_left_in_peace_until_the_service_knows_him()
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
