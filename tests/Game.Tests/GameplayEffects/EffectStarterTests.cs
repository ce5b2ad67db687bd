using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests during which time assets run their gameplay effects.</summary>
public sealed class EffectStarterTests : VisitorDayTest
{
    readonly ScriptableToggle feast = new() { name = "toggle_Feast" };

    [Fact]
    public void An_asset_runs_its_gameplay_effect_while_its_condition_holds_and_records_that()
    {
        var asset = new ContentGameplayEffect { name = "effect_Feast", condition = feast, logOccurrence = true };
        feast.SetState(true);

        asset.Setup();
        Assert.Contains(asset.gameplayEffect, GameplayEffect.activeEffects);
        Assert.True(asset.HasOccured(ContentGameplayEffect.OC_WHILE_ACTIVE));

        feast.SetState(false);
        Host.Play(0.1f);
        Assert.DoesNotContain(asset.gameplayEffect, GameplayEffect.activeEffects);
        Assert.True(asset.HasOccured(ContentGameplayEffect.OC_STOPPED));
        Assert.False(asset.HasOccured(ContentGameplayEffect.OC_WHILE_ACTIVE));
    }

    [Fact]
    public void A_component_runs_its_gameplay_effect_until_it_is_destroyed_and_a_tester_only_while_it_is_enabled()
    {
        var holder = World.Add(new SceneObject());
        var starter = WrittenComponents.Attach<LocalGameplayEffect>(
            holder, """ "_gameplayEffect": { "kind": "InLineGameplayEffect", "_gameplayEffect": {} } """);
        WrittenComponents.Attach<LocalGameplayEffect>(holder, """ "_gameplayEffect": "Empty" """);
        var tester = WrittenComponents.Attach<GameplayEffectTester>(
            holder, """ "_item": "effect_Tested" """,
            """ { "kind": "ContentGameplayEffect", "name": "effect_Tested" }, """);
        GameplayEffect lasting = starter._gameplayEffect.Get()!, tested = tester._item.Get()!;
        Host.Play(0.1f);
        Assert.Equal((true, true), (IsRunning(lasting), IsRunning(tested)));
        Assert.Same(tester, tested.source);

        holder.Active = false;
        Assert.Equal((true, false), (IsRunning(lasting), IsRunning(tested)));

        holder.Destroy();
        Assert.False(IsRunning(lasting));

        static bool IsRunning(GameplayEffect effect) => GameplayEffect.activeEffects.Contains(effect);
    }

    [Fact]
    public void A_character_brings_the_best_available_gameplay_effect_for_as_long_as_the_visit_lasts()
    {
        var ada = CMSManager.Get<SpecialVisitorTemplate>("visitor_Ada");
        var (calm, storm) = (Create("calm", priority: 3), Create("storm", priority: 3));
        var absent = Create("feast", priority: 5);
        absent.condition = feast;
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, calm, storm, absent]);

        Arrive("Harbour");
        Host.FrameSeconds = 1 / 20f;
        var manager = CharacterGameplayEffectManager.Instance!;
        Location.Current!.VisitorSpawnerInstance!.CreateVisitor(ada);
        var toStorm = new ReplaceActiveCharacterEffectEffect
        {
            character = ada.Char!, characterGameplayEffectAtom = storm,
        };
        toStorm.Start(GameplayEffect.None);
        Assert.Empty(GetRunning());

        Host.Until(static () => Location.VisitorsInShopToday == 1);
        Assert.Equal([calm], GetRunning());

        toStorm.Start(GameplayEffect.None);
        Assert.Equal([storm], GetRunning());

        new ReplaceActiveCharacterEffectEffect { character = ada.Char! }.Start(GameplayEffect.None);
        Assert.Equal([calm], GetRunning());

        bool hasLeft = false;
        Visitor.OnVisitorLeftShop += _ => hasLeft = true;
        Host.Until(() => hasLeft);
        Assert.Empty(GetRunning());

        Location.Current!.VisitorSpawnerInstance!.CreateVisitor(ada);
        Host.Until(static () => Location.VisitorsInShopToday == 2);
        Assert.Equal([calm], GetRunning());
        manager.Object.Destroy();
        Assert.Empty(GetRunning());

        CharacterGameplayEffectAtom Create(string name, int priority) =>
            new() { name = name, character = ada.Char!, priority = priority };

        static CharacterGameplayEffectAtom[] GetRunning()
        {
            var sources = GameplayEffect.activeEffects.Select(static effect => effect.source);
            return [.. sources.OfType<CharacterGameplayEffectAtom>()];
        }
    }
}
