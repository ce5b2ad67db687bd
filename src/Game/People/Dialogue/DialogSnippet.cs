using Framework;

namespace Game;

/// <summary>Which ways of a visiting character are special ones of its own.</summary>
public enum SpecialPathType { None, In, Out, InOut }

/// <summary>
/// A dialogue of a character. It can also say at which places the character appears for it, and how it comes and
/// goes.
/// </summary>
public sealed class DialogSnippet : DialogSnippetBase, ICharacterLocationAppointment
{
    /// <summary>Whether the character looks at books after the dialogue, instead of leaving.</summary>
    public bool shopAfter = true;

    /// <summary>Whether the character may come for this on a day on which another one already does.</summary>
    public bool playWithOthers;

    public SpecialPathType specialPathType;

    /// <summary>The names of the character's special ways to the shop and away from it.</summary>
    [PathName] public string specialPathIn = "", specialPathOut = "";

    /// <summary>Whether a splice to be played before, or after, the dialogue adds to its priority.</summary>
    public bool allowsPre, allowsPost;

    public CharacterAppointmentProvider appointment = new NoAppointment();

    /// <summary>Whether the snippet says where its character appears.</summary>
    public bool HasAppointment => character is not null && appointment is not NoAppointment;

    DialogContext Context => DialogContext.FromCurrentTime(layer);

    /// <summary>Returns the splice that would be played before the dialogue at this moment, or null.</summary>
    public PreSpliceDialogSnippet? GetPre() => character?.GetPreSplice(Context);

    /// <summary>Returns the splice that would be played after the dialogue at this moment, or null.</summary>
    public PostSpliceDialogSnippet? GetPost() => character?.GetPostSplice(Context);

    /// <summary>Returns the short splice that would be played with the dialogue at this moment, or null.</summary>
    public ShortSpliceDialogSnippet? GetShort() => character?.GetShortSplice(Context);

    /// <summary>Returns the character whom the snippet lets appear. Only snippets with one are appointments.</summary>
    public Character GetCharacter() => character!;

    /// <summary>
    /// Returns the dialogue's own priority, raised by that of the splices that would be played with it at this moment.
    /// </summary>
    public override int GetPriority()
    {
        int pre = allowsPre ? GetPre()?.priority ?? 0 : 0;
        int post = allowsPost ? GetPost()?.priority ?? 0 : 0;
        bool mayUseShort = allowsPre && (pre == 0 || pre < post);
        return priority + Math.Max(pre, post) + (mayUseShort ? GetShort()?.priority ?? 0 : 0);
    }

    public bool AvailableAtLocation(LocationTemplate location) =>
        character is not null && appointment.AvailableAtLocation(location);

    public override void SetupQuery(CMSDataTree root)
    {
        base.SetupQuery(root);
        if (HasAppointment) root.Enqueue(this, typeof(ICharacterLocationAppointment), character);
    }
}
