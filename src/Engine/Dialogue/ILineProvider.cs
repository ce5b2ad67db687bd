namespace Engine;

/// <summary>Looks up lines of dialogue by id, in the player's language.</summary>
public interface ILineProvider
{
    /// <summary>The identifier of the language in which lines are looked up, such as "de".</summary>
    string LocaleCode => "en-GB";

    /// <summary>Whether all prepared lines can be looked up. Until then, a dialogue waits.</summary>
    bool LinesAvailable => true;

    /// <summary>Called with the lines of each node that a dialogue enters, so that they can be loaded.</summary>
    void PrepareForLines(IEnumerable<string> lineIds) { }

    /// <param name="substitutions">The values for the line's numbered placeholders.</param>
    LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions);
}
