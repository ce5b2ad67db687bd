using System.Globalization;
using System.Text.RegularExpressions;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Checks what some days promise: that the things of one family work better by a certain share.</summary>
public sealed partial class FamilyPromiseTests
{
    [GeneratedRegex("<.*?>")]
    static partial Regex Markup { get; }

    [GeneratedRegex(@"\d+")]
    static partial Regex Number { get; }

    [Fact]
    public void A_thing_does_more_of_everything_by_the_share_that_is_promised_to_its_family()
    {
        using var game = new GameHost(systemLanguage: "en").UntilIn(SceneLoader.MAIN_MENU_SCENE);
        BoostProperty[] promises =
        [
            .. CMSManager.GetAtomsOfType<ContentGameplayEffect>()
                .SelectMany(static day => day.gameplayEffect.iTriggerEffectPairs)
                .SelectMany(static pair => pair.GetEffects())
                .OfType<BoostProperty>()
                .Where(static boost => boost.property is BoostableAttribute),
        ];
        Assert.NotEmpty(promises);

        List<string> broken = [];
        foreach (var promise in promises)
        {
            GameplayEffect[] things =
            [
                .. CMSManager.GetAtomsOfType<EquipableItem>()
                    .Select(static item => item.gameplayEffect)
                    .Where(effect => effect.attributes.Contains(promise.property)),
            ];
            Assert.NotEmpty(things);

            var usual = Array.ConvertAll(things, GetAmounts);
            promise.Start(GameplayEffect.None);
            var boosted = Array.ConvertAll(things, GetAmounts);
            promise.Stop(GameplayEffect.None);

            float factor = 1 + promise.value / 100;
            for (int i = 0; i < things.Length; i++)
            {
                bool isKept = usual[i].Zip(boosted[i]).All(pair => IsKept(factor, pair.First, pair.Second));
                if (!isKept) broken.Add($"{things[i].name}: {Join(usual[i])} becomes {Join(boosted[i])}");
            }
        }
        Assert.Empty(broken);

        // Marks, visitors and percentages are whole numbers.
        static bool IsKept(float factor, float usual, float boosted) =>
            boosted > usual && MathF.Abs(boosted - usual * factor) <= 0.501f;

        static string Join(float[] amounts) => string.Join(", ", amounts);
    }

    /// <summary>
    /// Returns the numbers in what a thing says of its effects, each times the chance of the effect. Boxes of books stay
    /// as they are, and so does the fee, which is paid before the day begins.
    /// </summary>
    static float[] GetAmounts(GameplayEffect thing) =>
    [
        .. from pair in thing.iTriggerEffectPairs
           from effect in pair.GetEffects()
           where effect is IDescribable and not (AddBooks or BoostProperty { property.isCost: true })
           let text = Markup.Replace(((IDescribable)effect).GetDescription(thing), "")
           from number in Number.Matches(text)
           select GetChance(pair, thing) * int.Parse(number.Value, CultureInfo.InvariantCulture),
    ];

    static float GetChance(ITriggerEffectPair pair, GameplayEffect thing)
    {
        if (pair is not TriggerEffectPair { triggerMechanism: WhenWithChance mechanism }) return 1;

        mechanism.source = thing;
        return mechanism.GetChance();
    }
}
