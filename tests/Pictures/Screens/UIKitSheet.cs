using Engine;
using Framework;
using static Engine.Text;

namespace Game.Tests;

/// <summary>A page that shows every element of the UI kit in each of its states, for checking them by eye.</summary>
sealed class UIKitSheet : Canvas
{
    readonly Panel page = new() { Size = new(1840, 1004) };

    UIKitSheet() : base("UIKit")
    {
        Order = 1000;
        Add(new Modal());
        Add(new Image("desk") { Anchor = Anchors.Fill, Fit = Fit.Cover });
        Add(new ScreenSheet("Sheet") { Children = [page] });
        AddButtons();
        AddChoices();
        AddLists();
        AddMarks();
        AddFocus();
        AddSurfaces();
        AddGenres();
    }

    public static void Render(Album album)
    {
        World.Add(new UIKitSheet());
        album.Take("UIKit", after: 1);
    }

    void AddButtons()
    {
        Put(32, 18, new Title(Plain("Buttons"), 24));
        foreach (var state in Enum.GetValues<ControlState>())
        {
            float x = 34 + (int)state * 224;
            Put(x, 68, InState(state, new TextButton(Plain("Open")) { IsPrimary = true, Icon = "next", Width = 198 }));
            Put(x, 168, InState(state, new TextButton(Plain("Back")) { Icon = "back", Width = 198 }));
            Put(x + 14, 272, InState(state, new RoundButton("journal")));
            Put(x + 108, 272, InState(state, new RoundButton("heart", isPrimary: true)));
            Put(x + 14, 358, new SmallText(Plain($"{state}")) { FontSize = 24, Width = 166, Align = Anchors.Top });
        }
    }

    void AddChoices()
    {
        Put(32, 398, new Title(Plain("Choices"), 24));
        Put(34, 456, new PaperToggle());
        Put(158, 456, new PaperToggle { IsOn = true });
        Put(444, 450, new PaperSlider { Width = 258, Value = 0.58f });
        Put(722, 466, new SmallText(Plain("pull the tab")));
        Put(34, 540, new Tab(Plain("Active")) { Height = 90, IsActiveTab = true });
        Put(212, 540, new Tab(Plain("Resting")) { Height = 90 });
        Put(408, 540, InState(ControlState.Hover, new Tab(Plain("Hover")) { Height = 90 }));
        Put(590, 558, new DropDown { Width = 300, Options = [Plain("Of several")] });
    }

    void AddLists()
    {
        Put(32, 644, new Title(Plain("Lists"), 24));
        ListRow[] rows =
        [
            new(new BodyText(Plain("A row"))),
            InState(ControlState.Hover, new ListRow(new BodyText(Plain("Pointed at")))),
            new(new NameText(Plain("Chosen"))) { IsSelected = true },
            new(new BodyText(Plain("Below"))),
        ];
        Put(34, 690, new PaperList(rows) { Size = new(460, 228) });
    }

    void AddMarks()
    {
        Put(536, 644, new Title(Plain("Marks"), 24));
        Put(540, 700, new NewBadge(Plain("NEW")));
        Put(634, 718, new CountBadge(12));
        Put(546, 800, new Image("kit/progress-ring-track")
        {
            Size = new(108, 108),
            Children =
            [
                new Image("kit/progress-ring-fill")
                {
                    Size = new(108, 108), FillAmount = 0.7f, FillDirection = FillDirection.Clockwise,
                },
                new NumberText(Plain("7")),
            ],
        });
        Put(676, 792, new Tag(Plain("Label")));
        Put(660, 862, new Image("kit/pin"));
        Put(706, 852, new Image("kit/cursor"));
        Put(786, 800, new Image("kit/stamp")
        {
            Size = new(120, 120), LocalAngles = new(0, 0, 8),
            Children = [new Label(Plain("READ")) { FontSize = 24, Weight = FontWeight.Bold, Colour = UIColours.Stamp }],
        });
    }

    void AddFocus()
    {
        Put(920, 18, new Title(Plain("Gamepad focus"), 24));
        Put(940, 86, Focused(new TextButton(Plain("Focus")) { IsPrimary = true, Width = 176 }));
        Put(1164, 86, Focused(new TextButton(Plain("Focus")) { Width = 176 }));
        Put(940, 218, Focused(new TextButton(Plain("Wide")) { Icon = "heart", Width = 400 }));
    }

    /// <summary>Draws a button as if the gamepad had focused it.</summary>
    static TextButton Focused(TextButton button)
    {
        button.Add(new Image("kit/focus") { Anchor = Anchors.Fill });
        return InState(ControlState.Hover, button);
    }

    void AddSurfaces()
    {
        Put(920, 348, new Title(Plain("Surfaces"), 24));
        (string Picture, string Word, Colour Colour, float X, float Y, float Height)[] surfaces =
        [
            ("panel-card", "card", UIColours.SoftInk, 920, 398, 112),
            ("panel-inset", "inset", UIColours.SoftInk, 1144, 398, 112),
            ("panel-night", "night", UIColours.Cream, 920, 544, 92),
            ("coupon", "coupon", UIColours.SoftInk, 1144, 664, 84),
            ("bubble-speech", "Hello?", UIColours.Ink, 924, 782, 98),
            ("bubble-thought", "Soup.", UIColours.Ink, 1152, 782, 98),
        ];
        foreach (var (picture, word, colour, x, y, height) in surfaces)
        {
            var label = new SmallText(Plain(word)) { Colour = colour };
            Put(x, y, new Image("kit/" + picture) { Size = new(198, height), Children = [label] });
        }

        var tooltip = new TooltipCard();
        Put(1144, 544, tooltip);
        tooltip.Show(new SampleTooltip());
        Put(920, 668, new HudPlate(new SmallText(Plain("hud plate"))) { Width = 198 });
    }

    void AddGenres()
    {
        Put(1400, 18, new Title(Plain("Genres"), 24));
        foreach (var genre in GenreUtility.All)
        {
            var button = new GenreButton(genre) { Count = (int)genre * 7, IsSelected = genre == Genre.Fantasy };
            Put(1400, 64 + (int)genre * 94, button);
        }

        Put(1376, 762, new Ribbon(Plain("Ribbon title")));
        Put(1376, 858, new Ribbon(Plain("The other one"), isTeal: true));
    }

    /// <summary>Adds an element to the page, at x to the right of and y below the page's top left corner.</summary>
    void Put(float x, float y, UIObject part)
    {
        part.Anchor = Anchors.TopLeft;
        part.Offset = new(x, -y);
        page.Add(part);
    }

    static T InState<T>(ControlState state, T control) where T : Control
    {
        control.Add(new StateForcer(state));
        return control;
    }

    /// <summary>A tooltip with fixed sample texts.</summary>
    sealed class SampleTooltip : ITooltip
    {
        public TooltipData GetTooltipData() => new("Tooltip", "what it is");
    }

    /// <summary>Puts its control into a state by sending it simulated pointer events.</summary>
    sealed class StateForcer(ControlState state) : Component
    {
        protected override void OnStarted()
        {
            if (state == ControlState.Disabled) ((Control)Object).Interactable = false;
            if (state is ControlState.Hover or ControlState.Pressed)
                Object.Dispatch<IHoverHandler>(static handler => handler.OnPointerEnter(default));
            if (state is ControlState.Pressed)
                Object.Dispatch<IPressHandler>(static handler => handler.OnPointerDown(new(null, default)));
        }
    }
}
