namespace Game;

/// <summary>
/// Base class of splices: short dialogues that are woven into a character's other dialogues, for example a remark about
/// the rain. The script of the other dialogue says where it has room for one.
/// </summary>
public abstract class DialogSnippetSplice : DialogSnippetBase;

/// <summary>A splice that is played before the main part of a dialogue.</summary>
public sealed class PreSpliceDialogSnippet : DialogSnippetSplice;

/// <summary>A splice that is played after the main part of a dialogue.</summary>
public sealed class PostSpliceDialogSnippet : DialogSnippetSplice;

/// <summary>A splice for dialogues that would otherwise have none before their main part.</summary>
public sealed class ShortSpliceDialogSnippet : DialogSnippetSplice;
