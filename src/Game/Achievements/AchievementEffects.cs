using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the effects that change a counter of achievements once.</summary>
public abstract class AchievementProgressEffect : LastingEffect
{
    public DynamicInt value = 0;

    [NameOf<AchievementProgress>(nameof(AchievementProgress.id))] public required string id;
}

/// <summary>An effect that adds a number to a counter of achievements.</summary>
public sealed class AddToAchievementProgressEffect : AchievementProgressEffect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        AchievementManager.AddToAchievementProgress(id, value.currentValue);
}

/// <summary>An effect that sets a counter of achievements.</summary>
public sealed class SetAchievementProgressEffect : AchievementProgressEffect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        AchievementManager.SetAchievementProgress(id, value.currentValue);
}

/// <summary>An effect that keeps a counter of achievements equal to a computed number until it is stopped.</summary>
public sealed class SyncAchievementProgressEffect : Effect, IStoppableEffect
{
    public DynamicInt value = 0;

    [NameOf<AchievementProgress>(nameof(AchievementProgress.id))] public required string id;

    SetupUpdatable<int>? _setup;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        _setup?.Dispose();
        _setup = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        _setup ??= value.Setup(current => AchievementManager.SetAchievementProgress(id, current));
}

/// <summary>An effect that unlocks an achievement, whatever its counter says.</summary>
public sealed class UnlockAchievementEffect : LastingEffect
{
    [NameOf<Achievement>(nameof(Achievement.id))] public required string id;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => AchievementManager.UnlockAchievement(id);
}

/// <summary>An effect that tells the platform what the player has begun to do.</summary>
public sealed class StartActivity : LastingEffect
{
    public string id = "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (id == "") return;

        Log.Message($"Setting {id} started");
        AchievementManager.StartActivity(id);
    }
}

/// <summary>An effect that tells the platform that the player has finished or given up an activity.</summary>
public sealed class StopActivity : LastingEffect
{
    public string id = "";
    public bool isCompleted;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (id == "") return;

        Log.Message($"Ending {id} and setting completion to {isCompleted}");
        AchievementManager.EndActivity(id, isCompleted);
    }
}
