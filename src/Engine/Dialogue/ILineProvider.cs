namespace Engine;

/// <summary>Gives a line in the player's language.</summary>
public interface ILineProvider
{
    LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions);
}
