using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the journal's pages, each of which fills both halves of the open book.
/// </summary>
/// <remarks>
/// A chapter derives its page from this class and lists it in <c>content/assets/journal/pages.json</c>, through a
/// <see cref="JournalPageTemplate"/> that creates it. The constructor adds the page's elements to the two halves with
/// <see cref="PlaceLeft"/> and <see cref="PlaceRight"/>. <see cref="ApplyContent"/> brings them up to date,
/// <see cref="GetDefaultElement"/> names the one that gets the focus, and <see cref="CountNew"/> is what the chapter's
/// tab and the corner button count.
/// </remarks>
public abstract class JournalPage : UIObject
{
    /// <summary>The width of the column on each half of the open book, which ends 972 below the screen's top.</summary>
    public const float ColumnWidth = 704;

    const float LeftColumn = 196, RightColumn = 1020;       // from the left edge of the screen
    const float ScreenHeight = 1080;

    readonly JournalPageTemplate template;
    readonly UIObject _leftGroup, _rightGroup;
    readonly SceneObject press = new("Journal press");      // always active, to write while the page is out of sight
    DialogueRunner? _runner;

    protected JournalPage(JournalPageTemplate template) : base(template.name)
    {
        this.template = template;
        Anchor = Anchors.Fill;
        Active = false;
        _leftGroup = Add(CreateHalf("Left", LeftColumn));
        _rightGroup = Add(CreateHalf("Right", RightColumn));
        Add(new LifecycleListener(this));
    }

    /// <summary>Called when both halves of the page can be seen, after it was turned to.</summary>
    public event Action? onFullyShown;

    /// <summary>Called when the page is no longer shown.</summary>
    public event Action? onHidden;

    /// <summary>The kinds of pages that content can ask for.</summary>
    public enum JournalPageType
    {
        None = 0, Location = 1, Character = 2, Stats = 3, Calendar = 4, CharacterChapter = 5, LocationChapter = 6,
    }

    public virtual JournalPageType PageType => JournalPageType.None;

    public JournalChapter Chapter => template.chapter;

    /// <summary>Whether the player can turn to the page.</summary>
    public virtual bool IsAvailable => template._isAvailable.Evaluate();

    /// <summary>
    /// Brings the page up to date. Called whenever it is about to be seen, when the language changes, and behind
    /// loading screens, so that its pictures and letters can be rasterized ahead.
    /// </summary>
    public abstract void ApplyContent();

    /// <summary>
    /// Brings the page up to date and prepares whatever would take long when it is first shown. Called behind loading
    /// screens.
    /// </summary>
    public virtual Task Prepare()
    {
        ApplyContent();
        return Task.CompletedTask;
    }

    /// <summary>Returns the element that gets the focus when the page opens, or null if none should have it.</summary>
    public virtual NavigatableElement? GetDefaultElement() => null;

    /// <summary>Returns the element to which a direction moves the focus, or null for the nearest one there.</summary>
    public virtual NavigatableElement? GetNextElement(MoveDirection direction) => null;

    /// <summary>Returns how many things on the page the player has not seen yet. Called in every frame.</summary>
    public virtual int CountNew() => 0;

    /// <summary>Turns the journal to this page.</summary>
    public void OpenThis() => UIManager.GetScreen<JournalUIManager>().OpenPage(this);

    /// <summary>Shows the first half of the page while a leaf is turned: the one that the leaf uncovers.</summary>
    public void BeginFadeIn(bool left)
    {
        GetHalf(!left).Active = false;
        Active = true;
        ApplyContent();
        GetHalf(left).FadeIn(template.fadeInDuration);
    }

    /// <summary>Shows the other half of the page, on which the turned leaf has come to lie.</summary>
    public void CompleteFadeIn(bool left)
    {
        var half = GetHalf(!left);
        if (half is { Active: true, Alpha: 1, IsLeaving: false }) return;

        AnnounceAfter(half.FadeIn(template.fadeInDuration));
    }

    /// <summary>Hides the half of the page whose leaf is lifted.</summary>
    public void BeginFadeOut(bool left) => GetHalf(left).FadeOut(template.fadeOutDuration);

    /// <summary>Hides the other half of the page, which the turned leaf covers, and then the whole page.</summary>
    public void CompleteFadeOut(bool left) => HideAfter(GetHalf(!left).FadeOut(template.fadeOutDuration));

    /// <summary>Gives a sheet of paper the look of this page's left or right half.</summary>
    public void ApplyColorTo(Image paper, bool left)
    {
        paper.Colour = left ? template.leftColor : template.rightColor;
        paper.Picture = left ? template.leftTexture : template.rightTexture;
    }

    /// <summary>Adds an element to the left half.</summary>
    /// <param name="x">From the left edge of the column to that of the element.</param>
    /// <param name="y">From the top of the screen to that of the element.</param>
    protected T PlaceLeft<T>(T element, float x, float y) where T : UIObject => Place(_leftGroup, element, x, y);

    /// <inheritdoc cref="PlaceLeft"/>
    /// <summary>Adds an element to the right half.</summary>
    protected T PlaceRight<T>(T element, float x, float y) where T : UIObject => Place(_rightGroup, element, x, y);

    /// <summary>Says which views print the page's text.</summary>
    protected void ShowTextOn(params DialogueView[] views)
    {
        _runner = DialogueScripts.CreateRunner(views);
        press.Add(_runner);
    }

    /// <summary>Prints the page's text: the node of a dialogue, which plays to its end at once.</summary>
    protected void PrintText(DialogSnippet? snippet)
    {
        if (snippet is null) Log.Error($"No node was found for {Name} in Journal.");
        else _runner?.StartDialogue(snippet.nodeName);
    }

    static UIObject CreateHalf(string name, float x) => new(name)
    {
        Anchor = Anchors.TopLeft, Offset = new(x, 0), Size = new(ColumnWidth, ScreenHeight),
    };

    static T Place<T>(UIObject half, T element, float x, float y) where T : UIObject
    {
        element.Anchor = Anchors.TopLeft;
        element.Offset = new Vector2(x, -y);
        return half.Add(element);
    }

    async void AnnounceAfter(Tween fade)
    {
        await fade;
        if (IsActiveInWorld) onFullyShown?.Invoke();
    }

    async void HideAfter(Tween fade)
    {
        await fade;
        bool isShownAgain = _leftGroup.Active || _rightGroup.Active;
        if (!isShownAgain) Active = false;
    }

    UIObject GetHalf(bool left) => left ? _leftGroup : _rightGroup;

    /// <summary>Takes the page's text along into the world, and tells its listeners when the page is hidden.</summary>
    sealed class LifecycleListener(JournalPage page) : Component
    {
        protected override void OnCreated() => World.Add(page.press);
        protected override void OnDestroyed() => page.press.Destroy();

        protected override void OnDisabled()
        {
            if (!GameInitializerManaged.isQuitting) page.onHidden?.Invoke();
        }
    }
}
