using Engine;
using Framework;

namespace Game;

/// <summary>A text that fills an empty space of the newspaper. A note of the tutorial may cover it.</summary>
sealed class FillerText(Text text) : SmallText(text);
