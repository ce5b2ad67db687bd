using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the assets that say when a node of the dialogue scripts may be played. The snippet
/// <c>snippet_Pim_Hop</c> plays the node <c>Pim_Hop</c>.
/// </summary>
public abstract class DialogSnippetBase : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery
{
    public const string PREFIX = "snippet_";
    public const string OC_OCCURED = "Occured", OC_STARTED = "Started";

    /// <summary>Must hold for the dialogue to be played.</summary>
    public Conditional appearCondition = new();

    /// <summary>Whether the dialogue is played only once in a run.</summary>
    public bool occursOnce = true;

    /// <summary>The part of the shop day in which the dialogue may be played.</summary>
    public AppearTime appearTime;

    /// <summary>The occasions on which the dialogue may be played.</summary>
    public DialogLayer layer = DialogLayer.InShop;

    /// <summary>The dialogue's rank among its character's. A negative one disables it.</summary>
    public ContentPriority priority;

    /// <summary>The character whose dialogue this is, or null.</summary>
    public Character? character;

    /// <summary>The node of the dialogue scripts that is played.</summary>
    public string nodeName => name.StartsWith(PREFIX, StringComparison.Ordinal) ? name[PREFIX.Length..] : name;

    public bool IsAvailable => priority >= 0 && CanOccur && appearCondition.Evaluate();

    /// <summary>Whether the dialogue may still be played, as far as it is played only once.</summary>
    public bool CanOccur => !occursOnce || !HasOccured;

    /// <summary>Whether the dialogue has been played to its end in this run.</summary>
    public bool HasOccured => this.HasOccured(OC_OCCURED);

    public virtual int GetPriority() => priority;

    /// <summary>Returns whether the dialogue may be played at a part of the day and on an occasion.</summary>
    public bool IsAvailableInContext(DialogContext context)
    {
        bool timeMatches =
            appearTime == context.appearTime || appearTime is AppearTime.Any || context.appearTime is AppearTime.Any;
        return timeMatches && (layer & context.dialogLayer) != 0;
    }

    /// <summary>Returns whether the dialogue ended last on a given date.</summary>
    public bool HasOccuredToday(Date date) =>
        this.TryGetOccurence(OC_OCCURED, out var occurence) && occurence.date == date.TotalDays;

    public void SetStarted() => this.SetOccured(OC_STARTED);
    public void SetOccured() => this.SetOccured(OC_OCCURED);

    public virtual void SetupQuery(CMSDataTree root)
    {
        if (character is not null) root.Enqueue(this, GetType(), character);
    }
}
