using Framework;

namespace Game;

/// <summary>A label for a longer text, whose paragraphs are half a line apart instead of a whole one.</summary>
sealed class ReadingText : BodyText
{
    const string EmptyLine = "<br><br>", HalfLine = "<br><size=50%> </size><br>";

    public ReadingText()
    {
        FontSize = 30;
        this.LargeFontSize = 36;
        Preprocessor = static text => text.Replace(EmptyLine, HalfLine);
    }
}
