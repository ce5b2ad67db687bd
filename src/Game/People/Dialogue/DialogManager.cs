using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Starts the story characters' dialogues on the dialogue runner that all scenes share, chooses the splices that each
/// may be extended with, and records what was played.
/// </summary>
public sealed class DialogManager : Component
{
    /// <summary>The script variable with the name of the running dialogue's node, to which splices return.</summary>
    public const string RETURN_NODE = "$returnNode";

    public required DialogueRunner dialogueRunner;

    /// <summary>While it holds, visitors wait before they begin to speak.</summary>
    public Conditional blockingVisitorDialog = (Condition)false;

    readonly List<DialogueView> _dialogViews = [];
    readonly List<DialogSnippetSplice> occuredNodes = [];

    /// <summary>Raised when a dialogue has ended and was recorded, so that the next one can start.</summary>
    public static event Action? onDialogComplete;

    /// <summary>The game's dialogue manager, or null while the UI is not loaded.</summary>
    public static DialogManager? Instance { get => field.Alive; private set; }

    /// <summary>The snippet of the running dialogue, or null.</summary>
    public DialogSnippet? currentDialogSnippet { get; private set; }

    /// <summary>The character of the running dialogue, or of the last one.</summary>
    public Character? character { get; private set; }

    /// <summary>The splice that was chosen to be played before or after the running dialogue, or null.</summary>
    public DialogSnippetSplice? mainSplice { get; private set; }

    /// <summary>The short splice that was chosen for the running dialogue, or null.</summary>
    public ShortSpliceDialogSnippet? shortSplice { get; private set; }

    /// <summary>Whether the running dialogue was started with given splices, which play whatever their time is.</summary>
    public bool areSplicesGiven { get; private set; }

    public static bool IsDialogRunning => Instance?.dialogueRunner.IsDialogueRunning == true;

    /// <summary>Whether a visitor may begin to speak: no dialogue is running, and nothing else blocks it.</summary>
    public static bool CanVisitorsTalk =>
        Instance is { dialogueRunner.IsDialogueRunning: false } dialogues
            && !dialogues.blockingVisitorDialog.EvaluateRecalculating();

    /// <summary>Returns whether a snippet's node exists in the dialogue scripts.</summary>
    public static bool IsSnippetValid([NotNullWhen(true)] DialogSnippet? snippet) =>
        snippet is not null && Instance?.dialogueRunner.Project.HasNode(snippet.nodeName) == true;

    /// <summary>Starts a dialogue and chooses its splices. Returns false if it cannot start now.</summary>
    /// <param name="character">The character who speaks, or null for the snippet's own.</param>
    public static bool TryStartDialog(DialogSnippet? snippet, Character? character = null)
    {
        if (!TryBegin(snippet, character)) return false;

        Instance!.SetupSplices(DialogContext.FromCurrentTime(snippet.layer));
        Instance.Play(snippet);
        return true;
    }

    /// <summary>Starts a dialogue and chooses its splices. Logs a warning if another one is running.</summary>
    /// <inheritdoc cref="TryStartDialog"/>
    public static void StartDialog(DialogSnippet? snippet, Character? character = null)
    {
        if (CanStart(snippet)) TryStartDialog(snippet, character);
    }

    /// <summary>Starts a dialogue with given splices. Logs a warning if another one is running.</summary>
    /// <inheritdoc cref="TryStartDialog"/>
    public static void StartDialog(
        DialogSnippet? snippet,
        Character? character,
        DialogSnippetSplice? mainSplice,
        ShortSpliceDialogSnippet? shortSplice)
    {
        if (!CanStart(snippet) || !TryBegin(snippet, character)) return;

        Instance!.mainSplice = mainSplice;
        Instance.shortSplice = shortSplice;
        Instance.areSplicesGiven = true;
        Instance.Play(snippet);
    }

    /// <summary>Returns whether a dialogue is running.</summary>
    public bool IsPlaying(DialogSnippet snippet) =>
        currentDialogSnippet == snippet && dialogueRunner.IsDialogueRunning;

    /// <summary>Returns whether a dialogue's script has room for a splice before its main part.</summary>
    public bool AllowsPre(DialogSnippet snippet) =>
        dialogueRunner.Project.ContainsFunc(snippet.nodeName, nameof(SpliceCommands.AllowPre));

    /// <summary>Returns whether a dialogue's script has room for a splice after its main part.</summary>
    public bool AllowsPost(DialogSnippet snippet) =>
        dialogueRunner.Project.ContainsFunc(snippet.nodeName, nameof(SpliceCommands.AllowPost));

    /// <summary>Adds a view to those that show the dialogues.</summary>
    public void SubscribeToRunner(DialogueView view)
    {
        _dialogViews.Add(view);
        dialogueRunner.Views = [.. _dialogViews];
    }

    public void UnsubscribeFromRunner(DialogueView view)
    {
        _dialogViews.Remove(view);
        dialogueRunner.Views = [.. _dialogViews];
    }

    /// <summary>Returns whether a splice has not been played yet in the running dialogue.</summary>
    public bool CanStillPlay(DialogSnippetSplice splice) => !occuredNodes.Contains(splice);

    /// <summary>Keeps a splice from being played again in the running dialogue.</summary>
    public void AddToPlayed(DialogSnippetSplice splice) => occuredNodes.Add(splice);

    /// <summary>
    /// Chooses the running dialogue's post splice anew, in case the dialogue itself has made a more important one
    /// available.
    /// </summary>
    public void TryRepollPostSplice()
    {
        if (currentDialogSnippet is not { } snippet || mainSplice is not (null or PostSpliceDialogSnippet)) return;
        if (!AllowsPost(snippet) || snippet.GetPost() is not { } candidate) return;

        if (mainSplice is null || mainSplice.priority < candidate.priority) mainSplice = candidate;
    }

    protected override void OnCreated()
    {
        Instance = this;
        dialogueRunner.onDialogueComplete += OnDialogEnded;
        SceneLoader.OnLocationLoadingStateChanged += StopWithScene;
    }

    protected override void OnDestroyed()
    {
        dialogueRunner.onDialogueComplete -= OnDialogEnded;
        SceneLoader.OnLocationLoadingStateChanged -= StopWithScene;
    }

    /// <summary>Returns whether a dialogue is given and no other one is running. Logs a warning if not.</summary>
    static bool CanStart([NotNullWhen(true)] DialogSnippet? snippet)
    {
        if (IsDialogRunning) Log.Warning("Dialog is already running, can't start new Node");
        else if (snippet is null) Log.Warning("Dialog Snippet that should be played was null.");
        return !IsDialogRunning && snippet is not null;
    }

    /// <summary>Records the start of a dialogue, unless it cannot be played.</summary>
    static bool TryBegin([NotNullWhen(true)] DialogSnippet? snippet, Character? character)
    {
        if (snippet is null)
        {
            Log.Warning("Snippet is null, can't start dialog");
            return false;
        }

        if (!IsSnippetValid(snippet))
        {
            Log.Warning($"The node {snippet.nodeName} does not exist in the project.");
            return false;
        }

        if (IsDialogRunning) return false;

        Instance!.SetupDialog(snippet, character ?? snippet.character);
        return true;
    }

    void SetupDialog(DialogSnippet snippet, Character? speaker)
    {
        Reset();
        currentDialogSnippet = snippet;
        character = speaker;
        snippet.SetStarted();
        if (speaker is null) return;

        DayData.Today.TryAddCharacter(speaker);
        GameState.AddToInt($"{speaker.name}Dialogs", 1);
    }

    /// <summary>Chooses the splices for the running dialogue, as far as its node has room for them.</summary>
    void SetupSplices(DialogContext context)
    {
        if (currentDialogSnippet is not { } snippet || character is null) return;

        bool allowsPre = AllowsPre(snippet);
        bool allowsPost = AllowsPost(snippet);
        mainSplice = (allowsPre, allowsPost) switch
        {
            (true, true) => character.GetSplice(context),
            (true, false) => character.GetPreSplice(context),
            (false, true) => character.GetPostSplice(context),
            _ => null,
        };

        if (allowsPre && mainSplice is not PreSpliceDialogSnippet) shortSplice = character.GetShortSplice(context);
    }

    void Play(DialogSnippet snippet)
    {
        GameState.SetString(RETURN_NODE, snippet.nodeName);
        dialogueRunner.StartDialogue(snippet.nodeName);
    }

    /// <summary>Stops a dialogue whose scene is left. What it waits for may never come in the next one.</summary>
    void StopWithScene(SceneLoader.SceneLoadingState state)
    {
        if (state is SceneLoader.SceneLoadingState.BeforeUnloadingScene) dialogueRunner.Stop();
    }

    /// <summary>
    /// Records a dialogue that has ended. This comes before all other listeners, which may start the next dialogue.
    /// </summary>
    void OnDialogEnded()
    {
        currentDialogSnippet?.SetOccured();
        mainSplice?.SetOccured();
        shortSplice?.SetOccured();
        character?.SetTalkedTo();
        Reset();

        // A dialogue that was stopped early may have kept the player from acting, who would wait for ever, in silence.
        DialogueCommands.EnableInteraction();
        MusicCommands.EndSilence();
        onDialogComplete.InvokeSafely(this);
    }

    void Reset()
    {
        currentDialogSnippet = null;
        mainSplice = null;
        shortSplice = null;
        areSplicesGiven = false;
        occuredNodes.Clear();
    }
}
