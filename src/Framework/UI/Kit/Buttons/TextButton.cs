using Engine;

namespace Framework;

/// <summary>The standard button: a caption with an optional icon before it, on a piece of card.</summary>
public class TextButton : CardButton
{
    const float Margin = 36, CompactMargin = 24;
    const float CompactFontSize = 26;

    readonly NameText label;
    readonly Image iconImage = new() { Size = new(42, 42), Active = false };

    /// <param name="name">The object's name; by default the key of the caption.</param>
    public TextButton(Text text, string name = "")
        : base(new Row { Align = Anchors.Left, Spacing = 12 }, name.Length > 0 ? name : text.Name)
    {
        Height = 72;
        Content.Add(iconImage);
        label = Content.Add(new NameText(text));
    }

    public Text Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    /// <summary>
    /// Whether the button is drawn in red, as the main action of its screen. A screen has at most one.
    /// </summary>
    public bool IsPrimary
    {
        get;
        init
        {
            field = value;
            UpdateContent();
        }
    }

    /// <summary>Whether the button has smaller letters and margins, to share a short row with others.</summary>
    public bool IsCompact
    {
        get;
        init
        {
            field = value;
            if (value) label.FontSize = CompactFontSize;
        }
    }

    /// <summary>The button's icon: a picture name in "icons", and for a primary button also in "icons/plain".</summary>
    public string Icon
    {
        get;
        init
        {
            field = value;
            UpdateContent();
        }
    } = "";

    protected override string FacePicture => IsPrimary ? "kit/button-primary" : "kit/button-secondary";

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * (IsCompact ? CompactMargin : Margin);

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        UpdateContent();
    }

    void UpdateContent()
    {
        label.Colour = IsPrimary && State != ControlState.Disabled ? UIColours.Cream : UIColours.Ink;
        iconImage.Active = Icon.Length > 0;
        if (iconImage.Active) iconImage.Picture = GetIconPicture(IsPrimary, Icon);
    }
}
