using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// Plays a dialogue for an object of a scene, such as a newspaper article: a fixed one, one given by name, or the best
/// one of a character.
/// </summary>
public sealed class DialogNodePlayer : Component
{
    /// <summary>The fixed dialogue to play, or null for the character's best.</summary>
    public DialogSnippet? dialogSnippet;

    public Character? character;

    /// <summary>The dialogue runner on which to play, or null for the scene's.</summary>
    public DialogueRunner? dialogueRunnerOverride;

    /// <summary>The occasion for which the character's dialogue is chosen.</summary>
    public DialogLayer dialogLayer = DialogLayer.ClickedByPlayer;

    DialogSnippet? activeSnippet;          // the one that this component's own runner plays

    /// <summary>Raised when the dialogue that this component started is over.</summary>
    public event Action? onDialogCompleted;

    DialogueRunner? Runner => (dialogueRunnerOverride ?? DialogManager.Instance?.dialogueRunner).Alive;

    /// <summary>Plays the fixed dialogue, or else the character's best one for this moment.</summary>
    public void PlayNode()
    {
        if (dialogSnippet is not null)
        {
            Play(dialogSnippet);
        }
        else if (character is not null)
        {
            character.SetOccured(Character.OC_MET);
            Play(GetNode());
        }
        else
        {
            Log.Warning("[DialogNodePlayer] Neither a dialogue nor a character is set.");
        }
    }

    public void PlayNode(DialogSnippet? snippet)
    {
        if (snippet is not null) Play(snippet);
        else Log.Error($"[DialogNodePlayer] {Object.Name} was given no dialogue to play.");
    }

    /// <summary>Plays the dialogue with a node of the scripts, if the character has such a dialogue.</summary>
    public void PlayNode(string nodeName)
    {
        var snippets = character is null
            ? CMSManager.GetAtomsOfType<DialogSnippet>()
            : CMSManager.GetAtomsOfType<DialogSnippet>(character);
        PlayNode(snippets.FirstOrDefault(snippet => snippet.nodeName == nodeName));
    }

    /// <summary>Returns the part of the day and the occasion for which a dialogue would be chosen now.</summary>
    public DialogContext GetContext() => DialogContext.FromCurrentTime(dialogLayer);

    /// <summary>Returns the character's best dialogue for this moment, or null.</summary>
    public DialogSnippet? GetNode() => character?.GetDialogSnippet(GetContext());

    /// <summary>Finds the character's best dialogue for this moment. Returns false if there is none.</summary>
    public bool TryGetNode([NotNullWhen(true)] out DialogSnippet? snippet)
    {
        snippet = GetNode();
        return snippet is not null;
    }

    protected override void OnDestroyed() => RemoveListener();

    void Play(DialogSnippet? snippet)
    {
        if (snippet is null)
        {
            Log.Warning("[DialogNodePlayer] There is nothing to play.");
            return;
        }

        if (Runner is not { IsDialogueRunning: false } runner) return;

        // A dialogue that never waits is over before the call that starts it returns.
        runner.onDialogueComplete += CallEvent;
        if (dialogueRunnerOverride is not null)
        {
            PlayOnOwnRunner(runner, snippet);
        }
        else if (!DialogManager.TryStartDialog(snippet, character))
        {
            runner.onDialogueComplete -= CallEvent;
            Log.Warning($"Something is already playing on {DialogManager.Instance}");
        }
    }

    void PlayOnOwnRunner(DialogueRunner runner, DialogSnippet snippet)
    {
        activeSnippet?.SetOccured();

        // What is only shown again, such as the day's article after a restart, has already been recorded.
        activeSnippet = snippet.HasOccuredToday(Date.Today) ? null : snippet;
        activeSnippet?.SetStarted();
        try
        {
            runner.StartDialogue(snippet.nodeName);
        }
        catch (Exception error)
        {
            // The runner may only be out of sight, so it tries again when it is next enabled.
            Log.Warning(error.Message);
            runner.StartNode = snippet.nodeName;
        }
    }

    void CallEvent()
    {
        RemoveListener();
        activeSnippet?.SetOccured();
        activeSnippet = null;
        onDialogCompleted.InvokeSafely(this);
    }

    void RemoveListener()
    {
        if (Runner is { } runner) runner.onDialogueComplete -= CallEvent;
    }
}
