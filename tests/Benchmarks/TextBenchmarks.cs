using Framework;
using Game;

namespace Benchmarks;

/// <summary>Measures looking up, filling and hyphenating localized texts.</summary>
static class TextBenchmarks
{
    public static void Run()
    {
        LocalizationManager.Setup("de").Wait();
        var date = new Date(11, 2, 0);
        BaseReplacementPair[] pairs =
        [
            new StaticReplacementPair("$Amount", "+15 %"),
            new StaticReplacementPair("$Description", "Wie gut sich Krimis verkaufen."),
            new StaticReplacementPair("$IncomingEffects", "+15 % Farn"),
            new StaticReplacementPair("$PropertyName", "Krimis"),
            new StaticReplacementPair("$Split", "<br>"),
        ];
        Figure.MeasurePerCall("a text looked up and filled with five tokens", 2,
            () => "Effect_Item_Entries".Localize(pairs));
        Figure.MeasurePerCall("a text looked up, without tokens", 0.5, () => "Monday".Localize());
        Figure.MeasurePerCall("a date written out", 2, () => date.ToString());
        Figure.MeasurePerCall("a language read from its files", 20_000,
            () => LocalizationManager.Refresh().Wait(), calls: 10);
        Figure.MeasurePerCall("a long text hyphenated", 10,
            () => "Heringsnachtvorfreude und Bücherwagenstandgeld am Marktplatz".Hyphenate());
    }
}
