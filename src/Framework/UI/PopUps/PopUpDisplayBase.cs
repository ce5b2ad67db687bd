using Engine;

namespace Framework;

/// <summary>
/// Base class of modal pop-up windows that announce one kind of thing, such as received items, through the shared
/// pop-up queue.
/// </summary>
public abstract class PopUpDisplayBase<T> : LocalUIManager, IPopUpDisplay where T : class
{
    const float FadeSeconds = 0.25f;
    const float SlideSeconds = 0.39f;

    static readonly Ease scalePunch = Easing.Punch(2, 0.2f);
    static readonly Ease rotationPunch = Easing.Punch(4, 0.14f);

    readonly Queue<T> _context = new();
    readonly UIObject window;
    readonly Tween slideIn;
    Tween? fade;
    T? _currentElement;

    /// <param name="window">The part of the pop-up that slides in with each announcement.</param>
    protected PopUpDisplayBase(string name, UIObject window) : base(name)
    {
        IsHitTarget = true;
        this.window = Add(window);
        Add(new Modal { IsAnnouncement = true });
        Add(new NavigatableGroup { onCancel = new(Confirm) });
        slideIn = new(window, SlideSeconds, Slide) { Ease = Easing.Linear };
    }

    /// <summary>The name of the sound with which each announcement comes.</summary>
    protected virtual string Sound => "sound_Popup";

    /// <summary>Queues an announcement, to be shown once the pop-ups before it have been confirmed.</summary>
    public void QueueElement(T element)
    {
        if (element is Asset subject) Announcements.NoteQueued(this, subject);
        _context.Enqueue(element);
        PopUpDisplayManager.Queue(this);
    }

    /// <summary>
    /// Confirms the shown announcement. During the pop-up's entrance animation it only skips that animation.
    /// </summary>
    public void Confirm()
    {
        bool hasEntered = fade?.IsDone != false && slideIn.IsDone;
        if (hasEntered)
        {
            PopUpDisplayManager.Confirm(this);
            return;
        }

        fade?.Finish();
        slideIn.Finish();
    }

    public virtual void Open() => fade = this.FadeIn(FadeSeconds);

    public virtual void Close()
    {
        fade = this.FadeOut(FadeSeconds);
        _currentElement = null;
    }

    void IPopUpDisplay.ShowElement()
    {
        _currentElement = _context.Dequeue();
        UISounds.Play(Sound);
        slideIn.Restart();
        ApplyElement(_currentElement);
    }

    void IPopUpDisplay.QueueSubject(Asset subject) => QueueElement((T)(object)subject);

    void IPopUpDisplay.OnConfirmed()
    {
        if (_currentElement is Asset subject) Announcements.NoteConfirmed(this, subject);
    }

    /// <summary>Fills the pop-up window with an announcement. Called again when the language changes.</summary>
    protected abstract void ApplyElement(T element);

    protected override void OnShown() => LocalizationManager.onLanguageChanged += Refresh;
    protected override void OnHidden() => LocalizationManager.onLanguageChanged -= Refresh;

    void Refresh()
    {
        if (_currentElement is not null) ApplyElement(_currentElement);
    }

    /// <summary>
    /// Animates the pop-up's entrance: the window rises, opens sideways, then wobbles in scale and rotation.
    /// </summary>
    void Slide(float progress)
    {
        float rise = Easing.OutQuad(GetPhase(start: 0, duration: 0.2f));
        float width = Easing.OutQuad(GetPhase(start: 0.1f, duration: 0.2f));
        float wobble = GetPhase(start: 0.21f, duration: 0.18f);
        float extraScale = 0.1f * scalePunch(wobble);

        window.Offset = new(0, -200 * (1 - rise));
        window.LocalScale = new(width + extraScale, 1 + extraScale, 1);
        window.LocalAngles = new(0, 0, -5 * rotationPunch(wobble));

        float GetPhase(float start, float duration) => Math.Clamp((progress * SlideSeconds - start) / duration, 0, 1);
    }
}
