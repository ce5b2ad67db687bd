using Engine;

namespace Framework;

/// <summary>A round button that shows an icon and no caption.</summary>
public class RoundButton : CardButton
{
    readonly string icon;
    readonly bool isPrimary;

    /// <param name="name">The object's name; by default that of the icon.</param>
    public RoundButton(string icon, bool isPrimary = false, string name = "")
        : base(new Image { Size = new(42, 42), IsHitTarget = false }, name.Length > 0 ? name : icon)
    {
        this.icon = icon;
        this.isPrimary = isPrimary;
        Size = new(72, 72);
        UpdateIcon();
    }

    protected override string FacePicture => isPrimary ? "kit/button-round-primary" : "kit/button-round-secondary";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        UpdateIcon();
    }

    protected override ButtonPrompt AddPrompt(int action, bool hasRing = false)
    {
        var prompt = Content.Add(ButtonPrompt.CreateAtCorner(action, hasRing));

        // The focus indicator has one of its corners there.
        if (!hasRing) prompt.ShowWhile(() => ControllerManager.IsUsingPointer || !this.Navigatable.Selected);
        return prompt;
    }

    void UpdateIcon() => ((Image)Content).Picture = GetIconPicture(isPrimary, icon);
}
