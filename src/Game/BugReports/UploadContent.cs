using System.Net;

namespace Game;

/// <summary>The body of an HTTP request, which knows how much of it has been sent.</summary>
sealed class UploadContent(byte[] bytes) : HttpContent
{
    const int ChunkBytes = 4096;

    int sentBytes;

    /// <summary>How much has been sent, from 0 to 1. Can be read from any thread.</summary>
    public float Progress => Volatile.Read(ref sentBytes) / MathF.Max(1, bytes.Length);

    protected override bool TryComputeLength(out long length)
    {
        length = bytes.Length;
        return true;
    }

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
        SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(
        Stream stream, TransportContext? context, CancellationToken cancellation)
    {
        for (int start = 0; start < bytes.Length; start += ChunkBytes)
        {
            int end = Math.Min(start + ChunkBytes, bytes.Length);
            await stream.WriteAsync(bytes.AsMemory(start..end), cancellation);
            Volatile.Write(ref sentBytes, end);
        }
    }
}
