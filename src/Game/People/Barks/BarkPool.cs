using Engine;
using Framework;

namespace Game;

/// <summary>The lines from which a visitor's remark on one kind of occasion is drawn.</summary>
public sealed class BarkPool
{
    public List<Bark> barks = [];

    /// <summary>Creates a pool with one unconditional line for each text key.</summary>
    public static BarkPool FromKeys(params string[] keys) =>
        new() { barks = [.. keys.Select(static key => new Bark { localizedString = key })] };

    /// <summary>Fills placeholders into a line, in order. An empty line is left alone.</summary>
    public static void ApplyPairs(ReadOnlySpan<BaseReplacementPair> pairs, ref string text)
    {
        if (text != "") text = pairs.ApplyTo(text);
    }

    /// <summary>Returns the lines whose conditions hold, in list order.</summary>
    public List<Bark> GetAvailableBarks() => barks.FindAll(static bark => bark.isAvailable);

    /// <summary>Returns every wording of every line whose condition holds.</summary>
    public List<string> GetAllPossibleTexts() => [.. GetAvailableBarks().SelectMany(static bark => bark.GetAll())];

    /// <summary>
    /// Draws one of all available wordings, each with the same chance. Gives an empty text and false if there is none.
    /// </summary>
    public bool TryGetRandomBark(out string text)
    {
        var texts = GetAllPossibleTexts();
        text = texts.Count > 0 ? texts[Rng.Int(0, texts.Count)] : "";
        return texts.Count > 0;
    }

    /// <summary>Draws an available wording and fills in its placeholders. The text is empty if there is none.</summary>
    public string GetRandomAvailableBark(params ReadOnlySpan<BaseReplacementPair> pairs)
    {
        TryGetRandomBark(out string text);
        ApplyPairs(pairs, ref text);
        return text;
    }

    /// <summary>
    /// Returns a wording of the available line at a position from 0 (the first) to 1 (the last), with its placeholders
    /// filled in. The text is empty if no line is available.
    /// </summary>
    public string GetBarkFromNormalizedIndex(float normalizedIndex, params ReadOnlySpan<BaseReplacementPair> pairs)
    {
        var available = GetAvailableBarks();
        if (available.Count == 0) return "";

        int index = (int)MathF.Round((available.Count - 1) * Math.Clamp(normalizedIndex, 0, 1));
        return available[index].Get(pairs);
    }

    /// <summary>Logs a random line of the pool, with its placeholders unfilled.</summary>
    public void TestBark() => Log.Message(GetRandomAvailableBark());
}
