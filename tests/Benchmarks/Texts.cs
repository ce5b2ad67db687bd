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
            new StaticReplacementPair("$Author", "Prudence Vellum"), new StaticReplacementPair("$Title", "^Tod durch ^Teelöffel"),
            new StaticReplacementPair("$Genre", "^Krimis"), new StaticReplacementPair("$Weather", "^Regen"), new StaticReplacementPair("$Price", "12"),
        ];
        Figure.PerCall("a text looked up and filled with five tokens", () => "Test_Five_Tokens".Localize(pairs));
        Figure.PerCall("a text looked up, without tokens", () => "Monday".Localize());
        Figure.PerCall("a date written out", () => date.ToString());
        Figure.PerCall("a long text given places to break", () => "Heringsnachtvorfreude und Bücherwagenstandgeld am Marktplatz".Hyphenate());
    }
}
