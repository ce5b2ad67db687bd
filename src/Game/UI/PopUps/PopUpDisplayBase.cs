using Engine;

namespace Game;

/// <summary>A window for things of one kind: <see cref="QueueElement"/> announces one, and it is shown as soon as it is its turn.</summary>
public abstract class PopUpDisplayBase<T> : LocalUIManager, IPopUpDisplay where T : class
{
    const float FadeSeconds = 0.25f, SlideSeconds = 0.39f;

    static readonly Ease swell = Easing.Punch(2, 0.2f), tilt = Easing.Punch(4, 0.14f);

    readonly Queue<T> _context = new();
    readonly UIObject window;
    readonly Tween slideIn;
    Tween? fade;
    T? _currentElement;

    /// <param name="window">What slides in with each of them.</param>
    protected PopUpDisplayBase(string name, UIObject window) : base(name)
    {
        IsHitTarget = true;
        this.window = Add(window);
        Add(new Modal());
        Add(new NavigatableGroup { onCancel = new(Confirm) });
        slideIn = new(window, SlideSeconds, Slide) { Ease = Easing.Linear };
    }

    public void QueueElement(T element)
    {
        _context.Enqueue(element);
        PopUpDisplayManager.Queue(this);
    }

    /// <summary>While the window is still on its way, this only hurries it.</summary>
    public void Confirm()
    {
        if (fade is null or { IsDone: true } && slideIn.IsDone)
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
        InterfaceSounds.Play("sound_Popup");
        slideIn.Restart();
        ApplyElement(_currentElement);
    }

    /// <summary>Fills the window. Comes again when the language changes.</summary>
    protected abstract void ApplyElement(T element);

    protected override void OnShown() => LocalizationManager.onLanguageChanged += ApplyAgain;
    protected override void OnHidden() => LocalizationManager.onLanguageChanged -= ApplyAgain;

    void ApplyAgain()
    {
        if (_currentElement is not null) ApplyElement(_currentElement);
    }

    /// <summary>Up from below, then open like a page, then it trembles a little.</summary>
    void Slide(float share)
    {
        float time = share * SlideSeconds, rise = Part(0, 0.2f), opening = Part(0.1f, 0.2f), end = Part(0.21f, 0.18f), swelling = 0.1f * swell(end);
        window.Offset = new(0, -200 * (1 - Easing.OutQuad(rise)));
        window.LocalScale = new(Easing.OutQuad(opening) + swelling, 1 + swelling, 1);
        window.LocalAngles = new(0, 0, -5 * tilt(end));

        float Part(float start, float length) => Math.Clamp((time - start) / length, 0, 1);
    }
}
