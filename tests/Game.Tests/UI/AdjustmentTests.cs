using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the reversible changes with which the large UI re-lays screens.</summary>
public class AdjustmentTests : GameTest
{
    readonly ScriptableToggle toggle = new() { name = "toggle_Large" };
    readonly ScriptableToggle other = new() { name = "toggle_Other" };

    /// <summary>An element, its adjustment, how to read what that changes, and the value with and without it.</summary>
    public static TheoryData<UIObject, IAdjustAction, Func<UIObject, object?>, object?, object?> Kinds
    {
        get
        {
            var data = new TheoryData<UIObject, IAdjustAction, Func<UIObject, object?>, object?, object?>();

            AddText(new SetFontSize(40), static text => text.FontSize, 28f, 40f);
            AddText(new SetFontColor(UIColours.Ink), static text => text.Colour, Colour.White, UIColours.Ink);
            AddText(new SetFontSpacingCharacter(3), static text => text.LetterSpacing, 0f, 3f);
            AddText(new SetFontSpacingLine(-4), static text => text.LineSpacing, 0f, -4f);
            AddText(new SetUnderlineEnabled(true), static text => text.IsUnderlined, false, true);
            AddText(new SetAutoFontSizeEnabled(true), static text => text.MinFontSize, null, 18f);
            AddText(new SetMinMaxFontSize(20, 50), GetSizes, "28", "28");
            AddText(
                new AdjustMany(new SetAutoFontSizeEnabled(true), new SetMinMaxFontSize(20, 50)),
                GetSizes, "28", "20-50");

            Add(new Image(), new SetImagePixelPerUnitMultiplier(2), static image => image.SliceScale, 1f, 0.5f);
            Add(new Image(), new SetRaycastPadding(-8), static image => image.HitPadding, new Edges(), new Edges(-8));

            AddPlain(new SetEnabled(false), static element => element.Active, true, false);
            AddPlain(new SetScale(new(2)), static element => element.LocalScale, Vector3.One, new Vector3(2));
            AddPlain(new SetLocalRotation(new(0, 0, 90)), static element => element.LocalAngles.Z > 89, false, true);
            AddPlain(new SetLocalPositionX(7), static element => element.LocalPosition.X, 0f, 7f);
            AddPlain(new SetLocalPositionY(7), static element => element.LocalPosition.Y, 0f, 7f);
            AddPlain(new SetAnchoredPosition(new(3)), static element => element.Offset, Vector2.Zero, new Vector2(3));
            AddPlain(new SetAnchoredPositionX(3), static element => element.Offset, Vector2.Zero, new Vector2(3, 0));
            AddPlain(new SetAnchoredPositionY(4), static element => element.Offset, Vector2.Zero, new Vector2(0, 4));
            AddPlain(new SetRectWidth(300), static element => element.Size, new Vector2(100, 50), new Vector2(300, 50));
            AddPlain(new SetRectHeight(90), static element => element.Size, new Vector2(100, 50), new Vector2(100, 90));
            AddPlain(new DynamicSetRectWidth(300), static element => element.Width, 100f, 300f);
            AddPlain(new SetLayoutElementMinWidth(8), static element => element.MinSize.X, 0f, 8f);
            AddPlain(new SetFontSize(40), static element => element.Size, new Vector2(100, 50), new Vector2(100, 50));
            AddPlain(new NoUndo(new SetRectWidth(100)), static element => element.Width, 100f, 100f);

            var part = new HoldHandler();
            var owner = new UIObject { Components = [part] };
            Add(owner, new SetBehaviourEnabled(part, false), _ => part.Enabled, true, false);

            Add(new Row(), new SetChildAlignment(Anchors.Top), static row => row.Align, Anchors.TopLeft, Anchors.Top);
            Add(new Row(), new SetLayoutGroupPadding(6), static row => row.Padding, new Edges(), new Edges(6));
            Add(new Row(), new SetLayoutGroupSpacing(6), static row => row.Spacing, 0f, 6f);
            Add(new Row(), new SetGridLayoutGroupSpacing(new(6)), static row => row.Spacing, 0f, 0f);
            Add(new Grid(), new SetLayoutGroupSpacing(6), static grid => grid.Spacing, 0f, 0f);
            Add(new Grid(), new SetGridLayoutGroupSpacing(new(6, 9)),
                static grid => $"{grid.Spacing} {grid.RowSpacing}", "0 ", "6 9");

            Add(new Canvas(), new SetCanvasScalerReferenceResolution(new(1280, 720)),
                static canvas => canvas.ReferenceResolution, new Vector2(1920, 1080), new Vector2(1280, 720));
            Add(new TooltipManager(), new SetTooltipManagerMinMaxSize(100, 600),
                static tooltips => (tooltips.minWidth, tooltips.maxWidth), (75f, 400f), (100f, 600f));
            Add(new TooltipManager(), new SetTooltipManagerOffsetX(30), static tooltips => tooltips.offsetX, 12f, 30f);
            return data;

            static string GetSizes(Label text) =>
                text.MinFontSize is { } min ? $"{min}-{text.FontSize}" : $"{text.FontSize}";

            void Add<T>(T element, IAdjustAction action, Func<T, object?> read, object? before, object? after)
                where T : UIObject => data.Add(element, action, element => read((T)element), before, after);

            void AddText(IAdjustAction action, Func<Label, object?> read, object? before, object? after) =>
                Add(new Label(), action, read, before, after);

            void AddPlain(IAdjustAction action, Func<UIObject, object?> read, object? before, object? after) =>
                Add(new UIObject { Size = new(100, 50) }, action, read, before, after);
        }
    }

    [Theory]
    [MemberData(nameof(Kinds), DisableDiscoveryEnumeration = true)]
    public void An_adjustment_holds_as_long_as_its_condition(
        UIObject element, IAdjustAction action, Func<UIObject, object?> read, object? before, object? after)
    {
        Show(element, new() { condition = toggle, adjustment = action });
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(before, read(element));
            toggle.SetState(true);
            Assert.Equal(after, read(element));
            toggle.SetState(false);
        }
        Assert.Equal(before, read(element));
    }

    [Fact]
    public void Without_a_condition_an_adjustment_is_made_once_and_stays()
    {
        int count = 0;
        var text = new Label { FontSize = 30 };
        Show(text, new() { adjustment = new AdjustMany(new SetFontSize(40), new EventOnDo(() => count++)) });
        Play(0.1f);
        text.Destroy();
        Assert.Equal((40, 1), (text.FontSize, count));
    }

    [Fact]
    public void Sizes_that_came_from_the_content_or_the_parent_follow_them_again_afterwards()
    {
        var label = new Label(Text.Plain("a"));
        var line = new UIObject { Anchor = Anchors.StretchTop, Height = 10 };
        var page = new UIObject { Size = new(500, 500), Children = [line, label] };
        label.Add(new ObjectAdjuster { condition = toggle, adjustment = new SetRectWidth(300) });
        line.Add(new ObjectAdjuster { condition = toggle, adjustment = new DynamicSetRectWidth(300) });
        World.Add(new Canvas { Children = [page] });
        Play(0.1f);

        toggle.SetState(true);
        Assert.Equal((300, 300), (label.Width, line.Width));
        label.Text = Text.Plain("a longer text");
        page.Width = 800;
        toggle.SetState(false);
        Play(0.1f);
        Assert.Equal((label.PreferredWidth, 800), (label.Width, line.Width));
    }

    [Fact]
    public void Several_adjustments_are_made_and_taken_back_in_the_order_of_the_list()
    {
        string order = "";
        Show(new UIObject(), new()
        {
            condition = toggle,
            adjustment = new AdjustMany(
                new EventOnDo(() => order += "a"), new EventOnUndo(() => order += "b"),
                new EventOnDo(() => order += "c"), new EventOnUndo(() => order += "d")),
        });
        toggle.SetState(true);
        toggle.SetState(false);
        Assert.Equal("acbd", order);
    }

    [Fact]
    public void An_adjustment_can_rely_on_the_layout_that_those_before_it_have_changed()
    {
        float gap = 0;
        UIObject left = new() { Size = new(50) }, right = new() { Size = new(50) };
        var row = new Row { Children = [left, right] };
        Show(row, new()
        {
            condition = toggle,
            adjustment = new AdjustMany(new SetLayoutGroupSpacing(30), new UpdateLayoutGroup(row), new EventOnDo(Measure)),
        });
        Play(0.05f);

        toggle.SetState(true);
        Assert.Equal(30, gap, 0.01f);

        void Measure() => gap = right.LocalPosition.X - left.LocalPosition.X - left.Width;
    }

    [Fact]
    public void An_adjustment_with_a_condition_of_its_own_swaps_while_it_is_made()
    {
        var text = new Label { FontSize = 30 };
        Show(text, new()
        {
            condition = toggle,
            adjustment = new ConditionalAdjustment(other)
            {
                onTrue = new SetFontSize(50), onFalse = new SetFontSize(40),
            },
        });

        var sizes = new List<float>();
        foreach (var next in (ScriptableToggle[])[other, toggle, other, other, toggle, other, toggle])
        {
            next.ToggleState();
            sizes.Add(text.FontSize);
        }
        Assert.Equal([30, 50, 40, 50, 30, 30, 40], sizes);
    }

    [Fact]
    public void A_width_from_the_state_of_the_game_follows_it_only_while_it_is_applied()
    {
        var panel = new UIObject { Size = new(100, 50) };
        var width = new ConditionalFloat { condition = other, ifValue = 300, elseValue = 200 };
        Show(panel, new() { condition = toggle, adjustment = new DynamicSetRectWidth(width) });

        Assert.Equal([100, 200, 300, 100, 100], new[] { null, toggle, other, toggle, other }.Select(Toggle));

        float Toggle(ScriptableToggle? next)
        {
            next?.ToggleState();
            Play(0.05f);
            return panel.Width;
        }
    }

    [Fact]
    public void An_adjustment_no_longer_follows_the_game_once_its_element_is_destroyed()
    {
        int changes = 0;
        var text = new Label { Size = new(100, 50) };
        var width = new ConditionalFloat { condition = other, ifValue = 300, elseValue = 200 };
        Show(text, new()
        {
            adjustment = new AdjustMany(
                new DynamicSetRectWidth(width),
                new ConditionalAdjustment(other) { onTrue = new EventOnDo(() => changes++) }),
        });
        text.Destroy();
        other.SetState(true);
        Play(0.05f);
        Assert.Equal((200, 0), (text.Width, changes));
    }

    [Fact]
    public void Some_adjustments_restore_a_value_only_once()
    {
        var text = new Label();
        var context = AdjustmentContext.Empty with { text = text };
        IAdjustAction colour = new SetFontColor(UIColours.Ink), size = new SetFontSize(40);
        Assert.False(colour.TryDo(AdjustmentContext.Empty));

        foreach (var action in (IAdjustAction[])[colour, size])
        {
            action.TryUndo(context);            // nothing to restore yet
            action.TryDo(context);
            action.TryUndo(context);
        }
        Assert.Equal((Colour.White, 28), (text.Colour, text.FontSize));

        (text.Colour, text.FontSize) = (UIColours.Cream, 20);
        colour.TryUndo(context);
        size.TryUndo(context);
        Assert.Equal((UIColours.Cream, 28), (text.Colour, text.FontSize));
    }

    [Fact]
    public async Task The_large_UI_gives_the_canvas_back_to_the_scale_that_the_player_has_chosen()
    {
        await CMSManager.BuildCMSTree();
        await SettingsManager.InitAsync();
        var scaler = new UIScaler();
        var canvas = new Canvas { Components = [new SetUpUiComponents(), scaler] };
        canvas.Add(ObjectAdjuster.ForMobileUI(
            new SetCanvasScalerReferenceResolution(new(1280, 720)), new EventOnUndo(scaler.Refresh)));
        World.Add(canvas);

        SettingID.UpscaleUI.TrySetValue(true);
        Play(0.05f);
        Assert.Equal(new(1280, 720), canvas.ReferenceResolution);

        SettingID.UIScaling.TrySetValue(2f);
        SettingID.UpscaleUI.TrySetValue(false);
        Play(0.05f);
        Assert.Equal(new(1720, 1020), canvas.ReferenceResolution);
    }

    /// <summary>Adds an element with an adjuster to the world, and sets both up.</summary>
    static void Show(UIObject element, ObjectAdjuster adjuster)
    {
        element.Add(adjuster);
        World.Add(new UIObject { Components = [new SetUpUiComponents()], Children = [element] });
    }
}
