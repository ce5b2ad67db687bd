using System.Text.Json;
using System.Xml.Linq;
using Engine;
using Framework;
using SkiaSharp;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the credits run through, and that they name all that the game ships with.</summary>
public class CreditsTests : GameTest
{
    static string PackageCache =>
        Environment.GetEnvironmentVariable("NUGET_PACKAGES")
        ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".nuget", "packages");

    static IEnumerable<CreditedWork> Works =>
        CMSManager.Get<Credits>("credits").chapters.SelectMany(static chapter => chapter.works);

    [Fact]
    public async Task Every_package_is_named_with_its_author_and_licence()
    {
        await CMSManager.BuildCMSTree();
        var missing = GetPackages().Where(static package => !Works.Any(package.IsCreditedBy));
        Assert.Equal([], missing);

        var unused = Works.SelectMany(static work => work.names)
            .Where(static name => !GetPackages().Any(package => package.IsNamedBy(name)));
        Assert.Equal([".NET", "Open Sans", "Uno.Fonts.OpenSans"], unused);      // these are not listed as packages
    }

    [Fact]
    public async Task Every_font_is_named()
    {
        await CMSManager.BuildCMSTree();
        string[] fonts = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "engine", "fonts"));
        Assert.NotEmpty(fonts);
        Assert.All(fonts, static file =>
        {
            using var font = SKTypeface.FromFile(file);
            Assert.Contains(Works.SelectMany(static work => work.names), font.FamilyName.StartsWith);
        });
    }

    /// <summary>Returns the packages whose files lie beside the game.</summary>
    static List<Package> GetPackages()
    {
        using var file = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Wrenfold.deps.json"));
        using var json = JsonDocument.Parse(file);
        return
        [
            .. json.RootElement.GetProperty("libraries").EnumerateObject()
                .Where(static library => library.Value.GetProperty("type").GetString() == "package")
                .Select(static library => Package.Read(library.Value.GetProperty("path").GetString()!)),
        ];
    }

    /// <summary>What a package says about itself.</summary>
    sealed record Package(string Name, string Author, string Licence)
    {
        public static Package Read(string path)
        {
            string file = Directory.GetFiles(Path.Combine(PackageCache, path), "*.nuspec").Single();
            var elements = XDocument.Load(file).Descendants().ToLookup(static element => element.Name.LocalName);
            return new(Get("id"), Get("authors"), Get("license"));

            string Get(string name) => elements[name].First().Value;
        }

        public bool IsNamedBy(string name) => Name == name || Name.StartsWith($"{name}.", StringComparison.Ordinal);

        // A package can contain its licence in place of naming it.
        public bool IsCreditedBy(CreditedWork work) =>
            work.names.Any(IsNamedBy)
            && work.author == Author
            && (work.licence == Licence || Licence.StartsWith("LICENSE", StringComparison.Ordinal));
    }

    [Fact]
    public void The_credits_run_at_their_speed_from_below_the_window_to_above_it()
    {
        int starts = 0, ends = 0;
        var content = new UIObject { Anchor = Anchors.Top, Size = new(300, 1600) };
        var window = new UIObject { Size = new(300, 400), Children = [content] };
        window.Add(new AutoScrollingRect
        {
            myScrollRect = content, viewPortRect = window, onStart = () => starts++, onComplete = () => ends++,
        });
        World.Add(new Canvas { Children = [window] });

        Play(0.05f);
        Assert.Equal(-400, content.Offset.Y, 5f);
        Play(16);
        Assert.Equal((600, 0), (MathF.Round(content.Offset.Y / 10) * 10, ends));
        Play(16.1f);
        Assert.Equal((1600, 1, 1), (content.Offset.Y, starts, ends));

        window.Active = false;
        Assert.Equal(1, ends);
        window.Active = true;
        Play(1);
        window.Active = false;                  // breaking them off counts as an end, too
        Assert.Equal((2, 2), (starts, ends));
    }
}
