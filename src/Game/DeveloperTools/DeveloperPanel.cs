using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the windows for developers and testers: a plain panel with a heading above rows of controls. The game
/// goes on behind it. Its texts are English only and shown as they are, without rich text.
/// </summary>
public class DeveloperPanel : LocalUIManager
{
    const float ScreenMargin = 24, Margin = 32, CaptionWidth = 220, ButtonHeight = 62;

    /// <param name="isModal">Whether the rest of the game gets no input while the window is open.</param>
    public DeveloperPanel(string title, float width = 720, bool isModal = false) : base(title)
    {
        Rows = new() { Anchor = Anchors.StretchTop, Padding = new(Margin), Spacing = 14, Align = Anchors.StretchTop };
        Heading = Rows.Add(new Row
        {
            Spacing = 12, Align = Anchors.Left,
            Children = [new Title(Text.Verbatim(title), 26) { Grow = 1 }, CreateCloseButton()],
        });
        Window = new("Window") { Width = width, IsHitTarget = true, Children = [Rows] };
        Add(new UIObject { Anchor = Anchors.Fill, Size = new(-2 * ScreenMargin), Children = [Window] });
        Add(new NavigatableGroup
        {
            selectOnEnable = true, selectBehaviour = new GetFirstInGroupNavigationBehaviour(), onCancel = new(Close),
            moveBehavior = new GetNextInGroup(),
        });
        if (isModal) Add(new Modal());
    }

    /// <summary>The visible panel. Its anchor is the side of the screen at which the window lies.</summary>
    public Panel Window { get; }

    /// <summary>The row with the title and the button that closes the window.</summary>
    protected Row Heading { get; }

    /// <summary>The rows of the window, from top to bottom, of which the first is the heading.</summary>
    protected Column Rows { get; }

    /// <summary>Shows the window in front of the game's screens and of all other such windows.</summary>
    public void Open()
    {
        Active = true;
        UIManager.DeveloperPanels.Add(this);
    }

    public virtual void Close() => Active = false;

    public virtual void Toggle()
    {
        if (Active) Close();
        else Open();
    }

    /// <summary>Adds a line of text, which may change later and wraps at the width of the window.</summary>
    protected SmallText AddLabel(string text = "") => Rows.Add(new SmallText(Text.Verbatim(text)));

    /// <summary>Adds one row of buttons, which share the width of the window.</summary>
    protected Row AddButtons(params (string Caption, Action Submit)[] buttons) => Rows.Add(new Row
    {
        Spacing = 12, Align = Anchors.StretchVertical,
        Children = [.. buttons.Select(static button => CreateButton(button.Caption, button.Submit))],
    });

    /// <summary>Adds a list to choose from, with a caption before it.</summary>
    /// <param name="choose">Called with the index of the chosen option.</param>
    protected DropDown AddDropDown(string caption, IEnumerable<string> options, Action<int> choose)
    {
        var dropDown = new DropDown(caption) { Options = ToTexts(options), OnChanged = choose, Grow = 1 };
        AddCaptioned(caption, dropDown);
        return dropDown;
    }

    /// <summary>Adds any control, with a caption before it.</summary>
    protected Row AddCaptioned(string caption, UIObject control) => Rows.Add(new Row
    {
        Spacing = 12, Align = Anchors.Left,
        Children = [new SmallText(Text.Verbatim(caption)) { Width = CaptionWidth }, control],
    });

    /// <summary>Returns the options of a list as texts, for <see cref="OptionPicker.Options"/>.</summary>
    protected static Text[] ToTexts(IEnumerable<string> options) => [.. options.Select(Text.Verbatim)];

    /// <summary>Creates the close button. Keys and gamepads close the window with their cancel button.</summary>
    RoundButton CreateCloseButton() => new RoundButton("close") { OnSubmit = () => Close() }.ForPointerOnly();

    static TextButton CreateButton(string caption, Action submit) =>
        new(Text.Verbatim(caption)) { IsCompact = true, Height = ButtonHeight, Grow = 1, OnSubmit = submit };
}
