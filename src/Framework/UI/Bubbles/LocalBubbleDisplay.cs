using Engine;

namespace Framework;

/// <summary>
/// Base class of the pooled UI bubbles that stick to a point of the world, such as a character's words or a place's
/// button on the map. A bubble whose point is gone returns to its <see cref="LocalBubblePool"/> by itself.
/// </summary>
public abstract class LocalBubbleDisplay : UIObject
{
    const float CharactersPerSecond = 50;       // before the language's own factor

    readonly Follower follower;
    Action? _onHidden;
    Tween? _revealTween;

    protected LocalBubbleDisplay(string name = "") : base(name)
    {
        Active = false;
        follower = new(this);
        Add(follower);
    }

    /// <summary>Supplies the point on screen that the bubble follows.</summary>
    public IViewportPositionProvider? PositionProvider
    {
        get => follower.PositionProvider;
        set => follower.PositionProvider = value;
    }

    /// <summary>The label that shows the bubble's text, if it has one.</summary>
    protected Label? text { get; init; }

    /// <summary>The image that shows the bubble's icon, if it has one.</summary>
    protected Image? image { get; init; }

    /// <summary>Shows a text in the bubble, one character after another unless told otherwise.</summary>
    public virtual void Show(Text content, bool skipReveal = false)
    {
        if (text is null) return;

        _revealTween?.Stop();
        text.Text = content;
        text.VisibleCharacters = Label.AllCharacters;
        if (!skipReveal) _revealTween = text.RevealText(LocalizationManager.charRevealSpeed * CharactersPerSecond);
    }

    public void ShowSprite(Picture icon) => image?.Picture = icon;

    /// <summary>Places the bubble at its point and shows it.</summary>
    internal void Enable()
    {
        follower.SetPosition();
        Active = true;
        OnShow();
    }

    /// <summary>Hides the bubble, with its animation if it has one, and then calls back.</summary>
    internal void Hide(Action onHidden, bool stopFollowing)
    {
        if (stopFollowing) PositionProvider = null;
        _onHidden = onHidden;

        // A bubble that nobody can see has nothing to animate.
        if (IsActiveInWorld) AnimateHiding(OnHidden);
        else OnHidden();
    }

    /// <summary>Called when the bubble has been handed out and activated, to start its opening animation.</summary>
    protected virtual void OnShow() { }

    /// <summary>Plays the bubble's closing animation and then calls back. By default there is no animation.</summary>
    protected virtual void AnimateHiding(Action done) => done();

    /// <summary>Called every frame after the bubble was moved to its point, for example to keep it on screen.</summary>
    protected virtual void OnPositioned() { }

    void OnHidden()
    {
        Active = false;
        PositionProvider = null;            // or the bubble would keep a whole scene in memory
        _onHidden?.Invoke();
        _onHidden = null;
    }

    /// <summary>Keeps a bubble at its point, and gives it back to its pool when the point is gone.</summary>
    sealed class Follower(LocalBubbleDisplay bubble) : ViewportPositionFollowerBase
    {
        protected override void OnDisabled()
        {
            base.OnDisabled();
            bubble._revealTween?.Finish();
        }

        protected override void UpdateAfterCameraUpdate()
        {
            if (!HasValidProvider)
            {
                LocalBubblePool.Return(bubble);
                return;
            }

            SetPosition();
            bubble.OnPositioned();
        }
    }
}
