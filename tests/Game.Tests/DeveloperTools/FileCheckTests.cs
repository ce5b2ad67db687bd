/*
 * Runs `FileCheck.FindMistakes` over the content that ships, which must give no message, and over
 * a temporary set of files with one mistake in it, which must give exactly that one. `Write` lays
 * out the files and `FindMistakes` reduces the result to its messages. The other tests go to the
 * SVG reader directly: `SvgFile.Check` must accept usual colours, and `Picture.Parse` must survive
 * a damaged picture.
 */
using System.Text;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that no file in the content folder is damaged or ignored without a word.</summary>
public sealed class FileCheckTests : GameTest
{
    /// <summary>
    /// The tag is left open so that each case can add its own attributes and close it.
    /// </summary>
    const string Svg = "<svg xmlns=\"http://www.w3.org/2000/svg\"";

    static string[] FindMistakes(string content) =>
        [.. FileCheck.FindMistakes(content).Select(static mistake => mistake.Message)];

    [Fact]
    public void Everything_that_ships_is_read_by_something() => Assert.Empty(FindMistakes(ContentFiles.EditedFolder));

    /// <summary>
    /// A row gives the file, its text and how the message goes on after the file name. A number in
    /// brackets is the line, counted from 1: in "a1\nZx9" the mistake is in (2). Messages without a
    /// number concern the file as a whole. The rows hold just the beginning of a message, so its
    /// end may change freely.
    /// </summary>
    [Theory]
    [InlineData("assets/bell.json.txt", "", ": nothing reads this file: in 'assets' the game looks for *.json")]
    [InlineData("models/sea/bell.json", "", ": nothing reads this file: in 'models/sea' the game looks for *.txt")]
    [InlineData("texts/de/a.txt", "", ": nothing reads this file: in 'texts/de' the game looks for *.tsv and hyphen")]
    [InlineData("texts/french/a.tsv", "", ": nothing reads this file: languages.json has no LanguageID 'french'")]
    [InlineData("texts/a.tsv", "", ": nothing reads this file: in 'texts' the game looks for languages.json")]
    [InlineData("notes/a.txt", "", ": nothing reads this file, because its folder is none of assets, clips, ")]
    [InlineData("a.json", "", ": nothing reads this file, because its folder is none of assets, clips, ")]
    [InlineData("texts/de/hyphenation.txt", "a1\nZx9", "(2): 'Zx9' uses the undefined group Z")]
    [InlineData("sounds/a.txt", "# ja\n# schön", "(2): a letter is lost here: save the file with the encoding UTF-8")]
    [InlineData("sounds/a.txt", "# sch\u00C3\u0083\u00C2\u00B6n", "(1): 'Ã¶' was one letter before a program took")]
    [InlineData("texts/de/hyphenation.txt", "V = a, e", "(1): 'a,' has a ',': a pattern has letters, digits,")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<text/></svg>", "(2): the game does not draw <text>")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<use href=\"#b\"/></svg>", "(2): nothing here has the id")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\" data-slize=\"\"/>", "(1): nothing reads 'data-slize': did")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<g/>\n", "(3): Unexpected end of file")]
    [InlineData("pictures/a.svg", Svg + ">\n</svg>", "(1): <svg> needs a viewBox with left, top, width and height")]
    [InlineData("pictures/a.svg", "\n<html/>", "(2): there is <html> instead of <svg>")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<path d=\"M0 x\"/></svg>", "(2): this is not valid")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<g fill=\"#12345\"/></svg>",
        "(2): '#12345' is not a colour")]
    [InlineData("pictures/a.svg", Svg + " viewBox=\"0 0 9 9\">\n<g style=\"stroke: gren\"/></svg>",
        "(2): 'gren' is not a colour: did you mean 'green'?")]
    [InlineData("pictures/kit/button-a.svg", Svg + " viewBox=\"0 0 9 9\"/>",
        ": other states of this button have no picture: add pictures/kit/button-a-hover.svg and ")]
    public void A_file_that_is_damaged_or_that_nothing_reads_is_named(string file, string text, string message)
    {
        // Leftovers of editors and systems, and a note beside the folders. None of them may be
        // reported, or Assert.Single below fails.
        Write("assets/.a.json.swp", "texts/de/a.tsv~", "pictures/Thumbs.db", "pictures/.DS_Store", "notes.md");
        string path = Write(file);
        // Latin1 writes each character as one byte, which makes the encoding mistakes possible.
        // The ö of "schön" becomes the lone byte F6, which is not valid UTF-8. The four characters
        // C3 83 C2 B6 become bytes that read as "Ã¶" in UTF-8, which is an ö encoded twice.
        File.WriteAllText(path, text, Encoding.Latin1);
        Assert.StartsWith(file + message, Assert.Single(FindMistakes(PlayerFolder)));
    }

    /// <summary>
    /// There is nothing to assert: a case passes if Check returns without an exception. The rows
    /// cover names in mixed case, hex with four digits, none and rgb(), as attributes and within a
    /// style.
    /// </summary>
    [Theory]
    [InlineData("fill=\"DarkGrey\" stroke=\"#FFF8\" fill-rule=\"evenodd\"")]
    [InlineData("style=\"fill:none;stroke:rgb(1, 2, 3);stroke-linecap:round\"")]
    public void A_colour_can_be_written_in_every_usual_way(string attributes) =>
        SvgFile.Check("a.svg", $"{Svg} viewBox=\"0 0 9 9\"><g {attributes}/></svg>");

    [Fact]
    public void A_damaged_picture_is_drawn_as_a_placeholder_and_the_log_names_its_line()
    {
        string log = CaptureLog(static () =>
        {
            // The <g> on the second line is never closed, so parsing fails there. The result must
            // still be a picture, equal to the placeholder pixel by pixel, and the log must turn
            // the name icons/bell into the path of its file.
            var picture = Picture.Parse("icons/bell", Svg + " viewBox=\"5 5 9 9\">\n<g>");
            Assert.Equal(GetPixels(Picture.Placeholder), GetPixels(picture));
        });
        Assert.StartsWith("[Picture] pictures/icons/bell.svg(2): Unexpected end of file", log);

        static byte[] GetPixels(Picture picture) => RasterImage.Rasterize(new(picture, 32, 32)).Pixels!.Bytes;
    }

    /// <summary>Creates empty files in a content folder, and returns the path of the last.</summary>
    string Write(params string[] files)
    {
        string path = "";
        foreach (string file in files)
        {
            path = Path.Combine(PlayerFolder, file);
            // Creates missing parent folders too and does nothing if the folder exists, so several
            // files can share one.
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, "");
        }
        return path;
    }
}
