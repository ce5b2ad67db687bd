using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>The text of one or several assets. Can be opened on any thread.</summary>
sealed class AssetFile(string name, string text)
{
    /// <summary>An asset as it stands in the file.</summary>
    public sealed record Entry(string Name, string Kind, string Place, ReadOnlyMemory<byte> Members)
    {
        public Asset? Asset { get; set; }
    }

    public List<Entry> Entries { get; } = [];
    public ContentError? Mistake { get; private set; }

    /// <summary>Finds out which assets there are, and where.</summary>
    public void Open()
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        var json = new Utf8JsonReader(bytes, ContentReader.Format);
        try
        {
            while (json.Read())
            {
                if (json.TokenType != JsonTokenType.StartObject) continue;
                int start = (int)json.TokenStartIndex;
                ContentReader.TryFind(json, "name", out string asset);
                ContentReader.TryFind(json, "kind", out string kind);
                json.Skip();
                string place = asset == "" ? $"{name}({bytes.AsSpan(0, start).Count((byte)'\n') + 1})" : $"{name}: {asset}";
                Entries.Add(new(asset, kind, place, bytes.AsMemory(start, (int)json.BytesConsumed - start)));
            }
        }
        catch (JsonException error) { Mistake = new(error.Message.Split(" LineNumber:")[0], $"{name}({error.LineNumber + 1})"); }
    }
}
