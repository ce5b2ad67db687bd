using Engine;

namespace Game;

/// <summary>
/// Speaks of some settings, if the condition held at the start. That can ask about the machine and the program, but not about a run:
/// none is loaded then. A higher priority has the first say.
/// </summary>
public abstract class SettingsLayer : Asset, IContentAtom, IPriorityAtom
{
    public int priority;
    public Condition availabilityCondition = true;

    public bool IsAvailable => availabilityCondition.Evaluate();
    public int GetPriority() => priority;
}

/// <summary>Which settings the player can see.</summary>
public sealed class SettingsMask : SettingsLayer
{
    public Dictionary<SettingID, bool> mask = [];
}

/// <summary>What settings are until the player changes them, written as in the player's file.</summary>
public sealed class SettingsTemplate : SettingsLayer
{
    public Dictionary<SettingID, string> save = [];
}
