using Game;

namespace Benchmarks;

static class Texts
{
    public static void Run()
    {
        LocalizationManager.Setup("de").Wait();
        var date = new Date(11, 2, 0);
        BaseReplacementPair[] pairs =
        [
            new StaticReplacementPair("$Name", "Zum Eselsohr"), new StaticReplacementPair("$Date", "Freitag, 12. Herbst"), new StaticReplacementPair("$Year", "2"),
            new StaticReplacementPair("$Hours", "14"), new StaticReplacementPair("$Minutes", "20"),
        ];
        Figure.PerCall("a text looked up and filled with five tokens", 2, () => "Menu_Delete_Description".Localize(pairs));
        Figure.PerCall("a text looked up, without tokens", 0.5, () => "Monday".Localize());
        Figure.PerCall("a date written out", 2, () => date.ToString());
        Figure.PerCall("a language read from its files", 20_000, () => LocalizationManager.Refresh().Wait(), calls: 10);
        Figure.PerCall("a long text given places to break", 10, () => "Heringsnachtvorfreude und Bücherwagenstandgeld am Marktplatz".Hyphenate());
    }
}
