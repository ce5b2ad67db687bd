using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The monitors that are connected to the computer, numbered from 0, the primary one. Without a window there is one.
/// </summary>
public static unsafe class Monitors
{
    /// <summary>The names of all monitors. Of several with the same name, the later ones get a number.</summary>
    public static IReadOnlyList<string> Names =>
        NumberDuplicates(Ids.Select(static id => SDL_GetDisplayName(id) ?? "?"));

    /// <summary>The number of the monitor that shows most of the window.</summary>
    public static int Current =>
        Window.IsOpen ? Math.Max(0, Array.IndexOf(Ids, SDL_GetDisplayForWindow(Window.Handle))) : 0;

    static SDL_DisplayID[] Ids
    {
        get
        {
            if (!Window.IsOpen) return [default];

            int count;
            var list = SDL_GetDisplays(&count);
            var ids = new Span<SDL_DisplayID>(list, count).ToArray();
            SDL_free((nint)list);

            var primary = SDL_GetPrimaryDisplay();
            return [.. ids.OrderBy(id => id != primary)];
        }
    }

    /// <summary>Appends a number to every name that was there before: "Panel", "Panel 2".</summary>
    public static IReadOnlyList<string> NumberDuplicates(IEnumerable<string> names)
    {
        Dictionary<string, int> counts = [];
        var unique = new List<string>();
        foreach (string name in names)
        {
            int count = counts[name] = counts.GetValueOrDefault(name) + 1;
            unique.Add(count == 1 ? name : $"{name} {count}");
        }
        return unique;
    }

    /// <summary>Returns the system's id of a monitor, or of the primary one if none has the number.</summary>
    internal static SDL_DisplayID GetId(int number)
    {
        var ids = Ids;
        return ids[number >= 0 && number < ids.Length ? number : 0];
    }
}
