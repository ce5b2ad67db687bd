using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the overview of the achievements tells the player.</summary>
public sealed class AchievementsScreenTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);

    static string[] ShownNumbers =>
    [
        .. UIManager.GetScreen<AchievementsScreen>().GetAll<NumberText>(activeOnly: true)
            .Select(static label => label.ShownText),
    ];

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_card_shows_the_progress_as_the_language_writes_it()
    {
        SettingID.Language.TrySetValue("de");
        game.Until(static () => LocalizationManager.currentLanguage == "de").Play(1);
        AchievementManager.SetAchievementProgress("booksHomed", 310);
        game.Click("Achievements_Title").Play(1).Hover("achievement_AStreetful").Play(0.1f);
        Assert.Equal(["62\u00A0%"], ShownNumbers);
    }

    [Fact]
    public void A_secret_is_listed_only_once_it_is_earned()
    {
        Assert.Equal(19, CountBadges());
        AchievementManager.UnlockAchievement("PageThirtyTwo");
        Assert.Equal(20, CountBadges());

        int CountBadges()
        {
            game.Click("Achievements_Title").Play(1);
            int count = UIManager.GetScreen<AchievementsScreen>().GetAll<PaperButton>(activeOnly: true)
                .Count(static button => button.Name.StartsWith("achievement_", StringComparison.Ordinal));
            game.Press(Key.Escape).Play(1);
            Assert.False(UIManager.GetScreen<AchievementsScreen>().Active);
            return count;
        }
    }
}
