using System.Globalization;
using SDL;

namespace QuietPieces.Desktop;

/// <summary>Where the player left the window. What fills the whole screen remembers the place that it goes back to.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window, (SDL_Rect? Place, SDL_WindowFlags Fills) left)
{
    /// <summary>Stays free above a window, for the tallest title bar that is usual.</summary>
    internal const int TitleBar = 40;
    private const string Key = "Window";

    /// <summary>A place counts when the window has stood there: on its way to full size it passes others.</summary>
    private const double Settled = 0.7;

    /// <summary>So much of the title bar is in reach.</summary>
    private const int Grip = 120;
    private const int Least = 200;
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    /// <summary>A window that fills the screen from its start to its end never stands there, and goes back there all the same.</summary>
    private SDL_Rect _kept = left.Place ?? default;
    private SDL_WindowFlags _fills = left.Fills;
    private SDL_Rect _seen;
    private double _since;

    private SDL_WindowFlags Flags => SDL3.SDL_GetWindowFlags(window);

    /// <summary>No place for a first start, and where no screen shows it any more. What filled a screen fills the next one, too.</summary>
    public static (SDL_Rect? Place, SDL_WindowFlags Fills) Load()
    {
        string[] parts = Stores.Engine.GetString(Key, "").Split(' ');
        Span<int> n = stackalloc int[5];
        if (parts.Length != n.Length) return default;
        for (int i = 0; i < n.Length; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out n[i])) return default;
        }

        var place = new SDL_Rect { x = n[0], y = n[1], w = n[2], h = n[3] };
        return (OnScreen(place), (SDL_WindowFlags)(uint)n[4] & Filling);
    }

    /// <summary>Once a frame.</summary>
    public void Look(double now) => See(Now(), Flags, now);

    public void Save()
    {
        if (Kept(Now(), Flags) is { } kept) Stores.Engine.Set(Key, kept);
    }

    internal void See(SDL_Rect place, SDL_WindowFlags flags, double now)
    {
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        _fills = flags & Filling;
        if (!Same(place, _seen)) (_seen, _since) = (place, now);
        else if (now - _since > Settled && _fills == 0) _kept = place;
    }

    /// <summary>What the next start reads. Null for a window that never came to stand.</summary>
    internal string? Kept(SDL_Rect place, SDL_WindowFlags flags)
    {
        // A minimised one doesn't know any more what it filled.
        bool isMinimised = (flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
        var fills = isMinimised ? _fills : flags & Filling;
        if (fills == 0 && !isMinimised) _kept = place;
        return _kept.w > 0 ? string.Create(CultureInfo.InvariantCulture, $"{_kept.x} {_kept.y} {_kept.w} {_kept.h} {(uint)fills}") : null;
    }

    private static bool Same(SDL_Rect a, SDL_Rect b) => a.x == b.x && a.y == b.y && a.w == b.w && a.h == b.h;

    private static SDL_Rect? OnScreen(SDL_Rect place)
    {
        using var screens = SDL3.SDL_GetDisplays();
        if (screens is null) return null;
        for (int i = 0; i < screens.Count; i++)
        {
            SDL_Rect room;
            if (SDL3.SDL_GetDisplayUsableBounds(screens[i], &room) && Within(place, room) is { } shown) return shown;
        }

        return null;
    }

    /// <summary>
    /// Moved so that the screen shows all of it: it may have been a larger one. Null for what doesn't fit, or had its title bar elsewhere. The numbers
    /// may be damaged.
    /// </summary>
    internal static SDL_Rect? Within(SDL_Rect place, SDL_Rect room)
    {
        bool fits = place.w >= Least && place.w <= room.w && place.h >= Least && place.h <= room.h
            && place.x >= room.x + Grip - place.w && place.x <= room.x + room.w - Grip
            && place.y >= room.y - 1 && place.y < room.y + room.h - Grip / 2;
        if (!fits) return null;
        place.x = Math.Clamp(place.x, room.x, room.x + room.w - place.w);
        if (place.y + place.h <= room.y + room.h) return place;
        place.h = Math.Min(place.h, room.h - TitleBar);
        place.y = room.y + room.h - place.h;
        return place;
    }

    private SDL_Rect Now()
    {
        SDL_Rect place;
        SDL3.SDL_GetWindowPosition(window, &place.x, &place.y);
        SDL3.SDL_GetWindowSize(window, &place.w, &place.h);
        return place;
    }
}
