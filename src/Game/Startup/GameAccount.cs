using Engine;

namespace Game;

/// <summary>Signs the player in to the platform's account service. A player who declined is not asked again.</summary>
public static class GameAccount
{
    const string AuthenticatedPreference = "android_playgames_authenticated";
    const string PromptedPreference = "android_playgames_prompted";

    [field: CarriedOver("the player stays signed in")]
    public static IGameService Service { get; set; } = new LocalPlayer();

    /// <summary>The start-up step that signs the player in. The game also starts when signing in fails.</summary>
    public static async Task SignIn()
    {
        if (GameResetter.isReloading || Service.IsSignedIn) return;

        if (await Service.SignInSilently())
        {
            Preferences.Set(AuthenticatedPreference, 1);
            return;
        }

        bool wasSignedIn = Preferences.Get(AuthenticatedPreference, 0) == 1;
        bool wasPrompted = Preferences.Get(PromptedPreference, 0) != 0;
        if (wasPrompted && !wasSignedIn) return;

        bool hasAgreed = await Service.SignInInteractive();
        Preferences.Set(PromptedPreference, 1);
        Preferences.Set(AuthenticatedPreference, hasAgreed ? 1 : 0);
    }
}
