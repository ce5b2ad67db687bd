using Engine;
using Framework;

namespace Game;

/// <summary>The badge of an achievement in the overview, which is pale until it is earned.</summary>
sealed class AchievementBadge : PaperButton
{
    const float UnearnedAlpha = 0.28f;

    readonly Image picture;

    /// <param name="focused">Called when the badge gets the focus.</param>
    public AchievementBadge(Achievement achievement, Action<Achievement> focused) : base(achievement.name)
    {
        Achievement = achievement;
        Size = new(152);
        picture = Add(new Image(achievement.badge) { Anchor = Anchors.Fill, IsHitTarget = false });
        this.Navigatable.onSelected += () => focused(achievement);
    }

    public Achievement Achievement { get; }

    /// <summary>Shows whether the achievement is earned. A secret one is absent until then.</summary>
    public void Refresh()
    {
        bool isUnlocked = Achievement.Record.IsUnlocked;
        Active = isUnlocked || !Achievement.isSecret;
        picture.Alpha = isUnlocked ? 1 : UnearnedAlpha;
    }
}
