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
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
    private SDL_Rect _kept;
    private SDL_Rect _seen;
    private double _since;

    private SDL_WindowFlags Flags => SDL3.SDL_GetWindowFlags(window);

    /// <summary>Null for a first start, and where no screen shows that place any more.</summary>
    public static (SDL_Rect Place, SDL_WindowFlags Fills)? Load()
    {
        string[] parts = Stores.Engine.GetString(Key, "").Split(' ');
        Span<int> n = stackalloc int[5];
        if (parts.Length != n.Length) return null;
        for (int i = 0; i < n.Length; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out n[i])) return null;
        }

        var place = new SDL_Rect { x = n[0], y = n[1], w = n[2], h = n[3] };
        return place.w > 0 && place.h > 0 && IsInReach(place) ? (place, (SDL_WindowFlags)(uint)n[4] & Filling) : null;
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

    private static bool IsInReach(SDL_Rect place)
    {
        using var screens = SDL3.SDL_GetDisplays();
        if (screens is null) return false;
        for (int i = 0; i < screens.Count; i++)
        {
            SDL_Rect room;
            if (!SDL3.SDL_GetDisplayUsableBounds(screens[i], &room)) continue;
            int across = Math.Min(place.x + place.w, room.x + room.w) - Math.Max(place.x, room.x);
            if (across >= Math.Min(Grip, place.w) && place.y >= room.y - 1 && place.y < room.y + room.h - Grip / 2) return true;
        }

        return false;
    }

    private SDL_Rect Now()
    {
        SDL_Rect place;
        SDL3.SDL_GetWindowPosition(window, &place.x, &place.y);
        SDL3.SDL_GetWindowSize(window, &place.w, &place.h);
        return place;
    }
}
