using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset with a character's portrait and the name that is written beside it. Of several that are available, the one
/// with the highest priority is shown.
/// </summary>
public sealed class CharacterPortraitAtom : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery
{
    /// <summary>Must hold for the portrait to be shown.</summary>
    public Conditional condition = new();

    public Character? character;

    /// <summary>The portrait's rank among those of its character.</summary>
    public ContentPriority priority = 1;

    /// <summary>The look of the portrait, or null for a character who is only named.</summary>
    public PortraitTemplate? portraitObject;

    [RequiredInContent] public LocalizedString displayName = new();

    public bool IsAvailable => condition.Evaluate();

    /// <summary>Returns the portrait of the character whom scripts call by a name, or null if there is none.</summary>
    public static CharacterPortraitAtom? Find(string characterName) =>
        CMSManager.TryGetHighestPriorityAvailableAtom(out CharacterPortraitAtom? atom, characterName) ? atom : null;

    public int GetPriority() => priority;

    /// <summary>Returns the character's name as the player reads it.</summary>
    public string GetName() => displayName.GetPropertyClean();

    /// <summary>Creates the portrait inside a UI element, or returns null if the asset has none.</summary>
    public CharacterPortrait? SpawnPortraitAt(UIObject parent)
    {
        const float BounceStrength = 0.1f;

        if (portraitObject is null) return null;

        var portrait = parent.Add(portraitObject.Instantiate(name));
        portrait.Bounce(BounceStrength);
        return portrait;
    }

    public void SetupQuery(CMSDataTree root)
    {
        if (character is not null) root.Enqueue(this, GetType(), character.CharacterName);
    }
}
