using SkiaSharp;

namespace Engine;

/// <summary>Tiling noise that makes paint look like paint. Red: paper fibre, green: soft blotches, blue: brush streaks, alpha: plain speckle.</summary>
static unsafe class PaperGrain
{
    const int Size = 512;

    static readonly Lazy<Texture> texture = new(Paint);

    /// <summary>Takes a while at first, on whatever thread.</summary>
    public static Texture Texture => texture.Value;

    static Texture Paint()
    {
        var chance = new Random(5);
        float[] fibre = Mix((1, Noise(256, 256)), (0.8f, Noise(128, 200)), (0.6f, Noise(200, 64)), (0.5f, Noise(40, 48)));
        float[] blotches = Mix((1, Noise(6, 6)), (0.6f, Noise(13, 13)), (0.35f, Noise(29, 29)), (0.15f, Noise(70, 70)));
        float[] streaks = Mix((1, Noise(9, 44)), (0.6f, Noise(7, 96)), (0.35f, Noise(30, 200)));
        float[] speckle = Noise(Size, Size)();
        var picture = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte* dot = (byte*)picture.GetPixels();
        for (int i = 0; i < Size * Size; i++)
            foreach (float value in (ReadOnlySpan<float>)[fibre[i], blotches[i], streaks[i], speckle[i]]) *dot++ = (byte)(value * 255);
        return new(picture, tiled: true, mips: true);

        // The dots are drawn now, in their order; the field between them can be worked out on any thread.
        Func<float[]> Noise(int columns, int rows)
        {
            var dots = new float[columns * rows];
            for (int i = 0; i < dots.Length; i++) dots[i] = chance.NextSingle();
            return () => Spread(dots, columns, rows);
        }
    }

    /// <summary>Grey on average, so that grain never darkens a picture.</summary>
    static float[] Mix(params (float Weight, Func<float[]> Noise)[] layers)
    {
        var sum = new float[Size * Size];
        foreach (var (weight, field) in layers.AsParallel().AsOrdered().Select(layer => (layer.Weight, layer.Noise())))
            for (int i = 0; i < sum.Length; i++) sum[i] += weight * field[i];
        float mean = sum.Average(), reach = MathF.Max(sum.Max() - mean, mean - sum.Min());
        for (int i = 0; i < sum.Length; i++) sum[i] = 0.5f + (sum[i] - mean) / reach / 2;
        return sum;
    }

    static float[] Spread(float[] dots, int columns, int rows)
    {
        var field = new float[Size * Size];
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
            {
                float column = x * columns / (float)Size, row = y * rows / (float)Size;
                float right = Ease(column % 1), up = Ease(row % 1);
                field[x + y * Size] = float.Lerp(float.Lerp(At(column, row), At(column + 1, row), right),
                                                 float.Lerp(At(column, row + 1), At(column + 1, row + 1), right), up);
            }
        return field;

        float At(float column, float row) => dots[(int)column % columns + (int)row % rows * columns];
        static float Ease(float share) => share * share * (3 - 2 * share);
    }
}
