using System.Runtime.InteropServices;
using System.Text;

namespace Package;

/// <summary>A program or library for macOS, in the format Mach-O.</summary>
sealed class MachFile
{
    // Positions in the header and in its load commands, which consist of little-endian words. Sizes have two, of which
    // ours need the first.
    const int Magic = unchecked((int)0xFEEDFACF);
    const int CommandCount = 4, CommandsSize = 5, FirstCommand = 8;
    const int Segment = 0x19, MemorySize = 8, FileStart = 10, FileSize = 12;
    const int Signature = 0x1D, SignatureStart = 2, SignatureSize = 3, SignatureCommandSize = 4;

    readonly string path;
    byte[] bytes;

    public MachFile(string path)
    {
        this.path = path;
        bytes = File.ReadAllBytes(path);
    }

    /// <summary>Whether the file has a signature. Libraries for several processors come with theirs.</summary>
    public bool IsSigned => Words[0] != Magic || Find(Signature) != 0;

    Span<int> Words => MemoryMarshal.Cast<byte, int>(bytes.AsSpan());

    /// <summary>Signs the file, which must be for one processor, in place of any signature that it has.</summary>
    /// <exception cref="InvalidOperationException">The header has no room for a signature.</exception>
    public void Sign(MacSignature signature)
    {
        if (!IsSigned) AddSignatureCommand();
        int command = Find(Signature);
        bytes = bytes[..Words[command + SignatureStart]];

        // The size of the signature stands in the header, which is signed too.
        int executableSize = Words[Find(Segment, "__TEXT") + FileSize];
        int size = signature.Create(bytes, executableSize).Length;
        Words[command + SignatureSize] = size;

        int lastSegment = Find(Segment, "__LINKEDIT");
        int segmentSize = bytes.Length + size - Words[lastSegment + FileStart];
        Words[lastSegment + FileSize] = segmentSize;
        Words[lastSegment + MemorySize] = RoundUp(segmentSize, 1 << 14);

        bytes = [.. bytes, .. signature.Create(bytes, executableSize)];
        File.WriteAllBytes(path, bytes);
    }

    /// <summary>Returns the position of a load command, or 0 if the file does not have it.</summary>
    int Find(int kind, string segment = "")
    {
        byte[] name = Encoding.ASCII.GetBytes(segment);
        int position = FirstCommand;
        for (int i = 0; i < Words[CommandCount]; i++)
        {
            bool isNamed = MemoryMarshal.AsBytes(Words[(position + 2)..]).StartsWith(name);
            if (Words[position] == kind && isNamed) return position;

            position += Words[position + 1] / sizeof(int);
        }
        return 0;
    }

    void AddSignatureCommand()
    {
        Array.Resize(ref bytes, RoundUp(bytes.Length, 16));
        var command = Words.Slice(FirstCommand + Words[CommandsSize] / sizeof(int), SignatureCommandSize);
        if (command.ContainsAnyExcept(0)) throw new InvalidOperationException($"{path} has no room for a signature.");

        command[0] = Signature;
        command[1] = SignatureCommandSize * sizeof(int);
        command[SignatureStart] = bytes.Length;
        Words[CommandCount]++;
        Words[CommandsSize] += SignatureCommandSize * sizeof(int);
    }

    static int RoundUp(int size, int unit) => (size + unit - 1) / unit * unit;
}
