using Framework;

namespace Game;

/// <summary>
/// Counts the progress of a challenge towards its goal. It answers at any time, but reports changes only between
/// <see cref="Setup"/> and <see cref="Dispose"/>. What must outlast that time is kept in the run, never in the
/// provider.
/// </summary>
public interface IChallengeProgressProvider
{
    /// <summary>Begins to report changes. It may call both callbacks before it returns.</summary>
    /// <param name="onUpdate">Called when the progress may have changed.</param>
    /// <param name="onComplete">Called when the goal is reached. It may dispose the provider.</param>
    void Setup(Action onUpdate, Action onComplete);

    /// <summary>Stops reporting changes. Does nothing if the provider is not set up.</summary>
    void Dispose();

    int GetTotal();
    int GetProgress();
    bool IsComplete();

    /// <summary>Returns the progress as a fraction of the total, which counts as at least 1.</summary>
    float GetPercentileProgress() => (float)GetProgress() / Math.Max(1, GetTotal());

    /// <summary>Returns the progress as "2 / 5", or an empty text if the total is below 2.</summary>
    /// <param name="completed">Whether to show the whole total as reached.</param>
    string GetCounterText(bool completed)
    {
        int total = GetTotal();
        if (total < 2) return "";

        return $"{(completed || IsComplete() ? total : GetProgress())} / {total}";
    }

    /// <summary>Returns the tokens "$total" and "$progress" with their values.</summary>
    BaseReplacementPair[] GetPairs() =>
    [
        new DynamicReplacementPair("$total", () => $"{GetTotal()}"),
        new DynamicReplacementPair("$progress", () => $"{GetProgress()}"),
    ];
}
