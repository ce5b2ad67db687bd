/*
 * Lays out sample controls, marks and surfaces at fixed places on one large panel over a desk
 * picture. The constructor adds the page and then calls one method for each group, and these place
 * their parts through Put, which measures from the page's upper left corner. States that come from
 * the pointer are imitated: Show attaches a Pose to a control, and the Pose sends the pointer's
 * events once it has started. Other states, such as a chosen row or a switched toggle, are set as
 * properties.
 */
using Engine;

namespace Game.Tests;

/// <summary>All parts of the paper kit in all their states on one page, to see at a glance whether they still fit together.</summary>
sealed class PartsSheet : Canvas
{
    /// <summary>
    /// Every part is placed in the units of this size, so a change here does not move the parts,
    /// but may leave those at the right or lower edge outside.
    /// </summary>
    readonly Panel page = new() { Size = new(1840, 1004) };

    public PartsSheet() : base("Parts")
    {
        Order = 1000;
        Add(new Image("desk") { Anchor = Anchors.Fill, Fit = Fit.Cover });
        Add(page);
        AddButtons();
        AddChoices();
        AddLists();
        AddMarks();
        AddFocus();
        AddSurfaces();
        AddGenres();
    }

    /// <summary>
    /// Makes one column for each control state, with the state's name below it.
    /// </summary>
    void AddButtons()
    {
        Put(32, 18, new Title(Text.Plain("Buttons"), 24));
        foreach (var state in Enum.GetValues<ControlState>())
        {
            // The state's number chooses the column: 0 starts at 34 and 1 at 258. With buttons 198
            // wide, that leaves a gap of 26 between columns.
            float x = 34 + (int)state * 224;
            Put(x, 68, Show(state, new TextButton(Text.Plain("Open")) { IsPrimary = true, Icon = "next", Width = 198 }));
            Put(x, 168, Show(state, new TextButton(Text.Plain("Back")) { Icon = "back", Width = 198 }));
            Put(x + 14, 272, Show(state, new RoundButton("journal")));
            Put(x + 108, 272, Show(state, new RoundButton("heart", isPrimary: true)));
            Put(x + 14, 358, new SmallText(Text.Plain($"{state}")) { FontSize = 21, Width = 166, Align = Anchors.Top });
        }
    }

    /// <summary>
    /// Shows most choices in pairs, off and on, through their own properties. Only the third tab
    /// needs Show, because hovering is something the pointer does.
    /// </summary>
    void AddChoices()
    {
        Put(32, 398, new Title(Text.Plain("Choices"), 24));
        Put(34, 456, new PaperToggle());
        Put(158, 456, new PaperToggle { IsOn = true });
        Put(290, 458, new CheckBox());
        Put(362, 458, new CheckBox { IsOn = true });
        Put(444, 450, new PaperSlider { Width = 258, Value = 0.58f });
        Put(722, 466, new SmallText(Text.Plain("pull the tab")));
        Put(34, 540, new Tab(Text.Plain("Active")) { Height = 90, IsActiveTab = true });
        Put(212, 540, new Tab(Text.Plain("Resting")) { Height = 90 });
        Put(408, 540, Show(ControlState.Hover, new Tab(Text.Plain("Hover")) { Height = 90 }));
        Put(590, 558, new DropDown { Width = 300, Options = [Text.Plain("Of several")] });
    }

    void AddLists()
    {
        Put(32, 644, new Title(Text.Plain("Lists"), 24));
        // Four rows cover the plain, hovered and selected looks, with a plain row last to show how
        // the selected one meets its neighbour.
        Put(34, 690, new PaperList(
            new ListRow(new BodyText(Text.Plain("A row"))), Show(ControlState.Hover, new ListRow(new BodyText(Text.Plain("Pointed at")))),
            new ListRow(new NameText(Text.Plain("Chosen"))) { IsSelected = true }, new ListRow(new BodyText(Text.Plain("Below"))))
        { Size = new(460, 228) });
    }

    void AddMarks()
    {
        Put(536, 644, new Title(Text.Plain("Marks"), 24));
        Put(540, 700, new NewBadge(Text.Plain("NEW")));
        Put(634, 718, new CountBadge(12));
        Put(706, 706, new PriceTag(Text.Plain("140")));
        // The fill has the same size as the track and is its child, so the two rings coincide; 0.7
        // of the circle is filled, clockwise.
        Put(546, 800, new Image("kit/progress-ring-track")
        {
            Size = new(108, 108),
            Children = [new Image("kit/progress-ring-fill") { Size = new(108, 108), FillAmount = 0.7f, FillDirection = FillDirection.Clockwise }, new NumberText(Text.Plain("7"))],
        });
        Put(676, 792, new Tag(Text.Plain("Label")));
        Put(660, 862, new Image("kit/pin"));
        Put(706, 852, new Image("kit/cursor"));
        Put(786, 800, new Image("kit/stamp")
        {
            Size = new(120, 120), LocalAngles = new(0, 0, 8),
            Children = [new Label(Text.Plain("READ")) { FontSize = 24, Weight = FontWeight.Bold, Colour = UIColours.Stamp }],
        });
    }

    /// <summary>
    /// Focus is shown as a hovered button with the corner picture as its child. The widths of 176
    /// and 400 show whether the corners fit both short and long buttons.
    /// </summary>
    void AddFocus()
    {
        Put(920, 18, new Title(Text.Plain("Gamepad focus"), 24));
        Put(940, 86, Show(ControlState.Hover, new TextButton(Text.Plain("Focus")) { IsPrimary = true, Width = 176, Children = [Corners()] }));
        Put(1164, 86, Show(ControlState.Hover, new TextButton(Text.Plain("Focus")) { Width = 176, Children = [Corners()] }));
        Put(940, 218, Show(ControlState.Hover, new TextButton(Text.Plain("Wide")) { Icon = "heart", Width = 400, Children = [Corners()] }));
    }

    /// <summary>
    /// Makes a new image on each call, as each button needs a child of its own. The anchor
    /// stretches it to the size of the button.
    /// </summary>
    static Image Corners() => new("kit/focus") { Anchor = Anchors.Fill };

    /// <summary>
    /// Takes the plain surfaces from a table, all 198 wide, in two columns that start about 224
    /// apart. The tooltip and the HUD plate are controls of their own and go into the two gaps the
    /// table leaves, at 544 on the right and 668 on the left.
    /// </summary>
    void AddSurfaces()
    {
        Put(920, 348, new Title(Text.Plain("Surfaces"), 24));
        (string Picture, string Word, Colour Colour, float X, float Y, float Height)[] surfaces =
        [
            ("panel-card", "card", UIColours.SoftInk, 920, 398, 112), ("panel-inset", "inset", UIColours.SoftInk, 1144, 398, 112),
            ("panel-night", "night", UIColours.Cream, 920, 544, 92),
            ("coupon", "coupon", UIColours.SoftInk, 1144, 664, 84),
            ("bubble-speech", "Hello?", UIColours.Ink, 924, 782, 98), ("bubble-thought", "Soup.", UIColours.Ink, 1152, 782, 98),
        ];
        foreach (var it in surfaces)
            Put(it.X, it.Y, new Image("kit/" + it.Picture) { Size = new(198, it.Height), Children = [new SmallText(Text.Plain(it.Word)) { Colour = it.Colour }] });
        var tooltip = new TooltipCard();
        // The card takes its content from an ITooltip, so a small sample stands behind it instead
        // of a hovered object.
        tooltip.Show(new SampleTooltip());
        Put(1144, 544, tooltip);
        Put(920, 668, new HudPlate(new SmallText(Text.Plain("hud plate"))) { Width = 198 });
    }

    void AddGenres()
    {
        Put(1400, 18, new Title(Text.Plain("Genres"), 24));
        // The genre's number gives both row and count: 0 is at 64 with a count of 0, 1 at 158 with
        // 7, 2 at 252 with 14. The first button therefore also shows how a count of zero looks.
        foreach (var genre in GenreUtility.All)
            Put(1400, 64 + (int)genre * 94, new GenreButton(genre) { Count = (int)genre * 7, IsSelected = genre == Genre.Fantasy });
        Put(1376, 762, new Ribbon(Text.Plain("Ribbon title")));
        Put(1376, 858, new Ribbon(Text.Plain("The other one"), isTeal: true));
    }

    /// <summary>Counted from the upper left of the page, downwards.</summary>
    void Put(float x, float y, UIObject part)
    {
        (part.Anchor, part.Offset) = (Anchors.TopLeft, new(x, -y));
        // Offsets grow upwards, so y has been negated: Put(32, 18) gives the offset (32, -18) from
        // the corner.
        page.Add(part);
    }

    /// <summary>
    /// Returns the control it was given, with its own type, so that a call can stand directly
    /// inside Put or a list of children.
    /// </summary>
    static T Show<T>(ControlState state, T control) where T : Control
    {
        control.Add(new Pose(state));
        return control;
    }

    sealed class SampleTooltip : ITooltip
    {
        public TooltipData GetTooltipData() => new("Tooltip", "what it is");
    }

    /// <summary>Does to a control what the pointer would do.</summary>
    sealed class Pose(ControlState state) : Component
    {
        /// <summary>
        /// Acts when the component starts, not when Show adds it. The cast holds because Show
        /// accepts only controls. A state other than the three tested here leaves the control as it
        /// is.
        /// </summary>
        protected override void OnStarted()
        {
            if (state == ControlState.Disabled) ((Control)Object).Interactable = false;
            // A pressed control gets the enter event as well, and first, since a pointer has to be
            // over a control before it can press it.
            if (state is ControlState.Hover or ControlState.Pressed) Object.Dispatch<IHoverHandler>(static handler => handler.OnPointerEnter(default));
            if (state is ControlState.Pressed) Object.Dispatch<IPressHandler>(static handler => handler.OnPointerDown(new(null, default)));
        }
    }
}
