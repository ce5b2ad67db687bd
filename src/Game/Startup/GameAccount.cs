using Engine;

namespace Game;

/// <summary>Whoever knows the player: a shop's service, or just this machine.</summary>
public interface IGameService
{
    bool IsSignedIn { get; }
    string PlayerId { get; }
    string PlayerName { get; }

    /// <summary>True when it worked.</summary>
    Task<bool> SignInSilently();

    /// <summary>May ask the player something.</summary>
    Task<bool> SignInInteractive();
}

/// <summary>Where there is no service: the one who sits at this machine.</summary>
sealed class LocalPlayer : IGameService
{
    public bool IsSignedIn => true;
    public string PlayerId => Device.Id;
    public string PlayerName => "Player";
    public Task<bool> SignInSilently() => Task.FromResult(true);
    public Task<bool> SignInInteractive() => Task.FromResult(true);
}

/// <summary>Signs the player in, once in the life of the program. Whoever said no is not asked again.</summary>
public static class GameAccount
{
    const string WasAuthenticated = "android_playgames_authenticated", Prompted = "android_playgames_prompted";

    [field: CarriedOver("nobody signs in twice")] public static IGameService Service { get; set; } = new LocalPlayer();

    /// <summary>A step of the start. The game can be played without an account, so a no is no failure.</summary>
    public static async Task SignIn()
    {
        if (GameResetter.isReloading || Service.IsSignedIn) return;
        if (await Service.SignInSilently()) Preferences.Set(WasAuthenticated, 1);
        else if (Preferences.Get(WasAuthenticated, 0) == 1 || Preferences.Get(Prompted, 0) == 0)
        {
            bool hasAgreed = await Service.SignInInteractive();
            Preferences.Set(Prompted, 1);
            Preferences.Set(WasAuthenticated, hasAgreed ? 1 : 0);
        }
    }
}
