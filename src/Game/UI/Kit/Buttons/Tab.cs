using Engine;

namespace Game;

/// <summary>A tab button with a caption and an optional icon, drawn as an index divider behind a page.</summary>
public class Tab : PaperButton
{
    const float Margin = 34;
    const float Lift = 4;           // of the content, while the tab is active or not at rest
    const string NormalPicture = "kit/tab", HoverPicture = "kit/tab-hover", ActivePicture = "kit/tab-active";

    readonly Row content;
    readonly NameText label;

    public Tab(Text text, string icon = "") : base(text.Name)
    {
        Height = 72;
        content = Add(new Row { Align = Anchors.Left, Spacing = 12 });
        if (icon.Length > 0) content.Add(new Image("icons/" + icon) { Size = new(42, 42) });
        label = content.Add(new NameText(text));
        UpdateContent();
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

    protected override string PressSound => "sound_Tab";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        UpdateContent();
    }

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * Margin;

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
        label.Colour = IsActiveTab ? UIColours.Ink : UIColours.SoftInk;
        content.Offset = new(0, State == ControlState.Normal && !IsActiveTab ? 0 : Lift);
        RequestRedraw();
    }
}
