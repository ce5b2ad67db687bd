using Engine;

namespace Game;

/// <summary>
/// A piece of card lying on the page: it lifts under the pointer and sinks when pressed, and all that is on it goes along.
/// </summary>
public abstract class CardButton : PaperButton
{
    const float Lifted = 3, Sunk = -5, HalfThickness = 3;

    Tween? motion;
    float lift;

    /// <param name="content">What is printed on the card.</param>
    protected CardButton(UIObject content, string name) : base(name)
    {
        Content = Add(content);
        Move(0);
    }

    /// <summary>One of the player's buttons that presses this one from anywhere: <c>Hotkey = new(UICancel)</c>.</summary>
    public HotkeySubmitBehaviour Hotkey
    {
        init
        {
            value.hotkeyDisplay = AddPrompt(value.ActionID, hasRing: value.holdButton);
            Add(value);
        }
    }

    protected UIObject Content { get; }

    /// <summary>The picture's name; those of the other states end in "-hover" and so on.</summary>
    protected abstract string FacePicture { get; }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Content.Alpha = State == ControlState.Disabled ? 0.5f : 1;
        float from = lift, to = LiftOf(State);
        motion?.Stop();
        if (from == to) RequestRedraw();
        else motion = Tween.Run(this, Duration(from, to), share => Move(float.Lerp(from, to, share)), from < 0 ? Easing.OutBack : Easing.OutQuad);
    }

    protected override void Draw(UIBatcher painter) => Draw(painter, State);

    protected override void DrawAllStates(UIBatcher painter)
    {
        foreach (var state in Enum.GetValues<ControlState>()) Draw(painter, state);
    }

    void Draw(UIBatcher painter, ControlState state)
    {
        string ending = state switch { ControlState.Hover => "-hover", ControlState.Pressed => "-pressed", ControlState.Disabled => "-disabled", _ => "" };
        var place = Rectangle;
        painter.Draw(FacePicture + ending, place with { Y = place.Y + lift - LiftOf(state) }, Colour.White);     // the pictures are drawn lifted or sunk
    }

    protected ButtonPrompt AddPrompt(int action, bool hasRing = false) => Content.Add(new ButtonPrompt(action, hasRing) { Anchor = Anchors.BottomRight, Pivot = new(0.3f, 0.7f) });

    /// <summary>Red cloth takes plain icons only; a button that is switched off has none.</summary>
    protected Picture GetIconPicture(bool isPrimary, string icon) => (isPrimary && State != ControlState.Disabled ? "icons/plain/" : "icons/") + icon;

    static float LiftOf(ControlState state) => state switch { ControlState.Hover => Lifted, ControlState.Normal => 0, _ => Sunk };
    static float Duration(float from, float to) => to == Sunk ? UIMotion.PressSeconds : from < 0 ? UIMotion.ReleaseSeconds : UIMotion.HoverSeconds;

    void Move(float to)
    {
        lift = to;
        Content.Offset = new(0, lift + HalfThickness);
        RequestRedraw();
    }
}

/// <summary>A button with a word on it. There is one primary button on a screen.</summary>
public class TextButton : CardButton
{
    const float Margin = 36;

    readonly NameText label;
    readonly Image icon = new() { Size = new(42, 42), Active = false };
    string iconName = "";

    public TextButton(Text text, string name = "") : base(new Row { Align = Anchors.Left, Spacing = 12 }, name.Length > 0 ? name : text.Name)
    {
        Height = 72;
        Content.Add(icon);
        label = Content.Add(new NameText(text));
    }

    public Text Text { get => label.Text; set => label.Text = value; }

    /// <summary>Bound in red cloth: the one thing on the screen that most players want now.</summary>
    public bool IsPrimary { get; init { field = value; Print(); } }

    /// <summary>The name of a picture in "icons", and for a primary button also in "icons/plain".</summary>
    public string Icon { get => iconName; init { iconName = value; Print(); } }

    protected override string FacePicture => IsPrimary ? "kit/button-primary" : "kit/button-secondary";

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * Margin;

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Print();
    }

    void Print()
    {
        label.Colour = IsPrimary && State != ControlState.Disabled ? UIColours.Cream : UIColours.Ink;
        icon.Active = iconName.Length > 0;
        if (icon.Active) icon.Picture = GetIconPicture(IsPrimary, iconName);
    }
}

/// <summary>A round button with an icon, and no word.</summary>
public class RoundButton : CardButton
{
    readonly string icon;
    readonly bool isPrimary;

    public RoundButton(string icon, bool isPrimary = false, string name = "")
        : base(new Image { Size = new(42, 42), IsHitTarget = false }, name.Length > 0 ? name : icon)
    {
        (this.icon, this.isPrimary, Size) = (icon, isPrimary, new(72, 72));
        Print();
    }

    protected override string FacePicture => isPrimary ? "kit/button-round-primary" : "kit/button-round-secondary";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Print();
    }

    void Print() => ((Image)Content).Picture = GetIconPicture(isPrimary, icon);
}
