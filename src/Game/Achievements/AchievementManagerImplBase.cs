namespace Game;

/// <summary>Base class of the platforms' back ends for achievements.</summary>
public abstract class AchievementManagerImplBase
{
    /// <summary>Prepares the back end during start-up, when the assets and the run are loaded.</summary>
    public virtual Task Setup() => Task.CompletedTask;

    public abstract void AddToAchievementProgress(string id, int amount);
    public abstract void SetAchievementProgress(string id, int amount);
    public abstract void UnlockAchievement(string id);

    /// <summary>Reports the progress of one achievement to the platform.</summary>
    public virtual void UpdateAchievement(Achievement achievement) { }
}

/// <summary>The back end of platforms without achievements.</summary>
public sealed class NotImplementedAchievementManagerImpl : AchievementManagerImplBase
{
    public override void AddToAchievementProgress(string id, int amount) { }
    public override void SetAchievementProgress(string id, int amount) { }
    public override void UnlockAchievement(string id) { }
}

/// <summary>A back end whose platform also shows what the player is doing at the moment.</summary>
public interface IActivityHandler
{
    void StartActivity(string id);
    void EndActivity(string id, bool completed);
}
