using Engine;

namespace Game;

/// <summary>The account service of platforms without one: a local player who is always signed in.</summary>
sealed class LocalPlayer : IGameService
{
    public bool IsSignedIn => true;
    public string PlayerId => Device.Id;
    public string PlayerName => "";

    public Task<bool> SignInSilently() => Task.FromResult(true);
    public Task<bool> SignInInteractive() => Task.FromResult(true);
}
