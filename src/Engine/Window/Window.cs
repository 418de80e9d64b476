using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>The game's window: brings in what the player does, steps the frame and shows it.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>Frames a second while nobody sees them.</summary>
    private const int MinimisedRate = 20;

    /// <summary>Seconds between two pictures that only show that something goes on.</summary>
    private const double UnthrottledDrawInterval = 0.06;

    /// <summary>Who pulls its corner in too far finds it again. Smaller it is only when asked for, as portraits are.</summary>
    private const int MinWidth = 320, MinHeight = 180;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private long _lastFrame = Stopwatch.GetTimestamp();
    private long _lastDrawn;
    private float _density = 1;
    private bool _isMinimised, _isReadingEvents;

    /// <summary>Buttons that were let go while the window was away. The system has not heard of it, takes the next press for the same one, and tells only of its end.</summary>
    private SDL_MouseButtonFlags _missedReleases;

    /// <summary>Opens it; the size is in the desktop's units. Fails with a reason that a player can act on.</summary>
    public Window(string title, int width, int height, bool resizable = true, Texture2D? icon = null)
    {
        if (Current != null)
            throw new InvalidOperationException("there is a window already");
        MallocTuning.KeepFreedMemory();
        // What the screen shows is never stretched by the desktop: we draw its real pixels.
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN |
            (resizable ? SDL_WindowFlags.SDL_WINDOW_RESIZABLE : 0);
        // Asking for the newer kind of desktop where there is none writes complaints to the console.
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
        // The newer way to hear the mouse tells each click twice, as the mouse's and as the desktop's. A window manager may hold back the second until the first is
        // over: one click bought two. Without it touchpads scroll by whole notches.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // Only the system itself ends the program without a question.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        // Ctrl+C ends a program at once, unless it has something to write down: then it listens itself.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        // Task bars and mixers would show the name of the program that runs it.
        SDL_SetAppMetadata(title, null, title);
        // The pointer is as large as the desktop's own.
        SDL_SetHint(SDL_HINT_MOUSE_DPI_SCALE_CURSORS, "1");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoWindowException($"there is no screen to open a window on: {SDL_GetError()}");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        _window = SDL_CreateWindow(title, width, height, flags);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
        {
            var reason = SDL_GetError();
            if (_window != null)
                SDL_DestroyWindow(_window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new NoWindowException($"the window needs OpenGL 3.3, a newer graphics driver may help: {reason}");
        }
        SDL_SetWindowMinimumSize(_window, Math.Min(width, MinWidth), Math.Min(height, MinHeight));
        SDL_GL_SetSwapInterval(1);
        if (icon != null)
            SetIcon(icon);
        Gpu.Open(name => SDL_GL_GetProcAddress(name));
        if (!Gpu.HasGraphicsCard)
            MallocTuning.WarmUp();
        UpdateSize();
        SDL_AddEventWatch(&OnWindowExposed, 0);
        Clipboard.System = (static () => SDL_GetClipboardText() ?? "", static text => SDL_SetClipboardText(text));
        TextInput.System = SetTextInput;
        Device.Quitting += Close;
        Current = this;
        IsOpen = true;
        WatchDesktop();
    }

    public static Window? Current { get; private set; }

    /// <summary>Nobody sees its frames, and there are few of them.</summary>
    public bool IsMinimised => _isMinimised;

    /// <summary>False once the player closed it or <see cref="Device.Quit"/> was called.</summary>
    public bool IsOpen { get; private set; }

    public string Title { get; set { field = value; SDL_SetWindowTitle(_window, value); } } = "";

    /// <summary>Without a frame, as large as the screen; false returns to the size before.</summary>
    public bool FillsScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    /// <summary>Raised after the player's own events: whoever plays by itself adds its keys and clicks here.</summary>
    public event Action? InputRead;

    /// <summary>Frame after frame until the window is closed.</summary>
    public void Run()
    {
        while (Step())
        {
        }
    }

    /// <summary>One frame with the time that really passed; false when the window was closed.</summary>
    public bool Step()
    {
        var isRushed = GameTime.RealTime < GameTime.UnthrottledUntil;
        if (!isRushed)
            WaitForNextFrame();
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        if (_isMinimised || isRushed && Stopwatch.GetElapsedTime(_lastDrawn, now).TotalSeconds < UnthrottledDrawInterval)
            return Step(seconds, seen: false);
        _lastDrawn = now;
        return Step(seconds);
    }

    /// <summary>One frame of so many seconds, whatever the clock says: for pictures and recorded play. Who looks at few
    /// of the frames saves the others their pixels, which is nearly all of the work without a graphics card.</summary>
    public bool Step(double seconds, bool seen = true)
    {
        Input.BeginFrame();
        Gpu.IsDrawing = seen;
        _isReadingEvents = true;
        ReadEvents();
        _isReadingEvents = false;
        TrackMinimised();
        TrackPlacement();
        InputRead?.Invoke();
        if (!IsOpen)
            return false;
        GameLoop.Step(seconds);
        SettingsStore.SaveWhenDue();
        if (seen)
            Show();
        return IsOpen;
    }

    public void Close() => IsOpen = false;

    public void SetSize(int width, int height)
    {
        SDL_SetWindowSize(_window, width, height);
        SDL_SyncWindow(_window);
        UpdateSize();
    }

    /// <summary>The finished frame, in the window's pixels.</summary>
    public Texture2D Capture() => Rendering.WindowImage.Read();

    public void Dispose()
    {
        if (Current != this)
            return;
        IsOpen = false;
        SDL_RemoveEventWatch(&OnWindowExposed, 0);
        World.CallAll(static behaviour => behaviour.OnQuit());
        SavePlacement();
        SettingsStore.Save();
        Device.Quitting -= Close;
        Clipboard.System = null;
        TextInput.System = null;
        foreach (var pointer in _cursors.Values) SDL_DestroyCursor((SDL_Cursor*)pointer);
        Gpu.Close();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        // Until now the desktop may end, and somebody has to hear it.
        Current = null;
    }

    /// <summary>The window appears with its first picture.</summary>
    private void Show()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_HIDDEN) != 0)
            SDL_ShowWindow(_window);
        Framebuffers.ShowInWindow(Rendering.WindowImage);
        EndIfWaylandClosed();
        SDL_GL_SwapWindow(_window);
    }

    /// <summary>Keeps to <see cref="GameTime.TargetFrameRate"/> where the screen is faster. Without a window to draw in no screen
    /// sets the pace, and the game only has to keep up with its servers.</summary>
    private void WaitForNextFrame()
    {
        var rate = _isMinimised ? MinimisedRate : GameTime.TargetFrameRate;
        if (rate <= 0)
            return;
        var left = 1.0 / rate - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds;
        if (left > 0)
            SDL_DelayPrecise((ulong)(left * 1e9));
    }

    /// <summary>While the player holds the title or an edge, Windows and macOS give no event back before he lets go. They only ask for a picture now and then.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnWindowExposed(nint _, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 != 0 && Current is { IsOpen: true, _isReadingEvents: true } window)
            window.StepWhileDragged();
        return true;
    }

    private void StepWhileDragged()
    {
        _isReadingEvents = false;
        // The player looks at it, and nobody hears now when he lets go of a key.
        Gpu.IsDrawing = true;
        Input.ReleaseAll();
        UpdateSize();
        var now = Stopwatch.GetTimestamp();
        GameLoop.Step(Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds);
        _lastFrame = now;
        Show();
        // What was pressed before has been heard.
        Input.BeginFrame();
        _isReadingEvents = true;
    }

    private void ReadEvents()
    {
        SDL_Event happened;
        for (EndIfWaylandClosed(); SDL_PollEvent(&happened); EndIfWaylandClosed())
            switch (happened.Type)
            {
                case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED when !Device.CanClose():
                    BringToFront();
                    break;
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    Close();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED or
                    SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                    UpdateSize();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    Input.ReleaseAll();
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                    if (KeyMap.Find(happened.key) is not Key.None and var key)
                        Input.FeedKey(key, happened.key.down, happened.key.repeat);
                    if (happened.key.down && !happened.key.repeat && !TextInput.IsActive)
                        Input.FeedText(KeyMap.TextOf(happened.key));
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                    Input.FeedText(happened.text.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                    Input.FeedComposition(happened.edit.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                    Input.FeedPointer(ToPixels(happened.motion.x, happened.motion.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                    Input.FeedPointer(ToPixels(happened.button.x, happened.button.y));
                    // The system counts left, middle, right.
                    if (happened.button.button is >= 1 and <= 3)
                    {
                        var button = happened.button.button switch { 1 => 0, 3 => 1, _ => 2 };
                        var mask = (SDL_MouseButtonFlags)(1 << (happened.button.button - 1));
                        if ((_missedReleases & mask) != 0)
                            Input.FeedButton(button, true);
                        _missedReleases &= ~mask;
                        Input.FeedButton(button, happened.button.down);
                    }
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                    Input.FeedWheel(happened.wheel.y);
                    break;
            }
    }

    /// <summary>It asks the player something, and a task bar closes windows that nobody sees.</summary>
    private void BringToFront()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(_window);
        else SDL_RaiseWindow(_window);
    }

    /// <summary>What comes back may be maximised, and no event says that it was restored.</summary>
    private void TrackMinimised()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0 == _isMinimised)
            return;
        _isMinimised = !_isMinimised;
        _missedReleases = _isMinimised ? 0 : SDL_GetMouseState(null, null) & ~SDL_GetGlobalMouseState(null, null);
        World.CallAll(behaviour => behaviour.OnPaused(_isMinimised));
    }

    private void UpdateSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        _density = SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;
        Screen.SetWindowSize(width, height);
        if (Cursor != null) SDL_SetCursor(CreateCursor(Cursor));
    }

    private Vector2 ToPixels(float x, float y) => new(x * _density, Screen.WindowHeight - y * _density);

    private void SetTextInput(bool on, Vector2 caret, float height)
    {
        if (!on)
        {
            SDL_StopTextInput(_window);
            return;
        }
        var area = new SDL_Rect
        {
            x = (int)(caret.X / _density),
            y = (int)((Screen.WindowHeight - caret.Y - height) / _density),
            w = 1,
            h = (int)(height / _density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!SDL_TextInputActive(_window))
            SDL_StartTextInput(_window);
    }

    private void SetIcon(Texture2D icon)
    {
        fixed (byte* pixels = icon.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, icon.Width * 4);
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }
}
