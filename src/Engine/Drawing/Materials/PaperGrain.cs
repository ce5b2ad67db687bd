using SkiaSharp;

namespace Engine;

/// <summary>
/// Generates the tiling value noise texture for the painted look. Red is paper fibre, green soft blotches, blue brush
/// streaks, and alpha white noise.
/// </summary>
static unsafe class PaperGrain
{
    const int Size = 512;

    static readonly Lazy<Texture> texture = new(Generate);

    /// <summary>The paper grain texture. The first access generates it, which is slow; any thread may do so.</summary>
    public static Texture Texture => texture.Value;

    static Texture Generate()
    {
        var random = new Random(5);
        float[] fibre = SumOctaves(
            (1, Lattice(256, 256)), (0.8f, Lattice(128, 200)), (0.6f, Lattice(200, 64)), (0.5f, Lattice(40, 48)));
        float[] blotches = SumOctaves(
            (1, Lattice(6, 6)), (0.6f, Lattice(13, 13)), (0.35f, Lattice(29, 29)), (0.15f, Lattice(70, 70)));
        float[] streaks = SumOctaves((1, Lattice(9, 44)), (0.6f, Lattice(7, 96)), (0.35f, Lattice(30, 200)));
        float[] whiteNoise = Lattice(Size, Size).Interpolate();

        var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte* rgba = (byte*)bitmap.GetPixels();
        for (int i = 0; i < Size * Size; i++)
        {
            rgba[i * 4] = (byte)(fibre[i] * 255);
            rgba[i * 4 + 1] = (byte)(blotches[i] * 255);
            rgba[i * 4 + 2] = (byte)(streaks[i] * 255);
            rgba[i * 4 + 3] = (byte)(whiteNoise[i] * 255);
        }
        return new(bitmap, isTiling: true, hasMipmaps: true);

        // Random values are drawn here in a fixed order; only the interpolation runs in parallel.
        NoiseLattice Lattice(int columns, int rows)
        {
            var values = new float[columns * rows];
            for (int i = 0; i < values.Length; i++) values[i] = random.NextSingle();
            return new(values, columns, rows);
        }
    }

    /// <summary>
    /// Sums weighted octaves of noise for the paper grain texture, normalized to a mean of 0.5 so that the grain does
    /// not darken the image overall.
    /// </summary>
    static float[] SumOctaves(params (float Weight, NoiseLattice Lattice)[] octaves)
    {
        var fields = octaves.AsParallel().AsOrdered().Select(octave => (octave.Weight, octave.Lattice.Interpolate()));
        var sum = new float[Size * Size];
        foreach (var (weight, field) in fields)
        {
            for (int i = 0; i < sum.Length; i++) sum[i] += weight * field[i];
        }

        float mean = sum.Average();
        float amplitude = MathF.Max(sum.Max() - mean, mean - sum.Min());
        for (int i = 0; i < sum.Length; i++) sum[i] = 0.5f + (sum[i] - mean) / amplitude / 2;
        return sum;
    }

    /// <summary>A tiling grid of random values: the source of one octave of value noise.</summary>
    sealed class NoiseLattice(float[] values, int columns, int rows)
    {
        /// <summary>Returns the noise at every texel, interpolated smoothly between the lattice's values.</summary>
        public float[] Interpolate()
        {
            var field = new float[Size * Size];
            var (left, right, blendX) = FindNeighbours(columns);
            var (top, bottom, blendY) = FindNeighbours(rows);
            for (int y = 0; y < Size; y++)
            {
                var thisRow = values.AsSpan(top[y] * columns, columns);
                var nextRow = values.AsSpan(bottom[y] * columns, columns);
                for (int x = 0; x < Size; x++)
                {
                    float here = float.Lerp(thisRow[left[x]], thisRow[right[x]], blendX[x]);
                    float there = float.Lerp(nextRow[left[x]], nextRow[right[x]], blendX[x]);
                    field[x + y * Size] = float.Lerp(here, there, blendY[y]);
                }
            }
            return field;
        }

        /// <summary>Finds the lattice points around each texel on one axis, and the blend between them.</summary>
        static (int[] Before, int[] After, float[] Blend) FindNeighbours(int latticeSize)
        {
            var (before, after, blend) = (new int[Size], new int[Size], new float[Size]);
            for (int i = 0; i < Size; i++)
            {
                float position = i * latticeSize / (float)Size;
                before[i] = (int)position;
                after[i] = (before[i] + 1) % latticeSize;
                blend[i] = Interpolation.SmoothStep(position % 1);
            }
            return (before, after, blend);
        }
    }
}
