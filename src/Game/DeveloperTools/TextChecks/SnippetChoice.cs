namespace Game;

/// <summary>A dialogue, and the splices that a tester would like to see with it.</summary>
/// <param name="AllowsPre">Whether the dialogue's script has room for a splice before its main part.</param>
/// <param name="AllowsPost">Whether the dialogue's script has room for a splice after its main part.</param>
public sealed record SnippetChoice(
    DialogSnippet Snippet,
    DialogSnippetSplice? PreSplice,
    PostSpliceDialogSnippet? PostSplice,
    bool AllowsPre,
    bool AllowsPost)
{
    /// <summary>The one splice that can be played besides a short one. A post splice wins over a pre splice.</summary>
    public DialogSnippetSplice? MainSplice =>
        AllowsPost && PostSplice is not null ? PostSplice : AllowsPre ? PreSplice as PreSpliceDialogSnippet : null;

    public ShortSpliceDialogSnippet? ShortSplice => AllowsPre ? PreSplice as ShortSpliceDialogSnippet : null;

    /// <summary>Whether the chosen pre splice gives way to the post splice.</summary>
    public bool IsPreSpliceDropped =>
        AllowsPre && PreSplice is PreSpliceDialogSnippet && MainSplice is PostSpliceDialogSnippet;

    /// <summary>The nodes of the dialogue scripts that will be played, the dialogue's own first.</summary>
    public IEnumerable<string> NodeNames =>
        from snippet in (DialogSnippetBase?[])[Snippet, MainSplice, ShortSplice]
        where snippet is not null
        select snippet.nodeName;
}
