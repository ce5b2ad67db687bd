using SkiaSharp;

namespace Game.Tests;

/// <summary>Writes pictures into <c>artifacts/pictures</c>, and lists their files.</summary>
/// <param name="suffix">Ends the name of every file, so that the languages do not overwrite each other.</param>
sealed class PictureFolder(string suffix, TextWriter output)
{
    readonly string path = Directory.CreateDirectory("artifacts/pictures").FullName;

    /// <summary>Writes a picture and disposes of it.</summary>
    public void Write(SKBitmap picture, string name)
    {
        string file = Path.Combine(path, $"{name}{suffix}.png");
        using (picture)
        using (var stream = File.Create(file))
            picture.Encode(stream, SKEncodedImageFormat.Png, 100);
        output.WriteLine(file);
    }
}
