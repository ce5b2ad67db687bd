using Engine;
using Framework;

namespace Game;

/// <summary>What the screen of a shop day shows about challenges.</summary>
static class ChallengeHud
{
    /// <summary>
    /// Adds the notice that a challenge is done, and the icons of those whose progress counts at the moment.
    /// </summary>
    public static void AddTo(LocationUIManager screen)
    {
        screen.Notices.Add(new ChallengeCompletedBanner()).SiblingIndex = 0;
        foreach (var icons in screen.EffectIcons) icons.Object.Add(new ChallengeIcons(icons));
    }

    /// <summary>Adds the challenges under test to the icons of gameplay effects.</summary>
    sealed class ChallengeIcons : Component
    {
        readonly GameplayEffectDisplayManager icons;
        readonly PoolProvider<GameplayIconBase> pool;

        public ChallengeIcons(GameplayEffectDisplayManager icons)
        {
            this.icons = icons;
            pool = new(icons.Object, static () => new ChallengeIcon());
            icons.OnPreparing += Prepare;
        }

        protected override void OnEnabled()
        {
            Challenge.onChallengeStartedTesting += Show;
            Challenge.onChallengeStoppedTesting += icons.Remove;
            foreach (var challenge in ChallengeData.Instance.activeChallenges)
            {
                if (challenge.IsTesting) Show(challenge);
            }
        }

        protected override void OnDisabled()
        {
            Challenge.onChallengeStartedTesting -= Show;
            Challenge.onChallengeStoppedTesting -= icons.Remove;
        }

        void Show(Challenge challenge) => icons.AddDisplay(challenge, pool);

        /// <summary>Creates the icons of the challenges that the day may begin.</summary>
        void Prepare() => icons.PrepareIcons(
            CMSManager.GetAtomsOfType<Challenge>()
                .Where(static challenge => !challenge.IsCompleted)
                .Where(static challenge => challenge.location is null || challenge.location == Location.Template),
            pool);
    }
}
