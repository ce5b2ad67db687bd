using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that plays any dialogue with any splices, as the game would, whether or not it is their time. A dialogue
/// leaves the same traces in the run as during play.
/// </summary>
public sealed class LocaDebugDialogSnippetWindow : DeveloperPanel
{
    const string None = "None";

    static readonly Colour highlightColor = new(0, 1, 0), warningColor = new(1, 0.4f, 0), normalColor = Colour.Clear;

    readonly DropDown characterDropdown, preDropdown, snippetDropdown, postDropdown;
    readonly SolidRectangle preHighlight, snippetHighlight, postHighlight;
    readonly SolidRectangle allowPre, allowPost;
    readonly TextButton runButton;
    readonly SmallText lineIDLabel;
    readonly List<TestSpeechBubble> localBubbles = [];
    readonly LocaDebugLongestLinePlayer longestLinePlayer = new();
    CharacterWithAllSnippets[] characters = [];

    public LocaDebugDialogSnippetWindow() : base("Dialogues")
    {
        Window.Anchor = Anchors.TopLeft;
        characterDropdown = AddDropDown("Character", [], _ => UpdateSnippetDropdowns());
        preDropdown = AddDropDown("Before", [], Ignore);
        snippetDropdown = AddDropDown("Dialogue", [], Ignore);
        postDropdown = AddDropDown("After", [], Ignore);
        preHighlight = AddHighlight(preDropdown);
        snippetHighlight = AddHighlight(snippetDropdown);
        postHighlight = AddHighlight(postDropdown);
        allowPre = AddMark(preDropdown);
        allowPost = AddMark(postDropdown);

        runButton = (TextButton)AddButtons(("Play", RunCurrent)).Children[0];
        lineIDLabel = AddLabel();
        AddButtons(("Copy line id", CopyLineID), ("Show copied id", RunLineFromClipboard));
        Add(new Updater(this));

        static void Ignore(int index) { }
    }

    /// <summary>Whether a dialogue of this window is running.</summary>
    public static bool Playing { get; private set; }

    /// <summary>The dialogue and splices that are selected, or null if there are no dialogues.</summary>
    SnippetChoice? Choice
    {
        get
        {
            if (characters.Length == 0) return null;

            var selected = characters[characterDropdown.Value];
            var snippet = selected.dialogSnippets[snippetDropdown.Value];
            var dialogues = DialogManager.Instance!;
            return new(
                snippet,
                selected.pres.ElementAtOrDefault(preDropdown.Value - 1),
                selected.posts.ElementAtOrDefault(postDropdown.Value - 1),
                dialogues.AllowsPre(snippet),
                dialogues.AllowsPost(snippet));
        }
    }

    /// <summary>Plays the selected dialogue, with the selected splices if its script has room for them.</summary>
    public void RunCurrent()
    {
        if (Choice is not { } choice) return;

        bool canStart = !DialogManager.IsDialogRunning;
        if (canStart) AddBubbles(choice);
        Playing |= canStart;
        DialogManager.StartDialog(
            choice.Snippet, characters[characterDropdown.Value].character, choice.MainSplice, choice.ShortSplice);

        // A dialogue whose node is missing has not begun, and would never end.
        if (!DialogManager.IsDialogRunning) OnDialogComplete();
    }

    public static void CopyLineID() => GetCurrentLineId().CopyToClipboard();

    /// <summary>Shows the line whose id is on the clipboard.</summary>
    public static void RunLineFromClipboard()
    {
        string id = StringExtensions.FromClipboard();
        if (TestLines.TryCleanUpLineID(ref id)) TestLines.Show(TestLines.GetLocalizedLine(id));
    }

    protected override void Setup()
    {
        characters = [.. CharacterWithAllSnippets.CollectAll()];
        characterDropdown.Options =
            ToTexts(characters.Select(static entry => entry.character.name.Replace("char_", "")));
        UpdateSnippetDropdowns();
        DialogManager.onDialogComplete += OnDialogComplete;
    }

    protected override void Dispose()
    {
        DialogManager.onDialogComplete -= OnDialogComplete;
        OnDialogComplete();
    }

    protected override void OnShown() => longestLinePlayer.Open();
    protected override void OnHidden() => longestLinePlayer.Close();

    /// <summary>Adds a line below a list that lights up while the node selected there is played.</summary>
    static SolidRectangle AddHighlight(DropDown dropDown) =>
        dropDown.Add(new SolidRectangle { Anchor = Anchors.StretchBottom, Height = 6, Colour = normalColor });

    /// <summary>Adds a mark beside a list that shows while the dialogue has room for such a splice.</summary>
    static SolidRectangle AddMark(DropDown dropDown) =>
        dropDown.Parent!.Add(new SolidRectangle { Size = new(18, 40), Colour = highlightColor });

    static string GetCurrentLineId()
    {
        var view = UIManager.GetScreen<DialogBox>().View;
        return view.IsActive ? view.CurrentLocalizedLine?.Id ?? "" : "";
    }

    void UpdateSnippetDropdowns()
    {
        if (characters.Length == 0) return;

        var selected = characters[characterDropdown.Value];
        preDropdown.Options = ToTexts([None, .. GetNodeNames(selected.pres)]);
        snippetDropdown.Options = ToTexts(GetNodeNames(selected.dialogSnippets));
        postDropdown.Options = ToTexts([None, .. GetNodeNames(selected.posts)]);

        static IEnumerable<string> GetNodeNames(DialogSnippetBase[] snippets) =>
            snippets.Select(static snippet => snippet.nodeName);
    }

    /// <summary>Adds a bubble before the camera for each speaker of lines that belong over a head.</summary>
    void AddBubbles(SnippetChoice choice)
    {
        var speakers = choice.NodeNames
            .SelectMany(TestLines.Project.GetLineIds)
            .Select(TestLines.GetLocalizedLine)
            .Where(TestLines.IsLocal)
            .Select(static line => line.CharacterName)
            .Distinct();
        foreach (string speaker in speakers) localBubbles.Add(World.Add(new TestSpeechBubble(speaker)));
    }

    void OnDialogComplete()
    {
        Playing = false;
        foreach (var bubble in localBubbles) bubble.Destroy();
        localBubbles.Clear();
    }

    void Refresh()
    {
        foreach (var control in (Control[])[characterDropdown, preDropdown, snippetDropdown, postDropdown, runButton])
            control.Interactable = !Playing;

        lineIDLabel.Text = Text.Verbatim($"Line on screen: {GetCurrentLineId()}");
        for (int i = 0; i < localBubbles.Count; i++) localBubbles[i].PlaceBeforeCamera(i, localBubbles.Count);

        if (Choice is not { } choice) return;

        allowPre.Active = choice.AllowsPre;
        allowPost.Active = choice.AllowsPost;
        allowPre.Colour = choice.IsPreSpliceDropped ? warningColor : highlightColor;

        string? node = DialogManager.Instance?.dialogueRunner.CurrentNodeName;
        Light(preHighlight, choice.PreSplice);
        Light(snippetHighlight, choice.Snippet);
        Light(postHighlight, choice.PostSplice);

        void Light(SolidRectangle highlight, DialogSnippetBase? snippet) =>
            highlight.Colour = node is not null && snippet?.nodeName == node ? highlightColor : normalColor;
    }

    sealed class Updater(LocaDebugDialogSnippetWindow window) : Component
    {
        protected override void OnUpdate() => window.Refresh();
    }
}
