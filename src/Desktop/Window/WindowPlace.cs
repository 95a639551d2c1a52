using System.Globalization;
using SDL;

namespace QuietPieces.Desktop;

/// <summary>Where the player left the window. What fills the whole screen remembers the place that it goes back to.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window)
{
    private const string Key = "Window";

    /// <summary>A place counts when the window has stood there: on its way to full size it passes others.</summary>
    private const double Settled = 0.7;

    /// <summary>So much of the title bar is in reach.</summary>
    private const int Grip = 120;
    private const int Least = 200;
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
    private SDL_Rect _kept;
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
        return (IsOnScreen(place) ? place : null, (SDL_WindowFlags)(uint)n[4] & Filling);
    }

    /// <summary>Once a frame.</summary>
    public void Look(double now)
    {
        var place = Now();
        if (!Same(place, _seen)) (_seen, _since) = (place, now);
        else if (now - _since > Settled && (Flags & (Filling | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) == 0) _kept = place;
    }

    public void Save()
    {
        var fills = Flags & Filling;
        if (fills == 0 && (Flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) == 0) _kept = Now();
        if (_kept.w > 0) Stores.Engine.Set(Key, string.Create(CultureInfo.InvariantCulture, $"{_kept.x} {_kept.y} {_kept.w} {_kept.h} {(uint)fills}"));
    }

    private static bool Same(SDL_Rect a, SDL_Rect b) => a.x == b.x && a.y == b.y && a.w == b.w && a.h == b.h;

    private static bool IsOnScreen(SDL_Rect place)
    {
        using var screens = SDL3.SDL_GetDisplays();
        if (screens is null) return false;
        for (int i = 0; i < screens.Count; i++)
        {
            SDL_Rect room;
            if (SDL3.SDL_GetDisplayUsableBounds(screens[i], &room) && Fits(place, room)) return true;
        }

        return false;
    }

    /// <summary>No larger than the screen, and its title bar in reach. The numbers may be damaged.</summary>
    internal static bool Fits(SDL_Rect place, SDL_Rect room) =>
        place.w >= Least && place.w <= room.w && place.h >= Least && place.h <= room.h
        && place.x >= room.x + Grip - place.w && place.x <= room.x + room.w - Grip
        && place.y >= room.y - 1 && place.y < room.y + room.h - Grip / 2;

    private SDL_Rect Now()
    {
        SDL_Rect place;
        SDL3.SDL_GetWindowPosition(window, &place.x, &place.y);
        SDL3.SDL_GetWindowSize(window, &place.w, &place.h);
        return place;
    }
}
