using Framework;

namespace Game;

/// <summary>
/// Progress that adds up what several providers count. The challenge is completed by the first of them that reports
/// its own goal.
/// </summary>
public sealed class ChallengeProgressCollection : IChallengeProgressProvider
{
    public IChallengeProgressProvider[] _progressProviders = [];

    /// <summary>How many of the providers must be complete for the whole to be so when it is asked.</summary>
    public CollectionComparison comparison = CollectionComparison.All;

    public void Setup(Action onUpdate, Action onComplete)
    {
        foreach (var provider in _progressProviders) provider.Setup(onUpdate, onComplete);
    }

    public void Dispose()
    {
        foreach (var provider in _progressProviders) provider.Dispose();
    }

    public int GetTotal() => _progressProviders.Sum(static provider => provider.GetTotal());
    public int GetProgress() => _progressProviders.Sum(static provider => provider.GetProgress());

    public bool IsComplete() =>
        Comparisons.Compare(comparison, _progressProviders, static provider => provider.IsComplete());
}

/// <summary>Progress that adds up what several providers count, and is complete when all of them are.</summary>
public sealed class MultipleChallengeProgressProviders : IChallengeProgressProvider
{
    public IChallengeProgressProvider[] progressProviders = [];

    Action? onComplete;

    public void Setup(Action onUpdate, Action onComplete)
    {
        this.onComplete = onComplete;
        foreach (var provider in progressProviders) provider.Setup(onUpdate, CompleteWithAll);
    }

    public void Dispose()
    {
        onComplete = null;
        foreach (var provider in progressProviders) provider.Dispose();
    }

    public int GetTotal() => progressProviders.Sum(static provider => provider.GetTotal());
    public int GetProgress() => progressProviders.Sum(static provider => provider.GetProgress());
    public bool IsComplete() => progressProviders.All(static provider => provider.IsComplete());

    void CompleteWithAll()
    {
        if (IsComplete()) onComplete?.Invoke();
    }
}

/// <summary>Progress that another provider counts, with a total of its own.</summary>
public sealed class CustomTotal : IChallengeProgressProvider
{
    public int total = 3;
    public IChallengeProgressProvider challengeProgressProvider = new FromDialog();

    public void Setup(Action onUpdate, Action onComplete) => challengeProgressProvider.Setup(onUpdate, onComplete);
    public void Dispose() => challengeProgressProvider.Dispose();
    public int GetTotal() => total;
    public int GetProgress() => challengeProgressProvider.GetProgress();
    public bool IsComplete() => GetProgress() >= total;
}

/// <summary>Progress that another provider counts, kept between two limits.</summary>
public sealed class ClampProgress : IChallengeProgressProvider
{
    public int minProgress;
    public int maxProgress = 3;
    public IChallengeProgressProvider challengeProgressProvider = new FromDialog();

    public void Setup(Action onUpdate, Action onComplete) => challengeProgressProvider.Setup(onUpdate, onComplete);
    public void Dispose() => challengeProgressProvider.Dispose();
    public int GetTotal() => challengeProgressProvider.GetTotal();
    public int GetProgress() => Math.Max(minProgress, Math.Min(maxProgress, challengeProgressProvider.GetProgress()));
    public bool IsComplete() => GetProgress() >= GetTotal();
}
