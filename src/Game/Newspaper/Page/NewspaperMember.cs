using Engine;

namespace Game;

/// <summary>
/// Base class of the newspaper's parts, which are refreshed each day and whenever the language changes.
/// </summary>
public abstract class NewspaperMember : Component
{
    /// <summary>Chooses what this part of the newspaper prints. Called once a day, before it is first shown.</summary>
    public virtual void UpdateData() { }

    /// <summary>Prints this part of the newspaper anew, from the data of the day.</summary>
    public abstract void UpdateDisplay();
}
