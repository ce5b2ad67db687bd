using System.Buffers.Binary;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Package;

/// <summary>The game's icon, in the file formats of the operating systems.</summary>
/// <param name="file">The path of a square SVG picture.</param>
sealed class AppIcon(string file)
{
    static readonly int[] windowsSizes = [16, 24, 32, 48, 64, 128, 256];

    // The names that the format gives to the sizes, in pixels.
    static readonly (string Name, int Size)[] macSizes =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic08", 256), ("ic09", 512), ("ic10", 1024)];

    public void SavePng(string path, int size) => File.WriteAllBytes(path, CreatePng(size));

    /// <summary>Saves the icon for Windows: a directory of images, then the images.</summary>
    public void SaveIco(string path)
    {
        byte[][] images = [.. windowsSizes.Select(CreatePng)];
        using var writer = new BinaryWriter(File.Create(path));
        writer.Write((ushort)0);
        writer.Write((ushort)1);                        // an icon, not a cursor
        writer.Write((ushort)images.Length);

        int position = 6 + 16 * images.Length;
        foreach (var (size, image) in windowsSizes.Zip(images))
        {
            writer.Write((byte)size);                   // width and height; 256 is written as 0
            writer.Write((byte)size);
            writer.Write((ushort)0);                    // no palette
            writer.Write((ushort)1);                    // colour planes
            writer.Write((ushort)32);                   // bits per pixel
            writer.Write(image.Length);
            writer.Write(position);
            position += image.Length;
        }
        foreach (byte[] image in images) writer.Write(image);
    }

    /// <summary>Saves the icon for macOS: a list of named images, whose lengths include their own headers.</summary>
    public void SaveIcns(string path)
    {
        const int HeaderSize = 8;
        (string Name, byte[] Png)[] images = [.. macSizes.Select(image => (image.Name, CreatePng(image.Size)))];
        using var stream = File.Create(path);
        WriteHeader("icns", images.Sum(static image => image.Png.Length + HeaderSize));
        foreach (var (name, png) in images)
        {
            WriteHeader(name, png.Length);
            stream.Write(png);
        }

        void WriteHeader(string name, int length)
        {
            Span<byte> header = stackalloc byte[HeaderSize];
            Encoding.ASCII.GetBytes(name, header);
            BinaryPrimitives.WriteInt32BigEndian(header[4..], length + HeaderSize);
            stream.Write(header);
        }
    }

    byte[] CreatePng(int size)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(file)!;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Scale(size / picture.CullRect.Width);
        surface.Canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        surface.Canvas.DrawPicture(picture);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        return png.ToArray();
    }
}
