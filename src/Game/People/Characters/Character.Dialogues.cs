using Engine;
using Framework;

namespace Game;

// The choice among a character's dialogues, and among the splices that extend them. The highest priority wins, and on a
// tie the first loaded.
public sealed partial class Character
{
    /// <summary>Returns the character's best dialogue for a context, or null.</summary>
    public DialogSnippet? GetDialogSnippet(DialogContext context) => GetBest<DialogSnippet>(context);

    /// <summary>
    /// Returns the character's best dialogue for a context among those that did not end on a given date, or null.
    /// </summary>
    public DialogSnippet? GetDialogSnippetThatHasNotBeenPlayedToday(DialogContext context, Date date) =>
        GetAvailable<DialogSnippet>(context)
            .Where(snippet => !snippet.HasOccuredToday(date))
            .MaxBy(static snippet => snippet.GetPriority());

    /// <summary>Returns the character's best dialogue for a visit to a place, or null.</summary>
    /// <param name="mustPlayWithOthers">Whether only dialogues count beside which others may be played.</param>
    public DialogSnippet? GetDialogSnippetAt(LocationTemplate place, DialogContext context, bool mustPlayWithOthers) =>
        GetAvailable<DialogSnippet>(context)
            .Where(snippet => snippet.playWithOthers || !mustPlayWithOthers)
            .Where(snippet => !snippet.HasAppointment || snippet.AvailableAtLocation(place))
            .MaxBy(static snippet => snippet.GetPriority());

    /// <summary>Returns the best splice to play before one of the character's dialogues, or null.</summary>
    public PreSpliceDialogSnippet? GetPreSplice(DialogContext context) => GetBest<PreSpliceDialogSnippet>(context);

    /// <summary>Returns the best splice to play after one of the character's dialogues, or null.</summary>
    public PostSpliceDialogSnippet? GetPostSplice(DialogContext context) => GetBest<PostSpliceDialogSnippet>(context);

    /// <summary>Returns the best short splice for one of the character's dialogues, or null.</summary>
    public ShortSpliceDialogSnippet? GetShortSplice(DialogContext context) =>
        GetBest<ShortSpliceDialogSnippet>(context);

    /// <summary>Returns the better of the character's pre and post splices for a context, or null.</summary>
    public DialogSnippetSplice? GetSplice(DialogContext context) =>
        GetSpliceWithHigherPriority(GetPreSplice(context), GetPostSplice(context));

    /// <summary>Returns the splice with the higher priority, or null. On a tie, chance decides.</summary>
    public static DialogSnippetSplice? GetSpliceWithHigherPriority(DialogSnippetSplice? pre, DialogSnippetSplice? post)
    {
        if (pre is null || post is null) return pre ?? post;

        bool prefersPost = pre.priority == post.priority ? Rng.Float() > 0.5f : post.priority > pre.priority;
        return prefersPost ? post : pre;
    }

    /// <summary>Returns whether a dialogue or splice may be played now, at the context's time and occasion.</summary>
    public static bool IsDialogSnippetAvailableInCurrentContext(DialogSnippetBase snippet, DialogContext context) =>
        snippet.IsAvailableInContext(context) && snippet.IsAvailable;

    T? GetBest<T>(DialogContext context) where T : DialogSnippetBase =>
        GetAvailable<T>(context).MaxBy(static snippet => snippet.GetPriority());

    IEnumerable<T> GetAvailable<T>(DialogContext context) where T : DialogSnippetBase =>
        CMSManager.GetAtomsOfType<T>(this)
            .Where(snippet => IsDialogSnippetAvailableInCurrentContext(snippet, context));
}
