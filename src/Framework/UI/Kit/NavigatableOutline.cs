using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// The focus indicator for keyboard and gamepad: four pulsing photo corners that glide to the focused element, and for
/// things in the world a tag that says what the submit button does to them. A player with a mouse sees only the tag, on
/// what the mouse is over.
/// </summary>
public sealed class NavigatableOutline : Image
{
    const float TravelSeconds = 0.11f;
    const float PulseSeconds = 1.4f, PulseDistance = 3;
    const float SmallBelowWidth = 100, SmallBelowHeight = 60;       // smaller elements get the small corners
    const float MinSide = 34;                                       // below this the small corners would be squeezed
    const float VerbSeconds = 6;
    const float VerbGap = 10, VerbSpace = 80;                       // between the corners and the screen's edge
    const float VerbMargin = 16;                                    // between the tag and the screen's sides
    const float PromptsWidth = 560, PromptsSpace = 240;             // the same, over the prompts at the screen's foot
    const string NormalPicture = "kit/focus", SmallPicture = "kit/focus-small";

    readonly NameText verb = new() { FontSize = 26, WordWrap = false };
    readonly ButtonPrompt verbPrompt = new(InputActionIds.UISubmit);
    readonly Tag verbTag;
    NavigatableElement? target;
    NavigatableInteractionInfo? shownInfo;
    Rectangle startBounds, currentBounds;
    float secondsOnTarget;
    bool isHidden;
    bool wasVerbUsed;

    public NavigatableOutline()
    {
        IsHitTarget = false;
        Alpha = 0;
        verbTag = Add(new Tag(verbPrompt, verb) { Height = 54, Active = false, BlocksPointer = false });
        Add(new Updater(this));
    }

    /// <summary>
    /// Returns whether something stands in a rectangle in canvas space that the focus indicator must not cover.
    /// </summary>
    public Func<Rectangle, bool> IsTaken { get; init; } = static _ => false;

    /// <summary>Hides the focus indicator until the next time that an element gets the focus.</summary>
    public void Hide()
    {
        isHidden = true;
        LoseTarget();
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        batcher.Draw(NormalPicture, Rectangle, Colour.White);
        batcher.Draw(SmallPicture, Rectangle, Colour.White);
    }

    void FollowFocus()
    {
        bool isPointing = ControllerManager.IsUsingPointer;
        var element = isPointing ? FindUnderMouse() : GetFocus();
        Colour = isPointing ? Colour.Clear : Colour.White;
        verbPrompt.Active = !isPointing;
        if (element is { showOutline: true, IsNavigatableInParent: true }) MoveTowards(element);
        else if (target is not null) LoseTarget();
    }

    NavigatableElement? GetFocus() => isHidden ? null : NavigatableBase.currentElement.Alive;

    static NavigatableElement? FindUnderMouse()
    {
        if (ControllerManager.IsTouch) return null;

        var element = PointerEvents.Hovered?.GetInParents<NavigatableElement>();
        return element?.InteractionInfo is { ShowInOutline: true } ? element : null;
    }

    void LoseTarget()
    {
        target = null;
        Alpha = 0;
    }

    void MoveTowards(NavigatableElement element)
    {
        // An element that appeared in this frame may not have been laid out yet.
        if (target is null && element.JustSelected) return;

        var bounds = GetCanvasBounds(element);
        if (target != element)
        {
            startBounds = target is null ? bounds : currentBounds;
            secondsOnTarget = 0;
            wasVerbUsed = false;
            target = element;
        }

        secondsOnTarget += Clock.UnscaledDelta;
        float progress = Easing.OutCubic(MathF.Min(secondsOnTarget / TravelSeconds, 1));
        float pulse = PulseDistance * (1 - MathF.Cos(secondsOnTarget * MathF.Tau / PulseSeconds)) / 2;
        currentBounds = Rectangle.Lerp(startBounds, bounds, progress);

        bool isSmall = bounds.Width < SmallBelowWidth || bounds.Height < SmallBelowHeight;
        Picture = isSmall ? SmallPicture : NormalPicture;
        Offset = currentBounds.Centre;
        Size = Vector2.Max(currentBounds.Size, new(MinSide)) + new Vector2(2 * pulse);

        // Around a thing behind a button, the corners would seem to mean the button.
        bool isCovered = element is NavigatableElement3D && IsTaken(new(LocalToCanvas(default), default));
        Alpha = isCovered ? 0 : 1;
        ShowVerb(element.InteractionInfo);
    }

    /// <summary>
    /// Says what the submit button does, until it is pressed or a while has passed. The tag hangs below the corners, or
    /// stands above them at the foot of the screen. It stays on the screen while its target walks off the side.
    /// </summary>
    void ShowVerb(NavigatableInteractionInfo? info)
    {
        bool isPressed = InputPlayer.Instance![InputActionIds.UISubmit].IsHeld || Pointer.IsHeld(PointerButton.Left);
        wasVerbUsed |= isPressed && secondsOnTarget > TravelSeconds;
        bool isShown = info is { ShowInOutline: true } && secondsOnTarget < VerbSeconds && !wasVerbUsed;
        if (isShown != verbTag.Active) verbTag.Active = isShown;
        if (!isShown) return;

        if (!ReferenceEquals(info, shownInfo)) verb.Text = info!.SubmitVerb;
        shownInfo = info;

        float space = MathF.Abs(Offset.X) < PromptsWidth / 2 ? PromptsSpace : VerbSpace;
        bool isAbove = Offset.Y - Size.Y / 2 < space - Canvas!.Height / 2;
        verbTag.Anchor = isAbove ? Anchors.Top : Anchors.Bottom;
        verbTag.Pivot = new(0.5f, isAbove ? 0 : 1);

        float reach = MathF.Max(0, (Canvas.Width - verbTag.Width) / 2 - VerbMargin);
        verbTag.Offset = new(Math.Clamp(Offset.X, -reach, reach) - Offset.X, isAbove ? VerbGap : -VerbGap);
        verbTag.Alpha = IsTaken(GetVerbBounds(isAbove)) ? 0 : 1;
    }

    /// <summary>Returns the rectangle in canvas space that the verb's tag covers.</summary>
    Rectangle GetVerbBounds(bool isAbove)
    {
        var size = new Vector2(verbTag.Width, verbTag.Height);
        float distance = (Size.Y + size.Y) / 2 + VerbGap;
        var centre = LocalToCanvas(new(verbTag.Offset.X, isAbove ? distance : -distance));
        return new(centre - size / 2, size);
    }

    /// <summary>Returns a focusable element's bounds in canvas units, relative to the canvas's centre.</summary>
    Rectangle GetCanvasBounds(NavigatableElement element)
    {
        var viewportBounds = element.GetViewportRect();
        var canvasSize = new Vector2(Canvas!.Width, Canvas.Height);
        return new((viewportBounds.BottomLeft - new Vector2(0.5f)) * canvasSize, viewportBounds.Size * canvasSize);
    }

    /// <summary>Moves the focus indicator once a frame, in the late update.</summary>
    sealed class Updater(NavigatableOutline indicator) : Component
    {
        protected override void OnEnabled() => NavigatableElement.onNavigatableSelected += Reveal;
        protected override void OnDisabled() => NavigatableElement.onNavigatableSelected -= Reveal;
        protected override void OnLateUpdate() => indicator.FollowFocus();

        void Reveal(NavigatableElement element) => indicator.isHidden = false;
    }
}
