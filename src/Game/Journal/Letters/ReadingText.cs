namespace Game;

/// <summary>A label for a longer text to read. Its paragraphs, which an empty line parts, are half a line apart.</summary>
sealed class ReadingText : BodyText
{
    const string EmptyLine = "<br><br>", HalfLine = "<br><size=50%> </size><br>";

    public ReadingText()
    {
        FontSize = 30;
        Preprocessor = static text => text.Replace(EmptyLine, HalfLine);
    }
}
