namespace Engine;

/// <summary>Looks up lines of dialogue by id, in the player's language.</summary>
public interface ILineProvider
{
    /// <param name="substitutions">The values for the line's numbered placeholders.</param>
    LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions);
}
