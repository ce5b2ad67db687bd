using Engine;

namespace Framework;

/// <summary>A tab button with a caption and an optional icon, drawn as an index divider behind a page.</summary>
public class Tab : PaperButton
{
    const float CompactMargin = 16;
    const float Lift = 4;           // of the content, while the tab is active or not at rest
    const string NormalPicture = "kit/tab", HoverPicture = "kit/tab-hover", ActivePicture = "kit/tab-active";

    readonly NameText label;

    public Tab(Text text, Picture? icon = null) : base(text.Name)
    {
        Height = 72;
        Content = Add(new Row { Align = Anchors.Left, Spacing = 12 });
        if (icon is not null) Content.Add(new Image(icon) { Size = new(42, 42) });
        label = Content.Add(new NameText(text));
        UpdateContent();
    }

    /// <summary>Whether the tab shows only its icon while it is not the active one.</summary>
    public bool IsCompact
    {
        get;
        set
        {
            field = value;
            UpdateContent();
        }
    }

    /// <summary>Whether this tab is drawn as the one whose page is open.</summary>
    public bool IsActiveTab
    {
        get;
        set
        {
            field = value;
            UpdateContent();
        }
    }

    protected Row Content { get; }

    /// <summary>The space on each side of the caption.</summary>
    protected virtual float Margin => 34;

    protected override string PressSound => "sound_Tab";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        UpdateContent();
    }

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * (label.Active ? Margin : CompactMargin);

    protected override void Draw(UIBatcher batcher)
    {
        string picture = State switch
        {
            _ when IsActiveTab => ActivePicture,
            ControlState.Normal => NormalPicture,
            _ => HoverPicture,
        };
        batcher.Draw(picture, Rectangle, Colour.White);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (string picture in (string[])[NormalPicture, HoverPicture, ActivePicture])
            batcher.Draw(picture, Rectangle, Colour.White);
    }

    void UpdateContent()
    {
        label.Active = IsActiveTab || !IsCompact;
        label.Colour = IsActiveTab ? UIColours.Ink : UIColours.SoftInk;
        Content.Offset = new(0, State == ControlState.Normal && !IsActiveTab ? 0 : Lift);
        RequestRedraw();
    }
}
