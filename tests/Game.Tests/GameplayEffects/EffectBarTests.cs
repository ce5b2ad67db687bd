using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the icons that a shop day's screen has for running gameplay effects.</summary>
public sealed class EffectBarTests : VisitorDayTest
{
    static readonly int bellHash = "item_DeskBell".ToHash();

    static ActionIcon BellIcon => World.GetAll<ActionIcon>(activeOnly: true)[0];

    [Theory]
    [InlineData("mouse")]
    [InlineData("touch")]
    [InlineData("keyboard")]
    [InlineData("gamepad")]
    [InlineData("wheel")]
    [InlineData("wheel by keyboard")]
    public void Every_device_rings_the_desk_bell_which_then_runs_and_rests(string device)
    {
        using var gamepad = new SimulatedGamepad();
        OpenShopWithBell();
        float chance = Genre.Crime.ToSaleChance();

        Ring();
        Assert.Equal(ActivationState.Activated, GetState());
        Assert.True(Genre.Crime.ToSaleChance() > chance);

        Host.Play(9);
        Assert.Equal(ActivationState.Stopped, GetState());
        Assert.Equal(chance, Genre.Crime.ToSaleChance());
        Assert.False(TooltipManager.Instance!.IsShowingTooltip());

        Ring();
        Assert.Equal(ActivationState.Stopped, GetState());
        Assert.True(NavigatableControllerGlobal.Instance!.IsRunning);

        void Ring()
        {
            if (device is "mouse") Host.Click("Press");
            if (device is "touch") Host.Tap("Press");
            if (device is "keyboard") Host.Press(Key.Digit1);
            if (device is "gamepad") Host.Press(gamepad, GamepadElement.LeftShoulder);
            if (device is "wheel by keyboard") Host.Press(Key.Tab).Press(Key.Up).Press(Key.Enter);
            if (device is not "wheel") return;

            Host.Press(gamepad, GamepadElement.RightStickButton);
            Assert.False(NavigatableControllerGlobal.Instance!.IsRunning);
            gamepad.SetAxis(GamepadElement.LeftStickY, 1);
            Host.Play(0.1f);
            gamepad.SetAxis(GamepadElement.LeftStickY, 0);
            Host.Press(gamepad, GamepadElement.South);
        }
    }

    [Fact]
    public void The_desk_bell_can_be_rung_again_once_it_has_rested()
    {
        OpenShopWithBell();
        Host.FrameSeconds = 1 / 10f;
        Host.Press(Key.Digit1).Play(8 + 44);
        Assert.Equal(ActivationState.Stopped, GetState());

        Host.Play(2);
        Assert.Null(GetState());

        Host.Press(Key.Digit1);
        Assert.Equal(ActivationState.Activated, GetState());
    }

    [Fact]
    public void A_day_left_while_the_desk_bell_runs_begins_again_without_its_boost_and_with_a_bell_to_ring()
    {
        Host.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        PlaceBell();
        var saving = GameSave.TrySave();
        Host.Until(() => saving.IsCompleted);
        OpenShop();
        float chance = Genre.Crime.ToSaleChance();
        Host.Press(Key.Digit1);
        Assert.True(Genre.Crime.ToSaleChance() > chance);

        GameInitializerManaged.SaveAndReset();
        Host.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Host.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        OpenShop();
        Assert.Null(GetState());
        Assert.Equal(chance, Genre.Crime.ToSaleChance());

        Host.Press(Key.Digit1);
        Assert.Equal(ActivationState.Activated, GetState());
    }

    [Fact]
    public void The_desk_bell_can_be_read_about_but_not_rung_while_the_shop_is_closed()
    {
        PlaceBell();
        Arrive("MarketSquare");
        Host.Play(1).Press(Key.Digit1).Hover("Press").Play(2);

        Assert.True(BellIcon.gameplayActionInspector!.isLocked);
        Assert.Null(GetState());
        Assert.True(BellIcon.Get<Tooltip>()!.IsShowingThisTooltip());
    }

    [Fact]
    public void A_menu_or_the_same_button_closes_the_wheel_and_gives_the_focus_back()
    {
        using var gamepad = new SimulatedGamepad();
        OpenShopWithBell();

        foreach (var button in (GamepadElement[])[GamepadElement.RightStickButton, GamepadElement.Start])
        {
            Host.Press(gamepad, GamepadElement.RightStickButton);
            Assert.False(NavigatableControllerGlobal.Instance!.IsRunning);

            Host.Press(gamepad, button).Play(0.5f);
            Assert.True(NavigatableControllerGlobal.Instance.IsRunning);
        }
    }

    [Fact]
    public void The_wheel_closes_when_the_gamepad_is_unplugged_or_the_mouse_has_pressed_an_icon_on_it()
    {
        using (var gamepad = new SimulatedGamepad())
        {
            OpenShopWithBell();
            Host.Press(gamepad, GamepadElement.RightStickButton);
            Assert.False(NavigatableControllerGlobal.Instance!.IsRunning);
        }
        Host.Play(0.1f);
        Assert.True(NavigatableControllerGlobal.Instance.IsRunning);

        Host.Press(Key.Tab).Play(0.1f);
        Assert.False(NavigatableControllerGlobal.Instance.IsRunning);

        var icon = World.GetAll<ActionIcon>(activeOnly: true)[^1];
        Host.Click(Host.WaitForRestingCentre(icon));
        Assert.Equal(ActivationState.Activated, GetState());
        Assert.True(NavigatableControllerGlobal.Instance.IsRunning);
    }

    [Theory]
    [InlineData("mouse", "Press")]
    [InlineData("mouse", "ItemWheel")]
    [InlineData("finger", "Press")]
    public void A_pointer_that_takes_over_from_the_gamepad_closes_the_wheel_which_may_cover_the_doors(
        string device, string target)
    {
        using var gamepad = new SimulatedGamepad();
        PlaceBell();
        Arrive("MarketSquare");
        Host.Play(1).Press(gamepad, GamepadElement.RightStickButton);
        var wheel = GameHost.Find<UIObject>("ItemWheel");
        var pressed = target is "ItemWheel" ? wheel : wheel.GetAll<UIObject>().Find(part => part.Name == target)!;
        Assert.True(pressed.IsActiveInWorld);

        var position = Host.WaitForRestingCentre(pressed);
        if (device is "mouse") Host.Click(position);
        else Host.Tap(position);

        Assert.Empty(wheel.GetAll<ActionIcon>(activeOnly: true));
        Assert.True(NavigatableControllerGlobal.Instance!.IsRunning);
    }

    [Fact]
    public void Roundels_come_and_go_with_their_gameplay_effects_those_of_the_highest_priority_first()
    {
        Arrive("MarketSquare");
        Host.Play(1);
        int others = CountRoundels();
        GameplayEffect first = Create(50), second = Create(100), third = Create(50), hidden = Create(200);
        hidden.spriteData.displayType = GameplayEffect.DisplayType.Hidden;

        foreach (var effect in (GameplayEffect[])[first, second, third, hidden, first]) effect.Start(this);
        Assert.Equal([second, third, first], GetShown());

        second.Dispose();
        second.Start(this);
        third.Dispose();
        Assert.Equal([second, first], GetShown());

        second.Dispose();
        first.Dispose();
        Assert.Equal(others, CountRoundels());

        static GameplayEffect Create(int priority) => new()
        {
            spriteData = new() { displayType = GameplayEffect.DisplayType.Passive, priority = priority },
        };

        static int CountRoundels() => World.GetAll<EffectRoundel>(activeOnly: true).Count;

        IEnumerable<ITooltip?> GetShown() => World.GetAll<EffectRoundel>(activeOnly: true)
            .SkipLast(others)
            .Select(static icon => icon.Get<Tooltip>()!.GetTooltip());
    }

    [Fact]
    public void The_column_ends_above_the_people_of_the_place_with_every_counter_in_sight()
    {
        foreach (var challenge in Challenge.All.Where(static one => one.location?.name == "location_Harbour"))
            challenge.SetActive();
        Arrive("Harbour");
        Host.Play(1);

        var icons = GameHost.Find<Column>("EffectColumn").GetAll<GameplayIconBase>(activeOnly: true);
        Assert.All(icons, static icon => Assert.InRange(icon.GetViewportBounds().Y, 0.44f, 1));

        Rectangle[] counters =
            [.. icons.SelectMany(static icon => icon.GetAll<Tag>(activeOnly: true)).Select(ViewportBounds.GetViewportBounds)];
        Assert.True(counters.Length >= 3);
        foreach (var (i, counter) in counters.Index()) Assert.DoesNotContain(counters[(i + 1)..], counter.Overlaps);
    }

    [Fact]
    public void However_many_roundels_there_are_each_can_be_pointed_at()
    {
        Arrive("Harbour");
        for (int i = 0; i < 26; i++)
        {
            var effect = new GameplayEffect { spriteData = new() { displayType = GameplayEffect.DisplayType.Passive } };
            effect.Start(this);
        }
        Host.Play(1);

        var tops = World.GetAll<EffectRoundel>(activeOnly: true)
            .ConvertAll(static icon => icon.GetViewportBounds().Top * 1080);
        Assert.All(tops.Zip(tops.Skip(1)), static pair => Assert.True(pair.First - pair.Second > 29));
        Assert.True(tops[^1] > 30);
    }

    [Fact]
    public void A_bar_leaves_out_what_it_excludes_and_locks_its_icons_while_its_condition_fails()
    {
        var open = new ScriptableToggle { name = "toggle_Open" };
        string calls = "";
        EquipableItem bell = CreateItem("bell"), horn = CreateItem("horn");
        var bar = World.Add(new UIObject());
        bar.Add(new GameplayEffectDisplayManager(GameplayEffect.DisplayType.Active, static () => new ActionIcon())
        {
            areItemsInteractable = open,
            excludeList = [new ItemSpriteDataSource { item = horn }],
            onInteractable = () => calls += "+",
            onNotInteractable = () => calls += "-",
        });

        horn.gameplayEffect.Start(horn);
        bell.gameplayEffect.Start(bell);
        var icon = bar.GetAll<ActionIcon>(activeOnly: true).Single();
        Assert.Equal(("-", true), (calls, icon.gameplayActionInspector!.isLocked));
        Assert.Equal(bell.gameplayEffect.EffectHash, icon.gameplayActionInspector.ActionHash);

        open.SetState(true);
        Host.Play(0.1f);
        Assert.Equal(("-+", false), (calls, icon.gameplayActionInspector.isLocked));

        static EquipableItem CreateItem(string name)
        {
            var icon = new SpriteSourceData { displayType = GameplayEffect.DisplayType.Active };
            return new() { name = name, gameplayEffect = new() { name = name, spriteData = icon } };
        }
    }

    [Fact]
    public void An_icon_can_show_its_sign_in_a_second_place()
    {
        var shadow = new Image();
        var effect = new GameplayEffect { spriteData = new() { spriteOverride = "icons/star" } };
        new ShadowedIcon(shadow).Init(effect, locked: false);
        Assert.Equal("icons/star", shadow.Picture?.Name);
    }

    static ActivationState? GetState() =>
        GameplayEffectActivationHandler.TryGetGameplayEffectActivationEvent(bellHash, out var current)
            ? current.activationState
            : null;

    static void PlaceBell()
    {
        var bell = CMSManager.Get<EquipableItem>("item_DeskBell");
        bell.AddToOwnedSilent();
        bell.ForcePlaceAnywhereInShop();
    }

    void OpenShopWithBell()
    {
        PlaceBell();
        OpenShop();
    }

    void OpenShop()
    {
        Arrive("MarketSquare");
        Host.OpenShop().UntilPhase(LocationStateType.VisitorPhase).Play(0.5f);
    }

    sealed class ShadowedIcon : GameplayIconBase
    {
        public ShadowedIcon(Image shadow) : base("Shadowed", backing: null, signSize: 40) =>
            additionalIconTarget = shadow;

        protected override void InitInternal(ISpriteDataSource source, bool locked) { }
    }
}
