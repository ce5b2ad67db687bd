using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the assets that say what kind of person a visitor is, such as a sailor or a story character.
/// Archetypes form a tree, and a visitor counts as its own archetype and as every ancestor of it.
/// </summary>
public abstract class BaseArchetype : Asset, ITooltip
{
    /// <summary>The archetype's own icon. Without one, the icon of the nearest ancestor is used.</summary>
    public Picture? icon;

    /// <summary>The parent archetype, or null at a root of the tree.</summary>
    [NoCycles, FormerName("parent")]
    public BaseArchetype? archetype;

    /// <summary>Returns the archetype's name in the current language.</summary>
    public abstract string GetLocalizedName();

    /// <summary>Returns this archetype, then its parent, its parent's parent and so on.</summary>
    public IEnumerable<BaseArchetype> GetAllArchetypes()
    {
        for (var level = this; level is not null; level = level.archetype) yield return level;
    }

    /// <summary>Returns whether another archetype is this one or one of its ancestors.</summary>
    public bool Contains(BaseArchetype? other) => this == other || archetype?.Contains(other) == true;

    public bool TryGetParent([NotNullWhen(true)] out BaseArchetype? parent)
    {
        parent = archetype;
        return parent is not null;
    }

    /// <summary>Finds the icon of this archetype or, failing that, of its nearest ancestor that has one.</summary>
    public bool TryGetIcon([NotNullWhen(true)] out Picture? sprite)
    {
        sprite = GetSprite();
        return sprite is not null;
    }

    /// <summary>
    /// Picks a random visitor template of this archetype or, failing that, of its nearest ancestor that has any.
    /// </summary>
    public bool TryGetRandomVisitorTemplate([NotNullWhen(true)] out VisitorTemplate? template)
    {
        foreach (var level in GetAllArchetypes())
        {
            if (CMSManager.TryGetRandomAvailableAtom(out template, level)) return true;
        }

        template = null;
        return false;
    }

    public Picture? GetSprite() => icon ?? archetype?.GetSprite();

    public TooltipData GetTooltipData() => new("", GetLocalizedName());

    /// <summary>Logs the names of this archetype and of all its ancestors.</summary>
    public void LogAll()
    {
        foreach (var level in GetAllArchetypes()) Log.Message(level.name);
    }
}

/// <summary>An archetype of ordinary visitors, such as students or sailors.</summary>
public sealed class VisitorArchetype : BaseArchetype
{
    [RequiredInContent] public LocalizedString archetypeName = new();

    public override string GetLocalizedName() => archetypeName.GetPropertyClean();
}
