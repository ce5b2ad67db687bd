using System.Diagnostics.CodeAnalysis;
using Framework;

namespace Game;

/// <summary>
/// Composes the key of a text from parts, and finds the most exact text that there is. Of "Barks_Failure" and "Fog",
/// that is "Barks_Failure_Fog" if the current language has it, and otherwise "Barks_Failure".
/// </summary>
public sealed class BarkPoolRequest
{
    readonly List<string> keys = [];

    /// <summary>Adds a part, which is more exact than those before it.</summary>
    public BarkPoolRequest Enqueue(string part)
    {
        keys.Add(part);
        return this;
    }

    /// <summary>Finds the longest key that has a text, and empties the request for the next one.</summary>
    public bool TryGetAndDispose([NotNullWhen(true)] out string? key)
    {
        key = Enumerable.Range(0, keys.Count)
            .Select(dropped => string.Join('_', keys.SkipLast(dropped)))
            .FirstOrDefault(LocalizationManager.HasKey);
        keys.Clear();
        return key is not null;
    }
}

/// <summary>Finds the most exact text for a key whose parts are joined by "_", such as "Barks_Failure_Fog".</summary>
public static class BarkPoolRequestUtil
{
    public static bool TryGetLocaKEyFromTags(string tags, [NotNullWhen(true)] out string? key)
    {
        var request = new BarkPoolRequest();
        foreach (string tag in tags.Split('_')) request.Enqueue(tag);
        return request.TryGetAndDispose(out key);
    }

    /// <summary>Returns the text with its tokens replaced, or the tags themselves if there is none.</summary>
    public static string LocalizeFromTags(string tags, params ReadOnlySpan<BaseReplacementPair> pairs) =>
        TryGetLocaKEyFromTags(tags, out string? key) ? key.Localize(pairs) : tags;
}
