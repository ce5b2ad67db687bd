using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue functions about the splices that were chosen for the running dialogue. Whether a script calls a function
/// whose name begins with AllowPre or AllowPost also tells the dialogue manager which kinds the script has room for.
/// </summary>
public static class SpliceCommands
{
    static DialogSnippetSplice? MainSplice => DialogManager.Instance?.mainSplice;
    static ShortSpliceDialogSnippet? ShortSplice => DialogManager.Instance?.shortSplice;

    /// <summary>Returns how many dialogues a character has begun in this run, or -1 for none.</summary>
    /// <param name="characterName">The name of the character's asset.</param>
    [DialogueFunction]
    public static int DialogCount([NameOf<Character>] string characterName) =>
        GameState.GetInt($"{characterName}Dialogs", -1);

    /// <summary>Returns whether there is a splice to play before the main part of the dialogue.</summary>
    [DialogueFunction]
    public static bool AllowPre() =>
        (MainSplice is PreSpliceDialogSnippet && IsSpliceValid(MainSplice)) || IsSpliceValid(ShortSplice);

    /// <inheritdoc cref="AllowPre"/>
    [DialogueFunction]
    public static bool AllowPreOnly() => AllowPre();

    /// <summary>Returns whether there is a splice to play after the main part of the dialogue.</summary>
    [DialogueFunction]
    public static bool AllowPost() => MainSplice is PostSpliceDialogSnippet && IsSpliceValid(MainSplice);

    /// <inheritdoc cref="AllowPost"/>
    [DialogueFunction]
    public static bool AllowPostOnly() => AllowPost();

    /// <summary>Returns whether the dialogue has neither a splice before its main part nor a short one.</summary>
    [DialogueFunction]
    public static bool NoPrePlayed() => MainSplice is not PreSpliceDialogSnippet && !IsShort();

    /// <summary>Returns whether a short splice was chosen for the dialogue.</summary>
    [DialogueFunction]
    public static bool IsShort() => ShortSplice is not null;

    /// <summary>Returns the node of the splice to play next, and keeps it from being played again.</summary>
    [DialogueFunction]
    public static string GetSpliceNode()
    {
        var splice = IsSpliceValid(ShortSplice) ? ShortSplice : MainSplice;
        if (!IsSpliceValid(splice))
        {
            Log.Error("Did not find splice despite running the get Splice Node function");
            return "Did not find an appropriate Splice";
        }

        splice.SetStarted();
        splice.SetOccured();
        DialogManager.Instance!.AddToPlayed(splice);
        return splice.nodeName;
    }

    static bool IsSpliceValid([NotNullWhen(true)] DialogSnippetSplice? splice) =>
        splice is not null
        && DialogManager.Instance!.CanStillPlay(splice)
        && (splice.IsAvailable || DialogManager.Instance.areSplicesGiven);
}
