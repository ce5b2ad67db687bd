using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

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
    public DialogueRunner? _dialogueRunnerOverride;

    /// <summary>The occasion for which the character's dialogue is chosen.</summary>
    public DialogLayer dialogLayer = DialogLayer.ClickedByPlayer;

    DialogSnippet? _activeSnippet;          // the one that this component's own runner plays

    /// <summary>Raised when the dialogue that this component started is over.</summary>
    public event Action? onDialogCompleted;

    DialogueRunner? Runner => (_dialogueRunnerOverride ?? DialogManager.Instance?.dialogueRunner).Alive;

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
            Log.Warning("[DialogNodePlayer]Both the node and the character is empty. "
                + "One of them should not be empty.");
        }
    }

    public void PlayNode(DialogSnippet? snippet)
    {
        if (snippet is not null) Play(snippet);
        else Log.Error($"[DialogNodePlayer]No node passed to DialogNodePlayer. At {Object.Name}");
    }

    /// <summary>Plays the dialogue with a node of the scripts, if the character has such a dialogue.</summary>
    public void PlayNode(string nodeName)
    {
        var snippets = character is null
            ? CMSManager.GetAtomsOfType<DialogSnippet>()
            : CMSManager.GetAtomsOfType<DialogSnippet>(character);
        PlayNode(snippets.FirstOrDefault(snippet => snippet.nodeName == nodeName));
    }

    /// <summary>Plays the best dialogue of a character for this moment.</summary>
    public void PlayNodeOfCharacter(Character? speaker)
    {
        if (speaker is not null) Play(speaker.GetDialogSnippet(GetContext()));
        else Log.Warning($"The passed character is null. Happened on {Object.Name}");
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
            Log.Warning("No snippet passed");
            return;
        }

        if (Runner is not { IsDialogueRunning: false } runner) return;

        // A dialogue that never waits is over before the call that starts it returns.
        runner.onDialogueComplete += CallEvent;
        if (_dialogueRunnerOverride is not null)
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
        _activeSnippet?.SetOccured();

        // What is only shown again, such as the day's article after a restart, has already been recorded.
        _activeSnippet = snippet.HasOccuredToday(Date.Today) ? null : snippet;
        _activeSnippet?.SetStarted();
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
        _activeSnippet?.SetOccured();
        _activeSnippet = null;
        onDialogCompleted.InvokeSafely(this);
    }

    void RemoveListener()
    {
        if (Runner is { } runner) runner.onDialogueComplete -= CallEvent;
    }
}
