using Engine;

namespace Framework;

/// <summary>Signs the player in to the platform's account service. A player who declined is not asked again.</summary>
public static class GameAccount
{
    const string AuthenticatedPreference = "android_playgames_authenticated";
    const string PromptedPreference = "android_playgames_prompted";

    [field: CarriedOver("the player stays signed in")]
    public static IGameService Service { get; set; } = GameDefinition.Current.CreateGameService();

    /// <summary>The start-up step that signs the player in. The game also starts when signing in fails.</summary>
    public static async Task SignIn()
    {
        if (GameResetter.isReloading || Service.IsSignedIn) return;

        if (await Service.SignInSilently())
        {
            Preferences.Set(AuthenticatedPreference, 1);
            Log.Message($"[GameAccount] Signed in as {Service.PlayerName} ({Service.PlayerId})");
            return;
        }

        bool wasSignedIn = Preferences.Get(AuthenticatedPreference, 0) == 1;
        bool wasPrompted = Preferences.Get(PromptedPreference, 0) != 0;
        if (wasPrompted && !wasSignedIn)
        {
            Log.Warning("[GameAccount] Sign-in failed. The player was asked before, and is not asked again.");
            return;
        }

        Log.Warning("[GameAccount] Sign-in failed. The player is asked.");
        bool hasAgreed = await Service.SignInInteractive();
        if (hasAgreed) Log.Message($"[GameAccount] Signed in as {Service.PlayerName} ({Service.PlayerId})");
        else Log.Warning("[GameAccount] The player did not sign in.");
        Preferences.Set(PromptedPreference, 1);
        Preferences.Set(AuthenticatedPreference, hasAgreed ? 1 : 0);
    }
}
